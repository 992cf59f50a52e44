#pragma once

#include "framework/wiring/Instance.h"
#include "game/ranking/race/FakeNameManager.h"
#include "game/ranking/race/LocalRankingManager.h"
#include "game/ranking/race/RankingScoreFinishTask.h"
#include "game/ranking/race/RankingScreen.h"

#include <map>

namespace fernhill {

// The races of all variants. Several may run on one day.
class AllLocalRankingManager final : public Single<AllLocalRankingManager> {
public:
    using EActivityType = fernhill::EActivityType;

    explicit AllLocalRankingManager(std::unique_ptr<RankingScreen> screen);

    void Update(); // every frame; works once a second

    LocalRankingManager& GetLocalRankingManager(EActivityType activityType) const;
    LocalRankingManager* GetActiveRanking() const;             // the first that takes points, or null
    RankingScoreFinishTask* GetRankingScoreFinishTask() const; // of that one; null unless it counts orders

    // For developers: the index of the only skin that may open, at any time; -1 for none. It isn't saved.
    static inline int DevRankIndex = -1;
    void SetDevRankIndex(int index); // ends all races first

private:
    const std::unique_ptr<RankingScreen> m_screen;
    FakeNameManager m_names;
    std::map<EActivityType, std::unique_ptr<LocalRankingManager>> allLocalRankingManager; // in the variants' order
    double m_time = 0; // of the next tick, on the game's clock
};

} // namespace fernhill
