#include "framework/app/GameApp.h"

#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "framework/app/AppLoader.h"
#include "framework/app/OwnAccount.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"
#include "framework/time/TrustedClock.h"

namespace fernhill {

void GameApp::LoadBuildSettings()
{
    m_developMode = IsDevelopPackage() || Preferences::Get("DevelopMode") == "1";
    m_clock->SetDevelopMode(m_developMode);
    GameDebug::CloseLog = !m_developMode;
    m_bundleServerType = m_loader->BundleServerType;
    if (m_developMode)
        m_bundleServerType = RemoteServerType(DB::GetInt("BundleServerType", int(m_bundleServerType)));
}

void GameApp::SetDevelopMode(bool on)
{
    if (IsDevelopPackage())
        return;
    m_developMode = on;
    Preferences::Set("DevelopMode", on ? "1" : "0");
    if (Instance)
        Instance->m_clock->SetDevelopMode(on);
}

void GameApp::SetBundleServerType(RemoteServerType type)
{
    m_bundleServerType = type;
    DB::SetInt("BundleServerType", int(type));
}

// ---- The player's switches

void GameApp::LoadSwitches()
{
    SetOpenSFX(DB::GetInt("SoundOpen", 1) == 1);
    SetOpenMusic(DB::GetInt("MusicOpen", 1) == 1);
    m_openHighQuality = DB::GetInt("OpenHighQuality", !m_isLowDevice) == 1;
}

void GameApp::SetOpenSFX(bool open)
{
    m_useSFX = open;
    DB::SetInt("SoundOpen", open);
}

void GameApp::SetOpenMusic(bool open)
{
    m_useMusic = open;
    DB::SetInt("MusicOpen", open);
}

void GameApp::SetOpenHighQuality(bool open)
{
    m_openHighQuality = open;
    DB::SetInt("OpenHighQuality", open);
}

// ---- The account of this device

// For logs, statistics and support. Earlier versions used Device::Id() itself as the account's name.
std::string GameApp::GetDeviceId()
{
    constexpr size_t Digits = 32;
    return Device::Sha256("public/" + Device::Id()).substr(0, Digits);
}

Task<std::string> GameApp::GetAccount()
{
    co_return OwnAccount::Name();
}

} // namespace fernhill
