/*
 * Offers more energy for the live little game, either bought with diamonds, taken free or earned
 * by watching an advert. OnPreShow sets up both cards from the game's heart object, and each
 * successful way adds the energy, tells that object which way was used and ends in CloseAndFly.
 * The live game is looked up anew on each call, so these helpers need one to be there.
 */
#include "game/little_games/windows/UIGetMoreHeartLittleGame.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/attention/ShopPopManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/LocalUser.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/little_games/game/LittleGameManager.h"

namespace fernhill {

namespace {

LittleGameHeart& Heart()
{
    return *LittleGameManager::Instance->Live().Heart;
}

MergeReward::RewardType Energy()
{
    // A game with its own energy uses that type, others the common one. Icons, the highlighted
    // counter and the flight all follow this choice.
    const bool isOwn = LittleGameManager::Instance->Live().Config.heartType == HeartType::Local;
    return isOwn ? MergeReward::RewardType::LittleGameHeart : MergeReward::RewardType::Heart;
}

} // namespace

void UIGetMoreHeartLittleGame::OnCreate()
{
    buttonClose->OnClick({this, &UIGetMoreHeartLittleGame::OnBackKey});
    underBtn->OnClick({this, &UIGetMoreHeartLittleGame::OnBackKey});
    m_buyCard.buy->OnClick({this, &UIGetMoreHeartLittleGame::OnBuyHeart});
    m_buyCard.free->OnClick({*this, [this] { Buy("Free"); }});
    m_ads.watch->OnClick(
        [this] { ServicesHub::Instance->ShowAds(Heart().GetAdsLogicPoint(), {*this, [this] { OnAdsWatched(); }}); });
    m_ads.disabled->OnClick({*this, [this] { OnDisableAds(); }});
}

void UIGetMoreHeartLittleGame::OnPreShow()
{
    // Kept so that a click on the disabled button explains the same result that disabled it.
    m_adsResult = Heart().GetAdsResult();
    m_buyCard.Refresh(Heart().GetBuyPrice(), Heart().GetBuyGetCount());
    m_ads.Refresh(m_adsResult == ShowResult::Success, Heart().GetAdsHeartCount());
    // Tracks the offer only when an advert can really be watched.
    if (m_adsResult == ShowResult::Success)
        ServicesHub::Instance->TrackLogicPoint(Heart().GetAdsLogicPoint());
    const std::string icon = MergeReward(Energy(), 1).GetRewardIcon();
    for (const Ref<Node> card : {Ref(*m_buyCard.aim), Ref(*m_ads.aim)}) {
        for (Node* const picture : card->Children())
            SetSprite(picture->Get<Image>(), icon);
    }
    // The common energy counter is raised only if this game uses it. OnPreHide takes all of it
    // back.
    Windows().Get<UIResPanel>()->HightAll(true, Energy() == MergeReward::RewardType::Heart, true, false);
}

void UIGetMoreHeartLittleGame::OnPreHide()
{
    Windows().Get<UIResPanel>()->HightAll(false, false, false, false);
}

void UIGetMoreHeartLittleGame::OnBuyHeart()
{
    // Without enough diamonds nothing is added and the shop opens instead. The source is set
    // first, so that it is in place for a purchase made there.
    if (!LocalUser::Current()->UseDiamond(Heart().GetBuyPrice(), "LittleGameHeart")) {
        GlobalVars::PurchaseSource = "UIGetMoreHeart_LittleGame";
        return void(ShopPopManager::Instance->PopWindow(true, false));
    }
    Buy("Buy");
}

void UIGetMoreHeartLittleGame::Buy(const std::string& source)
{
    constexpr int Icons = 100;
    // Free and paid energy both pass here. The count is read before OnBuyHeart records the
    // purchase.
    Heart().AddHeart(Heart().GetBuyGetCount(), source, false);
    Heart().OnBuyHeart();
    CloseAndFly(m_buyCard.aim, Icons);
}

void UIGetMoreHeartLittleGame::OnAdsWatched()
{
    constexpr int Icons = 25;
    if (!LittleGameManager::Instance->IsActive()) // an advert may outlast the game
        return;
    // Read before OnWatchAds, so that the player gets the amount that was offered even if watching
    // changes the next one.
    const int amount = Heart().GetAdsHeartCount();
    Heart().OnWatchAds();
    Heart().AddHeart(amount, "Ads", false);
    CloseAndFly(m_ads.aim, Icons);
}

void UIGetMoreHeartLittleGame::OnDisableAds() const
{
    EnergyAdsCard::TellWhyNot(m_adsResult);
}

// The flight refreshes the counter of the energy that was added.
void UIGetMoreHeartLittleGame::CloseAndFly(Ref<Node> from, int icons)
{
    GameRewardManager::Instance->SaveAtFrameEnd(); // the energy, together with what it cost
    CloseThis();
    // Uses the resource panel and not this window, which is already closing.
    Windows().Get<UIResPanel>()->PlayCollectEffect(from, Energy(), icons);
}

} // namespace fernhill
