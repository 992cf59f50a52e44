/*
 * Plays one race through a win, a loss and its end in a single run, with each stage starting from
 * the state the last one left. Debug calls move the player and the rivals, while the windows are
 * reached and closed as a player would do it. Score, level and energy show what each stage
 * changed.
 */
#include "play/ranking/RaceGame.h"

namespace fernhill::tests {

namespace {

constexpr char Window[] = "UILocalRankingB2", Notice[] = "UILocalRankingB2_Notice";

} // namespace

TEST(RaceStory, MeadowDerby)
{
    RaceGame game(EActivityType::B2, 10, Game::WithPictures);
    game.WaitFor(Notice);
    game.Press("BtnOK");
    game.WaitFor(Window);
    game.RunUntil([] { return IsWindowUp("UILocalRankingHelpB2"); }); // once for ever
    game.Run(0.6);
    // The help is up without counting as the window on top, so it is looked for separately.
    EXPECT_EQ(game.Pop(), Window) << "the help lies over the race's window";
    PressEscape(game);
    EXPECT_FALSE(IsWindowUp("UILocalRankingHelpB2"));
    EXPECT_EQ(game.Pop(), Window) << "the back key first closes the help";
    game.Run(0.6);
    game.Press("ButtonReward_2");
    EXPECT_TRUE(game.Part("ProgressRewardRoot")->IsActive());
    game.Picture("Race_Derby_Tip");
    PressEscape(game);
    EXPECT_EQ(game.Pop(), Window) << "the back key first closes the tip";
    PressEscape(game);
    EXPECT_NE(game.Pop(), Window);
    game.WaitFor("");

    game.EarnPoints();
    const int points = game.Self().score;
    game.StartAgain();
    // The restart must not cost any points.
    EXPECT_EQ(game.Self().score, points);
    game.WaitFor("");

    // One rider is faster: the second place pays its own chest.
    game.Race().DebugRobotWin();
    // The rival has to finish first. If the player's points came before, they would take first
    // place and another chest would be paid.
    game.Race().DebugAddScore(100);
    EXPECT_EQ(game.Self().ranking, 2);
    // Index 1 is the second place. The prize is copied now, because the race moves to the next
    // level once the chest is collected.
    const MergeRewards prize = *game.Race().GetRewards(1);
    // The payout is measured in energy below, so a prize of another type would make that
    // comparison meaningless.
    ASSERT_EQ(prize.mergeRewards.front().type, MergeReward::RewardType::Heart);
    const int energy = HeartManager::Instance->HeartCount();
    game.WaitFor(Window);
    game.RunUntil([&] { return game.Pop() == "UILocalRankingReward"; });
    game.Run(1.1);
    game.Picture("Race_Chest");
    game.RunUntil([&] { return game.Pop() == "UINewItem"; });
    game.CollectRewards();
    EXPECT_EQ(HeartManager::Instance->HeartCount(), energy + prize.mergeRewards.front().count);
    EXPECT_EQ(game.Race().GetCurrentLevel(), 1);
    game.RunUntil([&] { return game.Pop() == Notice; });
    game.Run(0.6);
    game.Press("BtnOK");
    game.WaitFor(Window);
    game.Press("ButtonClose");
    EXPECT_NE(game.Pop(), Window);

    // Three riders are faster: the race begins anew, with others.
    game.Race().DebugAddScore(20);
    for (int rider = 0; rider < 3; ++rider)
        game.Race().DebugRobotWin();
    game.PressHud("UIHud/ButtonLocalRankingB2");
    game.RunUntil([&] { return game.Pop() == Notice; });
    game.Run(0.6);
    game.Picture("Race_Derby_Lost");
    // A lost race is repeated: the level stays at 1 and the score goes back to 0.
    EXPECT_EQ(std::pair(game.Race().GetCurrentLevel(), game.Self().score), std::pair(1, 0));
    game.Press("BtnOK");
    game.WaitFor(Window);

    // The end comes under the open window.
    game.Pass(TimeSpan::Days(2));
    // Nothing is pressed here. The race has to notice its end and close its window by itself.
    game.Run(1.5);
    EXPECT_FALSE(game.Race().IsActive());
    EXPECT_NE(game.Pop(), Window);
}

} // namespace fernhill::tests
