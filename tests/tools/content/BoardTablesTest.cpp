/*
 * Checks that the board compiler refuses content that would break the game. For each case the
 * shipped files are copied to a temporary folder, one passage is replaced and the tables are built
 * from the result. The text of the exception is then searched for the expected words.
 */
#include "content/board/BoardTables.h"
#include "engine/base/values/Text.h"
#include "engine/device/Files.h"
#include "support/TemporaryFolder.h"

#include <fstream>
#include <gtest/gtest.h>

namespace fernhill::content {
namespace {

const std::filesystem::path Shipped = FERNHILL_ROOT "/content";

// What the compiler says to the shipped files with one passage replaced.
std::string RefusalOf(const std::string& file, std::string_view passage, std::string_view replacement)
{
    const tests::TemporaryFolder folder;
    for (const char* part : {"board", "art", "tables/gamedatas"}) {
        std::filesystem::create_directories(folder / part);
        // Without the recursive option this copies just the files directly in the folder, not
        // those in its subfolders.
        std::filesystem::copy(Shipped / part, folder / part);
    }
    const std::string text = engine::Files::Read(Shipped / file).value();
    std::ofstream(folder / file) << engine::Replace(text, passage, replacement);
    try {
        // Building the object is the whole check; a refusal arrives as an exception.
        BoardTables tables(folder.Path());
    } catch (const std::exception& error) {
        return error.what();
    }
    return "nothing";
}

TEST(BoardTables, RefuseWhatWouldBreakTheBoard)
{
    struct Case {
        const char *file, *passage, *replacement, *refusal;
    };
    // The passages are quoted from the shipped files, so a change of content there may need one
    // here. Some replacements lean on YAML: `[3] #` turns the rest of the line into a comment and
    // leaves a list of one, and a minus before a number makes it negative.
    const Case cases[] = {
        {"board/orders.yaml", "wants: Loaf", "wants: Lof", "there is no item 'Lof'"},
        {"board/orders.yaml", "wants: Loaf", "wants: Scissors", "no producer gives"},
        {"board/chains.yaml", "id: [3, 4]", "id: [14, 4]", "renamed"},
        {"board/chains.yaml", "id: [3, 4]", "id: [30, 4]", "building orders"},
        {"board/chains.yaml", "id: [3, 4]", "id: [3, 1]", "is taken"},
        {"board/chains.yaml", "also: Bakery", "also: Cafe", "names each item once"},
        {"board/chains.yaml", "also: Bakery", "also: Flowers", "has retired"},
        {"board/chains.yaml", "retires:", "retire:", "means nothing here"},
        {"board/specials.yaml", "id: 53", "id: 55", "the magic hat"},
        {"board/specials.yaml", "type: Exp", "type: Coin", "Coin"},
        {"board/first_board.yaml", "~Sprout", "~Bouquet", "never be free"},
        {"board/first_board.yaml", "Baker’s basket", "~Baker’s basket", "has to stand here"},
        {"board/tuning.yaml", "bubbleExistTime: ", "bubbleExistTime: -", "above 0"},
        {"tables/gamedatas/MergeAppSettingData.yaml", "copyCamConfig: [", "copyCamConfig: [3] #", "each level"},
        {"tables/gamedatas/AutoTaskSettingData.yaml", "openLevel: 999999", "openLevel: 30", "never opens"},
    };
    for (const auto& [file, passage, replacement, refusal] : cases) {
        const std::string said = RefusalOf(file, passage, replacement);
        // A part of the message is enough, so its other words may change freely.
        EXPECT_NE(said.find(refusal), std::string::npos) << replacement << " gave " << said;
    }
}

} // namespace
} // namespace fernhill::content
