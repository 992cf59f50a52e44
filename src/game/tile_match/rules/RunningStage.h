#pragma once

#include "game/tile_match/stages/StageData.h"
#include "game/tile_match/stages/TileRandom.h"

#include <span>

namespace fernhill {

// The box around the cells that a part occupies at its start; both ends are included.
struct StageBounds {
    int BlockXStart = 999, BlockXEnd = -1, BlockYStart = 999, BlockYEnd = -1;

    int BlockAreaWidth() const { return BlockXEnd - BlockXStart + 1; }
    int BlockAreaHeight() const { return BlockYEnd - BlockYStart + 1; }

    // The offsets that centre the box on the board's origin.
    float gameAreaX() const { return -GameUitil::BLOCKWIDTHHALF * (float(BlockAreaWidth()) / 2 + float(BlockXStart)); }
    float gameAreaY() const
    {
        return -GameUitil::BLOCKHEIGHTHALF * (float(BlockAreaHeight()) / 2 + float(BlockYStart));
    }

    // The middle of a tile on this cell, from the board's origin; y points up.
    float GetXPos(int x) const { return gameAreaX() + GameUitil::BLOCKWIDTHHALF * (float(x) + 0.5f); }
    float GetYPos(int y) const { return -(gameAreaY() + GameUitil::BLOCKHEIGHTHALF * (float(y) + 0.5f)); }
};

// One part in play: its heap, its stacks and its deal. A plain value that the game, the solver and the simulated player
// share. Lists of tiles run through layers, then x, then y, all ascending.
class RunningStage {
public:
    struct Tile {
        TilePosition pos;
        int color = 0;
    };

    RunningStage() = default;
    explicit RunningStage(const StagePart& part);
    StagePart ToStagePart() const; // held once it is dealt

    // --- What lies where
    bool HasBlock(TilePosition pos) const; // a tile of the heap
    bool HasBlindBlock(TilePosition pos) const { return GetBlindBlockGroup(pos) != nullptr; }
    const BlindBlockGroup* GetBlindBlockGroup(TilePosition pos) const; // none once its last tile is taken
    const std::vector<BlindBlockGroup>& BlindBlockGroups() const { return blindBlockGroups; }
    int GetBlockColor(TilePosition pos) const; // of a stack its top tile; 0 for an empty cell, -1 outside
    std::vector<Tile> Tiles() const;           // of the heap, without the stacks
    int GetBlockCount() const;                 // with the stacks
    int GetLayerCount() const { return int(m_layers.size()); }
    const StageBounds& Bounds() const { return m_bounds; }

    // A stack is always open. A tile is, unless one of any higher layer lies within one cell of it.
    bool IsClickAbleBlock(TilePosition pos) const;
    void GetOpenTiles(std::vector<Tile>& open) const; // replaces its content: the top layer first, the stacks last

    // --- Moves
    int Take(TilePosition pos);                          // the tile, or the top of the stack; gives its colour
    void OnClickBlindBlock(TilePosition pos, int color); // takes the stack's first tile of this colour
    void UndoLayerBlock(TilePosition pos, int color) { EditLayer(pos.z, pos.x, pos.y, color); }
    void UndoBlindBlock(TilePosition pos, int color, TileDirection dir); // an emptied stack returns as the last one
    void ResortGameArea(); // shuffles the colours; every place keeps a tile

    // --- The deal
    void GenerateRandomColor(); // does nothing for a part that is held or dealt already
    bool IsDealt() const { return HoldingStage; }
    void SetSeed(int seed); // 0 is ignored
    int GetColorCount() const { return m_colorCount; }
    void SetColorCount(int colorCount) { m_colorCount = colorCount; }

    // --- Building a part
    void EditLayer(int layer, int x, int y, int value);
    void PrepareOptimizationParameter(); // measures the bounds

    // --- Nobody uses these yet: for the search for stages, and blind heaps that are dealt later.
    std::string GetBlockString(TilePosition pos) const { return GameUitil::GetBlockIconStr(GetBlockColor(pos)); }
    int LayerZCount() const { return std::max(GetLayerCount(), 1); }
    int GetClockCountByColor(int color) const; // in the dealt sequence
    void CreateLayer() { m_layers.emplace_back(); }
    static int GetBlinkGroupMinCount(std::span<const BlindBlockGroup> groups);
    // Random undealt cells of the layers endLayer to startLayer: one of each layer, then more up to the count.
    std::vector<TilePosition> GetCanGenBlockPos(int startLayer, int endLayer, int needGetCount) const;
    RunningStage Copy() const { return *this; }

private:
    // Bit y of entry x + 1 stands for cell (x, y); the first and the last entry stay empty.
    using CellMask = std::array<uint32_t, GameUitil::BlockCountX + 2>;

    struct LayerData {
        std::array<std::array<uint8_t, GameUitil::BlockCountY>, GameUitil::BlockCountX> blocks{};
        CellMask occupied{};
    };

    static uint32_t Near(const CellMask& mask, int x); // the cells of column x within one cell of a set bit
    void AddTiles(std::vector<Tile>& tiles, int z, int x, uint32_t rows) const;
    std::vector<BlindBlockGroup>::iterator FindStack(TilePosition pos);
    void GenerateColorList();

    std::vector<LayerData> m_layers;
    std::vector<BlindBlockGroup> blindBlockGroups;
    StageBounds m_bounds;
    int m_colorCount = 0;
    int seed = 0;
    bool HoldingStage = false;
    std::vector<int> currentPartAllBlockColors;
    TileRandom m_gameRandom{0};
};

} // namespace fernhill
