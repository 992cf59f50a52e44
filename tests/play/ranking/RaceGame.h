#pragma once

#include "../shop/ShopGame.h"
#include "game/ranking/race/AllLocalRankingManager.h"

namespace fernhill::tests {

// The real game in a week of ranking races. The first week has the first skin of each variant, the second the others.
class RaceGame : public ShopGame {
public:
    using User = LocalRankingManager::RankingUser;

    // `day` counts from the first Monday, on which A1 opens. B1 follows on day 1, A2 on 2, B2 on 3 and B3 on 5.
    explicit RaceGame(EActivityType variant, int day, Pictures pictures = NoPictures)
        : ShopGame(12, pictures, day), m_variant(variant)
    {
        WaitForRace(variant);
    }

    LocalRankingManager& Race() const { return AllLocalRankingManager::Instance->GetLocalRankingManager(m_variant); }
    User& Self() const { return *Race().GetSelf(); }

    void WaitForRace(EActivityType variant)
    {
        m_variant = variant;
        RunUntil([this] { return Race().IsActive(); });
    }

    // Closes whatever comes up by itself until `window` is there, or without one until nothing comes any more.
    void WaitFor(std::string_view window)
    {
        for (int quiet = 0; Pop() != window || (window.empty() && quiet < 4); ++quiet) {
            if (!Pop().empty()) {
                Windows().ClosePop();
                quiet = 0;
            }
            ASSERT_LT(quiet, 30) << window;
            Run(0.7);
        }
        if (!window.empty())
            WaitUntilClickable(*this, window);
    }

private:
    EActivityType m_variant;
};

} // namespace fernhill::tests
