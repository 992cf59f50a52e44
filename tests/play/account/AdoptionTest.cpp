/*
 * Lets a save from elsewhere arrive during play and checks when the player is asked about it and
 * what remains of the running game once it is taken. ThisSave records the present state as raw
 * bytes; a test then usually changes the game and hands those bytes to a CloudSave. Its
 * constructor delivers them and starts the question as a task, which goes on while the test plays.
 * Take answers with the right button, waits for the adoption to end and returns to the map.
 */
#include "framework/platform/GameAudioManager.h"
#include "framework/save/UserBigSave.h"
#include "game/hud/account/TarnwickSyncAdapter.h"
#include "play/shop/ShopGame.h"
#include "play/tile_match/TouchedTiles.h"
#include "play/tutorial/LessonGame.h"

namespace fernhill::tests {

namespace {

// A save that arrives from the cloud in the middle of play. GameCloud takes the same steps; no server is needed.
class CloudSave {
public:
    CloudSave(Game& game, const std::string& raw) : m_game(game)
    {
        Task<> received = m_adapter.ReceiveCloudSave(UserBigSave::Of(raw).SavedData);
        game.RunUntil([&] { return received.IsDone(); });
        m_sync = AskAndAdopt();
    }

    static bool IsAsked() { return IsWindowUp("UISyncProgress"); }

    void Take()
    {
        WaitUntilClickable(m_game, "UISyncProgress");
        m_game.Click("UISyncProgress/ButtonRight");
        m_game.RunUntil([this] { return m_sync.IsDone(); });
        m_sync.Result();
        m_game.RunToMap();
    }

private:
    Task<> AskAndAdopt()
    {
        const GameCloud::SyncCase choice = co_await m_adapter.HandleUserChocie();
        // Any other choice ends the task here and leaves the running town as it is.
        if (choice == GameCloud::SyncCase::UseServer)
            co_await m_adapter.UseSave();
    }

    Game& m_game;
    TarnwickSyncAdapter m_adapter;
    // Declared after the adapter, so it is destroyed first: its coroutine works on m_adapter.
    Task<> m_sync;
};

std::string ThisSave()
{
    // Saving first brings what the game still holds in memory into the bytes that are read next.
    GameApp::Instance->SaveGame(true);
    return DB::LoadRawBytes();
}

class AdoptionInAStage : public TouchedTiles {};

} // namespace

TEST_F(AdoptionInAStage, WaitsUntilItIsLeftAndKeepsNothingOfIt)
{
    StartAt(14, PetAtStage(5));
    // Dates the last count of play time back by 86400 seconds, one day. If the adoption went on
    // counting from there, the refresh below would add that day and far exceed the limit of 3600.
    DB::SetLong("LastCheckPlayTimeTime", GameApp::ProtectLocalTime().AddSeconds(-86400).ticks);
    const std::string other = ThisSave();
    // The running game is at stage 2 and the arriving save at 5, so the stage shows later which of
    // them is in use.
    StartAt(14, PetAtStage(2));
    EnterStage();
    FillTrayTo(2);

    CloudSave save(game, other);
    game.Run(3);
    EXPECT_FALSE(CloudSave::IsAsked());
    TileMatchManager::Instance->OnStagePause();
    save.Take();
    EXPECT_EQ(TileMatchManager::GetStageId(), 5);
    GlobalVars::RefreshPlayTime();
    EXPECT_LT(GlobalVars::PlayTime(), 3600) << "the day since the upload wasn't played";

    OpenBoard();
    EnterStage();
    // The two tiles that lay in the tray when the save arrived must not turn up in the adopted
    // stage.
    EXPECT_EQ(Logic().Tray().Size(), 0);
    FillTrayTo(2);
    game.Run(1);
    ExpectViewsAgree();
}

TEST(Adoption, ANewPlayersLessonsEndWithTheirSave)
{
    std::string other;
    {
        // Only the bytes leave this block. The games share static instances such as
        // GameApp::Instance, so this one has to end before the next begins.
        ShopGame veteran(4);
        other = ThisSave();
    }
    LessonGame game;
    game.RunToMap();
    game.RunUntil([] { return Pupil::Lesson() != 0; });

    CloudSave save(game, other);
    Pupil(game).PlayUntil(&CloudSave::IsAsked, 300);
    save.Take();
    game.Run(2);
    LessonGame::ExpectPlayerIsFree();
    EXPECT_EQ(LocalUser::Current()->MergeLevel(), 4);
    game.OpenBoard();
}

TEST(Adoption, ATownWithTheMusicOffIsQuiet)
{
    ShopGame game(4);
    const Sound& sound = game.GetProgram().GetSound();
    GameAudioManager::CloseMusic();
    const std::string quiet = ThisSave();
    // The music is turned on again after the recording, so the silence at the end has to come from
    // the adopted save.
    GameAudioManager::OpenMusic();
    EXPECT_NE(sound.Music(), "");

    CloudSave(game, quiet).Take();
    game.Run(1);
    EXPECT_EQ(sound.Music(), "");
}

// A tap that was meant for something else must not choose a town.
TEST(Adoption, AsksOnceThePlayerHasStoppedTapping)
{
    ShopGame game(4);
    CloudSave save(game, ThisSave());
    // Ten taps, 0.4 seconds apart, hold the question back for four seconds. After the last one it
    // has to come within 1.4 seconds, the 0.4 of the loop and the 1 below.
    for (int tap = 0; tap < 10; ++tap) {
        game->Touch(Finger::Phase::Began, {5, 5});
        game->Touch(Finger::Phase::Ended, {5, 5});
        game.Run(0.4);
        ASSERT_FALSE(CloudSave::IsAsked()) << tap;
    }
    game.Run(1);
    EXPECT_TRUE(CloudSave::IsAsked());
}

TEST(Adoption, AQuestionThatOtherWindowsCoveredIsAnsweredOnce)
{
    ShopGame game(4);
    CloudSave save(game, ThisSave());
    WaitUntilClickable(game, "UISyncProgress");
    MergeReward(MergeReward::RewardType::Diamond, 5).Accept("Test"); // an order that comes late
    GameRewardManager::Instance->Show(UIWindowManager::WindowMode::PopSub);
    game.CollectRewards();
    WaitUntilClickable(game, "UISyncProgress");
    game.Click("UISyncProgress/ButtonLeft");
    game.Run(2);
    EXPECT_FALSE(CloudSave::IsAsked());
}

TEST(Adoption, WaitsForAnAdvertAndAPurchaseAndThenForgetsBoth)
{
    ShopGame game(8);
    const int diamonds = game.User().Diamond();
    const std::string other = ThisSave();

    HeartManager::Instance->UseHeart("Test", HeartManager::Instance->HeartCount(), true);
    game.Open("UIGetMoreHeart");
    game.Touch("AdsBtn");
    {
        // The block ends this CloudSave before the second one further down is made.
        CloudSave save(game, other);
        game.Run(3);
        EXPECT_FALSE(CloudSave::IsAsked());
        WatchAdvert(game);
        game.CollectRewards();
        if (game.Pop() == "UIGetMoreHeart")
            Windows().ClosePop();
        save.Take();
    }
    EXPECT_EQ(HeartManager::Instance->TotalGetAdsEnergy(), 0);
    game.CloseOthers();

    game.Open("UIShop");
    game.Touch("DiamondItem2/BuyBtn");
    CloudSave save(game, other);
    game.Run(3);
    EXPECT_FALSE(CloudSave::IsAsked());
    TakePurchase(game);
    game.CollectRewards();
    if (game.Pop() == "UIShop")
        Windows().ClosePop();
    save.Take();
    game.Run(2);
    // The bytes were recorded before the advert and the purchase, so taking them must bring back
    // the old number of diamonds and clear the count of purchases.
    EXPECT_EQ(game.User().Diamond(), diamonds);
    EXPECT_EQ(GamePurchase::PurchaseCount(), 0);
}

} // namespace fernhill::tests
