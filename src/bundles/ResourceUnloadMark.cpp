/*
 * Evicts the textures of the sprites a node lists directly and of all sprites in the atlases it
 * lists by name.
 */
#include "bundles/ResourceUnloadMark.h"

#include "bundles/GameBundleManager.h"

namespace fernhill {

namespace {

void Evict(const std::vector<Sprite>& sprites)
{
    for (const Sprite& sprite : sprites) {
        if (sprite && sprite->texture)
            sprite->texture->Evict();
    }
}

} // namespace

void ResourceUnloadMark::Unload() const
{
    Evict(m_texture);
    for (const std::string& name : m_atlas) {
        // An atlas that isn't found is skipped.
        if (const Asset<SpriteAtlas> atlas = GameBundleManager::GetAsset<SpriteAtlas>(name))
            Evict(atlas->Sprites());
    }
}

} // namespace fernhill
