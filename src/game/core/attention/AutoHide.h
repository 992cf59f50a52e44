#pragma once

#include "engine/base/calls/Signal.h"
#include "engine/scene/Component.h"
#include "framework/Engine.h"

#include <set>

namespace fernhill {

// The conditions under which AutoHideObject nodes are hidden.
class AutoHideManager {
public:
    enum class Condition { LowDevice, PopWindow };
    friend ENUM_NAMES(Condition, LowDevice, PopWindow)

    static void BeginCondition(Condition condition);
    static void EndCondition(Condition condition);
    static bool HasCondition(Condition condition) { return m_conditions.contains(condition); }
    static void Update(); // every frame: the device is weak, a pop-up is open

    static inline Signal<> OnConditionChange;

private:
    static inline std::set<Condition> m_conditions;
};

// Switches its node off while one of its conditions holds.
class AutoHideObject final : public Component {
public:
    std::vector<AutoHideManager::Condition> HideConditions;

private:
    COMPONENT(AutoHideObject, Component, FIELD(HideConditions, "hideConditions"))
    void OnCreate() override;
    void OnConditionChange();

    Subscription m_changes;
};

} // namespace fernhill
