/*
 * Keeps the game clock and a list of delayed calls that Update walks in the order they were added.
 * An entry is due when its condition holds or, without one, when the clock has passed its start
 * time. Entries whose owner died or whose condition threw are dropped on the way, and the walk
 * ends at the first due one.
 */
#include "framework/time/Timer.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/base/time/Frame.h"
#include "engine/base/time/FrameTime.h"
#include "engine/base/values/Text.h"

namespace fernhill {

void Timer::AddDelayFunc(float time, Callback<> action)
{
    // Runs inside the caller and outside Guarded, so an exception reaches the caller.
    if (time == 0)
        return action();
    m_delayActoinList.push_back({.startTime = s_currentTime + time, .action = std::move(action)});
}

void Timer::AddDelayFunc(std::function<bool()> condition, Callback<> action)
{
    m_delayActoinList.push_back({.condition = std::move(condition), .action = std::move(action)});
}

void Timer::AddIntervalFunc(Owner owner, std::function<bool()> condition)
{
    m_delayActoinList.push_back({.condition = std::move(condition), .owner = owner});
}

void Timer::Update()
{
    s_deltaTime = s_deltaGameTime = Frame::Current().Time().Delta();
    s_currentTime = s_currentGameTime += s_deltaTime;

    for (auto next = m_delayActoinList.begin(); next != m_delayActoinList.end();) {
        // The iterator moves on first, because the entry may leave the list below.
        const auto call = next++;
        const bool isOrphan = !call->owner.Alive() || (call->action && !call->action.Alive());
        bool isDue = false;
        // An orphan's condition isn't asked, since what it uses may be gone.
        const bool isLost = isOrphan || !Guarded("Timer", [&] { isDue = IsDue(*call); });
        if (!isDue && !isLost)
            continue;

        std::list<DelayAction> taken; // before it runs, since it may change the list
        taken.splice(taken.begin(), m_delayActoinList, call);
        if (isDue) {
            Guarded("Timer", taken.front().action);
            return;
        }
    }
}

bool Timer::IsDue(const DelayAction& call)
{
    // A delay of 2 added at 10 starts at 12; a frame at exactly 12 still waits.
    return call.condition ? call.condition() : s_currentTime > call.startTime;
}

void Timer::Clear()
{
    m_delayActoinList.clear();
    s_currentTime = s_currentGameTime = 0;
    s_deltaTime = s_deltaGameTime = 0;
}

double Timer::GetSysTimeSinceStartUp()
{
    return s_currentTime == 0 ? 0.2 : s_currentTime;
}

void Timer::StartTicker(int i)
{
    // Throws for a slot outside 0 to 99; a negative one turns into a huge index.
    ticker.at(size_t(i)) = int(RealTime() * 1000);
}

void Timer::LogTick(int i, std::string_view str)
{
    const int started = ticker.at(size_t(i));
    StartTicker(i);
    Log::Info("Timer", Format("LogTick: {0} takes {1}", str, ticker[size_t(i)] - started));
}

} // namespace fernhill
