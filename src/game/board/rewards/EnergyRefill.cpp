/*
 * Computes energy from two named countdowns, so no separate record of elapsed time is needed.
 * Start runs the one to the next point, Follow sets the one to the maximum after a change of the
 * count, and the queries turn its remaining seconds back into points.
 */
#include "game/board/rewards/EnergyRefill.h"

#include "framework/time/CountDownManager.h"

namespace fernhill {

namespace {

constexpr auto Local = CountDownManager::CountDownType::Local;

bool Runs(const std::string& countdown)
{
    return CountDownManager::Instance->HasCountDown(countdown, Local);
}

double SecondsLeft(const std::string& countdown)
{
    return CountDownManager::Instance->GetCountDownTimeSpan(countdown, Local).TotalSeconds();
}

} // namespace

int EnergyRefill::CountAfterPause(int count, int maxCount, int interval) const
{
    if (!Runs(m_full) || interval < 1) // it ended meanwhile
        return maxCount;
    // A started interval still counts as missing: 250 seconds left at 120 a point make 3, so a
    // maximum of 100 gives 97.
    const int missing = int(std::ceil(SecondsLeft(m_full) / interval));
    return missing >= 0 && missing <= maxCount - count ? maxCount - missing : maxCount;
}

int EnergyRefill::DuePoints(int count, int maxCount, int interval) const
{
    if (!Runs(m_full) || interval < 1)
        return 1;
    const double left = SecondsLeft(m_full);
    // With 90 of 100 points and 850 seconds left at 120 each, 8 are still to come, so 2 are due.
    return std::max(maxCount - count - (left >= 0 ? int(left) / interval + 1 : 0), 1);
}

int EnergyRefill::SecondsToFull(int count, int maxCount, int interval) const
{
    if (count >= maxCount)
        return 0;
    return Runs(m_full) ? int(SecondsLeft(m_full)) : interval * (maxCount - count);
}

void EnergyRefill::Start(int interval) const
{
    if (Runs(m_nextPoint) && SecondsLeft(m_nextPoint) <= interval) // it is longer when the clock was set back
        return;
    // The remainder restores the rhythm: 250 seconds to full at 120 a point put the next point 10
    // seconds away.
    const double untilNext = Runs(m_full) ? std::fmod(SecondsLeft(m_full), interval) : 0; // after a pause
    CountDownManager::Instance->StartCountDown(m_nextPoint, untilNext > 0 ? untilNext : interval, Local);
}

void EnergyRefill::Follow(int count, int maxCount, int interval) const
{
    if (count >= maxCount)
        return Stop();
    const double left = Runs(m_nextPoint) ? SecondsLeft(m_nextPoint) : 0; // it runs on while energy is spent
    // An overdue point shortens the next wait: 30 seconds late at an interval of 120 leaves 90.
    const double untilNext = left > 0 ? std::min<double>(left, interval) : interval + std::fmod(left, interval);
    CountDownManager::Instance->StartCountDown(m_full, interval * (maxCount - count - 1) + untilNext, Local);
}

void EnergyRefill::Stop() const
{
    for (const std::string& countdown : {m_nextPoint, m_full}) {
        if (Runs(countdown))
            CountDownManager::Instance->RemoveCountDown(countdown, Local);
    }
}

} // namespace fernhill
