/*
 * Asks the player to confirm a step and keeps the action for it until the confirm button is
 * pressed. UISecondConfirmation opens itself and then lets SetContent choose one of three buttons,
 * so one window serves sales, offers and offers out of reach. UIUniversalCard is only filled here;
 * showing it is up to the caller.
 */
#include "game/board_ui/bar/popups/Confirmations.h"

#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/core/text/Localization.h"

namespace fernhill {

void UISecondConfirmation::OnCreate()
{
    NotePopUp::OnCreate();
    // Selling and taking share this callback, since only one of the two buttons is shown at a
    // time. LaterBtn isn't bound here, as the base class already closes the window with it.
    const Callback<> confirm(*this, [this] {
        CloseThis(); // first: the action may open a window
        SafeCall(m_action);
    });
    m_sellBtn->OnClick(confirm);
    m_takeBtn->OnClick(confirm);
}

void UISecondConfirmation::PopConfirm(std::string_view imgName, Callback<> action)
{
    PopConfirm(imgName, "UISecondConfirmation_Contains", "UI_Btn_Sell", std::move(action), false);
}

void UISecondConfirmation::PopConfirm(std::string_view imgName, std::string_view tipLocalizationKey,
                                      std::string_view btnTextLocalizationKey, Callback<> action, bool popSub)
{
    popSub ? Windows().PopSub<UISecondConfirmation>() : Windows().Pop<UISecondConfirmation>();
    SetContent({.imgName = std::string(imgName),
                .title = Localization::Get("UISecondConfirmation_Title"),
                .text = Localization::Get(tipLocalizationKey),
                .buttonText = Localization::Get(btnTextLocalizationKey)},
               m_sellBtn, m_sellText, std::move(action));
}

void UISecondConfirmation::PopOffer(const Offer& offer, Callback<> action)
{
    Windows().PopSub<UISecondConfirmation>();
    SetContent(offer, m_takeBtn, m_takeText, std::move(action));
}

void UISecondConfirmation::PopOutOfReach(const Offer& offer)
{
    Windows().PopSub<UISecondConfirmation>();
    SetContent(offer, m_laterBtn, m_laterText, {});
}

void UISecondConfirmation::SetContent(const Offer& content, const Child<Button>& button, const Child<Label>& buttonText,
                                      Callback<> action)
{
    m_action = std::move(action);
    // Buttons are compared by address, so the argument has to be one of these three members; a
    // copy would leave all of them hidden.
    for (const Child<Button>* each : {&m_sellBtn, &m_takeBtn, &m_laterBtn})
        SetActive(*each, each == &button);
    // LaterBtn only closes the window, so a cancel button beside it would do the same thing twice.
    m_cancelBtn->SetActive(&button != &m_laterBtn);
    m_itemImg->SetSprite(content.imgName);
    m_title->SetText(content.title);
    m_textFront->SetText(content.text);
    buttonText->SetText(content.buttonText);
}

// A window that is still hiding doesn't count as gone. The path is split at '_' and compared by
// whole names, so a window that stays in it under another pop-up isn't gone either.
bool UISecondConfirmation::IsGone() const
{
    return !Activite() && State() != UIWindowState::Hiding &&
           !Contains(Split(UIWindowManager::Instance->GetCurrentPopPath(), '_'), Name());
}

void UIUniversalCard::OnCreate()
{
    NotePopUp::OnCreate();
    m_buttonSure->OnClick([this] {
        CloseThis(); // first: the raised item may be new and open a window
        SafeCall(m_action);
    });
}

void UIUniversalCard::SetData(int cardId, int sourceId, Callback<> action)
{
    const MergeDataManager& data = *MergeDataManager::Instance;
    m_imageCard->SetSprite(data.GetItemIcon(cardId));
    m_imageSource->SetSprite(data.GetItemIcon(sourceId));
    // Ids within a chain follow each other, so the next level is one higher: source 1203 shows
    // 1204 as its target. The source must not be at the top of its chain.
    m_imageTarget->SetSprite(data.GetItemIcon(sourceId + 1));
    m_action = std::move(action);
}

} // namespace fernhill
