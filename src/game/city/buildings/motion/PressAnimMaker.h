#pragma once

#include "game/city/buildings/motion/AnimSelector.h"

namespace fernhill {

enum class PressAgile : int32_t { BaiscAgile, JumpHigher, ShadowAlpha, ShadowOnTable };
ENUM_NAMES(PressAgile, BaiscAgile, JumpHigher, ShadowAlpha, ShadowOnTable)

// A sprite that bounces when its object is tapped.
class PressAnimSelector final : public AnimSelector {
public:
    void Play(float delay, Callback<> onStart = {}, Completion callBack = {});
    std::string GetAgileName() const;

private:
    COMPONENT(PressAnimSelector, AnimSelector, pressAgile)

    PressAgile pressAgile = PressAgile::BaiscAgile;
};

// Bounces all sprites of an object together, at most once a second.
class PressAnimMaker final : public Component {
public:
    void PlayPressAgile(float delay = 0);

private:
    COMPONENT(PressAnimMaker, Component)

    double m_readyAt = 0; // game time
};

} // namespace fernhill
