#pragma once

#include "framework/wiring/MonoSingleton.h"

#include <map>

namespace fernhill {

// Named anchors at which stories place effects.
class MapEffectTargets final : public MonoSingleton<MapEffectTargets> {
public:
    void AddGlobal(const std::string& name, Node& trans); // the node itself
    void Add(const std::string& name, const Node& trans); // a fixed copy of its place
    bool Contrains(const std::string& name) const { return targets.contains(name); }
    Ref<Node> Get(const std::string& name) const; // none when unknown
    void Remove(const std::string& name);         // destroys the effects whose name contains it; the anchor stays

private:
    COMPONENT(MapEffectTargets, Component)

    std::map<std::string, Ref<Node>> targets;
};

// Makes its node an anchor.
class MapEffectTarget final : public Component {
    COMPONENT(MapEffectTarget, Component, effectName, isGlobal)

    void OnStart() override;

    std::string effectName;
    bool isGlobal = false;
};

} // namespace fernhill
