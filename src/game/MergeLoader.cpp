/*
 * Builds the game's app and fills its hubs. The constructor takes over the version and build
 * number, while CreateApp makes the MergeApp and hands the same hubs to one install function after
 * another. Changes of focus are passed on as messages, so that this class needs to know none of
 * the listeners.
 */
#include "game/MergeLoader.h"

#include "game/board/Install.h"
#include "game/board_ui/Install.h"
#include "game/car/Install.h"
#include "game/city/Install.h"
#include "game/city/missions/Install.h"
#include "game/core/Install.h"
#include "game/core/app/MergeApp.h"
#include "game/core/app/MessageName.h"
#include "game/core/debug/BuildVersion.h"
#include "game/develop/Install.h"
#include "game/events/Install.h"
#include "game/hud/Install.h"
#include "game/little_games/Install.h"
#include "game/ranking/Install.h"
#include "game/shop/Install.h"
#include "game/story/Install.h"
#include "game/tile_match/Install.h"
#include "game/tutorial/Install.h"

namespace fernhill {

MergeLoader::MergeLoader(Sound& sound, bool offersLessons) : m_sound(sound), m_offersLessons(offersLessons)
{
    Version = BuildVersion::androidVersion();
    BuildVersionNum = BuildVersion::clientVersionNumber;
#ifdef FERNHILL_DEVELOP_PACKAGE
    DevelopPackage = true;
#endif
}

// Every room of the game brings itself in here.
std::unique_ptr<GameApp> MergeLoader::CreateApp()
{
    // The app must exist before the installs, as they fill its hubs; it is handed over only when
    // all of them have run.
    auto app = std::make_unique<MergeApp>(GetWorld(), m_sound);
    InstallCore(app->Hubs());
    InstallBoard(app->Hubs());
    InstallHud(app->Hubs());
    InstallBoardUI(app->Hubs());
    InstallCity(app->Hubs());
    InstallMissions(app->Hubs());
    InstallStory(app->Hubs());
    // The only install that takes a setting: the choice given to the constructor is kept in
    // m_offersLessons until here.
    InstallTutorial(app->Hubs(), m_offersLessons);
    InstallShop(app->Hubs());
    InstallEvents(app->Hubs());
    InstallCar(app->Hubs());
    InstallTileMatch(app->Hubs());
    InstallLittleGames(app->Hubs());
    InstallRanking(app->Hubs());
    InstallDevelop(app->Hubs());
    return app;
}

void MergeLoader::OnFocus(bool focused)
{
    // Gaining the focus sends the resume message, losing it the pause message.
    MessageCenter::SendMessage(focused ? MessageName::ON_GAME_RESUME : MessageName::ON_GAME_PAUSE);
}

} // namespace fernhill
