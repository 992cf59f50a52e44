/*
 * Connects the story code with the rest of the game at start. It registers the script actions, the
 * dialogue components and the dialogue window, then fills the hubs through which the town, the map
 * and the HUD reach StoryManager without including it. Registration has to come before the first
 * story, since scripts find their actions by name.
 */
#include "game/story/Install.h"

#include "game/core/app/GameHubs.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/story/StoryManager.h"
#include "game/story/actions/Actions.h"
#include "game/story/dialogue/DialogActions.h"
#include "game/story/dialogue/DialogHead.h"
#include "game/story/dialogue/MapUIDialog.h"
#include "game/story/dialogue/UIDialog.h"
#include "game/story/people/PeopleActions.h"
#include "game/story/runtime/StandardActions.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

void InstallDialogue(GameHubs& hubs)
{
    RegisterComponent<MapUIDialog>("MapUIDialog");
    RegisterComponent<DialogHead>("DialogHead");
    RegisterKinds<AnimatorBehaviour, UIDialogStateMachineClose>();
    RegisterWindow<UIDialog>();
    RegisterDialogActions();
    hubs.mapTick.Fill("MapUIDialog", &MapUIDialog::InitMapUIDialogSize);
}

} // namespace

void InstallStory(GameHubs& hubs)
{
    InstallScripts();
    RegisterFlowActions();
    RegisterBuildingActions();
    RegisterMendingActions();
    RegisterCameraActions();
    RegisterSceneActions();
    RegisterStoryScreens();
    RegisterWalkActions();
    RegisterPlaceActions();
    RegisterAnimationActions();
    InstallDialogue(hubs);

    // The instance is looked up at each question, not captured here, so the answer is simply false
    // while there is no StoryManager.
    TownHub::Instance->IsStoryMode.Fill([] { return StoryManager::Instance && StoryManager::Instance->IsStoryMode(); });
    hubs.mapReady.Fill("StoryManager", IfThere(&StoryManager::PlayOwedScene));
    HudHub::Instance->HideUI.Fill(&StoryManager::HideUI);
}

} // namespace fernhill
