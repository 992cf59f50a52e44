#include "game/board_ui/orders/Install.h"

#include "game/board_ui/orders/TaskNpcIDManager.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/OrderHub.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

void InstallOrdersPanel(GameHubs& hubs)
{
    RegisterWindow<UIMergeTop>();
    BoardHub::Instance->Panels.Fill([]() -> MergePanels* { return UIMergeTop::Existing().Get(); });

    hubs.mapManagers.Fill("TaskNpcIDManager", Build<TaskNpcIDManager>);
    BoardHub::Instance->beforeShow.Fill("TaskNpcIDManager", IfThere(&TaskNpcIDManager::RefreshLists));
    OrderHub::Instance->ReleasePortrait.Fill(IfThere(&TaskNpcIDManager::RemoveTask));
}

} // namespace fernhill
