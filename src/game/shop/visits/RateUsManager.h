#pragma once

#include "engine/base/calls/Ref.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

// Asks for a rating twice in a life: with the game's window, and later with the store's review.
// Setters write to the save store at once.
class RateUsManager final : public Single<RateUsManager>, public Object {
public:
    RateUsManager();

    void DetectPopRateUs(); // queues the prompt that is due, for the town
    void CommitRateUsByGPReview();

    void SetRateStar(int stars);
    void SetRateIndex(int index);
    void SetRatedUser(int rated);

    // --- Nobody uses these yet: for a button that opens the rating window, and goes once the player has rated.
    void ShowReviewInGame() { CommitRateUsByGPReview(); }
    int RateStar() const { return m_rateStar; }   // 0: none chosen
    int RateIndex() const { return m_rateIndex; } // 0: the window is due, 1: the store's review is, 2: done
    int RatedUser() const { return m_ratedUser; } // 1: never ask again

private:
    int m_rateStar, m_rateIndex, m_ratedUser;
};

} // namespace fernhill
