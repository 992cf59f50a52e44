/*
 * Connects the town to the rest of the game. It registers the town's components and windows, and
 * fills slots in the shared hubs with callbacks that the game calls later, such as at start, on a
 * loaded map or on each tick. Little of the town runs here. Most callbacks look up their manager
 * at the time of the call, so they can be put in place before that manager exists.
 */
#include "game/city/Install.h"

#include "framework/states/StateUI.h"
#include "game/city/DevRows.h"
#include "game/city/buildings/Building3D.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/buildings/BuildingPart.h"
#include "game/city/buildings/BuildingState.h"
#include "game/city/buildings/debris/Jungle.h"
#include "game/city/buildings/debris/JungleObjectManager.h"
#include "game/city/buildings/motion/GrowAnimMaker.h"
#include "game/city/buildings/motion/PressAnimMaker.h"
#include "game/city/buildings/motion/RoofThing.h"
#include "game/city/buildings/touch/BuildingUpgrade.h"
#include "game/city/buildings/touch/FeedbackManager.h"
#include "game/city/catalogue/UIMoreSkinNew2.h"
#include "game/city/map/CastleApplication.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/StaticObjects.h"
#include "game/city/map/TownScene.h"
#include "game/city/map/camera/MapBound.h"
#include "game/city/map/camera/MapDrag.h"
#include "game/city/map/effects/MapEffectTargets.h"
#include "game/city/map/effects/MapEffects.h"
#include "game/city/map/ground/MapBottomRTT.h"
#include "game/city/map/ground/MapTerrain.h"
#include "game/city/map/visibility/MapTree.h"
#include "game/city/missions/MissionMarkers.h"
#include "game/city/people/Install.h"
#include "game/city/windows/UIChangeBuilding.h"
#include "game/core/app/GameHubs.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/BootHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/OrderHub.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/core/player/GlobalVars.h"
#include "ui/windows/UIManager.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

// Makes one registration for each type, from left to right, under the name that its description
// gives. A list of MapDrag and MapBound thus makes two calls, in that order.
template <class... Types>
void RegisterComponents()
{
    (RegisterComponent<Types>(std::string(Describe<Types>().Name())), ...);
}

// Turns the map off beneath a pushed window, but only in the map flow, so windows pushed elsewhere
// leave it alone. Each run adds another handler, so one run is enough.
void DisableMapBelowPushedWindows()
{
    UIManager::Instance->OnPush.Add([] {
        if (GlobalVars::CurAppFlow() == GlobalVars::TAppFlow::Map)
            MapGlobal::DisableMap();
    });
}

void InstallMap(GameHubs& hubs)
{
    RegisterComponents<MapDrag, MapBound, MapBoundInfo, MapLinePrograming, MapBottomRTT, MapTerrain, StaticObjectRoot,
                       StaticObjectMark>();
    RegisterComponents<MapTreeRoot, MapQuadTreeNode, MapVerticalBinaryTreeNode, MapTreeNodeGridManagedRoot,
                       MapGridManagedNode, MapRenderUnit>();
    RegisterComponents<MapEffectTargets, MapEffectTarget, MapTrafficLight, FloorAnim, MapObjectActiveChange,
                       MissionMarkers, MissionMarker>();

    // The hub owns the scene from here on, and a scene that it held before is destroyed by the
    // assignment.
    hubs.map = std::make_unique<TownScene>();
    hubs.startManagers.Fill("CastleApplication", &GameInit::InitOnGameStart);
    // The handler on window pushes is not added now but when the boot hub runs its map steps.
    BootHub::Instance->mapInit.Fill("MapGlobal", &DisableMapBelowPushedWindows);
    hubs.townTick.Fill("CastleApplication", IfThere(&CastleApplication::DoUpdate));
}

// Besides the registrations, this opens the buildings to code that knows only the hubs: orders
// finish a building's task by id, and the player facts read two counts.
void InstallBuildings(GameHubs& hubs)
{
    RegisterComponents<BuildingObjectManager, BuildingChapterGroup, BuildingMark, Building, BuildingLocked, Building3D,
                       Building3DRenderSpace, BuildingAnim, BuildingPart, BuildingPartEx, BuildingPartSubCollider,
                       BuildingAttach>();
    RegisterComponents<BuildingState, BuildingStateHideObject, BuildingStateMultiObject, BuildingStateChange,
                       BuildingFeedback, BuildingUpgrade>();
    RegisterComponents<JungleObjectManager, JungleChapterGroup, JungleMark, Jungle, JungleAgile, JungleCollider>();
    RegisterComponents<GrowAnimMaker, GrowAnimSelector, PressAnimMaker, PressAnimSelector, RoofThing,
                       BuildingPartAnimRef, JungleAnimRef>();
    RegisterKinds<AnimatorBehaviour, BuildingLockedStateMachineDestory>();
    RegisterWindow<UIChangeBuilding>();

    // The tasks are sent when a map has loaded, and the order hub reports each finished one back
    // to the same saved data.
    hubs.mapLoaded.Fill("BuildingManager", [] { BuildingManager::Instance->m_saveDataMapBuildingInfos.SendAllTask(); });
    OrderHub::Instance->FinishBuildingTask.Fill(
        [](int id) { BuildingManager::Instance->m_saveDataMapBuildingInfos.FinishTask(id); });
    // These facts can be asked for before the manager exists, and the answer is then 0 instead of
    // a read through a null pointer.
    PlayerFacts::Instance->OwnedVariants.Fill(
        [] { return BuildingManager::Instance ? BuildingManager::Instance->GetUnlockSkinNum() : 0; });
    // This count decides whether the catalogue button shows. The 0 given without a manager is
    // below its threshold.
    PlayerFacts::Instance->OwnedBuildings.Fill(
        [] { return BuildingManager::Instance ? BuildingManager::Instance->GetCanUnlockSkinNum() : 0; });
}

void InstallCatalogue()
{
    RegisterWindow<UIMoreSkinNew2>();
    using N = MessageName;
    // Lists the messages on which the button is worked out again: a new building, or stars or
    // diamonds gained or spent. The key must be the same as the one used for the button below.
    HudHub::Instance->refreshOn["m_buttonMoreSkin"] = {N::ON_GetNewBuild, N::ON_STAR_ADD, N::ON_STAR_USE,
                                                       N::ON_DIAMOND_ADD, N::ON_DIAMOND_USE};
    HudHub::Instance->buttons["m_buttonMoreSkin"] = [] {
        constexpr int BuildingsNeeded = 10;
        // With 9 buildings the button is hidden and with 10 it shows. The debug switch opens it at
        // any count, and the count is then not asked for.
        const bool isOpen =
            DebugSwitch::Instance->SkinNewUIWithEdit || PlayerFacts::Instance->OwnedBuildings() >= BuildingsNeeded;
        // The dot needs an open button, so the search for a skin that can be changed is skipped
        // while the button is hidden.
        return HudButton{.visible = isOpen,
                         .dot = isOpen && BuildingManager::Instance->IsHaveCanChangeSkin(),
                         .tap = [] { Windows().Pop<UIMoreSkinNew2>(); }};
    };
}

} // namespace

// Only the map and the buildings write to the hubs passed in. The catalogue and the developer rows
// reach their own shared hubs, so they need no argument.
void InstallCity(GameHubs& hubs)
{
    InstallMap(hubs);
    InstallBuildings(hubs);
    InstallCatalogue();
    InstallPeople();
    AddCityDevRows();
}

} // namespace fernhill
