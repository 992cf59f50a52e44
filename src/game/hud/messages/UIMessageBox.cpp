/*
 * Fills one box with title, text and buttons, and runs the chosen action only when hiding is over.
 * The side buttons and the centre button hide each other, so the setter called last decides which
 * kind is seen. A click goes through Choose, which moves the callback into m_chosen and closes the
 * box; OnHideOver then runs it. Labels and unclicked callbacks stay for the next use, so set what
 * a message needs before showing it.
 */
#include "game/hud/messages/UIMessageBox.h"

#include "framework/data/LocalizationManager.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"

namespace fernhill {

namespace {

std::string TextOr(const std::string& text, std::string_view key)
{
    return text.empty() ? LocalizationManager::GetLocalizationStr(key) : text;
}

} // namespace

Ref<UIMessageBox> UIMessageBox::Note(const std::string& title, const std::string& tips, std::string_view picture)
{
    return Windows().Get<UIMessageBox>()->SetTitle(title, picture).SetTips(tips).SetCenterButton(nullptr);
}

void UIMessageBox::OnCreate()
{
    buttonClose->OnClick([this] { CloseMessage(); });
    buttonLeft->OnClick([this] { Choose(onLeftClick); });
    buttonCenter->OnClick([this] { Choose(onCenterClick); });
    buttonRight->OnClick([this] {
        // While the countdown runs, a click here does nothing and the box stays open.
        if (duration <= 0)
            Choose(onRightClick);
    });
    SetCloseButton(false);
    SetTitle({});
}

UIMessageBox& UIMessageBox::SetTitle(const std::string& title, std::string_view picture)
{
    SetSprite(m_picture, picture);
    textTitle->SetText(TextOr(title, "UI_Message"));
    return *this;
}

UIMessageBox& UIMessageBox::SetTips(const std::string& tips)
{
    textTips->SetText(tips);
    return *this;
}

UIMessageBox& UIMessageBox::SetLeftButton(Callback<> onClick, const std::string& label)
{
    onLeftClick = std::move(onClick);
    textButtonLeft->SetText(TextOr(label, "UI_Btn_Cancel"));
    SetActive(buttonLeft, true);
    SetActive(buttonCenter, false);
    ArrangeButtons();
    return *this;
}

UIMessageBox& UIMessageBox::SetRightButton(Callback<> onClick, const std::string& label)
{
    onRightClick = std::move(onClick);
    textButtonRight->SetText(TextOr(label, "UI_Btn_OK"));
    SetActive(buttonRight, true);
    SetActive(buttonCenter, false);
    ArrangeButtons();
    return *this;
}

// The button that does something is the green one, and it always stands on the right.
void UIMessageBox::ArrangeButtons()
{
    // The left button acts only if it has a callback and the right one has none. With two
    // callbacks, or with none, the right one counts as acting.
    const bool leftActs = onLeftClick && !onRightClick;
    Node &left = buttonLeft->GetNode(), &right = buttonRight->GetNode();
    const Vec3 leftPlace = left.Position(), rightPlace = right.Position();
    // Swaps only when the acting button stands on the left. With left at x = -100 and right at
    // 100, an acting left gives true == true and they swap; the next call gives true == false and
    // leaves them.
    if (leftActs == (leftPlace.x < rightPlace.x)) {
        left.SetPosition(rightPlace);
        right.SetPosition(leftPlace);
    }
    const auto colour = [](const Ref<Button>& button, const Ref<Label>& text, bool acts) {
        button->GetNode().Get<Image>()->SetSprite(acts ? "Btn_Primary" : "Btn_Plain");
        text->SetPaint(acts ? "ButtonPrimary" : "ButtonPlain");
    };
    colour(buttonLeft, textButtonLeft, leftActs);
    colour(buttonRight, textButtonRight, !leftActs);
}

UIMessageBox& UIMessageBox::SetCenterButton(Callback<> onClick, const std::string& label)
{
    onCenterClick = std::move(onClick);
    textButtonCenter->SetText(TextOr(label, "UI_Btn_OK"));
    SetActive(buttonCenter, true);
    SetActive(buttonLeft, false);
    SetActive(buttonRight, false);
    return *this;
}

UIMessageBox& UIMessageBox::SetCloseButton(bool show)
{
    SetActive(buttonClose, show);
    return *this;
}

UIMessageBox& UIMessageBox::SetNoButton()
{
    for (const Ref<Button>& button : NamedChildren<Button>())
        SetActive(button, false);
    return *this;
}

UIMessageBox& UIMessageBox::SetWaitDuration(float seconds)
{
    duration = seconds;
    // Takes the label as it is now, so call this after SetRightButton.
    rightContent = textButtonRight->Text();
    return *this;
}

void UIMessageBox::OnUpdate()
{
    if (duration <= 0)
        return;
    duration -= Frame::Current().Time().Delta();
    // Rounded up, so 2.4 seconds left reads 3; the plain label returns in the frame that reaches
    // zero.
    textButtonRight->SetText(duration > 0 ? Format("({0}){1}", int(std::ceil(duration)), rightContent) : rightContent);
}

void UIMessageBox::Choose(Callback<>& onClick)
{
    m_chosen = std::exchange(onClick, nullptr);
    CloseMessage();
}

// Also runs when a new message interrupts the hide animation.
void UIMessageBox::OnHideOver()
{
    // Reset before the callback, which may fill and show this same box again; a reset after it
    // would wipe the new settings.
    duration = -1;
    SetCloseButton(false);
    SafeCall(m_chosen);
}

} // namespace fernhill
