/*
 * Switches one window between four panels: login, loading, success and failed. SignIn takes both
 * new and typed keys, shows the loading panel and hands over to SocialLoginManager, whose
 * callbacks pick the panel that follows. On each opening RefreshView derives the panel from the
 * login manager's state instead, because a sign-in may have ended or still be running. The login
 * manager can be missing there, but SignIn needs it.
 */
#include "game/hud/account/UISaveProgress.h"

#include "cloud/account/GameCloud.h"
#include "cloud/social/SocialLoginManager.h"
#include "cloud/social/TownKeyService.h"
#include "framework/app/GameApp.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateUI.h"
#include "game/core/device/DeviceServices.h"
#include "game/core/text/Localization.h"
#include "game/core/text/Tip.h"
#include "game/hud/messages/UIMessageBox.h"

namespace fernhill {

void UISaveProgress::OnCreate()
{
    m_buttonClose->OnClick({this, &UISaveProgress::CloseThis});
    m_buttonContinue->OnClick({this, &UISaveProgress::CloseThis});
    m_buttonGoogle->OnClick({this, &UISaveProgress::OnClickGoogle});
    m_buttonSignIn->OnClick({this, &UISaveProgress::OnClickSignIn});
    m_buttonCopy->OnClick({this, &UISaveProgress::OnClickCopy});
    m_buttonOtherKey->OnClick({this, &UISaveProgress::OnClickOtherKey});
    // SignIn sets m_lastTried before a login can fail, so it has a value by the time the failed
    // panel is up. The retry also keeps whether the key was typed.
    m_buttonRetry->OnClick({*this, [this] { SignIn(m_lastTried.value(), m_isTyped); }});
    m_keyField->OnChange.Add({*this, [this](const std::string&) { m_mistyped->SetActive(false); }});
}

void UISaveProgress::OnPreShow()
{
    RefreshView();
    // Relies on RefreshView having just chosen the panel; success there means signed in.
    if (m_panelSuccess->IsActive())
        GameApp::Instance->UploadSave(); // so that the promise is about the town as it is now
}

void UISaveProgress::RefreshView()
{
    const auto& login = SocialLoginManager::Instance;
    if (login && login->HasLogined()) // else it keeps what was typed before the window was closed
        m_keyField->SetText({});
    m_mistyped->SetActive(false);
    // A running login comes first, before the question whether somebody is signed in. A failed one
    // isn't remembered: reopening the window shows the login panel.
    if (login && login->IsLogining())
        ShowPanel(*m_panelLoading);
    else
        ShowPanel(login && login->HasLogined() ? *m_panelSuccess : *m_panelLogin);
}

void UISaveProgress::ShowPanel(const Node& panel)
{
    // Exactly the given panel ends up active, compared by address, so it must be one of these
    // four.
    for (Node* const one : {m_panelLogin.Get(), m_panelLoading.Get(), m_panelSuccess.Get(), m_panelFailed.Get()})
        one->SetActive(one == &panel);
    if (m_panelSuccess->IsActive()) {
        // The key text is filled here and later read back by the copy button and the question
        // about another key.
        const std::optional<TownKey>& key = TownKeyService::Instance->Key();
        m_keyText->SetText(key ? key->ToText() : std::string());
    }
}

// An upload may end at any time.
void UISaveProgress::OnUpdate()
{
    const bool isAway = GameApp::Instance->Cloud().IsAway();
    m_promise->SetText(Localization::Get(isAway ? "UISaveProgress_AwayText" : "UISaveProgress_SuccessText"));
    m_tick->SetActive(!isAway);
}

// ---- Signing in

void UISaveProgress::OnClickGoogle()
{
    // Despite the name, this makes a fresh town key; SignIn passes the same platform for made and
    // typed keys.
    SignIn(TownKey::Make(), false);
}

void UISaveProgress::OnClickSignIn()
{
    // Text that doesn't parse never reaches the login: the hint appears and stays until the field
    // changes.
    if (std::optional<TownKey> key = TownKey::Parse(m_keyField->Text()))
        return SignIn(std::move(*key), true);
    m_mistyped->SetActive(true);
    GameAudioManager::PlaySound("sound_genfail");
}

void UISaveProgress::SignIn(TownKey key, bool isTyped)
{
    ShowPanel(*m_panelLoading);
    m_isTyped = isTyped;
    // The copy for a retry has to be taken before the key is moved into Offer, and the key is
    // offered before Login starts.
    m_lastTried = key;
    TownKeyService::Instance->Offer(std::move(key));
    SocialLoginManager::Instance->Login({this, &UISaveProgress::OnLoginSuccess}, {this, &UISaveProgress::OnLoginFail},
                                        SocialPlatform::Google);
}

void UISaveProgress::OnLoginSuccess()
{
    ShowPanel(*m_panelSuccess);
    // Only the sound depends on this; the panel and the messages below come in either case.
    if (Activite())
        GameAudioManager::PlaySound("sound_townkey");
    // At most one message appears, and a key that couldn't be kept matters more. A new account is
    // worth telling only for a typed key, where the player expected a town; a key made here has
    // none yet.
    if (!TownKeyService::Instance->IsKept())
        Tell("UISaveProgress_NotKeptTitle", "UISaveProgress_NotKeptTip");
    else if (m_isTyped && GameCloud::Instance->IsNewAccount())
        Tell("UISaveProgress_NoTownTitle", "UISaveProgress_NoTownTip");
}

void UISaveProgress::Tell(std::string_view title, std::string_view tip)
{
    UIMessageBox::Note(Localization::Get(title), Localization::Get(tip))->ShowMessage();
}

void UISaveProgress::OnLoginFail()
{
    ShowPanel(*m_panelFailed);
    if (Activite())
        GameAudioManager::PlaySound("sound_genfail");
}

// ---- Signed in

void UISaveProgress::OnClickCopy()
{
    ClipboardHelper::Copy(m_keyText->Text());
    Tip::Show("UISaveProgress_Copied");
}

// This computer forgets the key, and nobody can bring a lost one back.
void UISaveProgress::OnClickOtherKey()
{
    // Runs only from the right button. RefreshView then finds nobody signed in and returns to the
    // login panel.
    const auto logOut = [this] { SocialLoginManager::Instance->LogOut({this, &UISaveProgress::RefreshView}); };
    Windows()
        .Get<UIMessageBox>()
        ->SetTitle(Localization::Get("UISaveProgress_OtherKeyTitle"))
        .SetTips(Format(Localization::Get("UISaveProgress_OtherKeyTip"), m_keyText->Text()))
        .SetLeftButton(nullptr)
        .SetRightButton({*this, logOut})
        .ShowMessage();
}

} // namespace fernhill
