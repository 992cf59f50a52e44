/*
 * The tile rules run here by direct calls, without touches or a drawn stage. StartAtStage writes a
 * pet's progress into the saves and restarts, Arrive swaps in null views, and Enter waits until
 * the logic accepts moves. The fixed tests then check solutions, stage numbering, refunds and
 * damaged saves. RandomTiles plays at random, works out by hand what each move should cost or
 * earn, and compares that with the player's real sums. All of them go through the game's global
 * instances, so no accessor may be used before the game has reached the map, and Logic() only
 * while a stage exists.
 */
#include "bundles/GameBundleManager.h"
#include "content/stages/Solution.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"
#include "game/tile_match/pets/PetManager.h"
#include "game/tile_match/rules/MireoViews.h"
#include "game/tile_match/rules/TileMatchManager.h"
#include "game/tile_match/stages/LoopStageManager.h"
#include "play/tile_match/Triples.h"
#include "support/Game.h"

// The rules with the shipped stages and tables, in the real game, but with the null views.

namespace fernhill::tests {
namespace {

using enum MireoLogic::TGameFlow;

const bool IsLong = std::getenv("FERNHILL_LONG_TESTS");

class TileRules : public testing::Test {
protected:
    static TileMatchManager& Manager() { return *TileMatchManager::Instance; }
    static MireoLogic& Logic() { return *MireoLogic::Instance; }
    static LocalUser& User() { return *LocalUser::Current(); }

    // Leaves the game on the map, with the stage saved but not entered. The money is far more than
    // a test can spend, so no move fails for want of it.
    void StartAtStage(int stage, StageArchive saved = {})
    {
        game.RunToMap();
        DB::SetInt("MergeLevel", PetConfig::Instance->openLevel);
        User().AddTileCoin(1'000'000, "Test");
        User().AddDiamond(100'000, "Test");
        const PetItemArchive pet{.id = 1, .waitPopUnlock = false, .stageId = stage, .stage = std::move(saved)};
        ArchiveLoader::Save("PetArchive", PetArchive{.items = {pet}});
        game.Restart();
        Arrive();
    }

    // Needed after each restart or kill, before a stage is entered, so that the new run of the
    // game plays with the null views too.
    void Arrive()
    {
        game.RunToMap();
        game.RunUntil([] { return GameBundleManager::HasLoaded("ui/ui_tilematch"); });
        Manager().SetViewFactory([] { return MireoViews{}; });
    }

    void Enter()
    {
        Manager().EnterGame();
        game.RunUntil([] { return MireoLogic::Instance && Logic().IsPlaying(); });
    }

    void AwaitExit()
    {
        game.RunUntil([] { return !Manager().IsPlaying(); });
    }

    static std::vector<RunningStage::Tile> OpenTiles()
    {
        std::vector<RunningStage::Tile> open;
        Logic().Part().GetOpenTiles(open);
        return open;
    }

    Game game;
};

TEST_F(TileRules, EveryStoredSolutionWins)
{
    StartAtStage(1);
    const std::string text = Files::Read(Files::ContentFolder() / "Solutions.json").value();
    const auto solutions = FromRecordJson<std::vector<content::Solution>>(text).value();
    // The solutions are expected in stage order, reaching up to the last stage before the loop.
    ASSERT_EQ(solutions.back().stage, TileMatchConfig::Instance->startLoopLevel - 1);

    for (const content::Solution& solution : solutions) {
        // The short run tries only stages 12, 24, 36 and so on.
        if (!IsLong && solution.stage % 12 != 0)
            continue;
        StageData stage = StageData::LoadStage(solution.stage).value();
        const bool isLast = solution.part + 1 == std::ssize(stage.stageParts);
        // With the earlier parts dropped, the logic starts on the last one, and clearing it wins
        // the stage. A solution for another part ends in EGameState_ChangePart instead.
        if (isLast) { // as the difficulty would
            stage.stageParts.erase(stage.stageParts.begin(), stage.stageParts.end() - 1);
            stage.stageParts.back().ColorCount = solution.colours;
        }
        const auto logic = MireoLogic::Create({.stageData = stage}, {});
        logic->ProcessState();
        // The order of the taps matters: each one must be open at its turn, and a single refused
        // tap spoils the rest.
        for (const TilePosition tap : solution.taps)
            ASSERT_EQ(logic->Tap(tap), MireoLogic::TapResult::Taken) << "stage " << solution.stage;
        EXPECT_EQ(logic->GetGameFlow(), isLast ? EGameState_SugarCrushAnim : EGameState_ChangePart) << solution.stage;
    }
}

TEST_F(TileRules, EveryStageNumberLoadsAndTheLoopKeepsTheRhythm)
{
    using enum StageData::StageDifficuty;
    StartAtStage(1);
    EXPECT_EQ(LoopStageManager::Instance->LoopInterval(), 30);
    // From 150 on the short run strides by 23. That shares no factor with 5 or 15, so it still
    // meets every place in the rhythm.
    for (int number = 1; number <= 2400; number += IsLong || number < 150 ? 1 : 23) {
        const std::optional<StageData> stage = StageData::LoadStage(number);
        ASSERT_TRUE(stage) << number;
        EXPECT_EQ(stage->StageNum, number);
        EXPECT_TRUE(number <= 120 ? stage->RealStageNum == number : stage->RealStageNum > 30) << number;
        EXPECT_EQ(stage->RealStageNum % 5 == 1, number % 5 == 1) << number << ": an easy stage follows a hard one";
        // Multiples of 15 are tested first because they are multiples of 5 as well: 15 is
        // SuperHard, 10 is Hard, and 5 itself is still Normal.
        EXPECT_EQ(stage->Difficuty, number % 15 == 0                ? SuperHard
                                    : number % 5 == 0 && number > 5 ? Hard
                                                                    : Normal)
            << number;
    }

    // This changes the shared table, so it has to follow the checks of the shipped loop above.
    TileMatchConfig::Instance->startLoopLevel = 50;
    LoopStageManager& loop = *LoopStageManager::Instance;
    // A loop of three places starting at 50: 50 and 53 take the first place, 51 the second, 52 and
    // 55 the third. Only the second place asks for kind 2, which file 200 alone has.
    loop.Init({{101, 1}, {102, 1}, {103, 1}, {104, 1}, {200, 2}}, {{1, 1}, {2, 2}, {3, 1}});
    const auto filesOf = [&](std::initializer_list<int> numbers) {
        std::set<int> files;
        for (const int number : numbers)
            files.insert(loop.GetLoopStage(number));
        return files;
    };
    // 49 lies before the loop and keeps its own number.
    EXPECT_EQ(filesOf({49, 51}), (std::set{49, 200}));
    // Four numbers of kind 1 use up its four files without a repeat, in whatever order. The next
    // four, from 56 on, must again use each file once.
    EXPECT_EQ(filesOf({50, 52, 53, 55}), (std::set{101, 102, 103, 104}));
    EXPECT_EQ(filesOf({56, 58, 59, 61}), (std::set{101, 102, 103, 104}));
}

TEST_F(TileRules, GivingUpRefundsHalfAndRaisesTheContinuesPrice)
{
    StartAtStage(1);
    // Each tap costs a coin and half comes back, rounded down: 7 taps return 3, a single tap
    // returns nothing. The price carries over from row to row, and the third row shows that it
    // stays at 30.
    for (const auto& [taps, refund, nextPrice] : {std::tuple{7, 3, 20}, {1, 0, 30}, {0, 0, 30}}) {
        const int coins = User().TileCoin();
        Enter();
        EXPECT_EQ(Logic().GetLeftBlockCount(), 24) << "it starts afresh";
        for (int tap = 0; tap < taps; ++tap)
            Logic().Tap(OpenTiles().front().pos);
        EXPECT_TRUE(Logic().GiveUp());
        // A second call is refused, so the refund is paid once, which the coins below confirm.
        EXPECT_FALSE(Logic().GiveUp());
        AwaitExit();
        EXPECT_EQ(User().TileCoin(), coins - taps + refund);
        EXPECT_EQ(Manager().GetContinueCost(), nextPrice);
    }
}

TEST_F(TileRules, ADamagedSavedStageStartsAfresh)
{
    // The saved stage carries the pet's stage number, but its part has nothing except a stack said
    // to hold three tiles. Finding the full 24 tiles shows that it was not resumed.
    const StagePart broken{.HoldingStage = true, .BlindBlockGroup = {{.count = 3}}};
    StartAtStage(1, {.stageId = 1, .stageData = StageData{.stageParts = {broken}}});
    Enter();
    EXPECT_EQ(Logic().GetLeftBlockCount(), 24);
}

// Ten moves a second, with boosters, pauses and kills.
class RandomTiles : public TileRules, public testing::WithParamInterface<int> {
protected:
    struct Account {
        int coins, diamonds, stage, paidForStage;
        auto operator<=>(const Account&) const = default;
    };

    // A running stage knows its own cost; without one, or once it is settled, the pet's saved
    // stage does. That makes accounts from before a kill comparable with the one read on the map
    // after it.
    static Account Current()
    {
        const bool isRunning = MireoLogic::Instance && !Logic().IsSettled();
        return {User().TileCoin(), User().Diamond(), TileMatchManager::GetStageId(),
                isRunning ? Logic().GetCostCoins() : PetManager::Instance->GetCurrentPetStage()->costCoins};
    }

    // One step suited to the current state. The order of the checks matters: Continue is left for
    // the states in between, when there is neither a move nor a decision to make. A settled stage
    // without a fail reason is a won one, and leads either to the next stage or out.
    void Act()
    {
        if (!MireoLogic::Instance)
            return Manager().EnterGame();
        if (Logic().IsPlaying())
            return Move();
        if (Logic().IsContinueOffered())
            return random.Range(0, 5) == 0 ? GiveUp() : PayContinue();
        if (Logic().IsSettled() && Logic().GetFailReason() == MireoLogic::TGameFailReason::None)
            return random.Range(0, 2) == 0 ? Manager().EnterGame() : Manager().ExitGame();
        Logic().Continue();
    }

    // Out of 1000 rolls about half tap an open tile, a third use a booster and 150 tap a pass
    // stack; giving up, pausing and the advert slot are rare. A tap costs one coin only if it is
    // taken. Boosters and the advert change neither expected sum, so PlayFor fails if one of them
    // costs anything.
    void Move()
    {
        constexpr GameItem Boosters[] = {GameItem::ItemInGame_UnDo, GameItem::ItemInGame_Match3,
                                         GameItem::ItemInGame_Resort};
        const std::vector<RunningStage::Tile> open = OpenTiles();
        const int dice = random.Range(0, 1000);
        if (dice < 3)
            GiveUp();
        else if (dice < 12)
            Manager().OnStagePause();
        else if (dice < 16)
            Logic().OpenAdsGrid(false);
        else if (dice < 350)
            Logic().OnUseBoosters(Boosters[dice % 3]);
        else if (dice < 500 || open.empty())
            coins -= Logic().TapPassBlock(dice % 3) == MireoLogic::TapResult::Taken;
        else
            coins -= Logic().Tap(open[size_t(dice) % open.size()].pos) == MireoLogic::TapResult::Taken;
    }

    // The refund is worked out before the call, while the stage still runs.
    void GiveUp()
    {
        coins += Logic().GetCostCoins() / 2;
        EXPECT_TRUE(Logic().GiveUp());
    }

    void PayContinue()
    {
        diamonds -= Manager().GetContinueCost();
        EXPECT_TRUE(Logic().PayContinue());
    }

    void CountRewardsOfWonStage()
    {
        for (const MergeReward& reward : TileMatchConfig::Instance->rewards) {
            coins += reward.type == MergeReward::RewardType::TileCoin ? reward.count : 0;
            diamonds += reward.type == MergeReward::RewardType::Diamond ? reward.count : 0;
        }
        ++wins;
    }

    // The expected sums start from the real ones, and from then on only the helpers change them.
    // Every account reached goes into the history, which starts anew with each call.
    void PlayFor(int moves)
    {
        constexpr int LongestWait = 50; // moves
        coins = User().TileCoin();
        diamonds = User().Diamond();
        history = {Current()};
        for (int move = 0, waited = 0; move < moves && !HasFailure(); ++move) {
            const int stage = TileMatchManager::GetStageId();
            Act();
            if (random.Range(0, 25) == 0)
                GameApp::Instance->SaveGame();
            game.GetProgram().Step(0.1);
            history.insert(Current());

            // A new stage number means a win. The rewards must be added before the comparison
            // below, or every win would look like a wrong sum.
            if (TileMatchManager::GetStageId() != stage)
                CountRewardsOfWonStage();
            ASSERT_EQ(std::pair(User().TileCoin(), User().Diamond()), std::pair(coins, diamonds));
            if (MireoLogic::Instance)
                ExpectWholeTriples(Logic());
            // Counts moves in a row without play. Fifty of them are five seconds of game time.
            waited = MireoLogic::Instance && Logic().IsPlaying() ? 0 : waited + 1;
            ASSERT_LT(waited, LongestWait) << "it hangs";
        }
    }

    Random random{uint64_t(GetParam())};
    std::set<Account> history;
    int coins = 0, diamonds = 0, wins = 0;
};

TEST_P(RandomTiles, KeepTriplesWholeAndAccountsRight)
{
    StartAtStage(GetParam());
    // Each life goes on from whatever save the kill left, while the wins add up over all of them.
    for (int life = 0; life < (IsLong ? 8 : 2) && !HasFailure(); ++life) {
        PlayFor(random.Range(350, 450));
        game.Kill();
        Arrive();
        EXPECT_TRUE(history.contains(Current())) << "the save holds coins and stage of different moments";
    }
    // Without a win the rewards would never have been checked.
    EXPECT_GT(wins, 0);
}

// The number is both the first stage and the seed, so a failing run can be repeated.
INSTANTIATE_TEST_SUITE_P(FromStage, RandomTiles, testing::Values(12, 104));

} // namespace
} // namespace fernhill::tests
