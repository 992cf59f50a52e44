/*
 * Runs three prompts: one that opens the store's address, one that asks to accept the terms, and
 * one that comes before the platform's tracking question. Each binds its buttons in OnCreate. The
 * privacy window depends on the values given to SetPrivacyPolicy, which it reads when it shows and
 * at each tap. Consent and the tracking tap are kept as flags in DB.
 */
#include "game/hud/messages/Prompts.h"

#include "engine/device/Device.h"
#include "framework/app/GameApp.h"
#include "framework/data/GameProject.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/save/DB.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "services/analytics/AnalyticsManager.h"

namespace fernhill {

// ---- A new version

void UINewVersion::OnCreate()
{
    m_buttonUpdate->OnClick({this, &UINewVersion::OnClickUpdate});
    m_buttonClose->OnClick({this, &UINewVersion::OnBackKey});
    // Without an address the update button would have nothing to open, so a single OK that just
    // closes replaces both buttons.
    if (IsBlank(GameApp::Instance->Project()->rateUs_Url)) {
        SetActive(m_buttonUpdate, false);
        SetActive(m_buttonClose, false);
        SetActive(m_buttonOK, true);
        m_buttonOK->OnClick({this, &UINewVersion::OnBackKey});
    }
}

void UINewVersion::OnClickUpdate()
{
    Device::OpenUrl(GameApp::Instance->Project()->rateUs_Url);
    CloseThis();
}

// ---- Privacy

void UIPrivacyPolicy::SetPrivacyPolicy(bool isGdpr, std::string urlService, std::string urlPrivacy)
{
    m_isGdpr = isGdpr;
    m_urlService = std::move(urlService);
    m_urlPrivacy = std::move(urlPrivacy);
}

void UIPrivacyPolicy::OnCreate()
{
    buttonAccept->OnClick({this, &UIPrivacyPolicy::OnClickAccept});
    // The address is read at the tap, so one set after OnCreate still counts.
    buttonService->OnClick({*this, [this] { Device::OpenUrl(m_urlService); }});
    buttonPrivacy->OnClick({*this, [this] { Device::OpenUrl(m_urlPrivacy); }});
    if (buttonClose)
        buttonClose->OnClick({this, &UIPrivacyPolicy::OnBackKey});
}

void UIPrivacyPolicy::OnPreShow()
{
    SetActive(buttonClose, m_isGdpr);
}

void UIPrivacyPolicy::OnBackKey()
{
    // Without the GDPR the back key does nothing, and accepting is what closes the window.
    if (m_isGdpr)
        CloseThis();
}

void UIPrivacyPolicy::OnClickAccept()
{
    // Only under the GDPR does accepting leave a record; elsewhere it merely closes the window.
    if (m_isGdpr) {
        DB::SetInt("AdsGdpr", 1);
        ServicesHub::Instance->SendAcceptGdpr();
    }
    CloseThis();
}

// ---- Tracking

void UIIOSGoToTracking::OnCreate()
{
    m_buttonOK->OnClick({this, &UIIOSGoToTracking::GoToTracking});
    m_buttonClose->OnClick({this, &UIIOSGoToTracking::OnBackKey});
    m_buttonMask->OnClick({this, &UIIOSGoToTracking::OnBackKey});
}

void UIIOSGoToTracking::OnPreShow()
{
    AnalyticsManager::LogEvent<AnalyticsGA>("LAT_Progress:0");
}

void UIIOSGoToTracking::GoToTracking()
{
    AnalyticsManager::LogEvent<AnalyticsGA>("LAT_Progress:1");
    // Marks that the player tapped OK here, not what was answered to the platform.
    DB::SetInt("TrackLAT", 1);
}

} // namespace fernhill
