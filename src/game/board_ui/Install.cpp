#include "game/board_ui/Install.h"

#include "game/board_ui/view/TileLabel.h"

namespace fernhill {

void InstallBoardUI(GameHubs&)
{
    RegisterComponent<TileLabel>("TileLabel");
}

} // namespace fernhill
