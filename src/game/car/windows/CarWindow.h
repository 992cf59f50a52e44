#pragma once

#include "game/car/rules/MapMaterialManager.h"
#include "game/core/util/NameFamily.h"
#include "ui/windows/UI.h"

namespace fernhill {

// The pictures of a destination, by its m_image.
struct DestinationArt {
    static const NameFamily Sky, Scene, Road, Arrival, Sign, Thumbnail, Cover;
};

// Base of the car's windows. They dim the screen themselves; that backdrop and the cross act as the back key.
class CarWindow : public UI {
protected:
    explicit CarWindow(std::string closeButton = "CloseBtn") : m_buttonClose(this, std::move(closeButton)) {}

    void OnCreate() override; // call it when overriding it
    void OnBackKey() override { CloseThis(); }
    virtual void OnCarStateChange() {} // only while the window shows

private:
    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonClose;
};

// A window's button for the photo book, with its dot.
struct BookButton {
    explicit BookButton(NamesChildren* window) : root(window, "BookRoot") {}

    void RefreshBookRed() const;
    void DoRotationAniWhenOpen();

    Child<Node> root, dot{root, "BookRed"};
    Child<Button> button{root, "ButtonMemoir"};

private:
    Tween m_wobble;
};

} // namespace fernhill
