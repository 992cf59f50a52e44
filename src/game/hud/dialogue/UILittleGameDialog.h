#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/base/calls/Lock.h"
#include "game/core/attention/PerformanceManager.h"
#include "game/core/tables/DialogConfigData.h"
#include "game/hud/dialogue/UIDialogItem.h"
#include "ui/windows/UIWindow.h"

#include <deque>

namespace fernhill {

// Small talk between Marlo, on the left, and Tobias. Each conversation waits for its turn among the map's performances
// and has its own lines and completion, which runs once it has closed:
//
//     Windows().Get<UILittleGameDialog>()->SetOnComplete(...).ShowDialog(lines, UIWindow::WindowMode::Pop);
class UILittleGameDialog final : public UIWindow {
public:
    using DialogItems = std::vector<DialogConfigData::DialogItem>;

    UILittleGameDialog& SetOnComplete(Completion onComplete); // of the next conversation; several may be set
    void ShowDialog(DialogItems dialogItems, WindowMode mode);

private:
    struct Conversation {
        DialogItems lines;
        WindowMode mode = WindowMode::Pop;
        std::vector<Completion> onComplete;
        Lock eventLock;
        Ref<PerformanceManager::PerformanceItem> performance;
    };

    std::string GetUIName() const override { return "UILittleGameDialog"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnShowOver() override;
    void OnHideOver() override;
    void OnBackKey() override { GoToNext(); }

    void Open();
    void GoToNext();

    Child<Button> m_buttonMask{this, "ButtonMask"};
    UIDialogItem m_dialogItem{this};

    std::deque<Conversation> m_conversations; // the first one is open, or opens next
    std::vector<Completion> m_onComplete;     // for the next one
    size_t m_dialogIndex = 0;                 // the next line
    bool m_needShowHud = false;
};

} // namespace fernhill
