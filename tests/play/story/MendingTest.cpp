#include "ScriptedGame.h"

#include "engine/canvas/Canvas.h"
#include "game/city/buildings/Building.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/map/camera/MapDrag.h"
#include "game/city/missions/MissionMarkers.h"
#include "game/city/people/RoleController3D.h"

namespace fernhill::tests {
namespace {

constexpr int Bakery = 12;

class Mending : public ScriptedGame {
protected:
    Mending() : ScriptedGame(Game::WithPictures) {}

    // Plays a mission's scene up to the moment when the camera comes near.
    void Start(const std::string& scene)
    {
        const std::vector<std::string> numbers = Split(scene, '-');
        player.JumpTo(std::stoi(numbers.at(0)), std::stoi(numbers.at(1)));
        while (MissionManager::MissionKey(player.Next().chapter, player.Next().id) != scene)
            MissionManager::Instance->FinishMission(player.Next());
        player.Afford(player.Next());
        player.StartNext();
        for (MapGlobal::m_nZoomTo = 0; MapGlobal::m_nZoomTo <= 0; player.Wait(0.05)) {
            if (MapUIDialog::Instance)
                game.Click("MapUIDialog/NextBtn");
        }
    }
};

} // namespace

// A film of it: mending_MILLISECONDS. With FERNHILL_SCENE=5-3-2 it is that of another mission.
TEST_F(Mending, ShowsTheBuildingAndNobodyBeforeItButChangesNothing)
{
    const char* wanted = std::getenv("FERNHILL_SCENE");
    Start(wanted ? wanted : "1-3-1");
    for (int moment = 4; moment < 40; moment += 2) {
        game.Picture(Format("mending_{0}", 10000 + moment * 100));
        player.Wait(0.2);
        if (moment != 24 || wanted)
            continue;
        constexpr float HalfWall = 135;
        const Ref<Building> bakery = BuildingObjectManager::Instance->GetChangingBuildingObject(Bakery, 0);
        EXPECT_TRUE(bakery->GetNode().IsActive());
        EXPECT_FALSE(BuildingManager::Instance->IsBuildingGroupUnlock(Bakery));
        for (const auto& [name, role] : MapGlobal::Roles) {
            if (role->GetVisible())
                EXPECT_GT(std::abs(role->GetNode().WorldPosition().x - bakery->GetNode().WorldPosition().x), HalfWall)
                    << name;
        }
    }
    if (wanted)
        return;
    game.Kill();
    game.RunToMap();
    EXPECT_TRUE(BuildingObjectManager::Instance->GetBuildingObject(Bakery).As<BuildingLocked>());
}

// Both scenes end a chapter, with a view from afar.
TEST_F(Mending, AfterASceneThePlayerSeesWhatComesNextAtTheZoomOfBefore)
{
    for (const auto& [chapter, step] : {std::pair(40, 6), {2, 5}}) { // the next place is off the screen
        player.JumpTo(chapter, step);
        player.WaitUntilIdle();
        const float size = MapGlobal::MapDrag->GetMapCameraSize();
        player.Afford(player.Next());
        player.StartNext();
        player.WaitUntilIdle();
        game.Run(1.5);
        game.Picture(Format("after_scene_{0}", chapter));
        EXPECT_NEAR(MapGlobal::MapDrag->GetMapCameraSize(), size, 0.01) << chapter;
        const Vec2 screen = World::Current().ScreenSize();
        const auto isSeen = [&](const Ref<MissionMarker>& marker) {
            return Box{0, 0, screen.x, screen.y}.Contains(Canvas::OnScreen(marker->GetNode()).Center());
        };
        EXPECT_TRUE(std::ranges::any_of(MapGlobal::m_MapUICanvas->GetAllInChildren<MissionMarker>(), isSeen))
            << chapter;
    }
}

TEST_F(ScriptedGame, WhoWatchesAMendingStandsBeforeTheDust)
{
    constexpr int BridgeLamp = 65;
    player.JumpTo(6, 6);
    player.WaitUntilIdle();
    player.Afford(player.Next());
    player.StartNext();
    Ref<Node> dust;
    game.RunUntil([&] {
        dust = MapGlobal::mapRoot->FindDeep("Effect_Mending");
        return dust != nullptr;
    });

    const Node& lamp = BuildingObjectManager::Instance->GetBuildingMark(BridgeLamp)->GetNode();
    int watching = 0;
    for (const auto& [name, role] : MapGlobal::Roles) {
        if (!role->GetVisible() || (role->GetNode().WorldPosition() - lamp.WorldPosition()).Length() > 200)
            continue;
        ++watching;
        EXPECT_GT(role->depth, dust->Get<SortingGroup>()->Order()) << name;
    }
    EXPECT_EQ(watching, 2);
}

} // namespace fernhill::tests
