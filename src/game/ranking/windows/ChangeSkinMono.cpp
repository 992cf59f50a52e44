/*
 * Puts a sprite on an image and has its FramedImage, where there is one, use the sprite's name and
 * "_" as prefix.
 */
#include "game/ranking/windows/ChangeSkinMono.h"

#include "framework/helpers/AppExtensions.h"
#include "ui/widgets/pictures/FramedImage.h"

namespace fernhill {

void ChangeSkinMono::SetSkinSprite(Image& image, const std::string& sprite)
{
    SetSprite(image, sprite);
    if (const Ref<FramedImage> frames = image.GetNode().Get<FramedImage>())
        frames->SetPrefix(sprite + "_");
}

} // namespace fernhill
