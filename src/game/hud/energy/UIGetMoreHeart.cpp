/*
 * Hands out energy and decides what follows when the window closes. OnPreShow fills the cards from
 * HeartManager, and OnUpdate keeps the countdown current. Energy that is bought, free or earned
 * with an advert ends in CloseAndFly, which saves, closes and plays the icons. The close buttons
 * go through OnBackKey instead, which may lead to an interstitial or a shop offer.
 * GlobalVars::PurchaseSource tells it which of the two applies.
 */
#include "game/hud/energy/UIGetMoreHeart.h"

#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/attention/ShopPopManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/LocalUser.h"
#include "game/core/text/Localization.h"
#include "game/hud/Places.h"
#include "game/hud/counters/UIResPanel.h"
#include "services/analytics/AnalyticsManager.h"

namespace fernhill {

namespace {

constexpr char InsertAdsSource[] = "NoMoreEnergyInsertAds";

HeartManager& Hearts()
{
    return *HeartManager::Instance;
}

std::string AdsPoint(bool isDouble)
{
    return isDouble ? "AddHeartDouble" : "AddHeart";
}

} // namespace

std::string UIGetMoreHeart::GetPurchaseSourceString()
{
    if (IsMainBoardPlaying())
        return "UIGetMoreHeartInGame";
    return IsLittleBoardPlaying() ? "UIGetMoreHeartInSubGame" : "UIGetMoreHeartInHud";
}

// ---- Showing

void UIGetMoreHeart::OnCreate()
{
    buttonClose->OnClick({this, &UIGetMoreHeart::OnBackKey});
    underBtn->OnClick({this, &UIGetMoreHeart::OnBackKey});
    m_buyCard.buy->OnClick({this, &UIGetMoreHeart::OnBuyHeart});
    // Free energy goes straight to Buy, without the diamond payment of OnBuyHeart.
    m_buyCard.free->OnClick({*this, [this] { Buy("Free"); }});
    for (const bool isDouble : {false, true}) {
        const EnergyAdsCard& board = isDouble ? m_doubleAds : m_ads;
        const Callback<> watched(*this, [=, this] { OnAdsWatched(isDouble); });
        board.watch->OnClick([=] { ServicesHub::Instance->ShowAds(AdsPoint(isDouble), watched); });
        board.disabled->OnClick({*this, [this] { OnDisableAds(); }});
    }
    battlePassBtn->OnClick([] {
        if (const auto offer = HudHub::Instance->GetPassOffer())
            offer->open();
    });
}

void UIGetMoreHeart::OnPreShow()
{
    const bool isEmpty = Hearts().HeartCount() == 0;
    m_title->SetText(Localization::Get(isEmpty ? "UIGetMoreHeart_TitleEmpty" : "UIGetMoreHeart_Title"));
    m_footer->SetText(Format(Localization::Get("UIGetMoreHeart_Footer"), Hearts().MaxCount()));
    // Kept for the whole showing, so OnDisableAds explains the same answer that decided which
    // advert button is visible.
    m_adsResult = Hearts().GetAdsResult();
    RefreshBuy(Hearts().GetBuyPrice());
    RefreshAds(m_ads, false);
    RefreshAds(m_doubleAds, true);
    RefreshUnderBoard();
    OnUpdate();
    Windows().Get<UIResPanel>()->HightAll(true, true, true, false);
    if (isEmpty)
        AnalyticsManager::LogEvent<AnalyticsGA>("Heart:UseUp");
}

// An interstitial follows only when the board has opened this window for lack of energy, so the mark is cleared.
void UIGetMoreHeart::OnPreHide()
{
    if (GlobalVars::PurchaseSource == InsertAdsSource)
        GlobalVars::PurchaseSource = "NoMoreEnergy";
    Windows().Get<UIResPanel>()->HightAll(false, false, false, false);
}

void UIGetMoreHeart::RefreshBuy(int price)
{
    // The price is a parameter so that SetFreeChance can pass 0 and bring up the free button
    // whatever price HeartManager gives.
    m_buyCard.Refresh(price, Hearts().GetBuyGetCount());
}

void UIGetMoreHeart::RefreshAds(const EnergyAdsCard& board, bool isDouble)
{
    // IsDoubleTime picks one of the two boards: when it is true, the double board shows and the
    // single one is hidden. Only a visible board with an advert ready is tracked.
    const bool hasTurn = isDouble == Hearts().IsDoubleTime(), canWatch = m_adsResult == ShowResult::Success;
    SetActive(board.root, hasTurn);
    board.Refresh(canWatch, Hearts().GetAdsHeartCount(isDouble));
    if (hasTurn && canWatch)
        ServicesHub::Instance->TrackLogicPoint(AdsPoint(isDouble));
}

void UIGetMoreHeart::RefreshUnderBoard()
{
    const auto offer = HudHub::Instance->GetPassOffer();
    SetActive(battlePassBoard, offer.has_value());
    if (offer)
        m_passHearts->SetText(offer->heartText);
}

void UIGetMoreHeart::OnUpdate()
{
    SetActive(m_nextEnergy, !Hearts().IsFullHeart());
    SetActive(m_fullEnergy, Hearts().IsFullHeart());
    m_nextTime->SetText(Hearts().GetHeartTimeStr());
}

// ---- Getting energy

void UIGetMoreHeart::OnBuyHeart()
{
    // A failed payment ends in the shop, and no energy is added.
    if (!LocalUser::Current()->UseDiamond(Hearts().GetBuyPrice(), "Heart"))
        return OnDiamondsShort();
    Buy("Diamond:Buy");
}

void UIGetMoreHeart::OnDiamondsShort()
{
    GlobalVars::PurchaseSource = GetPurchaseSourceString();
    ShopPopManager::Instance->PopWindow(true, false);
}

void UIGetMoreHeart::Buy(const std::string& source)
{
    constexpr int Icons = 100;
    Hearts().AddHeart(Hearts().GetBuyGetCount(), source, false);
    Hearts().OnBuyHeart();
    CloseAndFly(m_buyCard.aim, Icons);
}

void UIGetMoreHeart::OnAdsWatched(bool isDouble)
{
    constexpr int SingleIcons = 25;
    // Read before OnWatchAds, so this is the amount for the advert just watched even if that call
    // changes the next one. The single advert flies 25 icons whatever its amount, while the double
    // one passes its amount as the number of icons.
    const int amount = Hearts().GetAdsHeartCount(isDouble);
    Hearts().OnWatchAds();
    Hearts().AddHeart(amount, "Ads:", false);
    CloseAndFly((isDouble ? m_doubleAds : m_ads).aim, isDouble ? amount : SingleIcons);
}

void UIGetMoreHeart::OnDisableAds() const
{
    EnergyAdsCard::TellWhyNot(m_adsResult);
}

void UIGetMoreHeart::CloseAndFly(Ref<Node> from, int icons)
{
    GameRewardManager::Instance->SaveAtFrameEnd(); // the energy, together with what it cost
    // Closes without OnBackKey, so no interstitial or shop offer follows a gain.
    CloseThis();
    Windows().Get<UIResPanel>()->PlayCollectEffect(from, MergeReward::RewardType::Heart, icons);
}

// ---- Closing

void UIGetMoreHeart::OnBackKey()
{
    // Has to be tested before CloseThis, since OnPreHide turns this mark into "NoMoreEnergy".
    if (GlobalVars::PurchaseSource == InsertAdsSource) {
        CloseThis();
        return ServicesHub::Instance->TryShowInsert("CloseHeartUI");
    }
    CloseThis();
    ShopPopManager::PopInPause([] {
        using Offer = ShopPopManager::PopPriority;
        // With two hearts or more PopWindow decides; with 0 or 1 the starter gift is tried first,
        // and the energy gift only if that returns false.
        if (Hearts().HeartCount() > 1)
            return ShopPopManager::Instance->PopWindow(false, true);
        return ShopPopManager::CheckPop(Offer::StarterGift, false) ||
               ShopPopManager::CheckPop(Offer::EnergyGift, false);
    });
}

} // namespace fernhill
