/*
 * Fetches the atlases of m_atlasPath from GameBundleManager and hands their sprites to the listed
 * renderers and images. Load does it in one call, AsyncLoad spreads it over frames through
 * LoadSlowly, and both end in Bind. m_state lets one load run at a time, and Unload takes the
 * sprites away and makes another load possible.
 */
#include "bundles/AssetBundleAtlasRef.h"

#include "bundles/AssetBundleLoadErrors.h"
#include "bundles/GameBundleManager.h"
#include "bundles/VariantAtlasUtils.h"
#include "framework/platform/DeviceInfo.h"

namespace fernhill {

void AssetBundleAtlasRef::OnCreate()
{
    if (!m_isDynamicLoad)
        Load();
}

void AssetBundleAtlasRef::Load()
{
    if (m_state != LoadState::NotLoad)
        return;
    // Set before the attempt, so a load that fails isn't repeated until Unload resets the state.
    m_state = LoadState::Loaded;
    for (const std::string& path : m_atlasPath) {
        m_atlases.push_back(GameBundleManager::GetAsset<SpriteAtlas>(path));
        // The first missing atlas ends the load before Bind, so no sprite is set. LoadSlowly
        // instead goes on and binds what it has.
        if (!m_atlases.back())
            return AssetBundleLoadErrors::AddLoadFailed(path);
    }
    Bind();
}

void AssetBundleAtlasRef::AsyncLoad(Completion loadFinishAction)
{
    if (m_state != LoadState::NotLoad)
        return;
    m_state = LoadState::AsyncLoading;
    m_loading = LoadSlowly(std::move(loadFinishAction));
}

Task<> AssetBundleAtlasRef::LoadSlowly(Completion done)
{
    for (const std::string& path : m_atlasPath) {
        co_await NextFrame();
        // A missing atlas keeps its empty slot, so that atlasIndex still matches the position in
        // m_atlasPath.
        m_atlases.push_back(GameBundleManager::GetAsset<SpriteAtlas>(path));
        if (!m_atlases.back())
            AssetBundleLoadErrors::AddLoadFailed(path);
    }
    // Changed before Bind and the callback, so that the callback already sees IsLoaded as true.
    m_state = LoadState::Loaded;
    Bind();
    done();
}

void AssetBundleAtlasRef::Unload()
{
    // The running load goes first: resumed later, it would add atlases to the list that is cleared
    // below.
    m_loading = {};
    // Sprites are bound only once the state is Loaded, so an interrupted load has none to take
    // back.
    if (m_state == LoadState::Loaded) {
        ClearSprite();
        for (const ImageRef& ref : m_imageRefList) {
            if (ref.image)
                ref.image->SetSprite(Sprite());
        }
    }
    m_atlases.clear();
    m_state = LoadState::NotLoad;
}

void AssetBundleAtlasRef::ClearSprite()
{
    for (const SpriteRef& ref : m_spriteRefList) {
        if (ref.spriteRenderer)
            ref.spriteRenderer->SetSprite(Sprite());
    }
}

void AssetBundleAtlasRef::Bind()
{
    for (const SpriteRef& ref : m_spriteRefList) {
        const SpriteAtlas* const atlas = AtlasAt(ref.atlasIndex);
        if (atlas && ref.spriteRenderer && IsShown(ref.spriteRenderer))
            ref.spriteRenderer->SetSprite(atlas->GetSprite(ref.spriteName));
    }
    for (const ImageRef& ref : m_imageRefList) {
        const SpriteAtlas* const atlas = AtlasAt(ref.atlasIndex);
        if (atlas && ref.image)
            ref.image->SetSprite(atlas->GetSprite(ref.spriteName));
    }
    VariantAtlasUtils::PrefetchSprites(GetNode());
}

// Renderers in m_performanceList get a sprite only at levels up to Medium; the others get one at
// any level.
bool AssetBundleAtlasRef::IsShown(const Ref<SpriteRenderer>& renderer) const
{
    return DeviceInfo::Instance->Performance <= DeviceInfo::PerformanceLevel::Medium ||
           std::ranges::find(m_performanceList, renderer) == m_performanceList.end();
}

// Gives null for an index out of range and for an atlas that failed to load; Bind then leaves the
// target as it is.
const SpriteAtlas* AssetBundleAtlasRef::AtlasAt(int index) const
{
    return index >= 0 && size_t(index) < m_atlases.size() ? m_atlases[size_t(index)].get() : nullptr;
}

} // namespace fernhill
