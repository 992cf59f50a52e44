#pragma once

#include "game/tile_match/pets/UIPetHelp.h"

namespace fernhill {

// The rules of tile match, in pictures.
class UITileMatchHelp final : public PicturedHelp {
    std::string GetUIName() const override { return "UITileMatchHelp"; }
};

} // namespace fernhill
