/*
 * Adds two rows to the Features section of the developer hub, which call OnDev and DevReset on the
 * challenge manager.
 */
#include "game/core/app/hubs/DevelopHub.h"
#include "game/events/challenge/Install.h"
#include "game/events/challenge/WeekChallengeManager.h"

namespace fernhill {

void AddChallengeDevRows()
{
    using enum DevelopHub::Section;
    DevelopHub& hub = *DevelopHub::Instance;
    // The command looks the manager up when it runs, so these rows can be added before a session
    // has created one.
    hub.Add(Features, {.control = "ButtonTestWeekChallenge",
                       .label = "Challenge tasks nearly done",
                       .verb = "Set",
                       .command = [](auto&) { WeekChallengeManager::Instance->OnDev(); },
                       .closes = true});
    hub.Add(Features, {.control = "ButtonResetWeekChallenge",
                       .label = "Weekly challenge",
                       .verb = "Reset",
                       .command = [](auto&) { WeekChallengeManager::Instance->DevReset(); },
                       .closes = true});
}

} // namespace fernhill
