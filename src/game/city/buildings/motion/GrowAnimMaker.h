#pragma once

#include "game/city/buildings/motion/AnimSelector.h"

namespace fernhill {

// A sprite that takes part when its object grows or is cleared.
class GrowAnimSelector final : public AnimSelector {
public:
    enum class AgileType { Grow, Clear };

    void Play(AgileType type, float delay, Callback<> onStart, Completion callBack);
    static std::string GetAgileName(AgileType type) { return type == AgileType::Grow ? "GrowAnim" : "ClearAnim"; }

private:
    COMPONENT(GrowAnimSelector, AnimSelector)
};

// Builds an object up sprite by sprite from the back, and clears it from the front. Completes also without sprites.
class GrowAnimMaker final : public Component {
public:
    void PlayGrowAgile(float delay = 0, Callback<> onStart = {}, Completion onComplete = {}, bool needEndEffect = true);
    void PlayClearAgile(float delay = 0, Callback<> onStart = {}, Completion onComplete = {},
                        bool needEndEffect = false);
    void PlayEndEffect();

private:
    COMPONENT(GrowAnimMaker, Component, interval, effectOffset, effectScale)

    void Play(GrowAnimSelector::AgileType type, float delay, Callback<> onStart, Completion onComplete,
              bool needEndEffect);
    void PlayEffect(std::string_view name, std::string sound, std::optional<int> order = {});

    float interval = 0.25f; // seconds from sprite to sprite
    Vec2 effectOffset, effectScale{1, 1};
};

} // namespace fernhill
