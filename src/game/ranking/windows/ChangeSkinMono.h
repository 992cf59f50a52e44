#pragma once

#include "engine/canvas/Graphic.h"
#include "framework/Engine.h"

namespace fernhill {

// An image that a layout shows in one race's skin. The window swaps it for the skin of the running race.
class ChangeSkinMono final : public Component {
public:
    const std::string& ImageName() const { return imageName; } // without the skin: "scene"

    // Also the pictures of its FramedImage, if it has one.
    static void SetSkinSprite(Image& image, const std::string& sprite);

private:
    COMPONENT(ChangeSkinMono, Component, FIELD(imageName, "imageName"))

    std::string imageName;
};

} // namespace fernhill
