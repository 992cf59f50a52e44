/*
 * Connects the happy hour to the game's hubs: its window, settings table, bundle, manager, order
 * widgets and developer row. The manager is built later through startManagers, so the hooks look
 * up its instance when they run and not here.
 */
#include "game/events/order_bonus/Install.h"

#include "game/board_ui/orders/UIMergeTop.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/events/order_bonus/BonusWidgets.h"
#include "game/events/order_bonus/OrderBonusCheck.h"
#include "game/events/order_bonus/TaskDailyRewardManager.h"
#include "game/events/order_bonus/TaskDailyRewardSettingData.h"
#include "game/events/order_bonus/UITaskDailyReward.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

void InstallOrderBonus(GameHubs& hubs)
{
    RegisterWindow<UITaskDailyReward>();

    const auto isNear = [] { return PlayerFacts::IsNear(TaskDailyRewardSettingData::Instance->openLevel); };
    ContentHub& content = *ContentHub::Instance;
    content.AddTable<TaskDailyRewardSettingData>([] { return CheckOrderBonus(*TaskDailyRewardSettingData::Instance); });
    content.bundles.push_back({.names = {"ui/ui_taskdailyreward"}, .withMap = isNear, .soon = isNear});

    hubs.startManagers.Fill("TaskDailyRewardManager", Build<TaskDailyRewardManager>);
    hubs.save.Fill("TaskDailyRewardManager", IfThere(&TaskDailyRewardManager::SaveUserData));
    // Below the opening level DetectActive returns without starting a countdown, so a level-up is
    // what makes it look again.
    hubs.levelUp.Fill("TaskDailyRewardManager", [](int) { TaskDailyRewardManager::Instance->DetectActive(); });
    BoardHub::Instance->OnOrderPaid.Fill([](int taskId) {
        // TrySendReward alone would also pay in the waiting state, while extras of the previous
        // period are still stored; IsActive rules that out.
        if (TaskDailyRewardManager::Instance->IsActive())
            TaskDailyRewardManager::Instance->TrySendReward(taskId);
    });

    BoardScreenHub& screen = *BoardScreenHub::Instance;
    screen.cellEntries.Fill("TaskDailyReward", [](UIMergeTop& panel, Node& node) {
        return std::make_shared<TaskDailyReward>(panel, node);
    });
    // TaskDailyReward::ShowTip asks the panel for this entry by the same name, so the two must
    // match.
    screen.overlayEntries.Fill("DailyRewardTip", [](UIMergeTop& panel) {
        return std::make_shared<DailyRewardTip>(NamesChildren::Find("DailyRewardTip", panel.transform));
    });
    AddOrderBonusDevRows();
}

} // namespace fernhill
