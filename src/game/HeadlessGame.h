#pragma once

#include "framework/app/Program.h"
#include "game/core/items/Position.h"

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
        bool lessons = false;                          // the tutorial plays; else it counts as finished
        DateTime start = DateTime::Of(2026, 6, 1, 10); // UTC and the player's time
        std::filesystem::path save;                    // where the save lies; else it goes with this game
        bool heard = false;                            // it has sound, and so keeps to real time
    };
    HeadlessGame() : HeadlessGame(Options()) {}
    explicit HeadlessGame(const Options& options);

    void Run(double seconds);
    void RunUntil(const std::function<bool()>& holds); // an error when it doesn't come true within two minutes
    void RunToLogin();
    void RunToMap();    // until the player may act there
    void ClosePopUps(); // one after the other, until none follows; a new day opens several by itself

    // As for players: after three pop-ups by themselves, the others wait until the town or a board is entered again.
    bool limitsPopUps = false;

    // A finger taps a part of a window: "UILogin/BtnLogin".
    void Click(std::string_view part);
    Vec2 ScreenPointOf(std::string_view part) const;
    void Touch(Finger::Phase phase, Vec2 screenPoint); // the first finger, for one frame
    void TapAt(Vec2 screenPoint);
    void TapAt(const Node& part); // in its middle; it must be visible

    // --- The boards, by real touches (HeadlessGame_Board.cpp)
    void OpenBoard();                        // the main one, from wherever the game is, until it can be played
    void CloseBoard();                       // until the map is back
    Vec2 ScreenPointOf(Position cell) const; // on the board that is played
    void Tap(Position cell);
    void Drag(Position from, Position to) { Drag(from, ScreenPointOf(to)); }
    void Drag(Position from, Vec2 screenPoint);
    void Carry(Position from, Vec2 screenPoint); // a drag whose finger stays down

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
    Subscription m_beforeFrame, m_keepPace;
};

} // namespace fernhill
