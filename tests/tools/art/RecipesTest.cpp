/*
 * Tests recipes in two ways. The game's own art folder is read and drawn once for a whole suite,
 * whose tests then compare sizes, edges and pixels. Small YAML texts go through a temporary folder
 * instead, to check the messages for wrong rows and the fingerprints that follow from the data.
 */
#include "art/Recipes.h"
#include "art/ForAll.h"
#include "support/TemporaryFolder.h"

#include <algorithm>
#include <fstream>
#include <map>

using namespace fernhill::art;

namespace {

const std::filesystem::path ArtFolder = FERNHILL_ROOT "/content/art";

// Rows are `stride` bytes apart and a pixel takes four, the last of which is alpha in cairo's
// 32-bit format on a little-endian machine. With a stride of 40, the pixel at x = 2, y = 1 has its
// alpha at 40 + 8 + 3 = 51.
int Alpha(cairo_surface_t* picture, int x, int y)
{
    return cairo_image_surface_get_data(picture)[y * cairo_image_surface_get_stride(picture) + 4 * x + 3];
}

// The strongest pixel along the four edges.
int EdgeAlpha(cairo_surface_t* picture)
{
    const int width = cairo_image_surface_get_width(picture), height = cairo_image_surface_get_height(picture);
    int strongest = 0;
    for (int x = 0; x < width; ++x)
        strongest = std::max({strongest, Alpha(picture, x, 0), Alpha(picture, x, height - 1)});
    for (int y = 0; y < height; ++y)
        strongest = std::max({strongest, Alpha(picture, 0, y), Alpha(picture, width - 1, y)});
    return strongest;
}

// The length is given explicitly because pixel bytes may be zero, which would end a C string.
std::string Pixels(cairo_surface_t* picture)
{
    return {reinterpret_cast<const char*>(cairo_image_surface_get_data(picture)),
            static_cast<std::size_t>(cairo_image_surface_get_stride(picture)) *
                cairo_image_surface_get_height(picture)};
}

// The pictures of an art folder with a single file.
std::vector<Recipe> Read(const std::string& rows)
{
    const fernhill::tests::TemporaryFolder folder;
    // The unnamed stream closes at the end of this statement, so the rows are on disk before they
    // are read.
    std::ofstream(folder / "rows.yaml") << rows;
    return ReadRecipes(folder.Path());
}

// All of the game's pictures, drawn on several threads as the content compiler does.
class GamePictures : public testing::Test {
protected:
    static void SetUpTestSuite()
    {
        s_recipes = ReadRecipes(ArtFolder);
        // The size is settled before the threads start; each index then writes its own slot and
        // needs no lock.
        s_pictures.resize(s_recipes.size());
        ForAll(s_recipes.size(), [](std::size_t i) { s_pictures[i] = s_recipes[i].draw(); });
    }
    // Frees the surfaces when the suite ends instead of leaving them to the end of the program.
    static void TearDownTestSuite() { s_pictures.clear(); }

    static inline std::vector<Recipe> s_recipes;
    static inline std::vector<Surface> s_pictures;
};

} // namespace

TEST_F(GamePictures, HaveTheSizeThatWasPromised)
{
    // Without this, an art folder that yields no recipes would pass the loop unchecked.
    ASSERT_FALSE(s_recipes.empty());
    for (std::size_t i = 0; i < s_recipes.size(); ++i) {
        const Recipe& recipe = s_recipes[i];
        EXPECT_EQ(recipe.width, cairo_image_surface_get_width(s_pictures[i].get())) << recipe.name;
        EXPECT_EQ(recipe.height, cairo_image_surface_get_height(s_pictures[i].get())) << recipe.name;
        // Opposite borders may meet but not overlap: 10 and 10 fit a width of 20, not one of 19.
        EXPECT_LE(recipe.border.left + recipe.border.right, recipe.width) << recipe.name;
        EXPECT_LE(recipe.border.top + recipe.border.bottom, recipe.height) << recipe.name;
    }
}

TEST_F(GamePictures, AreNotCutOffAtTheirEdges)
{
    const auto isPart = [](const Recipe& recipe) { // of a house's picture
        return recipe.name.ends_with("_Bare") || recipe.name.ends_with("_Rail");
    };
    // Alpha runs to 255, so a faint edge of 39 still passes and 40 fails. Pictures of other
    // atlases are left out unless they belong to a house.
    for (std::size_t i = 0; i < s_recipes.size(); ++i)
        if (const std::string& atlas = s_recipes[i].atlas;
            !isPart(s_recipes[i]) &&
            (atlas == "Items" || atlas == "Town" || atlas == "Festive" || s_recipes[i].name.starts_with("House_")))
            EXPECT_LT(EdgeAlpha(s_pictures[i].get()), 40) << s_recipes[i].name;
}

TEST_F(GamePictures, ShowEveryItemInAnotherWay)
{
    std::map<std::string, std::string> seen;
    for (std::size_t i = 0; i < s_recipes.size(); ++i)
        if (s_recipes[i].atlas == "Items") {
            // The whole picture is the key. When an equal one is there already, emplace adds
            // nothing and returns the earlier entry, whose name goes into the message.
            const auto [twin, isNew] = seen.emplace(Pixels(s_pictures[i].get()), s_recipes[i].name);
            EXPECT_TRUE(isNew) << s_recipes[i].name << " looks like " << twin->second;
        }
}

TEST(Recipes, NameThePlaceOfAWrongRow)
{
    // Messages are compared whole. A mistake in a row names file and line, an unknown kind names
    // just the file, and a doubled name gives neither.
    const std::pair<const char*, const char*> rows[] = {
        {"Button:\n  Btn_A: {tone: fernn}", "rows.yaml:2: Btn_A: no colour 'fernn'"},
        {"LittleScene:\n  Lake: {sky: [fernn, mint]}", "rows.yaml:2: Lake: no colour 'fernn'"},
        {"Button:\n  Btn_A: {colour: fern}", "rows.yaml:2: Btn_A: nobody knows 'colour' here"},
        {"Card:\n  Card_A: {radius: wide}", "rows.yaml:2: Card_A: can't read 'wide'"},
        {"Knopf:\n  A: {}", "rows.yaml: nobody draws a 'Knopf'"},
        {"Mark:\n  A: tick\nShape:\n  A: disc", "two pictures are named 'A'"},
        {"House:\n  Bakery: {looks: [{look: Golden}]}", "rows.yaml:2: Bakery: there is no Look named 'Golden'"},
        {"Person:\n  Rosa: {style: bunn}", "rows.yaml:2: Rosa: nobody has the style 'bunn'"},
        {"Person:\n  Rosa: {wears: [glases]}", "rows.yaml:2: Rosa: nobody wears 'glases'"},
    };
    for (const auto& [text, message] : rows) {
        try {
            Read(text);
            // Reached only when Read didn't throw.
            ADD_FAILURE() << "accepted: " << text;
        } catch (const std::runtime_error& error) {
            EXPECT_STREQ(message, error.what());
        }
    }
}

TEST(Recipes, ChangeTheirFingerprintWithTheDataTheyShow)
{
    const auto fingerprints = [&](const std::string& roof) {
        std::map<std::string, std::string> found;
        for (const Recipe& recipe :
             Read("Look:\n  Summer: {roof: " + roof + "}\nHouse:\n  Hut: {looks: [{look: Summer}]}\n  Barn: {}\n"))
            found[recipe.name] = recipe.fingerprint;
        return found;
    };
    // The Look's roof is the one difference between the two. The Hut lists that Look and has to
    // change, while the Barn names none and has to stay as it was.
    auto before = fingerprints("fern"), after = fingerprints("rose");
    EXPECT_NE(before["House_Hut_2"], after["House_Hut_2"]);
    EXPECT_EQ(before["House_Barn_1"], after["House_Barn_1"]);
}
