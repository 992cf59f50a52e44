#pragma once

#include "engine/base/calls/Lock.h"
#include "engine/base/calls/Signal.h"
#include "engine/base/records/Record.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <array>

namespace fernhill {

// Input locks. Tutorials, dialogues and the board hold an event while they run; the held events decide what is locked.
class EventStateManager final : public Single<EventStateManager> {
public:
    enum class EventType {
        MapEditorMode,
        Ftue,         // a tutorial
        WaitingClick, // the tutorial waits for the player: nothing is locked meanwhile
        Performance,
        ShowDialog,
        MergePlaying,
        UnlockZone,
        FocusMapItem,
        UpgradeBuilding,
        BuildingProgress,
        SenMissionReward,
        FinishMergeTask, // a finished order animates out
        EnableClick,
    };
    enum class EventState { LockMapEvent, LockUIEvent, HideAllMapUI };
    friend ENUM_NAMES(EventType, MapEditorMode, Ftue, WaitingClick, Performance, ShowDialog, MergePlaying, UnlockZone,
                      FocusMapItem, UpgradeBuilding, BuildingProgress, SenMissionReward, FinishMergeTask, EnableClick)
    friend ENUM_NAMES(EventState, LockMapEvent, LockUIEvent, HideAllMapUI)

    // Events are counted: one that began twice ends with the second EndEvent.
    void BeginEvent(EventType type);
    void EndEvent(EventType type);
    [[nodiscard]] Lock Hold(EventType type) { return m_events[size_t(type)].Close(); } // as long as the lock lives

    bool HasEvent(EventType type) const { return m_events[size_t(type)].IsClosed(); }
    bool HasState(EventState state) const; // the current value

    // Listeners are called in the next frame; a change that is undone by then is not reported.
    using StateListener = Callback<EventState>;
    void Update(); // every frame

    // --- Nobody uses these yet: for features that follow what keeps the player busy, and its log.
    void AddStateBeginListener(StateListener listener) { m_onStateBegin.Add(std::move(listener)); }
    void RemoveStateBeginListener(const StateListener& listener) { m_onStateBegin.Remove(listener); }
    void AddStateEndListener(StateListener listener) { m_onStateEnd.Add(std::move(listener)); }
    void RemoveStateEndListener(const StateListener& listener) { m_onStateEnd.Remove(listener); }
    void ClearAllEvents();           // ends all begun events; states that are still held are reported again
    std::string GetEventLog() const; // for developers

private:
    static constexpr size_t EventCount = size_t(EventType::EnableClick) + 1;
    static constexpr size_t StateCount = size_t(EventState::HideAllMapUI) + 1;

    std::array<Lockable, EventCount> m_events;
    std::array<std::vector<Lock>, EventCount> m_begun; // locks of BeginEvent, until their EndEvent
    std::array<bool, StateCount> m_lastStates{};
    Signal<EventState> m_onStateBegin, m_onStateEnd;
};

} // namespace fernhill
