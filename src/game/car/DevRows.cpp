/*
 * Adds two rows to the car section of the developer panels: one grants as many speed-up tickets as
 * were typed in, the other resets the car's data.
 */
#include "game/car/Install.h"
#include "game/car/rules/MapMaterialManager.h"
#include "game/core/app/hubs/DevelopHub.h"

namespace fernhill {

void AddCarDevRows()
{
    using enum DevelopHub::Section;
    DevelopHub& hub = *DevelopHub::Instance;
    hub.Add(Car, {.control = "ButtonAddAccelerateTicket",
                  .label = "Speed-up tickets",
                  .verb = "Add",
                  .fields = {{"InputAccelerateTicketNum"}},
                  .command = [](auto& input) {
                      // The number is read from the row's one input field when the command runs,
                      // not when the row is added.
                      MapMaterialManager::Instance->AddAccelerate(input.RequiredNumber(), "Debug");
                  }});
    hub.Add(Car,
            {.control = "ButtonResetMapMaterial", .label = "The car's record", .verb = "Delete", .command = [](auto&) {
                 MapMaterialManager::Instance->ResetData();
             }});
}

} // namespace fernhill
