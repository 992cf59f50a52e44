#pragma once

#include <string>

namespace fernhill {

// The two countdowns by which an energy refills, one point an interval, also while the game is closed: one to the next
// point, and one to the maximum, which tells after a pause how many points are due.
class EnergyRefill {
public:
    EnergyRefill(std::string nextPoint, std::string full) : m_nextPoint(std::move(nextPoint)), m_full(std::move(full))
    {
    }

    const std::string& NextPoint() const { return m_nextPoint; }

    int CountAfterPause(int count, int maxCount, int interval) const; // for a count below the maximum
    int DuePoints(int count, int maxCount, int interval) const;       // when the next point's countdown has ended
    int SecondsToFull(int count, int maxCount, int interval) const;

    void Start(int interval) const;                           // to the next point, unless it runs
    void Follow(int count, int maxCount, int interval) const; // after each change of the count
    void Stop() const;

private:
    std::string m_nextPoint, m_full;
};

} // namespace fernhill
