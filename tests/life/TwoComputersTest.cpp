/*
 * Plays one life on two computers, each with a folder of its own, against a server inside the
 * test. The first test shares one town key and takes turns, watching that no computer falls behind
 * its own last progress. The second gives each computer its own town and lets them meet under one
 * key.
 */
#include "cloud/social/SocialLoginManager.h"
#include "cloud/social/TownKeyService.h"
#include "game/board/play/MergeBoard.h"
#include "life/PlannedPlayer.h"
#include "simulation/PackedSave.h"
#include "support/TestServer.h"

namespace fernhill::tests {
namespace {

using Progress = std::pair<int, int>; // level and experience

// Pairs compare by level first and by experience only within a level: {5, 99} is less than {6, 0}.
Progress ProgressHere()
{
    return {LocalUser::Current()->MergeLevel(), LocalUser::Current()->MergeExp()};
}

class TwoComputersInLife : public testing::Test {
protected:
    // The server is a member and so already has its address here. The variables are set before a
    // test makes its Life.
    TwoComputersInLife()
    {
        ::setenv("FERNHILL_SERVER", m_server.Url().c_str(), 1);
        ::setenv("https_proxy", "http://127.0.0.1:1", 1); // the network probe stays on this machine
    }
    ~TwoComputersInLife() override { ::unsetenv("FERNHILL_SERVER"); }

    // The key is put on offer before the login, and a second passes for the answer.
    static void SignIn(Life& life, const TownKey& key)
    {
        TownKeyService::Instance->Offer(key);
        SocialLoginManager::Instance->Login({}, {}, SocialPlatform::Google);
        life.Pass(1);
    }

    // Whatever the player was doing.
    static void GoToTown(Life& life)
    {
        if (MergeBoard::Playing())
            life.game->CloseBoard();
        MissionPlayer(life.game).WaitUntilIdle();
    }

    TestServer m_server;
    const TemporaryFolder m_computers;
};

TEST_F(TwoComputersInLife, OneTownIsPlayedInTurns)
{
    const bool isLong = std::getenv("FERNHILL_LONG_TESTS");
    const int turns = isLong ? 8 : 4, touches = isLong ? 120 : 40;
    Life life(1);
    PlannedPlayer player(life);
    const TownKey key = TownKey::Make();
    std::map<std::string, Progress> last;
    for (int turn = 0; turn < turns; ++turn) {
        const std::string computer = turn % 2 == 0 ? "A" : "B";
        life.MoveTo(m_computers / computer);
        life.game.RunToLogin();
        life.Pass(1);
        // Turns 0 and 1 are the first on A and on B. Later turns find the computer signed in from
        // its own folder.
        if (turn < 2)
            SignIn(life, key);
        player.Sit(touches);
        // Each computer is compared with itself. On its first turn the map supplies {0, 0}, so a
        // comparison with earlier play begins at turn 2.
        if (ProgressHere() < last[computer])
            life.Report(
                Format("The town on computer {0} has gone back from level {1}", computer, last[computer].first));
        last[computer] = ProgressHere();
        std::cout << computer << ": level " << last[computer].first << " + " << last[computer].second << "\n";
        life.CheckBalances();
    }
}

// Each has a town of its own, and the second learns the key of the first. A newer version is out meanwhile.
TEST_F(TwoComputersInLife, TwoTownsMeetAndThePlayerChoosesOne)
{
    Life life(1, 31);
    PlannedPlayer player(life);
    m_server.Command({"version", ToText(GameApp::BuildVersionNum() + 1)});
    const TownKey key = TownKey::Make();
    for (const auto& [computer, day] : {std::pair("A", 30), std::pair("B", 1)}) {
        std::filesystem::create_directories(m_computers / computer);
        // The save has to lie in the folder before the game moves there and starts.
        UnpackSave(SaveOf(day), m_computers / computer / "fernhill.save");
        life.MoveTo(m_computers / computer);
        life.EnterTown();
        player.Sit(5);
        GoToTown(life); // or the question would wait
        SignIn(life, key);
        GameApp::Instance->UploadSave();
        life.Pass(1);
        player.Sit(10);
        life.CheckBalances();
    }
    life.Leave(TimeSpan::Seconds(60));
    life.EnterTown();
    // Stops as soon as the window was seen, after 50 touches at the latest.
    for (int round = 0; round < 10 && !Life::seenWindows.contains("UINewVersion"); ++round)
        player.Sit(5); // a scene of the tale that was cut off may come first
    GoToTown(life);
    life.Pass(0.5); // the board has slid away
    life.game.Click("UIHud/m_buttonSetting");
    life.Pass(0.7);
    life.game.Click("UISetting/ButtonSaveProgress");
    life.Pass(0.7);
    life.ExpectSeen({"UINewVersion", "UISaveProgress", "UISyncProgress"});
}

} // namespace
} // namespace fernhill::tests
