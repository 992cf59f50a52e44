/*
 * Installs the little games by calling the installers for rules, board, kinds and windows, then
 * adds their content: a check of the settings table and the picture bundles with their load
 * condition.
 */
#include "game/little_games/Install.h"

#include "game/core/app/GameHubs.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/little_games/board/Install.h"
#include "game/little_games/board/LittleBoardCheck.h"
#include "game/little_games/game/Install.h"
#include "game/little_games/game/LittleGameManager.h"
#include "game/little_games/kinds/Install.h"
#include "game/little_games/windows/Install.h"

namespace fernhill {

namespace {

void InstallContent()
{
    const auto isNear = [] {
        // The empty test has to come first, since front() on an empty list is undefined. Only the
        // first game's openLevel decides.
        const auto& games = LittleGameSettingData::Instance->configs;
        return !games.empty() && PlayerFacts::IsNear(games.front()->openLevel, 3);
    };
    ContentHub& content = *ContentHub::Instance;
    // The hub must exist by now, while the table is looked up only when the check runs.
    content.checks.push_back([] { return CheckLittleGames(*LittleGameSettingData::Instance); });
    content.bundles.push_back({.names = {"ui/ui_snowfestival", "ui/ui_forest", "ui/ui_sandbeach", "ui/ui_farm",
                                         "ui/ui_mining", "ui/ui_fishing", "ui/ui_football", "ui/ui_basketball"},
                               .soon = isNear,
                               .onLoaded = IfThere(&LittleGameManager::TryCreateGameCtrl)});
}

} // namespace

void InstallLittleGames(GameHubs& hubs)
{
    InstallLittleGameRules(hubs);
    InstallLittleBoard();
    InstallLittleGameKinds();
    InstallLittleGameWindows(hubs);
    InstallContent();
}

} // namespace fernhill
