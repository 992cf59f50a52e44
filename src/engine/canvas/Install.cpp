#include "engine/canvas/Install.h"

#include "engine/canvas/Controls.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Scrolling.h"
#include "engine/scene/AnimatedProperties.h"

namespace fernhill::engine {
namespace {

template <float Color::*Part>
void RegisterColorPart(std::string_view name)
{
    AnimatedProperties::Register(
        name,
        [](Node& node, float& value) {
            const Ref<Graphic> graphic = node.Get<Graphic>();
            if (graphic)
                value = graphic->GetColor().*Part;
            return bool(graphic);
        },
        [](Node& node, float value) {
            const Ref<Graphic> graphic = node.Get<Graphic>();
            if (graphic) {
                Color color = graphic->GetColor();
                color.*Part = value;
                graphic->SetColor(color);
            }
            return bool(graphic);
        });
}

} // namespace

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
    RegisterColorPart<&Color::a>("alpha");
    RegisterColorPart<&Color::r>("color.r");
    RegisterColorPart<&Color::g>("color.g");
    RegisterColorPart<&Color::b>("color.b");
    RegisterColorPart<&Color::a>("color.a");

    AnimatedProperties::Register("frame", [](Node& node, const std::string& name) {
        const Ref<Image> image = node.Get<Image>();
        if (image)
            image->SetSprite(name);
        return bool(image);
    });
}

} // namespace fernhill::engine
