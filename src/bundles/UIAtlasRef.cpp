/*
 * Shares atlases between interface nodes by counting holders for each name. A UIAtlasRef loads its
 * list on creation, or earlier through LoadAtlas, and gives back the same names when it is
 * destroyed, so m_atlasPath must not change in between.
 */
#include "bundles/UIAtlasRef.h"

#include "bundles/GameBundleManager.h"

namespace fernhill {

Asset<SpriteAtlas> UIAtlasRefCountManager::Load(std::string_view name)
{
    Counted& counted = m_ref.try_emplace(std::string(name)).first->second;
    ++counted.holders;
    // An entry counts its holders even while it has no atlas, and each further Load looks for it
    // again.
    if (!counted.atlas)
        counted.atlas = GameBundleManager::GetAsset<SpriteAtlas>(name);
    return counted.atlas;
}

void UIAtlasRefCountManager::Unload(std::string_view name)
{
    const auto found = m_ref.find(name);
    if (found != m_ref.end() && --found->second.holders == 0)
        m_ref.erase(found);
}

void UIAtlasRef::LoadAtlas()
{
    if (std::exchange(m_isLoaded, true))
        return;
    for (const std::string& name : m_atlasPath)
        UIAtlasRefCountManager::Instance->Load(name);
}

void UIAtlasRef::OnDestroy()
{
    // The manager may already be gone when the last nodes are destroyed.
    if (!m_isLoaded || !UIAtlasRefCountManager::Instance)
        return;
    for (const std::string& name : m_atlasPath)
        UIAtlasRefCountManager::Instance->Unload(name);
}

} // namespace fernhill
