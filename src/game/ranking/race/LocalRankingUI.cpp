/*
 * Turns the race's SkinId into text keys and picture names: the skin leads a key in its own case,
 * but ends a picture name in lower case.
 */
#include "game/ranking/race/LocalRankingUI.h"

#include "engine/base/values/Text.h"
#include "framework/helpers/AppExtensions.h"
#include "game/core/text/Localization.h"
#include "game/ranking/race/LocalRankingManager.h"

namespace fernhill {

std::string LocalRankingUI::GetSkinStr(const std::string& key) const
{
    return Localization::Get(SkinId + "_" + key);
}

std::string LocalRankingUI::GetSkinImage(const std::string& name) const
{
    return name + "_" + ToLower(SkinId);
}

// The manager decides whether the round is over; `left` isn't looked at for that.
std::string LocalRankingUI::CountdownText(TimeSpan left) const
{
    return Manager.IsRoundTimeout() ? Localization::Get("Races_Ended") : GetCountdownStr(left);
}

} // namespace fernhill
