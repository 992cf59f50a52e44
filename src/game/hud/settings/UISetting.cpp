/*
 * Runs the settings window: three switches driven by one table, and buttons that lead to other
 * windows. OnCreate wires the clicks once; RefreshBtn reads the current state anew before the
 * window shows and after each flip, so the window keeps no copy of the settings. The hint on the
 * save button can change without a tap and is therefore set again in OnUpdate.
 */
#include "game/hud/settings/UISetting.h"

#include "bundles/GameBundleManager.h"
#include "cloud/social/SocialLoginManager.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateUI.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/device/DeviceServices.h"
#include "game/core/text/Localization.h"
#include "game/hud/account/UISaveProgress.h"
#include "game/hud/settings/UIChangeLanguage.h"
#include "game/hud/widgets/RedDot.h"
#include "services/analytics/AnalyticsManager.h"
#include "ui/animation/AgileManager.h"

namespace fernhill {

namespace {

// One of the player's switches. Its row is the button `name` + "Btn".
struct Switch {
    // Also starts the analytics event, so a new name changes both the row that is looked up and
    // what is reported.
    std::string name;
    const char *onIcon, *offIcon;
    bool (*isOn)();
    void (*set)(bool on);
};

// A further entry needs a row named after it in the layout, with the children "Icon" and "Switch";
// the loops in OnCreate and RefreshBtn then cover it.
const Switch Switches[] = {
    {"Sound", "c_optionsound", "c_optionsound_close", &GameApp::OpenSFX,
     [](bool on) { on ? GameAudioManager::OpenSound() : GameAudioManager::CloseSound(); }},
    {"Music", "c_optionmusic", "c_optionmusic_close", &GameApp::OpenMusic,
     [](bool on) { on ? GameAudioManager::OpenMusic() : GameAudioManager::CloseMusic(); }},
    {"Vibration", "c_vibration", "c_vibration_grey", &GameVibrationManager::OpenVibration,
     &GameVibrationManager::SetOpenVibration},
};

void Flip(const Switch& option)
{
    // The new state, read before set changes what isOn returns. With sound on, this is false: the
    // sound is closed and "Sound:Action:Close" is logged.
    const bool on = !option.isOn();
    option.set(on);
    AnalyticsManager::LogEvent<AnalyticsGA>(option.name + (on ? ":Action:Open" : ":Action:Close"));
}

const char* SaveProgressHint()
{
    // Comes first, so while the cloud is away its hint hides whether the player has signed in.
    if (GameApp::Instance->Cloud().IsAway())
        return "UISetting_CloudAway";
    // The manager may not exist; that counts as not signed in.
    const bool hasKey = SocialLoginManager::Instance && SocialLoginManager::Instance->HasLogined();
    return hasKey ? "UISetting_HasLogined" : "UISetting_SaveProgressHint";
}

} // namespace

void UISetting::OnCreate()
{
    m_buttonClose->OnClick({this, &UISetting::OnBackKey});
    m_buttonMask->OnClick({this, &UISetting::OnBackKey});
    for (const Switch& option : Switches) {
        // Capturing the option by reference is fine because Switches has static storage and
        // outlives the window. The row is refreshed before the animation plays, so the animation
        // runs on the new sprite.
        AddClickEvent(
            option.name + "Btn",
            {*this, [this, &option] {
                 Flip(option);
                 RefreshBtn();
                 AgileManager::Mode2("SwitchFlip", Find("Switch", Find(option.name + "Btn", transform)))->Play();
             }});
    }
    m_languageBtn->OnClick([] { Windows().Pop<UIChangeLanguage>(); });
    m_buttonSaveProgress->OnClick([] { Windows().Pop<UISaveProgress>(); });
    m_supportBtn->OnClick([] { HudHub::Instance->open["UIContactUs"](); });
    // The version text doubles as the entrance to the developer panel. The mode is asked at the
    // tap, so switching it takes effect without building the window again.
    m_devBtn->OnClick([] {
        if (GameApp::DevelopMode())
            HudHub::Instance->open["UIDevelop"]();
    });
    m_versionText->SetText(Format("{0}({1})", GameApp::Version(), GameBundleManager::LocalBundleVersionNum()));
}

void UISetting::RefreshBtn()
{
    for (const Switch& option : Switches) {
        const Ref<Node> row = Find(option.name + "Btn", transform);
        SetSprite(FindComponent<Image>(row, "Icon"), option.isOn() ? option.onIcon : option.offIcon);
        SetSprite(FindComponent<Image>(row, "Switch"), option.isOn() ? "Toggle_On" : "Toggle_Off");
    }
    m_textLanguage->SetText(UIChangeLanguage::NameOf(LocalizationManager::CurLanguage()));
    SetActive(m_buttonSaveProgress, GameApp::Instance->Cloud().IsConfigured());
    // The contact window is opened through a hub entry that another module fills; without it the
    // button would lead nowhere and is hidden.
    SetActive(m_supportBtn, HudHub::Instance->open["UIContactUs"].IsFilled());
    ShowRedDot(m_imageSupportDot, ServicesHub::Instance->UnreadSupportCount());
    // Sets the hint at once, so the window doesn't show an old one until its next update.
    OnUpdate();
}

// A sign-in goes on when its window is closed, and an upload may end at any time.
void UISetting::OnUpdate()
{
    m_saveProgressHint->SetText(Localization::Get(SaveProgressHint()));
}

} // namespace fernhill
