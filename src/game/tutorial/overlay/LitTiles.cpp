/*
 * Keeps a list of lit tiles, each entry with a plate on the tile's cell and the order the tile had
 * before. Light adds an entry, FollowBoard moves the plates with the board, and Reset takes out
 * one kind and lowers a tile once no entry names it.
 */
#include "game/tutorial/overlay/LitTiles.h"

#include "bundles/GameObjectPool.h"
#include "engine/base/values/TakeIf.h"
#include "game/board/play/MergeBoard.h"
#include "game/core/player/GlobalVars.h"

namespace fernhill {

namespace {

using BlockOrder = BlockView::BlockOrder;

// A tile that moves or plays an effect is raised only for that moment.
BlockOrder RestingOrder(const BlockView& tile)
{
    return tile.IsMoving() || tile.IsPlayingEffect() ? BlockOrder::Normal : tile.GetSortingOrder();
}

void SetOrder(BlockView& tile, BlockOrder order, bool endFtue)
{
    tile.SetSortingOrder(order, endFtue);
    tile.SetEffectOrder(order, endFtue);
}

} // namespace

void LitTiles::Light(const MergeBoard& board, BlockView& tile, Kind kind)
{
    // A tile lit before already has the FTUE order, so the first entry's order is passed on. It is
    // copied before push_back, which may move the entries.
    const Lit* const earlier = Find(tile);
    const BlockOrder order = earlier ? earlier->order : RestingOrder(tile);
    const Ref<Node> plate = GameObjectPool::Instance->CreatePrefab("FtueLitCell", GlobalVars::mergeRoot);
    m_lit.push_back({board, tile, tile.Cell(), kind, order, plate});
    SetOrder(tile, BlockOrder::FTUE, false);
    FollowBoard();
}

void LitTiles::Reset(Kind kind)
{
    // The taken entries have left the list, so Find below sees only those of the other kind.
    for (const Lit& lit : TakeIf(m_lit, [kind](const Lit& one) { return one.kind == kind; })) {
        if (lit.plate)
            lit.plate->Destroy();
        if (lit.tile && !Find(lit.tile))
            SetOrder(*lit.tile, lit.order, true);
    }
}

void LitTiles::FollowBoard()
{
    for (const Lit& lit : m_lit) {
        if (lit.board && lit.plate)
            lit.plate->SetWorldPosition(lit.board->GetGridPos(lit.cell));
    }
}

const LitTiles::Lit* LitTiles::Find(const Ref<BlockView>& tile) const
{
    const auto found = std::ranges::find(m_lit, tile, &Lit::tile);
    return found == m_lit.end() ? nullptr : &*found;
}

} // namespace fernhill
