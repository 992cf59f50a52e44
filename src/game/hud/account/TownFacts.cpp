/*
 * Reads the facts about a town straight from a save's content, with a default for each missing
 * value, so a save needn't be loaded to be compared.
 */
#include "game/hud/account/TownFacts.h"

#include "framework/save/TownMark.h"
#include "game/core/player/LocalUser.h"

namespace fernhill {

TownFacts TownFacts::Of(const SaveContent& save)
{
    const SaveProgress progress = {save.Get<int>("MergeLevel").value_or(1), save.Get<int>("MergeExp").value_or(0)};
    const TownMark mark = TownMark::Of(save);
    // Level is compared before experience, so {1, 5} beats the default {1, 0} and counts as played
    // even with no touches.
    return {.progress = progress,
            .isPlayed = mark.touches > 0 || progress > SaveProgress(),
            .playedAt = mark.playedAt,
            .missionProgress = save.Get<int>("MissionProgress").value_or(LocalUser::FirstMission),
            .missionsFinished = save.Get<std::string>("MissionFinished").value_or(""),
            .stars = save.Get<int>("UserStar").value_or(0),
            .cafe = save.Get<std::string>("Restaurant5DoorName").value_or("")};
}

} // namespace fernhill
