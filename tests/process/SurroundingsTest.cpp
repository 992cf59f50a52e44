/*
 * Starts the built game as a child process with a temporary user folder and judges it from
 * outside: by its exit code, its error output, the colours on the display and the files it leaves.
 * Player prepares the folder, the save and the environment; Surroundings adds a virtual desktop. A
 * test arranges the trouble before Start, because the process gets the environment as it is then.
 * After that it waits for a log text or a button's colour, acts, and reads what is left.
 */
#include "framework/save/SaveContent.h"
#include "process/Desktop.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <csignal>
#include <fstream>

// The real program as a process, in surroundings that go wrong. The tests with a display are long tests; they leave a
// picture of each message in build/pictures.

namespace fernhill::tests {
namespace {

namespace fs = std::filesystem;

constexpr uint32_t MainButton = 0x469932, SecondButton = 0xECDABA, Banner = 0xB8402E;
constexpr char Keepsake[] = "Keepsake"; // a key of the player's save that must survive

void WriteFile(const fs::path& file, std::string_view bytes)
{
    std::ofstream(file, std::ios::binary) << bytes;
}

bool Contains(const std::string& text, std::string_view part)
{
    return text.find(part) != std::string::npos;
}

// A player with a save.
struct Player : testing::Test {
    Player()
    {
        SaveContent content;
        content.Set(Keepsake, 7);
        content.Set("GameInstalled", 1); // no intro film
        fs::create_directory(user);
        WriteFile(save, content.ToRaw());
        WriteFile(user / "preferences.json", R"({"DevelopMode": "1"})"); // logs when a state has loaded
    }
    // Unwritable takes the write permission from this folder. It comes back here, before the
    // members go, because an ordinary user can't delete anything in the folder without it.
    ~Player() override { fs::permissions(user, fs::perms::owner_all); }

    // Puts the program in front of the words and numbers the output, game1 and then game2, so two
    // running copies don't mix their logs. Process can't be copied or moved, so it has to be
    // returned directly as a temporary.
    Process Start(std::vector<std::string> words = {})
    {
        words.insert(words.begin(), program);
        return Process({words, environment, folder / ("game" + std::to_string(++starts))});
    }

    const TemporaryFolder folder;
    const fs::path user = folder / "user", save = user / "fernhill.save";
    fs::path program = FERNHILL_BUILD "/fernhill";
    // The names without a value are unset, so the game can't reach the desktop of whoever runs the
    // tests. Surroundings appends its DISPLAY behind the entry that unsets it, so the entries have
    // to take effect in order. The dummy driver needs no sound device.
    std::vector<std::string> environment{
        "FERNHILL_USER=" + user.string(), "DISPLAY",         "WAYLAND_DISPLAY", "XDG_RUNTIME_DIR",
        "SDL_AUDIODRIVER=dummy",          "LP_NUM_THREADS=1"};
    int starts = 0;
};

struct Surroundings : Player {
    // A skip returns from here and keeps the test body from running, so the tests may use desktop
    // without asking whether it is there.
    void SetUp() override
    {
        if (!std::getenv("FERNHILL_LONG_TESTS"))
            GTEST_SKIP() << "a long test";
        desktop.emplace(folder.Path());
        environment.push_back("DISPLAY=" + desktop->Name());
    }

    // The end of the process ends the wait too, so a failed start doesn't cost a minute. Both
    // conditions are asked again, since the wait may have run out or the game may have loaded and
    // then ended.
    static bool ReachesLogin(Process& game)
    {
        WaitUntil([&] { return Contains(game.Errors(), "LoadComplete:") || game.HasEnded(); });
        return !game.HasEnded() && Contains(game.Errors(), "LoadComplete:");
    }
    bool Shows(uint32_t colour)
    {
        return WaitUntil([&] { return desktop->Find(colour).has_value(); });
    }
    void Click(uint32_t button)
    {
        ASSERT_TRUE(Shows(button));
        desktop->Click(*desktop->Find(button));
    }
    void TakePicture(const std::string& name)
    {
        desktop->WritePng(fs::path(FERNHILL_BUILD).parent_path() / "pictures" / ("Surroundings_" + name + ".png"));
    }

    // The start writes the store too, but only a save of the running game has the countdowns.
    void ExpectClosingSave()
    {
        const SaveContent content = SaveContent::FromRaw(ReadFile(save));
        EXPECT_EQ(content.Get<int>(Keepsake), 7);
        EXPECT_TRUE(content.Has("CountDownString"));
    }

    // The game gets a content folder in which this archive is a copy of its own.
    fs::path OwnArchive(const std::string& name)
    {
        const fs::path shipped = fs::path(FERNHILL_BUILD).parent_path() / "content", own = folder / "content";
        fs::create_directory(own);
        for (const fs::path& file : fs::recursive_directory_iterator(shipped)) {
            const fs::path link = own / file.lexically_relative(shipped);
            fs::is_directory(file) ? void(fs::create_directory(link)) : fs::create_symlink(file, link);
        }
        // The link goes first: copy refuses an existing target, and damage written through a link
        // would hit the shipped archive.
        fs::remove(own / name);
        fs::copy(shipped / name, own / name);
        environment.push_back("FERNHILL_CONTENT=" + own.string());
        return own / name;
    }

    std::optional<Desktop> desktop;
};

// ---- What ends the start

struct Refusal {
    std::string name, message;
    std::function<void(Surroundings&)> arrange;
    bool leavesSaveUntouched = true;
    bool isSystemBox = false; // the game can't draw, so a desktop may show the message in a box
};

// The length stays the same, so a comparison of sizes can't notice this damage. The file must not
// be empty.
void FlipMiddleByte(const fs::path& file)
{
    std::string bytes = ReadFile(file);
    bytes[bytes.size() / 2] ^= 1;
    WriteFile(file, bytes);
}

// SaveWithoutRights is judged by the time of the save, which can be asked without the right to
// read it. NewerSave puts 99 into bytes 6 and 7, right behind the six letters FHSAVE. The rows
// with OwnArchive damage a private copy.
const Refusal Refusals[] = {
    {"SaveWithoutRights", "can't be opened", [](Surroundings& s) { fs::permissions(s.save, fs::perms::none); }},
    {"NewerSave", "from a newer Fernhill",
     [](Surroundings& s) { WriteFile(s.save, ReadFile(s.save).replace(6, 2, "99")); }},
    {"CutArchive", "ui/ui_login.bundle",
     [](Surroundings& s) { fs::resize_file(s.OwnArchive("ui/ui_login.bundle"), 99); }, false},
    {"FlippedArchive", "ui/ui_game.bundle", [](Surroundings& s) { FlipMiddleByte(s.OwnArchive("ui/ui_game.bundle")); },
     false},
    {"MissingArchive", "language/lang_en.bundle",
     [](Surroundings& s) { fs::remove(s.OwnArchive("language/lang_en.bundle")); }, false},
    {"FlippedFirstArchive", "missing or damaged",
     [](Surroundings& s) { FlipMiddleByte(s.OwnArchive("resources.bundle")); }, false},
    {"NoGL", "OpenGL ES 3",
     [](Surroundings& s) {
         // Three lookups lead to /missing: the folder of Mesa's drivers, the vendor library for
         // GLX and the vendor files for EGL. One left out could still lead to a working driver.
         for (const std::string drivers :
              {"LIBGL_DRIVERS_PATH", "__GLX_VENDOR_LIBRARY_NAME", "__EGL_VENDOR_LIBRARY_FILENAMES"})
             s.environment.push_back(drivers + "=/missing");
     },
     true, true},
    {"NoFonts", "No fonts",
     [](Surroundings& s) {
         WriteFile(s.folder / "fonts.conf", "<fontconfig></fontconfig>");
         s.environment.push_back("FONTCONFIG_FILE=" + (s.folder / "fonts.conf").string());
     },
     true, true},
};

struct Refused : Surroundings, testing::WithParamInterface<Refusal> {};
INSTANTIATE_TEST_SUITE_P(, Refused, testing::ValuesIn(Refusals), [](const auto& row) { return row.param.name; });

TEST_P(Refused, TheGameSaysWhyAndLosesNothing)
{
    const Refusal& row = GetParam();
    row.arrange(*this);
    // Taken after arrange, since NewerSave writes the save itself.
    const fs::file_time_type written = fs::last_write_time(save);

    Process game = Start();
    if (row.isSystemBox) {
        // A box may or may not appear, so this waits for the end and closes a window if one comes.
        // It does so once the message is logged, so that no earlier window is closed by mistake.
        WaitUntil([&] {
            if (Contains(game.Errors(), row.message) && desktop->HasWindow())
                desktop->CloseWindow();
            return game.HasEnded();
        });
    } else {
        ASSERT_TRUE(Shows(MainButton)) << game.Errors();
        TakePicture(row.name);
        Click(MainButton);
    }
    EXPECT_EQ(game.ExitCode(), 1);
    EXPECT_TRUE(Contains(game.Errors(), row.message)) << game.Errors();
    if (row.leavesSaveUntouched)
        EXPECT_EQ(fs::last_write_time(save), written);
    else
        EXPECT_EQ(SaveContent::FromRaw(ReadFile(save)).Get<int>(Keepsake), 7);
}

TEST_F(Surroundings, ASecondCopySaysSoAndTheFirstPlaysOn)
{
    Process first = Start();
    ASSERT_TRUE(ReachesLogin(first));
    Process second = Start();
    ASSERT_TRUE(Shows(MainButton));
    TakePicture("SecondCopy");
    Click(MainButton);
    EXPECT_EQ(second.ExitCode(), 1);
    EXPECT_TRUE(Contains(second.Errors(), "already running"));

    // The second copy has ended by now, so the newest window is that of the first again.
    desktop->CloseWindow();
    EXPECT_EQ(first.ExitCode(), 0);
    ExpectClosingSave();
}

TEST_F(Surroundings, WithBothCopiesDamagedThePlayerDecides)
{
    WriteFile(save, "damage");
    WriteFile(user / "fernhill.save.previous", "older damage");
    {
        Process game = Start();
        ASSERT_TRUE(Shows(SecondButton));
        TakePicture("BothCopiesDamaged");
        Click(SecondButton);
        EXPECT_EQ(game.ExitCode(), 0);
        EXPECT_EQ(ReadFile(save), "damage");
    }
    Process game = Start();
    Click(MainButton);
    EXPECT_TRUE(WaitUntil([&] { // not with the first film still to come, at the next start
        const std::string saved = ReadFile(save);
        return saved.starts_with("FHSAVE") && saved.find("IntroOwed") == std::string::npos;
    }));
    EXPECT_EQ(ReadFile(user / "fernhill.save.unreadable-1"), "older damage");
    EXPECT_EQ(ReadFile(user / "fernhill.save.unreadable-2"), "damage");
}

// ---- Saves that fail

struct Unwritable : Surroundings, testing::WithParamInterface<std::string> {};
INSTANTIATE_TEST_SUITE_P(, Unwritable, testing::Values("FullFolder", "ReadOnlyFolder"),
                         [](const auto& row) { return row.param; });

TEST_P(Unwritable, TheGameWarnsAndAsksBeforeItCloses)
{
    const bool isFull = GetParam() == "FullFolder";
    const std::string before = ReadFile(save);
    if (isFull) // the read-only folder keeps the game from removing the link
        fs::create_symlink("/dev/full", user / "fernhill.save.new.tmp");
    // Reading and entering stay allowed, so the game loads the save but can't create, rename or
    // remove anything here. The link has to be made before, as that needs the write permission
    // too. Writing through it fails for lack of space; without it, the new file can't even be
    // created.
    fs::permissions(user, fs::perms::owner_read | fs::perms::owner_exec);

    Process game = Start();
    ASSERT_TRUE(ReachesLogin(game));
    ASSERT_TRUE(Shows(Banner));
    ::sleep(2); // the loading screen fades
    TakePicture(GetParam());
    desktop->CloseWindow();
    ASSERT_TRUE(Shows(SecondButton));
    TakePicture(GetParam() + "_Closing");
    EXPECT_EQ(ReadFile(save), before);
    // The second button closes the game without a save. With the first, below, the game goes on:
    // the question disappears and the banner stays, as saving still fails.
    if (!isFull) {
        Click(SecondButton);
        EXPECT_EQ(game.ExitCode(), 0);
        return;
    }

    Click(MainButton);
    ASSERT_TRUE(WaitUntil([&] { return !desktop->Find(SecondButton) && desktop->Find(Banner); }));
    fs::permissions(user, fs::perms::owner_all); // the player makes room
    EXPECT_TRUE(WaitUntil([&] { return !desktop->Find(Banner); }));
    // Read while the game still runs, so this save was written once there was room and not at
    // closing.
    ExpectClosingSave();
    desktop->CloseWindow();
    EXPECT_EQ(game.ExitCode(), 0);
}

// A display of height 0 would make it a slow device: no vans, and blurry people.
TEST_F(Surroundings, TheGameKnowsTheHeightOfItsDisplay)
{
    Process game = Start();
    ASSERT_TRUE(ReachesLogin(game));
    // Without this check the next one would also pass if the game logged no height at all.
    EXPECT_TRUE(Contains(game.Errors(), "screenHeight = "));
    EXPECT_FALSE(Contains(game.Errors(), "screenHeight = 0"));
}

// Also with the size of last time, which was as large as the screen.
TEST_F(Surroundings, TheWindowAndItsFrameKeepClearOfTheDesktopsPanel)
{
    constexpr int Panel = 40, Border = 5, TitleBar = 30;
    // This replaces the preferences from the constructor, DevelopMode included, so the test waits
    // for the window and not for the login.
    WriteFile(user / "preferences.json", R"({"WindowSize": "640x900"})");
    desktop->SetPanel(Panel);
    Process game = Start();
    ASSERT_TRUE(WaitUntil([&] { return desktop->HasWindow(); }));
    desktop->FrameWindow(Border, TitleBar);
    // Frame and window have to fit together: 640 - 2 * 5 = 630 wide and 900 - 40 - 30 - 5 = 825
    // high.
    constexpr Desktop::Point Fitting{640 - 2 * Border, 900 - Panel - TitleBar - Border};
    EXPECT_TRUE(WaitUntil([&] { return desktop->WindowSize() == Fitting; }));
    EXPECT_TRUE(WaitUntil([&] { return desktop->WindowPlace() == Desktop::Point{0, Panel}; }))
        << "where a window manager puts the frame";
}

TEST_F(Surroundings, AMaximisedWindowStaysOneWhenItWasMinimised)
{
    const auto isRemembered = [this] { return Contains(ReadFile(user / "preferences.json"), R"("Maximized": "1")"); };
    Process game = Start();
    ASSERT_TRUE(ReachesLogin(game));
    desktop->MaximizeWindow();
    ASSERT_TRUE(WaitUntil(isRemembered));
    desktop->HideMaximizedWindow();
    desktop->CloseWindow();
    EXPECT_EQ(game.ExitCode(), 0);
    EXPECT_TRUE(isRemembered());
}

// SDL misses the release, and then the next press.
TEST_F(Surroundings, AClickCountsAfterTheWindowWasHiddenDuringAPress)
{
    fs::permissions(save, fs::perms::none); // the game shows a message with a button
    Process game = Start();
    ASSERT_TRUE(Shows(MainButton)) << game.Errors();
    // The mouse button comes up while the window is hidden. One click afterwards must be enough:
    // it ends the game with 1, and without it ExitCode would give -1.
    desktop->HideWindowDuringPress({320, 100});
    ASSERT_TRUE(Shows(MainButton));
    desktop->Click(*desktop->Find(MainButton));
    EXPECT_EQ(game.ExitCode(), 1);
}

// ---- Sudden ends

TEST_F(Surroundings, AClosedTerminalSavesTheGame)
{
    Process game = Start();
    ASSERT_TRUE(ReachesLogin(game));
    // By default SIGHUP kills a process at once, so an exit code of 0 shows that the game handled
    // it.
    game.Signal(SIGHUP);
    EXPECT_EQ(game.ExitCode(), 0);
    ExpectClosingSave();
}

TEST_F(Surroundings, ALostDisplaySavesTheGame)
{
    Process game = Start();
    ASSERT_TRUE(ReachesLogin(game));
    // Xlib's default answer to a lost connection is also to exit with 1, so the proof is in the
    // save below.
    desktop->Unplug();
    EXPECT_EQ(game.ExitCode(), 1) << game.Errors();
    ExpectClosingSave();
}

// ---- The installed game

TEST_F(Surroundings, TheInstalledGameRunsFromAnywhereAndRemembersItsWindow)
{
    Process install(
        {{FERNHILL_CMAKE, "--install", FERNHILL_BUILD, "--prefix", folder / "built"}, {}, folder / "install"});
    ASSERT_EQ(install.ExitCode(), 0) << install.Errors();
    const fs::path prefix = folder / "moved";
    fs::rename(folder / "built", prefix);
    EXPECT_FALSE(fs::exists(prefix / "share/fernhill")) << "in ~/.local that is the folder of the save";
    EXPECT_TRUE(fs::exists(prefix / "share/applications/fernhill.desktop"));
    EXPECT_TRUE(fs::exists(prefix / "share/icons/hicolor/256x256/apps/fernhill.png"));
    program = prefix / "bin/fernhill";

    constexpr Desktop::Point Place{60, 50}, Chosen{500, 700};
    {
        Process game = Start();
        ASSERT_TRUE(ReachesLogin(game)) << game.Errors();
        EXPECT_TRUE(desktop->HasIcon());
        const Desktop::Point unframed = desktop->WindowPlace();
        desktop->FrameWindow(5, 30);
        // The game moves its window when it learns of the frame. Without this wait, that move
        // could come after MoveWindow and undo it.
        EXPECT_TRUE(WaitUntil([&] { return desktop->WindowPlace() != unframed; }));
        desktop->MoveWindow(Place, Chosen);
        EXPECT_TRUE(WaitUntil([&] { return Contains(ReadFile(user / "preferences.json"), "500x700"); })) << "soon";
        desktop->CloseWindow();
        EXPECT_EQ(game.ExitCode(), 0);
    }
    // Without its content the installed game must stop with a message, whose window also has the
    // remembered size and place.
    fs::remove_all(prefix / "share/games");
    Process game = Start();
    EXPECT_TRUE(Shows(MainButton)) << "it must not have been reading the build's content";
    EXPECT_EQ(desktop->WindowSize(), Chosen);
    EXPECT_EQ(desktop->WindowPlace(), Place);
}

// ---- Without a display

TEST_F(Player, WithoutADisplayTheGameSaysSoAndEnds)
{
    // This fixture leaves the display variables unset, and its tests also run without
    // FERNHILL_LONG_TESTS.
    const std::string before = ReadFile(save);
    Process game = Start();
    EXPECT_EQ(game.ExitCode(), 1);
    EXPECT_TRUE(Contains(game.Errors(), "no display")) << game.Errors();
    EXPECT_EQ(ReadFile(save), before);
}

TEST_F(Player, GetsHelpAndTheVersionOnStandardOutput)
{
    for (const auto& [option, text] : {std::pair("--help", "FERNHILL_USER"), std::pair("--version", "Fernhill 1.")}) {
        Process game = Start({option});
        EXPECT_EQ(game.ExitCode(), 0) << option;
        EXPECT_TRUE(Contains(game.Output(), text)) << option;
    }
    EXPECT_EQ(Start({"--nonsense"}).ExitCode(), 2);
}

} // namespace
} // namespace fernhill::tests
