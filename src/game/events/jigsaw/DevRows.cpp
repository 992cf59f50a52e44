/*
 * Adds the jigsaw commands to the developer hub; each one acts on JigsawPuzzleManager when it is
 * chosen.
 */
#include "game/core/app/hubs/DevelopHub.h"
#include "game/events/jigsaw/Install.h"
#include "game/events/jigsaw/rules/JigsawPuzzleManager.h"
#include "game/events/jigsaw/windows/UIJigsawPuzzle.h"

namespace fernhill {

void AddJigsawDevRows()
{
    // The labels below spell this number out, so they have to change with it.
    constexpr int Amount = 100;
    using enum DevelopHub::Section;
    DevelopHub& hub = *DevelopHub::Instance;
    // The commands look up the manager when they run, because InstallJigsaw adds these rows
    // without creating it; Start does that.
    hub.Add(Features, {.control = "ButtonAddPuzzleBlock",
                       .label = "100 jigsaw pieces",
                       .verb = "Add",
                       .command = [](auto&) { JigsawPuzzleManager::Instance->AddBlockCount(Amount, "Dev"); },
                       .closes = true});
    hub.Add(Features, {.control = "ButtonAddPuzzleHelp",
                       .label = "100 jigsaw hints",
                       .verb = "Add",
                       .command = [](auto&) { JigsawPuzzleManager::Instance->AddHelpCount(Amount); },
                       .closes = true});
    hub.Add(Features, {.control = "ButtonFinishPuzzle",
                       .label = "Jigsaw but for one piece",
                       .verb = "Finish",
                       .command =
                           [](auto&) {
                               JigsawPuzzleManager::Instance->FinishPuzzleByDev();
                               // An open puzzle page is reloaded to show the changed puzzle.
                               // Without one, only the manager's state changes.
                               if (const Ref<UIJigsawPuzzle> window = UIJigsawPuzzle::Shown())
                                   window->ReloadPuzzle();
                           },
                       .closes = true});
}

} // namespace fernhill
