#include "game/board_ui/bar/popups/Confirmations.h"

#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/core/text/Localization.h"

namespace fernhill {

void UISecondConfirmation::OnCreate()
{
    NotePopUp::OnCreate();
    m_sellBtn->OnClick([this] {
        ClosePop(); // first: the action may open a window
        SafeCall(m_action);
    });
}

void UISecondConfirmation::PopConfirm(std::string_view imgName, Callback<> action)
{
    PopConfirm(imgName, "UISecondConfirmation_Contains", "UI_Btn_Sell", std::move(action), false);
}

void UISecondConfirmation::PopConfirm(std::string_view imgName, std::string_view tipLocalizationKey,
                                      std::string_view btnTextLocalizationKey, Callback<> action, bool popSub)
{
    m_action = std::move(action);
    m_itemImg->SetSprite(imgName);
    popSub ? Windows().PopSub<UISecondConfirmation>() : Windows().Pop<UISecondConfirmation>();
    m_textFront->SetText(Localization::Get(tipLocalizationKey));
    m_sellText->SetText(Localization::Get(btnTextLocalizationKey));
}

void UIUniversalCard::OnCreate()
{
    NotePopUp::OnCreate();
    m_buttonSure->OnClick([this] {
        ClosePop(); // first: the raised item may be new and open a window
        SafeCall(m_action);
    });
}

void UIUniversalCard::SetData(int cardId, int sourceId, Callback<> action)
{
    const MergeDataManager& data = *MergeDataManager::Instance;
    m_imageCard->SetSprite(data.GetItemIcon(cardId));
    m_imageSource->SetSprite(data.GetItemIcon(sourceId));
    m_imageTarget->SetSprite(data.GetItemIcon(sourceId + 1));
    m_action = std::move(action);
}

} // namespace fernhill
