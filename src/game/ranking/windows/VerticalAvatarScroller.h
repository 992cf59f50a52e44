#pragma once

#include "engine/canvas/Graphic.h"
#include "framework/Engine.h"

#include <array>

namespace fernhill {

// A strip of heads that rolls by and stops at one of them.
class VerticalAvatarScroller final : public Component {
public:
    VerticalAvatarScroller() : Component(Updates) {}

    void InitializeAvatars(int roleId, int frameId); // the head and the frame at which it will stop
    void StartScroll(Callback<> onScrollFinish, Callback<> onEffectFinish); // while it rolls: stops it

private:
    static constexpr int Heads = 5;

    COMPONENT(VerticalAvatarScroller, Component, FIELD(scrollSpeed, "scrollSpeed"), FIELD(acceleration, "acceleration"),
              FIELD(stopTime, "stopTime"))
    void OnUpdate() override;
    void RandomHead(int roleId);
    void Stop();
    void ShowFrame(int frameId);
    Ref<Node> Part(std::string_view name) const { return GetNode().FindDeep(name); }

    float scrollSpeed = 800, acceleration = 3; // design pixels a second, and a second more
    float stopTime = 2;                        // seconds

    Ref<Image> frame;
    Ref<Node> content;
    float itemHeight = 0;
    std::array<int, Heads> frames{}; // shown while a head rolls by
    int targetIndex = 0, frameId = 0;
    float currentSpeed = 0;
    double startTime = 0;
    bool isScrolling = false, isStop = false;
    Callback<> m_onScrollFinish, m_onEffectFinish;
};

} // namespace fernhill
