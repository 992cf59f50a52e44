/*
 * Adds one row to the features section of the developer panel; its command clears the manager's
 * archive and lets it work out the state of the period anew.
 */
#include "game/core/app/hubs/DevelopHub.h"
#include "game/events/order_bonus/Install.h"
#include "game/events/order_bonus/TaskDailyRewardManager.h"

namespace fernhill {

void AddOrderBonusDevRows()
{
    using enum DevelopHub::Section;
    DevelopHub& hub = *DevelopHub::Instance;
    hub.Add(Features, {.control = "m_buttonTaskDailyReward",
                       .label = "Happy hour",
                       .verb = "Reset",
                       .command = [](auto&) { TaskDailyRewardManager::Instance->ResetDataByDev(); },
                       .closes = true});
}

} // namespace fernhill
