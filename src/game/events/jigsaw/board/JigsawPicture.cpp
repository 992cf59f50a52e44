/*
 * Draws one puzzle and keeps track of which piece lies on which cell. Show has to come first: it
 * sets the grid and the cut shapes that Put, Take and Dress rely on. Pieces are taken from a pool,
 * placed by Put, and go back through Remove or Return.
 */
#include "game/events/jigsaw/board/JigsawPicture.h"

#include "engine/scene/Tween.h"
#include "game/events/jigsaw/rules/JigsawPuzzleManager.h"

namespace fernhill {

void JigsawPicture::Show(int puzzleId)
{
    const JigsawPuzzleManager& rules = *JigsawPuzzleManager::Instance;
    const auto* const config = JigsawPuzzleManager::GetPuzzleConfig(puzzleId);
    // Remove erases from the map, so the loop starts from the beginning each time instead of
    // keeping an iterator.
    while (!m_gridViews.empty())
        Remove(m_gridViews.begin()->first);
    m_puzzleId = puzzleId;
    m_gridView->GetNode().SetActive(false);
    using State = JigsawPuzzleManager::PuzzleState;
    // An unknown puzzle counts as locked, so `config` is read below only when it exists.
    const State state = config ? rules.GetPuzzleState(puzzleId) : State::Locked;
    const bool isPlaying = state == State::Playing;
    m_imageSource->SetSprite(state == State::Locked ? "" : config->source); // a locked puzzle's picture isn't loaded
    m_imageArea->SetActive(isPlaying);
    m_imageGrid->SetActive(isPlaying);
    if (!isPlaying)
        return;

    m_grid = {config->row, config->col, m_imageArea->Rect()->Size()};
    m_lines->SetCells(config->row, config->col);
    // The cut is random, so it is made once per puzzle and kept; showing the puzzle again gives
    // the same shapes.
    if (std::vector<BlockInfo>& blocks = m_cuts[puzzleId]; blocks.empty())
        blocks = CreateBlocksInfo(m_grid, m_imageSource->Size(), Random::Shared());
    for (const int grid : rules.GetFinishGrids(puzzleId))
        Put(grid, grid);
    for (const JigsawPuzzleManager::GridInfo& wrong : rules.GetWrongGrids(puzzleId))
        Put(wrong.id, wrong.blockId);
}

int JigsawPicture::GetGridIdByTouch(Vec2 screen) const
{
    return m_imageArea->IsActiveInTree() ? m_grid.CellAt(Canvas::ToLocal(*m_imageArea, screen)) : -1;
}

// ---- Pieces

void JigsawPicture::Dress(JigsawPiece& piece, int blockId)
{
    piece.Show(m_imageSource->GetSprite(), m_cuts.at(m_puzzleId).at(size_t(blockId)));
}

JigsawPiece& JigsawPicture::Take(int blockId)
{
    if (m_gridViewPool.empty())
        m_gridViewPool.push_back(m_gridView->GetNode().Copy(m_imageArea).Get<JigsawPiece>());
    JigsawPiece& piece = *m_gridViewPool.back();
    m_gridViewPool.pop_back();
    Node& node = piece.GetNode();
    // A pooled piece still has the size, scale and look of its last use, so all of it is set anew.
    node.Rect()->SetSize(CellSize());
    node.SetScale(1);
    node.SetActive(true);
    node.SetAsLastSibling();
    Dress(piece, blockId);
    piece.SetRim(JigsawPiece::Rim::None);
    piece.SetLifted(false);
    piece.SetTakesTouches(false);
    return piece;
}

void JigsawPicture::Return(JigsawPiece& piece)
{
    // An animation left running would go on moving the piece after its next Take.
    Tween::KillAll(piece.GetNode());
    piece.GetNode().SetActive(false);
    m_gridViewPool.push_back(&piece);
}

JigsawPiece& JigsawPicture::Put(int gridId, int blockId)
{
    JigsawPiece& piece = Take(blockId);
    piece.GetNode().Rect()->SetAnchoredPosition(GetGridPosition(gridId));
    piece.SetRim(gridId == blockId ? JigsawPiece::Rim::None : JigsawPiece::Rim::Wrong);
    piece.SetTakesTouches(gridId != blockId);
    // The cell has to be empty, since a piece already noted here would drop out of the map without
    // going back to the pool.
    m_gridViews[gridId] = &piece;
    Settle(gridId);
    return piece;
}

bool JigsawPicture::Settle(int gridId)
{
    JigsawPiece& piece = *m_gridViews.at(gridId);
    // Put turns touches off only where cell and piece match, so this doubles as the mark of a
    // finished piece.
    const bool isFinished = !piece.TakesTouches();
    piece.SetLifted(false);
    // Finished pieces go to the bottom, so they don't cover the ones that can still be moved.
    if (isFinished)
        piece.GetNode().SetAsFirstSibling();
    return isFinished;
}

void JigsawPicture::Remove(int gridId)
{
    const auto found = m_gridViews.find(gridId);
    if (found == m_gridViews.end())
        return;
    const Ref<JigsawPiece> piece = found->second;
    m_gridViews.erase(found); // first: Return ends its animation, whose callback must not find it here
    Return(*piece);
}

Ref<JigsawPiece> JigsawPicture::GetGridView(int gridId) const
{
    const auto found = m_gridViews.find(gridId);
    return found == m_gridViews.end() ? nullptr : found->second;
}

} // namespace fernhill
