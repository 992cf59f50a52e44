/*
 * Adds a row to the player section of the developer panels, whose command gives the current local
 * user the number of tile coins typed into its input field.
 */
#include "game/core/app/hubs/DevelopHub.h"
#include "game/core/player/LocalUser.h"
#include "game/tile_match/Install.h"

namespace fernhill {

void AddTileMatchDevRows()
{
    DevelopHub::Instance->Add(DevelopHub::Section::Player,
                              {.control = "ButtonAddCoin",
                               .label = "Tile coins",
                               .verb = "Add",
                               .fields = {{"InputCoinNum"}},
                               .command = [](auto& input) { LocalUser::Current()->AddTileCoin(input.Number(), "Dev"); },
                               .closes = true});
}

} // namespace fernhill
