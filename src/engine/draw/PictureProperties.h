/*
 * Registers animated properties for any component type with a colour or a sprite; each callback
 * looks the component up on the node it is given and returns false when there is none.
 */
#pragma once

#include "engine/scene/AnimatedProperties.h"

namespace fernhill::engine {

template <class T, float Color::* Part>
void RegisterColorPart(std::string_view name)
{
    AnimatedProperties::Register(
        name,
        [](Node& node, float& value) {
            const Ref<T> shown = node.Get<T>();
            if (shown)
                value = shown->GetColor().*Part;
            return bool(shown);
        },
        [](Node& node, float value) {
            const Ref<T> shown = node.Get<T>();
            if (shown) {
                // The whole colour is read and set again, so the other channels keep their values
                // and the change goes through the component's setter.
                Color color = shown->GetColor();
                color.*Part = value;
                shown->SetColor(color);
            }
            return bool(shown);
        });
}

// Lets clips and tweens fade and colour whatever has GetColor and SetColor.
template <class T>
void RegisterColor()
{
    // Both "alpha" and "color.a" drive the same channel; when both are animated, the later write
    // wins.
    RegisterColorPart<T, &Color::a>("alpha");
    RegisterColorPart<T, &Color::r>("color.r");
    RegisterColorPart<T, &Color::g>("color.g");
    RegisterColorPart<T, &Color::b>("color.b");
    RegisterColorPart<T, &Color::a>("color.a");
}

// Lets clips step through sprites by name.
template <class T>
void RegisterFrames()
{
    AnimatedProperties::Register("frame", [](Node& node, const std::string& name) {
        const Ref<T> shown = node.Get<T>();
        if (shown)
            shown->SetSprite(name);
        return bool(shown);
    });
}

} // namespace fernhill::engine
