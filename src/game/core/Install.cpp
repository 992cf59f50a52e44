#include "game/core/Install.h"

#include "game/core/AutoHide.h"
#include "game/core/DebugSwitch.h"
#include "game/core/DeveloperAids.h"
#include "game/core/NotificationTool.h"
#include "game/core/StateMachineVar.h"
#include "game/core/tables/ABTestSettingData.h"
#include "game/core/tables/LittleGameSettingData.h"

namespace fernhill {

void InstallCore()
{
    RegisterComponent<AutoHideObject>("AutoHideObject");
    RegisterComponent<DebugSwitch>("DebugSwitch");
    RegisterComponent<NotificationTool>("NotificationTool");
    RegisterComponent<TestEnviroment>("TestEnviroment");

    RegisterKinds<AnimatorBehaviour, StateMachineSetBool, StateMachineSetInt, StateMachineSetTrigger,
                  StateMachineResetTrigger>();
    RegisterKinds<ABTestManager::ABTestItem, ABTestManager::ABTestItem, ABTest_EnergyLevel>();
    RegisterKinds<LittleGameConfig, LittleGameConfig_Ball, LittleGameConfig_CollectItem, LittleGameConfig_MergeChain>();
}

} // namespace fernhill
