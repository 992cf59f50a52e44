// Lets simulated players play the shipped content and prints the balance tables:
// tools/balance [PLAYERS [LEVEL [HABIT...]]]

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

// Every so many careers, beginning with one of the first. Returns the exit code of the worker's process.
int PlaySome(std::span<Career> careers, size_t first, size_t step, int firstSeed, int lastLevel, Career::Habits habits)
try {
    RulesGame game;
    // With 4 workers, worker 1 takes careers 1, 5, 9 and so on. No two workers share a slot, so
    // they write without a lock.
    for (size_t i = first; i < careers.size(); i += step) {
        const size_t seed = size_t(firstSeed) + i;
        // The slot lies in memory shared with the parent process. Career must therefore hold its
        // data in itself: a pointer to this worker's heap would mean nothing to the parent.
        careers[i] = Career::Play(game, seed, lastLevel, habits);
        // A career with logged errors stops nothing. Only its first message is printed here.
        if (!game.Errors().empty())
            std::fprintf(stderr, "seed %zu: %s\n", seed, game.Errors().front().c_str());
    }
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}

// The game's managers are single instances, so each core gets a process. False when one of them has failed.
bool PlayAll(std::span<Career> careers, int firstSeed, int lastLevel, Career::Habits habits)
{
    // hardware_concurrency may return 0 when it can't tell, so at least one worker runs; more
    // workers than careers would have nothing to do. The clamp needs at least one career, which
    // main checks beforehand.
    const size_t workers = std::clamp<size_t>(std::thread::hardware_concurrency(), 1, careers.size());
    for (size_t worker = 0; worker < workers; ++worker) {
        const pid_t child = fork();
        if (child < 0)
            return false;
        // The child must end here, or it would go on with the parent's loop and fork workers of
        // its own. _Exit also skips the exit handlers and the flushing of output buffers copied
        // from the parent.
        if (child == 0)
            std::_Exit(PlaySome(careers, worker, workers, firstSeed, lastLevel, habits));
    }
    bool allEnded = true;
    // wait returns -1 once no child is left, which ends the loop. The status is nonzero for a
    // failing exit code and also for a worker killed by a signal, so a crash counts as a failure.
    for (int status = 0; wait(&status) > 0;)
        allEnded &= status == 0;
    return allEnded;
}

struct Seeds {
    int first = 1, last = 0;
};

// "100" are the first hundred, "1001-2000" the second thousand.
Seeds SeedsOf(std::string_view text)
{
    // Text that isn't a number becomes 0: "abc" gives the range 1 to 0, thus no players, and main
    // prints the usage.
    const size_t dash = text.find('-');
    if (dash == text.npos)
        return {1, ParseInt(text).value_or(0)};
    return {ParseInt(text.substr(0, dash)).value_or(0), ParseInt(text.substr(dash + 1)).value_or(0)};
}

// The player's habits; none when one is unknown.
std::optional<Career::Habits> HabitsOf(std::span<char*> words)
{
    // The three purse words set the same field, so the last one wins: "tickets pigs" plays with
    // Pigs.
    Career::Habits habits{.gifts = Career::Gifts::Taken};
    for (const std::string_view word : words) {
        if (word == "no-gifts")
            habits.gifts = Career::Gifts::None;
        else if (word == "refill")
            habits.refillsDaily = true;
        else if (word == "tickets")
            habits.purse = Career::Purse::Tickets;
        else if (word == "pigs")
            habits.purse = Career::Purse::Pigs;
        else if (word == "gifts")
            habits.purse = Career::Purse::Gifts;
        else
            return {};
    }
    return habits;
}

} // namespace

int main(int count, char** arguments)
{
    const Seeds seeds = SeedsOf(count > 1 ? arguments[1] : "100");
    const int players = seeds.last - seeds.first + 1;
    const int lastLevel = count > 2 ? ParseInt(arguments[2]).value_or(0) : Career::MostLevels;
    // Habits begin at the fourth argument. With fewer arguments the offset is held at the count,
    // which gives an empty span instead of one that starts past the end.
    const auto habits = HabitsOf(std::span(arguments, size_t(count)).subspan(size_t(std::min(count, 3))));
    // A reversed range fails here as well: "2000-1001" gives -998 players.
    if (!habits || seeds.first < 1 || players < 1 || lastLevel < 15 || lastLevel > Career::MostLevels) {
        std::fprintf(stderr,
                     "usage: tools/balance [PLAYERS [LEVEL [HABIT...]]]\n"
                     "  PLAYERS is a number, or a range of seeds such as 1001-2000\n"
                     "  the level from 15 to %d; habits: no-gifts refill, and one of tickets pigs gifts\n",
                     Career::MostLevels);
        return 2;
    }

    // Mapped before the forks and shared, so that the parent sees what the workers write. The
    // pages start as zeros, and no constructor of Career runs on them.
    void* shared =
        mmap(nullptr, size_t(players) * sizeof(Career), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    const std::span careers(static_cast<Career*>(shared), size_t(players));
    if (shared == MAP_FAILED || !PlayAll(careers, seeds.first, lastLevel, *habits)) {
        std::fputs("A worker process has failed.\n", stderr);
        return 1;
    }

    std::fputs(BalanceTables(careers).c_str(), stdout);
    int failed = 0;
    for (const Career& career : careers) {
        // A career that is both stuck and has errors counts once.
        failed += career.isStuck || career.errors > 0;
        if (career.isStuck)
            std::printf("Seed %d is stuck.\n", int(career.seed));
    }
    std::printf("\n%d players to level %d; stuck or with errors: %d.\n", players, lastLevel, failed);
    return failed > 0;
}
