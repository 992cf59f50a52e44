/*
 * Decides when an interstitial may come, shows it, and sells the card that ends them.
 * TryShowInsert goes through CanShowInsert and IsOpenAble; once the advert was shown,
 * OnInsertShown uses up the day and queues the card's window. A purchase leads from BuyCard to
 * Supplement, which moves the card's end. That end and the day's flag are held in members and in
 * the DB, and both have to be written together.
 */
#include "game/shop/adverts/ExemptAdsManager.h"

#include "framework/platform/GameAudioManager.h"
#include "framework/time/Period.h"
#include "framework/time/SavedTime.h"
#include "game/core/app/hubs/BoardScreenHub.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/LocalUser.h"
#include "game/hud/map/HudManager.h"
#include "game/shop/purchase/ShopManager.h"
#include "services/ads/AdsAdapter.h"

namespace fernhill {

namespace {

constexpr char LoseTimeKey[] = "ExemptAdsLoseTime", TodayKey[] = "PopInsertToday";
constexpr TimeSpan PayersPeace = TimeSpan::Days(15); // after any purchase

const ExemptAdsConfig& Config()
{
    return *ExemptAdsConfig::Instance;
}

// Of a card that is bought today.
Period CardPeriod()
{
    const DateTime today = GameApp::ProtectLocalTime().Midnight();
    return {today, today.AddDays(Config().duration)};
}

} // namespace

ExemptAdsManager::ExemptAdsManager()
    : Single("重复的单例：ExemptAdsManager"),
      loseTick(SavedTime(LoseTimeKey).ticks),
      m_popInsertToday(DB::GetInt(TodayKey) == 1)
{
    // CorrectEnd gets the saved end along with the period of a card bought today. When it returns
    // true, the end is written back so that the DB agrees with the member.
    if (CardPeriod().CorrectEnd(loseTick, GameApp::ProtectLocalTime()))
        DB::SetLong(LoseTimeKey, loseTick);
}

std::string ExemptAdsManager::LogicPointOf(InsertAdsPoint point)
{
    switch (point) {
    case InsertAdsPoint::FinishRoom: return "RoomComplete";
    case InsertAdsPoint::LevelUp: return "LevelUpgrade";
    case InsertAdsPoint::FinishTile: return "FinishTile";
    case InsertAdsPoint::CloseHeartUI: return "CloseHeartUI";
    }
    // TryShowInsert takes the empty text as a sign to do nothing.
    return {};
}

bool ExemptAdsManager::IsOpenAble()
{
    // BoardHub holds this function from installation on, so it may be asked before the manager is
    // built; the answer is no then.
    if (!Instance)
        return false;
    // This comes before all other tests, so the switch overrides the card, the level, the
    // purchases and the day's flag.
    if (GameApp::DevelopMode() && Instance->DevForceOpen)
        return true;
    if (Instance->HasCard() || LocalUser::Current()->MergeLevel() < Config().openLevel)
        return false;
    // After a purchase on the 1st the answer is no on the 10th; on the 17th the day's flag decides
    // again. From then on the call also takes back the purchase tag that Install.cpp sets after a
    // purchase, so it does more than answer a question.
    if (GamePurchase::TotalPurchase() > 0) {
        if (Frame::Current().Time().DeviceLocal() - GamePurchase::LastPurchaseTime() <= PayersPeace)
            return false;
        if (GameApp::Ads)
            GameApp::Ads->UnTagPurchase();
    }
    return !Instance->m_popInsertToday;
}

bool ExemptAdsManager::CanShowInsert(InsertAdsPoint point) const
{
    const auto& points = Config().adsPoints;
    return IsOpenAble() && std::ranges::find(points, point, &ExemptAdsConfig::AdsPoint::point) != points.end();
}

void ExemptAdsManager::TryShowInsert(InsertAdsPoint point)
{
    const std::string logicPoint = LogicPointOf(point);
    if (!GameApp::Ads || logicPoint.empty() || !CanShowInsert(point))
        return;
    // Tracked after the tests, so that a refused moment leaves no trace. The day's flag is set in
    // the callback and not here: asking for an advert doesn't use up the day.
    GameApp::Ads->TrackLogicPoint(logicPoint);
    GameApp::Ads->ShowAds(logicPoint, {this, &ExemptAdsManager::OnInsertShown});
}

// The offer's condition has just become false: it waits for the next login day.
void ExemptAdsManager::OnInsertShown()
{
    SetPopInsertToday(true);
    // CanPay is part of the condition so that the window doesn't come up for a card that can't be
    // bought.
    MapPopManager::Instance->Add("UIExemptAdsCard")
        .SetPlace(MapPopManager::PopPlace::AnyWhere)
        .SetCondition([] { return IsOpenAble() && GamePurchase::CanPay(Config().purchaseCode); })
        .SetPop([] {
            // The window is opened first, so that the source set after it is the one that stays.
            BoardScreenHub::Instance->OpenAdsCard();
            GlobalVars::PurchaseSource = "InsertAdsEnd"; // in place of the board button's
        });
}

void ExemptAdsManager::SetPopInsertToday(bool hasPopped)
{
    m_popInsertToday = hasPopped;
    DB::SetInt(TodayKey, hasPopped);
}

bool ExemptAdsManager::HasCard() const
{
    // The end itself is no longer covered, and an end of 0 means no card.
    return GameApp::ProtectLocalTime().ticks < loseTick;
}

void ExemptAdsManager::BuyCard(Callback<GamePurchase::OrderState> onComplete)
{
    // The card's period starts in this callback, apart from onComplete, which is passed on for the
    // state of the order.
    const Callback<> onCredited(*this, [this] {
        ShopManager::ShowRewards();
        GameAudioManager::PlaySound("sound_buy");
        Supplement();
    });
    ShopManager::Buy(ShopManager::BuyFreeAdsCard(Config().purchaseCode, Config().rewards), "Payment:AdsCard",
                     onCredited, std::move(onComplete));
}

void ExemptAdsManager::Supplement()
{
    // The end is worked out anew from today and not added to an earlier one, so a second call on
    // the same day changes nothing.
    loseTick = CardPeriod().end.ticks;
    DB::SetLong(LoseTimeKey, loseTick);
    // The HUD may not exist yet; the end is stored in either case.
    if (HudManager::Instance)
        HudManager::Instance->RefreshExemptAdsCardBtn();
}

} // namespace fernhill
