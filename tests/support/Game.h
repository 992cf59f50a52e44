#pragma once

#include "engine/base/errors/Log.h"
#include "framework/states/StateUI.h"
#include "game/HeadlessGame.h"
#include "game/TextFit.h"
#include "game/core/attention/MapPopManager.h"
#include "support/StoreTest.h"

namespace fernhill::tests {

// The game as a test plays it: with a save of its own. Whatever it logs as an error fails the test.
//
//     Game game;
//     game.OpenBoard();
//     game.Drag({2, 4}, {3, 4});
//     game.Restart(TimeSpan::Days(1));
class Game {
public:
    static inline bool isHeard = false; // all games have sound, and so keep to real time

    enum Pictures { NoPictures, WithPictures };
    enum Lessons { LessonsFinished, WithLessons };

    explicit Game(Pictures pictures) : Game(HeadlessGame::Options().start, pictures) {}
    explicit Game(Lessons lessons, Pictures pictures = NoPictures)
        : Game(HeadlessGame::Options().start, pictures, lessons)
    {
    }
    explicit Game(DateTime start = HeadlessGame::Options().start, Pictures pictures = NoPictures,
                  Lessons lessons = LessonsFinished)
        : m_now(start), m_pictures(pictures), m_lessons(lessons)
    {
        Log::SetSink([](LogLevel level, std::string_view tag, std::string_view text) {
            // In virtual time, 15 s may pass before a real backend has sent the remote flags.
            if (level == LogLevel::Error && text.find("InitTimeOut:FireBaseFlag") == std::string_view::npos)
                ADD_FAILURE() << tag << ": " << text;
        });
        Start();
    }
    ~Game()
    {
        m_game.reset();
        Log::SetSink(nullptr);
    }

    // The player closes the game and opens it again later.
    void Restart(TimeSpan later = TimeSpan::Seconds(60))
    {
        m_game->GetProgram().Close();
        Kill(later);
    }

    // The player closes the game here and opens it on another computer, whose user folder this is.
    void MoveTo(const std::filesystem::path& folder)
    {
        m_save = folder;
        Restart();
    }

    // The game ends without its closing save, like a killed process, and starts again from what is on disk. The saves
    // of all frames so far are there; one that was only requested since the last frame is not.
    void Kill(TimeSpan later = TimeSpan::Seconds(60))
    {
        m_now = m_game->GetProgram().GetFrame().Time().DeviceUtc() + later;
        m_game.reset();
        Start();
    }

    void Run(double seconds) { m_game->Run(seconds); }
    void RunUntil(const std::function<bool()>& holds) { m_game->RunUntil(holds); }
    void RunToLogin() { m_game->RunToLogin(); }
    void RunToMap() { m_game->RunToMap(); }
    void Click(std::string_view part) { m_game->Click(part); }
    Program& GetProgram() { return m_game->GetProgram(); }

    // A key of the keyboard, for two frames like a tap.
    void PressKey(Key key)
    {
        for (const bool isDown : {true, false}) {
            GetProgram().GetInput().PushKey(key, isDown);
            Run(0.05);
        }
    }

    // Moves the clock while the game runs.
    void Pass(TimeSpan time)
    {
        Clocks& clocks = GetProgram().GetFrame().Time();
        clocks.SetVirtualUtc(clocks.DeviceUtc() + time);
        Run(0.1);
    }

    // The pop-up on the screen; empty when there is none.
    static std::string Pop() { return Windows().CurrentPop() ? Windows().CurrentPop()->Name() : ""; }

    // Leaves the windows that greet the player, up to the one of this name: by the back key, or else without it.
    void CloseOthers(std::string_view until = "")
    {
        Ref<UIWindow> answered;
        for (Run(1); Windows().CurrentPop() && Windows().CurrentPop()->Name() != until; Run(0.6)) {
            RunUntil([] { return !MapPopManager::Instance->IsSurprising(); }); // it takes no back key at first
            const Ref<UIWindow> window = Windows().CurrentPop();
            if (answered == window) {
                Windows().ClosePop();
                answered = nullptr; // it may come again, until it has paid
                continue;
            }
            if (!window->IsEventLocked())
                answered = window;
            window->TriggerBackKey();
        }
        Run(0.6); // one that has come by itself takes no click at first
    }

    HeadlessGame* operator->() { return &*m_game; } // for single touches and screen points

    // --- The main board, by real touches
    void OpenBoard() { m_game->OpenBoard(); }
    void CloseBoard() { m_game->CloseBoard(); }
    void Tap(Position cell) { m_game->Tap(cell); }
    void Drag(Position from, Position to) { m_game->Drag(from, to); }
    void Drag(Position from, std::string_view part) { m_game->Drag(from, m_game->ScreenPointOf(part)); }

    // Leaves what the screen shows now in build/pictures/NAME.png, and fails on a text that overflows its box.
    // Needs WithPictures.
    void Picture(const std::string& name)
    {
        const std::filesystem::path folder = Files::ContentFolder().parent_path() / "pictures";
        std::filesystem::create_directories(folder);
        const auto picture = GetProgram().GetRenderer().Capture();
        EXPECT_TRUE(picture && picture->WritePng(folder / (name + ".png"))) << name;
        const std::vector<Ref<Label>> texts = GetProgram().GetWorld().FindComponents<Label>();
        EXPECT_EQ(OverflowingTexts(texts), "") << name;
        EXPECT_EQ(SmallPrint(texts), "") << name;
    }

private:
    static constexpr int FramesPerPicture = 40; // drawn unasked, so that faults in drawing show

    void Start()
    {
        HeadlessGame::Options options{.drawing = m_pictures == WithPictures,
                                      .lessons = m_lessons == WithLessons,
                                      .start = m_now,
                                      .save = m_save,
                                      .heard = isHeard};
        if (options.drawing)
            options.size = options.size / 2;
        if (const char* const size = std::getenv("FERNHILL_SIZE")) // all pictures on another screen: "1366x768"
            std::sscanf(size, "%fx%f", &options.size.x, &options.size.y);
        m_game.emplace(options);
        GetProgram().GetRenderer().SetFramesPerPicture(FramesPerPicture);
    }

    const TemporaryFolder m_folder;
    std::filesystem::path m_save = m_folder.Path();
    QuickDisk m_disk;
    DateTime m_now;
    Pictures m_pictures;
    Lessons m_lessons;
    std::optional<HeadlessGame> m_game;
};

} // namespace fernhill::tests
