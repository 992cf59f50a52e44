#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"
#include "framework/platform/DeviceInfo.h"

namespace fernhill {

// Switches its node off on devices that are weaker than this.
class GameObjectActivePerformance final : public Component {
    COMPONENT(GameObjectActivePerformance, Component, FIELD(m_minPerformance, "min"))
    void OnStart() override;

    DeviceInfo::PerformanceLevel m_minPerformance = DeviceInfo::PerformanceLevel::High;
};

// Shows the one of its groups that is made for this device: the first is for the strongest.
class PerformanceShowGroup final : public Component {
    COMPONENT(PerformanceShowGroup, Component, FIELD(m_groups, "groups"))
    void OnStart() override;

    std::vector<Ref<Node>> m_groups;
};

// Keeps a node off while another one is on, and the other way round.
class MutualExclusionObject final : public Component {
public:
    MutualExclusionObject() : Component(Updates) {}

private:
    COMPONENT(MutualExclusionObject, Component, FIELD(m_objectVariable, "variable"),
              FIELD(m_objectDependentVariable, "dependent"))
    void OnUpdate() override;

    Ref<Node> m_objectVariable, m_objectDependentVariable;
};

// --- Marks in layouts. They do nothing; who looks for them gives them their meaning.

class WechatFont final : public Component {
    COMPONENT(WechatFont, Component)
};
class GameObjectActiveCN final : public Component {
    COMPONENT(GameObjectActiveCN, Component)
};
class GameObjectActiveGlobal final : public Component {
    COMPONENT(GameObjectActiveGlobal, Component)
};

// When a part of a story belongs here.
class StoryCondition final : public Component {
public:
    int trigger = 0, chapterId = 0, roomId = 0, stage = 0, furnitureId = 0, furnitureCount = 0;

private:
    COMPONENT(StoryCondition, Component, FIELD(trigger, "trigger"), FIELD(chapterId, "chapterId"),
              FIELD(roomId, "roomId"), FIELD(stage, "stage"), FIELD(furnitureId, "furnitureId"),
              FIELD(furnitureCount, "furnitureCount"))
};

class TweenRotation final : public Component {
public:
    float duration = 0.2f;

private:
    COMPONENT(TweenRotation, Component, FIELD(duration, "duration"))
};

// Options for editing tools; they have no effect in the running game.
class PrefabApplyListener final : public Component {
public:
    struct Listener {
        std::string path;
        Callback<> action;
    };
    std::vector<Listener> _listeners;

    // --- Nobody uses this yet: for an editor that tells when a template was changed.
    static void RegPrefab(Ref<Node>, Callback<>) {}

private:
    COMPONENT(PrefabApplyListener, Component)
};

} // namespace fernhill
