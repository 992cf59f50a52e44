/*
 * Checks what a save holds after the game was killed, restarted or failed to start. The tests
 * change something through a manager, let a save happen or not, end the game and read the value
 * back after the next start. A kill drops what has not been written yet, while a restart closes
 * the game in order and keeps it. Managers are fetched through Instance again after a start
 * instead of being kept.
 */
#include "framework/time/CountDownManager.h"
#include "framework/time/ThreadManager.h"
#include "game/core/app/MergeApp.h"
#include "game/core/attention/FingerManager.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/SkinManager.h"
#include "support/Game.h"

#include <atomic>

namespace fernhill::tests {

namespace {

constexpr auto Utc = CountDownManager::CountDownType::LocalUTC;

// Reads the file itself, not the store in memory. A key that is absent gives 0, so the tests write
// other values.
int OnDisk(std::string_view key)
{
    return DB::ReadFromRaw(Files::Read(Files::UserFolder() / "fernhill.save").value(), key, 0);
}

} // namespace

TEST(SaveSafety, AKilledGameHasWhatItsManagersHeldAtTheLastSave)
{
    Game game;
    game.RunToMap();
    SkinManager::Instance->SetCurSkinId(1); // reaches the store only through the save hub
    GameApp::Instance->SaveGame();
    // Gives the requested save time to be written. The second skin is set after it, so the kill
    // must lose that one and leave 1.
    game.Run(0.05);
    SkinManager::Instance->SetCurSkinId(2);
    game.Kill();

    game.RunToLogin();
    EXPECT_EQ(SkinManager::Instance->GetCurSkinId(), 1);
}

TEST(SaveSafety, AKilledGameHasWhatWasDoneUntilTheHandRested)
{
    Game game;
    game.RunToMap();
    game.Run(5);
    game->Touch(Finger::Phase::Began, {1, 1});
    SkinManager::Instance->SetCurSkinId(1);
    game.Run(1);
    game->Touch(Finger::Phase::Ended, {1, 1});
    // Nobody calls for a save here: the change was made with the finger down, and the rest after
    // lifting it must be enough to bring one.
    game.Run(3);
    game.Kill();

    game.RunToLogin();
    EXPECT_EQ(SkinManager::Instance->GetCurSkinId(), 1);
}

TEST(SaveSafety, EverySnapshotHasTheCurrentCountdowns)
{
    Game game;
    game.RunToMap();
    CountDownManager::Instance->StartCountDown("Killed", 600, Utc);
    CountDownManager::Instance->StartCountDown("Removed", 600, Utc);
    CountDownManager::Instance->RemoveCountDown("Removed", Utc);
    // The kill follows without another frame, so this kind of save must be complete when it
    // returns.
    ASSERT_TRUE(GameApp::Instance->SaveGame(true));
    game.Kill();

    game.RunToLogin();
    EXPECT_TRUE(CountDownManager::Instance->HasCountDown("Killed", Utc));
    EXPECT_FALSE(CountDownManager::Instance->HasCountDown("Removed", Utc));
    CountDownManager::Instance->StartCountDown("Closed", 600, Utc);
    game.Restart();

    game.RunToLogin();
    EXPECT_TRUE(CountDownManager::Instance->HasCountDown("Closed", Utc));
}

TEST(SaveSafety, ANewDayIsOwedUntilItsResetHasBeenSaved)
{
    Game game;
    // The reset of a new day happens on the way to the login, so the count is read only after
    // that.
    const auto bubblesOfToday = [&game] {
        game.RunToLogin();
        return LocalUser::Instance->EnergyBubbleGenTimes();
    };
    game.RunToLogin();
    EXPECT_FALSE(GameApp::StartPerDayLogic("PerDayAnalyticsStartState")) << "the install day sets it";
    LocalUser::Instance->SetEnergyBubbleGenTimes(3);

    game.Restart(TimeSpan::Days(1));
    game.Run(0.2);
    game.Restart(); // while it loads
    // If the day were marked as done before its reset was saved, the old 3 would come back here or
    // after the kill.
    EXPECT_EQ(bubblesOfToday(), 0);
    game.Kill(); // the reset is lost, with all that it did
    EXPECT_EQ(bubblesOfToday(), 0);

    LocalUser::Instance->SetEnergyBubbleGenTimes(2);
    game.Restart();
    EXPECT_EQ(bubblesOfToday(), 2) << "a day has one reset";
}

// Managers that exist already can't be built a second time.
TEST(SaveSafety, AManagerThatFailsEndsTheStartAndNothingIsSaved)
{
    for (const std::string hub : {"startManagers", "mapManagers"}) {
        const TemporaryFolder folder;
        const QuickDisk disk;
        HeadlessGame game({.save = folder.Path()});
        // Occupies the place of a manager that the start wants to build, so the start fails. Being
        // declared after the game, it goes before it.
        std::optional<FingerManager> inTheWay;
        if (hub == "startManagers") {
            inTheWay.emplace();
        } else {
            game.RunToLogin();
            auto& managers = MergeApp::RealInstance().Hubs().mapManagers;
            // An empty hub is given a manager that the start has already built; a filled one is
            // run early, so that its regular run meets managers that exist.
            if (std::ranges::none_of(managers, &Place::IsFilled))
                managers.Fill("MergeLogic", Build<FingerManager>);
            else
                managers.Run(*GameSession::Instance);
        }
        EXPECT_THROW(game.RunToMap(), GameError);
        EXPECT_NE(game.GetProgram().Failure().find(hub), std::string::npos) << game.GetProgram().Failure();

        // Set after the failure; neither an explicit save nor closing the game may bring it to
        // disk.
        DB::SetInt("HalfLoaded", 1);
        EXPECT_FALSE(GameApp::Instance->SaveGame(true));
        game.GetProgram().Close();
        EXPECT_EQ(OnDisk("HalfLoaded"), 0);
    }
}

TEST(SaveSafety, LongJobsHoldUpNoSaveAndCallBackOnTheMap)
{
    constexpr int Jobs = 8; // more than there are workers
    std::atomic<bool> mayEnd = false;
    int calledBack = 0;
    // Declared after the flag and the counter, so both outlive the game and the jobs that use
    // them.
    Game game;
    game.RunToMap();
    DB::SetInt("Marker", 5);
    for (int job = 0; job < Jobs; ++job)
        ThreadManager::Instance->RunAsync([&] { mayEnd.wait(false); }, [&] { ++calledBack; });

    GameApp::Instance->SaveGame();
    game.Run(0.1);
    // All the workers are still blocked, so a save that queued behind them would not be on disk
    // yet.
    EXPECT_EQ(OnDisk("Marker"), 5);
    // The flag has to change before the waiting jobs are woken, or they would see false and go
    // back to sleep.
    mayEnd = true;
    mayEnd.notify_all();
    game.RunUntil([&] { return calledBack == Jobs; });
}

} // namespace fernhill::tests
