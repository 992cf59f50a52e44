/*
 * Compiles the stage book into JSON held in memory, which AddTo later hands out by bundle. The
 * constructor checks a stage with FaultOfDeals before it compiles it, because Compiled and
 * AddSolutions use the deals without checking them again. CompileLoop runs last and sorts the
 * later stages into pools, from which the loop's slots choose.
 */
#include "content/stages/Stages.h"

#include "content/stages/Solution.h"
#include "content/stages/StageBook.h"
#include "framework/data/GameSerialization.h"
#include "game/tile_match/stages/LoopStageManager.h"

namespace fernhill::content {

namespace {

// The tables are read when the game starts, long before the stages' bundle is loaded.
constexpr std::string_view FileBundle = "ui/ui_tilematch", TableBundle = "datas/gamedatas";

// The row type's record name becomes the file name, so renaming a record renames its table.
template <class Row>
std::pair<std::string, std::string> TableOf(std::vector<Row> rows)
{
    return {std::string(RecordName<Row>()) + ".json", ToRecordJson(JsonTemplate<Row>{std::move(rows)})};
}

StageData Compiled(const AuthoredStage& stage)
{
    StageData data{.stageParts = stage.parts, .Difficuty = stage.kind, .Version = 1};
    // ReadHeap leaves seed and colour count unset; they come from the deal with the same index.
    for (size_t part = 0; part < stage.parts.size(); ++part) {
        data.stageParts[part].Seed = stage.deals[part].seed;
        data.stageParts[part].ColorCount = stage.deals[part].colours;
    }
    return data;
}

void AddSolutions(const StageBook& book, const AuthoredStage& stage, std::vector<Solution>& solutions)
{
    for (size_t part = 0; part < stage.parts.size(); ++part) {
        const Deal& deal = stage.deals[part];
        for (const int colours : book.ColourCounts(stage, part, deal.colours)) {
            // at() and value() throw for a missing or failing solution. FaultOfDeals has already
            // replayed the same counts, so a checked stage passes.
            const auto taps = Replay(Dealt(stage.parts[part], colours, deal.seed), deal.variants.at(colours).solution);
            solutions.push_back({stage.number, int(part), colours, taps.value()});
        }
    }
}

// The order matters: GroupOf numbers the pools from 1, so Normal is 1 and Easy 4. Both loop tables
// are linked by these numbers.
enum class Pool { Normal, Hard, SuperHard, Easy };
ENUM_NAMES(Pool, Normal, Hard, SuperHard, Easy)

int GroupOf(Pool pool)
{
    return int(pool) + 1;
}

// A stage's own difficulty comes first: a Hard stage after a Hard one stays in Hard, and only
// other stages after a hard one count as Easy.
Pool PoolOf(const StageBook& book, const AuthoredStage& stage)
{
    switch (stage.kind) {
    case StageData::StageDifficuty::Hard: return Pool::Hard;
    case StageData::StageDifficuty::SuperHard: return Pool::SuperHard;
    default: return book.FollowsHardStage(stage) ? Pool::Easy : Pool::Normal;
    }
}

} // namespace

Stages::Stages(const std::filesystem::path& content)
{
    // Without the directory all members stay empty and AddTo adds nothing.
    if (!std::filesystem::exists(content / "stages"))
        return;
    const StageBook book(content);
    std::vector<StageColorConfig> colours;
    std::vector<Solution> solutions;
    for (const AuthoredStage& stage : book.stages) {
        if (const std::string fault = book.FaultOfDeals(stage); !fault.empty())
            stage.place.Fail(Format("stage {0}: {1}; run `fernhill_stages search`", stage.number, fault));
        m_files.emplace_back(Format("Stage{0}_1.json", stage.number), ToRecordJson(Compiled(stage)));
        // The first deal is the warm-up's if the stage has one, otherwise the figure's.
        colours.push_back({stage.number, stage.deals.front().colours, stage.deals.front().colours});
        AddSolutions(book, stage, solutions);
    }
    m_tables.push_back(TableOf(colours));
    m_solutions = ToRecordJson(solutions);
    CompileLoop(book);
}

void Stages::CompileLoop(const StageBook& book)
{
    book.loop.Allow({"poolsFrom", "slots"});
    std::vector<StagePool> pools;
    for (const AuthoredStage& stage : book.stages) {
        if (stage.number >= book.loop.Need("poolsFrom").ToInt())
            pools.push_back({stage.number, GroupOf(PoolOf(book, stage))});
    }
    std::vector<LoopPool> slots;
    for (const Source& slot : book.loop.Need("slots").Items()) {
        const auto pool = EnumFromName<Pool>(slot.text);
        // An unknown name and a pool without stages both fail here, so the pools must be collected
        // before the slots are read.
        if (!pool || std::ranges::count(pools, GroupOf(*pool), &StagePool::group) == 0)
            slot.Fail("the pool '" + slot.text + "' is empty");
        // The size before the push gives the number, so slots count from 1.
        slots.push_back({int(slots.size()) + 1, GroupOf(*pool)});
    }
    if (slots.empty())
        book.loop.Fail("the loop has no slots");
    m_tables.push_back(TableOf(pools));
    m_tables.push_back(TableOf(slots));
}

// Appends to what the bundle already holds; a bundle with another name gets nothing.
void Stages::AddTo(const std::string& bundle, Entries& entries) const
{
    if (bundle == FileBundle)
        entries.insert(entries.end(), m_files.begin(), m_files.end());
    if (bundle == TableBundle)
        entries.insert(entries.end(), m_tables.begin(), m_tables.end());
}

} // namespace fernhill::content
