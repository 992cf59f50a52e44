/*
 * Plays the merge board at random and checks after each action that nothing was lost, doubled or
 * left locked. RandomPlay sets the feature switches from the run's number, then lets a Monkey
 * choose actions; Play performs each one between the two halves of a Ledger and tallies in report
 * what really happened. The other tests run whole Careers from a seed and check their totals:
 * nobody stuck, enough stars, energy within bounds, ladders finished in time. A seed names a
 * player, so failures print it. An environment variable turns the short runs into long ones.
 */
#include "game/board/play/MergeLogic.h"
#include "game/core/player/LocalUser.h"
#include "game/core/schedule/ActivityManager.h"
#include "game/core/tables/ModuleSwitch.h"
#include "services/purchase/PocketMoney.h"
#include "simulation/Career.h"
#include "simulation/Ledger.h"
#include "simulation/Monkey.h"
#include "simulation/RulesGame.h"

#include <gtest/gtest.h>

namespace fernhill::simulation {
namespace {

// Only the presence of the variable counts, not its value: setting it to 0 asks for the long runs
// too.
bool IsLong()
{
    return std::getenv("FERNHILL_LONG_TESTS") != nullptr;
}

// With some of the text around it; empty when both are the same.
std::string FirstDifference(const std::string& before, const std::string& after)
{
    // The mismatch lies within both strings or at the end of the shorter one, so neither substr
    // can start out of range. With a difference at 350, the text runs from 150 to 410: 200
    // characters before it and 60 from it on. With one at 50, it begins at 0.
    const size_t at = size_t(std::ranges::mismatch(before, after).in1 - before.begin());
    const size_t from = at - std::min<size_t>(at, 200);
    return before == after ? "" : before.substr(from, 260) + " became " + after.substr(from, 260);
}

// Eight runs; the bits of a run's number choose its circumstances.
class RandomPlay : public testing::TestWithParam<int> {
protected:
    using Item = MergeBoard::Item;

    // Remainders choose as well as bits. Run 5 lands its flights late (5 & 1), keeps
    // NewValueConfig, loses NewBubbleGenerate (5 & 4), and has TaxCoin and EnergyBooster on (5 % 3
    // is 2), like ContainerStore (5 % 4 is 1) and ManualReward (5 % 5 is 0).
    RandomPlay()
    {
        ModuleSwitch& switches = *ModuleSwitch::Instance;
        Switch(switches.NewValueConfig, !(GetParam() & 2));
        Switch(switches.NewBubbleGenerate, !(GetParam() & 4));
        Switch(switches.TaxCoin, GetParam() % 3 != 1);
        Switch(switches.EnergyBooster, GetParam() % 3 == 2);
        Switch(switches.ContainerStore, GetParam() % 4 != 3);
        Switch(switches.ManualReward, GetParam() % 5 != 1);
        // The switches are set before this, so that the new player starts under them. The members
        // are initialised before this body runs, so seed is ready.
        game.StartNewPlayer(seed);
    }

    // Builds a new item instead of changing the state alone: except for the key, the other fields
    // go back to their defaults.
    static void Switch(ModuleSwitch::SwitchItem& item, bool on)
    {
        ModuleSwitch::SwitchItem changed;
        changed.cloudKey = item.cloudKey;
        changed.state = on;
        item = changed;
    }

    // Performs one action and checks the board around it. Whatever is compared has to be read
    // before Perform: the saved state, the two sums and the Ledger.
    void Play(const Action& action)
    {
        // A restart must bring back exactly what was saved. For other actions the string stays
        // empty, which skips the comparison below.
        const std::string saved = action.kind == Action::Kind::Restart ? game.SavedState() : "";
        const int hatProgress = Sum(&Item::boosterProgress), charges = Sum(&Item::autoContainerTimes);
        Ledger ledger(action);
        const bool isDone = action.Perform(game);
        // In the even runs the flights complete at once, so the ledger sees the final result. In
        // the odd ones they stay in the air until a Land action.
        if (!landsLate)
            game.Flights().RunAll();

        EXPECT_EQ(ledger.Check(isDone), "") << ledger.Rule();
        if (!saved.empty())
            EXPECT_EQ(FirstDifference(saved, game.SavedState()), "");
        EXPECT_EQ(game.Errors(), std::vector<std::string>());
        ExpectTrueCounts();
        // Locks are only judged with nothing in the air, since a waiting flight may still hold its
        // cells.
        if (game.Flights().Size() == 0)
            ExpectNoLock();

        // Adding false still creates the entry, so an action that was tried but never succeeded is
        // printed with 0.
        report[std::string(EnumName(action.kind))] += isDone;
        if (ledger.HasChanged() && !ledger.Rule().empty())
            ++report[ledger.Rule()];
        // These two have no action of their own. They are recognised by a sum that falls: a tap
        // that uses up boosterProgress, or a wait that uses up autoContainerTimes.
        report["magic hat"] += action.kind == Action::Kind::Tap && Sum(&Item::boosterProgress) < hatProgress;
        report["automatic producer"] += action.kind == Action::Kind::Wait && Sum(&Item::autoContainerTimes) < charges;
    }

    // Takes a pointer to the field, so one loop serves both counters. Empty cells add nothing.
    static int Sum(int Item::* field)
    {
        int sum = 0;
        for (const Position cell : BoardCells) {
            if (const Item* item = Board().GetMergeItem(cell))
                sum += item->*field;
        }
        return sum;
    }

    // Counts the free items on the board and those in the bag anew, and compares them with the
    // running count that the board keeps. The maps must match exactly: an id left behind with a
    // count of 0 fails too, as owned has no such entry.
    static void ExpectTrueCounts()
    {
        std::map<int, int> owned;
        for (const Position cell : BoardCells) {
            if (const auto* item = Board().GetFreeItem(cell))
                ++owned[item->MergeId()];
        }
        for (const auto& slot : ItemBagManager::Instance->GetGrids()) {
            if (slot.item)
                ++owned[slot.item->MergeId()];
        }
        std::map<int, int> counted;
        for (const auto& [mergeId, count] : Board().ItemCounts())
            counted[mergeId] = count;
        EXPECT_EQ(counted, owned);
    }

    static void ExpectNoLock()
    {
        EXPECT_FALSE(Board().IsTouched() || Board().IsTouchLocked());
        for (const Position cell : BoardCells) {
            const auto* item = Board().GetMergeItem(cell);
            EXPECT_TRUE(!item || item->m_bCanWork);
        }
    }

    // Guards against a random run that passes because it never reached a feature. The names must
    // match the keys that Play writes: its own two, the rules of the Ledger and the names of the
    // action kinds. A name that was never written reads as 0 and fails.
    void ExpectEverythingHappened()
    {
        std::vector<std::string> wanted{"merge",
                                        "merge onto a lock",
                                        "CD producer",
                                        "BecomeNew producer",
                                        "Destory producer",
                                        "Explode producer",
                                        "automatic producer",
                                        "magic hat",
                                        "basket",
                                        "gift",
                                        "factory",
                                        "translator fed",
                                        "growing item",
                                        "material box",
                                        "bingo box",
                                        "bubble",
                                        "Star resource",
                                        "Diamond resource",
                                        "Energy resource",
                                        "Exp resource",
                                        "Material resource",
                                        "Scissor",
                                        "Refill",
                                        "CopyCam",
                                        "UniversalCard",
                                        "InfiniteHeart",
                                        "Main order",
                                        "Auto order",
                                        "Chain order",
                                        "UnLockBuildingNeed order"};
        // Wanted only where the run's switch allows it, as with the boosted producer below.
        if (ModuleSwitch::Instance->NewValueConfig.IsActive())
            wanted.emplace_back("Cover order");
        if (ModuleSwitch::Instance->EnergyBooster.IsActive())
            wanted.emplace_back("boosted producer");
        // Land is only wanted in runs that leave flights waiting; in the others nothing stays in
        // the air for it.
        for (int kind = 0; kind < Action::KindCount; ++kind) {
            if (landsLate || Action::Kind(kind) != Action::Kind::Land)
                wanted.emplace_back(EnumName(Action::Kind(kind)));
        }
        for (const std::string& name : wanted)
            EXPECT_GT(report[name], 0) << name;
    }

    // Runs 0 to 7 play with seeds 1 to 8. The order of these members matters, as the constructor's
    // body uses seed and game.
    const uint64_t seed = uint64_t(GetParam()) + 1;
    const bool landsLate = GetParam() & 1;
    RulesGame game;
    std::map<std::string, int> report;
};

TEST_P(RandomPlay, LosesAndDoublesNothing)
{
    constexpr size_t MostFlights = 12;
    // Counts taps that succeeded, not steps, so a run takes more steps than this.
    const int taps = IsLong() ? 125'000 : 600;
    Monkey monkey(seed);
    for (int step = 0; report["Tap"] < taps; ++step) {
        const Action action = monkey.Choose(game.Flights().Size());
        Play(action);
        // Stops at the first bad step, because later ones would only report its consequences. The
        // seed is fixed by the run's number, so the step can be reached again.
        ASSERT_FALSE(HasFailure()) << "step " << step << ": " << EnumName(action.kind) << " at " << action.cell.x << ","
                                   << action.cell.y;
        // Keeps the number of waiting flights bounded. The number is from 0 to 11 while more than
        // 12 wait, so it always names an existing one; step 29 lands number 5. Going through Play
        // gives these landings the same checks.
        while (game.Flights().Size() > MostFlights)
            Play({.kind = Action::Kind::Land, .number = step % int(MostFlights)});
    }
    for (const auto& [name, count] : report)
        std::cout << name << " " << count << ", ";
    std::cout << "level " << LocalUser::Current()->MergeLevel() << "\n";
    // A short run is too brief to meet the rare cases reliably.
    if (IsLong())
        ExpectEverythingHappened();
}

INSTANTIATE_TEST_SUITE_P(Board, RandomPlay, testing::Range(0, 8));

// A thousand players in all, from level 1 to 30.
using Careers = testing::TestWithParam<int>;

// The seeds of the eight parts don't overlap. In a long run, part 3 and player 4 give 3 * 125 + 4
// + 1 = 380, and the last part ends at 1000. A short run plays seeds 1 to 8, up to level 5.
TEST_P(Careers, NobodyGetsStuck)
{
    const int players = IsLong() ? 125 : 1, lastLevel = IsLong() ? 30 : 5;
    RulesGame game;
    for (int player = 0; player < players; ++player) {
        const Career career = Career::Play(game, uint64_t(GetParam() * players + player + 1), lastLevel);
        EXPECT_FALSE(career.isStuck) << "seed " << career.seed;
        EXPECT_EQ(game.Errors(), std::vector<std::string>()) << "seed " << career.seed;
        // The town keeps up: an order that nobody can fill would stop the materials, and with them the missions.
        EXPECT_GT(std::ranges::count(career.chapterIds, IsLong() ? 7 : 40), 0) << "seed " << career.seed;
    }
}

INSTANTIATE_TEST_SUITE_P(Board, Careers, testing::Range(0, 8));

// What the first hours promise, for ten daily players.
TEST(FirstHours, KeepTheirPromises)
{
    constexpr int Players = 10, LastLevel = 15;
    RulesGame game;
    int withHeaps = 0, withEmptyBar = 0;
    for (int seed = 1; seed <= Players; ++seed) {
        const Career career = Career::Play(game, uint64_t(seed), LastLevel, Career::Gifts::Taken);
        EXPECT_FALSE(career.isStuck) << "seed " << seed;
        EXPECT_LE(career.missionsInRow, 2) << "seed " << seed; // sweeping the leaves doesn't count
        // What is left of the starting stars after a purchase at 1.99. Together with the stars of
        // two days it must pay for one at 0.99.
        const int afterTheBasket = PocketMoney::Start - PocketMoney::StarsFor(1.99f);
        EXPECT_GE(afterTheBasket + career.twoDayStars, PocketMoney::StarsFor(0.99f)) << "seed " << seed;
        withHeaps += career.mostEnergyHeld >= 200;
        // A level of 0 is not counted as an empty bar.
        withEmptyBar += career.firstEmptyBar.level > 0 && career.firstEmptyBar.minutes < 60;
    }
    // One player in ten may hold 200 energy or more; none may run out within the first hour.
    EXPECT_LE(withHeaps, Players / 10);
    EXPECT_EQ(withEmptyBar, 0);
}

// Without it, every visit would begin a new season of the pass and take its first reward again.
TEST(FreeGifts, FollowTheScheduleOfTheFeatures)
{
    RulesGame game;
    game.StartNewPlayer(1);
    EXPECT_GT(ActivityManager().GetTimeSpan(ActivityIdentifier::BattlePass).TotalSeconds(), 0);
}

// Calendar, challenge, happy hour and ladder run on their own managers here, without a screen.
TEST(FreeGifts, ADailyPlayerGetsOnAndFinishesTheFirstLadders)
{
    const int players = IsLong() ? 8 : 1, lastLevel = 16; // then the booster shortens all
    RulesGame game;
    float ladderMinutes = 0; // of all who finished one
    int finishers = 0;
    for (int seed = 1; seed <= players; ++seed) {
        const Career career = Career::Play(game, uint64_t(seed), lastLevel, Career::Gifts::Taken);
        EXPECT_FALSE(career.isStuck) << "seed " << seed;
        EXPECT_EQ(game.Errors(), std::vector<std::string>()) << "seed " << seed;
        // Zero means that no ladder was finished. Such a player is left out of the mean, and the
        // check after the loop limits how many there may be.
        if (career.firstLadderMinutes == 0) // few days pass until the last level
            continue;
        EXPECT_NEAR(career.firstLadderMinutes, 20, 10) << "seed " << seed;
        ladderMinutes += career.firstLadderMinutes;
        ++finishers;
    }
    // In a long run, seven of the eight must finish a ladder. Each may take 10 to 30 minutes, but
    // the mean has to stay between 14 and 26.
    EXPECT_GE(finishers, players - 1);
    EXPECT_NEAR(ladderMinutes / float(finishers), 20, 6);
}

} // namespace
} // namespace fernhill::simulation
