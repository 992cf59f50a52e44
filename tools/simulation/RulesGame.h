#pragma once

#include "framework/app/Program.h"
#include "game/board/play/CompletionQueue.h"
#include "game/core/app/GameSession.h"

#include <filesystem>

namespace fernhill::simulation {

// The board's rules, the missions and the shipped tables, without screens. The save stays in memory.
// Only one can exist at a time, like the game itself.
class RulesGame {
public:
    enum class Rooms { Board, BoardAndLittleGames };

    explicit RulesGame(Rooms rooms = Rooms::Board);
    ~RulesGame();

    void StartNewPlayer(uint64_t seed);    // at 8 in the morning
    void Restart() { Restart(Save()); }    // flights under way are lost
    std::string Save();                    // the bytes that would lie on disk
    void Restart(const std::string& save); // as after a crash: what came later is lost, too
    void Pass(double seconds);             // one frame of this length, and one timer tick of the board
    std::string SavedState(); // the records of the board, the bag, the pools and the orders, as they are saved

    Signal<int> OnCardPackage;                       // a package item was taken out of the gift area; the package's id
    CompletionQueue& Flights() { return m_flights; } // what the view has not completed yet
    const std::vector<std::string>& Errors() const { return m_errors; } // logged since the player began

private:
    void EndSession();
    void StartSession(std::string_view save);

    std::filesystem::path m_folder;
    std::vector<std::string> m_errors;
    std::optional<Program> m_program;
    std::optional<GameHubs> m_hubs;
    std::optional<GameSession> m_session;
    CompletionQueue m_flights;
    std::string m_emptySave;
    DateTime m_today;
};

} // namespace fernhill::simulation
