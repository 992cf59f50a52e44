#pragma once

#include "engine/canvas/Graphic.h"

namespace fernhill::engine {

// Base of what can be pressed: shows normal, pressed and disabled on its target graphic.
class Control : public Component, public TouchTarget {
public:
    bool IsInteractable() const;                  // with the canvas groups above
    void SetInteractable(bool interactable);
    Ref<Graphic> Target() const;
    void SetTarget(Ref<Graphic> target);
    void SetSprites(Sprite normal, Sprite pressed, Sprite disabled);

    bool OnPress(const Finger&) override;
    void OnRelease(const Finger&) override;

protected:
    bool m_pressed = false;
};

class Button final : public Control {
public:
    void OnClick(Callback<> listener);            // one more listener
    void RemoveListener(const Callback<>& listener);
    void ClearListeners();
    void SetListener(Callback<> listener);        // instead of all others
    void Click();                                 // as if tapped, when it is interactable

    void OnClick(const Finger&) override { Click(); }
    // Asked before the listeners run: windows put their guards here.
    void SetGuard(std::function<void(Button&, const std::function<void()>& run)> guard);
};

class Toggle final : public Control {
public:
    bool IsOn() const;
    void SetOn(bool on, bool tell = true);
    Signal<bool> OnChange;
    void OnClick(const Finger&) override;
};

class Slider final : public Control {
public:
    float Value() const;                          // 0 to 1 unless ranged
    void SetValue(float value, bool tell = true);
    void SetRange(float min, float max, bool wholeNumbers = false);
    Signal<float> OnChange;
    bool OnPress(const Finger&) override;
    bool OnBeginDrag(const Finger&) override;
    void OnDrag(const Finger&) override;
};

class Dropdown final : public Control {
public:
    void SetOptions(std::vector<std::string> options);
    int Selected() const;
    void Select(int index, bool tell = true);
    Signal<int> OnChange;
    void OnClick(const Finger&) override;
};

class TextField final : public Control {
public:
    const std::string& Text() const;
    void SetText(std::string text, bool tell = true);
    void SetPlaceholder(std::string text);
    void SetLimit(int letters);                   // 0 = none
    bool IsFocused() const;
    void Focus();
    void Unfocus();
    Signal<const std::string&> OnChange;
    Signal<const std::string&> OnEndEdit;
    void OnClick(const Finger&) override;
};

} // namespace fernhill::engine
