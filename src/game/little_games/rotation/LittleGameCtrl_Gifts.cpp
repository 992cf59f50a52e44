/*
 * Handles the purchases and free gifts of the live little game. Paid offers go through Buy, which
 * starts the payment and leaves the bookkeeping to a callback; free ones are marked in the archive
 * and paid at once. Because a payment ends later, the callback looks the game up again through
 * SameGame instead of keeping a pointer to it.
 */
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/little_games/rotation/LittleGameManager.h"
#include "game/little_games/rotation/LittleGameScreens.h"
#include "game/shop/purchase/ShopManager.h"

namespace fernhill {

namespace {

const LittleGameSettingData& Games()
{
    return *LittleGameSettingData::Instance;
}

// The payment may end when the game is over, or when the next run of it is live.
LittleGameCtrl* SameGame(const std::string& name, int64_t endTicks)
{
    LittleGameCtrl* live = LittleGameManager::Instance->GameCtrl.get();
    // The name alone would also match a later run of the same game, so the end time has to agree
    // as well.
    return live && live->Name == name && live->gameArchive().endTicks == endTicks ? live : nullptr;
}

} // namespace

// The mark is a plain function pointer, so it cannot capture anything: it gets the archive of the
// game found when the payment ends.
void LittleGameCtrl::Buy(int purchaseCode, const Rewards& gives, const std::string& giftName,
                         void (*markAsBought)(LittleGameArchive&))
{
    // For example, "CollectItemGift" and a game named X give "CollectItemGift_X".
    const std::string source = giftName + "_" + Name;
    GlobalVars::PurchaseSource = source;
    ShopManager::Buy({.purchaseCode = purchaseCode, .gives = gives, .purchaseSource = source}, "Payment:" + source,
                     {*LittleGameManager::Instance, [name = Name, end = gameArchive().endTicks, markAsBought] {
                          // If that run is no longer live, its mark and the menu refresh are
                          // skipped, but the rewards are still shown.
                          if (LittleGameCtrl* game = SameGame(name, end)) {
                              markAsBought(game->gameArchive());
                              LittleGameScreens::Current().RefreshMenuWindow();
                          }
                          ShopManager::ShowRewards();
                      }});
}

void LittleGameCtrl::BuyGift()
{
    const Gift gift = GetGift();
    Buy(gift.code, gift.buyRewards, GiftName(), [](LittleGameArchive& archive) { ++archive.m_nBuyGift; });
}

void LittleGameCtrl::ClaimFreeGift()
{
    ++gameArchive().m_nFreeGift;
    Pay(GetGift().freeRewards, GiftName() + "Free_" + Name);
    LittleGameScreens::Current().RefreshMenuWindow();
}

void LittleGameCtrl::BuyEnergyGift()
{
    Buy(Games().energyGiftCode, Games().energyBuyRewards, "LittleGameEnergyGift",
        [](LittleGameArchive& archive) { archive.buyEnergyGift = true; });
}

void LittleGameCtrl::ClaimFreeEnergyGift()
{
    gameArchive().claimFreeEnergyGift = true;
    Pay(Games().energyFreeRewards, "LittleGameEnergyGiftFree_" + Name);
}

} // namespace fernhill
