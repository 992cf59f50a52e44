/*
 * Turns touches into presses, clicks, flips and slider values, and keeps each control's picture in
 * step with its state. State changes in the base end in RefreshLook, which first undoes the
 * previous sprite swap, then asks Look for a suffix and covers the target's own sprite with the
 * matching variant. Toggles and sliders build on that: they store the new state, redraw their
 * inner parts in Show and tell their listeners last. Overrides of OnEnable and OnPress call the
 * base version first.
 */
#include "engine/canvas/Controls.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/canvas/Scrolling.h"

namespace fernhill::engine {
// ---- What all controls share

bool Control::IsInteractable() const
{
    return m_interactable && BranchIsInteractable(GetNode());
}

void Control::SetInteractable(bool interactable)
{
    if (m_interactable == interactable)
        return;
    m_interactable = interactable;
    RefreshLook();
}

Ref<Graphic> Control::Target() const
{
    return m_target ? m_target : GetNode().Get<Graphic>();
}

void Control::SetSprites(Sprite normal, Sprite pressed, Sprite disabled)
{
    m_normal = std::move(normal);
    m_pressedSprite = std::move(pressed);
    m_disabled = std::move(disabled);
    TakeBack();
    // A null normal sprite leaves the target with its own one, which TakeBack has just uncovered.
    if (const Ref<Image> image = Target().As<Image>(); image && m_normal)
        image->SetSprite(m_normal);
    RefreshLook();
}

void Control::OnEnable()
{
    if (const Ref<Image> image = Target().As<Image>(); image && !image->GetSprite())
        image->SetSprite(m_normal);
    RefreshLook();
}

void Control::OnDisable()
{
    // A control switched off in mid-press comes back unpressed, and its sunken contents rise
    // again.
    m_pressed = false;
    RefreshLook();
}

bool Control::OnPress(const Finger&)
{
    m_pressed = IsInteractable();
    RefreshLook();
    return true; // also while it is switched off: nothing behind it is meant
}

void Control::OnRelease(const Finger&)
{
    m_pressed = false;
    RefreshLook();
}

std::string_view Control::Look() const
{
    // Disabled wins over pressed, so a control disabled under the finger changes its picture at
    // once.
    return !IsInteractable() ? "_Disabled" : m_pressed ? "_Pressed" : "";
}

void Control::RefreshLook()
{
    // Without this the variant itself would be taken for the target's own sprite, and
    // "Play_Pressed" would lead to a search for "Play_Pressed_Disabled".
    TakeBack();
    const std::string_view look = Look();
    const Ref<Image> image = Target().As<Image>();
    if (image && !look.empty()) {
        m_covered = image->GetSprite();
        // The layout's pressed sprite goes with the normal one. When the game has set another sprite, the variants are
        // found by that one's name.
        const bool usual = !m_normal || m_covered == m_normal;
        // With normal "Play" and "Stop" set by the game, a press skips m_pressedSprite and looks
        // for "Stop_Pressed". Other suffixes, such as the text field's "_Focus", have no field
        // here and go straight to the search by name.
        m_shown = look == "_Disabled" ? m_disabled : look == "_Pressed" && usual ? m_pressedSprite : nullptr;
        if (!m_shown && m_covered)
            m_shown = SpriteLibrary::Find(m_covered->name + std::string(look));
        if (m_shown)
            image->SetSprite(m_shown);
    }
    // Contents sink only along with a swapped picture; without one the label stays where it is.
    // This runs for the normal look too, since that is what lifts them again.
    SinkContents(m_pressed && m_shown);
    PaintLabels(look == "_Disabled");
}

void Control::PaintLabels(bool disabled)
{
    if (m_disabledPaint.empty() || m_paintsLabels == disabled)
        return;
    m_paintsLabels = disabled;
    // Hidden labels are painted as well, so that one shown later already has the right style.
    for (const Ref<Label>& label : GetNode().GetAllInChildren<Label>(Inactive::Include))
        label->SetPaint(disabled ? m_disabledPaint : "");
}

// Restores the covered sprite, unless the game has set another one meanwhile.
void Control::TakeBack()
{
    const Ref<Image> image = Target().As<Image>();
    if (image && m_shown && image->GetSprite() == m_shown)
        image->SetSprite(m_covered);
    // Both are dropped even if nothing was restored, so the next look covers whatever sprite the
    // target has by then.
    m_shown = m_covered = nullptr;
}

void Control::SinkContents(bool down)
{
    // A filled m_sunk means that the contents are down. Asking for the same state twice therefore
    // doesn't move them twice.
    if (down == !m_sunk.empty())
        return;
    for (const Sunk& sunk : std::exchange(m_sunk, {})) {
        // Not when something else has moved it meanwhile.
        if (sunk.node && sunk.node->Position() == sunk.to)
            sunk.node->SetPosition(sunk.from);
    }
    if (!down || m_sink == 0)
        return;
    // The target can't be null here: down is asked for only with m_shown set, and that needs an
    // image.
    for (Node* child : Target()->GetNode().Children()) {
        const Vec3 from = child->Position();
        child->SetPosition({from.x, from.y - m_sink, from.z});
        // The position is read back from the node, because the way up compares it exactly. A child
        // at y 10 sinks to 3 with a sink of 7, and returns to 10 only if it is still at 3.
        m_sunk.push_back({child, from, child->Position()});
    }
}

// ---- Buttons

void Button::OnClick(Callback<> listener)
{
    m_clicked.Add(std::move(listener));
}

void Button::RemoveListener(const Callback<>& listener)
{
    m_clicked.Remove(listener);
}

void Button::ClearListeners()
{
    m_clicked.Clear();
}

void Button::SetListener(Callback<> listener)
{
    m_clicked.Clear();
    m_clicked.Add(std::move(listener));
}

void Button::SetGuard(std::function<void(Button&, const std::function<void()>& run)> guard)
{
    m_guard = std::move(guard);
}

void Button::Click()
{
    if (!IsActiveAndEnabled() || !IsInteractable())
        return;
    const Ref<Button> self = *this;
    // A guard may keep this and call it later, so the button is tested at that moment. With a
    // guard set, the listeners run only if it calls this.
    const std::function<void()> run = [self] {
        if (self)
            self->m_clicked();
    };
    // The guard is copied, so it can replace itself through SetGuard while it is running.
    Guarded("Button", [&, guard = m_guard] {
        if (guard)
            guard(*this, run);
        else
            run();
    });
}

// ---- Toggles

void Toggle::OnEnable()
{
    Control::OnEnable();
    // Comes after the base, which may just have given the image its first sprite; before that
    // there is no name to swap.
    Show();
}

void Toggle::SetOn(bool on, bool tell)
{
    if (m_on == on)
        return;
    m_on = on;
    Show();
    if (tell)
        OnChange(on);
}

void Toggle::OnClick(const Finger&)
{
    if (IsInteractable())
        SetOn(!m_on);
}

void Toggle::Show()
{
    if (const Ref<Node> part = Part("On"))
        part->SetActive(m_on);
    if (const Ref<Node> part = Part("Off"))
        part->SetActive(!m_on);

    const Ref<Image> image = Target().As<Image>();
    // The ending of the opposite state, which is the one to replace. Switched on, "Sound_Off"
    // loses its 4 last letters and becomes "Sound_On"; a picture already named "_On" stays.
    const std::string_view ending = m_on ? "_Off" : "_On";
    if (!image || !image->GetSprite() || !image->GetSprite()->name.ends_with(ending))
        return;
    const std::string& name = image->GetSprite()->name;
    if (Sprite other = SpriteLibrary::Find(name.substr(0, name.size() - ending.size()) + (m_on ? "_On" : "_Off")))
        image->SetSprite(std::move(other));
}

// ---- Sliders

void Slider::OnEnable()
{
    Control::OnEnable();
    Show();
}

void Slider::SetValue(float value, bool tell)
{
    // The limits are sorted because std::clamp needs the lower one first, and a slider may run
    // backwards, say from 10 on the left to 0 on the right.
    value = std::clamp(m_whole ? std::round(value) : value, std::min(m_min, m_max), std::max(m_min, m_max));
    if (value == m_value)
        return;
    m_value = value;
    Show();
    if (tell)
        OnChange(value);
}

bool Slider::OnPress(const Finger& finger)
{
    Control::OnPress(finger);
    // Must be stored before Follow moves the value to the finger, or OnBeginDrag would have
    // nothing to go back to.
    m_beforePress = m_value;
    Follow(finger);
    return true;
}

// In a list, a vertical drag scrolls the list, and the value goes back to what it was.
bool Slider::OnBeginDrag(const Finger& finger)
{
    const Vec2 way = finger.position - finger.start;
    // Equal distances count as vertical. Listeners hear of the value going back, as they have
    // already heard the one set by the press.
    if (std::abs(way.x) <= std::abs(way.y) && GetNode().GetInParents<ScrollView>()) {
        SetValue(m_beforePress);
        return false;
    }
    Follow(finger);
    return true;
}

void Slider::OnDrag(const Finger& finger)
{
    Follow(finger);
}

void Slider::Follow(const Finger& finger)
{
    const RectTransform* rect = GetNode().Rect();
    // Besides the division by a zero width, this stops a disabled slider, whose press is still
    // accepted.
    if (!rect || rect->Size().x <= 0 || !IsInteractable())
        return;
    const Box box = rect->LocalBox();
    // In a box from -100 to 100 a touch at 50 gives 150 / 200 = 0.75, which is 7.5 in a range of 0
    // to 10. Beyond the ends the value stays at the limit.
    SetValue(Lerp(m_min, m_max,
                  std::clamp((Canvas::ToLocal(GetNode(), finger.position).x - box.x) / box.width, 0.0f, 1.0f)));
}

void Slider::Show()
{
    // An empty range counts as 0 instead of dividing by zero. A backward range works too: 7.5
    // between 10 and 0 gives -2.5 / -10 = 0.25.
    const float share = m_max == m_min ? 0 : (m_value - m_min) / (m_max - m_min);
    const Ref<Node> knob = Part("Knob"), fill = Part("Fill");
    if (knob) {
        RectTransform& rect = knob->GetOrAdd<RectTransform>();
        rect.SetAnchors({share, rect.AnchorMin().y}, {share, rect.AnchorMax().y});
    }
    if (fill) {
        // Never narrower than high, or its round ends would be squeezed.
        RectTransform& rect = fill->GetOrAdd<RectTransform>();
        const Ref<Node> track = fill->Parent();
        const float whole = track->Rect() ? track->Rect()->Size().x : 0;
        // SizeDelta adds to the width that the anchors span, so it is taken off first. With height
        // 20, delta -10 and a track of 200, the least share is 30 / 200 = 0.15: 30 wide, less 10,
        // is 20.
        const float least = whole > 0 ? std::min(1.0f, (rect.Size().y - rect.SizeDelta().x) / whole) : 0;
        rect.SetAnchors({0, rect.AnchorMin().y}, {std::max(share, least), rect.AnchorMax().y});
        // At 0 the fill is hidden, since the least width would otherwise still show a stub.
        fill->SetActive(share > 0);
    }
}

} // namespace fernhill::engine
