/*
 * Copies a template found by name below a parent, with scale 1; the first function also moves the
 * copy to the origin. An unknown name gives none in both.
 */
#include "bundles/GameBundleManagerExtensions.h"

namespace fernhill {

Ref<Node> GameBundleManagerExtensions::GetInstantiatePrefab(std::string_view name, Ref<Node> parent)
{
    const Ref<Node> copy = GetInstantiatePrefabUsePrefabPosition(name, parent);
    if (copy)
        copy->SetPosition({});
    return copy;
}

Ref<Node> GameBundleManagerExtensions::GetInstantiatePrefabUsePrefabPosition(std::string_view name, Ref<Node> parent)
{
    const Ref<Node> source = GetGameObject(name);
    if (!source)
        return {};
    Node& copy = source->Copy(parent);
    copy.SetScale(1);
    return copy;
}

} // namespace fernhill
