#pragma once

#include "game/events/bingo/BingoManager.h"
#include "game/hud/rewards/UIRewardItemModule.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// Shows what handing an item in to a cell pays, and does it.
class UIBingoCommit final : public UIWindow {
public:
    void SetGrid(int gridId, int itemId); // before it is shown

private:
    std::string GetUIName() const override { return "UIBingoCommit"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnUpdate() override;
    void OnBackKey() override;
    void OnClickCommit();
    void OnClickSearch();

    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonClose{this, "m_buttonClose"};
    Child<Button> m_buttonCommit{this, "m_buttonCommit"}, m_buttonCommitGrey{this, "m_buttonCommitGrey"};
    Child<Button> m_buttonSearch{this, "m_buttonSearch"};
    Child<Image> m_imageItem{this, "m_imageItem"};
    Children<UIRewardItemModule> m_rewards{this, "Reward_", 1, 8};

    int m_gridId = 0, m_itemId = 0;
    int64_t m_week = 0;
    BingoManager::HandIn m_handIn; // as shown
};

} // namespace fernhill
