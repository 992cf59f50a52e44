#include "framework/app/LaunchRecords.h"

#include "framework/time/SavedTime.h"

namespace fernhill {

namespace {

constexpr char OwedDaysKey[] = "OwedLoginDays", DayKey[] = "LastLoginDayNumber", DayOfYearKey[] = "LastLoginDay";

DateTime DeviceDate()
{
    return Frame::Current().Time().DeviceLocal();
}

DayMark LastLoginDay()
{
    return {DateTime{}.AddDays(double(DB::GetLong(DayKey)))};
}

// Days since the last login day, 0 on the same one. Older saves have no date, only the day of the year.
int DaysSinceLastLogin(DateTime now)
{
    if (DB::HasKey(DayKey))
        return LastLoginDay().DaysSince(now);
    return (now.DayOfYear() - DB::GetInt(DayOfYearKey, now.DayOfYear()) + 365) % 365;
}

} // namespace

void LaunchRecords::CountLoginDay()
{
    const DateTime now = DeviceDate();
    const int space = DaysSinceLastLogin(now);
    TotalLoginCount = DB::GetInt("TotalLoginCount", 1);
    TodayLoginCount = DB::GetInt("TodayLoginCount") + 1;
    ContinuousLoginCount = DB::GetInt("ContinuousLoginCount", 1);
    if (space != 0) {
        ContinuousLoginCount = space == 1 ? ContinuousLoginCount + 1 : 1;
        ++TotalLoginCount;
        TodayLoginCount = 1;
        DB::DeleteKey("EveryDayFlag");
    }
    m_owedDays = DB::GetInt(OwedDaysKey) + space;
    DB::SetInt(OwedDaysKey, m_owedDays);
    if (space != 0 || !DB::HasKey(DayKey)) {
        DB::SetInt(DayOfYearKey, now.DayOfYear());
        DB::SetLong(DayKey, now.DayNumber());
    }
    m_day = LastLoginDay();
    DB::SetInt("TotalLoginCount", TotalLoginCount);
    DB::SetInt("TodayLoginCount", TodayLoginCount);
    DB::SetInt("ContinuousLoginCount", ContinuousLoginCount);

    if (!DB::HasKey("RegDay"))
        DB::SetLong("RegDay", now.ticks);
    RegisterTime = SavedTime("RegDay", now);
    PlayMinutes = int((now - RegisterTime).ticks / (60 * TimeSpan::TicksPerSecond));
    LT = GetLT(PlayMinutes);
}

bool LaunchRecords::HasNewDay() const
{
    return m_day.IsOver(DeviceDate());
}

int LaunchRecords::TakeOwedDays()
{
    DB::DeleteKey(OwedDaysKey);
    return std::exchange(m_owedDays, 0);
}

void LaunchRecords::CountLaunch(int buildVersionNum)
{
    if (!DB::HasKey("UserAB"))
        DB::SetInt("UserAB", Random::Shared().Range(0, 2));
    AB = DB::GetInt("UserAB");

    LoadInstallState(buildVersionNum);
    OpenAppCount = DB::GetInt("OpenAppCount") + 1;
    VersionOpenCount = DB::GetInt("VersionOpenAppCount") + 1;
    DB::SetInt("OpenAppCount", OpenAppCount);
    DB::SetInt("VersionOpenAppCount", VersionOpenCount);
}

void LaunchRecords::LoadInstallState(int build)
{
    const int before = DB::GetInt("ClientVersion");
    if (DB::GetInt("GameInstalled") == 0) {
        installState = InstallState::Install;
        DB::SetInt("GameInstalled", 1);
        DB::SetInt("IntroOwed", 1); // until the first film has ended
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

int LaunchInfo::GetLT(int playMinutes)
{
    const float days = float(playMinutes) / 1440;
    return days < 1 || days > 720 ? 1 : std::max(2, int(std::ceil(days)));
}

bool LaunchInfo::StartPerDayLogic(const std::string& flag)
{
    const std::string flags = DB::GetString("EveryDayFlag");
    if ((flags + "\n").find("\n" + flag + "\n") != std::string::npos)
        return false;
    DB::SetString("EveryDayFlag", flags + "\n" + flag);
    return true;
}

} // namespace fernhill
