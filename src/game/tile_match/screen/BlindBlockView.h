#pragma once

#include "game/tile_match/screen/TileBlockView.h"
#include "game/tile_match/stages/StageData.h"

#include <deque>

namespace fernhill {

// A stack on the screen: its tiles fan out a little, and only the top one shows its face. Tiles keep their places, so
// the top moves along the fan as the stack shrinks.
class BlindBlockView {
public:
    BlindBlockView(Ref<Node> parent, Vec3 origin, const BlindBlockGroup& group);

    // Removes or adds tiles at the top until it matches the rules' stack; null is an emptied one.
    void Refresh(const BlindBlockGroup* group);

    int Count() const { return int(m_blockViews.size()); }
    TileBlockView& GetBlockView(int index) const { return *m_blockViews.at(size_t(index)); } // 0 is the top

private:
    void CreatBlockView();

    Ref<Node> m_pickNode;
    TilePosition m_pos;
    Vec3 m_bottom, m_step; // the lowest tile's place, and the way from each tile to the one above it
    std::deque<std::unique_ptr<TileBlockView>> m_blockViews;
};

} // namespace fernhill
