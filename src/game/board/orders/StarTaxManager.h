#pragma once

namespace fernhill {

// A saved factor on star prices that follows the difficulty of the open chains.
struct StarTaxManager {
    static bool IsActive();
    static float GetTaxPercent(); // 1 while switched off
    static void OnUnlockNewRoom();

    static float CurrentTaxPercent();
    static void SetCurrentTaxPercent(float percent);
};

} // namespace fernhill
