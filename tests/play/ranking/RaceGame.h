#pragma once

#include "../shop/ShopGame.h"
#include "game/ranking/race/AllLocalRankingManager.h"

namespace fernhill::tests {

// The real game with a ranking race that has just opened. The first week has the first skin of each variant.
class RaceGame : public ShopGame {
public:
    using User = LocalRankingManager::RankingUser;

    // `day` counts from Monday of the first week: 0 opens A1, 1 B1, 2 A2, 3 B2, 5 B3.
    explicit RaceGame(EActivityType variant, int day, Pictures pictures = NoPictures)
        : ShopGame(12, pictures, day), m_variant(variant)
    {
        WaitForRace();
    }

    LocalRankingManager& Race() const { return AllLocalRankingManager::Instance->GetLocalRankingManager(m_variant); }
    User& Self() const { return *Race().GetSelf(); }

    void WaitForRace()
    {
        RunUntil([this] { return Race().IsActive(); });
    }

    // Closes whatever comes up by itself until `window` is there.
    void WaitFor(std::string_view window)
    {
        for (int i = 0; i < 40 && Pop() != window; ++i) {
            if (!Pop().empty())
                Windows().ClosePop();
            Run(0.7);
        }
        ASSERT_EQ(Pop(), window);
        WaitUntilClickable(*this, window);
    }

private:
    EActivityType m_variant;
};

} // namespace fernhill::tests
