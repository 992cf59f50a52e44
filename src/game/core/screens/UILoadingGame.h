#pragma once

#include "ui/animation/UIAgileObject.h"

namespace fernhill {

// A curtain that closes over the screen while one map takes the place of another.
class UILoadingGame final : public Component {
public:
    static Ref<UILoadingGame> Show();
    void Hide(); // opens it, once it has closed; then it is gone

private:
    COMPONENT(UILoadingGame, Component, FIELD(m_up, "up"), FIELD(m_down, "down"))
    void OnStart() override;
    void OnDestroy() override;
    void Open();

    Ref<UIAgileObject> m_up, m_down; // its halves
    bool m_isClosed = false, m_isHidden = false;
};

} // namespace fernhill
