#pragma once

#include "ui/animation/UIAgileObject.h"

namespace fernhill {

// A curtain that covers the screen during a map switch.
class UILoadingGame final : public Component {
public:
    static Ref<UILoadingGame> Show();
    void Hide(); // waits until it has closed, opens it, then destroys it

    void DoLoad() { std::exchange(m_loadAction, nullptr)(); }
    void DoRelease() { GetNode().Destroy(); }

    // --- Nobody uses this yet: for a loading screen that is followed by a scene.
    void SetLoadAction(Callback<> loadAction) { m_loadAction = std::move(loadAction); } // runs once it has closed

private:
    COMPONENT(UILoadingGame, Component, FIELD(m_up, "up"), FIELD(m_down, "down"))
    void OnStart() override;
    void OnDestroy() override;
    void Open();

    Ref<UIAgileObject> m_up, m_down; // its halves
    Callback<> m_loadAction;
    bool m_isClosed = false, m_isHidden = false;
};

} // namespace fernhill
