#include "game/core/device/NotificationTool.h"

#include "engine/base/Frame.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "framework/data/CloudFlag.h"
#include "framework/data/LocalizationManager.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

namespace {

constexpr std::string_view Tag = "NotificationTool";

enum NotificationId { Heart = 1, Reward, Test };

void Send(NotificationId id, std::string_view texts, int delaySeconds)
{
    Device::Schedule({
        .id = id,
        .title = LocalizationManager::GetLocalizationStr(std::string(texts) + "_Title"),
        .text = LocalizationManager::GetLocalizationStr(std::string(texts) + "_Content"),
        .atUnixSeconds = int64_t(Frame::Current().Time().DeviceUtc().UnixSeconds()) + delaySeconds,
    });
}

} // namespace

void NotificationTool::SetHeartMaxMinutes(int minutes)
{
    if (CloudFlag::GetInt("ForceCloseNotification") == 1)
        return;
    minutes = std::max(minutes, 60);
    const int hour = Frame::Current().Time().TrustedLocal().AddSeconds(minutes * 60.0).Hour();
    if (hour >= 10 && hour <= 21)
        heartMaxMinutes = minutes;
}

void NotificationTool::SendHeartNotification(int delayMinutes)
{
    Send(Heart, "HeartNotification", delayMinutes * 60);
}

void NotificationTool::SendRewardNotification(int delayMinutes)
{
    Send(Reward, "RewardNotification", delayMinutes * 60);
}

void NotificationTool::SendTestNotification()
{
    Send(Test, "RewardNotification", 30);
    GameDebug::Log(Tag, "Send test notification success!");
}

void NotificationTool::OnPause(bool paused)
{
    if (!paused) {
        heartMaxMinutes = 0;
        Device::CancelNotifications();
    } else if (heartMaxMinutes != 0) {
        SendHeartNotification(heartMaxMinutes);
        GameDebug::Log(Tag, Format("Send notification {0}", heartMaxMinutes));
    }
}

} // namespace fernhill
