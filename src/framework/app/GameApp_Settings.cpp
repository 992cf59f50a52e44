#include "framework/app/GameApp.h"

#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "framework/app/AppLoader.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"
#include "framework/time/TrustedClock.h"

namespace fernhill {

namespace {

std::string RandomId()
{
    std::string id;
    for (const int length : {8, 4, 4, 4, 12}) {
        id += id.empty() ? "" : "-";
        for (int i = 0; i < length; ++i)
            id += "0123456789abcdef"[Random::Shared().Range(0, 16)];
    }
    return id;
}

} // namespace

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

// For logs, statistics and support. Device::Id() itself is the account's name, which is enough to log in as the player.
std::string GameApp::GetDeviceId()
{
    constexpr size_t Digits = 32;
    return Device::Sha256("public/" + Device::Id()).substr(0, Digits);
}

Task<std::string> GameApp::GetAccount()
{
    std::string account = Preferences::Get("UsingAccount");
    if (IsBlank(account)) {
        account = Device::Id();
        if (account == "00000000-0000-0000-0000-000000000000")
            account = RandomId();
        Preferences::Set("UsingAccount", account);
    }
    co_return account;
}

} // namespace fernhill
