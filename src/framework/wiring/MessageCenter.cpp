/*
 * Keeps two tables of listeners by message name, one for those that take arguments and one for
 * those that take none. Add, Remove and Tell are templates shared by both, so the same rules hold
 * for either table. Listeners may add, remove or clear listeners while a message is delivered, so
 * old entries are destroyed after the tables are in order again.
 */
#include "framework/wiring/MessageCenter.h"

#include "engine/base/values/TakeIf.h"
#include "engine/base/values/Text.h"

#include <map>

namespace fernhill {

namespace {

template <class Listener>
using Listeners = std::map<std::string, std::vector<Listener>, std::less<>>;

Listeners<MessageCenter::Message> dictMessage;
Listeners<MessageCenter::MessageNoParam> dictMessageNoParam;

template <class Listener>
void Add(Listeners<Listener>& all, std::string_view key, Listener listener)
{
    std::vector<Listener>& listeners = all[std::string(key)];
    // Dead listeners of this key are cleared out when another is added. They are held until the
    // function ends, after the list is complete.
    const auto gone = TakeIf(listeners, [](const Listener& l) { return !l.Alive(); });
    listeners.push_back(std::move(listener));
}

template <class Listener>
void Remove(Listeners<Listener>& all, std::string_view key, const Listener& listener)
{
    const auto entry = all.find(key);
    if (entry == all.end())
        return;
    std::vector<Listener>& listeners = entry->second;
    // Searched from the back, so of equal listeners the one added last goes.
    const auto last = std::find(listeners.rbegin(), listeners.rend(), listener);
    if (last == listeners.rend())
        return;
    const Listener removed = std::move(*last); // may hold what calls back here when it goes
    // For A, B, A the match is index 2, and base() of the step after it is index 2 again.
    listeners.erase(std::next(last).base());
}

template <class Listener, class... Value>
void Tell(const Listeners<Listener>& all, std::string_view key, const Value&... value)
{
    const auto entry = all.find(key);
    if (entry == all.end())
        return;
    // A listener added during delivery is not in this copy; one removed still is.
    const std::vector<Listener> listeners = entry->second; // they may come and go meanwhile
    for (const Listener& listener : listeners)
        listener(value...);
}

} // namespace

void MessageValue::ThrowNo(const std::type_info& expected, size_t index) const
{
    const std::string found = index < m_values.size() ? ReadableTypeName(m_values[index].type()) : "nothing";
    throw GameError(Format("{0} was read with a {1} at place {2}, where it has {3}", m_message,
                           ReadableTypeName(expected), index, found));
}

void MessageCenter::AddListener(std::string_view key, Message message)
{
    Add(dictMessage, key, std::move(message));
}

void MessageCenter::AddListener(std::string_view key, MessageNoParam message)
{
    Add(dictMessageNoParam, key, std::move(message));
}

void MessageCenter::RemoveListener(std::string_view key, const Message& message)
{
    Remove(dictMessage, key, message);
}

void MessageCenter::RemoveListener(std::string_view key, const MessageNoParam& message)
{
    Remove(dictMessageNoParam, key, message);
}

void MessageCenter::Send(std::string_view key, const MessageValue& value)
{
    Tell(dictMessage, key, value);
    // Looked up after the first table is done, so a plain listener that was added by one with
    // arguments still hears this message.
    Tell(dictMessageNoParam, key);
}

void MessageCenter::ClearMessage()
{
    // Both tables are empty before the old listeners are destroyed at the end of the function.
    const auto payload = std::exchange(dictMessage, {});
    const auto plain = std::exchange(dictMessageNoParam, {});
}

} // namespace fernhill
