#pragma once

#include "game/board_ui/bar/popups/NotePopUp.h"

// Windows that ask before something is given up. Only their confirm button runs the action, and only once.
namespace fernhill {

// Before something valuable is given up; also the question of the store.
class UISecondConfirmation final : public NotePopUp {
public:
    UISecondConfirmation() : NotePopUp("UISecondConfirmation", {"ButtonClose", "CancelBtn", "LaterBtn", "UnderBtn"}) {}

    // With `popSub` it covers the current pop-up, which comes back afterwards.
    void PopConfirm(std::string_view imgName, std::string_view tipLocalizationKey,
                    std::string_view btnTextLocalizationKey, Callback<> action, bool popSub);

    // As a sub-pop-up with its own texts and a green button, for something that the player gains.
    struct Offer {
        std::string imgName, title, text, buttonText;
    };
    void PopOffer(const Offer& offer, Callback<> action);
    void PopOutOfReach(const Offer& offer); // with this one button, which closes it
    bool IsGone() const;                    // hidden, and not just covered by another pop-up

    // --- Nobody uses this yet: for an item that the player shouldn't sell by mistake.
    void PopConfirm(std::string_view imgName, Callback<> action);

private:
    void OnCreate() override;
    void SetContent(const Offer& content, const Child<Button>& button, const Child<Label>& buttonText,
                    Callback<> action);

    Child<Button> m_sellBtn{this, "SellBtn"}, m_takeBtn{this, "TakeBtn"}, m_laterBtn{this, "LaterBtn"};
    Child<Node> m_cancelBtn{this, "CancelBtn"};
    Child<Image> m_itemImg{this, "ItemImg"};
    Child<Label> m_textFront{this, "TextFront"}, m_sellText{this, "SellText"};
    Child<Label> m_title{this, "Title"}, m_takeText{m_takeBtn, "Text"}, m_laterText{m_laterBtn, "Text"};
    Callback<> m_action;
};

// Before a universal card raises an item by one level.
class UIUniversalCard final : public NotePopUp {
public:
    UIUniversalCard() : NotePopUp("UIUniversalCard", {"m_buttonCancel"}) {}

    void SetData(int cardId, int sourceId, Callback<> action);

private:
    void OnCreate() override;

    Child<Button> m_buttonSure{this, "m_buttonSure"};
    Child<Image> m_imageCard{this, "m_imageCard"}, m_imageSource{this, "m_imageSource"};
    Child<Image> m_imageTarget{this, "m_imageTarget"};
    Callback<> m_action;
};

} // namespace fernhill
