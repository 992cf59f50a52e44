/*
 * Computes the stage file for a level from the level alone, so no progress through the loop is
 * stored. Init groups the stage ids by pool and lists the pool of each slot; GetLoopStage then
 * only reads these two tables.
 */
#include "game/tile_match/stages/LoopStageManager.h"

#include "bundles/GameBundleManager.h"
#include "framework/data/GameSerialization.h"
#include "game/core/tables/TileMatchTables.h"
#include "game/tile_match/stages/TileRandom.h"

namespace fernhill {

namespace {

// The rows of the table that is named like their record; empty when it is missing or blank.
template <class Row>
std::vector<Row> ReadRows()
{
    const Asset<TextAsset> table = GameBundleManager::GetTextAsset(RecordName<Row>());
    return FromRecordJson<JsonTemplate<Row>>(table ? table->text : "").value_or(JsonTemplate<Row>{}).values;
}

} // namespace

LoopStageManager::LoopStageManager() : Single("重复的单例：LoopStageManager")
{
    Init();
}

void LoopStageManager::Init()
{
    Init(ReadRows<StagePool>(), ReadRows<LoopPool>());
}

void LoopStageManager::Init(const std::vector<StagePool>& stages, const std::vector<LoopPool>& slots)
{
    m_stageMap.clear();
    m_loopList.clear();
    if (stages.empty() || slots.empty())
        return;
    for (const StagePool& stage : stages)
        m_stageMap[stage.group].push_back(stage.id);
    for (const LoopPool& slot : slots)
        m_loopList.push_back(slot.group);
}

int LoopStageManager::GetLoopStage(int level) const
{
    const int step = level - TileMatchConfig::Instance->startLoopLevel;
    // An empty loop must return here, or the modulo below would divide by zero.
    if (step < 0 || m_loopList.empty())
        return level;
    const auto slot = m_loopList.begin() + step % LoopInterval();
    const auto pool = m_stageMap.find(*slot);
    if (pool == m_stageMap.end())
        return level;

    const int laps = step / LoopInterval();
    // Counts the earlier draws from this pool: its slots per lap times the full laps, plus its
    // slots earlier in this lap. With slots {1, 2, 1}, step 5 is the last slot of lap 1: 1 * 2 + 1
    // = 3.
    const int drawn = int(laps * std::ranges::count(m_loopList, *slot) + std::count(m_loopList.begin(), slot, *slot));
    std::vector<int> deck = pool->second;
    const int size = int(deck.size());
    // The round is the seed, so the order can be rebuilt at each call. With two files, draw 3 uses
    // seed 2 and index 1.
    TileRandom(drawn / size + 1).Shuffle(deck);
    return deck[size_t(drawn % size)];
}

} // namespace fernhill
