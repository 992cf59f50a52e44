#pragma once

#include "engine/base/calls/Signal.h"
#include "engine/base/values/Random.h"
#include "life/Screen.h"
#include "support/Game.h"

#include <deque>
#include <map>
#include <set>

namespace fernhill::tests {

// A town that an earlier version has saved at the end of this day.
std::filesystem::path SaveOf(int day, const std::string& version = "");

class TestServer;

// A game that is watched while somebody plays it: its faults are reported once each, with the moment, the last touches
// and the seed that repeats them.
class Life {
    const TemporaryFolder m_folder; // with the given save; outlives the game, which writes into it to its end

public:
    // Begins on this day, with a packed save; without one, it is a new game.
    explicit Life(uint64_t seed, int day = 1, const std::filesystem::path& save = {});
    ~Life();

    Game game;
    Random random; // the player's; the game has its own

    // --- Where the player sits
    void UseScreen(int width, int height);
    void Connect(TestServer& server);

    // --- What players do
    void Pass(double seconds); // in long frames
    void Tap(Vec2 point);
    void Press(const screen::Thing& thing);
    void PressBack();
    void Swipe(Vec2 from, Vec2 to);
    void Did(std::string what); // for the report of a fault
    std::string LastTouch() const { return m_trail.empty() ? "" : m_trail.back(); }
    std::vector<screen::Thing> AwaitThings(); // to touch; that must not take long

    // --- What happens between two sittings
    void EndSitting(TimeSpan away); // in one of these ways
    void Leave(TimeSpan away);      // the game is closed and opened again
    void Kill(TimeSpan away);       // the same, without its last save
    void Forget(TimeSpan away);     // it stays open
    void MoveClock(TimeSpan by);
    TimeSpan clockError;   // the computer's time minus the real one, which the server tells
    void Travel(int zone); // hours ahead of UTC
    void MoveTo(const std::filesystem::path& computer);
    void EnterTown(); // after the server has answered

    // --- What is checked
    void Report(const std::string& fault);
    void CheckBalances(); // since the last check, and in the whole life
    void CheckRestart();  // shows the same game
    struct Weight {
        size_t nodes, bytes;
        double frame; // milliseconds of work; 0 with pictures, whose cost depends on what is in view
    };
    Weight Weigh(); // the town, after a restart

    static double Now() { return Frame::Current().Time().UnscaledTime(); }
    int Day() const; // from 1
    void ExpectSeen(std::initializer_list<const char*> windows) const;
    static inline std::set<std::string> seenWindows; // in all lives of this program
    int touches = 0;

private:
    void Look();
    std::string Where() const;

    using Belongings = std::map<std::string, std::string>;
    Belongings ReadSave();

    void AwaitNetwork();
    void TellServerTime(TimeSpan away = {});
    void Reopened();
    void ListenToBookings();
    void CheckTileCoins();

    const uint64_t m_seed;
    std::optional<std::pair<int, int>> m_screen;
    TestServer* m_server = nullptr;
    int m_zone = 0;                        // of the computer
    std::set<std::pair<int, int>> m_dates; // that this start has seen, by the computer's clock and the trusted one
    Subscription m_bookings;               // of this start: every gain and expense of tile coins
    double m_coinsBooked = 0;              // since the last check
    std::optional<int> m_coinsAtLastCheck;
    std::deque<std::string> m_trail;
    std::set<std::string> m_faults; // without their numbers
};

} // namespace fernhill::tests
