#include "framework/platform/GameAudioManager.h"
#include "life/PlannedPlayer.h"

namespace fernhill::tests {
namespace {

// The player tries every switch, also those of sound and music. Prints each change of the tune.
void Listen(Life& life, std::string& tune)
{
    GameAudioManager::OpenSound();
    GameAudioManager::OpenMusic();
    const std::string& now = life.game.GetProgram().GetSound().Music();
    if (std::exchange(tune, now) != now)
        std::cout << Format("{0:0.0} s: {1}", Life::Now(), now) << std::endl;
}

// Not a test of the everyday runs: it plays in real time, and leaves what was heard in FERNHILL_RECORD, for
// `sound_sheet` to measure and for somebody to listen to. README.md tells more.
TEST(Recording, TenMinutesInTownOnTheBoardAndInLittleGames)
{
    const char* const file = std::getenv("FERNHILL_RECORD");
    if (!file)
        GTEST_SKIP() << "FERNHILL_RECORD names no file";
    constexpr double Minutes = 10.5;
    ::setenv("SDL_AUDIODRIVER", "disk", 1);
    ::setenv("SDL_DISKAUDIOFILE", file, 1);
    Game::isHeard = true;
    {
        Life life(7, 30, SaveOf(30));
        PlannedPlayer player(life);
        std::string tune;
        while (Life::Now() < Minutes * 60) {
            const Subscription ear = Frame::Current().On(Stage::Late, [&] { Listen(life, tune); });
            player.Sit(250); // long enough for a little game
        }
    }
    Game::isHeard = false;
}

} // namespace
} // namespace fernhill::tests
