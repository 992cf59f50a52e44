// Draws a part of one of the maps, ruined, mended or in between.
#include "engine/draw/Renderer.h"
#include "engine/scene/World.h"
#include "framework/platform/DeviceInfo.h"
#include "game/HeadlessGame.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/debris/JungleManager.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/map/camera/MapDrag.h"

#include <cstdio>

namespace {

using namespace fernhill;

constexpr char Usage[] = "map_view OUT.png MAP(0-3) MENDED(last mended chapter, or all, or none) [1080x2400] [X,Y] "
                         "[HALF HEIGHT] [LOOK(0-2)]\n";

// Everything up to a chapter is mended, in the order of the tale.
void Mend(int map, int last, int look)
{
    std::set<int> unlocked, cleared, attached;
    for (const auto& [id, group] : BuildingManager::Instance->BuildingGroups) {
        if (group.m_mapID != map || group.chapter > last)
            continue;
        unlocked.insert(id);
        for (int i = 1; i < 10; ++i)
            attached.insert(BuildingManager::GetAttachDataId(id, i));
    }
    for (int id = 0; id < (last + 1) * 100; ++id)
        cleared.insert(id);
    JungleManager::Instance->UpdateData({}, cleared);
    BuildingManager::Instance->UpdateData(unlocked, attached, unlocked);
    for (const int id : unlocked)
        BuildingManager::Instance->GroupSelect[size_t(id)] = look;
}

} // namespace

int main(int count, char** words)
{
    if (count < 4)
        return std::fputs(Usage, stderr), 2;
    const std::string mended = words[3];
    HeadlessGame::Options options{.drawing = true};
    if (count > 4)
        std::sscanf(words[4], "%fx%f", &options.size.x, &options.size.y);
    HeadlessGame game(options);
    game.RunToMap();
    DeviceInfo::Instance->Performance = DeviceInfo::PerformanceLevel::High; // with traffic

    const int map = std::atoi(words[2]);
    const int last = mended == "all" ? 99 : mended == "none" ? -1 : std::atoi(mended.c_str());
    Mend(map, last, count > 7 ? std::atoi(words[7]) : 0);
    MultiMapManager::Instance->LoadMap(map, {}, true);
    game.RunUntil([] { return !MultiMapManager::Instance->IsLoadingMap(); });
    World::Current().Find("UI")->SetActive(false);
    if (const Ref<Node> markers = World::Current().Find("MapUICanvas"))
        markers->SetActive(false);
    Vec2 at = MapGlobal::MapCamera->GetNode().Position();
    if (count > 5)
        std::sscanf(words[5], "%f,%f", &at.x, &at.y);
    if (count > 6)
        MapGlobal::MapDrag->ZoomTo(float(std::atof(words[6])), 0, {});
    game.Run(.3);
    MapGlobal::MapDrag->SetCameraCenter(at * -1);
    game.Run(1);
    const auto picture = game.GetProgram().GetRenderer().Capture();
    return picture && picture->WritePng(words[1]) ? 0 : 1;
}
