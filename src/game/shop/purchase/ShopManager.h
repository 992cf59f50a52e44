#pragma once

#include "engine/base/Callback.h"
#include "game/core/tables/ShopTables.h"

namespace fernhill {

// What one purchase with money is about.
struct PaidOffer {
    int purchaseCode = 0;
    std::vector<MergeReward> gives; // credited by the routine, also at a re-delivery
    std::string purchaseSource;     // where it was offered, "EnergyGiftInHud"; empty: GlobalVars::PurchaseSource
    bool isSubscription = false;
};

// The one purchase routine of all paid offers:
//
//     ShopManager::Buy({.purchaseCode = code, .gives = rewards, .purchaseSource = ShopManager::SourceOf("EnergyGift")},
//                      "Payment:EnergyGift", [] { MarkAsBought(); ShopManager::ShowRewards(); });
//
// It builds the order, shows and hides the waiting window, reports a cancellation or an error, credits and saves.
class ShopManager {
public:
    // `onCredited` is the offer's own step. It runs once the gives are credited and before the save, and must end the
    // reward flow: ShowRewards, or GameRewardManager::Finished. Give it a manager as its owner, never a window.
    // Does nothing while another purchase runs. Throws for an unknown purchase code.
    static void Buy(PaidOffer offer, std::string creditSource, Callback<> onCredited);
    static bool IsBuying();

    static void ShowRewards(); // as a pop-up, when there are any

    // The offer's name followed by where the player is: "InGame" on the main board, else "InHud".
    enum class SourceDetail {
        MainBoard,
        AllBoards,    // also "InSubGame"
        EnergyWindow, // and before that "UIGetMoreHeart", while it is the current pop-up
    };
    static std::string SourceOf(const std::string& offerName, SourceDetail detail = SourceDetail::MainBoard);

    // --- Offers for Buy. All but the diamond pack take their source from GlobalVars::PurchaseSource.
    static PaidOffer BuyItem(const ShopSettingData::DiamondItem& diamondItem);
    static PaidOffer BuyItem(const ShopSettingData::PackageItem& packageItem);
    static PaidOffer Subscription(const ShopSettingData::PackageItem& packageItem);
    static PaidOffer BuyBattlePass(int purchaseCode);
    static PaidOffer BuyPiggyBank(int purchaseCode, int diamondCount);
    static PaidOffer BuyFreeAdsCard(int purchaseCode, const MergeRewards& contents);

    // Re-delivery: offers with a step of their own fill ShopHub::supplement.
};

} // namespace fernhill
