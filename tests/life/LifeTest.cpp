/*
 * Plays lives of the town with planned and random touches and lets the checks of Life find the
 * faults. The environment sets seeds, days and touches, and the seed also chooses server, window
 * size and eagerness. The long life goes day by day through three sittings with checks between
 * them, and very long ones also compare the weight of the town at half time and at the end. The
 * other tests begin without sense, with a wrong clock or from old saves, and use the same players
 * and checks.
 */
#include "life/PlannedPlayer.h"
#include "life/RandomPlayer.h"
#include "support/TestServer.h"

#include <iostream>

namespace fernhill::tests {
namespace {

// ---- From the environment: README.md tells how to play whole lives

int Setting(const char* name, int usual)
{
    // A text that does not begin with a number gives 0, not the usual value.
    const char* const value = std::getenv(name);
    return value ? std::atoi(value) : usual;
}

// The constants from here on use one another and are set from top to bottom, so their order
// matters. Asking for 60 days alone already gives 250 touches a sitting.
const bool IsLong = std::getenv("FERNHILL_LONG_TESTS");
const int Days = Setting("FERNHILL_LIFE_DAYS", IsLong ? 5 : 1);
const int Touches = Setting("FERNHILL_LIFE_TOUCHES", Days > 5 ? 250 : IsLong ? 150 : 50); // a sitting

const int OldTownOfDay = Setting("FERNHILL_LIFE_FROM", 0); // in place of a new game

// "7", or "1-50".
std::vector<uint64_t> Seeds()
{
    // A single number is both the first and the last part, so "7" gives one seed and "1-50" gives
    // fifty. If the end is below the beginning, there are none.
    const char* const asked = std::getenv("FERNHILL_LIFE_SEEDS");
    const std::vector<std::string> ends = Split(asked ? asked : "1", '-');
    std::vector<uint64_t> seeds;
    for (int seed = std::stoi(ends.front()); seed <= std::stoi(ends.back()); ++seed)
        seeds.push_back(uint64_t(seed));
    return seeds;
}

std::string HowToRepeat(uint64_t seed)
{
    return Format("repeat it with FERNHILL_LIFE_SEEDS={0} FERNHILL_LIFE_DAYS={1} FERNHILL_LIFE_TOUCHES={2} "
                  "FERNHILL_LIFE_FROM={3}",
                  seed, Days, Touches, OldTownOfDay);
}

// ---- What a whole life tells

struct Greeting {
    int day, count = 0; // the most of one start
    std::string windows;
};

void PrintPopUps(const std::vector<Greeting>& greetings)
{
    constexpr int Bearable = 3, Week = 7;
    std::cout << "Pop-ups between Play and the first free touch, by weeks from Monday:";
    for (int week = 0; const Greeting& greeting : greetings) {
        // Days 1 to 7 are week 1 and day 8 is week 2. The exchange stores the new week and
        // compares the old one, so a line begins only where the week changes.
        if (std::exchange(week, (greeting.day - 1) / Week + 1) != week)
            std::cout << Format("\n  from day {0}:", greeting.day);
        std::cout << " " << greeting.count;
    }
    for (const Greeting& greeting : greetings) {
        if (greeting.count > Bearable)
            std::cout << Format("\n  day {0}:", greeting.day) << greeting.windows;
    }
    std::cout << "\n";
}

void ExpectNotGrown(const Life::Weight& before, const Life::Weight& after)
{
    std::cout << Format(
        "The town at half time and at the end: {0} and {1} nodes, {2} and {3} MB, {4} and {5} ms a frame\n",
        before.nodes, after.nodes, before.bytes / 1000000, after.bytes / 1000000, before.frame, after.frame);
    // 1000 nodes may become 1150. With pictures both frame times are 0, so the last limit holds by
    // itself.
    EXPECT_LE(double(after.nodes), double(before.nodes) * 1.15);
    EXPECT_LE(double(after.bytes), double(before.bytes) * 1.15);
    EXPECT_LE(after.frame, before.frame * 1.5) << "on an idle machine";
}

// ---- The players

class LongLife : public testing::TestWithParam<uint64_t> {};

TEST_P(LongLife, APlayerWhoTriesEverythingMeetsNoFault)
{
    SCOPED_TRACE(HowToRepeat(GetParam()));
    // Declared before the life, so it is destroyed after it; the life keeps only a pointer to it.
    std::optional<TestServer> server;
    if (GetParam() % 3 == 0)
        server.emplace();
    // An old save was made at the end of its day, so play begins on the next: with 30, the life
    // starts on day 31.
    Life life(GetParam(), OldTownOfDay + 1, OldTownOfDay ? SaveOf(OldTownOfDay) : "");
    if (GetParam() % 2 == 1)
        life.UseScreen(1366, 768);
    if (server)
        life.Connect(*server);
    PlannedPlayer player(life);
    const int touches = GetParam() % 4 == 0 ? 3 * Touches : Touches; // a keen player
    std::vector<Greeting> popUps;
    std::optional<Life::Weight> atHalfTime;
    // The sittings are followed by 5, 5 and 14 hours, so each round moves on by about a day. A
    // holiday adds seven days, which count towards the length of the life.
    while (life.Day() <= OldTownOfDay + Days) {
        popUps.push_back({.day = life.Day()});
        if (Days > 5 && life.random.Range(0, 6) == 0)
            player.SitByAnotherClock(touches / 2);
        for (int sitting = 1; sitting <= 3; ++sitting) {
            player.Sit(touches);
            // Keeps the start with the most pop-ups of the day and sets the player's counter back
            // for the next sitting.
            if (const int count = std::exchange(player.popUpsBeforePlay, 0); count > popUps.back().count)
                popUps.back() = {popUps.back().day, count, player.greetings};
            life.CheckBalances();
            if (sitting == 2)
                life.CheckRestart();
            // The number is drawn only after the third sitting. Each draw shifts the later ones,
            // so adding one changes what a seed plays.
            const bool goesOnHoliday = sitting == 3 && life.random.Range(0, 30) == 0;
            life.EndSitting(TimeSpan::Seconds(3600 * (sitting == 3 ? 14 : 5)) + TimeSpan::Days(goesOnHoliday ? 7 : 0));
        }
        // Weighing restarts the game, so it is done once, between two days, and only in lives of
        // at least 60 days.
        if (life.Day() > Days / 2 && Days >= 60 && !atHalfTime)
            atHalfTime = life.Weigh();
    }
    std::cout << "Level " << DB::GetInt("MergeLevel") << " after " << life.touches << " touches\n";
    PrintPopUps(popUps);
    if (atHalfTime)
        ExpectNotGrown(*atHalfTime, life.Weigh());
}

// Taps, back keys, kills and new sizes of the window at random, in the middle of the first lessons and stories.
TEST_P(LongLife, ANewGameCanBeBegunWithoutSense)
{
    SCOPED_TRACE(HowToRepeat(GetParam()));
    Life life(GetParam());
    PlannedPlayer planned(life);
    for (int round = Days > 5 ? 30 : IsLong ? 8 : 2; round > 0; --round) {
        RandomPlayer(life).Play(60);
        planned.Sit(20); // finds what was left locked
        life.CheckBalances();
    }
}

// Both tests above run for each seed, so "1-50" gives a hundred.
INSTANTIATE_TEST_SUITE_P(Seeds, LongLife, testing::ValuesIn(Seeds()));

// The game stays open meanwhile.
TEST(WrongClock, AMonthAheadAndBackLeavesNothingBehind)
{
    Life life(1, 2, SaveOf(1));
    life.Leave(TimeSpan::Seconds(1));
    PlannedPlayer player(life);
    player.Sit(20);
    // The second step takes back the first. The game stays open, so it has seen several dates and
    // the check below excuses what changes with a new day.
    for (const int days : {30, -30}) {
        life.Forget(TimeSpan::Days(days));
        player.Sit(20);
    }
    life.CheckRestart();
}

// Towns that earlier versions have saved, at the end of these days.
struct OldTown {
    int day, level;
    const char* version = "";
};
// GoogleTest finds this through the type of its argument, so it has to stay in the same namespace.
void PrintTo(const OldTown& town, std::ostream* out)
{
    *out << "day " << town.day << town.version;
}

class OldTowns : public testing::TestWithParam<std::tuple<OldTown, uint64_t>> {};

TEST_P(OldTowns, CanBePlayedOnWithAndWithoutSense)
{
    const auto [town, seed] = GetParam();
    SCOPED_TRACE(HowToRepeat(seed));
    Life life(seed, town.day + 1, SaveOf(town.day, town.version));
    PlannedPlayer planned(life);
    planned.Sit(20);
    // Compared after the first sitting, so its twenty touches must not gain a level.
    EXPECT_EQ(LocalUser::Current()->MergeLevel(), town.level);
    for (int round = Days > 5 ? 50 : IsLong ? 10 : 1; round > 0; --round) {
        RandomPlayer(life).Play(100);
        planned.Sit(15); // finds what was left locked
        life.CheckBalances();
    }
}

// Each save is played with each seed: five tests for one seed, 250 for "1-50".
INSTANTIATE_TEST_SUITE_P(Saves, OldTowns,
                         testing::Combine(testing::Values(OldTown{1, 5}, OldTown{30, 21}, OldTown{120, 33},
                                                          OldTown{30, 20, "_2026-12"}, OldTown{120, 29, "_2026-12"}),
                                          testing::ValuesIn(Seeds())));

} // namespace
} // namespace fernhill::tests
