#pragma once

#include "engine/base/calls/Callback.h"
#include "framework/Engine.h"

#include <any>
#include <string>
#include <string_view>
#include <vector>

namespace fernhill {

// The framework's message names; the game's are in MessageName.
struct GameMessage {
    static constexpr std::string_view ON_LANGUAGE_CHANGE = "ON_LANGUAGE_CHANGE";
};

// A message's arguments.
class MessageValue {
public:
    MessageValue(std::string_view message, std::vector<std::any> values)
        : m_message(message), m_values(std::move(values))
    {
    }

    size_t Size() const { return m_values.size(); }

    // The argument at this index. A missing one or a wrong type throws, naming message and index.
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

// Synchronous publish and subscribe by message name, so code that changes data needn't know what displays it.
//
//     MessageCenter::AddListener("ON_HEART_CHANGE", {this, &UIHud::OnHeartChange});
//     MessageCenter::SendMessage("ON_HEART_CHANGE", before, now);
class MessageCenter {
public:
    using Message = Callback<const MessageValue&>;
    using MessageNoParam = Callback<>;

    // A listener added twice is called twice. It is removed when its owner dies.
    static void AddListener(std::string_view key, Message message);
    static void AddListener(std::string_view key, MessageNoParam message);
    static void RemoveListener(std::string_view key, const Message& message);
    static void RemoveListener(std::string_view key, const MessageNoParam& message);

    // Listeners with arguments run first, then those without; each list is copied just before it runs. An exception in
    // a listener stops the delivery and reaches the sender.
    template <class... Values>
    static void SendMessage(std::string_view key, Values&&... value)
    {
        std::vector<std::any> values;
        (values.push_back(AsAny(std::forward<Values>(value))), ...);
        Send(key, MessageValue(key, std::move(values)));
    }

    // --- Nobody uses this yet: for a restart that must not reach the old listeners.
    static void ClearMessage(); // removes all listeners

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
