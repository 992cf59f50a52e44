/*
 * Registers the tutorial engine's component, steps and triggers, so that the table can refer to
 * them by name.
 */
#include "tutorial/Install.h"

#include "tutorial/SysTriggers.h"
#include "tutorial/steps/ClickStep.h"
#include "tutorial/steps/FlowSteps.h"
#include "tutorial/steps/WindowSteps.h"

namespace fernhill {

void InstallTutorialEngine()
{
    using namespace ftue;
    RegisterComponent<FtueObjectTag>("FtueObjectTag");
    // A new step class has to be added here, and a new trigger to the list below, before the table
    // can use it.
    RegisterKinds<IFtueBehaviour, Sys_AgilePlay, Sys_DelayTime, Sys_EmptyBehaviour, Sys_FtueView, Sys_SameFrameLogic,
                  Sys_SetWindowUserActionState, Sys_WaitingClick, Sys_WaittingWindowAction, Sys_WindowAction,
                  Sys_WindowView>();
    RegisterKinds<IFtueTrigger, Sys_ABTest, Sys_AfterLogicPoint, Sys_IsState, Sys_NetSuccess, Sys_NoUIActive,
                  Sys_Rested, Sys_WhenUI>();
}

} // namespace fernhill
