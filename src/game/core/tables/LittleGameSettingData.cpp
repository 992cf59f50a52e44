/*
 * Finds a little game by exact, case-sensitive name; the first match in table order wins.
 */
#include "game/core/tables/LittleGameSettingData.h"

#include <algorithm>

namespace fernhill {

const LittleGameConfig* LittleGameSettingData::GetConfig(std::string_view name) const
{
    const auto found = std::ranges::find_if(configs, [&](const auto& config) { return config->name == name; });
    // Null means that no game has this name.
    return found != configs.end() ? found->get() : nullptr;
}

} // namespace fernhill
