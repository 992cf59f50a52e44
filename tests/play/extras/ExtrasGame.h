#pragma once

#include "framework/time/FlowManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board_ui/bar/UIMergeBottom.h"
#include "game/board_ui/orders/UITaskItem.h"
#include "game/events/balloon/HotAirBalloonManager.h"
#include "game/events/ladder/InfiniteRewardManager.h"
#include "game/events/order_bonus/TaskDailyRewardManager.h"
#include "play/shop/ShopGame.h"
#include "support/Orders.h"

namespace fernhill::tests {

// A player who meets the happy hour, the balloon and the ladder. The game starts on a Monday at ten.
class ExtrasGame : public ShopGame {
public:
    using RewardType = MergeReward::RewardType;
    static constexpr int Loaf = 103, Baguette = 104, Tulip = 404, Hammer = 703;

    using ShopGame::ShopGame;

    static TaskDailyRewardManager& Bonus() { return *TaskDailyRewardManager::Instance; }
    static HotAirBalloonManager& Balloon() { return *HotAirBalloonManager::Instance; }
    static InfiniteRewardManager& Ladder() { return *InfiniteRewardManager::Instance; }
    static MergeLogic& Board() { return *MergeLogic::Instance; }
    static UIMergeTop& Panel() { return *UIMergeTop::Existing(); }

    // The happy hour is announced over the board.
    void AwaitHappyHour()
    {
        CloseOthers();
        OpenBoard();
        CloseOthers("UITaskDailyReward");
        ASSERT_EQ(Pop(), "UITaskDailyReward");
        HotAirBalloonManager::PerDayLogic(); // balloons that came meanwhile don't count
    }

    // In the longest frames that the clocks allow.
    void Skip(double seconds)
    {
        for (int frame = 0; frame < seconds * 3; ++frame)
            GetProgram().Step(1. / 3);
    }

    // Until it has risen to the middle of the screen. An invitation that has waited may come first.
    void AwaitBalloon()
    {
        for (int second = 0; second < 600 && !Balloon().IsPlaying(); ++second) {
            if (!Pop().empty())
                CloseOthers();
            Skip(1);
        }
        Skip(14);
    }

    static Node& PartOfBalloon(std::string_view name)
    {
        return *NamesChildren::Find(name, Windows().Get<UIMergeBottom>()->transform->FindPath("BalloonPrefab"));
    }

    void OpenBalloon()
    {
        (*this)->TapAt(PartOfBalloon("a_balloon_7"));
        WaitUntilClickable(*this, "UIHotAirBalloon");
    }

    // Of the ladder's boards, after a pack was taken.
    void FinishSlide()
    {
        CollectRewards();
        RunUntil([] { return !GameApp::Instance->GlobalFlowManager().IsRunning(); });
        Run(UIWindowManager::FastClickSpace);
    }

    void TakeFreePack()
    {
        Touch("Reward0/GetButton");
        FinishSlide();
    }

    static void RemoveOrders()
    {
        for (const TaskItemPtr& order : std::vector(MergeTaskManager::Instance->GetCurrentTasks()))
            MergeTaskManager::Instance->RemoveCurrentTasks(order);
    }

    static TaskItemPtr AddOrder(int id, const std::vector<int>& wants, MergeTask::TaskType type = {})
    {
        const auto order = std::make_shared<MergeTask::TaskItem>(
            MergeTask::TaskItem{.id = id, .rewards = {{RewardType::Star, 6}}, .type = type});
        for (const int mergeId : wants)
            order->collects.push_back({mergeId, 1});
        MergeTaskManager::Instance->AddCurrentTask(order);
        return order;
    }

    // One that no table has written.
    static TaskItemPtr AutomaticOrder()
    {
        const auto& orders = MergeTaskManager::Instance->GetCurrentTasks();
        const auto found = std::ranges::find(orders, MergeTask::TaskType::Auto, &MergeTask::TaskItem::type);
        if (found == orders.end())
            throw GameError("There is no automatic order");
        return *found;
    }
    static void ExpectNoFlow()
    {
        EXPECT_FALSE(GameApp::Instance->GlobalFlowManager().IsRunning());
        EXPECT_FALSE(GameRewardManager::Instance->HasReward());
    }
};

} // namespace fernhill::tests
