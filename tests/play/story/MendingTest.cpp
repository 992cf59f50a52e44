/*
 * Checks how scenes that mend a building look and what remains after them: who stands where, which
 * look of the building is shown, and whether the camera returns to its zoom. The Mending fixture
 * runs the game with pictures and stops a scene at the point where the camera comes near; from
 * there the tests film it, kill the game or play on. Killing and running to the map again
 * separates what was stored from what was merely on show.
 */
#include "play/story/ScriptedGame.h"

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
        player.JumpTo(scene);
        player.Afford(player.Next());
        player.StartNext();
        // The zoom target is set to 0 first, so that a value left by an earlier scene cannot end
        // the loop at once. Until the scene sets a new one, the loop clicks through the dialogue
        // every 0.05 seconds; the scene passed in must therefore have a camera that comes near.
        for (MapGlobal::m_nZoomTo = 0; MapGlobal::m_nZoomTo <= 0; player.Wait(0.05)) {
            if (MapUIDialog::Instance)
                game.Click("MapUIDialog/NextBtn");
        }
    }

    // By a tap on its upper edge: it is in view as a whole, and nothing lies over it.
    bool OpensAMission(const Ref<MissionMarker>& marker)
    {
        // Screen y grows upward here: on a pin that reaches from 200 to 300, the tap lands at 290.
        const Box pin = Canvas::OnScreen(marker->GetNode().GetInChildren<Button>()->GetNode());
        game->TapAt({pin.Center().x, pin.Top() - pin.height * 0.1f});
        game.Run(0.5);
        return player.OpenWindow() == "UIMissionDetail";
    }
};

} // namespace

// A film of it: mending_MILLISECONDS. With FERNHILL_SCENE=5-3-2 it is that of another mission.
TEST_F(Mending, ShowsTheBuildingAndNobodyBeforeItButChangesNothing)
{
    const char* wanted = std::getenv("FERNHILL_SCENE");
    Start(wanted ? wanted : "1-3-1");
    // A moment is a tenth of a second, matching the wait of 0.2 per step of 2. The added 10000
    // gives the names equal length, from mending_10400 to mending_13800, so they sort in the order
    // of the film.
    for (int moment = 4; moment < 40; moment += 2) {
        game.Picture(Format("mending_{0}", 10000 + moment * 100));
        player.Wait(0.2);
        // The checks below name the bakery, so they run once, at moment 24, and not for a scene
        // chosen from outside.
        if (moment != 24 || wanted)
            continue;
        constexpr float HalfWall = 135;
        const Ref<Building> bakery = BuildingObjectManager::Instance->GetChangingBuildingObject(Bakery, 0);
        EXPECT_TRUE(bakery->GetNode().IsActive());
        // The mended building is already on show while the game still counts it as locked.
        EXPECT_FALSE(BuildingManager::Instance->IsBuildingGroupUnlock(Bakery));
        for (const auto& [name, role] : MapGlobal::Roles) {
            if (role->GetVisible())
                EXPECT_GT(std::abs(role->GetNode().WorldPosition().x - bakery->GetNode().WorldPosition().x), HalfWall)
                    << name;
        }
    }
    if (wanted)
        return;
    // Killed before the unlock is recorded, the game must come back with the ruin.
    game.Kill();
    game.RunToMap();
    EXPECT_TRUE(BuildingObjectManager::Instance->GetBuildingObject(Bakery).As<BuildingLocked>());
}

TEST_F(Mending, AfterAKillTheSceneMendsTheRuinInTheLookThatWasChosen)
{
    Start("1-3-1");
    // Unlike in the test above, the scene goes on until the unlock is recorded, and the kill comes
    // after it.
    while (!BuildingManager::Instance->IsBuildingGroupUnlock(Bakery))
        player.PlayMoment();
    game.Kill();
    game.RunToMap();

    // Gathers the looks seen at any moment of the resumed scene. Comparing the whole set also
    // catches a wrong look that shows up briefly, and a chosen one that does not appear.
    std::set<int> shown;
    while (StoryManager::Instance->IsStoryMode()) {
        for (int look = 0; look < 3; ++look) {
            const Ref<Building> building = BuildingObjectManager::Instance->GetChangingBuildingObject(Bakery, look);
            if (building && building->GetNode().IsActive())
                shown.insert(look);
        }
        player.PlayMoment();
    }
    EXPECT_EQ(shown, std::set{MissionPlayer::ChosenVariant});
    EXPECT_EQ(BuildingManager::Instance->SelectionOf(Bakery), MissionPlayer::ChosenVariant);
}

TEST_F(Mending, AfterASceneThePlayerSeesWhatComesNextAtTheZoomOfBefore)
{
    const struct {
        const char *scene, *next;
        bool isNear;
    } cases[] = {
        {"40-6-1", "off the screen, after a view from afar", false},
        {"2-5-1", "off the screen, after a view from afar", false},
        {"41-3-2", "in view, but its hammer behind the counters", true},
    };
    for (const auto& [scene, next, isNear] : cases) {
        SCOPED_TRACE(next);
        player.JumpTo(scene);
        player.WaitUntilIdle();
        // The wheel turns over the middle of the resized window, (683, 384) of 1366 by 768. It
        // must come before the size is read, as that is the zoom the scene has to give back.
        if (isNear) {
            game.GetProgram().GetWindow().Resize(1366, 768);
            game.GetProgram().GetInput().PushWheel({0, 2}, {683, 384});
            game.Run(1);
        }
        const float size = MapGlobal::MapDrag->GetMapCameraSize();
        player.Afford(player.Next());
        player.StartNext();
        player.WaitUntilIdle();
        game.Run(1.5);
        game.Picture(Format("after_scene_{0}", scene));
        EXPECT_NEAR(MapGlobal::MapDrag->GetMapCameraSize(), size, 0.01);
        EXPECT_TRUE(OpensAMission(MapGlobal::m_MapUICanvas->GetAllInChildren<MissionMarker>().front()));
    }
}

TEST_F(ScriptedGame, WhoHasZoomedFarOutSeesAScenesPeopleInTheirUsualSize)
{
    player.JumpTo("5-2-1");
    player.WaitUntilIdle();
    const MapDrag& camera = *MapGlobal::MapDrag;
    const float usual = camera.GetMapCameraSize();
    MapGlobal::MapDrag->ChangeZoom(9);
    const float farthest = camera.GetMapCameraSize();
    // Without a real difference between the two sizes, the checks below could not tell them apart.
    ASSERT_GT(farthest, usual);

    player.Afford(player.Next());
    player.StartNext();
    game.RunUntil([] { return bool(MapUIDialog::Instance); });
    // The maximum over the whole scene shows that the camera did not stay far out at any moment
    // looked at.
    float largest = 0;
    for (; StoryManager::Instance->IsStoryMode(); player.PlayMoment())
        largest = std::max(largest, camera.GetMapCameraSize());
    EXPECT_NEAR(largest, usual, 0.01);
    player.WaitUntilIdle();
    game.Run(1.5);
    EXPECT_NEAR(camera.GetMapCameraSize(), farthest, 0.01);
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
        // People farther than 200 from the lamp are left out, as they are not part of the
        // audience.
        if (!role->GetVisible() || (role->GetNode().WorldPosition() - lamp.WorldPosition()).Length() > 200)
            continue;
        ++watching;
        EXPECT_GT(role->depth, dust->Get<SortingGroup>()->Order()) << name;
    }
    // Keeps the test from passing with nobody near the lamp, when the loop would check nothing.
    EXPECT_EQ(watching, 2);
}

} // namespace fernhill::tests
