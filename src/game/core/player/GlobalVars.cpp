/*
 * Holds state of the run and keeps small facts about the player in the save store. Play time is
 * counted from a saved mark: RefreshPlayTime adds the span since the mark and sets a new one,
 * while StopPlayTime clears it so that the pause isn't counted. The paying-player flag is written
 * once, through SetIsPurchaseUser, and reads as paying until then.
 */
#include "game/core/player/GlobalVars.h"

#include "framework/app/GameApp.h"
#include "framework/data/CloudFlag.h"
#include "framework/helpers/GameDebug.h"
#include "framework/time/SavedTime.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/util/Util.h"
#include "services/analytics/AnalyticsManager.h"

namespace fernhill {

bool GlobalVars::IsClearingData()
{
    return GameApp::ForeceClearData;
}

void GlobalVars::SetCurAppFlow(TAppFlow flow)
{
    m_flow = flow;
    // The flow is stored even while there is no interface camera yet.
    if (cameraUI)
        cameraUI->SetClear(flow == TAppFlow::Map ? Camera::Clear::Nothing : Camera::Clear::Color);
}

void GlobalVars::LoadLocalData()
{
    // The "Music" key stands for both switches: when it is missing, both are written as on.
    if (!DB::HasKey("Music")) {
        DB::SetInt("Music", 1);
        DB::SetInt("SFX", 1);
    }
    UseMusic = DB::GetInt("Music", 1) == 1;
    UseSFX = DB::GetInt("SFX", 1) == 1;
}

int GlobalVars::PlayTime()
{
    return DB::GetInt("TotalPlayTime");
}

void GlobalVars::RefreshPlayTime()
{
    const DateTime mark = SavedTime("LastCheckPlayTimeTime");
    const TimeSpan passed = GameApp::ProtectLocalTime() - mark;
    // A mark 90.7 seconds old adds 90, as the cast drops the fraction. A span of a day or more
    // adds nothing, but a new mark is set all the same.
    if (passed > TimeSpan() && passed < TimeSpan::Days(1)) // else there is no mark, or the clock was turned
        DB::SetInt("TotalPlayTime", PlayTime() + int(passed.TotalSeconds()));
    RefreshCheckPlayTime();
}

void GlobalVars::RefreshCheckPlayTime()
{
    DB::SetLong("LastCheckPlayTimeTime", GameApp::ProtectLocalTime().ticks);
}

void GlobalVars::StopPlayTime()
{
    RefreshPlayTime();
    // Has to follow RefreshPlayTime, which sets a new mark itself.
    DB::SetLong("LastCheckPlayTimeTime", 0);
}

void GlobalVars::TryLogPlayTimeEvent()
{
    static constexpr char Tag[] = "OrvantaPlayTime";
    RefreshPlayTime();
    GameDebug::Log(Tag, "Set play time success! MapState");
    const int played = PlayTime() / 60;
    GameDebug::Log(Tag, "当前游戏时长(分钟):" + ToText(played));
    for (const int minutes : {15, 20, 40, 60, 90}) {
        // The tag holds the highest milestone reported. A jump from 10 to 45 minutes reports 15,
        // 20 and 40 in one call, and the next call starts at 60.
        if (played < minutes || DB::GetInt("LogPlayTimeTag") >= minutes)
            continue;
        const std::string event = "playgame_time:" + ToText(minutes);
        AnalyticsManager::LogEvent<AnalyticsFirebase>(event);
        DB::SetInt("LogPlayTimeTag", minutes);
        GameDebug::Log(Tag, "FireBaseLogEvent:" + event);
    }
}

bool GlobalVars::IsPurchaseUser()
{
    return DB::GetInt("PurchaseUserTag", 1) == 1;
}

void GlobalVars::SetIsPurchaseUser(bool pays)
{
    // An existing key is left alone, so later calls with another value change nothing.
    if (!DB::HasKey("PurchaseUserTag"))
        DB::SetInt("PurchaseUserTag", pays);
}

void GlobalVars::PurchaseCheck()
{
    if (PlayerFacts::Instance->TotalPurchase() > 0)
        return SetIsPurchaseUser(true);

    // A day's number, not its place in the year: the count must not start again in January.
    static constexpr std::string_view StartCheckDay = "PurchaseTag_StartCheckDay";
    const int today = int(GameApp::ProtectLocalTime().DayNumber());
    if (GameApp::installState == GameApp::InstallState::Install)
        DB::SetInt(StartCheckDay, today);
    const int start = DB::GetInt(StartCheckDay, -1);
    // With a start on day 100 and a length of 3, days 100 to 102 leave the flag undecided and day
    // 103 clears it. Without a recorded start day it is cleared at once.
    if (start < 0 || today >= start + CloudFlag::GetInt("PurchaseCheckDayLength", 3))
        SetIsPurchaseUser(false);
}

bool GlobalVars::ResetContainerBagPerDay()
{
    return DB::GetInt("ResetContainerBagPerDay") == 1;
}

void GlobalVars::SetResetContainerBagPerDay(bool done)
{
    DB::SetInt("ResetContainerBagPerDay", done);
}

std::string GlobalVars::GetDeviceId()
{
    return GameApp::GetDeviceId();
}

DateTime GlobalVars::TimeNow()
{
    return Util::Now();
}

} // namespace fernhill
