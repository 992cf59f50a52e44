#pragma once

#include "engine/base/Callback.h"
#include "framework/Engine.h"

#include <any>
#include <string>
#include <string_view>
#include <vector>

namespace fernhill {

// The messages of this room; the game has more of its own.
struct GameMessage {
    static constexpr std::string_view ON_LANGUAGE_CHANGE = "ON_LANGUAGE_CHANGE";
};

// What comes with a message.
class MessageValue {
public:
    MessageValue(std::string_view message, std::vector<std::any> values)
        : m_message(message), m_values(std::move(values))
    {
    }

    size_t Size() const { return m_values.size(); }

    // The value at this place. One that is missing or of another kind is an error that names message and place.
    template <class T>
    const T& Get(size_t index) const
    {
        const T* value = index < m_values.size() ? std::any_cast<T>(&m_values[index]) : nullptr;
        if (!value)
            ThrowNo(typeid(T), index);
        return *value;
    }

private:
    [[noreturn]] void ThrowNo(const std::type_info& expected, size_t index) const;

    std::string_view m_message;
    std::vector<std::any> m_values;
};

// Tells any number of listeners, at once, that something happened, so that who changes data needs to know nobody
// who shows it.
//
//     MessageCenter::AddListener("ON_HEART_CHANGE", {this, &UIHud::OnHeartChange});
//     MessageCenter::SendMessage("ON_HEART_CHANGE", before, now);
class MessageCenter {
public:
    using Message = Callback<const MessageValue&>;
    using MessageNoParam = Callback<>;

    // Twice the same listener hears each message twice. One whose owner is gone has left by itself.
    static void AddListener(std::string_view key, Message message);
    static void AddListener(std::string_view key, MessageNoParam message);
    static void RemoveListener(std::string_view key, const Message& message);
    static void RemoveListener(std::string_view key, const MessageNoParam& message);

    // Those who take the values hear it first. Who joins or leaves meanwhile counts from the next message on, but
    // those without values are only then asked for. A listener's error ends the delivery and reaches the sender.
    template <class... Values>
    static void SendMessage(std::string_view key, Values&&... value)
    {
        std::vector<std::any> values;
        (values.push_back(AsAny(std::forward<Values>(value))), ...);
        Send(key, MessageValue(key, std::move(values)));
    }

    static void ClearMessage(); // nobody listens any more

private:
    static void Send(std::string_view key, const MessageValue& value);

    // Every kind of text arrives as a std::string.
    template <class V>
    static std::any AsAny(V&& value)
    {
        if constexpr (std::is_convertible_v<V, std::string_view>)
            return std::string(std::string_view(value));
        else
            return std::forward<V>(value);
    }
};

} // namespace fernhill
