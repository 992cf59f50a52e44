#pragma once

#include "engine/base/records/Record.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"
#include "services/purchase/GamePurchase.h"

#include <functional>
#include <vector>

namespace fernhill {

class UIWindow;

// Shows an offer instead of the plain shop where the player lacks diamonds: each time the next one that applies and
// that the pocket money can pay. The rooms that sell something fill the places of GameHubs::offers.
class ShopPopManager final : public Single<ShopPopManager> {
public:
    enum class PopPriority {
        StarterGift, // can be bought
        NoviceGift,
        EnergyGift,  // can be bought
        BattlePass,  // runs, and isn't paid for
        WeeklyGift,  // runs, and wasn't bought today
        PiggyBank,   // runs, and is at least half full
        EndLessGift, // can be opened
        Shop,
        Max,
    };
    friend ENUM_NAMES(PopPriority, StarterGift, NoviceGift, EnergyGift, BattlePass, WeeklyGift, PiggyBank, EndLessGift,
                      Shop, Max)

    using PriceTest = bool (*)(int purchaseCode);

    // Opens the next offer, or the shop unless that is skipped. A sub-pop-up covers the present window.
    // True for an offer, and always while a little game is played.
    bool PopWindow(bool popSub, bool skipShop, PriceTest canPay = &GamePurchase::CanPay);

    // For a button that asks for offers, which also shows those that the pocket money can't pay.
    void ShowNext()
    {
        PopWindow(false, false, [](int) { return true; });
    }

    static std::vector<PopPriority> GetPopPriorities(); // all offers for a player of this day, in order
    static bool CheckPop(PopPriority priority, bool popSub, PriceTest canPay = &GamePurchase::CanPay);

    // For the offer that follows a closed window: it comes as soon as the player pauses. `open` is false without one.
    static void PopInPause(std::function<bool()> open);

    static void LogPopWindow(const UIWindow& window); // each window that opens for an offer

private:
    std::vector<PopPriority> m_popPrioritys; // still to be tried in this round
};

} // namespace fernhill
