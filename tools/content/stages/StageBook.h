#pragma once

#include "content/Source.h"
#include "game/tile_match/rules/RunningStage.h"

#include <map>

namespace fernhill::content {

// What the seed search found for one part.
struct Deal {
    static constexpr int Plays = 200;

    // The part with one of the colour counts that the difficulty can give it.
    struct Variant {
        int wins = 0;         // of the simple player, in `Plays` plays
        std::string solution; // one letter a move: the tile's place in RunningStage::GetOpenTiles
    };
    static constexpr std::string_view Letters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";

    int colours = 0;
    int seed = 0;
    std::map<int, Variant> variants; // by colour count
};

struct AuthoredStage {
    int number = 0;
    std::string figure;
    StageData::StageDifficuty kind = StageData::StageDifficuty::Normal;
    int colours = 0;              // of the figure; 0 leaves the choice to the search
    std::vector<StagePart> parts; // a warm-up, if there is one, and the figure
    std::vector<Deal> deals;      // one a part; empty before the search
    Source place;
};

// The tile-match stages as content/stages holds them. Reading fails for a faulty heap and for a missing stage.
class StageBook {
public:
    explicit StageBook(const std::filesystem::path& content);

    std::vector<AuthoredStage> stages; // by number, from 1
    Source loop;

    bool FollowsHardStage(const AuthoredStage& stage) const; // the curve makes such a stage easy

    // The colour counts that the difficulty can give this part, ascending; `colours` is among them.
    std::vector<int> ColourCounts(const AuthoredStage& stage, size_t part, int colours) const;

    // Why the stored deals don't fit the stage; empty when they do.
    std::string FaultOfDeals(const AuthoredStage& stage) const;

    void WriteSeeds() const;

private:
    void ReadSeeds();

    std::filesystem::path m_seedsFile;
    Source m_difficulty;
};

RunningStage Dealt(const StagePart& part, int colours, int seed);

// The tiles that the solution takes; none unless it clears the part in seven slots.
std::optional<std::vector<TilePosition>> Replay(RunningStage part, std::string_view solution);

} // namespace fernhill::content
