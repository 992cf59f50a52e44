#pragma once

#include "ui/windows/UI.h"

namespace fernhill {

// The player types a name: their own, the parrot's or the one over the restaurant's door.
class UIChangeName final : public UI {
public:
    enum class NameType { Player, Parrot, Restaurant };

    // Before it is popped. The callback runs once when it hides, with a new name or without.
    void Set(NameType type, Callback<> callback, bool canClose);
    NameType GetNameType() const { return m_type; }

    void OnInputChange(const std::string& value);
    void OnOk();
    bool checkInput();                                      // tells the player what is wrong
    static bool IsStringAllLetters(std::string_view input); // ASCII letters and white space

private:
    std::string GetUIName() const override { return "UIChangeName"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnShowOver() override;
    void OnPreHide() override;
    void OnRelease() override;
    void OnBackKey() override;

    bool HasAllowedLength(const std::string& name) const;
    bool Refuse(std::string_view key);
    bool StorePlayerName(const std::string& name); // false when it is a code and no name
    static void OpenRestaurant();                  // under its new name

    Child<TextField> m_nameTxt{this, "NameTxt"};
    Child<Button> m_okBt{this, "OKBtn"}, m_closeBtn{this, "CloseBtn"}, m_buttonMask{this, "m_buttonMask"};
    Child<Label> m_titleTxt{this, "TitleTxt"};
    Child<Node> m_textTip{this, "TextTip"}, m_tooLongTip{this, "TooLongTip"};
    Children<Node> m_pictures{this, "Picture", 0, 3}; // by NameType

    NameType m_type = NameType::Player;
    Callback<> m_cb;
    bool m_canExit = true;
};

} // namespace fernhill
