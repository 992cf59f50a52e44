#pragma once

#include "game/events/jigsaw/board/JigsawPiece.h"
#include "ui/windows/Child.h"

#include <map>

namespace fernhill {

// How each puzzle is cut; a window keeps the shapes as long as it lives.
using JigsawCuts = std::map<int, std::vector<BlockInfo>>;

// A puzzle's picture with the pieces that lie on it: large on the puzzle page, small in the gallery.
class JigsawPicture {
public:
    JigsawPicture(NamesChildren* owner, const char* root, JigsawCuts& cuts) : m_root(owner, root), m_cuts(cuts) {}

    void Show(int puzzleId); // as the rules have it; pieces only while it is in progress
    int PuzzleId() const { return m_puzzleId; }

    // --- Cells, in the space of `m_imageArea`
    Vec2 CellSize() const { return m_grid.CellSize(); }
    Vec2 GetGridPosition(int gridId) const { return m_grid.CenterOf(gridId); }
    int GetGridIdByTouch(Vec2 screen) const; // -1 beside them

    // --- Pieces
    JigsawPiece& Put(int gridId, int blockId); // on its own cell it is finished, on another it gets a red rim
    bool Settle(int gridId);                   // after a move over the others; true when it is finished
    void Remove(int gridId);
    Ref<JigsawPiece> GetGridView(int gridId) const; // none on an empty cell
    JigsawPiece& Take(int blockId);                 // above the others, on no cell
    void Return(JigsawPiece& piece);
    void Dress(JigsawPiece& piece, int blockId); // shows that piece of this puzzle

    Child<Node> m_root;
    Child<Image> m_imageSource{m_root, "m_imageSource"};
    Child<Node> m_imageArea{m_root, "m_imageArea"};

private:
    Child<Node> m_imageGrid{m_root, "m_imageGrid"}; // dims what isn't there yet
    Child<JigsawLines> m_lines{m_imageGrid, "Lines"};
    Child<JigsawPiece> m_gridView{m_root, "m_gridView"}; // the others are copies of it

    JigsawCuts& m_cuts;
    int m_puzzleId = -1;
    JigsawGrid m_grid;
    std::map<int, Ref<JigsawPiece>> m_gridViews; // by cell
    std::vector<Ref<JigsawPiece>> m_gridViewPool;
};

} // namespace fernhill
