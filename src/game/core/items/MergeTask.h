#pragma once

#include "game/core/items/MergeReward.h"

namespace fernhill {

// The table of the orders above the board: hand in items, receive rewards.
struct MergeTask {
    // Who issued an order.
    enum class TaskType {
        None,
        Main,
        Sub,
        Infinite,
        SpContainer,
        MapMission,
        Auto,
        Cover,
        Chain,
        MaterialCar,
        UnLockBuildingNeed,
    };
    friend ENUM_NAMES(TaskType, None, Main, Sub, Infinite, SpContainer, MapMission, Auto, Cover, Chain, MaterialCar,
                      UnLockBuildingNeed)

    struct CollectItem {
        int mergeId = 0;
        int count = 0;

        bool operator==(const CollectItem&) const = default;

        DESCRIBED(CollectItem, void, mergeId, count)
    };

    struct TaskItem {
        int id = 0;
        int level = 0; // player level needed to hand it in; 999999 and above: never
        std::vector<MergeReward> rewards;
        std::vector<CollectItem> collects;
        TaskType type = TaskType::None;
        std::vector<MergeReward> m_rewardLittleItem; // of a little game that runs
        std::string m_sIcon;                         // of the building that needs something

        // A copy for a new order, without the icon.
        TaskItem Clone() const
        {
            TaskItem clone = *this;
            clone.m_sIcon.clear();
            return clone;
        }

        void SetLittleItem(MergeReward reward) { m_rewardLittleItem = {std::move(reward)}; }

        DESCRIBED(TaskItem, void, id, level, rewards, collects, type, m_rewardLittleItem, m_sIcon)
    };

    struct TaskGroup {
        int groupId = 0;
        std::vector<int> preGroups; // have to be finished first
        std::vector<int> tasks;     // ids of orders

        DESCRIBED(TaskGroup, void, groupId, preGroups, tasks)
    };

    struct TaskChapter {
        int chapterId = 0;
        std::vector<TaskGroup> groups;

        DESCRIBED(TaskChapter, void, chapterId, groups)
    };

    // How far the player is in the main story's orders; saved.
    struct UserTaskData {
        int chapterId = 0;
        std::vector<TaskGroup> groups; // running, with the orders that are left
        std::vector<int> finishGroups;

        DESCRIBED(UserTaskData, void, chapterId, groups, finishGroups)
    };

    std::vector<TaskItem> taskItems;
    std::vector<TaskChapter> taskChapters; // of the main story, in order
    std::vector<TaskChapter> infiniteTaskGroupsNew, eliteTaskGroups, spContainerTaskGroups;
};
RECORD(MergeTask, taskItems, taskChapters, infiniteTaskGroupsNew, eliteTaskGroups, spContainerTaskGroups)

// An active order: shared by its issuer, the board and the panel, and compared by identity.
using TaskItemPtr = std::shared_ptr<MergeTask::TaskItem>;

} // namespace fernhill
