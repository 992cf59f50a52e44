#pragma once

#include "game/core/tables/RewardTables.h"

namespace fernhill {

// What a task asks for, in the player's language.
struct TaskTexts {
    static std::string WithPicture(const WeekChallengeSettingData::ChallengeItem& task); // "Earn 20 <sprite=...>"
    static std::string Plain(const WeekChallengeSettingData::ChallengeItem& task);       // "Earn 20 stars"
};

} // namespace fernhill
