#pragma once

#include "engine/canvas/Canvas.h"
#include "framework/Engine.h"
#include "game/tile_match/stages/TilePosition.h"

#include <optional>

namespace fernhill {

// Turns a finger on a tile into a move: the tile grows under it and is taken on release; sliding off takes nothing.
class ClickHandler final : public Component, public TouchTarget {
public:
    void SetPosition(TilePosition position); // a tile of the heap, or a stack
    void SetPassStack(int index);

    bool OnPress(const Finger& finger) override;
    void OnRelease(const Finger& finger) override;

private:
    COMPONENT(ClickHandler, Component)
    void OnDisable() override;

    void OnClickBlock();
    void OnFingerOnBlock();
    void OnFingerOutBlock();
    void Play(std::string_view motion) const;

    TilePosition pos;
    std::optional<int> m_passStack;
    bool m_isPressed = false, m_isGrown = false;
};

} // namespace fernhill
