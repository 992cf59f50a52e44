/*
 * Picks the pack for the current weekday, opens its window, sells it and remembers in the DB that
 * it was bought today. The constructor and a card season message choose the gift, and OnUpdate
 * chooses again on the first call of a day, after clearing yesterday's flags. PopWindow and
 * BuyItem both work from currentGift, while the two day flags live under their own DB keys and are
 * read by static methods.
 */
#include "game/shop/gifts/WeeklyGiftManager.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/values/Lists.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "framework/time/Period.h"
#include "framework/wiring/MessageCenter.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/RewardLoader.h"
#include "game/core/app/MessageName.h"
#include "game/core/schedule/PerDayLogicManager.h"
#include "game/core/tables/ModuleSwitch.h"
#include "game/hud/map/HudManager.h"
#include "game/shop/gifts/GiftWindows.h"
#include "game/shop/gifts/StartGiftManager.h"
#include "game/shop/purchase/ShopManager.h"

namespace fernhill {

namespace {

constexpr char BoughtKey[] = "WeeklyGift_BoughtToday";
constexpr char PopTipKey[] = "WeeklyGift_PopTip";
const std::string DayFlag = "RefreshedWeeklyToday";

// Maps a gift's kind to its window. A value outside the three cases gives null, which PopWindow
// treats as nothing to open, so a new kind needs its own case here.
Ref<UIWindow> WindowOf(WeeklyGiftManager::WeeklyGift kind)
{
    switch (kind) {
    case WeeklyGiftManager::WeeklyGift::RefillGift: return Windows().Get<UIRefillGift>();
    case WeeklyGiftManager::WeeklyGift::ScissorGift: return Windows().Get<UIScissorGift>();
    case WeeklyGiftManager::WeeklyGift::MixGift: return Windows().Get<UIMixGift>();
    }
    return nullptr;
}

void RefreshHudButton()
{
    if (HudManager::Instance)
        HudManager::Instance->RefreshButton("WeeklyGiftBtn");
}

} // namespace

WeeklyGiftManager::WeeklyGiftManager()
{
    MessageCenter::AddListener(MessageName::ON_CARD_SEASON_ACTIVE,
                               Callback<>(this, &WeeklyGiftManager::RefreshCurrentGift));
    RefreshCurrentGift();
}

void WeeklyGiftManager::RefreshCurrentGift()
{
    const int weekday = GameApp::ProtectLocalTime().DayOfWeek();
    const std::vector<Gift>& gifts = RewardLoader::GetWeeklyGiftConfig();
    // The first row that lists the weekday wins, so the order of the table decides when two rows
    // share a day.
    const auto found = std::ranges::find_if(gifts, [&](const Gift& gift) { return Contains(gift.openDay, weekday); });
    if (found != gifts.end())
        currentGift = *found;
}

bool WeeklyGiftManager::IsOpenAble()
{
    return ModuleSwitch::Instance->WeeklyGift.IsActive() && StartGiftManager::Closed();
}

bool WeeklyGiftManager::IsActive()
{
    return IsOpenAble() && GameBundleManager::HasLoaded("ui/ui_weeklygift");
}

std::string WeeklyGiftManager::GetTimeStr() const
{
    return GetCountdownStr(TimeLeftToday());
}

void WeeklyGiftManager::PopWindow(bool popSub) const
{
    // Opens nothing without a gift or a window for its kind. Whether the gift is still on offer is
    // not asked here; that is the caller's part, through IsOffered.
    if (const Ref<UIWindow> window = currentGift ? WindowOf(currentGift->type) : nullptr)
        popSub ? Windows().PopSub(window) : Windows().Pop(window);
}

void WeeklyGiftManager::BuyItem() const
{
    // Needs a current gift: value() throws on an empty optional. IsOffered includes that check.
    const Gift& gift = currentGift.value();
    const std::string kind(EnumName(gift.type));
    ShopManager::Buy({.purchaseCode = gift.purchaseId,
                      .gives = gift.rewards.mergeRewards,
                      .purchaseSource = ShopManager::SourceOf(kind)},
                     "Payment:" + kind, &OnBought);
}

void WeeklyGiftManager::OnBought()
{
    constexpr int BoxId = 3;
    // Box settings come before ShowRewards, which uses them. The bought flag is stored before the
    // button is refreshed, so that IsOffered already answers no by then.
    GameRewardManager::Instance->BoxType(0).BoxId(BoxId);
    ShopManager::ShowRewards();
    DB::SetInt(BoughtKey, 1);
    RefreshHudButton();
}

// ---- Today

bool WeeklyGiftManager::BoughtToday()
{
    return DB::GetInt(BoughtKey) == 1;
}

bool WeeklyGiftManager::PopedTipWindow()
{
    return DB::GetInt(PopTipKey) == 1;
}

void WeeklyGiftManager::OnPopTipWindow()
{
    DB::SetInt(PopTipKey, 1);
}

void WeeklyGiftManager::PerDayLogic()
{
    // OnUpdate calls this before it picks the next gift; otherwise yesterday's purchase would hide
    // today's pack.
    DB::DeleteKey(PopTipKey);
    DB::DeleteKey(BoughtKey);
}

void WeeklyGiftManager::OnUpdate()
{
    if (!PerDayLogicManager::IsFirstToday(DayFlag))
        return;
    PerDayLogic();
    // The open window still shows yesterday's gift, so it closes before currentGift changes under
    // it. The cast matches any window derived from WeeklyGiftWindow and gives null for other
    // windows or for none, which then stay as they are.
    if (dynamic_cast<WeeklyGiftWindow*>(Windows().CurrentPop().Get()))
        Windows().ClosePop();
    RefreshCurrentGift();
    // Comes last, when the flags and the gift both belong to the new day.
    RefreshHudButton();
}

} // namespace fernhill
