#include "game/core/attention/ShopPopManager.h"

#include "framework/app/GameApp.h"
#include "framework/states/StateUI.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/tables/ShopTables.h"
#include "services/analytics/AnalyticsManager.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

bool ShopPopManager::PopWindow(bool popSub, bool skipShop, PriceTest canPay)
{
    const GameHubs& hubs = GameSession::Instance->Hubs();
    if (hubs.boardPlaying.Holds("LittleMergeLogic")) {
        if (!hubs.offers.Holds("LittleGame", popSub, canPay))
            CheckPop(PopPriority::Shop, popSub);
        else if (const Ref<UIWindow> gift = Windows().CurrentPop())
            LogPopWindow(*gift);
        return true;
    }

    if (m_popPrioritys.empty())
        m_popPrioritys = GetPopPriorities();
    while (!m_popPrioritys.empty()) {
        const PopPriority next = m_popPrioritys.front();
        m_popPrioritys.erase(m_popPrioritys.begin());
        if (CheckPop(next, popSub, canPay))
            return true;
    }
    if (!skipShop)
        CheckPop(PopPriority::Shop, popSub);
    return false;
}

std::vector<ShopPopManager::PopPriority> ShopPopManager::GetPopPriorities()
{
    using enum PopPriority;
    if (GameApp::LT > 2)
        return {NoviceGift, WeeklyGift, EnergyGift, PiggyBank, EndLessGift};
    if (PlayerFacts::Instance->TotalPurchase() == 0)
        return {StarterGift, WeeklyGift, EnergyGift, EndLessGift};
    return {StarterGift, WeeklyGift, PiggyBank, EnergyGift, EndLessGift};
}

bool ShopPopManager::CheckPop(PopPriority priority, bool popSub, PriceTest canPay)
{
    constexpr int LastDayForAll = 4; // later, only those who pay see the endless gift
    if (priority == PopPriority::NoviceGift && ShopSettingData::Instance->noviceGiftItem.LimitCheck())
        return false;
    if (priority == PopPriority::EndLessGift && GameApp::LT > LastDayForAll && !GlobalVars::IsPurchaseUser())
        return false;
    return GameSession::Instance->Hubs().offers.Holds(EnumName(priority), popSub, canPay) &&
           priority != PopPriority::Shop;
}

void ShopPopManager::PopInPause(std::function<bool()> open)
{
    MapPopManager::Instance->Add("Offer")
        .SetPriority(MapPopManager::PopPriority::High)
        .SetPlace(MapPopManager::PopPlace::AnyWhere)
        .SetCondition([] { return true; })
        .ComesOnce()
        .SetPop([open = std::move(open)] {
            if (!open())
                MapPopManager::Instance->NoSurprise();
        });
}

void ShopPopManager::LogPopWindow(const UIWindow& window)
{
    AnalyticsManager::LogEvent<AnalyticsGA>("PaymentPop:Reason:" + GlobalVars::PurchaseSource + ":" + window.Name());
}

} // namespace fernhill
