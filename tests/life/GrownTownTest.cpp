/*
 * Starts the game from packed saves of towns that are days or months old and checks that they
 * still open, look right and lose nothing. Start unpacks a save into a folder of its own and
 * points the game there; MoveTo also runs to the map and closes what popped up. Tests that compare
 * before and after use Start alone, so they can read the values at login, before the map is
 * reached. The rest is done by playing: tapping nodes, or letting MissionPlayer go through a
 * mission.
 */
#include "game/city/buildings/Building.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/missions/MissionManager.h"
#include "game/city/windows/UIChangeBuilding.h"
#include "game/shop/piggy/PiggyBankManager.h"
#include "services/purchase/PocketMoney.h"
#include "simulation/PackedSave.h"
#include "support/MissionPlayer.h"

#include <fstream>

namespace fernhill::tests {
namespace {

struct GrownTown : testing::Test {
    void Start(const std::string& save)
    {
        std::filesystem::create_directory(folder / save);
        UnpackSave(std::filesystem::path(FERNHILL_SAVES) / (save + ".save.gz"), folder / save / "fernhill.save");
        game.MoveTo(folder / save);
    }

    void MoveTo(const std::string& save)
    {
        Start(save);
        game.RunToMap();
        game.CloseOthers();
        game.Run(3);
    }

    // Declared before the game, so it is destroyed after it and the save's folder exists as long
    // as the game runs.
    const TemporaryFolder folder;
    Game game{DateTime::Of(2026, 7, 1, 10), Game::WithPictures};
};

// Most pictures show a new game; here the streets, the orders and the board are full.
TEST_F(GrownTown, CanBeReadAfterAMonth)
{
    MoveTo("day_30");
    game.Picture("GrownTown");
    game.OpenBoard();
    game.CloseOthers();
    game.Run(3);
    game.Picture("GrownTown_Board");
}

// At the next day's start many windows wait to open.
TEST_F(GrownTown, ASceneThatWasCutOffComesBeforeAllThatANewDayBrings)
{
    MoveTo("day_30");
    MissionPlayer player{game};
    const MissionManager::Mission mission = player.Next();
    player.Afford(mission);
    player.StartNext();
    // The name is kept because the restart cuts the scene off; at the end it has to be the last
    // one finished.
    const std::string story = StoryManager::Instance->CurrentStory();
    game.Run(3);
    game.Restart(TimeSpan::Days(1));
    game.RunToMap();
    // The bound keeps a scene that never ends from hanging the test. It would then fail at the
    // last check, as the story isn't finished.
    for (int moments = 0; StoryManager::Instance->IsStoryMode() && moments < 200; ++moments) {
        // While the scene plays, only its own choice of a look may be open. A window of the new
        // day in front of it would fail here.
        EXPECT_TRUE(player.OpenWindow().empty() || player.OpenWindow().starts_with("UIChange")) << player.OpenWindow();
        player.PlayMoment();
    }
    EXPECT_EQ(StoryManager::Instance->LastFinishStoryID(), story);
}

// In these saves, the café and a building whose scene was cut off have no record of their looks.
TEST_F(GrownTown, TheLooksOfAllItsBuildingsCanBeHad)
{
    constexpr int Cafe = BuildingManager::RestaurantGroup, CafeArea = 3, Heather = 2;
    for (const char* save : {"day_30", "day_120"}) {
        MoveTo(save);
        const BuildingManager& buildings = *BuildingManager::Instance;
        // An assertion, as the taps below make no sense if the café is still locked or a look has
        // already been taken for it.
        ASSERT_TRUE(buildings.IsBuildingGroupUnlock(Cafe) && !buildings.LooksOf(Cafe).m_bRandom) << save;

        game.Click("UIHud/m_buttonMoreSkin");
        game.Run(1);
        const auto tap = [&](Ref<Node> node) {
            game->TapAt(*node);
            game.Run(1);
        };
        const auto part = [](std::string_view name) { return Windows().CurrentPop()->transform->FindDeep(name); };
        // The row is scrolled into view and given a moment before its cell is asked for, since a
        // recycling list has cells only for what it shows.
        const auto row = [&](std::string_view name, int index) {
            RecyclingList& list = *part(name)->Get<RecyclingList>();
            list.ScrollToIndex(index);
            game.Run(0.1);
            return list.VisibleCell(index);
        };
        // The first list chooses the area and the second a building in it; the café is the first
        // of area 3.
        tap(row("GroupListView0", CafeArea));
        tap(row("GroupListView1", 0));
        game.Picture(Format("GrownTown_FreeLook_{0}", save));
        // Read before the look is tapped, so that the preview and the taking are both shown to
        // cost nothing.
        const int stars = LocalUser::Current()->Star(), diamonds = LocalUser::Current()->Diamond();
        tap(part(Format("Item{0}", Heather))->FindDeep("Card"));
        EXPECT_FALSE(buildings.LooksOf(Cafe).m_bRandom) << "only a preview";
        tap(part(Format("Item{0}", Heather))->FindDeep("ButtonTake"));
        // Taking the look has to change the building on the map as well as the record.
        EXPECT_EQ(BuildingObjectManager::Instance->GetBuildingObject(Cafe)->variant, Heather);
        EXPECT_TRUE(buildings.LooksOf(Cafe).IsOwned(Heather) && buildings.LooksOf(Cafe).IsPriced(0));
        EXPECT_EQ(LocalUser::Current()->Star(), stars);
        EXPECT_EQ(LocalUser::Current()->Diamond(), diamonds);

        tap(part("CloseBtn"));
        // Renaming goes through the window that also changes looks, so its OK button could put the
        // old look back. The last check of the loop guards against that.
        UIChangeBuilding::Pop(Cafe); // gives it another name
        game.Run(1);
        MissionPlayer::Type("The Kettle");
        tap(part("OKBtn"));
        EXPECT_EQ(LocalUser::Current()->Restaurant5DoorName(), "The Kettle");
        EXPECT_EQ(BuildingObjectManager::Instance->GetBuildingObject(Cafe)->variant, Heather);
    }
}

TEST_F(GrownTown, WhatStoodInOldTownsStandsThereInItsLook)
{
    std::map<int, Vec2> places;
    std::ifstream file(std::filesystem::path(FERNHILL_SAVES) / "places.txt");
    // Each record is a group number with its x and y. Reading stops at the end of the file or at
    // the first thing that isn't a number.
    for (int group = 0, x = 0, y = 0; file >> group >> x >> y;)
        places[group] = {float(x), float(y)};

    for (const std::string save : {"day_1", "day_30", "day_120", "day_30_2026-12", "day_120_2026-12"}) {
        Start(save);
        game.RunToLogin();
        const BuildingManager& buildings = *BuildingManager::Instance;
        // A copy, not a reference: it keeps the looks as they were at login, whatever happens on
        // the way to the map.
        const std::vector<int> looks = buildings.GroupSelect;
        game.RunToMap();
        int standing = 0;
        for (const auto& [group, place] : places) {
            const Ref<Building> building = BuildingObjectManager::Instance->GetBuildingObject(group);
            if (!building || !buildings.IsBuildingGroupUnlock(group))
                continue; // on another map, or a ruin
            ++standing;
            // A negative entry in GroupSelect means that no look was chosen, and the building then
            // stands in look 0.
            EXPECT_EQ(building->variant, std::max(looks[size_t(group)], 0)) << save << ' ' << group;
            EXPECT_EQ(Vec2(BuildingObjectManager::Instance->GetBuildingMark(group)->GetNode().WorldPosition()), place)
                << save << ' ' << group;
        }
        // Without this, a save whose buildings are all skipped, or a places file that can't be
        // read, would pass with nothing compared.
        EXPECT_GT(standing, 0) << save;
    }
}

TEST_F(GrownTown, TheTaleGoesOnWhereItOnceEnded)
{
    MoveTo("day_120");
    MissionPlayer player{game};
    // The mission is paid for first, then started and played to its end. Progress is read only
    // when the player is idle, so that the whole mission is in it.
    player.Afford(player.Next());
    player.StartNext();
    player.WaitUntilIdle();
    EXPECT_EQ(std::pair(MissionManager::Instance->CurrentChapter(), MissionManager::Instance->MajorProgress()),
              std::pair(11, 2));
}

// They were saved when prices were play money and pigs held more.
TEST_F(GrownTown, OldTownsGetAPurseAndKeepAllThatTheyHad)
{
    // Reads the stored text instead of asking a manager, so it also works at login.
    const auto pig = [] {
        PiggyBankUserData bank;
        ReadJson(DB::GetString("UserPiggyBankData"), bank);
        return bank.currentDiamond;
    };
    const std::pair<const char*, const char*> towns[] = {
        {"day_1", "ƒ5.23"}, {"day_30", "ƒ12.28"}, {"day_120", "ƒ37.04"}};
    for (const auto& [save, money] : towns) {
        // The checks below don't name the town, so the trace adds it to their messages.
        SCOPED_TRACE(save);
        Start(save);
        game.RunToLogin();
        // Everything is noted at login and compared after the map has opened, so whatever is
        // converted in between must leave diamonds, stars, the pig and the looks as they were.
        const int diamonds = DB::GetInt("UserDiamond"), stars = DB::GetInt("UserStar"), saved = pig();
        const std::string looks = DB::GetString("DB_MapBuildingInfos");
        game.RunToMap();
        // The purse is the one thing that is new, and each town has its own exact amount, from
        // ƒ5.23 after a day to ƒ37.04 after 120.
        EXPECT_EQ(PocketMoney::TextOf(PocketMoney::Balance()), money);
        EXPECT_EQ(std::pair(DB::GetInt("UserDiamond"), DB::GetInt("UserStar")), std::pair(diamonds, stars));
        EXPECT_EQ(pig(), saved);
        EXPECT_EQ(DB::GetString("DB_MapBuildingInfos"), looks);
    }
}

} // namespace
} // namespace fernhill::tests
