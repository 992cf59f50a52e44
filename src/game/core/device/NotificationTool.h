#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"

namespace fernhill {

// Schedules a desktop notification for when the energy is full again.
class NotificationTool final : public Component {
public:
    // The energy will be full in so many minutes. No notification is shown at night.
    static void SetHeartMaxMinutes(int minutes);

    static void SendHeartNotification(int delayMinutes);
    static void SendTestNotification(); // in half a minute

    static void OnAnalysis(std::string_view str); // the data of the notification that brought the player back

    // --- Nobody uses these yet: for reminders of a gift that waits.
    static void SendRewardNotification(int delayMinutes);
    static void SendRepeatNotification(int delayMinutes); // then every half minute

private:
    COMPONENT(NotificationTool, Component)
    void OnPause(bool paused) override;

    static inline int64_t s_heartFullAt = 0; // Unix seconds; 0: no notification
};

} // namespace fernhill
