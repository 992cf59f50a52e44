#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// Dims everything below the topmost pop-up. There is one for all of them; most pop-ups get it by themselves. A click on
// it presses the window's cross; without one, the window wants an answer. Right after one has come by itself, the click
// was meant for what it covers.
class UIMask {
public:
    static void Show(const UIWindow& window); // right below this one
    static void Hide();

    // A pop-up comes or goes.
    static void OnPopUpShowing(UIWindow& window);
    static void OnPopUpHiding(UIWindow& window);
    static void Update(); // every frame: one that is destroyed goes without a word

private:
    static void Init();
    static void OnClick();
    static void Settle();
    static void Leave(const UIWindow* window); // for the topmost other one

    static inline Ref<Node> m_mask;
    static inline Ref<const UIWindow> m_above;
    static inline bool m_isShowing = false; // wanted
    static inline bool m_isUp = false;      // or fading in
};

} // namespace fernhill
