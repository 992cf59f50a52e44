#pragma once

#include "engine/canvas/Graphic.h"

namespace fernhill::engine {

// Base of what can be pressed: shows normal, pressed and disabled on its target graphic.
// Unless set, the pressed picture is the one whose name ends in "_Pressed", the disabled one in "_Disabled".
class Control : public Component, public TouchTarget {
public:
    bool IsInteractable() const; // with the canvas groups above
    void SetInteractable(bool interactable);
    Ref<Graphic> Target() const; // the node's own graphic unless set
    void SetSprites(Sprite normal, Sprite pressed, Sprite disabled);
    bool IsPressed() const { return m_pressed; }

    bool OnPress(const Finger&) override;
    void OnRelease(const Finger&) override;

    // Updates its look; canvas groups call it when they disable a branch.
    void RefreshLook();

protected:
    Control() = default;
    explicit Control(unsigned wants) : Component(wants) {}
    void OnEnable() override; // call these when overriding them
    void OnDisable() override;
    // An inner part by name; none when the layout has none.
    Ref<Node> Part(std::string_view name) const { return GetNode().FindDeep(name); }
    // The sprite name's suffix for the current state; empty for the normal one.
    virtual std::string_view Look() const;

    bool m_pressed = false;

private:
    COMPONENT(Control, Component, FIELD(m_interactable, "interactable"), FIELD(m_target, "target"),
              FIELD(m_normal, "normal"), FIELD(m_pressedSprite, "pressed"), FIELD(m_disabled, "disabled"),
              FIELD(m_disabledPaint, "disabledPaint"), FIELD(m_sink, "sink"))
    struct Sunk {
        Ref<Node> node;
        Vec3 from, to;
    };
    void TakeBack();
    void SinkContents(bool down);
    void PaintLabels(bool disabled);

    bool m_interactable = true;
    Ref<Graphic> m_target;
    Sprite m_normal, m_pressedSprite, m_disabled;
    Sprite m_covered, m_shown;   // the target's own sprite, and the one shown instead
    std::string m_disabledPaint; // the text style that colours its labels while it is disabled
    float m_sink = 7;            // how far label and picture move down with a pressed button
    std::vector<Sunk> m_sunk;
    bool m_paintsLabels = false; // the labels have those colours now
};

class Button : public Control {
public:
    void OnClick(Callback<> listener); // one more listener
    void RemoveListener(const Callback<>& listener);
    void ClearListeners();
    void SetListener(Callback<> listener); // instead of all others
    void Click();                          // as if tapped, when it is interactable

    void OnClick(const Finger&) override { Click(); }
    bool OnBeginDrag(const Finger&) override { return m_tapsOnly; }
    // Checked before the listeners run: windows put their guards here.
    void SetGuard(std::function<void(Button&, const std::function<void()>& run)> guard);

private:
    COMPONENT(Button, Control, FIELD(m_tapsOnly, "tapsOnly"))
    Signal<> m_clicked;
    bool m_tapsOnly = false; // a drag that ends on it is no click
    std::function<void(Button&, const std::function<void()>&)> m_guard;
};

// Shows its child "On" or "Off", and swaps its picture when that is named "..._On" or "..._Off".
class Toggle final : public Control {
public:
    bool IsOn() const { return m_on; }
    void SetOn(bool on, bool tell = true);
    Signal<bool> OnChange;
    void OnClick(const Finger&) override;

private:
    COMPONENT(Toggle, Control, FIELD(m_on, "on"))
    void OnEnable() override;
    void Show();

    bool m_on = false;
};

// Its child "Fill" reaches from the left to the value, its child "Knob" stands there.
class Slider final : public Control {
public:
    float Value() const { return m_value; } // 0 to 1 unless ranged
    void SetValue(float value, bool tell = true);
    Signal<float> OnChange;
    bool OnPress(const Finger&) override;
    bool OnBeginDrag(const Finger&) override;
    void OnDrag(const Finger&) override;

private:
    COMPONENT(Slider, Control, FIELD(m_value, "value"), FIELD(m_min, "min"), FIELD(m_max, "max"),
              FIELD(m_whole, "whole"))
    void OnEnable() override;
    void Follow(const Finger& finger);
    void Show();

    float m_value = 0, m_min = 0, m_max = 1, m_beforePress = 0;
    bool m_whole = false;
};

// Shows the selected option in its child "Label". A tap opens its child "List", in which the first child of
// "Content" is the template of an option. Without a list each tap goes on to the next one.
class Dropdown final : public Control {
public:
    void SetOptions(std::vector<std::string> options);
    int Selected() const { return m_selected; }
    void Select(int index, bool tell = true);
    bool IsOpen() const { return m_open; }
    void Open();
    void Close();
    Signal<int> OnChange;
    void OnClick(const Finger&) override;

private:
    COMPONENT(Dropdown, Control, FIELD(m_options, "options"), FIELD(m_selected, "selected"))
    void OnEnable() override;
    void OnDisable() override;
    void Show();

    std::vector<std::string> m_options;
    int m_selected = 0;
    bool m_open = false;
    Subscription m_elsewhere;
};

// One line of text that the player types. It makes its own labels; a text too long for the field moves with
// the cursor.
class TextField final : public Control {
public:
    TextField();

    const std::string& Text() const { return m_text; }
    void SetText(std::string text, bool tell = true);
    void SetPlaceholder(std::string text);
    void SetLimit(int letters);             // 0 = none
    int Cursor() const { return m_cursor; } // letters before it
    void SetCursor(int letter);
    void SelectAll(); // what is typed next replaces the text
    bool IsFocused() const { return m_focused; }
    void Focus();
    void Unfocus();
    Signal<const std::string&> OnChange;
    Signal<const std::string&> OnEndEdit;
    void OnClick(const Finger&) override;

private:
    COMPONENT(TextField, Control, FIELD(m_text, "text"), FIELD(m_placeholder, "placeholder"), FIELD(m_limit, "limit"),
              FIELD(m_style, "style"), FIELD(m_inset, "inset"), FIELD(m_cursorColor, "cursorColor"))
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;
    std::string_view Look() const override { return m_focused ? "_Focus" : Control::Look(); }
    void MakeParts();
    void Type(std::string_view text);
    void Strike(Key key);
    void Edit(const std::u32string& letters, int cursor);
    void Show();
    float WidthTo(int letter) const; // of the text before it

    std::string m_text, m_placeholder, m_style;
    int m_limit = 0, m_cursor = 0;
    float m_inset = 24; // between the field's edge and its text
    Color m_cursorColor{0.118f, 0.408f, 0.486f, 1};
    bool m_focused = false, m_isAllSelected = false;
    double m_typedAt = 0; // the cursor blinks from then on
    Ref<Node> m_window;   // clips the text at the field's edges
    Ref<Label> m_letters, m_hint;
    Ref<ColorBox> m_mark;
    Subscription m_typing, m_keys, m_elsewhere;
    double m_clickedAt = -1;
};

} // namespace fernhill::engine
