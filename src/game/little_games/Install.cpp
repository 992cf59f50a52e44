#include "game/little_games/Install.h"

#include "game/little_games/board/Install.h"
#include "game/little_games/rotation/Install.h"

namespace fernhill {

void InstallLittleGames(GameHubs& hubs)
{
    InstallLittleGameRules(hubs);
    InstallLittleBoard();
}

} // namespace fernhill
