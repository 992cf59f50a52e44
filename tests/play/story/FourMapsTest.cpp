/*
 * Plays missions that move the player between maps or change buildings, then checks the map, the
 * camera and the buildings. Each test owns a Game and a MissionPlayer: it jumps to a mission,
 * affords and starts the next one, and waits for idle or skips the scene. Results are read from
 * the game's global instances, so the waits must come before the checks.
 */
#include "game/city/buildings/Building.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/buildings/BuildingState.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/map/camera/MapDrag.h"
#include "support/MissionPlayer.h"

namespace fernhill::tests {
namespace {

// The defaulted comparison lets a whole journey be checked as one vector; PrintTo makes GoogleTest
// show a mismatch as, say, "15-2 on map 1 of 3".
struct Place {
    int chapter, step, map, openMaps;
    friend bool operator==(const Place&, const Place&) = default;
    friend void PrintTo(const Place& place, std::ostream* out)
    {
        *out << place.chapter << '-' << place.step << " on map " << place.map << " of " << place.openMaps;
    }
};

Place Here()
{
    const MissionManager& missions = *MissionManager::Instance;
    return {missions.CurrentChapter(), missions.MajorProgress(), MultiMapManager::Instance->GetCurrentMapIndex(),
            MultiMapManager::GetTotalOpenMapNum()};
}

TEST(FourMaps, MissionsLeadFromMapToMapAndThePlayerCanGoBackToEach)
{
    Game game;
    MissionPlayer player(game);
    std::vector<Place> places;
    for (const int chapter : {15, 21}) {
        player.JumpTo(chapter, 1);
        player.WaitUntilIdle();
        places.push_back(Here());
        // Taken before zooming out, because the mission moves on to another map, which must show
        // this size and not the one that ChangeZoom sets here.
        const float usual = MapGlobal::MapDrag->GetMapCameraSize();
        MapGlobal::MapDrag->ChangeZoom(9);
        player.Afford(player.Next());
        player.StartNext();
        player.WaitUntilIdle();
        places.push_back(Here());
        game.Run(1.5);
        EXPECT_EQ(MapGlobal::MapDrag->GetMapCameraSize(), usual) << "the last map's zoom stays there";
    }
    EXPECT_EQ(places, (std::vector<Place>{{15, 1, 0, 2}, {15, 2, 1, 3}, {21, 1, 1, 3}, {21, 2, 2, 4}}));

    // The missions end on map 2, so in this order each tap is a real change of map; it also takes
    // in map 3, which they did not reach.
    for (const int map : {1, 0, 3, 2}) {
        player.Tap("UIHud/m_buttonMap");
        game.Click("UIWorldMap/DestPos_" + ToText(map));
        game.Run(6);
        player.WaitUntilIdle();
        EXPECT_EQ(MultiMapManager::Instance->GetCurrentMapIndex(), map);
        EXPECT_TRUE(MapGlobal::MapEnable);
        EXPECT_TRUE(MapGlobal::Roles.contains("Farmer")) << "Wren is everywhere";
    }
}

TEST(FourMaps, CardsHangOnTheShopsDoorsUntilTheirPeopleAreHome)
{
    Game game;
    MissionPlayer player(game);
    // Fetches the shop anew at each call, since the same check runs again after the restart.
    const auto hasCard = [] {
        constexpr int TeaRoom = 154;
        const Ref<Building> shop = BuildingObjectManager::Instance->GetBuildingObject(TeaRoom);
        return shop->GetNode().FindDeep("DoorCardFrame")->IsActive();
    };
    player.JumpTo("16-5-1");
    EXPECT_TRUE(hasCard());

    player.Afford(player.Next());
    player.StartNext();
    game.RunUntil([] { return MapUIDialog::Instance && !MapUIDialog::Instance->IsClosed(); });
    game.Run(0.5);
    StoryManager::Instance->SkipCurrentStory();
    player.WaitUntilIdle();
    EXPECT_FALSE(hasCard()) << "who skips their return finds them at home, too";
    game.Restart();
    game.RunToMap();
    EXPECT_FALSE(hasCard()) << "after a restart";
}

TEST(FourMaps, TheFerryIsSeenFarOutAndWhoSkipsThenFindsItAtItsPier)
{
    constexpr int Ferry = 172, AtSea = 2;
    Game game;
    MissionPlayer player(game);
    player.JumpTo("18-5-1");
    player.Afford(player.Next());
    player.StartNext();
    const auto find = [](const char* state) {
        return BuildingObjectManager::Instance->GetBuildingObject(Ferry)->GetNode().FindDeep(state);
    };
    // The ferry's state changes in the middle of the scene, so the scene is played moment by
    // moment; after 200 of them the loop gives up.
    for (int moments = 0; BuildingStateManager::Instance->GetBuildingState(Ferry) != AtSea && moments < 200; ++moments)
        player.PlayMoment();
    game.RunUntil([] { return MapUIDialog::Instance && !MapUIDialog::Instance->IsClosed(); });
    EXPECT_TRUE(find("AtSea")->IsActiveInTree()) << "from the tide pool";

    StoryManager::Instance->SkipCurrentStory();
    player.WaitUntilIdle();
    EXPECT_FALSE(find("AtSea")->IsActive());
    EXPECT_TRUE(find("Body")->IsActive());
}

} // namespace
} // namespace fernhill::tests
