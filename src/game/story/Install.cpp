#include "game/story/Install.h"

#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/story/StoryManager.h"
#include "game/story/actions/Actions.h"
#include "game/story/runtime/StandardActions.h"

namespace fernhill {

void InstallStory()
{
    InstallScripts();
    RegisterFlowActions();
    RegisterBuildingActions();
    RegisterCameraActions();
    RegisterSceneActions();
    RegisterStoryScreens();

    TownHub::Instance->IsStoryMode.Fill([] { return StoryManager::Instance && StoryManager::Instance->IsStoryMode(); });
    HudHub::Instance->HideUI.Fill(&StoryManager::HideUI);
}

} // namespace fernhill
