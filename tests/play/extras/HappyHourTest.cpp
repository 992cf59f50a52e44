/*
 * Follows the happy hour from its announcement over the board to the parcel that is paid with an
 * order, through restarts, a clock set back and midnight. The later tests look at the pools behind
 * it and at the check of their table. A reward index is the pool's number times 100 plus the place
 * in it, so 207 is place 7 of pool 2.
 */
#include "game/core/app/hubs/BoardHub.h"
#include "game/events/order_bonus/OrderBonusCheck.h"
#include "game/events/order_bonus/TaskDailyRewardSettingData.h"
#include "play/extras/ExtrasGame.h"

namespace fernhill::tests {
namespace {

using RewardType = MergeReward::RewardType;

// Whichever reward an order has drawn, it now pays 700 diamonds, so the test can know the sum.
void PayOnlyDiamonds()
{
    for (auto& band : TaskDailyRewardSettingData::Instance->taskRewards)
        std::ranges::fill(band.rewards, MergeReward(RewardType::Diamond, 700));
}

Ref<Node> ParcelOn(const TaskItemPtr& order)
{
    return NamesChildren::Find("TaskDailyReward", ExtrasGame::Panel().GetTaskItem(order)->GetObject());
}

TEST(HappyHour, StartsWhenItsWindowHasGoneAndPaysAnOrdersParcelOnce)
{
    ExtrasGame game(9, Game::WithPictures);
    game.Restart();
    game.Enter();
    ASSERT_NO_FATAL_FAILURE(game.AwaitHappyHour());
    EXPECT_EQ(game.TextOf("m_textTime"), "01:00 h");
    game.Picture("HappyHour");
    game.Press("m_buttonTip");
    game.Picture("HappyHour_Info");
    game.Run(5);
    EXPECT_FALSE(game.Part("m_panelTip")->IsActive());
    // The announcement alone starts nothing; the hour runs from the collect button.
    EXPECT_FALSE(game.Bonus().IsActive());
    game.Press("m_buttonCollect");
    ASSERT_TRUE(game.Bonus().IsActive());

    game.CloseOthers();
    game.CloseBoard();
    const TaskItemPtr plain = game.AddOrder(7001, {game.Baguette});
    game.OpenBoard();
    game.CloseOthers();
    EXPECT_FALSE(ParcelOn(plain)->IsActive());
    // Kept over the restart, to show that the order still has the same reward and draws no new
    // one.
    const int index = game.Bonus().GetRewardIndex(*game.AutomaticOrder());

    game.Restart();
    game.Enter();
    game.CloseOthers();
    game.OpenBoard();
    const TaskItemPtr order = game.AutomaticOrder();
    EXPECT_EQ(game.Bonus().GetTaskReward(order->id), game.Bonus().GetRewardByIndex(index));
    GiveWanted(*order);
    game.CloseOthers();
    game.Run(1);
    game->TapAt(*ParcelOn(order));
    game.Run(0.4);
    game.Picture("HappyHour_Tip");
    const Ref<Node> tip = NamesChildren::Find("DailyRewardTip", game.Panel().transform);
    ASSERT_TRUE(tip->IsActive());
    EXPECT_GE(Canvas::OnScreen(*tip->Find("Content")).x, -0.5f);
    game.PressKey(Key::Back);
    game.Run(0.4);
    EXPECT_FALSE(tip->IsActive());
    // Back closes the tip only and leaves the board open.
    EXPECT_TRUE(game.Panel().Activite());

    PayOnlyDiamonds();
    const int diamonds = game.User().Diamond();
    // Fetched before serving, because the lookup goes through the order's item on the panel.
    const Ref<Node> parcel = ParcelOn(order);
    TapServe(game, order);
    game->TapAt(Canvas::OnScreen(*parcel).Center()); // it stands where the button was: the other half of a double click
    EXPECT_FALSE(tip->IsActive());
    game.Kill();
    game.Enter();
    // Whole hundreds hide the few from a level: 703 gives 7, while a parcel paid twice would give
    // 14.
    EXPECT_EQ((game.User().Diamond() - diamonds) / 100, 7); // a new level may add a few
    EXPECT_EQ(game.Bonus().GetTaskReward(order->id), nullptr);

    game.CloseOthers();
    game.OpenBoard();
    EXPECT_TRUE(ParcelOn(game.AutomaticOrder())->IsActive());
    game.Pass(game.Hours(1));
    EXPECT_FALSE(ParcelOn(game.AutomaticOrder())->IsActive());
    EXPECT_FALSE(game.Bonus().IsWaiting());
}

TEST(HappyHour, DoesNotLastForHoursWhenTheClockIsSetBack)
{
    ExtrasGame game(9);
    game.Bonus().StartCountDown();
    EXPECT_TRUE(game.Bonus().IsActive());
    // The bonus lasts one hour. Three hours back, its end would be up to four hours away, so it
    // has to stop instead.
    game.Restart(game.Hours(-3));
    game.Enter();
    EXPECT_FALSE(game.Bonus().IsActive());
}

TEST(HappyHour, IsAnnouncedOnlyWhenItFitsBeforeMidnight)
{
    ExtrasGame game(9);
    // From ten o'clock this leads to 23:10, when a full hour no longer fits into the day. An hour
    // later it is 00:10 and the bonus may wait.
    game.Restart(game.Hours(13 + 1. / 6));
    game.Enter();
    ASSERT_EQ(GameApp::ProtectLocalTime().Hour(), 23);
    EXPECT_FALSE(game.Bonus().IsWaiting());
    game.Pass(game.Hours(1));
    EXPECT_TRUE(game.Bonus().IsWaiting());

    // Now it is 23:10 again: the bonus is waiting but is not announced until the next day has
    // begun.
    game.Pass(game.Hours(23)); // it has waited all day for the player to come to the board
    game.CloseOthers();
    game.OpenBoard();
    game.CloseOthers("UITaskDailyReward");
    EXPECT_EQ(game.Pop(), "");
    game.Pass(game.Hours(1));
    game.CloseOthers("UITaskDailyReward");
    EXPECT_EQ(game.Pop(), "UITaskDailyReward");
}

TEST(HappyHour, APoolsLastRewardIsKeptForTheCardSeason)
{
    ExtrasGame game(9);
    const auto drawn = [] {
        std::set<int> indices;
        // With 200 draws from so small a pool, a reward that can be drawn is practically certain
        // to turn up.
        for (int i = 0; i < 200; ++i)
            indices.insert(TaskDailyRewardManager::GenRewardIndex(2));
        return indices;
    };
    EXPECT_EQ(drawn(), (std::set{200, 201, 202, 203}));
    // The hook is filled only if nobody has done so yet. With the season on, the last place, 204,
    // can be drawn too.
    if (!BoardHub::Instance->IsCardSeasonActive.IsFilled()) {
        BoardHub::Instance->IsCardSeasonActive.Fill([] { return true; });
        EXPECT_EQ(drawn(), (std::set{200, 201, 202, 203, 204}));
    }

    auto& pool = TaskDailyRewardSettingData::Instance->taskRewards[2].rewards;
    // Places 200 to 207 now exist, so 207 is the last valid index and 208 must give null, not read
    // past the end.
    pool.resize(8);
    game.Bonus().StartCountDown();
    EXPECT_EQ(game.Bonus().GetRewardByIndex(207), &pool[7]);
    EXPECT_EQ(game.Bonus().GetRewardIcon(207), "task_gift_2");
    EXPECT_EQ(game.Bonus().GetRewardByIndex(208), nullptr) << "saved with a longer pool";
}

TEST(HappyHour, TheCheckFindsGapsAndEmptyPools)
{
    TaskDailyRewardSettingData table;
    table.duration = 60;
    // A band that ends at 0 has no upper limit, so these two cover all values from 0 up without a
    // gap.
    table.taskRewards = {{0, 10, {MergeReward()}}, {11, 0, {MergeReward()}}};
    EXPECT_TRUE(CheckOrderBonus(table).empty());
    // Three faults at once: 11 is in no band, nothing follows 20 and the pool is empty.
    table.taskRewards[1] = {12, 20, {}};
    EXPECT_EQ(CheckOrderBonus(table).size(), 3u);
}

} // namespace
} // namespace fernhill::tests
