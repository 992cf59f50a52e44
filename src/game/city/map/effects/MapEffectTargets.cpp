#include "game/city/map/effects/MapEffectTargets.h"

namespace fernhill {

void MapEffectTargets::AddGlobal(const std::string& name, Node& trans)
{
    targets.try_emplace(name, trans);
}

void MapEffectTargets::Add(const std::string& name, const Node& trans)
{
    if (Contrains(name))
        return;
    Node& anchor = GetNode().AddChild(name);
    anchor.SetWorldPosition(trans.WorldPosition());
    AddGlobal(name, anchor);
}

Ref<Node> MapEffectTargets::Get(const std::string& name) const
{
    const auto target = targets.find(name);
    return target == targets.end() ? nullptr : target->second;
}

void MapEffectTargets::Remove(const std::string& name)
{
    const Ref<Node> anchor = Get(name);
    if (!anchor)
        return;
    const std::vector<Ref<Node>> children(GetNode().Children().begin(), GetNode().Children().end());
    for (const Ref<Node>& child : children) {
        if (child == anchor)
            child->DestroyChildren();
        else if (child->Name().find(name) != std::string::npos)
            child->Destroy();
    }
}

void MapEffectTarget::OnStart()
{
    MapEffectTargets& targets = *MapEffectTargets::Instance;
    isGlobal ? targets.AddGlobal(effectName, GetNode()) : targets.Add(effectName, GetNode());
}

} // namespace fernhill
