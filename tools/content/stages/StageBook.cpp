/*
 * Loads the authored stages with their stored deals, and tells whether those deals still fit. The
 * constructor reads the stages first, because ReadSeeds attaches deals to stages already in the
 * list. FaultOfDeals then deals every part again with Dealt, once for each count from
 * ColourCounts, and plays the stored letters with Replay. WriteSeeds writes the deals in the
 * layout that ReadDeal reads, so the two must change together.
 */
#include "content/stages/StageBook.h"

#include "content/stages/Heap.h"
#include "game/tile_match/rules/TileTray.h"

#include <fstream>

namespace fernhill::content {

namespace {

constexpr int FirstAdjustedStage = 10;

AuthoredStage ReadStage(const Member& entry, const Source& warmUps)
{
    const Source& source = entry.value;
    source.Allow({"figure", "kind", "colours", "warmUp", "heap"});
    AuthoredStage stage{
        .number = source.WithText(entry.name).ToInt(), .figure = source.Need("figure").text, .place = source};
    if (const Source* kind = source.Find("kind")) {
        const auto named = EnumFromName<StageData::StageDifficuty>(kind->text);
        if (!named)
            kind->Fail("a stage is Normal, Hard or SuperHard");
        stage.kind = *named;
    }
    if (const Source* colours = source.Find("colours"))
        stage.colours = colours->ToInt();
    // The warm-up is added before the figure, so the figure is the last part. ColourCounts and
    // FaultOfDeals rely on that.
    if (const Source* name = source.Find("warmUp")) {
        if (!warmUps.Find(name->text))
            name->Fail("there is no warm-up '" + name->text + "'");
        stage.parts.push_back(ReadHeap(warmUps[name->text]));
    }
    stage.parts.push_back(ReadHeap(source.Need("heap")));
    return stage;
}

Deal ReadDeal(const Source& source)
{
    source.Allow({"colours", "seed", "plays"});
    Deal deal{.colours = source.Need("colours").ToInt(), .seed = source.Need("seed").ToInt()};
    for (const auto& [colours, play] : source.Need("plays").members)
        deal.variants[play.WithText(colours).ToInt()] = {play.Need("wins").ToInt(), play.Need("solution").text};
    return deal;
}

} // namespace

StageBook::StageBook(const std::filesystem::path& content)
    : loop(Source::Read(content / "stages/loop.yaml")),
      m_seedsFile(content / "stages/seeds.yaml"),
      m_difficulty(Source::Read(content / "tables/gamedatas/DynamicDifficulty.yaml"))
{
    const Source warmUps = Source::Read(content / "stages/warm_ups.yaml");
    for (const std::filesystem::path& file : FilesIn(content / "stages/figures")) {
        for (const Member& entry : Source::Read(file).members) {
            stages.push_back(ReadStage(entry, warmUps));
            // The number must equal the place in the list, as FollowsHardStage finds stages by
            // index. If 6 follows 4, the list has five entries by then and stage 5 is reported; a
            // repeated number fails as well.
            if (stages.back().number != std::ssize(stages))
                entry.value.Fail(Format("stage {0} is missing", stages.size()));
        }
    }
    const Source config = Source::Read(content / "tables/gamedatas/TileMatchConfig.yaml");
    // The loop may start right after the last stage but no later: with 40 stages, 41 passes and 42
    // fails.
    if (const Source& loopStart = config.Need("startLoopLevel"); loopStart.ToInt() > std::ssize(stages) + 1)
        loopStart.Fail(Format("stage {0} is missing", stages.size() + 1));
    ReadSeeds();
}

void StageBook::ReadSeeds()
{
    // Without the file the stages keep empty deals, which FaultOfDeals reports.
    if (!std::filesystem::exists(m_seedsFile))
        return;
    const Source seeds = Source::Read(m_seedsFile);
    for (AuthoredStage& stage : stages) {
        if (const Source* deals = seeds.Find(ToText(stage.number)))
            std::ranges::transform(deals->Items(), std::back_inserter(stage.deals), ReadDeal);
    }
}

void StageBook::WriteSeeds() const
{
    // Opening the file empties it, so all that is to be kept must already be in `stages`. Deals of
    // a number that has no stage were not read and are dropped here.
    std::ofstream out(m_seedsFile);
    out << "# Written by `fernhill_stages search`. For each part of a stage: its colours and seed, and for each colour "
           "count\n"
           "# that it can get, the simple player's wins in 200 plays and one solution.\n";
    for (const AuthoredStage& stage : stages) {
        if (!stage.deals.empty())
            out << stage.number << ":\n";
        for (const Deal& deal : stage.deals) {
            out << "  - colours: " << deal.colours << "\n    seed: " << deal.seed << "\n    plays:\n";
            for (const auto& [colours, play] : deal.variants)
                out << "      " << colours << ": {wins: " << play.wins << ", solution: " << play.solution << "}\n";
        }
    }
    // A failed open or write leaves the stream in its failed state, so one test at the end covers
    // them all.
    if (!out.flush())
        throw GameError("Can't write " + m_seedsFile.string());
}

bool StageBook::FollowsHardStage(const AuthoredStage& stage) const
{
    // Index number - 2 is the stage before: stage 5 looks at stages[3], which is stage 4. Stage 1
    // has none before it.
    return stage.number > 1 && stages[size_t(stage.number - 2)].kind != StageData::StageDifficuty::Normal;
}

std::vector<int> StageBook::ColourCounts(const AuthoredStage& stage, size_t part, int colours) const
{
    // Only the last part, the figure, of stages from FirstAdjustedStage on can get other counts.
    if (stage.number < FirstAdjustedStage || part + 1 < stage.parts.size())
        return {colours};
    // The set sorts the counts and merges equal ones, which the clamp can produce: from 2 colours,
    // changes of -1 and -3 both give 1.
    std::set<int> counts{colours};
    const auto add = [&](int change) { counts.insert(std::clamp(colours + change, 1, GameUitil::MaxColorCount)); };
    for (const char* grade : {"A_DificultyColor", "B_DificultyColor", "C_DificultyColor"})
        add(m_difficulty.Need(grade).ToInt());
    for (const Source& row : m_difficulty.Need("FailColorConfigs").Items()) {
        // These rows apply only to their own source count, and their change is a reduction, hence
        // the minus.
        if (row.Need("sourceColor").ToInt() == colours)
            add(-row.Need("changeColor").ToInt());
    }
    return {counts.begin(), counts.end()};
}

std::string StageBook::FaultOfDeals(const AuthoredStage& stage) const
{
    // This comes first, since the checks below index the deals by part and take the last one as
    // the figure's.
    if (stage.deals.size() != stage.parts.size())
        return "it needs a seed for each part";
    if (stage.colours != 0 && stage.colours != stage.deals.back().colours)
        return "its seed is for another colour count";
    for (size_t part = 0; part < stage.parts.size(); ++part) {
        const Deal& deal = stage.deals[part];
        if (deal.seed == 0)
            return "seed 0 would deal at random";
        if (deal.colours < 1 || deal.colours > GameUitil::MaxColorCount)
            return "a part has 1 to 18 colours";
        // Every count that the difficulty may choose needs its own solution, not just the stored
        // one, because the same seed is dealt anew for each.
        for (const int colours : ColourCounts(stage, part, deal.colours)) {
            const auto variant = deal.variants.find(colours);
            if (variant == deal.variants.end() ||
                !Replay(Dealt(stage.parts[part], colours, deal.seed), variant->second.solution))
                return Format("no solution replays with {0} colours", colours);
        }
    }
    return {};
}

RunningStage Dealt(const StagePart& part, int colours, int seed)
{
    // Count and seed are set before the colours are generated, so that the search, the check and
    // the compiler get the same deal from the same numbers.
    RunningStage dealt(part);
    dealt.SetColorCount(colours);
    dealt.SetSeed(seed);
    dealt.GenerateRandomColor();
    return dealt;
}

// Plays on its own copy of the part. A letter is an index into the tiles open at that moment, so
// the list is fetched again before each move: "c" takes the third open tile.
std::optional<std::vector<TilePosition>> Replay(RunningStage part, std::string_view solution)
{
    TileTray tray;
    std::vector<RunningStage::Tile> open;
    std::vector<TilePosition> moves;
    for (const char letter : solution) {
        part.GetOpenTiles(open);
        // An unknown letter gives npos, which is beyond any list and so fails here too.
        const size_t choice = Deal::Letters.find(letter);
        if (choice >= open.size())
            return std::nullopt;
        moves.push_back(open[choice].pos);
        tray.Add(part.Take(moves.back()));
        // Measured after every tile, so a solution that fills the tray fails even if more letters
        // follow.
        if (tray.Size() >= TileTray::Slots)
            return std::nullopt;
    }
    return part.GetBlockCount() == 0 && tray.Size() == 0 ? std::optional(moves) : std::nullopt;
}

} // namespace fernhill::content
