#include "game/board/orders/MergeTaskManager.h"
#include "play/board_ui/BoardGame.h"
#include "play/ranking/RaceGame.h"
#include "support/Orders.h"

namespace fernhill::tests {

namespace {

constexpr char Window[] = "UILocalRankingA1";

// Alone against a target, by serving the order that carries the race's mark.
class PostRound : public RaceGame {
public:
    PostRound() : RaceGame(EActivityType::A1, 0, WithPictures) {}

    static UIMergeTop& Panel() { return *UIMergeTop::Existing(); }
    static TaskItemPtr Marked() { return AllLocalRankingManager::Instance->GetRankingScoreFinishTask()->TaskItem(); }
    static bool ShowsMark(const TaskItemPtr& order)
    {
        return Panel().GetTaskItem(order)->Find("Body/RankingIcon")->IsActive();
    }

    void ServeMarked()
    {
        const TaskItemPtr order = Marked();
        GiveWantedAndServe(*this, order);
        Run(0.1);
        ASSERT_FALSE(Contains(MergeTaskManager::Instance->GetCurrentTasks(), order));
    }
};

} // namespace

TEST(RaceStory, PostRound)
{
    PostRound game;
    game.WaitFor(Window);
    game.CloseOthers();
    ASSERT_TRUE(PostRound::HasHudButton("ButtonLocalRankingA1"));
    EXPECT_TRUE(HudManager::Instance->GetButton("ButtonLocalRankingA1")->Find("Place")->IsActive());

    game.OpenBoard();
    game.CloseOthers();
    BoardGame::ClearBoard();
    const TaskItemPtr first = PostRound::Marked();
    EXPECT_TRUE(PostRound::ShowsMark(first));
    game.Picture("Race_MarkedOrder");

    // The first level: one order.
    const int energy = HeartManager::Instance->HeartCount();
    game.ServeMarked();
    EXPECT_EQ(game.Self().score, 0) << "the points are still in the air";
    game.RunUntil([&] { return game.Self().score == 50; });
    game.WaitFor(Window);
    game.RunUntil([&] { return game.Race().GetCurrentLevel() == 1; });
    game.CollectRewards();
    EXPECT_EQ(HeartManager::Instance->HeartCount(), energy + 15);

    // A new mark, without opening the board again. It is kept over a restart, and so are the points.
    game.CloseOthers();
    EXPECT_NE(PostRound::Marked(), first);
    EXPECT_TRUE(PostRound::ShowsMark(PostRound::Marked()));
    game.ServeMarked();
    game.RunUntil([&] { return game.Self().score == 50; });
    const int marked = PostRound::Marked()->id;
    game.Restart();
    game.Enter();
    game.WaitForRace(game.Race().ActivityType());
    EXPECT_EQ(game.Self().score, 50);
    EXPECT_EQ(PostRound::Marked()->id, marked);

    // It ends on Wednesday, under an open window.
    game.CloseOthers();
    game.PressHud("UIHud/ButtonLocalRankingA1");
    EXPECT_EQ(game.Pop(), Window);
    game.Pass(TimeSpan::Days(2));
    game.Run(2.5);
    EXPECT_FALSE(game.Race().IsActive());
    EXPECT_NE(game.Pop(), Window);
    EXPECT_FALSE(PostRound::HasHudButton("ButtonLocalRankingA1"));
}

} // namespace fernhill::tests
