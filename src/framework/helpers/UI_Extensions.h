#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"

namespace fernhill {

// Lookup by exact path; AppExtensions::FindComponent searches instead.
class UI_Extensions {
public:
    static void LocalPositionX(Ref<Node> transform, float x)
    {
        const Vec3 place = transform->Position();
        transform->SetPosition({x, place.y, place.z});
    }
    static void LocalPositionX(Ref<Component> component, float x) { LocalPositionX(component->GetNode(), x); }

    // --- Nobody uses this yet: for parts whose whole path is known, where a search could find another of that name.
    // On the node at this path ("Body/Title"); none when there is no such node, or when it has no T.
    template <class T>
    static Ref<T> FindChild(Ref<Node> transform, std::string_view name)
    {
        const Ref<Node> found = transform->FindPath(name);
        return found ? found->Get<T>() : nullptr;
    }
};

} // namespace fernhill
