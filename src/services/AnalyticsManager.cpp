/*
 * Collects analytics events in one shared list and hands those that are due to the listeners of
 * OnSend. Plain events and running sums share the list: a plain event keeps sum and submitAt at 0,
 * while a sum waits there until it reaches its threshold. Add and AddSum fill the list, and
 * nothing leaves before Update.
 */
#include "services/AnalyticsManager.h"

#include "engine/base/Text.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

namespace {

std::string Written(const AnalyticsValue& value)
{
    return std::visit(
        [](const auto& v) {
            if constexpr (std::is_same_v<std::decay_t<decltype(v)>, std::vector<std::string>>)
                return Join(v, ",");
            else
                return TextArg(v).Text();
        },
        value);
}

void Dump(const AnalyticsEvent& event)
{
    std::string line = " eventName|" + event.name;
    for (const auto& [name, value] : event.data)
        line += " " + name + ":" + Written(value);
    GameDebug::Log("EventDump_" + event.service, line);
}

} // namespace

AnalyticsData AnalyticsManager::ValueOf(const std::string& eventName, double value)
{
    AnalyticsData data;
    data[eventName] = value;
    return data;
}

void AnalyticsManager::Add(AnalyticsEvent event)
{
    m_events.push_back(std::move(event));
}

void AnalyticsManager::AddSum(std::string_view service, const std::string& eventName, double value, double submitValue)
{
    auto event = std::ranges::find_if(m_events, [&](const AnalyticsEvent& e) {
        // The test for submitAt keeps a sum from being added to a plain event of the same service
        // and name.
        return e.submitAt > 0 && e.service == service && e.name == eventName;
    });
    if (event == m_events.end())
        event = m_events.insert(event, {std::string(service), eventName});
    // With a submitValue of 10, calls with 4 and 7 make one event with sum 11, which the next
    // Update sends. The threshold of the latest call counts.
    event->sum += value;
    event->submitAt = submitValue;
    event->data = ValueOf(eventName, event->sum);
}

void AnalyticsManager::Update()
{
    if (m_events.empty())
        return;
    // Plain events are due at once, because 0 >= 0 holds.
    for (const AnalyticsEvent& event : TakeIf(m_events, [](const AnalyticsEvent& e) { return e.sum >= e.submitAt; })) {
        if (GameApp::DevelopMode())
            Dump(event);
        OnSend(event);
    }
}

} // namespace fernhill
