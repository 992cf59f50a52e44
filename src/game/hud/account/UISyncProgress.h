#pragma once

#include "cloud/account/GameCloud.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// How far a save has come.
struct SaveProgress {
    int level = 1, exp = 0;
    auto operator<=>(const SaveProgress&) const = default;
};

// Asks which of two saves to play on. Only an answer closes it.
class UISyncProgress final : public UIWindow {
public:
    void SetSaves(SaveProgress local, SaveProgress cloud, Callback<GameCloud::SyncCase> onChoice); // before it is shown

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
