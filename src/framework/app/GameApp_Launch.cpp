#include "framework/app/GameApp.h"

#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "framework/app/AppLoader.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"

namespace fernhill {

namespace {

DateTime DeviceDate()
{
    return Frame::Current().Time().DeviceLocal();
}

// Days since the last login day, 0 on the same one. The number of the day in the year stands alone in older saves,
// and counts when the date lies before the last login: then only the season can be trusted.
int DaysSinceLastLogin(DateTime now)
{
    const int64_t last = DB::GetLong("LastLoginDate", -1);
    if (last >= 0 && last <= now.DayNumber())
        return int(now.DayNumber() - last);
    return (now.DayOfYear() - DB::GetInt("LastLoginDay", now.DayOfYear()) + 365) % 365;
}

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
        Instance->ApplyClock();
}

void GameApp::SetBundleServerType(RemoteServerType type)
{
    m_bundleServerType = type;
    DB::SetInt("BundleServerType", int(type));
}

// ---- Login days, by the device's date

void GameApp::InitAppLanuchInfo()
{
    const DateTime now = DeviceDate();
    m_loginSpace = DaysSinceLastLogin(now);
    TotalLoginCount = DB::GetInt("TotalLoginCount", 1);
    TodayLoginCount = DB::GetInt("TodayLoginCount") + 1;
    ContinuousLoginCount = DB::GetInt("ContinuousLoginCount", 1);
    if (m_loginSpace != 0) {
        ContinuousLoginCount = m_loginSpace == 1 ? ContinuousLoginCount + 1 : 1;
        ++TotalLoginCount;
        TodayLoginCount = 1;
        DB::DeleteKey("EveryDayFlag");
    }
    DB::SetInt("LastLoginDay", now.DayOfYear());
    DB::SetLong("LastLoginDate", now.DayNumber());
    DB::SetInt("TotalLoginCount", TotalLoginCount);
    DB::SetInt("TodayLoginCount", TodayLoginCount);
    DB::SetInt("ContinuousLoginCount", ContinuousLoginCount);
}

void GameApp::RefreshAppLanuchInfo()
{
    if (m_loginSpace != 0) {
        OnContinuousLogin(m_loginSpace > 1);
        OnLoginDayChange(m_loginSpace);
    }
    OnTodayLogin();
}

bool GameApp::StartPerDayLogic(const std::string& flag)
{
    const std::string flags = DB::GetString("EveryDayFlag");
    if ((flags + "\n").find("\n" + flag + "\n") != std::string::npos)
        return false;
    DB::SetString("EveryDayFlag", flags + "\n" + flag);
    return true;
}

// ---- Launch records

void GameApp::LoadAppData()
{
    if (!DB::HasKey("UserAB"))
        DB::SetInt("UserAB", Random::Shared().Range(0, 2));
    AB = DB::GetInt("UserAB");

    LoadInstallState();
    SetOpenSFX(DB::GetInt("SoundOpen", 1) == 1);
    SetOpenMusic(DB::GetInt("MusicOpen", 1) == 1);
    m_openHighQuality = DB::GetInt("OpenHighQuality", !m_isLowDevice) == 1;
    m_netState = NetState::None;

    OpenAppCount = DB::GetInt("OpenAppCount") + 1;
    VersionOpenCount = DB::GetInt("VersionOpenAppCount") + 1;
    DB::SetInt("OpenAppCount", OpenAppCount);
    DB::SetInt("VersionOpenAppCount", VersionOpenCount);

    const DateTime now = DeviceDate();
    if (!DB::HasKey("RegDay"))
        DB::SetLong("RegDay", now.ticks);
    RegisterTime = {DB::GetLong("RegDay", now.ticks)};
    PlayMinutes = int((now - RegisterTime).ticks / (60 * TimeSpan::TicksPerSecond));
    LT = GetLT(PlayMinutes);

    m_tasks.Start(SaveInBackground({}), "GameApp");
}

void GameApp::LoadInstallState()
{
    const int build = BuildVersionNum();
    const int before = DB::GetInt("ClientVersion");
    if (DB::GetInt("GameInstalled") == 0) {
        installState = InstallState::Install;
        DB::SetInt("GameInstalled", 1);
        DB::SetInt("VersionNewUser", 1);
        DB::SetInt("ClientVersion", build);
        DB::SetInt("LastVersion", build);
        DB::SetInt("InstallVersion", build);
    } else if (before != build) {
        installState = InstallState::Upgrade;
        DB::SetInt("VersionOpenAppCount", 0);
        DB::SetInt("LastVersion", before);
        DB::SetInt("ClientVersion", build);
        DB::SetInt("VersionNewUser", 0);
    } else {
        installState = InstallState::Normal;
    }
    InstallVersionNum = DB::GetInt("InstallVersion");
    LastVersionNum = DB::GetInt("LastVersion", build);
    isVersionNewUser = DB::GetInt("VersionNewUser") == 1;
}

int GameApp::GetLT(int playMinutes)
{
    const float days = float(playMinutes) / 1440;
    return days < 1 || days > 720 ? 1 : std::max(2, int(std::ceil(days)));
}

// ---- The player's switches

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

std::string GameApp::GetDeviceId()
{
    return Device::Id();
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
