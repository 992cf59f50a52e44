#pragma once

#include "engine/base/calls/Callback.h"
#include "framework/Engine.h"

#include <array>
#include <list>
#include <string_view>

namespace fernhill {

// The game clock and delayed calls. An instance is a stopwatch.
class Timer {
public:
    enum class TimerEnum { ERunning, EStop };

    // Runs the action once after these seconds of game time; at once for 0.
    static void AddDelayFunc(float time, Callback<> action);

    // Runs the action once, as soon as the condition holds. Dropped when the action's owner dies.
    static void AddDelayFunc(std::function<bool()> condition, Callback<> action);

    // Once a frame: advances the clocks and runs at most one due call, which spreads the load over frames.
    static void Update();

    static void Clear(); // drops all delayed calls and resets the clocks

    static double GetSysTimeSinceStartUp(); // 0.2 before the first frame
    static double GetGameTimeSinceStartUp() { return s_currentGameTime; }
    static int64_t millisecondNow() { return int64_t(s_currentGameTime * 1000); }

    static inline double s_currentTime = 0, s_currentGameTime = 0; // seconds; always the same
    static inline float s_deltaTime = 0, s_deltaGameTime = 0;

    // --- Nobody uses these yet: for a condition that is asked each frame, and for measuring.
    // For developers: logs how long something took, in 100 slots.
    static void StartTicker(int i);
    static void LogTick(int i, std::string_view str); // and restarts the slot
    // A stopwatch, in milliseconds of game time.
    void Play() { m_startTime = millisecondNow(); }
    int64_t GetTime() const { return millisecondNow() - m_startTime; }
    void Stop() { m_startTime = Stopped; }
    TimerEnum GetState() const { return m_startTime == Stopped ? TimerEnum::EStop : TimerEnum::ERunning; }
    // Calls it every frame until it returns true.
    static void AddIntervalFunc(Owner owner, std::function<bool()> condition);
    void Adjust(int64_t val) { m_startTime -= val; } // the measured time grows by it

private:
    struct DelayAction {
        double startTime = 0;
        std::function<bool()> condition; // when empty, the start time decides
        Callback<> action;
        Owner owner = Owner::Program(); // of the condition, when there is no action
    };

    static bool IsDue(const DelayAction& call);

    static constexpr int64_t Stopped = -1;
    static inline std::list<DelayAction> m_delayActoinList; // a list: calls may add entries while it is walked
    static inline std::array<int, 100> ticker{};

    int64_t m_startTime = Stopped;
};

} // namespace fernhill
