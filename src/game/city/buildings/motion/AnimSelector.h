#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/scene/Component.h"
#include "framework/Engine.h"

namespace fernhill {

// On a sprite that is animated by a named motion: which of its channels the motion may drive.
class AnimSelector : public Component {
protected:
    enum class End { Rest, Hidden };

    // Starts from the authored pose and ends in it, also when it interrupts another motion or is cut short.
    void Run(const std::string& motion, float timeScale, float delay, End end, Callback<> onStart, Completion callBack);

    bool alpha = true, scale = true, position = true, rotation = false, color = false;

private:
    COMPONENT(AnimSelector, Component, alpha, scale, position, rotation, color)

    struct Pose {
        Vec3 position, scale, angles;
        Color color;
    };

    void Rest();

    std::optional<Pose> m_rest;
    int m_runs = 0;
};

} // namespace fernhill
