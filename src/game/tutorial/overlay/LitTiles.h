#pragma once

#include "game/board_ui/view/BlockView.h"

namespace fernhill {

class MergeBoard;

// Tiles that are lifted above the board's mask, each on a glowing plate.
class LitTiles {
public:
    enum class Kind { ByCell, ById };

    void Light(const MergeBoard& board, BlockView& tile, Kind kind);
    void Reset(Kind kind); // a tile that is also lit by the other kind stays
    void FollowBoard();    // every frame: the board moves when the screen changes

private:
    struct Lit {
        Ref<const MergeBoard> board;
        Ref<BlockView> tile;
        Position cell;
        Kind kind;
        BlockView::BlockOrder order; // before it was first lit
        Ref<Node> plate;
    };

    const Lit* Find(const Ref<BlockView>& tile) const;

    std::vector<Lit> m_lit;
};

} // namespace fernhill
