/*
 * Plays the game from launch to the map and checks what the player finds there: profile, login
 * count, stars, reminders, pooled copies and loading screens. Each test owns a Game and steers it
 * with RunToLogin, RunToMap or RunUntil, since the singletons it reads are there only once the
 * start has got that far. Tests that compare two visits call Restart between them and read the
 * singletons again afterwards.
 */
#include "bundles/GameObjectPool.h"
#include "engine/device/Device.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "framework/app/GameApp.h"
#include "framework/save/UserBigSave.h"
#include "game/core/app/MergeApp.h"
#include "game/core/device/NotificationTool.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/core/screens/UILoading.h"
#include "game/core/states/MapScene.h"
#include "game/core/states/MapState.h"
#include "support/Game.h"

namespace fernhill::tests {

namespace {

// The defaulted comparison covers every field, so one EXPECT_EQ checks the whole profile. Now
// fills it by position, so the order of the fields matters.
struct Profile {
    std::string name;
    int level, exp, diamonds, stars, logins;
    bool operator==(const Profile&) const = default;

    static Profile Now()
    {
        const LocalUser& user = *LocalUser::Instance;
        return {user.NickName(), user.MergeLevel(), user.MergeExp(),
                user.Diamond(),  user.Star(),       GameApp::TotalLoginCount};
    }
};

} // namespace

TEST(Start, PlayerFindsTheProfileAgainAndEachDayCountsOnce)
{
    Game game;
    game.RunToMap();
    EXPECT_TRUE(GameApp::Instance->CanControl());
    LocalUser::Instance->SetNickName("Wren");
    // The costs of levels 1 to 3 plus 5: a new player passes three levels and stands at level 4
    // with 5 points left over.
    int exp = 5;
    for (int level = 1; level <= 3; ++level)
        exp += MergeLevelManager::Instance->GetLevelExp(level);
    LocalUser::Instance->AddMergeExp(exp, "Test", true);
    const Profile before = Profile::Now();
    EXPECT_EQ(before.level, 4);
    EXPECT_EQ(before.exp, 5);
    EXPECT_EQ(before.logins, 1);

    Profile nextDay = before;
    nextDay.logins = 2;
    // The first restart comes a day later and raises the logins from 1 to 2. The second comes a
    // minute after that and must leave them at 2, so both rounds expect the same profile.
    for (const TimeSpan later : {TimeSpan::Days(1), TimeSpan::Seconds(60)}) {
        game.Restart(later);
        game.RunToMap();
        EXPECT_EQ(Profile::Now(), nextDay);
    }
}

TEST(Start, PlayersAreCalledBackWhenTheirEnergyIsFull)
{
    Game game;
    game.RunToMap();
    NotificationTool::SetHeartMaxMinutes(90);
    // Taken once, before the loop. A reminder set 90 minutes from each pause would be 120 seconds
    // late in the first round and 240 in the second, both beyond the 60 allowed below.
    const double full = game->GetProgram().GetFrame().Time().DeviceUtc().UnixSeconds() + 90 * 60;
    for (int visit = 0; visit < 2; ++visit) { // who only has a short look is called back, too
        game.Run(120);
        World::Current().PauseAll(true);
        ASSERT_EQ(Device::Scheduled().size(), 1u);
        EXPECT_NEAR(double(Device::Scheduled().front().atUnixSeconds), full, 60);
        World::Current().PauseAll(false);
        EXPECT_TRUE(Device::Scheduled().empty());
    }
}

// The player comes from another device: what the start itself gives and counts belongs to the new save.
TEST(Start, ASaveThatIsTakenOverWhileTheGameStartsCanBeWrittenAtOnce)
{
    const auto stars = [] { return LocalUser::Instance->Star(); };
    Game game;
    game.RunToMap();
    LocalUser::Instance->AddStar(500, "Test", false);
    // Copied while the 500 stars are still there. They are spent right after, so the copy and the
    // local save differ by 500.
    const UserBigSave other = UserBigSave::Of(DB::LoadRawBytes());
    const int before = stars();
    LocalUser::Instance->UseStar(500, "Test");

    game.Restart();
    game.RunUntil([] { return bool(GameApp::Instance->CurentState()); });
    // Adopted in the middle of the start: a state exists already, but the login isn't reached yet.
    other.Adopt();
    game.RunToLogin();
    EXPECT_EQ(stars(), before);
    LocalUser::Instance->AddStar(1, "Test", false);
    EXPECT_EQ(stars(), before + 1);
}

// The map may be ready before the managers are.
TEST(Start, TheMapsLoadingScreenGoesAwayAlsoWhenFramesAreSlow)
{
    Game game;
    MergeApp::RealInstance().Hubs().map = std::make_unique<MapScene>(); // the empty one loads at once
    game.RunToLogin();
    game.Click("UILogin/BtnLogin");
    game.RunUntil([] { return MapState::Instance && MapState::Instance->TargetCount() > 0; });
    // A failure ends the loop too; otherwise a program that stopped loading would hang the test
    // here.
    while (MapState::Instance->LoadedCount() < MapState::Instance->TargetCount() && game.GetProgram().Failure().empty())
        game.GetProgram().Step(0);          // the bundles take no game time, however busy the machine is
    for (int frame = 0; frame < 3; ++frame) // the map's delay begins
        game.GetProgram().Step(0);
    // At most 100 frames of a third of a second, about 33 seconds of game time.
    for (int frame = 0; frame < 100 && !MapState::LoadMapOver(); ++frame)
        game.GetProgram().Step(1.0 / 3);
    ASSERT_FALSE(MapState::Instance->IsComplete()) << "the map was meant to be first";
    game.RunUntil([] { return GameLoading::Get<UILoading>().State() == GameLoading::LoadingState::Hide; });
}

TEST(Start, AStalledDownloadCanBeSkipped)
{
    Game game(Game::WithPictures);
    game.RunToMap();
    game.Run(1);
    const int firstMap = LocalUser::Current()->LastViewMapId();
    // Moved off the first map, so that the wait at the end can only succeed once skipping has set
    // it back.
    LocalUser::Current()->SetLastViewMapId(firstMap + 1);
    UILoading& screen = GameLoading::Get<UILoading>();
    screen.SetLoadingTransActive(true);
    screen.SetDownloadTip(0.5f, true);
    screen.OnTimeOut();
    game.Run(0.1);
    game.Picture("UILoading_Stalled");
    game->TapAt(*GlobalVars::uiNormalRenderNode->FindDeep("SkipDownloadBtn"));
    game.Run(0.5);
    game.Picture("UILoading_Skip");
    game.Click("UIMessageBox/ButtonRight");
    game.RunUntil([&] { return LocalUser::Current()->LastViewMapId() == firstMap; });
}

TEST(Start, TheSharedPoolForgetsWhatIsDestroyed)
{
    Game game;
    game.RunToMap();
    game.Run(1);
    const size_t copies = GameObjectPool::Instance->Size();
    for (int i = 0; i < 10; ++i)
        GameObjectPool::Instance->CreatePrefab("UIMask")->Destroy();
    // The size is compared after another second of frames, not straight after Destroy.
    game.Run(1);
    EXPECT_EQ(GameObjectPool::Instance->Size(), copies);
}

TEST(Start, ALayoutsTextKnowsThePlayersName)
{
    Game game;
    game.RunToLogin();
    // Stored before the text is built, so that the placeholder has a name to find.
    DB::SetString("DisplayName", "Wren");
    const Node& node = NodeTemplate::Build(Value::Parse(R"({"name": "Text", "components":
        [{"type": "Label"}, {"type": "LocalizeUGUI", "key": "Hello %user_name%"}]})"),
                                           World::Current());
    EXPECT_NE(node.Get<Label>()->Text().find("Wren"), std::string::npos);
}

} // namespace fernhill::tests
