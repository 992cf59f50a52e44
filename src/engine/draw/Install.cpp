#include "engine/draw/Install.h"

#include "engine/draw/ParticleRenderer.h"
#include "engine/scene/AnimatedProperties.h"

namespace fernhill::engine {
namespace {

template <float Color::*Part>
void RegisterColorPart(std::string_view name)
{
    AnimatedProperties::Register(
        name,
        [](Node& node, float& value) {
            const Ref<SpriteRenderer> sprite = node.Get<SpriteRenderer>();
            if (sprite)
                value = sprite->GetColor().*Part;
            return bool(sprite);
        },
        [](Node& node, float value) {
            const Ref<SpriteRenderer> sprite = node.Get<SpriteRenderer>();
            if (sprite) {
                Color color = sprite->GetColor();
                color.*Part = value;
                sprite->SetColor(color);
            }
            return bool(sprite);
        });
}

} // namespace

void InstallDraw()
{
    RegisterComponent<ParticleRenderer>("ParticleRenderer");
    RegisterComponent<SortingGroup>("SortingGroup");
    RegisterComponent<SpriteRenderer>("SpriteRenderer");

    RegisterColorPart<&Color::a>("alpha");
    RegisterColorPart<&Color::r>("color.r");
    RegisterColorPart<&Color::g>("color.g");
    RegisterColorPart<&Color::b>("color.b");
    RegisterColorPart<&Color::a>("color.a");
    AnimatedProperties::Register("frame", [](Node& node, const std::string& name) {
        const Ref<SpriteRenderer> sprite = node.Get<SpriteRenderer>();
        if (sprite)
            sprite->SetSprite(name);
        return bool(sprite);
    });
}

} // namespace fernhill::engine
