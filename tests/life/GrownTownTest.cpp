#include "game/city/buildings/Building.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/windows/UIChangeBuilding.h"
#include "game/shop/piggy/PiggyBankManager.h"
#include "services/purchase/PocketMoney.h"
#include "simulation/PackedSave.h"
#include "support/MissionPlayer.h"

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
    const std::string story = StoryManager::Instance->CurrentStory();
    game.Run(3);
    game.Restart(TimeSpan::Days(1));
    game.RunToMap();
    for (int moments = 0; StoryManager::Instance->IsStoryMode() && moments < 200; ++moments) {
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
        ASSERT_TRUE(buildings.IsBuildingGroupUnlock(Cafe) && !buildings.LooksOf(Cafe).m_bRandom) << save;

        game.Click("UIHud/m_buttonMoreSkin");
        game.Run(1);
        const auto tap = [&](Ref<Node> node) {
            game->TapAt(*node);
            game.Run(1);
        };
        const auto part = [](std::string_view name) { return Windows().CurrentPop()->transform->FindDeep(name); };
        const auto row = [&](std::string_view name, int index) {
            RecyclingList& list = *part(name)->Get<RecyclingList>();
            list.ScrollToIndex(index);
            game.Run(0.1);
            return list.VisibleCell(index);
        };
        tap(row("GroupListView0", CafeArea));
        tap(row("GroupListView1", 0));
        game.Picture(Format("GrownTown_FreeLook_{0}", save));
        const int stars = LocalUser::Current()->Star(), diamonds = LocalUser::Current()->Diamond();
        tap(part(Format("Item{0}", Heather))->FindDeep("Card"));
        EXPECT_FALSE(buildings.LooksOf(Cafe).m_bRandom) << "only a preview";
        tap(part(Format("Item{0}", Heather))->FindDeep("ButtonTake"));
        EXPECT_EQ(BuildingObjectManager::Instance->GetBuildingObject(Cafe)->variant, Heather);
        EXPECT_TRUE(buildings.LooksOf(Cafe).IsOwned(Heather) && buildings.LooksOf(Cafe).IsPriced(0));
        EXPECT_EQ(LocalUser::Current()->Star(), stars);
        EXPECT_EQ(LocalUser::Current()->Diamond(), diamonds);

        tap(part("CloseBtn"));
        UIChangeBuilding::Pop(Cafe); // gives it another name
        game.Run(1);
        MissionPlayer::Type("The Kettle");
        tap(part("OKBtn"));
        EXPECT_EQ(LocalUser::Current()->Restaurant5DoorName(), "The Kettle");
        EXPECT_EQ(BuildingObjectManager::Instance->GetBuildingObject(Cafe)->variant, Heather);
    }
}

// They were saved when prices were play money and pigs held more.
TEST_F(GrownTown, OldTownsGetAPurseAndKeepAllThatTheyHad)
{
    const auto pig = [] {
        PiggyBankUserData bank;
        ReadJson(DB::GetString("UserPiggyBankData"), bank);
        return bank.currentDiamond;
    };
    const std::pair<const char*, const char*> towns[] = {
        {"day_1", "ƒ2.28"}, {"day_30", "ƒ4.75"}, {"day_120", "ƒ13.41"}};
    for (const auto& [save, money] : towns) {
        SCOPED_TRACE(save);
        Start(save);
        game.RunToLogin();
        const int diamonds = DB::GetInt("UserDiamond"), stars = DB::GetInt("UserStar"), saved = pig();
        const std::string looks = DB::GetString("DB_MapBuildingInfos");
        game.RunToMap();
        EXPECT_EQ(PocketMoney::TextOf(PocketMoney::Balance()), money);
        EXPECT_EQ(std::pair(DB::GetInt("UserDiamond"), DB::GetInt("UserStar")), std::pair(diamonds, stars));
        EXPECT_EQ(pig(), saved);
        EXPECT_EQ(DB::GetString("DB_MapBuildingInfos"), looks);
    }
}

} // namespace
} // namespace fernhill::tests
