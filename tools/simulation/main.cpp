// Lets simulated players play the shipped content and prints the balance tables:
// tools/balance [PLAYERS [LEVEL [no-gifts]]]

#include "simulation/Career.h"
#include "simulation/RulesGame.h"

#include <cstdio>
#include <sys/mman.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace fernhill;
using namespace fernhill::simulation;

namespace {

// The game's managers are single instances, so each core gets a process. False when one of them has failed.
bool PlayAll(std::span<Career> careers, int lastLevel, Career::Gifts gifts)
{
    const size_t workers = std::clamp<size_t>(std::thread::hardware_concurrency(), 1, careers.size());
    for (size_t worker = 0; worker < workers; ++worker) {
        const pid_t child = fork();
        if (child < 0)
            return false;
        if (child > 0)
            continue;
        {
            RulesGame game;
            for (size_t i = worker; i < careers.size(); i += workers) {
                careers[i] = Career::Play(game, i + 1, lastLevel, gifts);
                if (!game.Errors().empty())
                    std::fprintf(stderr, "seed %zu: %s\n", i + 1, game.Errors().front().c_str());
            }
        }
        std::_Exit(0);
    }
    bool allEnded = true;
    for (int status = 0; wait(&status) > 0;)
        allEnded &= status == 0;
    return allEnded;
}

} // namespace

int main(int count, char** arguments)
{
    const int players = count > 1 ? ParseInt(arguments[1]).value_or(0) : 100;
    const int lastLevel = count > 2 ? ParseInt(arguments[2]).value_or(0) : 30;
    const auto gifts = count > 3 ? Career::Gifts::None : Career::Gifts::Taken;
    const bool isUnknown = count > 3 && std::string_view(arguments[3]) != "no-gifts";
    if (isUnknown || players < 1 || lastLevel < 15 || lastLevel > Career::MostLevels) {
        std::fprintf(stderr, "usage: tools/balance [PLAYERS [LEVEL [no-gifts]]]   the level from 15 to %d\n",
                     Career::MostLevels);
        return 2;
    }

    void* shared =
        mmap(nullptr, size_t(players) * sizeof(Career), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    const std::span careers(static_cast<Career*>(shared), size_t(players));
    if (shared == MAP_FAILED || !PlayAll(careers, lastLevel, gifts)) {
        std::fputs("A worker process has failed.\n", stderr);
        return 1;
    }

    std::fputs(BalanceTables(careers).c_str(), stdout);
    int failed = 0;
    for (const Career& career : careers) {
        failed += career.isStuck || career.errors > 0;
        if (career.isStuck)
            std::printf("Seed %d is stuck.\n", int(career.seed));
    }
    std::printf("\n%d players to level %d; stuck or with errors: %d.\n", players, lastLevel, failed);
    return failed > 0;
}
