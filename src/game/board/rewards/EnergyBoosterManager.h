#pragma once

#include "framework/wiring/Instance.h"

namespace fernhill {

// The player's switch for dearer producer taps with better products.
class EnergyBoosterManager final : public Single<EnergyBoosterManager> {
public:
    EnergyBoosterManager();

    static bool IsActive();     // switched on, and the player has the level
    static void DetectActive(); // queues the introduction for a player who has never used the switch

    bool IsBoosterOpen() const { return m_isBoosterOpen && IsActive(); }
    void SetIsBoosterOpen(bool open);

    // --- The daily reminder
    static void SetIsBoosterPop(bool shown);
    static void PerDayLogic() { SetIsBoosterPop(false); }

    static int GetEnergy();                           // factor on the cost of a tap
    static int GetMergeLevel(int groupId, int level); // of the boosted product

    // --- Nobody uses these yet: for a reminder of the switch, once a day.
    static bool IsBoosterPop(); // was shown today
    bool NeedPopWindow() const;

private:
    bool m_isBoosterOpen;
};

} // namespace fernhill
