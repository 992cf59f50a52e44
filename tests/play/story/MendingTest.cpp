#include "ScriptedGame.h"

#include "game/city/buildings/Building.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/map/camera/MapDrag.h"
#include "game/city/people/RoleController3D.h"

namespace fernhill::tests {
namespace {

constexpr int Bakery = 12;

class Mending : public ScriptedGame {
protected:
    Mending() : ScriptedGame(Game::WithPictures)
    {
        player.JumpTo(1, 3);
        player.WaitUntilIdle();
        StoryManager::HoldMap();
        StoryManager::HideUI();
        const Node& mark = BuildingObjectManager::Instance->GetBuildingMark(Bakery)->GetNode();
        MapGlobal::MapDrag->MoveTo(Vec2(mark.WorldPosition()) - Vec2(0, 225), 0.1f);
        game.Run(0.5);
    }
};

} // namespace

// A film of it: mending_MILLISECONDS.
TEST_F(Mending, ShowsTheBuildingButChangesNothing)
{
    Start({"{'action': 'FsmMendBuilding', 'groupId': 12}", "{'action': 'Wait', 'time': 9}"});
    for (int moment = 0; moment < 16; ++moment) {
        game.Picture(Format("mending_{0}", 1000 + moment * 200));
        game.Run(0.2);
    }
    EXPECT_TRUE(BuildingObjectManager::Instance->GetChangingBuildingObject(Bakery, 0)->GetNode().IsActive());
    EXPECT_FALSE(BuildingManager::Instance->IsBuildingGroupUnlock(Bakery));

    game.Kill();
    game.RunToMap();
    EXPECT_TRUE(BuildingObjectManager::Instance->GetBuildingObject(Bakery).As<BuildingLocked>());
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
