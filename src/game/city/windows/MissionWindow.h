#pragma once

#include "ui/windows/UI.h"

namespace fernhill {

// What the two mission windows share: the chapter's title, its progress and its reward box. The map's roles are hidden
// while one is open.
class MissionWindow : public UI {
public:
    void RefreshProgress();
    void _RefreshProgress(float progress);

    // --- Nobody uses this yet: for missions with several parts, which fill their bar step by step.
    void IncProgress(); // the texts follow the progress; the bar only moves down

protected:
    void OnCreate() override; // call these when overriding them
    void OnPreShow() override;
    void OnPreHide() override;
    void OnRelease() override;
    void OnBackKey() override;

    bool itemSelEnable = true; // false from the start of a mission on

private:
    void ShowChapterReward();

    Child<Button> m_closeBtn{this, "CloseBtn"}, m_buttonMask{this, "m_buttonMask"};
    Child<Button> m_buttonBox{this, "ButtonBox"};
    Child<Node> m_tipsRoot{this, "TipsTextRoot1"};
    Child<Image> m_processMask{this, "ProcessMask"};
    Child<Label> m_processText{this, "ProcessText"}, m_textTitle{this, "TextTitle"};

    Completion m_showRoles; // those that it has hidden
};

} // namespace fernhill
