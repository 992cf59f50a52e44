/*
 * Looks up a board skin by its id and falls back to the first skin; an empty list throws.
 */
#include "game/core/tables/SkinConfig.h"

#include "game/core/tables/Tiers.h"

namespace fernhill {

const SkinConfig::MergeSkinConfig& SkinConfig::GetSkinConfig(int id) const
{
    const MergeSkinConfig* skin = FindEntry(skins, &MergeSkinConfig::id, id);
    return skin ? *skin : skins.at(0);
}

} // namespace fernhill
