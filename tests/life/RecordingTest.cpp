#include "life/PlannedPlayer.h"

namespace fernhill::tests {
namespace {

// Not a test of the everyday runs: it plays in real time, and leaves what was heard in FERNHILL_RECORD, for
// `sound_sheet` to measure and for somebody to listen to. README.md tells more.
TEST(Recording, SomeMinutesInTownAndOnTheBoard)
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
        while (Life::Now() < Minutes * 60)
            player.Sit(40);
    }
    Game::isHeard = false;
}

} // namespace
} // namespace fernhill::tests
