/*
 * Makes the canvas components known by name and connects animations to them. The names are the
 * keys under which each type is registered, so renaming one also affects whatever refers to it by
 * that string. Components come first, then the animated properties: the alpha of groups, the
 * colour of graphics and the frames of images.
 */
#include "engine/canvas/Install.h"

#include "engine/canvas/Controls.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Scrolling.h"
#include "engine/draw/PictureProperties.h"

namespace fernhill::engine {

void InstallCanvas()
{
    RegisterComponent<Canvas>("Canvas");
    RegisterComponent<CanvasGroup>("CanvasGroup");
    RegisterComponent<Image>("Image");
    RegisterComponent<RawImage>("RawImage");
    RegisterComponent<ColorBox>("ColorBox");
    RegisterComponent<Label>("Label");
    RegisterComponent<Mask>("Mask");
    RegisterComponent<Button>("Button");
    RegisterComponent<Toggle>("Toggle");
    RegisterComponent<Slider>("Slider");
    RegisterComponent<Dropdown>("Dropdown");
    RegisterComponent<TextField>("TextField");
    RegisterComponent<ScrollView>("ScrollView");
    RegisterComponent<RecyclingList>("RecyclingList");
    RegisterComponent<Carousel>("Carousel");
    RegisterComponent<PagedScroller>("PagedScroller");
    RegisterComponent<LineLayout>("LineLayout");
    RegisterComponent<GridLayout>("GridLayout");
    RegisterComponent<LayoutElement>("LayoutElement");
    RegisterComponent<SizeFitter>("SizeFitter");

    // A group fades its whole branch, so it comes before the node's own picture.
    AnimatedProperties::Register(
        "alpha",
        [](Node& node, float& value) {
            // Getter and setter both return whether the node has a group. Without one, the getter
            // leaves `value` as it was and the setter does nothing. Keep this registration ahead
            // of RegisterColor.
            const Ref<CanvasGroup> group = node.Get<CanvasGroup>();
            if (group)
                value = group->Alpha();
            return bool(group);
        },
        [](Node& node, float value) {
            const Ref<CanvasGroup> group = node.Get<CanvasGroup>();
            if (group)
                group->SetAlpha(value);
            return bool(group);
        });
    RegisterColor<Graphic>();
    RegisterFrames<Image>();
}

} // namespace fernhill::engine
