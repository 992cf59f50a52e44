/*
 * Connects the calendar to the rest of the game: its window, content check, bundle, manager, HUD
 * button and developer row. InstallCalendar only registers functions, which read the tables and
 * the manager when they are called. The HUD button is described afresh by GetHudButton from the
 * manager's current state.
 */
#include "game/events/calendar/Install.h"

#include "framework/states/StateUI.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/tables/RewardTables.h"
#include "game/events/calendar/CalendarCheck.h"
#include "game/events/calendar/UIRewardCalender.h"
#include "game/hud/map/HudManager.h"
#include "services/ads/AdsPlaySetting.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

void RefreshAfterMidnight(Node&)
{
    // Does nothing while today's sign-in stands. Once the date has changed, the button must be
    // refreshed, since a new sign-in is open and its visibility depends on the advert again.
    if (!RewardCalenderManager::Instance->IsClaimToday())
        HudManager::Instance->RefreshDailyRewardBtn();
}

HudButton GetHudButton()
{
    // The HUD may ask before the manager is built; it then gets an empty button.
    if (!RewardCalenderManager::Instance)
        return {};
    const RewardCalenderManager& calendar = *RewardCalenderManager::Instance;
    const bool isSigned = calendar.IsClaimToday();
    // After signing, the button stays whether or not an advert is ready. Before it, IsNeedShow
    // must hold.
    return {.visible = isSigned || RewardCalenderManager::IsNeedShow(),
            .dot = calendar.GetRewardCount(),
            .countdown = &RewardCalenderManager::GetCountDownStr,
            .tap = [] { Windows().Pop<UIRewardCalender>(); },
            .tick = isSigned ? &RefreshAfterMidnight : nullptr};
}

} // namespace

void InstallCalendar(GameHubs& hubs)
{
    RegisterWindow<UIRewardCalender>();
    ContentHub& content = *ContentHub::Instance;
    // The tables are dereferenced when the check runs, not at installation.
    content.checks.push_back(
        [] { return CheckCalendar(*RewardCalenderSettingData::Instance, *AdsPlaySetting::Instance); });
    content.bundles.push_back({.names = {"ui/ui_rewardcalender"},
                               .withMap = &RewardCalenderManager::IsActive,
                               .soon = &RewardCalenderManager::IsActive});

    hubs.mapManagers.Fill("RewardCalenderManager", Build<RewardCalenderManager>);
    HudHub::Instance->buttons["m_buttonDailyReward"] = &GetHudButton;
    AddCalendarDevRows();
}

} // namespace fernhill
