#pragma once

#include "life/Life.h"
#include "simulation/Player.h"
#include "support/Pupil.h"

namespace fernhill::tests {

// Plays everything that the screen offers, by touch: the boards with some sense, and in windows and town always what it
// has used least so far.
class PlannedPlayer {
public:
    explicit PlannedPlayer(Life& life) : m_life(life), m_pupil(life.game), m_town(life.game) {}

    // Opens the game if need be, and plays until there is nothing more to do or so many touches are made.
    void Sit(int touches);

    // The same on a day on which the clock is wrong for a while, or the player arrives in another zone.
    void SitByAnotherClock(int touches);

    int popUpsBeforePlay = 0; // of this sitting: between Play and the first free touch
    std::string greetings;    // their names

private:
    using Thing = screen::Thing;
    using Things = std::vector<Thing>;

    void Act();
    bool FollowLesson();

    // --- Windows (PlannedPlayer_Windows.cpp)
    void UseWindow(const Things& things, const std::string& window);
    void Leave(const Things& things);
    bool AnswerKnown(const Things& things, const std::string& window);
    void PressLeastUsed(const Things& things);
    void CountPopUps(const std::string& window);

    // --- Town and boards (PlannedPlayer_Play.cpp)
    bool WantsToBuild() const;
    void UseTown(const Things& things);
    void PlayBoard(const Things& things);
    void Perform(const simulation::Action& action, const Things& things);
    std::optional<simulation::Action> UseUpBooster() const;
    void Examine();
    void SwipeOrders();
    void Uncover(Position cell);
    void PlayLittleBoard(const Things& things);
    void PlayTiles(const Things& things);
    void PlayJigsaw(const Things& things);

    static const Thing* Find(const Things& things, std::string_view path);

    Life& m_life;
    Pupil m_pupil;
    MissionPlayer m_town;
    std::optional<simulation::Player> m_board; // of this session
    std::map<std::string, int> m_uses;         // of each thing, in this player's life
    std::string m_window;                      // in front, or else the place
    std::string m_obstacle;                    // what lay over the last drag's ends
    int m_windowActs = 0, m_patience = 0;      // there
    int m_errands = 0;                         // town buttons still to press in this sitting
    int m_boardActs = 0, m_failedActs = 0, m_missionTries = 0;
    const int m_buysEvery = std::array{3, 12, 12, 1000000}[size_t(m_life.random.Range(0, 4))]; // offer
    const double m_pause = m_life.random.Range(0, 2);             // seconds between touches
    bool m_hasPlayedBoard = false, m_hasPlayedLittleGame = false; // in this sitting
    bool m_isCareless = false;                                    // in this tile match
    bool m_isSittingOver = false, m_isGreeted = true;
    std::string m_greeting;
};

} // namespace fernhill::tests
