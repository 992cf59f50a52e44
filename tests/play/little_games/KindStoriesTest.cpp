#include "LittleGamePlay.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/little_games/kinds/LittleGameCtrl_Ball.h"
#include "game/little_games/kinds/LittleGameCtrl_CollectItem.h"
#include "game/little_games/kinds/LittleGameCtrl_MergeChain.h"
#include "game/shop/visits/RateUsManager.h"
#include "support/Customer.h"

namespace fernhill::tests {
namespace {

// One game of each kind from its start window to the next game, by a finger.
class KindStory : public LittleGamePlay {
protected:
    explicit KindStory(int week) : LittleGamePlay(week)
    {
        RateUsManager::Instance->SetRatedUser(1); // no prompt gets in the way
    }

    template <class Kind>
    static Kind& LiveAs()
    {
        return dynamic_cast<Kind&>(Live());
    }
    static size_t Waiting() { return Live().AreaArchive.m_queuePlayItems.size(); }

    void GivePlayItems(int count)
    {
        HeartManager::Instance->AddHeart(500, "Test", false);
        MergeReward(MergeReward::RewardType::LittleGameItem, count, Live().Config.m_nItemGroupID * 100).Accept("Test");
    }

    // What a player does next: looks at what has opened, merges, taps a producer, lets items out of the bubble.
    void Act()
    {
        if (const std::string popUp = PopUp(); !popUp.empty())
            Answer(popUp);
        else if (!Board().IsTouchLocked())
            Play();
        game.Run(0.5);
    }
    template <class Condition>
    void ActUntil(const char* what, Condition holds)
    {
        constexpr int Patience = 1500;
        int acts = 0;
        while (!holds() && ++acts < Patience)
            Act();
        ASSERT_LT(acts, Patience) << what;
    }
    void Settle()
    {
        for (int calm = 0; calm < 4; calm = PopUp().empty() && !Board().IsTouchLocked() ? calm + 1 : 0) {
            if (!PopUp().empty())
                Answer(PopUp());
            game.Run(0.5);
        }
    }

    // The next day's first hour; the game opens by its own window.
    void EnterNextDay()
    {
        game.Restart(TimeSpan::Days(1));
        game.RunToMap();
        const std::string start = "UI" + KindName() + "Start";
        for (game.Run(0.6); PopUp() != start; game.Run(0.6)) {
            if (!PopUp().empty())
                Windows().CurrentPop()->TriggerBackKey();
        }
        game.Click(start + "/m_buttonOk");
        game.RunUntil([] { return LittleMergeLogic::Instance && Board().IsPlaying(); });
        game.Run(1);
    }

    // The week ends while the game is closed. The settlement opens by itself, and the next game begins.
    void FinishWeek()
    {
        const std::string old = Live().Name, window = "UI" + KindName() + "Settlement";
        game.Restart(TimeSpan::Days(7));
        game.RunToMap();
        for (game.Run(0.6); PopUp() != window; game.Run(0.6)) {
            if (!PopUp().empty())
                Windows().CurrentPop()->TriggerBackKey();
        }
        game.Picture("Little_" + old + "_End");
        game.Click(window + "/m_buttonOk");
        game.Run(1);
        ASSERT_TRUE(LittleGameManager::Instance->IsActive());
        EXPECT_NE(Live().Name, old);
        EXPECT_EQ(Waiting(), Live().Config.m_listItemsBeginGive.size());
    }

private:
    static std::string KindName()
    {
        switch (Live().Theme().GetKind()) {
        case LittleGameTheme::Kind::Ball: return "Ball";
        case LittleGameTheme::Kind::CollectItem: return "CollectItem";
        case LittleGameTheme::Kind::MergeChain: return "MergeChain";
        }
        return {};
    }

    void Answer(const std::string& popUp)
    {
        if (popUp == "UINewItem")
            game.Click("UINewItem/Board");
        else
            Windows().CurrentPop()->TriggerBackKey();
    }

    void Play()
    {
        Position from, to;
        if (Board().GetAutoItems(from, to))
            return game.Drag(from, to);
        for (const Position cell : BoardCells) {
            const auto* item = Board().GetFreeItem(cell);
            const bool isPrize = item && MergeDataManager::Instance->GetCollectConfig(item->groupId, item->mergeLevel);
            if (item && (isPrize || Board().CanProduce(cell))) {
                game.Tap(cell);
                if (Board().IsSelectPos(cell.x, cell.y))
                    game.Tap(cell);
                return;
            }
        }
        if (Waiting() > 0)
            game.Click("UI" + KindName() + "Menu/m_buttonBubble");
    }
};

class ChainStory : public KindStory {
protected:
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

TEST_F(ChainStory, FromTheStartWindowToTheNextGame)
{
    EnterNextDay();
    GivePlayItems(40);
    ActUntil("the fourth target", [&] { return LiveAs<LittleGameCtrl_MergeChain>().GetCollectIndex() >= 3; });
    Settle();
    game.Picture("Little_Forest_Played");

    const int index = LiveAs<LittleGameCtrl_MergeChain>().GetCollectIndex();
    game.Kill();
    game.RunToMap();
    EXPECT_EQ(LiveAs<LittleGameCtrl_MergeChain>().GetCollectIndex(), index);

    // The gift is for sale on Fridays, and its second half comes free.
    EnterNextDay();
    EnterNextDay();
    const size_t waiting = Waiting();
    game.Click("UIMergeChainMenu/m_buttonGift");
    game.Run(1);
    game.Click("UIMergeChainGift/m_buttonBuy");
    TakePurchase(game);
    Settle();
    EXPECT_TRUE(Live().HasBuyGift());
    game.Click("UIMergeChainMenu/m_buttonGift");
    game.Run(1);
    game.Click("UIMergeChainGift/m_buttonFree");
    game.Run(1);
    Settle();
    EXPECT_TRUE(Live().HasClaimFreeGift());
    EXPECT_GT(Waiting(), waiting);
    FinishWeek();
}

TEST_F(BallStory, AGoalBringsBackWhatWasSweptAway)
{
    EnterNextDay();
    GivePlayItems(30);
    ActUntil("a ball", [] { return LiveAs<LittleGameCtrl_Ball>().GetGoalStep() == 1; });
    game.Run(3);
    game.Picture("Little_Football_Ball");
    const size_t swept = Waiting();
    EXPECT_GT(swept, 0u);
    game.Click("UIBallMenu/m_buttonBubble");
    EXPECT_EQ(Waiting(), swept) << "the bubble is shut while a ball is in play";

    ActUntil("a goal", [] { return LiveAs<LittleGameCtrl_Ball>().GetGoalStep() == 0; });
    game.Run(0.8);
    game.Picture("Little_Football_Goal");
    Settle();
    EXPECT_GT(LiveAs<LittleGameCtrl_Ball>().Levels().GetRewardProgress(), 0);
    game.Click("UIBallMenu/m_buttonBubble");
    game.Run(1);
    EXPECT_LT(Waiting(), swept);
    game.Picture("Little_Football_Played");
    FinishWeek();
}

TEST_F(CatchStory, CatchesBringStarsAndLevels)
{
    EnterNextDay();
    GivePlayItems(60);
    const auto& game_ = LiveAs<LittleGameCtrl_CollectItem>();
    ActUntil("a catch", [] { return PopUp() == "UICollectItemGenerate"; });
    game.Run(1);
    game.Picture("Little_Fishing_Catch");
    ActUntil("two levels", [&] { return game_.Levels().GetLevel() >= 2; });
    Settle();
    game.Picture("Little_Fishing_Played");
    FinishWeek();
}

} // namespace
} // namespace fernhill::tests
