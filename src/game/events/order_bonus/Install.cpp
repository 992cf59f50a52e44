#include "game/events/order_bonus/Install.h"

#include "game/board_ui/orders/UIMergeTop.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/events/order_bonus/BonusWidgets.h"
#include "game/events/order_bonus/TaskDailyRewardManager.h"
#include "game/events/order_bonus/UITaskDailyReward.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

void InstallOrderBonus(GameHubs& hubs)
{
    RegisterWindow<UITaskDailyReward>();

    hubs.startManagers.Fill("TaskDailyRewardManager", Build<TaskDailyRewardManager>);
    hubs.save.Fill("TaskDailyRewardManager", IfThere(&TaskDailyRewardManager::SaveUserData));
    hubs.levelUp.Fill("TaskDailyRewardManager", [](int) { TaskDailyRewardManager::Instance->DetectActive(); });
    BoardHub::Instance->OnOrderPaid.Fill([](int taskId) {
        if (TaskDailyRewardManager::Instance->IsActive())
            TaskDailyRewardManager::Instance->TrySendReward(taskId);
    });

    BoardScreenHub& screen = *BoardScreenHub::Instance;
    screen.cellEntries.Fill("TaskDailyReward", [](UIMergeTop& panel, Node& node) {
        return std::make_shared<TaskDailyReward>(panel, node);
    });
    screen.overlayEntries.Fill("DailyRewardTip", [](UIMergeTop& panel) {
        return std::make_shared<DailyRewardTip>(NamesChildren::Find("DailyRewardTip", panel.transform));
    });
    AddOrderBonusDevRows();
}

} // namespace fernhill
