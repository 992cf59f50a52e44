#include "game/city/map/TownScene.h"

#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/map/CastleApplication.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/map/camera/MapDrag.h"
#include "game/city/missions/MissionManager.h"
#include "game/city/missions/MissionMarkers.h"
#include "game/story/StoryManager.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

namespace {

// On a landscape screen the building stands higher, since its looks and their prices cover the lower third.
void LookAt(const BuildingMark& mark)
{
    constexpr float BelowIt = 0.25f; // of the camera's half height
    MapDrag& camera = *MapGlobal::MapDrag;
    const float below = ScreenAdaption::Instance->IsWide() ? BelowIt * camera.ComingCameraSize() : 0;
    camera.SetCameraCenter(-(Vec2(mark.GetNode().WorldPosition()) + mark.focus - Vec2{0, below}));
}

// The player comes back to where the work is.
void LookAtNextWork()
{
    for (const MissionManager::Mission* mission : MissionManager::Instance->CurrentMissions()) {
        if (const std::optional<Vec2> tip = MissionMarker::PlaceOf(*mission))
            return MapGlobal::MapDrag->SetCameraCenter(-(*tip - Vec2{0, MissionMarker::BelowTip}));
    }
}

} // namespace

int TownScene::NeedLoadMapIndex() const
{
    return MultiMapManager::GetNeedLoadMapIndex();
}

int TownScene::CurrentMapIndex() const
{
    return MultiMapManager::Instance->GetCurrentMapIndex();
}

int TownScene::DisplayCurrentChapter() const
{
    return MissionManager::Instance->DisplayCurrentChapter();
}

int TownScene::OpenMapCount() const
{
    return MultiMapManager::GetTotalOpenMapNum();
}

void TownScene::Load(int map)
{
    MultiMapManager::Instance->LoadMap(map, [] {
        const MissionManager& missions = *MissionManager::Instance;
        if (missions.DisplayCurrentChapter() != MissionManager::FirstPreChapter) // a newcomer starts at the bus stop
            LookAtNextWork();
    });
}

bool TownScene::IsLoading() const
{
    return MultiMapManager::Instance->IsLoadingMap();
}

void TownScene::OnEntered()
{
    CastleApplication::Instance->LoadingFinished = true;
}

void TownScene::Show(bool shown)
{
    if (!MapGlobal::mapRoot || IsLoading())
        return;
    if (!shown) {
        MapGlobal::GotoGame();
        MapGlobal::HideMap();
    } else if (MapGlobal::isGotoGame) {
        MapGlobal::BackToMap();
    }
}

void TownScene::PlayNewPlayerStory(Completion finished)
{
    MapGlobal::lastMapZoom = 0.9f;
    MapGlobal::MapDrag->Init();
    StoryManager::Instance->StartStory("start", std::move(finished));
}

int TownScene::MapOfBuilding(int buildingGroup) const
{
    const BuildingGroupData* const group = BuildingManager::Instance->BuildingGroups.Find(buildingGroup);
    return group ? group->m_mapID : CurrentMapIndex();
}

void TownScene::LookAtBuilding(int buildingGroup)
{
    if (const Ref<BuildingMark> mark = BuildingObjectManager::Instance->GetBuildingMark(buildingGroup))
        LookAt(*mark);
}

} // namespace fernhill
