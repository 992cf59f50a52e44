#include "cloud/social/SocialLoginManager.h"
#include "cloud/social/TownKeyService.h"
#include "life/PlannedPlayer.h"
#include "support/TestServer.h"

namespace fernhill::tests {
namespace {

using Progress = std::pair<int, int>; // level and experience

Progress ProgressHere()
{
    return {LocalUser::Current()->MergeLevel(), LocalUser::Current()->MergeExp()};
}

class TwoComputersInLife : public testing::Test {
protected:
    TwoComputersInLife()
    {
        ::setenv("FERNHILL_SERVER", m_server.Url().c_str(), 1);
        ::setenv("https_proxy", "http://127.0.0.1:1", 1); // the network probe stays on this machine
    }
    ~TwoComputersInLife() override { ::unsetenv("FERNHILL_SERVER"); }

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
        if (turn < 2) {
            TownKeyService::Instance->Offer(key);
            SocialLoginManager::Instance->Login({}, {}, SocialPlatform::Google);
            life.Pass(1);
        }
        player.Sit(touches);
        if (ProgressHere() < last[computer])
            life.Report(
                Format("The town on computer {0} has gone back from level {1}", computer, last[computer].first));
        last[computer] = ProgressHere();
        std::cout << computer << ": level " << last[computer].first << " + " << last[computer].second << "\n";
        life.CheckBalances();
        GameApp::Instance->UploadSave();
        life.Pass(0.2);
    }
}

} // namespace
} // namespace fernhill::tests
