#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// Asks or tells the player something. Buttons stay as they were, so callers name all they want to see:
//
//     Windows().Get<UIMessageBox>()->SetTips(text).SetLeftButton(nullptr).SetRightButton(sell).ShowMessage();
//
// What a button does happens once the box is gone.
class UIMessageBox final : public UIWindow {
public:
    // With one button, "OK", that only closes it.
    static Ref<UIMessageBox> Note(const std::string& title, const std::string& tips,
                                  std::string_view picture = "Icon_Post");

    UIMessageBox& SetTitle(const std::string& title, std::string_view picture = "Icon_Post"); // no title: a general one
    UIMessageBox& SetTips(const std::string& tips);
    UIMessageBox& SetLeftButton(Callback<> onClick, const std::string& label = {});   // empty: "Cancel"
    UIMessageBox& SetRightButton(Callback<> onClick, const std::string& label = {});  // empty: "OK"
    UIMessageBox& SetCenterButton(Callback<> onClick, const std::string& label = {}); // instead of the two others
    UIMessageBox& SetCloseButton(bool show);                                          // until the box is closed
    void ShowMessage() { UIWindowManager::Instance->Show(Ref(this)); }
    void CloseMessage() { CloseThis(); } // without any button's action

    // --- Nobody uses these yet: for questions with one answer, or with time to think.
    UIMessageBox& SetNoButton();
    UIMessageBox& SetWaitDuration(float seconds); // the right button counts down before it works

private:
    std::string GetUIName() const override { return "UIMessageBox"; }
    void OnCreate() override;
    void OnUpdate() override;
    void OnHideOver() override;
    void OnBackKey() override { CloseMessage(); }
    bool TakesBackKey() const override { return true; }
    void Choose(Callback<>& onClick);
    void ArrangeButtons();

    Child<Image> m_picture{this, "Item"};
    Child<Label> textTitle{this, "TextTitle"};
    Child<Label> textTips{this, "TextTips"};
    Child<Button> buttonClose{this, "ButtonClose"};
    Child<Button> buttonLeft{this, "ButtonLeft"};
    Child<Label> textButtonLeft{buttonLeft, "Text"};
    Child<Button> buttonRight{this, "ButtonRight"};
    Child<Label> textButtonRight{buttonRight, "Text"};
    Child<Button> buttonCenter{this, "ButtonCenter"};
    Child<Label> textButtonCenter{buttonCenter, "Text"};

    Callback<> onLeftClick, onRightClick, onCenterClick;
    Callback<> m_chosen;      // runs when the box is gone
    float duration = -1;      // seconds until the right button works
    std::string rightContent; // its label meanwhile
};

} // namespace fernhill
