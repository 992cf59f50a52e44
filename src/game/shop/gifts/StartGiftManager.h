#pragma once

#include <string>

namespace fernhill {

// The one cheap pack for new players. It stays on sale until it is bought, also after its countdown.
class StartGiftManager {
public:
    static bool IsActive(); // not bought, and the player has the level
    static bool CanBuy() { return IsActive(); }
    static bool Closed(); // it was bought
    static void SetClosed(bool closed);
    static void Buy();
    static void MarkAsBought();

    static void StartCountDown(); // only the first call counts
    static bool IsCountingDown();
    static std::string GetTimeStr();

    // --- Whether its window was shown on this login day
    static bool PopedToday();
    static void OnPopTipWindow() { SetPopedTipWindow(true); }
    static void PredayLogic() { SetPopedTipWindow(false); }

private:
    static void SetPopedTipWindow(bool shown);
    static void OnBought();
};

} // namespace fernhill
