#include "benchmark/Benchmark.h"

#include "game/board/rewards/HeartManager.h"
#include "simulation/Player.h"
#include "simulation/RulesGame.h"

namespace fernhill::benchmark {

// The rules alone, as a sensible player with plenty of energy uses them; every such action changes the board. The time
// in which the player chooses, and the waits, are not counted.
void Rules()
{
    using namespace simulation;
    constexpr int Actions = 100'000, ActionsBetweenFrames = 10, Patience = 600;
    RulesGame game;
    game.StartNewPlayer(1);
    Player player;
    double seconds = 0;
    for (int done = 0; done < Actions;) {
        HeartManager::Instance->SetHeartCount(HeartManager::Instance->MaxCount());
        const Player::Choice choice = player.Choose();
        if (!choice) {
            game.Pass(Patience);
            continue;
        }
        const double start = Now();
        choice->Perform(game);
        game.Flights().RunAll();
        seconds += Now() - start;
        if (++done % ActionsBetweenFrames == 0)
            game.Pass(ActionsBetweenFrames);
    }
    Row("board.actions", std::round(Actions / seconds), "a second");
}

} // namespace fernhill::benchmark
