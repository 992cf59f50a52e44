/*
 * A command line tool for the seeds that deal the stages' tiles. Each command loads the StageBook
 * from the content folder: "search" replaces deals that are faulty or miss their aim and stores
 * them, while "curve" and "sheet" only read the book. Run returns 0 for success, 1 for an
 * incomplete search and 2 for a wrong command; main turns exceptions into 1.
 */
#include "stages/HeapSheet.h"
#include "stages/SeedSearch.h"

#include <iostream>

namespace {

using namespace fernhill;
using namespace fernhill::content;

constexpr const char* Usage = R"(Run it in the project's folder:
  fernhill_stages search          finds seeds for the stages that have none, or whose heap or aim has changed
  fernhill_stages curve           prints the stored win rates as the table in content/README.md
  fernhill_stages sheet OUT.png   draws all figures
)";

bool NeedsSearch(const StageBook& book, const AuthoredStage& stage)
{
    // This check must come first: the loop below takes a deal for each part by index.
    if (!book.FaultOfDeals(stage).empty())
        return true;
    for (size_t part = 0; part < stage.parts.size(); ++part) {
        if (!MeetsAim(stage.deals[part], Aim::Of(book, stage, part)))
            return true;
    }
    return false;
}

// Returns whether every stage has its seeds.
bool Search(StageBook& book)
{
    bool isComplete = true;
    for (AuthoredStage& stage : book.stages) {
        if (!NeedsSearch(book, stage))
            continue;
        stage.deals = SearchDeals(book, stage);
        // Written after each stage, so a search that is stopped midway keeps what it has found.
        book.WriteSeeds();
        // One stage without seeds makes the result false, but the search goes on with the others.
        isComplete &= !stage.deals.empty();
        std::cout << stage.number << " " << stage.figure << ": "
                  << (stage.deals.empty() ? "no seed meets the aim; change the heap" : "found") << std::endl;
    }
    return isComplete;
}

// One line for each 15 stages, so that the columns show the rhythm.
void PrintCurve(const StageBook& book)
{
    constexpr int Columns = 15;
    std::cout << "| Stages |";
    for (int column = 0; column < Columns; ++column)
        std::cout << " +" << column << " |";
    std::cout << "\n|--:|";
    for (int column = 0; column < Columns; ++column)
        std::cout << "--:|";
    for (const AuthoredStage& stage : book.stages) {
        // Stages 1, 16 and 31 begin a line, so stage 18 stands under +2. This relies on the stages
        // being in the order of their numbers.
        if (stage.number % Columns == 1)
            std::cout << "\n| " << stage.number << " |";
        // The figure is the last part; warm-ups aren't shown. A missing deal throws here and ends
        // the command.
        const Deal& deal = stage.deals.at(stage.parts.size() - 1);
        const char* bold = stage.kind == StageData::StageDifficuty::Normal ? "" : "**";
        // Multiplied before dividing, as the whole-number division would otherwise turn every rate
        // below 100 % into 0. The percentage is rounded down.
        std::cout << " " << bold << deal.variants.at(deal.colours).wins * 100 / Deal::Plays << bold << " |";
    }
    std::cout << "\n";
}

int Run(const std::vector<std::string>& arguments)
{
    const std::string command = arguments.empty() ? "" : arguments.front();
    if (command == "search") {
        StageBook book("content");
        return Search(book) ? 0 : 1;
    }
    if (command == "curve") {
        PrintCurve(StageBook("content"));
        return 0;
    }
    if (command == "sheet" && arguments.size() == 2) {
        DrawHeapSheet(StageBook("content").stages, arguments.back());
        return 0;
    }
    std::cerr << Usage;
    return 2;
}

} // namespace

int main(int count, char** arguments)
{
    try {
        // Skips the program's name, so the command is the first element.
        return Run({arguments + 1, arguments + count});
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
