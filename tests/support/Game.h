#pragma once

#include "engine/base/Log.h"
#include "game/HeadlessGame.h"
#include "support/StoreTest.h"

namespace fernhill::tests {

// The game as a test plays it: with a save of its own. Whatever it logs as an error fails the test.
//
//     Game game;
//     game.RunToMap();
//     game.Restart(TimeSpan::Days(1));
class Game {
public:
    explicit Game(DateTime start = DateTime::Of(2026, 6, 1, 10)) : m_now(start)
    {
        Log::SetSink([](LogLevel level, std::string_view tag, std::string_view text) {
            if (level == LogLevel::Error)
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

private:
    void Start() { m_game.emplace(HeadlessGame::Options{.start = m_now, .save = m_folder.Path()}); }

    const TemporaryFolder m_folder;
    QuickDisk m_disk;
    DateTime m_now;
    std::optional<HeadlessGame> m_game;
};

} // namespace fernhill::tests
