#include "game/ranking/race/LocalRankingUI.h"

#include "engine/base/values/Text.h"
#include "game/core/text/Localization.h"

namespace fernhill {

std::string LocalRankingUI::GetSkinStr(const std::string& key) const
{
    return Localization::Get(SkinId + "_" + key);
}

std::string LocalRankingUI::GetSkinImage(const std::string& name) const
{
    return name + "_" + ToLower(SkinId);
}

} // namespace fernhill
