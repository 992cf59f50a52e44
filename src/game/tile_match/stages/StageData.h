#pragma once

#include "framework/data/SerializableContainers.h"
#include "game/tile_match/stages/TilePosition.h"

#include <array>
#include <optional>

// The records of a stage, as its file and the save hold them.

namespace fernhill {

enum class TileDirection { Up, Down, Left, Right };
ENUM_NAMES(TileDirection, Up, Down, Left, Right)

// One layer of a heap, indexed (x, y): 0 is no tile, Undealt a tile without a colour yet, any other value a colour.
struct MireoBlockLayer : SerializableArray<int> {
    static constexpr int Undealt = 99;

    MireoBlockLayer() : SerializableArray(GameUitil::BlockCountX, GameUitil::BlockCountY) {}
};
RECORD_OF(MireoBlockLayer, SerializableArray<int>)

// A stack of face-down tiles on one cell; only its top tile can be seen and taken.
struct BlindBlockGroup {
    TilePosition viewPos;
    int count = 0;
    SerializableList<int> blocks;          // the top tile first; empty until dealt
    TileDirection dir = TileDirection::Up; // where the lower tiles peek out

    int GetCurrentColor() const { return blocks.empty() ? -1 : blocks.front(); }

    // --- Nobody uses this yet: for a search that tries out moves on a copy.
    BlindBlockGroup Copy() const { return *this; }
};
RECORD(BlindBlockGroup, viewPos, count, blocks, dir)

// One heap with its stacks. The parts of a stage are played one after the other.
struct StagePart {
    int Seed = 0;
    int ColorCount = 0;
    bool HoldingStage = false; // every tile has its colour: nothing is dealt
    SerializableList<MireoBlockLayer> BlockSettings;
    SerializableList<fernhill::BlindBlockGroup> BlindBlockGroup;

    bool IsEmpty() const { return BlockSettings.empty() && BlindBlockGroup.empty(); }
};
RECORD(StagePart, Seed, ColorCount, HoldingStage, BlockSettings, BlindBlockGroup)

struct StageData {
    enum class StageDifficuty { Normal, Hard, SuperHard };
    friend ENUM_NAMES(StageDifficuty, Normal, Hard, SuperHard)

    std::vector<StagePart> stageParts;
    StageDifficuty Difficuty = StageDifficuty::Normal; // a label; no rule reads it
    int Version = 0;
    int StageNum = -1;    // the number that was asked for
    int RealStageNum = 0; // the number of the file; differs in the loop

    static constexpr std::string_view Tag = "StageData";
    static inline int DimensionCode = 1, EditorDimensionCode = 1; // the layout variant of the files

    // None, with an error in the log, when the stage has no file.
    static std::optional<StageData> LoadStage(int stage);
    static std::optional<std::string> LoadNormalStage(int stage); // the text of that file

    // The colour table is read once, until it is reset.
    static void LoadColorConfig();
    void Init(); // gives part 0 the table's colour count

    bool IsPlayable() const; // false for a damaged record

    // --- Nobody uses this yet: for a change of the colours between two stages.
    static void ResetColorConfig();
};
RECORD(StageData, stageParts, Difficuty, Version, StageNum, RealStageNum)

// A stage in progress, as a pet keeps it.
struct StageArchive {
    struct PassBlocks {
        std::vector<int> blocks; // the top tile last; 0 is a hole

        DESCRIBED(PassBlocks, void, blocks)
    };

    int stageId = -1;  // the pet's stage number; -1 means no stage
    int costCoins = 0; // tile coins spent so far
    std::optional<StageData> stageData;
    std::vector<int> collectColor; // the tray, in order of entry
    std::array<PassBlocks, 3> passBlockList;
    bool hasExtraSlot = false; // the eighth one of the tray is open
};
RECORD(StageArchive, stageId, costCoins, stageData, collectColor, passBlockList, hasExtraSlot)

// A row of the table of this name: the colour count of a stage file's part 0.
struct StageColorConfig {
    int stage = 0;
    int color_android = 0, color_ios = 0; // the first one is used
};
RECORD(StageColorConfig, stage, color_android, color_ios)

// A colour and a range of layers.
struct AssignColorData {
    int color = 0;
    int startLayer = 0, endLayer = 0;
};
RECORD(AssignColorData, color, startLayer, endLayer)

} // namespace fernhill
