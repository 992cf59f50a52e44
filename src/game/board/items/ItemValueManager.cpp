/*
 * Works out item values from three tables that are read once at construction. A group has a value
 * for level 0 that doubles with each level; the current one is picked by how far the player has
 * got in the row's root group, and transaction values are scaled by the ratio of current to base.
 * While NewValueConfig is off, difficulty lookups find no row and start from 1. Current values are
 * computed at each call, because they follow the progress that MergeLogic reports.
 */
#include "game/board/items/ItemValueManager.h"

#include "game/board/items/RequiredTable.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/tables/ModuleSwitch.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "ItemValueManager";

ItemValueManager::Tables LoadTables()
{
    // With the switch off the tables are not asked for, so a missing one does not stop the
    // construction.
    if (!ItemValueManager::UseNewConfig())
        return {};
    return {RequiredRows<GenData::DifficultyConfig>(), RequiredRows<GenData::TransactionConfig>(),
            RequiredRows<GenData::CoverTaskConfig>()};
}

int ValueAt(int level, float valueOfLevel0)
{
    // ldexp multiplies by 2 ^ level. A start of 1.5 at level 3 gives 12; 1.3 at level 2 gives 5.2,
    // which is rounded up to 6.
    return int(std::ceil(std::ldexp(valueOfLevel0, level)));
}

float CurrentValue(const ItemValueManager::DifficultyValue& row)
{
    const size_t obtained = size_t(MergeLogic::Instance->GetMaxInfoLevel(row.rootGroup));
    // Levels past the end of the row use its last value: an obtained level of 12 reads values[9].
    return row.values[std::min(obtained, row.values.size() - 1)];
}

} // namespace

ItemValueManager::ItemValueManager() : ItemValueManager(LoadTables()) {}

ItemValueManager::ItemValueManager(const Tables& tables) : Single("重复的单例：ItemValueManager")
{
    for (const GenData::DifficultyConfig& row : tables.difficulties) {
        m_difficultyValues[row.groupId] = {row.rootGroup,
                                           row.baseValue,
                                           row.starRate,
                                           {row.value0, row.value1, row.value2, row.value3, row.value4, row.value5,
                                            row.value6, row.value7, row.value8, row.value9}};
    }
    // If an item is listed twice, the later row replaces the earlier one.
    for (const auto& [itemId, value] : tables.transactions)
        m_transactionValues[itemId] = value;
    for (const auto& [itemId, count] : tables.coverTasks) {
        if (!m_coverTaskConfigs.Add(itemId, count))
            Log::Error(Tag, "配置了重复的兜底任务，元素Id:" + ToText(itemId));
    }
}

bool ItemValueManager::UseNewConfig()
{
    return ModuleSwitch::Instance->NewValueConfig.IsActive();
}

const ItemValueManager::DifficultyValue* ItemValueManager::FindDifficulty(int groupId, int level) const
{
    // Null has two causes: the old model, which is normal and silent, and a group that is missing
    // from the table, which is logged. The callers treat both alike and go on with 1.
    if (!UseNewConfig())
        return nullptr;
    const auto found = m_difficultyValues.find(groupId);
    if (found != m_difficultyValues.end())
        return &found->second;
    Log::Error(Tag, "难度系数配置中未找到该元素，id：" + ToText(groupId * 100 + level));
    return nullptr;
}

int ItemValueManager::GetDifficultyValue(int groupId, int level) const
{
    const DifficultyValue* row = FindDifficulty(groupId, level);
    return ValueAt(level, row ? CurrentValue(*row) : 1);
}

float ItemValueManager::GetDifficultyRatio(int groupId, int level) const
{
    const DifficultyValue* row = FindDifficulty(groupId, level);
    return row ? CurrentValue(*row) / row->baseValue : 1;
}

int ItemValueManager::GetBaseDifficultyValue(int groupId, int level) const
{
    const DifficultyValue* row = FindDifficulty(groupId, level);
    return ValueAt(level, row ? row->baseValue : 1);
}

int ItemValueManager::GetTransactionValue(int itemId) const
{
    if (!UseNewConfig())
        return 1;
    // The table value times the player's ratio, rounded up: 10 at a ratio of 1.25 is 12.5 and
    // gives 13. An item without a row is logged and gets its difficulty value instead.
    if (const auto found = m_transactionValues.find(itemId); found != m_transactionValues.end())
        return int(std::ceil(found->second * GetDifficultyRatio(itemId)));
    Log::Error(Tag, "交易价值配置中未找到该元素，id：" + ToText(itemId));
    return GetDifficultyValue(itemId);
}

float ItemValueManager::GetStartRatio(int mergeId) const
{
    // Reads the map directly, so an unknown group gives 1 without the error that FindDifficulty
    // would log.
    const auto found = m_difficultyValues.find(mergeId / 100);
    return found != m_difficultyValues.end() ? found->second.starRate : 1;
}

int ItemValueManager::GetTaskStarValue(const std::vector<MergeTask::CollectItem>& collectItems) const
{
    constexpr float ValuePerStar = 30;
    int stars = 0;
    // Each kind of item is rounded up by itself, before the sum. Two items worth 40 at a star rate
    // of 1 make 80 / 30 and give 3 stars.
    for (const auto& [mergeId, count] : collectItems)
        stars +=
            int(std::ceil(float(GetBaseDifficultyValue(mergeId) * count) / (GetStartRatio(mergeId) * ValuePerStar)));
    return stars;
}

bool ItemValueManager::NeedCreateCoverTask(int itemId) const
{
    const int* count = m_coverTaskConfigs.Find(itemId);
    // The pointer test comes first, as it protects the later *count. An item qualifies when at
    // least the configured number is there and no order wants it already.
    return count && UseNewConfig() && MergeLogic::Instance->GetAreaItemCount(itemId) >= *count &&
           !MergeTaskManager::Instance->IsWanted(itemId);
}

int ItemValueManager::GetCoverTaskCollectCount(int itemId) const
{
    const int* count = m_coverTaskConfigs.Find(itemId);
    return count ? *count : 1;
}

} // namespace fernhill
