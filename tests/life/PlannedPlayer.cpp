/*
 * Runs a sitting of the simulated player and decides who handles each act. Sit repeats Act until
 * the touches are spent or the sitting is over, and compares a hash of the visible state before
 * and after to report a game that has stopped answering. Act lets a running lesson go first, then
 * takes one list of the things on screen, works out which window or place is in front and passes
 * the list to one handler. The handlers share the counters that Sit and Act reset, above all
 * m_windowActs, which restarts whenever the place changes.
 */
#include "life/PlannedPlayer.h"

#include "game/board/rewards/HeartManager.h"
#include "game/core/attention/EventStateManager.h"
#include "game/events/jigsaw/rules/JigsawPuzzleManager.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/tile_match/rules/MireoLogic.h"

namespace fernhill::tests {

namespace {

constexpr double LongestSilence = 10; // seconds without an answer

// Changes with everything that a player would call an answer.
size_t Signature(const std::vector<screen::Thing>& things)
{
    std::string seen;
    // Whole pixels only, so movement within a pixel is no answer.
    for (const screen::Thing& thing : things)
        seen += Format("{0} {1} {2};", thing.Path(), int(thing.point.x), int(thing.point.y));
    if (const MergeBoard* const board = MergeBoard::Playing()) {
        for (const Position cell : BoardCells) {
            if (const MergeBoard::Item* const item = board->GetMergeItem(cell))
                seen += Format("{0} {1};", item->MergeId(), int(item->products.size()));
            else
                seen += "-";
        }
        seen += Format("{0} {1}", board->SelectPos().x, board->SelectPos().y);
    }
    if (HeartManager::Instance)
        seen += Format("{0} {1}", HeartManager::Instance->HeartCount(), LocalUser::Current()->Diamond());
    if (const auto& jigsaws = JigsawPuzzleManager::Instance; jigsaws && jigsaws->isPlaying)
        seen += ToRecordJson(jigsaws->GetFinishGrids(jigsaws->GetCurrentPuzzleId()));
    if (MireoLogic::Instance)
        seen += Format("{0}", LocalUser::Current()->TileCoin());
    return std::hash<std::string>()(seen);
}

} // namespace

void PlannedPlayer::Sit(int touches)
{
    m_errands = 8;
    m_boardActs = m_failedActs = m_missionTries = 0;
    constexpr int TouchesForLittleGame = 100;
    m_hasPlayedBoard = m_isSittingOver = false;
    // With 199 touches the little game counts as played from the start, with 200 it is still open.
    m_hasPlayedLittleGame = touches < 2 * TouchesForLittleGame; // no time for it
    size_t signature = 0;
    double answeredAt = Life::Now();
    std::set<std::string> unanswered; // touches
    int silentActs = 0;
    for (const int end = m_life.touches + touches; !m_isSittingOver && m_life.touches < end;) {
        Act();
        const size_t now = Signature(screen::Things());
        // Silence isn't measured during a lesson: as long as one runs, each act counts as
        // answered.
        if (now != signature || Pupil::Lesson() != 0) {
            signature = now;
            answeredAt = Life::Now();
            unanswered.clear();
            silentActs = 0;
            continue;
        }
        unanswered.insert(m_life.LastTouch());
        // Five different touches without effect are evidence enough, and so is a last touch that
        // was a drag. Both also need 13 silent acts and more than ten seconds, because acts that
        // merely wait are counted too.
        const bool triesMuch = unanswered.size() > 4 || m_life.LastTouch().starts_with("drags");
        if (++silentActs > 12 && triesMuch && Life::Now() - answeredAt > LongestSilence) {
            m_life.Report(Format("No touch was answered for 10 s in {0}; {1}, {2}", m_window,
                                 EventStateManager::Instance->GetEventLog(), m_obstacle));
            m_life.Leave(TimeSpan::Seconds(5));
            // The board player belongs to the session just left; PlayBoard makes a new one.
            m_board.reset();
            silentActs = 0;
        }
    }
}

void PlannedPlayer::SitByAnotherClock(int touches)
{
    const auto turn = [&](TimeSpan by) {
        m_life.Did(Format("turns the clock by {0} hours", by.TotalSeconds() / 3600));
        m_life.clockError = m_life.clockError + by;
        m_life.EndSitting(by);
        Sit(touches);
    };
    const int kind = m_life.random.Range(0, 4);
    if (kind == 0)
        return m_life.Travel(m_life.random.Range(-11, 13));
    if (kind == 1) { // over midnight, and back
        const DateTime now = Frame::Current().Time().DeviceLocal();
        // At 21:00 this turns the clock four hours ahead, to 01:00 of the next day. The turn back
        // by three hours then leads to the evening before, unless the sitting lasted too long.
        turn(now.Midnight().AddDays(1).AddSeconds(3600) - now);
        return turn(TimeSpan::Seconds(-3 * 3600));
    }
    const TimeSpan ahead = TimeSpan::Days(kind == 2 ? 1 : 30);
    turn(ahead);
    // Cancels the first turn, so clockError ends where it began. Both turns play a full sitting,
    // which doubles the touches.
    turn(-ahead);
}

const screen::Thing* PlannedPlayer::Find(const Things& things, std::string_view path)
{
    const auto found = std::ranges::find_if(things, [&](const Thing& thing) { return thing.Path() == path; });
    // Points into the caller's list, which must outlive the result.
    return found == things.end() ? nullptr : &*found;
}

void PlannedPlayer::Act()
{
    m_life.Pass(m_pause);
    if (FollowLesson())
        return;
    const Things things = m_life.AwaitThings();
    // Searched from the end: the last pop-up thing in the list names the window in front.
    const auto front = std::ranges::find_if(things.rbegin(), things.rend(), &Thing::isOfPopUp);
    const std::string window = front == things.rend() ? "" : front->window;
    const MergeBoard* const board = MergeBoard::Playing();
    const bool isMainBoard = MergeLogic::Instance && MergeLogic::Instance->IsPlaying();
    const std::string place = !window.empty()        ? window
                              : MireoLogic::Instance ? "tile match"
                              : !board               ? "the town"
                              : isMainBoard          ? "the board"
                                                     : "a little board";
    if (place != m_window) {
        m_window = place;
        m_windowActs = 0;
        m_patience = m_life.random.Range(2, 7);
    }
    m_isGreeted |= board != nullptr;
    // Must follow the line above: once a board is reached, nothing more counts as a greeting.
    CountPopUps(window);
    ++m_windowActs;
    if (window == "UIJigsawPuzzle")
        return PlayJigsaw(things);
    if (window == "UIGameTop" && MireoLogic::Instance)
        return PlayTiles(things);
    if (!window.empty())
        return UseWindow(things, window);
    if (isMainBoard)
        return PlayBoard(things);
    if (board)
        return PlayLittleBoard(things);
    UseTown(things);
}

// Does what Marlo's hand shows.
bool PlannedPlayer::FollowLesson()
{
    if (Pupil::Lesson() == 0)
        return false;
    m_life.Did(Format("follows lesson {0}", Pupil::Lesson()));
    m_life.Pass(0.5);
    // Asked again, as the lesson may have ended during the wait.
    if (Pupil::Lesson() != 0)
        m_pupil.FollowHand();
    m_life.Pass(0.5);
    return true;
}

} // namespace fernhill::tests
