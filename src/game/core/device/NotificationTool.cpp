#include "game/core/device/NotificationTool.h"

#include "engine/base/time/Frame.h"
#include "engine/base/values/Text.h"
#include "engine/device/Device.h"
#include "framework/app/GameApp.h"
#include "framework/data/CloudFlag.h"
#include "framework/data/LocalizationManager.h"
#include "framework/helpers/GameDebug.h"
#include "game/core/util/NameFamily.h"
#include "services/analytics/AnalyticsManager.h"

namespace fernhill {

namespace {

constexpr std::string_view Tag = "NotifacationTool";

enum NotificationId { Heart = 1, Reward, Test, Repeat };
constexpr const char *OPEN_FROM_HEART = "OpenFromHeart", *OPEN_FROM_REWARD = "OpenFromReward",
                     *OPEN_FROM_TEST = "OpenFromTest";
constexpr int HalfMinute = 30;

int64_t SecondsFromNow(int seconds)
{
    return int64_t(Frame::Current().Time().DeviceUtc().UnixSeconds()) + seconds;
}

NameFamily::Members Subjects()
{
    return {"HeartNotification", "RewardNotification"};
}

const NameFamily Titles{NameFamily::Text, "{0}_Title", Subjects}, Contents{NameFamily::Text, "{0}_Content", Subjects};

void Send(NotificationId id, std::string_view texts, int delaySeconds, std::string data)
{
    Device::Schedule({
        .id = id,
        .title = LocalizationManager::GetLocalizationStr(Titles(texts)),
        .text = LocalizationManager::GetLocalizationStr(Contents(texts)),
        .atUnixSeconds = SecondsFromNow(delaySeconds),
        .data = std::move(data),
    });
}

} // namespace

void NotificationTool::SetHeartMaxMinutes(int minutes)
{
    if (CloudFlag::GetInt("ForceCloseNotification") == 1)
        return;
    minutes = std::max(minutes, 60);
    const int hour = Frame::Current().Time().TrustedLocal().AddSeconds(minutes * 60.0).Hour();
    s_heartFullAt = hour >= 10 && hour <= 21 ? SecondsFromNow(minutes * 60) : 0;
}

void NotificationTool::SendHeartNotification(int delayMinutes)
{
    Send(Heart, "HeartNotification", delayMinutes * 60, OPEN_FROM_HEART);
}

void NotificationTool::SendRewardNotification(int delayMinutes)
{
    Send(Reward, "RewardNotification", delayMinutes * 60, OPEN_FROM_REWARD);
}

void NotificationTool::SendTestNotification()
{
    Send(Test, "RewardNotification", HalfMinute, OPEN_FROM_TEST);
    GameDebug::Log(Tag, "Send test notification success!");
}

void NotificationTool::SendRepeatNotification(int delayMinutes)
{
    Device::Schedule(
        {Repeat, "Game Title", "Repeat Notification", SecondsFromNow(delayMinutes * 60), HalfMinute, "Repeat"});
}

void NotificationTool::OnAnalysis(std::string_view str)
{
    GameDebug::Log(Tag, str.empty() ? "Null Str." : str);
    if (str != OPEN_FROM_HEART && str != OPEN_FROM_REWARD)
        return;
    if (!GameApp::StartPerDayLogic(str == OPEN_FROM_HEART ? "SentHeartNotificationEvent"
                                                          : "SentRewardNotificationEvent"))
        return;
    AnalyticsManager::LogEvent<AnalyticsGA>(Format("Notification:{0}", str));
    AnalyticsManager::LogEvent<AnalyticsFirebase>(Format("Notification_{0}", str));
}

void NotificationTool::OnPause(bool paused)
{
    if (!paused) {
        OnAnalysis(Device::TakeOpenedNotification());
        Device::CancelNotifications();
    } else if (const int64_t left = s_heartFullAt - SecondsFromNow(0); left > 0) {
        const int minutes = int((left + 59) / 60);
        SendHeartNotification(minutes);
        GameDebug::Log(Tag, Format("Send notification {0}", minutes));
    }
}

} // namespace fernhill
