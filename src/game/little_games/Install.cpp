#include "game/little_games/Install.h"

#include "game/little_games/board/Install.h"
#include "game/little_games/game/Install.h"
#include "game/little_games/kinds/Install.h"
#include "game/little_games/windows/Install.h"

namespace fernhill {

void InstallLittleGames(GameHubs& hubs)
{
    InstallLittleGameRules(hubs);
    InstallLittleBoard();
    InstallLittleGameKinds();
    InstallLittleGameWindows(hubs);
}

} // namespace fernhill
