#include "bundles/VariantAtlasUtils.h"

#include "engine/canvas/Graphic.h"
#include "engine/draw/Painter.h"

namespace fernhill {

namespace {

template <class T>
void Reload(const Node& root)
{
    for (const Ref<T>& shown : root.GetAllInChildren<T>(Inactive::Include)) {
        const Sprite sprite = shown->GetSprite();
        if (!sprite || (sprite->texture && !sprite->texture->IsLost()))
            continue;
        if (const Sprite found = SpriteLibrary::Find(sprite->name))
            shown->SetSprite(found);
    }
}

} // namespace

void VariantAtlasUtils::ReloadAtlasSprites(Ref<Node> root)
{
    if (!root)
        return;
    Reload<Image>(*root);
    Reload<SpriteRenderer>(*root);
}

} // namespace fernhill
