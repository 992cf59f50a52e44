/*
 * Plays the game with weighted dice instead of a plan. Play repeats Act until Life has counted
 * enough touches, and Act draws one lot that decides between taps, drags, two fingers, a new clock
 * or window size, a kill, a pause, the back button and a swipe. Each of them works through the
 * shared Life, which also supplies the random numbers and lets the time pass.
 */
#include "life/RandomPlayer.h"

#include "game/board/play/MergeBoard.h"
#include "game/core/states/MapState.h"

namespace fernhill::tests {

namespace {

using Phase = Finger::Phase;

} // namespace

void RandomPlayer::Play(int touches)
{
    // Life keeps the count, so an action that adds no touch just leads to another one. Asked for
    // 40 when 100 are counted, it stops at 140 or a little later.
    for (const int end = m_life.touches + touches; m_life.touches < end;)
        Act();
    m_life.AwaitThings();
}

void RandomPlayer::Act()
{
    // Until the map is loaded, a visible login button goes before the dice. Without one the lot
    // below decides, so loading meets random input too.
    if (!MapState::LoadMapOver()) { // at the login
        for (const screen::Thing& thing : m_life.AwaitThings()) {
            if (thing.name == "BtnLogin")
                return m_life.Press(thing);
        }
    }
    using Action = void (RandomPlayer::*)();
    // Weights in thousandths, 710 together. The steps below the loop take 3, 3, 90 and 80, which
    // leaves 114 for a tap anywhere; a new weight shrinks that rest.
    static constexpr std::pair<int, Action> PerThousand[] = {
        {450, &RandomPlayer::TapAnyThing}, {200, &RandomPlayer::DragTile}, {40, &RandomPlayer::TouchWithTwoFingers},
        {10, &RandomPlayer::TurnClock},    {10, &RandomPlayer::Resize},
    };
    int lot = m_life.random.Range(0, 1000);
    // A lot of 655 falls to 205, then to 5, then to -35, and so picks the two fingers.
    for (const auto& [weight, action] : PerThousand) {
        if ((lot -= weight) < 0)
            return (this->*action)();
    }
    if ((lot -= 3) < 0)
        return m_life.Kill(TimeSpan::Seconds(m_life.random.Range(1, 7200)));
    if ((lot -= 3) < 0)
        return m_life.Leave(TimeSpan::Seconds(m_life.random.Range(1, 7200)));
    if ((lot -= 90) < 0)
        return m_life.PressBack();
    if ((lot -= 80) < 0)
        return m_life.Swipe(AnyPoint(), AnyPoint());
    m_life.Did("taps anywhere");
    m_life.Tap(AnyPoint());
    m_life.Pass(m_life.random.Range(0, 4) * 0.1);
}

Vec2 RandomPlayer::AnyPoint()
{
    const Vec2 size = World::Current().ScreenSize();
    return {m_life.random.Range(0.f, size.x), m_life.random.Range(0.f, size.y)};
}

void RandomPlayer::TapAnyThing()
{
    const std::vector<screen::Thing> things = screen::Things();
    if (things.empty())
        return m_life.Pass(0.2);
    m_life.Press(things[size_t(m_life.random.Range(0, int(things.size())))]);
}

// Where two are alike, most often.
void RandomPlayer::DragTile()
{
    const MergeBoard* const board = MergeBoard::Playing();
    if (!board)
        return TapAnyThing();
    const auto anyCell = [&] { return BoardCells[size_t(m_life.random.Range(0, int(BoardCells.size())))]; };
    Position from = anyCell(), to = anyCell();
    // In three of four cases the board may replace both random cells by a pair of its own choice.
    if (m_life.random.Range(0, 4) != 0)
        board->GetAutoItems(from, to);
    m_life.Did(Format("drags {0},{1} to {2},{3}", from.x, from.y, to.x, to.y));
    m_life.game.Drag(from, to);
    m_life.Pass(m_life.random.Range(0, 3) * 0.1);
}

void RandomPlayer::TouchWithTwoFingers()
{
    m_life.Did("touches with two fingers");
    Input& input = m_life.game.GetProgram().GetInput();
    Vec2 points[] = {AnyPoint(), AnyPoint()};
    // Both fingers go down before either moves, and they rise where they moved to.
    for (const Phase phase : {Phase::Began, Phase::Moved, Phase::Ended}) {
        for (int finger = 0; finger < 2; ++finger) {
            if (phase == Phase::Moved)
                points[finger] = AnyPoint();
            input.PushFinger(finger, phase, points[finger]);
        }
        m_life.Pass(0.1);
    }
}

// Forwards through midnight, a little back, or to another zone.
void RandomPlayer::TurnClock()
{
    const int hours = m_life.random.Range(-3, 26), zone = m_life.random.Range(-11, 13);
    if (m_life.random.Range(0, 2) == 0) {
        m_life.Did(Format("turns the clock by {0} hours", hours));
        m_life.MoveClock(TimeSpan::Seconds(3600 * hours));
    } else {
        m_life.Travel(zone);
    }
    m_life.Pass(0.5);
}

void RandomPlayer::Resize()
{
    static constexpr std::pair<int, int> Sizes[] = {{1080, 2400}, {540, 1200}, {1600, 900}, {900, 2400}, {768, 1024}};
    const auto [width, height] = Sizes[m_life.random.Range(0, int(std::size(Sizes)))];
    m_life.Did(Format("makes the window {0} x {1}", width, height));
    m_life.game.GetProgram().GetWindow().Resize(width, height);
    m_life.Pass(0.3);
}

} // namespace fernhill::tests
