/*
 * Adds two rows to the data section of the developer panel, one for the data on the device and one
 * that takes in the account as well; both hand over to WipePrompt.
 */
#include "game/core/app/hubs/DevelopHub.h"
#include "game/hud/Install.h"
#include "game/hud/settings/WipePrompt.h"

namespace fernhill {

void AddHudDevRows()
{
    using enum DevelopHub::Section;
    DevelopHub& hub = *DevelopHub::Instance;
    hub.Add(Data,
            {.control = "ButtonClearLocal", .label = "All data on this device", .verb = "Delete", .command = [](auto&) {
                 WipePrompt::ClearLocalData();
             }});
    hub.Add(Data,
            {.control = "ButtonClearData", .label = "All data and the account", .verb = "Delete", .command = [](auto&) {
                 WipePrompt::ClearUserData();
             }});
}

} // namespace fernhill
