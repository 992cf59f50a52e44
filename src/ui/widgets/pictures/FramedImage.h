#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"

namespace fernhill {

// Flips through the sprites "prefix1", "prefix2" ... in its node's picture.
class FramedImage : public Component {
public:
    FramedImage() : Component(Updates) {}
    void SetPrefix(std::string prefix) { m_prefix = std::move(prefix); }

    // --- Nobody uses this yet: for a short film that plays again.
    void ResetToBeginningPos(); // one that doesn't loop plays again

private:
    COMPONENT(FramedImage, Component, FIELD(m_prefix, "prefix"), FIELD(m_frameCount, "frameCount"),
              FIELD(m_frameRate, "frameRate"), FIELD(m_bLoop, "loop"), FIELD(m_defaultSprite, "defaultSprite"))
    void OnCreate() override;
    void OnUpdate() override;

    std::string m_prefix;
    int m_frameCount = 1;
    float m_frameRate = 10; // a second
    bool m_bLoop = true;
    std::string m_defaultSprite; // shown once a run without loop is over; empty = its last frame

    int m_curFrame = 0;
    bool m_isPlaying = true;
    double m_lastFrameTime = 0;
};

// The same for pictures in the world.
class FramedSprite final : public FramedImage {
    COMPONENT(FramedSprite, FramedImage)
};

} // namespace fernhill
