#include "content/little_games/LittleGames.h"
#include "engine/base/values/Text.h"
#include "engine/device/Files.h"
#include "support/TemporaryFolder.h"

#include <fstream>
#include <gtest/gtest.h>

namespace fernhill::content {
namespace {

const std::filesystem::path Shipped = FERNHILL_ROOT "/content";

// What the compiler says to the shipped games with one passage of Woodland Walk replaced.
std::string RefusalOf(std::string_view passage, std::string_view replacement)
{
    const tests::TemporaryFolder folder;
    for (const char* part : {"board", "art", "tables", "little_games", "styles"}) {
        std::filesystem::copy(Shipped / part, folder / part, std::filesystem::copy_options::recursive);
    }
    constexpr char file[] = "little_games/games/Forest.yaml";
    const std::string text = engine::Files::Read(Shipped / file).value();
    const size_t at = text.find(passage);
    if (at == std::string::npos)
        return "no such passage";
    std::ofstream(folder / file) << std::string(text).replace(at, passage.size(), replacement);
    try {
        Names names;
        const BoardTables board(folder.Path());
        const Layouts layouts(folder / "styles", names);
        LittleGames games(folder.Path(), board, layouts, names);
    } catch (const std::exception& error) {
        return error.what();
    }
    return "nothing";
}

TEST(LittleGames, RefuseWhatCouldNotBePlayed)
{
    struct Case {
        const char *passage, *replacement, *refusal;
    };
    const Case cases[] = {
        {"kind: MergeChain", "kind: Chain", "a game is a Ball"},
        {"Chestnut: {", "Chesnut: {", "there is no item 'Chesnut'"},
        {"targets:", "target:", "'target'"},
        {"~T0", "~X0", "is no cell"},
        {"~T0", "~T9", "nothing could free it"}, // the deer is the last of its chain
        {"board:", "board:\n  - \". . . . . . . .\"", "rows"},
    };
    EXPECT_EQ(RefusalOf("title:", "title:"), "nothing");
    for (const auto& [passage, replacement, refusal] : cases) {
        const std::string said = RefusalOf(passage, replacement);
        EXPECT_NE(said.find(refusal), std::string::npos) << replacement << " gave " << said;
    }
}

} // namespace
} // namespace fernhill::content
