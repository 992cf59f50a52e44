#pragma once

#include "ui/UIWindow.h"

namespace fernhill {

// Dims everything below the topmost pop-up. There is one for all of them; most pop-ups get it by themselves.
class UIMask {
public:
    static void Show(const UIWindow& window); // right below this one
    static void Hide();

    // A pop-up comes or goes.
    static void OnPopUpShowing(UIWindow& window);
    static void OnPopUpHiding(UIWindow& window);

private:
    static void Init();
    static void Settle();

    static inline Ref<Node> m_mask;
    static inline bool m_isShowing = false; // wanted
    static inline bool m_isUp = false;      // or fading in
};

} // namespace fernhill
