#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// Shows a new item beside the producer it came from. Closing it opens the reward window when rewards are pending.
class UINewChain final : public UIWindow {
public:
    void SetIcon(int oldGroupId, int oldMergeLevel, int newGroupId, int newMergeLevel); // before each showing

private:
    std::string GetUIName() const override { return "UINewChain"; }
    void OnCreate() override;
    void OnBackKey() override;

    Child<Button> m_closeBtn{this, "ButtonClose"}, m_underBtn{this, "UnderBtn"}, m_claimBtn{this, "ClaimBtn"};
    Child<Image> m_image{this, "ItemImg"}, m_oldImg{this, "OldContainer"};
    Child<Label> m_textName{this, "ItemName"};
};

} // namespace fernhill
