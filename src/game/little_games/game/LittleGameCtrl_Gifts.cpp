/*
 * Sells the game's gift and the energy gift, each with a paid part and a free one, and marks in
 * the game's record what was taken. Both purchases run through Buy, which reports the credited
 * payment to OnGiftPaid by name and end time, as the game may have changed meanwhile. The free
 * parts need no shop: they are marked and paid at once.
 */
#include "game/board/rewards/GameRewardManager.h"
#include "game/little_games/game/LittleGameManager.h"
#include "game/little_games/game/LittleGameScreens.h"
#include "game/shop/purchase/ShopManager.h"

namespace fernhill {

namespace {

const LittleGameSettingData& Games()
{
    return *LittleGameSettingData::Instance;
}

constexpr char EnergyGiftName[] = "LittleGameEnergyGift";

// The payment may end when the game is over, or when the next run of it is live.
LittleGameCtrl* SameGame(const std::string& name, int64_t endTicks)
{
    LittleGameCtrl* live = LittleGameManager::Instance->GameCtrl.get();
    // The end time tells two runs of a game apart: the same name with another end is a different
    // run and gives null.
    return live && live->Name == name && live->gameArchive().endTicks == endTicks ? live : nullptr;
}

} // namespace

// The rewards open over the gift's window, which then offers the free part.
void LittleGameCtrl::Buy(const Gift& gift, const std::string& giftName)
{
    const std::string source = SourceOf(giftName);
    const int64_t end = gameArchive().endTicks;
    // Holds copies instead of this, and is tied to the manager below, so that it still works after
    // the controller has gone.
    const auto onCredited = [name = Name, end, giftName] {
        OnGiftPaid(giftName, name, end);
        GameRewardManager::Instance->Show(GameRewardManager::WindowMode::PopSub);
    };
    ShopManager::Buy({.purchaseCode = gift.code, .gives = gift.buyRewards, .purchaseSource = source, .end = end},
                     "Payment:" + source, {*LittleGameManager::Instance, onCredited});
}

void LittleGameCtrl::OnGiftPaid(const std::string& giftName, const std::string& gameName, int64_t endTicks)
{
    const bool isEnergy = giftName == EnergyGiftName;
    if (LittleGameCtrl* const game = SameGame(gameName, endTicks)) {
        if (isEnergy)
            game->gameArchive().buyEnergyGift = true;
        else
            ++game->gameArchive().m_nBuyGift;
        return LittleGameScreens::Current().RefreshMenuWindow();
    }
    const LittleGameConfig* const config = Games().GetConfig(gameName);
    // The energy gift's free part is the same for all games. For the other gift, a name that has
    // no configuration gives nothing.
    const Rewards free = isEnergy ? Games().energyFreeRewards : config ? config->freeRewards : Rewards();
    for (const MergeReward& reward : free)
        reward.Accept(giftName + "Free_" + gameName);
}

void LittleGameCtrl::BuyGift()
{
    Buy(GetGift(), GiftName());
}

void LittleGameCtrl::ClaimFreeGift()
{
    // Marked before the payout, so OwesFreeGift is already false when the rewards arrive and the
    // settlement won't add them again.
    ++gameArchive().m_nFreeGift;
    Pay(GetGift().freeRewards, SourceOf(GiftName() + "Free"));
    LittleGameScreens::Current().RefreshMenuWindow();
}

void LittleGameCtrl::BuyEnergyGift()
{
    Buy({Games().energyGiftCode, Games().energyBuyRewards, Games().energyFreeRewards}, EnergyGiftName);
}

void LittleGameCtrl::ClaimFreeEnergyGift()
{
    // As with the other gift, the mark is set before the payout.
    gameArchive().claimFreeEnergyGift = true;
    Pay(Games().energyFreeRewards, SourceOf(EnergyGiftName + std::string("Free")));
}

} // namespace fernhill
