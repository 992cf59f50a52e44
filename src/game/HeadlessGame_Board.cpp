/*
 * Plays a board with touches on its cells. A cell becomes a point on the screen through the game
 * camera, unlike parts of windows, which go through the UI camera. Tap and Drag end in the same
 * Touch as clicks do, one frame for each event; opening and closing wait until no animation of the
 * board runs.
 */
#include "game/HeadlessGame.h"

#include "game/board/play/MergeLogic.h"
#include "game/core/player/GlobalVars.h"

namespace fernhill {

void HeadlessGame::OpenBoard()
{
    RunToMap();
    MergeLogic& board = *MergeLogic::Instance;
    RunUntil([&] {
        board.ShowMergeArea(); // refused while the HUD slides
        return board.IsPlaying() && !board.IsPlayingAnim();
    });
}

void HeadlessGame::CloseBoard()
{
    Click("UIMergeBottom/m_buttonBack");
    RunUntil([] { return !MergeLogic::Instance->IsPlaying() && !MergeLogic::Instance->IsPlayingAnim(); });
}

Vec2 HeadlessGame::ScreenPointOf(Position cell) const
{
    const MergeBoard* const board = MergeBoard::Playing();
    if (!board)
        throw GameError("No board is being played");
    return GlobalVars::cameraGame->WorldToScreen(board->GetGridPos(cell));
}

void HeadlessGame::Tap(Position cell)
{
    TapAt(ScreenPointOf(cell));
}

void HeadlessGame::Carry(Position from, Vec2 screenPoint)
{
    const Vec2 start = ScreenPointOf(from), way = screenPoint - start;
    // A third of the distance between two neighbouring cells: if they lie 90 pixels apart, the
    // finger first moves 30 pixels towards its goal and only then jumps there. When start and goal
    // are equal, it moves to the right, since the zero vector has no direction to divide out.
    const float firstStep =
        (ScreenPointOf(Position(1, 0)).x - ScreenPointOf(Position(0, 0)).x) / 3; // still on its cell
    Touch(Finger::Phase::Began, start);
    Touch(Finger::Phase::Moved, start + (way == Vec2() ? Vec2(1, 0) : way / way.Length()) * firstStep);
    Touch(Finger::Phase::Moved, screenPoint);
}

void HeadlessGame::Drag(Position from, Vec2 screenPoint)
{
    Carry(from, screenPoint);
    Touch(Finger::Phase::Ended, screenPoint);
}

} // namespace fernhill
