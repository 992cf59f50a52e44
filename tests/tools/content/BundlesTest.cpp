/*
 * Runs the bundle compiler on a tiny project that the fixture writes to a temporary folder. The
 * tests rewrite single source files and compile again, then look at the number of bundles made, at
 * the bytes in the output folder or at the error message. They cover style arguments, incremental
 * builds against fresh ones, and names that can't be resolved.
 */
#include "content/Bundles.h"
#include "engine/device/Files.h"
#include "support/TemporaryFolder.h"

#include <fstream>
#include <gtest/gtest.h>
#include <regex>

namespace fernhill::content {
namespace {

const std::filesystem::path Rules = FERNHILL_ROOT "/content/names.yaml";

// A very small game: a window, a table, a sound and three pictures.
class BundlesTest : public testing::Test {
protected:
    BundlesTest()
    {
        std::filesystem::create_directories(folder / "content/motions");
        std::filesystem::create_directories(folder / "tools/content/sound");
        std::filesystem::copy(Rules, folder / "content/names.yaml");
        // This text is never built, but it counts as an input: the compiler has to notice when it
        // changes.
        Write("tools/art/Draw.cpp", "how pictures are drawn");
        // Declares four bundles, which is the number that a first Compile returns.
        Write("content/bundles.yaml", "resources: {atlases: [Common]}\nui/ui_sign:\nsounds:\nlang: {texts: English}");
        Write("content/sounds/all.yaml", "sounds: {Tap: {notes: [{pitch: C5}]}}");
        Write("content/texts/English/all.yaml", "start: {Hello: Hello}\nBye: Good bye");
        // `$look` and `$key` are filled from `args` unless the user of the style gives them:
        // `look: Large` turns `Sign_$look` into `Sign_Large`. `plain sign` passes on to `sign`
        // without arguments of its own, and `caption` has a `key` of its own with the same
        // default.
        Write("content/styles/parts.yaml",
              "sign:\n  args: {look: Small, picture: Sign_$look, key: Bye}\n  +Image: {sprite: $picture}\n"
              "  +Label: {style: Ink}\n  +UILocalization: {key: $key}\n"
              "plain sign: {is: sign}\n"
              "caption: {args: {key: Bye}, Text: {+Label: {style: Ink}, +UILocalization: {key: $key}}}\n");
        Write("content/tables/resources/TextStyles.yaml", "values: [{name: Ink}]");
        Write("content/tables/resources/SkinConfig.yaml", "heads: [{head: Head}]");
        Write("content/layouts/ui_sign/UISign.yaml", "Small: {is: sign}\nLarge: {is: sign, look: Large, key: Hello}");
        Write("content/art/some.yaml", Pictures);
        // Makes `Head` another name for a picture, so that the skin table above finds one.
        Write("content/art/aliases.yaml", "Head: Sign_Small");
    }

    // Replaces the whole file and makes its folders when they are missing. The stream is closed on
    // return, so a Compile that follows sees the text.
    void Write(const std::string& file, std::string_view text)
    {
        std::filesystem::create_directories((folder / file).parent_path());
        std::ofstream(folder / file) << text;
    }

    static std::string Song(const std::string& notes)
    {
        return "Song:\n  bundle: sounds\n  form: a\n  players: {flute: {plays: Flute}}\n"
               "  parts:\n    a: {chords: C | F, flute: G4 | " +
               notes + "}";
    }

    int Compile(const char* out = "out") { return Bundles(folder / "content", folder / out).Compile(); }

    // Maps each file's path below the output folder to its bytes, so comparing two such maps finds
    // missing, additional and differing files alike.
    std::map<std::string, std::string> Written(const char* out)
    {
        std::map<std::string, std::string> files;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder / out)) {
            if (entry.is_regular_file())
                files[std::filesystem::relative(entry.path(), folder / out)] = *engine::Files::Read(entry.path());
        }
        return files;
    }

    static constexpr const char* Pictures = "atlas: Common\nCard: {Sign_Small: {radius: 10}, Sign_Large: {radius: 20}}";
    const tests::TemporaryFolder folder;
};

TEST_F(BundlesTest, AnArgumentReachesEveryStyleOfAList)
{
    // Puts a single node into the layout, compiles over the earlier output and returns the bytes
    // of the window's bundle.
    const auto compiled = [&](const std::string& node) {
        Write("content/layouts/ui_sign/UISign.yaml", "Small: " + node);
        Compile();
        return Written("out").at("ui/ui_sign.bundle");
    };
    const std::string expected = compiled("{is: sign, key: Hello, Text: {+Label: {style: Ink}, "
                                          "+UILocalization: {key: Hello}}}");
    // The default key is Bye, so a style that the argument doesn't reach would give other bytes
    // than the spelled-out Hello. EXPECT_TRUE keeps those bytes out of the failure message.
    for (const char* styles : {"[sign, caption]", "[plain sign, caption]", "[caption, plain sign]"})
        EXPECT_TRUE(compiled(std::string("{key: Hello, is: ") + styles + "}") == expected) << styles;
}

TEST_F(BundlesTest, WhatIsTakenOverIsAsIfItWasMadeAnew)
{
    EXPECT_EQ(Compile(), 4);
    // Nothing has changed since, so nothing is made again.
    EXPECT_EQ(Compile(), 0);
    // The number is how many bundles the change makes anew. The changes pile up, as no file is put
    // back: `ui/new` is added and later dropped again, which makes no bundle but still has to
    // leave the same files as a fresh build.
    const std::tuple<const char*, std::string, int> changes[] = {
        {"content/texts/English/all.yaml", "start: {Hello: Hi}\nBye: Bye", 2},
        {"content/art/some.yaml",
         "atlas: Common\nCard: {Sign_Small: {radius: 30}, New: {radius: 5}, Sign_Large: {radius: 20}}", 1},
        {"content/art/aliases.yaml", "Head: Sign_Large", 1},
        {"tools/art/Draw.cpp", "pictures are drawn in another way", 1},
        {"content/sounds/all.yaml", "sounds: {Tap: {notes: [{pitch: D5}]}}", 1},
        {"tools/art/main.cpp", "this draws nothing for the game", 0},
        {"content/bundles.yaml",
         "resources: {atlases: [Common]}\nui/ui_sign:\nsounds:\nlang: {texts: English}\nui/new:", 1},
        {"content/bundles.yaml", "resources: {atlases: [Common]}\nui/ui_sign:\nsounds:\nlang: {texts: English}", 0},
        {"content/music/Song.yaml", Song("C5 D5"), 1},
    };
    for (const auto& [file, text, bundles] : changes) {
        SCOPED_TRACE(file);
        Write(file, text);
        EXPECT_EQ(Compile(), bundles);
        // With the folder gone, the next Compile has nothing to take over and makes every bundle
        // from its sources.
        std::filesystem::remove_all(folder / "new");
        Compile("new");
        EXPECT_EQ(Written("out"), Written("new"));
    }

    // The sources are the same as in the last round, so the damaged bundle alone is made again and
    // `new` still serves for comparison.
    std::filesystem::resize_file(folder / "out/resources.bundle", 100); // by a power cut
    EXPECT_EQ(Compile(), 1);
    EXPECT_EQ(Written("out"), Written("new"));
}

TEST_F(BundlesTest, RefusesNamesThatNothingHas)
{
    const std::tuple<const char*, std::string, const char*> cases[] = {
        {"content/layouts/ui_sign/UISign.yaml", "Small:\n  is: sing",
         "ui_sign/UISign.yaml:2: there is no style 'sing'"},
        {"content/layouts/ui_sign/UISign.yaml", "Small:\n  is: sign\n  look: Tiny",
         "ui_sign/UISign.yaml:3: there is no picture 'Sign_Tiny'"},
        {"content/layouts/ui_sign/UISign.yaml", "Small:\n  +Button:\n    pressed: Sing",
         "ui_sign/UISign.yaml:3: there is no picture 'Sing'"},
        {"content/layouts/ui_sign/UISign.yaml", "Small: {is: sign, key: Hallo}",
         "ui_sign/UISign.yaml:1: there is no text 'Hallo'"},
        {"content/layouts/ui_sign/UISign.yaml", "Small: {is: sign, wide: large}",
         "ui_sign/UISign.yaml:1: 'wide' takes a box, [left, top, scale] or a scale"},
        {"content/layouts/ui_sign/UISign.yaml", "Fx: {+Particles: {plan: Sparks}}",
         "ui_sign/UISign.yaml:1: there is no plan 'Sparks'"},
        {"content/tables/resources/TextStyles.yaml", "values: [{name: Pencil}]",
         "styles/parts.yaml:4: there is no TextStyles.name 'Ink'"},
        {"content/tables/resources/SkinConfig.yaml", "heads:\n  - {head: Face}",
         "resources/SkinConfig.yaml:2: there is no picture 'Face'"},
        {"content/motions/some.yaml", "motions: {A: {clip: Sway}}", "motions/some.yaml:1: there is no clip 'Sway'"},
        {"content/motions/some.yaml", "windows: {UISign: {show: Open}}",
         "motions/some.yaml:1: there is no motion 'Open'"},
        {"content/music/Song.yaml", Song("C5 H5"),
         "music/Song.yaml:6: Song, part 'a', flute, bar 2: 'H5' is no note, number, '.', '-' or 'x'"},
        {"content/music/Song.yaml", Song("C5 C12"), "flute, bar 2: 'C12' is no note"},
        {"content/music/Song.yaml", Song("C5") + "\n  tempo: 0", "music/Song.yaml:7: `tempo` is more than 0"},
        {"content/music/Song.yaml", std::regex_replace(Song("C5"), std::regex("form: a"), "form: ''"),
         "music/Song.yaml:3: Song: the form names no part"},
        {"content/music/Song.yaml", Song("C5 | E5"),
         "music/Song.yaml:6: Song, part 'a', flute, bar 3: the line ends here, but the chords have 2 bars"},
        {"content/bundles.yaml", "resources: {atlases: [Comon]}",
         "content/bundles.yaml:1: there is no atlas or picture 'Comon'"},
        {"content/texts/English/more.yaml", "Bye: Farewell", "English/more.yaml:1: the text 'Bye' is there already"},
        {"content/texts/French/all.yaml", "start: {Hello: Salut}\nBye: Au revoir",
         "no bundle takes these:\n  texts/French/"},
        {"content/texts/French/all.yaml", "start: {Hello: Salut}", "English/all.yaml:2: texts/French lacks 'Bye'"},
        {"content/texts/French/all.yaml", "Hello: Salut\nBye: Au revoir",
         "French/all.yaml:1: 'Hello' stands below 'start' in one language only"},
        {"content/texts/French/all.yaml", "start: {Hello: Salut}\nBye: Au revoir, {0}",
         "French/all.yaml:2: 'Bye' has other placeholders than \"Good bye\""},
        {"content/texts/French/all.yaml", "start: {Hello: Salut}\nBye: '{0:jour|jours}'",
         "French/all.yaml:2: 'Bye' has other placeholders than \"Good bye\""},
        {"content/texts/French/all.yaml", "start: {Hello: Salut}\nBye: Au revoir\nOui: Oui",
         "French/all.yaml:3: English has no text 'Oui'"},
    };
    for (const auto& [file, text, mistake] : cases) {
        SCOPED_TRACE(text);
        // Empty when the case adds a new file.
        const auto before = engine::Files::Read(folder / file);
        Write(file, text);
        std::string what;
        try {
            Compile();
        } catch (const std::exception& error) {
            // Stays empty when Compile succeeds, and then the search below fails the test.
            what = error.what();
        }
        EXPECT_NE(what.find(mistake), std::string::npos) << what;
        // A refused project must leave no output at all, so the folder needn't be cleared between
        // cases.
        EXPECT_FALSE(std::filesystem::exists(folder / "out")) << "something was written all the same";
        // Puts the old text back or removes the added file, so that mistakes don't add up. The
        // cast gives both branches the type void.
        before ? Write(file, *before) : (void)std::filesystem::remove(folder / file);
    }
    // The loop removed the French file but not its folder, which is empty now. The full count
    // afterwards shows that the project is whole again.
    std::filesystem::remove(folder / "content/texts/French");
    EXPECT_EQ(Compile(), 4);
}

} // namespace
} // namespace fernhill::content
