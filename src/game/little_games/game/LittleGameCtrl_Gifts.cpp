#include "game/board/rewards/GameRewardManager.h"
#include "game/core/player/GlobalVars.h"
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

void MarkGift(LittleGameArchive& archive)
{
    ++archive.m_nBuyGift;
}

void MarkEnergyGift(LittleGameArchive& archive)
{
    archive.buyEnergyGift = true;
}

// The payment may end when the game is over, or when the next run of it is live.
LittleGameCtrl* SameGame(const std::string& name, int64_t endTicks)
{
    LittleGameCtrl* live = LittleGameManager::Instance->GameCtrl.get();
    return live && live->Name == name && live->gameArchive().endTicks == endTicks ? live : nullptr;
}

} // namespace

// The rewards open over the gift's window, which then offers the free part.
void LittleGameCtrl::Buy(const Gift& gift, const std::string& giftName, void (*markAsBought)(LittleGameArchive&))
{
    const std::string source = SourceOf(giftName);
    GlobalVars::PurchaseSource = source;
    const auto onCredited = [name = Name, end = gameArchive().endTicks, markAsBought, free = gift.freeRewards,
                             freeSource = SourceOf(giftName + "Free")] {
        if (LittleGameCtrl* game = SameGame(name, end)) {
            markAsBought(game->gameArchive());
            LittleGameScreens::Current().RefreshMenuWindow();
        } else {
            for (const MergeReward& reward : free) // nobody can claim it any more
                reward.Accept(freeSource);
        }
        GameRewardManager::Instance->Show(GameRewardManager::WindowMode::PopSub);
    };
    ShopManager::Buy({.purchaseCode = gift.code, .gives = gift.buyRewards, .purchaseSource = source},
                     "Payment:" + source, {*LittleGameManager::Instance, onCredited});
}

void LittleGameCtrl::BuyGift()
{
    Buy(GetGift(), GiftName(), &MarkGift);
}

void LittleGameCtrl::ClaimFreeGift()
{
    ++gameArchive().m_nFreeGift;
    Pay(GetGift().freeRewards, SourceOf(GiftName() + "Free"));
    LittleGameScreens::Current().RefreshMenuWindow();
}

int LittleGameCtrl::GetBoughtItemsLeft()
{
    const TimeSpan left = DateTime{gameArchive().endTicks} - GameApp::ProtectLocalTime();
    return HasBuyGift() && left <= TimeSpan::Days(1) ? int(AreaArchive.m_queuePlayItems.size()) : 0;
}

void LittleGameCtrl::BuyEnergyGift()
{
    Buy({Games().energyGiftCode, Games().energyBuyRewards, Games().energyFreeRewards}, EnergyGiftName, &MarkEnergyGift);
}

void LittleGameCtrl::ClaimFreeEnergyGift()
{
    gameArchive().claimFreeEnergyGift = true;
    Pay(Games().energyFreeRewards, SourceOf(EnergyGiftName + std::string("Free")));
}

void LittleGameCtrl::OnSupplement(const std::string& purchaseSource)
{
    if (purchaseSource == SourceOf(GiftName()))
        MarkGift(gameArchive());
    else if (purchaseSource == SourceOf(EnergyGiftName))
        MarkEnergyGift(gameArchive());
    LittleGameScreens::Current().RefreshMenuWindow();
}

} // namespace fernhill
