#include "game/tile_match/screen/PassBlockBoard.h"

#include "game/tile_match/rules/MireoLogic.h"

namespace fernhill {

namespace {

// The top tile lies in front, and the one below it looks out far enough to be known.
Vec3 PlaceOf(int entry, int count)
{
    constexpr float SecondTile = 56;
    const int above = count - 1 - entry;
    return {0, above > 0 ? SecondTile + GameUitil::BlindBlockDistance * float(above - 1) : 0, 0};
}

} // namespace

void UIGameTop::PassBlockBoard::Refresh(int stack)
{
    const std::vector<int>& colors = MireoLogic::Instance->RunningData().PassBlocks()[stack];
    auto& tiles = m_dupBlocks.at(size_t(stack));
    const int count = int(colors.size()), before = int(tiles.size());
    tiles.clear();
    tiles.resize(colors.size());
    for (size_t entry = 0; entry < colors.size(); ++entry) {
        if (colors[entry] == PassStacks::Hole)
            continue;
        const Ref<Node> pile = m_blockItems[size_t(stack)];
        tiles[entry] = std::make_unique<TileBlockView>(pile, PlaceOf(int(entry), count), colors[entry]);
        tiles[entry]->SetScale(FLY_BLOCK_SCALE);
        tiles[entry]->Clicks().SetPassStack(stack);
        tiles[entry]->RefreshColor(entry + 1 == colors.size());
        if (int(entry) < before && count != before) // make room for a new top, or move up to its place
            tiles[entry]->FlyHome(pile->ToWorld(PlaceOf(int(entry), before)));
    }
}

void UIGameTop::PassBlockBoard::AddPassBlock(int stack, Vec3 from)
{
    Refresh(stack);
    m_dupBlocks.at(size_t(stack)).back()->FlyHome(from);
}

Vec3 UIGameTop::PassBlockBoard::GetPosition(PassStacks::Place place) const
{
    const size_t count = MireoLogic::Instance->RunningData().PassBlocks()[place.stack].size();
    return m_blockItems[size_t(place.stack)]->ToWorld(PlaceOf(place.entry, int(count)));
}

const TileBlockView* UIGameTop::PassBlockBoard::GetTile(PassStacks::Place place) const
{
    const auto& tiles = m_dupBlocks.at(size_t(place.stack));
    return size_t(place.entry) < tiles.size() ? tiles[size_t(place.entry)].get() : nullptr;
}

} // namespace fernhill
