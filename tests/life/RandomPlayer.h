#pragma once

#include "life/Life.h"

namespace fernhill::tests {

// Taps, drags, resizes, presses back, turns the clock and kills the game, without any plan.
class RandomPlayer {
public:
    explicit RandomPlayer(Life& life) : m_life(life) {}

    void Play(int touches);

private:
    void Act();
    Vec2 AnyPoint();
    void TapAnyThing();
    void DragTile();
    void TouchWithTwoFingers();
    void TurnClock();
    void Resize();

    Life& m_life;
};

} // namespace fernhill::tests
