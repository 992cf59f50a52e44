#pragma once

#include "framework/wiring/Instance.h"
#include "game/core/items/MergeTask.h"
#include "game/core/tables/GenData.h"

#include <array>

namespace fernhill {

// What items are worth: by the value tables when the switch NewValueConfig is on, else 2 ^ level.
class ItemValueManager final : public Single<ItemValueManager> {
public:
    struct DifficultyValue {
        int rootGroup = 0;              // its highest obtained level selects one of the values
        float baseValue = 0;            // of level 0
        float starRate = 0;             // value for each star
        std::array<float, 10> values{}; // of level 0
    };
    struct Tables {
        std::vector<GenData::DifficultyConfig> difficulties;
        std::vector<GenData::TransactionConfig> transactions;
        std::vector<GenData::CoverTaskConfig> coverTasks;
    };

    ItemValueManager(); // with the game's tables; throws when one is missing
    explicit ItemValueManager(const Tables& tables);

    static bool UseNewConfig();

    // With the player's best producer.
    int GetDifficultyValue(int groupId, int level) const;
    int GetDifficultyValue(int itemId) const { return GetDifficultyValue(itemId / 100, itemId % 100); }
    float GetDifficultyRatio(int groupId, int level) const; // to the base value
    float GetDifficultyRatio(int itemId) const { return GetDifficultyRatio(itemId / 100, itemId % 100); }

    // The same for every player.
    int GetBaseDifficultyValue(int groupId, int level) const;
    int GetBaseDifficultyValue(int itemId) const { return GetBaseDifficultyValue(itemId / 100, itemId % 100); }

    int GetTransactionValue(int itemId) const; // what prices in diamonds start from
    int GetTransactionValue(int groupId, int level) const { return GetTransactionValue(groupId * 100 + level); }
    float GetStartRatio(int mergeId) const; // the star rate; 1 for an unknown group

    // --- Cover orders take surplus items off the board
    bool NeedCreateCoverTask(int itemId) const;
    int GetCoverTaskCollectCount(int itemId) const;
    const OrderedMap<int, int>& GetCoverTaskConfigs() const { return m_coverTaskConfigs; }

    // --- Nobody uses this yet: for orders that pay by the value of what they want, whatever producer the player has.
    int GetTaskStarValue(const std::vector<MergeTask::CollectItem>& collectItems) const;

private:
    const DifficultyValue* FindDifficulty(int groupId, int level) const; // null under the old model

    std::unordered_map<int, DifficultyValue> m_difficultyValues; // by group
    std::unordered_map<int, float> m_transactionValues;
    OrderedMap<int, int> m_coverTaskConfigs;
};

} // namespace fernhill
