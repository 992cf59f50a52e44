/*
 * Plays a whole week of each kind of little game with simulated taps and drags: the lesson, an
 * order that pays play items, free play, the gift and the change to the next game. KindStory holds
 * the shared steps, and a small class per kind picks the week. The steps build on each other:
 * LearnTheGame needs the start window, EarnPlayItems leaves the board and comes back to it, and
 * FinishWeek expects that BuyGift has been done. In between, PlayUntil acts as a simple player
 * until a condition holds.
 */
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/little_games/kinds/LittleGameCtrl_Ball.h"
#include "game/little_games/kinds/LittleGameCtrl_CollectItem.h"
#include "game/little_games/kinds/LittleGameCtrl_MergeChain.h"
#include "game/shop/visits/RateUsManager.h"
#include "play/board_ui/BoardGame.h"
#include "play/little_games/LittleGamePlay.h"
#include "support/Customer.h"
#include "support/Orders.h"
#include "support/Pupil.h"

namespace fernhill::tests {
namespace {

// One game of each kind, by a finger, from the first sight of it on a Friday to the next game on Monday.
class KindStory : public LittleGamePlay {
protected:
    // Each week moves the start by seven days, so week 3 begins on 26 June 2026.
    explicit KindStory(int week) : LittleGamePlay(Friday + TimeSpan::Days(7 * week), Game::WithLessons)
    {
        RateUsManager::Instance->SetRatedUser(1); // no prompt gets in the way
        SwitchOffAdverts();                       // nor a resting producer's offer, which covers the cell above it
    }

    template <class Kind>
    static Kind& LiveAs()
    {
        // A cast to a reference throws if the week brought another kind, so a wrong week ends the
        // test at once.
        return dynamic_cast<Kind&>(Live());
    }
    static size_t Waiting() { return Live().AreaArchive.m_queuePlayItems.size(); }

    // ---- The steps that all kinds share

    void LearnTheGame()
    {
        game.CloseOthers("UI" + KindName() + "Start");
        game.Click(Game::Pop() + "/m_buttonOk");
        // The lesson starts some time after the window is closed. Without this wait the loop below
        // could see 0 and take the lesson for finished.
        game.RunUntil([] { return Pupil::Lesson() != 0; });
        const size_t waiting = Waiting();
        while (Pupil::Lesson() != 0) {
            game.Run(Pupil::ThinkingTime);
            Pupil(game).FollowHand();
        }
        game.Run(1);
        EXPECT_EQ(Waiting(), waiting - 1) << "the lesson ends with a tap on the bubble";
        // The bubble's button must lie within the window once the lesson is over, or the player
        // couldn't tap it.
        const Vec2 screen = game.GetProgram().GetWindow().Size();
        EXPECT_TRUE(Box(0, 0, screen.x, screen.y).Contains(game->ScreenPointOf(Menu() + "/m_buttonBubble")));
    }

    // Orders of the main board pay them. After one of these come as many items as a few days bring.
    void EarnPlayItems(int count)
    {
        game.Click(Menu() + "/m_buttonBack");
        game.RunUntil(&MapState::IsMapRunning);
        game.Run(1);
        game.Click("UIHud/m_buttonMerge");
        game.RunUntil([] { return MergeLogic::Instance->IsPlaying() && !MergeLogic::Instance->IsPlayingAnim(); });
        CloseOffers();
        // A reference, so the loop below sees the list as it changes with each order served.
        const std::vector<TaskItemPtr>& orders = MergeTaskManager::Instance->GetCurrentTasks();
        const auto itemsOf = [](const TaskItemPtr& order) {
            const std::optional<MergeReward> items = LittleGameManager::Instance->GetOrderItems(*order);
            return items ? items->count : 0;
        };
        // Orders without play items are served until one with them turns up, five at most. After
        // the loop such an order surely exists, so find_if can be dereferenced.
        for (int cheap = 0; std::ranges::none_of(orders, itemsOf); ++cheap) {
            ASSERT_LT(cheap, 5);
            // Passed as a copy, because serving may take the order out of the list, and a
            // reference to its first element would then no longer mean this order.
            Serve(TaskItemPtr(orders.front()));
        }
        const TaskItemPtr paying = *std::ranges::find_if(orders, itemsOf);
        const size_t waiting = Waiting();
        Serve(paying);
        EXPECT_EQ(Waiting(), waiting + size_t(itemsOf(paying)));

        EnterFromOrders();
        HeartManager::Instance->AddHeart(500, "Test", false);
        MergeReward(MergeReward::RewardType::LittleGameItem, count, Live().Config.m_nItemGroupID * 100).Accept("Test");
    }

    // What a player does next: looks at what has opened, merges, taps a producer, lets items out of the bubble.
    template <class Condition>
    void PlayUntil(const char* what, Condition holds)
    {
        // Every round costs one act, even one that only waits for a locked board. At 0.3 seconds
        // each, 399 acts give about two minutes of play before the test gives up.
        constexpr int Patience = 400;
        int acts = 0;
        while (!holds() && ++acts < Patience) {
            // An open window comes first, since it would take the taps meant for the board.
            if (!Game::Pop().empty())
                Answer();
            else if (!Board().IsTouchLocked())
                Act();
            game.Run(0.3);
        }
        ASSERT_LT(acts, Patience) << what;
    }
    void PlayUntilPrize()
    {
        PlayUntil("a prize", [] {
            return Game::Pop() == "UINewItem" && GameRewardManager::Instance->Flow() == RewardFlow::PlayAnimation;
        });
        Settle();
    }
    void Settle()
    {
        // Asks for four quiet looks in a row, half a second apart. A window or a locked board sets
        // the count back to 0, so a reward that follows another one is waited for too.
        for (int calm = 0; calm < 4; calm = Game::Pop().empty() && !Board().IsTouchLocked() ? calm + 1 : 0) {
            if (!Game::Pop().empty())
                Answer();
            game.Run(0.5);
        }
    }

    // Its second half is free.
    void BuyGift()
    {
        // The gift window is opened anew for each half, because Settle closes whatever is open
        // after the purchase.
        const auto press = [this](const char* button) {
            game.Click(Menu() + "/m_buttonGift");
            game.Run(1);
            game.Click("UI" + KindName() + "Gift/" + button);
        };
        SetPocketMoney();
        const size_t waiting = Waiting();
        press("m_buttonBuy");
        TakePurchase(game);
        Settle();
        EXPECT_TRUE(Live().HasBuyGift());
        press("m_buttonFree");
        Settle();
        EXPECT_TRUE(Live().HasClaimFreeGift());
        // Counted from before the purchase, so the 28 items are those of both halves together.
        EXPECT_GE(Waiting(), waiting + 28);
    }

    // The game is killed, and on Sunday night the player sits at the main board when the week ends.
    void FinishWeek()
    {
        // Names and progress are read now, since Live() and the menu belong to another game by the
        // end.
        const std::string old = Live().Name, window = "UI" + KindName() + "Settlement";
        const float progress = Live().GetProgress();
        // The time away is what is left of the week less 20 seconds: with an end at midnight, the
        // game starts again at 23:59:40. The Run(20) below then carries it over the end with the
        // main board open.
        game.Kill(DateTime{Live().gameArchive().endTicks} - GameApp::ProtectLocalTime() - TimeSpan::Seconds(20));
        game.OpenBoard();
        EXPECT_EQ(Live().GetProgress(), progress);
        EXPECT_TRUE(Live().HasBuyGift());
        game.Run(20);
        game.CloseOthers(window);
        game.Picture("Little_" + old + "_End");
        game.Click(window + "/m_buttonOk");
        game.RunUntil([&] { return LittleGameManager::Instance->IsActive() && Live().Name != old; });
        // The new game's bubble holds just its starting items, so nothing was carried over from
        // the old one.
        EXPECT_EQ(Waiting(), Live().Config.m_listItemsBeginGive.size());
        EXPECT_TRUE(MergeLogic::Instance->IsPlaying());
    }

private:
    // Static, because the constructor passes it to the base class before any ordinary member
    // exists.
    static inline const DateTime Friday = DateTime::Of(2026, 6, 5, 10);

    static std::string KindName()
    {
        const std::string menu = Menu(); // "UIBallMenu"
        // Drops "UI" in front and "Menu" behind, six letters together: "UIBallMenu" has 10, so 4
        // are taken from position 2, which gives "Ball".
        return menu.substr(2, menu.size() - 6);
    }

    // What the order wants is put on the main board, and its button is tapped.
    void Serve(const TaskItemPtr& order)
    {
        GiveWantedAndServe(game, order);
        game.Run(3);
        CloseOffers();
    }

    // A new item is dismissed by a tap on its board, any other window by the back key.
    void Answer()
    {
        if (Game::Pop() == "UINewItem")
            game.Click("UINewItem/Board");
        else
            Windows().CurrentPop()->TriggerBackKey();
    }

    // Does one thing per call, in a fixed order: a merge if there is a pair, else a prize or
    // producer, else the bubble. Merging first frees cells before new items come in.
    void Act()
    {
        Position from, to;
        if (Board().GetAutoItems(from, to))
            return game.Drag(from, to);
        for (const Position cell : BoardCells) {
            const auto* item = Board().GetFreeItem(cell);
            const bool isPrize = item && MergeDataManager::Instance->GetCollectConfig(item->groupId, item->mergeLevel);
            if (item && (isPrize || Board().CanProduce(cell))) {
                game.Tap(cell);
                // The first tap may only select the cell. If it is selected afterwards, a second
                // tap puts the item to use.
                if (Board().IsSelectPos(cell.x, cell.y))
                    game.Tap(cell);
                return;
            }
        }
        // An empty bubble is left alone, since tapping it would only open the UINoStar window.
        if (Waiting() > 0)
            game.Click(Menu() + "/m_buttonBubble");
    }
};

class ChainStory : public KindStory {
protected:
    // The week must bring the kind that the story's LiveAs casts to: 0 for the chain, and below 1
    // for the ball and 3 for the catch.
    ChainStory() : KindStory(0) {}
};
class BallStory : public KindStory {
protected:
    BallStory() : KindStory(1) {}
};
class CatchStory : public KindStory {
protected:
    CatchStory() : KindStory(3) {}
};

TEST_F(ChainStory, TargetsPayWhenTheyAreMade)
{
    LearnTheGame();
    EarnPlayItems(10);
    PlayUntilPrize();
    PlayUntil("the third target", [] { return LiveAs<LittleGameCtrl_MergeChain>().GetCollectIndex() >= 2; });
    Settle();
    game.Picture("Little_Forest_Played");
    BuyGift();
    FinishWeek();
}

TEST_F(BallStory, AGoalBringsBackWhatWasSweptAway)
{
    LearnTheGame();
    EarnPlayItems(16);
    // Goal step 1 means that a ball is in play, and the return to 0 further down means that the
    // goal has fallen.
    PlayUntil("a ball", [] { return LiveAs<LittleGameCtrl_Ball>().GetGoalStep() == 1; });
    game.Run(3);
    game.Picture("Little_Football_Ball");
    // Taken while the ball is in play, and used twice: the shut bubble must not change it, and
    // after the goal a tap must bring it down.
    const size_t swept = Waiting();
    EXPECT_GT(swept, 0u);
    game.Click("UIBallMenu/m_buttonBubble");
    EXPECT_EQ(Waiting(), swept) << "the bubble is shut while a ball is in play";

    PlayUntil("a goal", [] { return LiveAs<LittleGameCtrl_Ball>().GetGoalStep() == 0; });
    game.Run(0.4);
    game.Picture("Little_Football_Goal");
    PlayUntilPrize();
    game.Click("UIBallMenu/m_buttonBubble");
    game.Run(1);
    EXPECT_LT(Waiting(), swept);
    game.Picture("Little_Football_Played");
    BuyGift();
    FinishWeek();
}

TEST_F(CatchStory, CatchesBringStarsAndLevels)
{
    LearnTheGame();
    EarnPlayItems(20);
    // The condition is checked before the window would be answered, so the catch is still open for
    // the picture.
    PlayUntil("a catch", [] { return Game::Pop() == "UICollectItemGenerate"; });
    game.Run(1);
    game.Picture("Little_Fishing_Catch");
    PlayUntil("a level", [] { return LiveAs<LittleGameCtrl_CollectItem>().Levels().GetLevel() > 0; });
    PlayUntilPrize();
    game.Picture("Little_Fishing_Played");
    BuyGift();
    FinishWeek();
}

} // namespace
} // namespace fernhill::tests
