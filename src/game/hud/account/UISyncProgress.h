#pragma once

#include "cloud/account/GameCloud.h"
#include "game/hud/account/TownFacts.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// Asks which of two saves to play on. Only an answer closes it.
class UISyncProgress final : public UIWindow {
public:
    // Before it is shown.
    void SetSaves(const TownFacts& local, const TownFacts& cloud, Callback<GameCloud::SyncCase> onChoice);

private:
    std::string GetUIName() const override { return "UISyncProgress"; }
    void OnCreate() override;
    void OnBackKey() override {}
    void Choose(GameCloud::SyncCase choice);

    Child<Node> m_local{this, "LocalCard"}, m_cloud{this, "CloudCard"};
    Child<Button> m_buttonLocal{this, "ButtonLeft"}, m_buttonCloud{this, "ButtonRight"};

    Callback<GameCloud::SyncCase> m_onChoice;
};

} // namespace fernhill
