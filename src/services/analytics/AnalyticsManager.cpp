/*
 * Keeps events in queues per service name until the adapter of that name is ready, then hands them
 * over. Logging only fills the queues; Update limits how often Flush runs, and Flush takes the
 * registered adapters in turn and empties their queues: ordinary events first, then purchases,
 * then adverts. Since queues are found by name, events can be queued before their adapter exists.
 */
#include "services/analytics/AnalyticsManager.h"

#include "engine/base/time/FrameTime.h"
#include "engine/base/values/Text.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

namespace {

using Adapter = AnalyticsManager::AnalyticsAdpater;

constexpr double FlushInterval = 0.5; // seconds

std::string Listed(const OrderedMap<std::string, std::string>& parameters)
{
    std::string text;
    for (const auto& [name, value] : parameters)
        text += " " + name + ":" + value;
    return text;
}

std::string Described(const AnalyticsManager::NormalEvent& e)
{
    return " eventName|" + (e.eventName.empty() ? "null" : e.eventName) + Listed(e.TransToStringMap());
}

// Without the receipt.
std::string Described(const AnalyticsManager::RevenueEvent& e)
{
    return Format(" eventName|{0} value|{1} currency|{2} orderId|{3} source|{4} quantity|{5} title|{6} type|{7} "
                  "purchaseId|{8}",
                  e.eventName, e.value, e.currency, e.orderId, e.source, e.quantity, e.title, e.type, e.purchaseId);
}

std::string Described(const AnalyticsManager::AdsRevenueEvent& e)
{
    return Format(" eventName|{0} networkName|{1} revenue|{2} currency|{3} adUnitId|{4} country|{5}", e.eventName,
                  e.networkName, e.revenue, e.currency, e.adUnitId, e.country) +
           Listed(e.AdditionalParams);
}

template <class Event>
void Dump(const Adapter& adapter, const Event& event)
{
    if (GameApp::DevelopMode())
        GameDebug::Log("EventDump_" + adapter.ServiceName, Described(event));
}

// An event whose adapter throws stays queued.
void Deliver(std::deque<AnalyticsManager::NormalEvent>& events, Adapter& adapter)
{
    // The index moves on only past a sum that has to wait. After an erase the next event has slid
    // into place i.
    for (size_t i = 0; i < events.size();) {
        AnalyticsManager::NormalEvent& event = events[i];
        // With a submitValue of 10, a sum of 3 is passed over and a sum of 10 goes out. An event
        // whose sumValue is 0 goes out at once.
        if (event.sumValue > 0 && event.sumValue < event.submitValue) {
            ++i;
            continue;
        }
        // The total becomes the only parameter, under the event's own name. It is built at
        // delivery, so it holds everything added while the event was queued.
        if (event.sumValue > 0)
            event.eventPars = Properties({{event.eventName.c_str(), event.sumValue}});
        Dump(adapter, event);
        adapter.LogEvent(event);
        events.erase(events.begin() + ptrdiff_t(i));
    }
}

// A record whose adapter throws is lost: revenue must never be counted twice.
template <class Event>
void Deliver(std::deque<Event>& events, Adapter& adapter, void (Adapter::*log)(const Event&))
{
    while (!events.empty()) {
        const Event event = std::move(events.front());
        events.pop_front();
        Dump(adapter, event);
        (adapter.*log)(event);
    }
}

} // namespace

OrderedMap<std::string, std::string> AnalyticsManager::NormalEvent::TransToStringMap() const
{
    OrderedMap<std::string, std::string> texts;
    for (const auto& [name, value] : eventPars)
        texts[name] = AnalyticsText(value);
    return texts;
}

AnalyticsManager::AnalyticsAdpater::AnalyticsAdpater(std::string_view name) : ServiceName(name)
{
    // Registration goes through Instance, so the manager must exist before an adapter is
    // constructed.
    Instance->m_adpaters.emplace_back(*this);
}

// ---- Queueing

AnalyticsManager::Queues& AnalyticsManager::QueuesOf(std::string_view service)
{
    // The map's transparent comparison finds a string_view without building a string; one is made
    // only for a service's first use. Map entries do not move, so the reference stays valid when
    // other services are added.
    const auto found = m_queues.find(service);
    return found != m_queues.end() ? found->second : m_queues[std::string(service)];
}

void AnalyticsManager::Add(std::string_view service, NormalEvent event)
{
    if (Instance)
        Instance->QueuesOf(service).events.push_back(std::move(event));
}

void AnalyticsManager::Add(std::string_view service, const RevenueEvent& event)
{
    if (Instance)
        Instance->QueuesOf(service).revenueEvents.push_back(event);
}

void AnalyticsManager::Add(std::string_view service, const AdsRevenueEvent& event)
{
    if (Instance)
        Instance->QueuesOf(service).revenueAdsEvents.push_back(event);
}

void AnalyticsManager::AddSum(std::string_view service, const std::string& eventName, double value, double submitValue)
{
    if (!Instance)
        return;
    std::deque<NormalEvent>& events = Instance->QueuesOf(service).events;
    // Amounts of 2 and 3 under one name become a single queued event with a sum of 5. Once that
    // has been delivered and erased, the next amount starts a new event from 0.
    const auto queued = std::ranges::find(events, eventName, &NormalEvent::eventName);
    NormalEvent& event = queued != events.end() ? *queued : events.emplace_back(NormalEvent{eventName});
    event.sumValue += value;
    event.submitValue = submitValue;
}

// ---- Delivering

void AnalyticsManager::Update()
{
    const double now = FrameTime();
    if (now - m_updateTime < FlushInterval)
        return;
    // Set before Flush, so that after an adapter has thrown the next try also waits for the
    // interval instead of coming with the next frame.
    m_updateTime = now;
    Flush();
}

void AnalyticsManager::Flush()
{
    for (const Ref<AnalyticsAdpater>& adapter : m_adpaters) {
        // The queues of an adapter that is not ready are left untouched, so its events wait for a
        // later flush.
        if (!adapter || !adapter->IsInitialized())
            continue;
        Queues& queues = QueuesOf(adapter->ServiceName);
        Deliver(queues.events, *adapter);
        Deliver(queues.revenueEvents, *adapter, &Adapter::LogRevenueEvent);
        Deliver(queues.revenueAdsEvents, *adapter, &Adapter::LogAdsRevenueEvent);
    }
}

} // namespace fernhill
