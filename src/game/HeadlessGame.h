#pragma once

#include "framework/app/Program.h"

#include <filesystem>
#include <functional>

namespace fernhill {

// The real game without display, sound and waiting, for tests and tools: its time moves only when it is told to.
//
//     HeadlessGame game;
//     game.RunToMap();
//     game.Click("UIHud/m_buttonMerge");
class HeadlessGame {
public:
    struct Options {
        Vec2 size{1080, 2400};                         // pixels
        bool drawing = false;                          // pictures can be taken
        bool intro = false;                            // the film before the very first game plays
        DateTime start = DateTime::Of(2026, 6, 1, 10); // UTC and the player's time
        std::filesystem::path save;                    // where the save lies; else it goes with this game
    };
    HeadlessGame() : HeadlessGame(Options()) {}
    explicit HeadlessGame(const Options& options);

    void Run(double seconds);
    void RunUntil(const std::function<bool()>& holds); // an error when it doesn't come true within two minutes
    void RunToLogin();
    void RunToMap(); // until the player may act there

    // A finger taps a part of a window: "UILogin/BtnLogin".
    void Click(std::string_view part);

    Program& GetProgram() { return m_program; }

private:
    // Never the one of the person who sits here.
    class SaveFolder {
    public:
        explicit SaveFolder(const std::filesystem::path& given);
        ~SaveFolder();

    private:
        std::filesystem::path m_own;
    };

    SaveFolder m_save;
    Program m_program;
    Subscription m_finishSaves;
};

} // namespace fernhill
