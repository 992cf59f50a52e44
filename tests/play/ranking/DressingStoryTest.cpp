#include "game/ranking/windows/RankingBinders.h"
#include "play/ranking/RaceGame.h"

namespace fernhill::tests {

namespace {

constexpr char Window[] = "UILocalRankingA2";

// Somebody is dressed, level by level.
class FittingRoom : public RaceGame {
public:
    FittingRoom() : RaceGame(EActivityType::A2, 9, WithPictures) {}

    LocalRankingUI_A2& Clothes() const { return static_cast<LocalRankingUI_A2&>(*Race().CurrentUI); }

    // The picture of a layer on the figure; empty while nothing is worn there.
    static std::string Worn(int level)
    {
        const Ref<Node> layer = Part("RoleRoot/dress_" + ToText(level));
        return layer->IsActive() ? layer->Get<Image>()->GetSprite()->name : "";
    }

    void ReachTarget()
    {
        WaitFor(""); // an open window doesn't follow the score
        Race().DebugAddScore(Race().GetCurrentLevelMaxScore() - Self().score);
        WaitFor(Window);
        Run(1.2);
    }

    void Claim()
    {
        Press("BtnClaim");
        RunUntil([] { return Pop() == "UINewItem"; });
        CollectRewards();
    }
};

} // namespace

TEST(RaceStory, FittingRoom)
{
    FittingRoom game;
    game.WaitFor(Window);
    game.Run(0.5);
    game.Press("ClothRootRight/ClothBg");
    EXPECT_TRUE(IsWindowUp("UIGameTips")) << "there is nothing to choose before the bar is full";
    EXPECT_FALSE(game.Part("BtnClaim")->IsActive());
    game.EarnPoints();

    // The first choice: what hangs on the right.
    const int energy = HeartManager::Instance->HeartCount();
    game.ReachTarget();
    EXPECT_FALSE(game.Part("ButtonClose")->IsActive());
    EXPECT_EQ(game.Worn(1), "dress_1_1_a2_fitting");
    game.Press("ClothRootRight/ClothBg");
    EXPECT_EQ(game.Worn(1), "dress_1_2_a2_fitting");
    game.Picture("Race_Dressing_Choice");
    EXPECT_EQ(game.Clothes().GetCloth(0), -1) << "only a claim keeps it";
    game.Touch("BtnClaim");
    game.Run(0.4);
    game.Picture("Race_Dressing_Claim");
    game.RunUntil([&] { return game.Pop() == "UINewItem"; });
    game.CollectRewards();
    EXPECT_EQ(HeartManager::Instance->HeartCount(), energy + 15);
    EXPECT_EQ(game.Race().GetCurrentLevel(), 1);

    for (int level = 1; level < 7; ++level) {
        game.ReachTarget();
        game.Claim();
    }

    // The clothes are still worn after a restart in mid-level, with the points.
    game.Race().DebugAddScore(40);
    game.StartAgain();
    game.WaitFor("");
    game.PressHud("UIHud/ButtonLocalRankingA2");
    game.Run(1.2);
    EXPECT_EQ(game.TextOf("ScoreText"), "40/240");
    EXPECT_EQ(game.Worn(1), "dress_1_2_a2_fitting");
    EXPECT_EQ(game.Worn(7), "dress_7_1_a2_fitting");
    EXPECT_EQ(game.Worn(8), "");
    game.Picture("Race_Dressing_Dressed");
    game.Press("ButtonClose");

    // The race ends while a claim plays: the wardrobe is empty again.
    game.ReachTarget();
    game.Touch("BtnClaim");
    game.Pass(TimeSpan::Days(3));
    game.Run(1.6);
    EXPECT_FALSE(game.Race().IsActive());
    EXPECT_EQ(game.Clothes().GetCloth(0), -1);
    EXPECT_NE(game.Pop(), Window);
}

// Quick taps go on for a moment when the window opens under them.
TEST(RaceStory, TapsMeantForTheBoardChooseNothingToWear)
{
    FittingRoom game;
    game.WaitFor("");
    game.OpenBoard();
    game.WaitFor("");
    game.Race().DebugAddScore(game.Race().GetCurrentLevelMaxScore());
    game.RunUntil([] { return RaceGame::Pop() == Window; });
    for (int tap = 0; tap < 4; ++tap) {
        game.Touch("ClothRootRight/ClothBg");
        game.Run(0.06);
    }
    EXPECT_EQ(game.Worn(1), "dress_1_1_a2_fitting");
    game.Run(1.2);
    game.Press("ClothRootRight/ClothBg");
    EXPECT_EQ(game.Worn(1), "dress_1_2_a2_fitting");
}

} // namespace fernhill::tests
