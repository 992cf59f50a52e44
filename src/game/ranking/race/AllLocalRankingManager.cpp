/*
 * Owns one race for each variant, built in the constructor and kept for the manager's whole life,
 * so references handed out stay good that long. The searches take the first match in the map's key
 * order.
 */
#include "game/ranking/race/AllLocalRankingManager.h"

#include "framework/time/Timer.h"

namespace fernhill {

AllLocalRankingManager::AllLocalRankingManager(std::unique_ptr<RankingScreen> screen)
    : Single("重复的单例：AllLocalRankingManager"), m_screen(std::move(screen))
{
    for (const RankingVariant& variant : RankingVariant::All())
        allLocalRankingManager[variant.type] = std::make_unique<LocalRankingManager>(variant.type, *m_screen);
}

void AllLocalRankingManager::Update()
{
    const double now = Timer::GetGameTimeSinceStartUp();
    if (now < m_time)
        return;
    // Counted from now, so missed seconds aren't made up: due at 10 but reached at 14.3, it ticks
    // once and is next due at 15.3.
    m_time = now + 1;
    for (const auto& [type, race] : allLocalRankingManager)
        race->Update();
}

LocalRankingManager& AllLocalRankingManager::GetLocalRankingManager(EActivityType activityType) const
{
    // Throws for a type that isn't among the variants.
    return *allLocalRankingManager.at(activityType);
}

LocalRankingManager* AllLocalRankingManager::GetActiveRanking() const
{
    for (const auto& [type, race] : allLocalRankingManager) {
        if (race->CanAddScore())
            return race.get();
    }
    return nullptr;
}

RankingScoreFinishTask* AllLocalRankingManager::GetRankingScoreFinishTask() const
{
    const LocalRankingManager* const race = GetActiveRanking();
    // The cast gives null both for another kind of score and for none at all.
    return race ? dynamic_cast<RankingScoreFinishTask*>(race->CurrentRankingScore.get()) : nullptr;
}

void AllLocalRankingManager::SetDevRankIndex(int index)
{
    // The index is in place and all races are cleared before the first one looks for a start, so
    // none starts beside a leftover of the old choice.
    DevRankIndex = index;
    for (const auto& [type, race] : allLocalRankingManager)
        race->Clear();
    for (const auto& [type, race] : allLocalRankingManager)
        race->DebugDetectActive();
}

} // namespace fernhill
