#pragma once

#include "engine/base/calls/Completion.h"
#include "game/core/items/Position.h"
#include "game/ranking/race/LocalRankingUI.h"

#include <memory>

namespace fernhill {

// What the races ask of the screen. In a simulation, another one keeps the points in the air for as long as it likes.
class RankingScreen {
public:
    virtual ~RankingScreen() = default;

    // The binder of a race that begins or is resumed; without one, it doesn't open.
    virtual std::unique_ptr<LocalRankingUI> CreateUI(LocalRankingManager& manager, const std::string& skinId) = 0;

    // Points fly from a cell of the board to the race's button.
    virtual void FlyPoints(EActivityType race, const std::string& icon, int points, Position from,
                           Completion landed) = 0;
};

} // namespace fernhill
