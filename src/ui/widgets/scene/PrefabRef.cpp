/*
 * Copies templates that are looked up by the last part of a path. The other loaders of PrefabRef
 * start from LoadAtRoot and then give the copy a parent; without a template they return an empty
 * reference.
 */
#include "ui/widgets/scene/PrefabRef.h"

#include "bundles/GameBundleManagerExtensions.h"
#include "engine/scene/World.h"

namespace fernhill {

namespace {

std::string_view NameIn(std::string_view path)
{
    // Without a separator the search gives npos, and adding 1 wraps it to 0. In
    // "Map/Building/House" the last one is at 12, so the name starts at 13.
    return path.substr(path.find_last_of("/\\") + 1); // the whole path when it has no folders
}

} // namespace

Ref<Node> PrefabRef::LoadAtRoot()
{
    const Ref<Node> source = GameBundleManager::GetPrefab(NameIn(m_prefabPath));
    return source ? Ref<Node>(source->Copy()) : nullptr;
}

Ref<Node> PrefabRef::LoadInSameParent()
{
    const Ref<Node> copy = LoadAtRoot();
    if (!copy)
        return {};
    // The parent has to come first: the position is then set below it, and the scale counts
    // against the same parent as this node's.
    copy->SetParent(GetNode().Parent());
    copy->SetWorldPosition(GetNode().WorldPosition());
    copy->SetScale(GetNode().Scale());
    return copy;
}

Ref<Node> PrefabRef::LoadAtRenderTarget()
{
    const Ref<Node> copy = LoadAtRoot();
    if (copy)
        copy->SetParent(GetWorld().FindWithTag("RenderTargetParent"));
    return copy;
}

void ParticleRef::OnStart()
{
    if (!m_effect)
        m_effect = GameBundleManagerExtensions::GetInstantiatePrefabUsePrefabPosition(NameIn(m_path), GetNode());
}

void ParticleLoader::Load()
{
    const Ref<Node> source = GameBundleManager::GetPrefab(NameIn(m_path));
    if (!source)
        return;
    Node& copy = source->Copy();
    copy.SetParent(GetNode()); // in its own size
    copy.SetPosition({});
    m_particle = copy.GetInChildren<Particles>(Inactive::Include);
    if (m_particle)
        m_particle->Stop(true);
}

} // namespace fernhill
