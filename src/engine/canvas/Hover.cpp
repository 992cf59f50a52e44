#include "engine/canvas/Hover.h"

#include "engine/device/Desktop.h"
#include "engine/scene/World.h"

namespace fernhill::engine {

namespace {

// Without a picture for it, a pressed button stays dark.
bool ShowsPressed(const Control& control)
{
    const Ref<Image> image = control.Target().As<Image>();
    return control.IsPressed() && image && image->GetSprite() && image->GetSprite()->name.ends_with("_Pressed");
}

} // namespace

// What lies under the mouse also changes when windows open and close.
void Hover::Follow(const World& world)
{
    const auto now = std::pair(Desktop::mouse, world.Changes());
    if (std::exchange(m_seen, now) == now)
        return;
    Ref<Control> control;
    for (Ref<Node> node = now.first ? Canvas::At(world, *now.first) : nullptr; node && !control; node = node->Parent())
        control = node->Get<Control>();
    const Ref<TextField> field = control.As<TextField>();
    const bool isTypedInto = field && field->IsFocused(); // shaded, it would look switched off
    if (control && (!control->IsInteractable() || ShowsPressed(*control) || isTypedInto))
        control = nullptr;
    if (control != m_control)
        Light(control);
}

void Hover::Light(Ref<Control> control)
{
    constexpr float Shade = 0.92f;
    if (m_shaded && m_shaded->GetColor() == m_shown) // else something has painted it anew
        m_shaded->SetColor(m_before);
    m_control = control;
    m_shaded = control ? control->Target() : nullptr;
    if (!m_shaded)
        return;
    m_before = m_shaded->GetColor();
    m_shown = m_before * Color{Shade, Shade, Shade, 1};
    m_shaded->SetColor(m_shown);
}

} // namespace fernhill::engine
