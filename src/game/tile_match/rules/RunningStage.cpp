/*
 * Holds the tiles of one part: each layer has a grid of colours and a bit mask of its occupied
 * cells, and the stacks lie beside the layers in a list. EditLayer alone writes grid and mask, so
 * the two agree, and the open rule, the count and the list of tiles read the mask. A part is built
 * from a StagePart, dealt by GenerateRandomColor from its seed, then changed by taking, undoing
 * and shuffling. ToStagePart turns it back into data at any point.
 */
#include "game/tile_match/rules/RunningStage.h"

#include "engine/base/errors/Log.h"
#include "engine/base/values/Random.h"
#include "game/tile_match/rules/TileTray.h"

#include <bit>
#include <climits>
#include <numeric>

namespace fernhill {

namespace {

constexpr int Columns = GameUitil::BlockCountX, Rows = GameUitil::BlockCountY;

} // namespace

RunningStage::RunningStage(const StagePart& part)
    : m_layers(part.BlockSettings.size()),
      blindBlockGroups(part.BlindBlockGroup),
      m_colorCount(part.ColorCount),
      seed(part.Seed),
      HoldingStage(part.HoldingStage),
      m_gameRandom(part.Seed != 0 ? TileRandom(part.Seed) : TileRandom())
{
    for (int z = 0; z < GetLayerCount(); ++z) {
        for (int x = 0; x < Columns; ++x) {
            for (int y = 0; y < Rows; ++y)
                EditLayer(z, x, y, part.BlockSettings[size_t(z)](x, y));
        }
    }
    PrepareOptimizationParameter();
}

StagePart RunningStage::ToStagePart() const
{
    // HoldingStage travels with the colours, so a part rebuilt from this is not dealt again.
    StagePart part{seed, m_colorCount, HoldingStage, SerializableList<MireoBlockLayer>(m_layers.size()),
                   blindBlockGroups};
    for (const auto& [pos, color] : Tiles())
        part.BlockSettings[size_t(pos.z)](pos.x, pos.y) = color;
    return part;
}

// ---- What lies where

bool RunningStage::HasBlock(TilePosition pos) const
{
    // IsAvailable has to come first, as the indexing after it is unchecked.
    return pos.IsAvailable(GetLayerCount()) && m_layers[pos.z].blocks[pos.x][pos.y] > 0;
}

const BlindBlockGroup* RunningStage::GetBlindBlockGroup(TilePosition pos) const
{
    const auto found = std::ranges::find(blindBlockGroups, pos, &BlindBlockGroup::viewPos);
    return found == blindBlockGroups.end() ? nullptr : &*found;
}

std::vector<BlindBlockGroup>::iterator RunningStage::FindStack(TilePosition pos)
{
    return std::ranges::find(blindBlockGroups, pos, &BlindBlockGroup::viewPos);
}

int RunningStage::GetBlockColor(TilePosition pos) const
{
    if (const BlindBlockGroup* stack = GetBlindBlockGroup(pos))
        return stack->GetCurrentColor();
    return pos.IsAvailable(GetLayerCount()) ? m_layers[pos.z].blocks[pos.x][pos.y] : -1;
}

void RunningStage::AddTiles(std::vector<Tile>& tiles, int z, int x, uint32_t rows) const
{
    // Each step clears the lowest set bit, so y ascends: rows 0b10100 gives y 2, then 4.
    for (; rows != 0; rows &= rows - 1) {
        const int y = std::countr_zero(rows);
        tiles.push_back({{x, y, z}, m_layers[z].blocks[x][y]});
    }
}

std::vector<RunningStage::Tile> RunningStage::Tiles() const
{
    std::vector<Tile> tiles;
    for (int z = 0; z < GetLayerCount(); ++z) {
        for (int x = 0; x < Columns; ++x)
            AddTiles(tiles, z, x, m_layers[z].occupied[x + 1]);
    }
    return tiles;
}

int RunningStage::GetBlockCount() const
{
    int count = 0;
    for (const LayerData& layer : m_layers) {
        for (const uint32_t rows : layer.occupied)
            count += std::popcount(rows);
    }
    // The deal fills blocks from count, so count is the number to use for a stack that has no
    // colours yet.
    for (const BlindBlockGroup& stack : blindBlockGroups)
        count += stack.count;
    return count;
}

// ---- The open rule

uint32_t RunningStage::Near(const CellMask& mask, int x)
{
    // Entries are shifted by one, so these three are the columns x - 1, x and x + 1, and the empty
    // outer entries spare a check at the edges. A tile on (2, 3) sets bit 3 of entry 3; for x = 1
    // that entry is read, and the shifts mark rows 2, 3 and 4.
    const uint32_t rows = mask[x] | mask[x + 1] | mask[x + 2];
    return rows | rows << 1 | rows >> 1;
}

bool RunningStage::IsClickAbleBlock(TilePosition pos) const
{
    if (HasBlindBlock(pos))
        return true;
    const auto covers = [&](const LayerData& layer) { return (Near(layer.occupied, pos.x) >> pos.y & 1) != 0; };
    // HasBlock also guards what follows: the iterator past layer z and the shift by y need a
    // position on the board.
    return HasBlock(pos) && std::none_of(m_layers.begin() + pos.z + 1, m_layers.end(), covers);
}

void RunningStage::GetOpenTiles(std::vector<Tile>& open) const
{
    open.clear();
    CellMask above{};
    for (int z = GetLayerCount() - 1; z >= 0; --z) {
        const CellMask& occupied = m_layers[z].occupied;
        for (int x = 0; x < Columns; ++x) {
            if (const uint32_t rows = occupied[x + 1] & ~Near(above, x))
                AddTiles(open, z, x, rows);
        }
        // Added only after the layer's own test, since tiles of one layer do not cover each other.
        // From here on, above holds every layer from z upwards, so each layer is compared just
        // once.
        for (size_t column = 0; column < above.size(); ++column)
            above[column] |= occupied[column];
    }
    for (const BlindBlockGroup& stack : blindBlockGroups)
        open.push_back({stack.viewPos, stack.GetCurrentColor()});
}

// ---- Moves

int RunningStage::Take(TilePosition pos)
{
    // Read before the removal, which would lose it. Where nothing lies, the 0 or -1 is passed on
    // and nothing changes.
    const int color = GetBlockColor(pos);
    if (HasBlindBlock(pos))
        OnClickBlindBlock(pos, color);
    else if (HasBlock(pos))
        EditLayer(pos.z, pos.x, pos.y, 0);
    return color;
}

void RunningStage::OnClickBlindBlock(TilePosition pos, int color)
{
    const auto stack = FindStack(pos);
    if (stack == blindBlockGroups.end())
        return;
    const auto tile = std::ranges::find(stack->blocks, color);
    if (tile == stack->blocks.end())
        return;
    stack->blocks.erase(tile);
    // An emptied stack leaves the list, so HasBlindBlock turns false; pointers from
    // GetBlindBlockGroup do not survive this.
    if (--stack->count == 0)
        blindBlockGroups.erase(stack);
}

void RunningStage::UndoBlindBlock(TilePosition pos, int color, TileDirection dir)
{
    auto stack = FindStack(pos);
    // dir matters only for a stack that has to be created again; one that still exists keeps its
    // own.
    if (stack == blindBlockGroups.end())
        stack = blindBlockGroups.insert(stack, {.viewPos = pos, .dir = dir});
    stack->blocks.insert(stack->blocks.begin(), color);
    ++stack->count;
}

void RunningStage::ResortGameArea()
{
    // A snapshot, so that EditLayer can write while it is walked. As many colours are collected as
    // places are refilled below, hence next ends exactly at the end.
    const std::vector<Tile> tiles = Tiles();
    std::vector<int> colors;
    for (const Tile& tile : tiles)
        colors.push_back(tile.color);
    for (const BlindBlockGroup& stack : blindBlockGroups)
        colors.insert(colors.end(), stack.blocks.begin(), stack.blocks.end());
    m_gameRandom.Shuffle(colors);

    auto next = colors.begin();
    for (const Tile& tile : tiles)
        EditLayer(tile.pos.z, tile.pos.x, tile.pos.y, *next++);
    for (BlindBlockGroup& stack : blindBlockGroups) {
        for (int& color : stack.blocks)
            color = *next++;
    }
}

// ---- The deal

void RunningStage::SetSeed(int newSeed)
{
    // With 0 the stored seed stays, and the next deal starts from that one.
    if (newSeed != 0)
        seed = newSeed;
    m_gameRandom.SetSeed(newSeed);
}

void RunningStage::GenerateRandomColor()
{
    if (HoldingStage)
        return;
    // Seeding again right before the draws makes the deal independent of earlier use of the
    // generator.
    m_gameRandom.SetSeed(seed);
    GenerateColorList();

    // The list has an entry for each tile of heap and stacks. Cells with an authored colour take
    // none, so next cannot run past the end.
    auto next = currentPartAllBlockColors.begin();
    for (const auto& [pos, color] : Tiles()) {
        if (color == MireoBlockLayer::Undealt)
            EditLayer(pos.z, pos.x, pos.y, *next++);
    }
    for (BlindBlockGroup& stack : blindBlockGroups) {
        stack.blocks.assign(next, next + stack.count);
        next += stack.count;
    }
    HoldingStage = true;
}

// One entry for each triple, shuffled, and that sequence laid three times. Stored seeds depend on the order of draws.
void RunningStage::GenerateColorList()
{
    const int tileCount = GetBlockCount();
    // At least 1, because fewer than three tiles would otherwise make the modulo below divide by
    // zero.
    const int tripleCount = std::max(tileCount / TileTray::Triple, 1);

    std::vector<int> withoutExtra(size_t(std::max(m_colorCount, 1)));
    std::iota(withoutExtra.begin(), withoutExtra.end(), 1);
    std::vector<int> triples;
    // Whole rounds of all colours come first, then different extras fill the rest. With 21 tiles
    // and 5 colours there are 7 triples: one round gives 5, and 2 colours get a second triple.
    // With 9 colours no round fits, and 7 different ones are drawn.
    while (triples.size() + withoutExtra.size() <= size_t(tripleCount))
        triples.insert(triples.end(), withoutExtra.begin(), withoutExtra.end());
    while (triples.size() < size_t(tripleCount)) {
        const auto extra = withoutExtra.begin() + m_gameRandom.Range(0, int(withoutExtra.size()));
        triples.push_back(*extra);
        withoutExtra.erase(extra);
    }
    // Sorting makes the shuffle start from the same order whichever way the extras were drawn;
    // without it, existing seeds would deal differently.
    std::ranges::sort(triples);
    m_gameRandom.Shuffle(triples);

    currentPartAllBlockColors.clear();
    // With 7 triples, tiles 0, 7 and 14 share a colour. A remainder starts another round: tile 21
    // takes the colour of tile 0 again.
    for (int tile = 0; tile < tileCount; ++tile)
        currentPartAllBlockColors.push_back(triples[size_t(tile % tripleCount)]);
}

int RunningStage::GetClockCountByColor(int color) const
{
    // Taking tiles does not lower this count. It is 0 for a part that was already held when built,
    // as no sequence was made for it.
    return int(std::ranges::count(currentPartAllBlockColors, color));
}

// ---- Building a part

void RunningStage::EditLayer(int layer, int x, int y, int value)
{
    LayerData& data = m_layers.at(size_t(layer));
    // The checked access throws for a cell off the board before the mask is touched. Values of 0
    // or less empty the cell, and the mask test below agrees with that.
    data.blocks.at(size_t(x)).at(size_t(y)) = uint8_t(std::clamp(value, 0, MireoBlockLayer::Undealt));
    uint32_t& rows = data.occupied[x + 1];
    rows = value > 0 ? rows | 1u << y : rows & ~(1u << y);
}

void RunningStage::PrepareOptimizationParameter()
{
    // Starts from the inverted default box, so the first tile sets both ends; a part without tiles
    // keeps 999 and -1.
    m_bounds = {};
    const auto include = [&box = m_bounds](TilePosition pos) {
        box = {std::min(box.BlockXStart, pos.x), std::max(box.BlockXEnd, pos.x), std::min(box.BlockYStart, pos.y),
               std::max(box.BlockYEnd, pos.y)};
    };
    for (const Tile& tile : Tiles())
        include(tile.pos);
    for (const BlindBlockGroup& stack : blindBlockGroups) {
        if (stack.viewPos.z == 0)
            include(stack.viewPos);
    }
}

int RunningStage::GetBlinkGroupMinCount(std::span<const BlindBlockGroup> groups)
{
    // INT_MAX for no stacks, since the minimum of an empty range must not be dereferenced.
    return groups.empty() ? INT_MAX : std::ranges::min_element(groups, {}, &BlindBlockGroup::count)->count;
}

std::vector<TilePosition> RunningStage::GetCanGenBlockPos(int startLayer, int endLayer, int needGetCount) const
{
    Log::Error("RunningStage", Format("要生成的数量是： {0}", needGetCount));
    std::vector<TilePosition> undealt;
    for (const auto& [pos, color] : Tiles()) {
        // startLayer is the upper end and endLayer the lower; both are included.
        if (color == MireoBlockLayer::Undealt && pos.z >= endLayer && pos.z <= startLayer)
            undealt.push_back(pos);
    }
    if (std::ssize(undealt) <= needGetCount)
        return undealt;

    // The shared generator is used so that the part's own seeded draws are not disturbed.
    Random::Shared().Shuffle(undealt);
    std::vector<TilePosition> chosen, others;
    for (const TilePosition pos : undealt) {
        // The first of each layer is kept even beyond the wanted number: asking for 2 among three
        // layers gives 3.
        const bool isFirstOfLayer = std::ranges::count(chosen, pos.z, &TilePosition::z) == 0;
        (isFirstOfLayer ? chosen : others).push_back(pos);
    }
    // Cannot run out of others, because more cells than needGetCount were found.
    for (auto other = others.begin(); std::ssize(chosen) < needGetCount; ++other)
        chosen.push_back(*other);
    Random::Shared().Shuffle(chosen);
    return chosen;
}

} // namespace fernhill
