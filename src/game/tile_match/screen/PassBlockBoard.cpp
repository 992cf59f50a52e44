/*
 * Draws the pass stacks from the colour lists of the running stage. Refresh rebuilds a whole pile,
 * so a tile's index always equals its entry in the rules, with null kept for a hole. AddPassBlock
 * only draws and animates, so the rules must hold the new tile before it is called.
 */
#include "game/tile_match/screen/PassBlockBoard.h"

#include "game/tile_match/rules/MireoLogic.h"

namespace fernhill {

namespace {

Vec3 PlaceOf(int entry)
{
    return {0, GameUitil::BlindBlockDistance * float(entry), 0};
}

} // namespace

void UIGameTop::PassBlockBoard::Refresh(int stack)
{
    const std::vector<int>& colors = MireoLogic::Instance->RunningData().PassBlocks()[stack];
    auto& tiles = m_dupBlocks.at(size_t(stack));
    tiles.clear();
    tiles.resize(colors.size());
    for (size_t entry = 0; entry < colors.size(); ++entry) {
        if (colors[entry] == PassStacks::Hole)
            continue;
        tiles[entry] = std::make_unique<TileBlockView>(m_blockItems[size_t(stack)], PlaceOf(int(entry)), colors[entry]);
        tiles[entry]->SetScale(FLY_BLOCK_SCALE);
        tiles[entry]->Clicks().SetPassStack(stack);
        // Only the last entry is bright and takes taps: of three, entries 0 and 1 are dimmed.
        tiles[entry]->RefreshColor(entry + 1 == colors.size());
    }
}

void UIGameTop::PassBlockBoard::AddPassBlock(int stack, Vec3 from)
{
    Refresh(stack);
    // The top entry must be a tile here, not a hole.
    m_dupBlocks.at(size_t(stack)).back()->FlyHome(from);
}

Vec3 UIGameTop::PassBlockBoard::GetPosition(PassStacks::Place place) const
{
    return m_blockItems[size_t(place.stack)]->ToWorld(PlaceOf(place.entry));
}

const TileBlockView* UIGameTop::PassBlockBoard::GetTile(PassStacks::Place place) const
{
    const auto& tiles = m_dupBlocks.at(size_t(place.stack));
    return size_t(place.entry) < tiles.size() ? tiles[size_t(place.entry)].get() : nullptr;
}

} // namespace fernhill
