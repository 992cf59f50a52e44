#pragma once

#include "engine/base/calls/Signal.h"
#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"
#include "game/core/items/MergeTask.h"

#include <optional>

namespace fernhill {

// What the orders tell their panel, and where features and the town join them.
struct OrderHub : Hub, Single<OrderHub> {
    OrderHub() : Hub("OrderHub") {}

    // --- For the orders panel. They are also raised while the saved orders are loaded.
    Signal<const TaskItemPtr&> OnTaskAdd, OnTaskRemove;
    Signal<> OnNewTask;                                              // a cover or chain order was added: RefreshNewTask
    Signal<> OnSideTaskChange;                                       // the side order came or went
    Hook<void(int taskId)> ReleasePortrait{this, "ReleasePortrait"}; // at every end of an order, before OnTaskRemove

    // --- Features
    Hook<bool()> IsPetActive{this, "IsPetActive"}; // orders also pay tile coins
    // What the order also pays to the little game that is live.
    Hook<std::optional<MergeReward>(const MergeTask::TaskItem&)> GetPlayItems{this, "GetPlayItems"};
    Signal<const TaskItemPtr&> OnTaskServed; // it is paid; what the panel shows of its rewards may still be under way
    Hook<void(int taskId)> FinishBuildingTask{this, "FinishBuildingTask"}; // a building has got what it needed
};

} // namespace fernhill
