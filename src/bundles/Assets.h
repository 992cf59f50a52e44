#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/Animator.h"
#include "engine/scene/Particles.h"
#include "framework/data/AssetSource.h"

namespace fernhill {

// The sprites of one atlas. They can be found by name while the atlas is referenced; a sprite that is in use keeps
// its texture alive on its own.
class SpriteAtlas {
public:
    SpriteAtlas(std::string name, std::vector<Sprite> sprites);
    ~SpriteAtlas();
    SpriteAtlas(const SpriteAtlas&) = delete;
    SpriteAtlas& operator=(const SpriteAtlas&) = delete;

    const std::string& Name() const { return m_name; }
    const std::vector<Sprite>& Sprites() const { return m_sprites; }
    Sprite GetSprite(std::string_view name) const; // none when missing

private:
    std::string m_name;
    std::vector<Sprite> m_sprites;
};

// The handle type for each asset type. Templates are inactive nodes: copy them.
template <class T>
struct AssetForm {
    using Type = std::shared_ptr<const T>;
};
template <>
struct AssetForm<Node> {
    using Type = Ref<Node>;
};
template <class T>
using Asset = typename AssetForm<T>::Type;

} // namespace fernhill
