#pragma once

#include "engine/base/calls/Callback.h"
#include "game/core/tables/ShopTables.h"
#include "services/purchase/GamePurchase.h"

namespace fernhill {

// What one purchase with money is about.
struct PaidOffer {
    int purchaseCode = 0;
    std::vector<MergeReward> gives; // credited by the routine, also at a re-delivery
    std::string purchaseSource;     // where it was offered, "EnergyGiftInHud"; empty: GlobalVars::PurchaseSource
    bool isSubscription = false;
    int64_t end = 0; // calendar ticks, for an offer that begins anew: only the one that was paid takes note of it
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
    // Does nothing while another purchase runs. Throws for an unknown purchase code. `onEnd` runs at every end.
    static void Buy(PaidOffer offer, std::string creditSource, Callback<> onCredited,
                    Callback<GamePurchase::OrderState> onEnd = {});
    static bool IsBuying() { return GamePurchase::IsBuying(); }

    // Credits an order that was confirmed but never delivered. Each offer takes note of its own: in ShopHub, or here
    // for the shop's packages.
    static void OnSupplement(const GamePurchase::PurchaseOrder& order);

    // --- For offers' own steps
    static void ShowRewards();                                       // as a pop-up, when there are any
    static void OnPackageBought(const std::string& localizationKey); // counts it and shows its rewards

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
    static PaidOffer BuyBattlePass(int purchaseCode);
    static PaidOffer BuyPiggyBank(int purchaseCode, int diamondCount);
    static PaidOffer BuyFreeAdsCard(int purchaseCode, const MergeRewards& contents);

    // --- Nobody uses this yet: for offers that are paid every month.
    static PaidOffer Subscription(const ShopSettingData::PackageItem& packageItem);
};

} // namespace fernhill
