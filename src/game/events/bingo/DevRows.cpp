/*
 * Adds two bingo rows to the developer hub: a toggle for the manager's always-bingo switch and a
 * button that resets bingo.
 */
#include "game/core/app/hubs/DevelopHub.h"
#include "game/events/bingo/BingoManager.h"
#include "game/events/bingo/Install.h"

namespace fernhill {

void AddBingoDevRows()
{
    using enum DevelopHub::Section;
    DevelopHub& hub = *DevelopHub::Instance;
    // The lambdas look the manager up when they run, so the rows can be added before CreateManager
    // has made it.
    hub.Add(Features, {.control = "ToggleAlwaysBingo",
                       .label = "Bingo takes items that you lack",
                       .kind = DevRow::Kind::Toggle,
                       .isOn = [] { return BingoManager::Instance->IsAlwaysBingo(); },
                       .command = [](auto& input) { BingoManager::Instance->SetAlwaysBingo(input.isOn); },
                       .closes = true});
    hub.Add(Features, {.control = "ButtonResetBingo",
                       .label = "Bingo",
                       .verb = "Reset",
                       .command = [](auto&) { BingoManager::Instance->ResetBingo(); },
                       .closes = true});
}

} // namespace fernhill
