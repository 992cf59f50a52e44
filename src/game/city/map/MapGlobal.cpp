/*
 * Holds the state of the loaded map and switches it between loading, play, stories and the board.
 * Init finds the nodes of a fresh scene and keeps it hidden; LoadMapFinished, once everything
 * stands, shows it through Open. GotoGame and HideMap lead to the board, and BackToMap reloads the
 * contents and goes through Open again. The flags tie these paths together: isGotoGame decides
 * whether a delayed hiding still applies, and firstIn which set-up script starts. Around scenes,
 * the camera functions keep the player's zoom in m_nZoomTo.
 */
#include "game/city/map/MapGlobal.h"

#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateUI.h"
#include "framework/time/Timer.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/buildings/debris/JungleObjectManager.h"
#include "game/city/buildings/touch/BuildingUpgrade.h"
#include "game/city/buildings/touch/FeedbackManager.h"
#include "game/city/map/StaticObjects.h"
#include "game/city/map/camera/MapDrag.h"
#include "game/city/map/effects/MapEffects.h"
#include "game/city/map/ground/MapBottomRTT.h"
#include "game/city/map/visibility/DynamicLoadManager.h"
#include "game/city/map/visibility/MapTree.h"
#include "game/city/missions/MissionManager.h"
#include "game/city/windows/UIChangeBuilding.h"
#include "game/core/app/hubs/PeopleHub.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/core/tables/MapTables.h"
#include "game/core/util/NameFamily.h"
#include "game/core/util/Util.h"
#include "game/story/StoryManager.h"
#include "game/story/runtime/ScriptVariables.h"

namespace fernhill {

namespace {

constexpr float ZoomTime = 1;

PeopleHub& People()
{
    return *PeopleHub::Instance;
}

bool IsStoryMode()
{
    return StoryManager::Instance->IsStoryMode();
}

// The chapter whose set-up script fits the loaded map.
int ScriptChapter()
{
    const BuildingObjectManager& map = *BuildingObjectManager::Instance;
    const MissionManager& missions = *MissionManager::Instance;
    const bool isPastIntroduction = missions.DisplayCurrentChapter() < MissionManager::FirstPreChapter;
    // The player is in the regular chapters, but the loaded map begins with the pre-chapters: the
    // last pre-chapter's script is taken, whatever GetFsmChapter returns.
    if (isPastIntroduction && map.chapterLimitMin >= MissionManager::FirstPreChapter)
        return MissionManager::GetPreChapterMaxID();
    // A chapter outside the map's range takes the nearest one inside: with limits 2 to 14, chapter
    // 15 gives 14.
    return std::clamp(missions.GetFsmChapter(), map.chapterLimitMin, map.chapterLimitMax);
}

NameFamily::Members ScriptChapters()
{
    NameFamily::Members chapters = MissionManager::ListChapters();
    // ScriptChapter can return this number, so it has to be among the members.
    chapters.push_back(ToText(MissionManager::GetPreChapterMaxID()));
    return chapters;
}

const NameFamily LoginScripts{NameFamily::Template, "FSMLoginChapter{0}", ScriptChapters};
const NameFamily ReturnScripts{NameFamily::Template, "FSMRetFromGameChapter{0}", ScriptChapters};
const NameFamily EndScripts{NameFamily::Template, "Story_{0}E", MissionManager::ListMissionKeys};

// Done each time the map is shown to the player.
void Open()
{
    MapGlobal::SetRoleRootActive(true);
    People().EnableRoutingChanges(*MapGlobal::mapRoot, true);
    People().LoadPatrolCars();
    // Must be cleared on return: the delayed part of HideMap checks it and would otherwise hide
    // the map again, and EnableMap would have no effect.
    MapGlobal::isGotoGame = false;
    MapGlobal::MapEnable = !IsStoryMode();
    MapGlobal::SetMapActive(true);
    MapGlobal::InitFsm();
    People().ClearLockPositions();
    GameAudioManager::AutoPlayMusic();
}

} // namespace

void MapGlobal::ResetSession()
{
    // The node references are left alone here; Init replaces them with the next scene.
    MapEnable = isGotoGame = false;
    firstIn = true;
    m_nZoomTo = 0;
    lastMapZoom = 1;
    Roles.clear();
}

void MapGlobal::Init(Node& scene)
{
    firstIn = true;
    MapEnable = false;
    m_nZoomTo = 0;
    mapRoot = scene.FindPath("MapRoot");
    mapGlobalTranform = scene.FindPath("MapGlobal");
    m_MapUICanvas = scene.FindPath("MapUICanvas");
    fsmParent = mapGlobalTranform->FindPath("FSMParent");
    role2DParent = mapRoot->FindPath("Role2DParent");
    treeRoot = mapRoot->FindPath("MapTreeRoot")->Get<MapTreeRoot>();
    MapCamera = scene.FindPath("CameraMap")->Get<Camera>();
    MapBottom = scene.GetInChildren<MapBottomRTT>();
    // Made for the first map only and placed at the world's root, so that it stays when a map's
    // scene is destroyed.
    if (!renderTargetParent) {
        renderTargetParent = scene.GetWorld().AddRoot("RenderTargetParent");
        renderTargetParent->SetTag("RenderTargetParent");
    }
    // The map stays hidden while its contents load over the next frames; Open shows it.
    SetMapActive(false);

    BuildingUpgrade =
        Util::LoadPrefabAtParent("MapUI_BuildingUpgrade", mapGlobalTranform)->Get<fernhill::BuildingUpgrade>();
    HideBuildingUpgrade();
    mapBlurEffect = mapGlobalTranform->Add<MapBlurEffect>();
    MapDrag = mapGlobalTranform->Get<fernhill::MapDrag>();
    MapDrag->Init();
    MapDrag->SetStoryMode(IsStoryMode()); // a story may change the map
}

void MapGlobal::LoadMapFinished()
{
    // Set before Open, because Open starts the set-up script, and scripts read these variables.
    ScriptVariables::Global().Set("MapRoot", mapRoot);
    Open();
    MapDrag->SetCameraCenter(-Vec2(MapCamera->GetNode().Position()));
    DynamicLoadManager::Instance->EnableAsyncResLoad();
}

void MapGlobal::Reload()
{
    // Makes InitFsm choose the login script again, as after a real load.
    firstIn = true;
    TownHub::Instance->ParkRoles();
    People().SetRoleIdle();
    LoadMapFinished();
}

void MapGlobal::SetMapActive(bool active)
{
    if (mapRoot)
        mapRoot->Parent()->SetActive(active);
    // Runs even without a map root, so minor roles are released on each call that hides the map.
    if (!active)
        People().ReleaseMinorRoles();
}

void MapGlobal::SetRoleRootActive(bool bActive)
{
    if (renderTargetParent)
        renderTargetParent->SetActive(bActive);
}

Ref<StaticObjectRoot> MapGlobal::GetStaticObjectRoot()
{
    // Needs a loaded map: mapRoot is used unchecked.
    return mapRoot->FindPath("StaticObjects")->Get<StaticObjectRoot>();
}

// ---- Scripts

void MapGlobal::InitFsm()
{
    // Returning before firstIn is touched matters: if a map opens during a story, the login script
    // is still due at the first call after it.
    if (IsStoryMode() || !fsmParent)
        return;
    const bool isFirst = std::exchange(firstIn, false);
    const std::string name = (isFirst ? LoginScripts : ReturnScripts)(ScriptChapter());
    const Ref<Node> script = Util::LoadPrefabAtParent("Map/FSM/" + name, fsmParent);
    // Only the login script is published as a variable and reported when it is missing; a return
    // script may be absent without a message.
    if (!isFirst)
        return;
    ScriptVariables::Global().Set("LoginFsm", script);
    if (!script)
        Log::Error("MapGlobal", "未找到人物初始化脚本" + name);
}

void MapGlobal::DestroyIdleFsm()
{
    if (const auto idle = ScriptVariables::Global().Get<Ref<Node>>("CurrentIdle"))
        idle->Destroy();
}

void MapGlobal::DestoryAllFsm()
{
    People().DestroyPatrolCars();
    if (fsmParent)
        fsmParent->DestroyChildren();
}

void MapGlobal::NotifyStoryStart()
{
    People().ClearLockPositions();
    // The window is cancelled only if it is the current pop-up and of this type; other windows
    // stay open.
    if (const Ref<UIChangeBuilding> window = Windows().CurrentPop().As<UIChangeBuilding>())
        window->Cancel();
    HideBuildingUpgrade();
}

void MapGlobal::NotifyStoryFinish(const std::string& lastStoryName)
{
    // An empty name means that there is no end script to start; the shadows are switched on in
    // either case.
    if (!lastStoryName.empty() && fsmParent)
        Util::LoadPrefabAtParent(EndScripts(lastStoryName), fsmParent);
    People().EnableShadows();
}

// ---- To the board and back

void MapGlobal::GotoGame()
{
    MapEnable = false;
    isGotoGame = true;
    HideBuildingUpgrade();
}

// Stops the town at once, but hides it only when the screen that opens has faded in.
void MapGlobal::HideMap()
{
    constexpr float FadeTime = 0.25f;
    DestroyIdleFsm();
    FeedbackManager::Instance->ClearFeedback();
    DestoryAllFsm();
    Timer::AddDelayFunc(FadeTime, {*mapRoot, [] {
                                       // Runs 0.25 s later. GotoGame must have set isGotoGame by
                                       // then, or the map stays visible; if BackToMap comes first,
                                       // Open has cleared the flag and nothing is hidden.
                                       if (!isGotoGame) // it is back already
                                           return;
                                       SetMapActive(false);
                                       SetRoleRootActive(false);
                                       People().SetRoleIdle();
                                       GetStaticObjectRoot()->UnloadMatch3();
                                       People().ReleaseRoleTextures();
                                   }});
}

void MapGlobal::BackToMap()
{
    // Buildings, debris and static objects are loaded before Open makes the map visible.
    BuildingObjectManager::Instance->LoadAll();
    JungleObjectManager::Instance->LoadAll();
    GetStaticObjectRoot()->LoadBackMap();
    Open();
    People().ResetRoleTextures();
}

// ---- Camera

void MapGlobal::LockCameraZoom()
{
    if (!MapDrag)
        return;
    MapDrag->SetZoomLocked(true);
    // With a usual size of 10 and the player at 12, SceneSize is 10: 12 is kept and the camera
    // goes to 10. A player at 8 is already within the limit, so nothing is kept or moved.
    if (MapDrag->ComingCameraSize() > SceneSize()) {
        KeepPlayersZoom();
        ZoomCameraTo(SceneSize(), ZoomTime);
    }
}

float MapGlobal::SceneSize()
{
    const float usual = MapDrag::UsualZoom() * GameNewMapSettingData::Instance->m_nMapCameraZoomDefaule;
    // A kept size takes precedence over the camera's, so the result still follows the player's
    // choice after a scene has moved the camera.
    return std::min(m_nZoomTo > 0 ? m_nZoomTo : MapDrag->ComingCameraSize(), usual);
}

void MapGlobal::KeepPlayersZoom()
{
    // Only the first call counts until UnLockCameraZoom; a later one would store the scene's zoom
    // in place of the player's.
    if (m_nZoomTo <= 0)
        m_nZoomTo = MapDrag->ComingCameraSize();
}

void MapGlobal::UnLockCameraZoom()
{
    if (!MapDrag)
        return;
    MapDrag->SetZoomLocked(false);
    // Taking the value and leaving 0 lets the next scene keep a new size; 0 also means that the
    // camera stays where it is.
    if (const float size = std::exchange(m_nZoomTo, 0.f); size > 0)
        ZoomCameraTo(size, ZoomTime);
}

void MapGlobal::ZoomCameraTo(float to, float time, Completion action)
{
    // Without a MapDrag there is nothing to wait for, so the action is called at once and its
    // caller can go on.
    MapDrag ? MapDrag->ZoomTo(to, time, std::move(action)) : action();
}

void MapGlobal::RefreshMapBound()
{
    if (MapDrag)
        MapDrag->RefreshMapBound();
}

void MapGlobal::Blur(bool b)
{
    if (mapBlurEffect)
        mapBlurEffect->SetBlur(b);
}

void MapGlobal::HideBuildingUpgrade()
{
    if (BuildingUpgrade)
        BuildingUpgrade->GetNode().SetActive(false);
}

void MapGlobal::RefreshGround(float seconds)
{
    if (MapDrag)
        MapDrag->ClickDynamicBuild(seconds);
}

// ---- Nobody uses these yet.

void MapGlobal::DestroyCurrentMap()
{
    People().ReleaseRoles();
}

bool MapGlobal::CheckRole(const std::string& roleName, bool active)
{
    return People().CheckRole(roleName, active);
}

void MapGlobal::SetRoleIdle()
{
    People().SetRoleIdle();
}

void MapGlobal::EnterMap()
{
    People().EnableRoles(true);
}

void MapGlobal::LeaveMap()
{
    People().EnableRoles(false);
}

void MapGlobal::EnableShadows()
{
    People().EnableShadows();
}

float MapGlobal::GetMapScale()
{
    // Needs a loaded map, unlike the camera functions above, which check MapDrag first.
    return MapDrag->zoom;
}

Vec3 MapGlobal::GetMapCenter()
{
    return mapRoot->Position();
}

} // namespace fernhill
