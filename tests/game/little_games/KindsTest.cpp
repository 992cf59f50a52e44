/*
 * Checks the rules of two kinds of little games by calling their controllers directly, without a
 * board: a ball game whose points fill levels, and a collecting game whose catches earn stars,
 * levels and energy. Rewards are read from the player's diamonds and hearts as differences, so the
 * starting amounts don't matter.
 */
#include "game/little_games/LittleGameTest.h"
#include "game/little_games/kinds/LittleGameCtrl_Ball.h"
#include "game/little_games/kinds/LittleGameCtrl_CollectItem.h"

namespace fernhill::tests {

namespace {

using Kinds = LittleGameTest;

// Each level pays as many diamonds as it needs points, and its second value counts from 1. That
// way a total of diamonds tells which levels were paid.
std::vector<LittleGameLevel> Levels(std::initializer_list<int> exps)
{
    std::vector<LittleGameLevel> levels;
    for (const int exp : exps)
        levels.push_back({exp, int(levels.size()) + 1, {{MergeReward::RewardType::Diamond, exp}}});
    return levels;
}

template <class Config>
Config Named(const char* name)
{
    Config config;
    config.name = name;
    config.heartType = HeartType::Global;
    return config;
}

TEST_F(Kinds, PointsFinishSeveralLevelsAndThenCountNoMore)
{
    auto config = Named<LittleGameConfig_Ball>("Football");
    config.levelConfigs = Levels({10, 20, 30});
    LittleGameCtrl_Ball game(config);
    const LevelTrack& levels = game.Levels();
    const int diamonds = LocalUser::Current()->Diamond();

    // 34 points fill the levels of 10 and 20 and leave 4 for the third. GetLevel counts from 0 and
    // gives 2, while the text shows 3; the diamonds paid are 10 + 20.
    game.AddBallExp({}, 34);
    EXPECT_EQ(levels.GetLevel(), 2);
    EXPECT_EQ(levels.GetLevelProgressStr(), "4 /30");
    EXPECT_EQ(levels.GetLevelStr(), "3");
    EXPECT_EQ(levels.GetRewardBoxId(), 4013);
    EXPECT_EQ(LocalUser::Current()->Diamond(), diamonds + 30);

    game.AddBallExp({}, 100);
    // Points beyond the last level are dropped: the progress stays at 30, and the last 30 diamonds
    // are paid once.
    game.AddBallExp({}, 100);
    EXPECT_TRUE(levels.IsFinished());
    EXPECT_EQ(levels.GetLevelProgressStr(), "30 /30");
    EXPECT_EQ(levels.GetLevelStr(), "3");
    EXPECT_EQ(levels.GetLevelRewards(), nullptr);
    EXPECT_EQ(LocalUser::Current()->Diamond(), diamonds + 60);
}

TEST_F(Kinds, CatchesBringStarsAndThenEnergy)
{
    auto config = Named<LittleGameConfig_CollectItem>("Fishing");
    config.collectConfigs = {{.itemId = Fruit, .minWeight = 3, .maxWeight = 3, .rarity = 2}};
    config.targetStar = {1, 2};
    config.rarityEnergy = {5, 10};
    config.collectLevels = Levels({1, 5});
    LittleGameCtrl_CollectItem game(config);

    // The first catch earns the first star, which fills the level that needs 1. The second star
    // takes two more catches, and it isn't enough for the level that needs 5.
    const LittleGameCatch first = game.CollectItem(Fruit);
    EXPECT_TRUE(first.isAddStar && first.isLevelUp && !first.isFullStar);
    EXPECT_FALSE(game.CollectItem(Fruit).isAddStar);
    const LittleGameCatch third = game.CollectItem(Fruit);
    EXPECT_TRUE(third.isAddStar && !third.isLevelUp);
    EXPECT_TRUE(game.IsCollectAll());

    const int energy = HeartManager::Instance->HeartCount();
    const LittleGameCatch fourth = game.CollectItem(Fruit);
    EXPECT_TRUE(fourth.isFullStar && !fourth.isAddStar);
    // With both stars earned a catch pays energy: 10, the second entry because the rarity is 2,
    // and its weight rounded up.
    EXPECT_EQ(HeartManager::Instance->HeartCount(), energy + 10 + int(std::ceil(fourth.weight)));
    EXPECT_EQ(game.GetCollectState(Fruit)->star, 2);
}

TEST_F(Kinds, EveryCatchWeighsSomething)
{
    auto config = Named<LittleGameConfig_CollectItem>("Fishing");
    // The range starts at 0, yet a catch must weigh at least 0.1. The target of 1000 lies beyond
    // the 100 catches, so no star comes in between.
    config.collectConfigs = {{.itemId = Fruit, .minWeight = 0, .maxWeight = 1, .rarity = 1}};
    config.targetStar = {1000};
    LittleGameCtrl_CollectItem game(config);
    for (int i = 0; i < 100; ++i)
        EXPECT_GE(game.CollectItem(Fruit).weight, 0.1f);
}

} // namespace

} // namespace fernhill::tests
