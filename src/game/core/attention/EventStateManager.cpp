/*
 * Derives a few states from the events that are in progress, and signals when a state begins or
 * ends. BeginEvent and EndEvent keep a stack of locks for each event type, and HasState works out
 * a state afresh from the events held. Update compares these answers with those of its previous
 * run, so a state that comes and goes between two updates raises no signal.
 */
#include "game/core/attention/EventStateManager.h"

#include "engine/base/errors/Log.h"
#include "engine/base/values/Text.h"

namespace fernhill {

namespace {

using EventType = EventStateManager::EventType;
using EventState = EventStateManager::EventState;

// Holds while at least one of `contain` and none of `exclude` is held.
struct StateCondition {
    std::vector<EventType> contain, exclude;
};

const StateCondition& ConditionOf(EventState state)
{
    using enum EventStateManager::EventType;
    // The rows are picked by the number of the EventState, so they must stand in the order of that
    // enum.
    static const StateCondition conditions[] = {
        {{Ftue, MergePlaying, UnlockZone, MapEditorMode, UpgradeBuilding}, {WaitingClick}},
        {{Ftue, UpgradeBuilding, SenMissionReward}, {WaitingClick}},
        {{ShowDialog, MergePlaying, FocusMapItem, UpgradeBuilding}, {}},
    };
    return conditions[size_t(state)];
}

} // namespace

void EventStateManager::BeginEvent(EventType type)
{
    // Begins of one type add up: after two of them, the event needs two calls of EndEvent before
    // both locks are gone.
    m_begun[size_t(type)].push_back(Hold(type));
}

void EventStateManager::EndEvent(EventType type)
{
    std::vector<Lock>& begun = m_begun[size_t(type)];
    if (begun.empty())
        return Log::Error("EventLocker", Format("要结束的事件不存在，请检查EndEvent的调用，事件：{0}", EnumName(type)));
    begun.pop_back();
}

bool EventStateManager::HasState(EventState state) const
{
    const auto isHeld = [this](EventType type) { return HasEvent(type); };
    const StateCondition& condition = ConditionOf(state);
    // Example: MergePlaying alone fulfils the first and third rows; when WaitingClick is held too,
    // the first no longer holds, while the third excludes nothing and stays.
    return std::ranges::any_of(condition.contain, isHeld) && std::ranges::none_of(condition.exclude, isHeld);
}

void EventStateManager::Update()
{
    for (size_t i = 0; i < StateCount; ++i) {
        const bool holds = HasState(EventState(i));
        // The new value is stored before the signal goes out, so a handler that leads back into
        // Update doesn't get the same change again.
        if (std::exchange(m_lastStates[i], holds) != holds)
            (holds ? m_onStateBegin : m_onStateEnd)(EventState(i));
    }
}

void EventStateManager::ClearAllEvents()
{
    for (std::vector<Lock>& begun : m_begun)
        begun.clear();
    // The states are forgotten without an end signal; one that still holds would begin anew at the
    // next Update.
    m_lastStates = {};
}

std::string EventStateManager::GetEventLog() const
{
    std::string events, locks;
    for (size_t i = 0; i < EventCount; ++i) {
        if (m_events[i].IsClosed())
            events += Format("[{0}, {1}]|", EnumName(EventType(i)), m_events[i].LockCount());
    }
    for (size_t i = 0; i < StateCount; ++i) {
        if (HasState(EventState(i)))
            locks += std::string(EnumName(EventState(i))) + "|";
    }
    return "<color=red>Event:" + events + "</color>\n<color=magenta>Lock:" + locks + "</color>";
}

} // namespace fernhill
