/*
 * Measures what people and vans add to a frame of the town, by timing the same two views before
 * and after they are put there, and how long one long route takes to find. The map must have
 * finished loading and the roles must stand idle before the first timing, or their work would be
 * counted in the baseline. The route is searched last and has no part in the frame times.
 */
#include "benchmark/Benchmark.h"
#include "engine/draw/Gl.h"
#include "framework/platform/DeviceInfo.h"
#include "game/HeadlessGame.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/map/camera/MapDrag.h"
#include "game/city/missions/MissionManager.h"
#include "game/city/people/RoleController3D.h"
#include "game/city/people/RoleDataManager.h"
#include "game/city/people/vans/PatrolManager.h"
#include "game/city/routing/MapRoutingManager.h"

namespace fernhill::benchmark {

namespace {

constexpr Vec2 AtTheCrossing{330, 440}, AtTheStation{0, -1800};

// In milliseconds. A redrawn frame is drawn also when nothing has changed.
double FrameTime(HeadlessGame& game, Vec2 view, bool isRedrawn)
{
    // The map's centre is set to the opposite of the point to be seen: for a view of {330, 440} it
    // is {-330, -440}.
    MapGlobal::MapDrag->SetCameraCenter(-view);
    game.Run(0.3);
    constexpr int Frames = 4;
    const auto run = [&] {
        for (int frame = 0; frame < Frames; ++frame) {
            if (isRedrawn)
                World::Current().Touch();
            game.GetProgram().Step();
            glFinish(); // the driver draws on threads of its own
        }
    };
    // Seconds for four frames become milliseconds for one: a quickest run of 0.02 s gives 5 ms.
    return 1000 * Quickest(run, 30) / Frames;
}

void Populate()
{
    Vec2 place{0, -200};
    for (const std::string& name : RoleDataManager::Instance->roles) {
        MapGlobal::CheckRole(name, true);
        RoleController3D& role = *MapGlobal::Roles.at(name);
        role.SetActive(true);
        // The place moves on before it is used, so the first person stands at {40, -70}, the
        // second at {80, 60}, and no two share a spot.
        role.pos = MapRoutingManager::GetGridPos(place += {40, 130});
        role.ChangeAnim("talk");
    }
    PatrolManager::Instance->LoadPatrolManager();
}

void LongestRoute()
{
    const Vec2 from = MapRoutingManager::GetGridPos({-750, 1605}), to = MapRoutingManager::GetGridPos({600, -2315});
    const double seconds = Quickest(
        [&] {
            // A search that finds nothing may end early, and would otherwise pass for a quick one.
            if (MapRoutingManager::Instance->FindPath(from, to, true).list.empty())
                throw GameError("The measured route doesn't exist");
        },
        10);
    Row("people.route", seconds * 1000, "ms");
}

} // namespace

// What nine talking people and two vans add to a frame of the finished town, in sight and out of it.
void People()
{
    const Silence silence;
    HeadlessGame game({.size = DefaultWindow, .drawing = true});
    game.RunToMap();
    DeviceInfo::Instance->Performance = DeviceInfo::PerformanceLevel::High;
    MissionManager::Instance->SetDataTest(11, 1);
    MultiMapManager::Instance->LoadMap(0, {}, true);
    // Loading goes on over several frames. The calls below are meant for the roles of the finished
    // map.
    game.RunUntil([] { return !MultiMapManager::Instance->IsLoadingMap(); });
    MapGlobal::DestoryAllFsm();
    MapGlobal::SetRoleIdle();

    // Both baselines have to be taken before Populate, as nothing here removes the people again.
    // Each is later subtracted from a frame with the same view and the same redrawing: 6 ms
    // without people and 8 ms with them give a row of 2 ms.
    const double still = FrameTime(game, AtTheStation, false), drawn = FrameTime(game, AtTheCrossing, true);
    Populate();
    Row("people.without", drawn, "ms");
    Row("people.seen", FrameTime(game, AtTheCrossing, true) - drawn, "ms");
    Row("people.unseen", FrameTime(game, AtTheStation, false) - still, "ms");
    LongestRoute();
}

} // namespace fernhill::benchmark
