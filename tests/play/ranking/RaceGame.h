#pragma once

#include "game/ranking/race/AllLocalRankingManager.h"
#include "play/board_ui/BoardGame.h"
#include "play/shop/ShopGame.h"

namespace fernhill::tests {

// The real game in a week of ranking races. The first week has the second skin of each variant.
class RaceGame : public ShopGame {
public:
    using Participant = LocalRankingManager::RankingUser;

    // `day` counts from the first Monday, on which A1 opens. B1 follows on day 1, A2 on 2, B2 on 3 and B3 on 5.
    explicit RaceGame(EActivityType variant, int day, Pictures pictures = NoPictures)
        : ShopGame(12, pictures, day), m_variant(variant)
    {
        WaitForRace();
    }

    LocalRankingManager& Race() const { return AllLocalRankingManager::Instance->GetLocalRankingManager(m_variant); }
    Participant& Self() const { return *Race().GetSelf(); }

    void WaitForRace()
    {
        RunUntil([this] { return Race().IsActive(); });
    }
    void WaitForRace(EActivityType variant)
    {
        m_variant = variant;
        WaitForRace();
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

    // The player taps a producer; each ten energy hold one award, which flies to the race's button.
    void EarnPoints()
    {
        OpenBoard();
        WaitFor("");
        BoardGame::Board().ClearAreaData();
        BoardGame::Board().RefreshArea();
        BoardGame::Put({3, 4}, BoardGame::BakersBasket);
        Run(0.5);
        const int before = Self().score;
        for (int taps = 0; taps < 20 && Self().score == before; ++taps) {
            Tap({3, 4});
            Run(0.4);
        }
        RunUntil([&] { return Self().score > before; });
        Run(2); // others may still fly
        CloseBoard();
    }

    // The game is closed, and opened again some time later.
    void StartAgain(TimeSpan later = TimeSpan::Seconds(60))
    {
        Restart(later);
        Enter();
        WaitForRace();
    }

private:
    EActivityType m_variant;
};

} // namespace fernhill::tests
