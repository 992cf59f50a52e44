/*
 * Loads stage content and checks both what is refused and what is shipped. StageCompiler writes a
 * small valid content folder, spoils one file at a time and looks for the reason in the error. The
 * other tests read the real content, play its deals again and check that the stages vary and grow.
 */
#include "content/stages/Stages.h"
#include "content/stages/Heap.h"
#include "engine/device/Files.h"
#include "stages/SeedSearch.h"
#include "stages/SimplePlayer.h"
#include "support/TemporaryFolder.h"

#include <fstream>
#include <gtest/gtest.h>

namespace fernhill::content {
namespace {

const std::filesystem::path Shipped = FERNHILL_ROOT "/content";

// One stage of six tiles.
class StageCompiler : public testing::Test {
protected:
    // Writes every file anew, so that the mistake of the round before is gone.
    void WriteAll()
    {
        Write("tables/gamedatas/TileMatchConfig.yaml", "startLoopLevel: 2");
        Write("tables/gamedatas/DynamicDifficulty.yaml", "failCount: 3");
        Write("stages/warm_ups.yaml", "row: '[][][]'");
        Write("stages/loop.yaml", "poolsFrom: 1\nslots: [Normal]");
        Write(Figures, Stage("[][][]...>2 ..[]"));
        // Six letters for six tiles; five of them are refused below.
        Write(Seeds, Deal(1, 5, "aaaaaa"));
    }

    void Write(const std::string& file, std::string_view text)
    {
        std::filesystem::create_directories((folder / file).parent_path());
        std::ofstream(folder / file) << text;
    }

    // The heap stands in double quotes, so a \n written in it becomes a line break when the YAML
    // is read.
    static std::string Stage(const std::string& heap) { return "1: {figure: row, heap: \"" + heap + "\"}"; }
    static std::string Deal(int colours, int seed, std::string_view solution)
    {
        return Format("1:\n- colours: {0}\n  seed: {1}\n  plays:\n    {0}:\n      wins: 200\n      solution: {2}",
                      colours, seed, solution);
    }

    // The message with which loading fails, or nothing if it succeeds.
    std::string Fault() const
    {
        try {
            Stages stages(folder.Path());
            return {};
        } catch (const std::exception& error) {
            return error.what();
        }
    }

    static constexpr const char *Figures = "stages/figures/all.yaml", *Seeds = "stages/seeds.yaml";
    const tests::TemporaryFolder folder;
};

TEST_F(StageCompiler, RefusesWhatCouldNotBePlayed)
{
    WriteAll();
    // If the unspoilt folder had a fault, it could hide those below.
    ASSERT_EQ(Fault(), "");
    // File, new content and a part of the expected message. With startLoopLevel 3, for example,
    // stages 1 and 2 must both exist, so 2 is reported.
    const std::tuple<const char*, std::string, const char*> mistakes[] = {
        {Figures, Stage("[][][][]"), "no multiple of 3"},
        {Figures, Stage("()[]\\n.[]"), "overlap"},
        {Figures, Stage("[] ....>2"), "not on the bottom layer"},
        {Figures, Stage("[]<2"), "touches a tile"},
        {Figures, Stage("[][][][][][][][]\\n[]"), "leaves the screen"},
        {Figures, Stage("[]\\n[]\\n[]\\n[]\\n[]\\n[]\\n[]\\n[]\\n[]"), "reaches the pass stacks"},
        {Figures, Stage("[][][]...>2 ..<>"), "neither a tile nor a stack"},
        {Figures, "1: {figure: row, heap: '[][][]', HoldingStage: true}", "HoldingStage"},
        {Figures, "2: {figure: row, heap: '[][][]'}", "stage 1 is missing"},
        {"tables/gamedatas/TileMatchConfig.yaml", "startLoopLevel: 3", "stage 2 is missing"},
        {"stages/loop.yaml", "poolsFrom: 1\nslots: [Normal, Hard]", "'Hard' is empty"},
        {Seeds, "2: []", "needs a seed"},
        {Seeds, Deal(1, 0, "aaaaaa"), "seed 0"},
        {Seeds, Deal(19, 5, "aaaaaa"), "1 to 18 colours"},
        {Seeds, Deal(1, 5, "aaaaa"), "no solution replays"},
        {Seeds, Deal(1, 5, "aaaaaz"), "no solution replays"},
    };
    for (const auto& [file, text, expected] : mistakes) {
        WriteAll();
        Write(file, text);
        EXPECT_NE(Fault().find(expected), std::string::npos) << text << " gives: " << Fault();
    }
}

TEST(ShippedStages, FollowTheCurveWhenPlayedAgain)
{
    const StageBook book(Shipped);
    for (const AuthoredStage& stage : book.stages) {
        for (size_t part = 0; part < stage.parts.size(); ++part) {
            // A copy, because its wins may be replaced by newly counted ones.
            Deal deal = stage.deals.at(part);
            // Playing takes long, so normally only each seventh stage is played again; the others
            // are judged by their stored wins.
            if (std::getenv("FERNHILL_LONG_TESTS") || stage.number % 7 == 0) {
                for (auto& [colours, variant] : deal.variants)
                    variant.wins = SimplePlayer(Dealt(stage.parts[part], colours, deal.seed)).CountWins(Deal::Plays);
            }
            EXPECT_TRUE(MeetsAim(deal, Aim::Of(book, stage, part))) << "stage " << stage.number;
        }
    }
}

TEST(ShippedStages, AreVariedAndGrowAsPlanned)
{
    std::map<std::string, int> lastSeen;
    std::set<std::string> heaps;
    for (const AuthoredStage& stage : StageBook(Shipped).stages) {
        SCOPED_TRACE(stage.number);
        // 0 when the figure is new, as the map starts each entry at 0. A figure last seen at stage
        // 5 may return at 16 but not at 15.
        const int last = std::exchange(lastSeen[stage.figure], stage.number);
        EXPECT_TRUE(last == 0 || stage.number - last > 10);
        // Inserting fails for a text that is already there, so no two stages may share a heap.
        EXPECT_TRUE(heaps.insert(stage.place["heap"].text).second);

        const RunningStage heap(stage.parts.back());
        const int tiles = heap.GetBlockCount(), layers = heap.GetLayerCount();
        // The first half of each condition exempts the stages to which the rule doesn't apply; the
        // tiles of stages 4 to 9 are left open.
        EXPECT_TRUE(stage.number > 3 || (tiles >= 18 && tiles <= 36));
        EXPECT_TRUE(stage.number < 10 || (tiles >= 72 && tiles <= 144 && layers >= 4 && layers <= 6));
        EXPECT_TRUE(stage.number >= 6 || heap.BlindBlockGroups().empty());
        EXPECT_TRUE(stage.number >= 12 || stage.parts.size() == 1);
    }
    // One entry for each figure, so this counts the different ones.
    EXPECT_GE(lastSeen.size(), 40u);
}

} // namespace
} // namespace fernhill::content
