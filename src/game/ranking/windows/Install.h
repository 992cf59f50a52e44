#pragma once

#include "game/ranking/race/LocalRankingUI.h"
#include "game/ranking/race/RankingVariant.h"

#include <memory>

namespace fernhill {

// The windows of the ranking races.
void InstallRankingWindows();

// The binder of a variant; without one, its race doesn't open.
std::unique_ptr<LocalRankingUI> CreateRankingUI(LocalRankingManager& manager, EActivityType activityType,
                                                const std::string& skinId);

} // namespace fernhill
