/*
 * Gives Image and SpriteRenderer pictures their sprites from the SpriteLibrary, by name, and
 * starts fetching their textures early. The two templates do the work once for both picture types.
 */
#include "bundles/VariantAtlasUtils.h"

#include "engine/canvas/Graphic.h"
#include "engine/draw/Painter.h"

namespace fernhill {

namespace {

template <class Picture>
void Bind(const Node& root)
{
    for (const Ref<Picture>& picture : root.GetAllInChildren<Picture>(Inactive::Include)) {
        const Sprite sprite = picture->GetSprite();
        // A sprite without a usable texture is looked up under its own name. If none is found, the
        // old sprite stays, and with it the name for a later attempt.
        if (sprite && (!sprite->texture || sprite->texture->IsLost())) {
            if (const Sprite found = SpriteLibrary::Find(sprite->name))
                picture->SetSprite(found);
        } else if (const Ref<SpriteDetector> detector = picture->GetNode().template Get<SpriteDetector>()) {
            picture->SetSprite(SpriteLibrary::Find(detector->spriteName));
        }
    }
}

template <class Picture>
void Prefetch(const Node& root)
{
    // Unlike Bind, this leaves out inactive nodes, whose textures aren't needed yet.
    for (const Ref<Picture>& picture : root.GetAllInChildren<Picture>()) {
        if (const Sprite sprite = picture->GetSprite(); sprite && sprite->texture)
            sprite->texture->Prefetch();
    }
}

} // namespace

void VariantAtlasUtils::ReloadAtlasSprites(Ref<Node> root)
{
    if (root && m_enableVariant)
        BindSprites(*root);
}

void VariantAtlasUtils::BindSprites(const Node& root)
{
    Bind<Image>(root);
    Bind<SpriteRenderer>(root);
}

void VariantAtlasUtils::PrefetchSprites(const Node& root)
{
    Prefetch<Image>(root);
    Prefetch<SpriteRenderer>(root);
}

} // namespace fernhill
