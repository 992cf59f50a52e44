#include "game/MergeLoader.h"

#include "game/board/Install.h"
#include "game/board_ui/Install.h"
#include "game/core/Install.h"
#include "game/core/app/MergeApp.h"
#include "game/core/debug/BuildVersion.h"
#include "game/hud/Install.h"
#include "game/story/actions/Actions.h"

namespace fernhill {

MergeLoader::MergeLoader(Sound& sound) : m_sound(sound)
{
    Version = BuildVersion::androidVersion();
    BuildVersionNum = BuildVersion::clientVersionNumber;
}

// Every room of the game brings itself in here.
std::unique_ptr<GameApp> MergeLoader::CreateApp()
{
    auto app = std::make_unique<MergeApp>(GetWorld(), m_sound);
    InstallCore(app->Hubs());
    InstallBoard(app->Hubs());
    InstallHud(app->Hubs());
    InstallBoardUI(app->Hubs());
    RegisterStoryScreens(); // InstallMissions and InstallStory take this place when the town and the HUD are installed
    return app;
}

} // namespace fernhill
