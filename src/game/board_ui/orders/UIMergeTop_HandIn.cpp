/*
 * Plays the show for items that are handed in to an order or to the car. PlayCollect is called for
 * one item at a time; the last item of an order starts a flow, in which the flight is followed by
 * the rewards and then by a refresh of the buttons. The cell's awaitsItems ties this to the
 * removal of orders: while it is set, the cell stays in the row, and the landing clears it and
 * runs the removal again.
 */
#include "game/board_ui/orders/UIMergeTop.h"

#include "engine/base/values/Lists.h"
#include "framework/time/FlowManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board_ui/ItemFlight.h"
#include "game/board_ui/bar/UIMergeBottom.h"
#include "game/board_ui/orders/UITaskItem.h"
#include "game/core/device/DeviceServices.h"

namespace fernhill {

namespace {

FlowManager& Flows()
{
    return GameApp::Instance->GlobalFlowManager();
}

} // namespace

bool UIMergeTop::OnClickCollect(const std::vector<TaskItemPtr>& orders)
{
    // Goes by the row, not by the given list: of several orders that could be served, the one that
    // stands first is taken.
    const auto first =
        std::ranges::find_if(taskItems, [&](const Cell& cell) { return Contains(orders, cell->TaskItem()); });
    if (first == taskItems.end())
        return false;
    Cell(*first)->OnClickCollect(); // a copy: the list changes
    return true;
}

void UIMergeTop::PlayCollect(int collectIndex, const TaskItemPtr& order, Position collectPos, bool fromBag, bool isLast)
{
    const int mergeId = order->collects.at(size_t(collectIndex)).mergeId;
    const Vec3 from =
        fromBag ? Windows().Get<UIMergeBottom>()->GetBagPosition() : MergeLogic::Instance->GetGridPos(collectPos);
    // A Sub order without a cell in the row belongs to the car, so its items fly there.
    const Vec3 to = order->type == MergeTask::TaskType::Sub && !GetTaskItem(order)
                        ? BoardScreenHub::Instance->GetCarCollectPos(collectIndex)
                        : GetCollectPosition(order, collectIndex);
    // Earlier items just fly. They neither hold the cell nor start rewards.
    if (!isLast)
        return FlyItem(mergeId, from, to, {});

    const Cell cell = GetTaskItem(order);
    // Set before the flight begins, because the order can be removed while the item is still in
    // the air. OnTaskRemoveRefreshTask then queues the cell again instead of letting it vanish.
    if (cell)
        cell->awaitsItems = true;
    const auto flyLastItem = [=, this](Completion next) {
        FlyItem(mergeId, from, to, {this, [=, this, next = std::move(next)]() mutable {
                                        if (cell)
                                            cell->awaitsItems = false;
                                        // Looks the cell up among the shown ones, so it must run
                                        // before the removal below. That in turn needs awaitsItems
                                        // to be cleared already, or the cell would be put back in
                                        // the queue with no flight left to call for it.
                                        OnCollectFlyEnd(order);
                                        OnTaskRemoveRefreshTask();
                                        next();
                                    }});
    };
    // The steps charged between Begin and End belong to this flow. Each gets a completion, with
    // which it hands over to the next.
    Flows().Begin("CollectFly", FlowManager::ContextPriority::High);
    Flows().Charge("FlyCollectItem").Then({this, flyLastItem});
    ChargeRewardSteps(order);
    Flows().End();
}

void UIMergeTop::PlayCarCollect(int slot, int mergeId, Position from, Completion onComplete)
{
    // The car has no cell in the row, so neither awaitsItems nor the flow is needed here.
    FlyItem(mergeId, MergeLogic::Instance->GetGridPos(from), BoardScreenHub::Instance->GetCarCollectPos(slot),
            {this, [done = std::move(onComplete)]() mutable {
                 GameVibrationManager::Haptic();
                 done();
             }});
}

void UIMergeTop::OnCollectFlyEnd(const TaskItemPtr& taskItem)
{
    GameVibrationManager::Haptic();
    if (const Cell cell = GetTaskItem(taskItem))
        cell->OnCollectFlyEnd();
}

// Adds the steps after the last item's flight to the flow that is being described.
void UIMergeTop::ChargeRewardSteps(const TaskItemPtr& order)
{
    const Cell cell = GetTaskItem(order);
    // Without a cell, as for the car's order, the flow consists of the flight alone.
    if (!cell)
        return;
    cell->PlayLittleGameItem();
    // Orders of this type pay neither star nor diamond here; for them the buttons follow directly.
    if (order->type != MergeTask::TaskType::UnLockBuildingNeed) {
        cell->KeepForRewards();
        Flows().Charge("FlyStar").Then({this, [cell](Completion next) { cell->PlayTaskReward(std::move(next)); }});
        // Decided while the flow is described, not when its turn comes.
        if (BoardScreenHub::Instance->IsPiggyBankActive())
            Flows().Charge("FlyDiamond").Then({this, [](Completion next) {
                                                   BoardScreenHub::Instance->FillPiggyBank(std::move(next));
                                               }});
    }
    // Comes last, so that the buttons are refreshed after the reward steps.
    Flows().Charge("ShowBtn").Then({this, [this](Completion) { RefreshActiveButtons(); }});
}

// For developers: pays the order although its items are missing.
void UIMergeTop::FinishWithoutItems(const TaskItemPtr& order)
{
    // Takes the place of the landing in PlayCollect. The reward steps are charged before the order
    // is ended, since ChargeRewardSteps needs its cell to be in the row still.
    OnCollectFlyEnd(order);
    Flows().Begin("CollectFly", FlowManager::ContextPriority::High);
    ChargeRewardSteps(order);
    Flows().End();
    MergeLogic::Instance->SendTaskRewards(*order);
    MergeLogic::Instance->ForceFinishTask(order);
    MergeLogic::Instance->OnItemCountChange();
}

} // namespace fernhill
