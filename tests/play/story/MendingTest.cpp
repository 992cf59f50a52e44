#include "ScriptedGame.h"

#include "game/city/buildings/Building.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/map/camera/MapDrag.h"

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

} // namespace fernhill::tests
