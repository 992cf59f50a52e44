#pragma once

#include "tutorial/FtueStep.h"

namespace fernhill::engine {
class Button;
}

namespace fernhill {

// Marks the node that a click step waits for. It is armed while it is enabled.
class FtueObjectTag final : public Component {
public:
    static FtueObjectTag& Add(Node& obj);           // on an interface layer, with a collider twice its size
    static Ref<FtueObjectTag> At(Vec2 screenPoint); // the first armed one

private:
    COMPONENT(FtueObjectTag, Component)
    void OnEnable() override;
    void OnDisable() override;

    Ref<Component> m_addedCollider; // off with the tag: the map looks for colliders, too
};

namespace ftue {

// Waits for a tap anywhere, or for one on an object, whose button it then presses itself: the windows are locked
// during a tutorial. An object that doesn't exist at the start is logged, and any tap will do.
class ClickStep : public FtueStep {
public:
    enum class ClickType { ClickAny, ClickObject };
    friend ENUM_NAMES(ClickType, ClickAny, ClickObject)

    ClickType click = ClickType::ClickAny;
    std::string objectPath;

    // --- Nobody uses this yet: for an editor that fills in the path of a chosen object.
    static std::string GetFullName(const Node& obj); // its path from the root

    DESCRIBED(ClickStep, FtueStep, click, objectPath)

protected:
    virtual void AfterAnyTap() {}
    virtual void Press(Ref<Button> button) = 0; // opens the locks for it; none when the object has no button

private:
    void Begin() final;
    void Update() final;
    void OnTap(Vec2 screenPosition) final;

    ClickType m_tmpClick = ClickType::ClickAny;
    Ref<Node> m_target;
};

// Leaves all windows unlocked after a tap anywhere, and locked after a tap on its object.
class Sys_WaitingClick final : public ClickStep {
    void AfterAnyTap() override;
    void Press(Ref<Button> button) override;

public:
    DESCRIBED(Sys_WaitingClick, ClickStep)
};

} // namespace ftue
} // namespace fernhill
