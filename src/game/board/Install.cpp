/*
 * Registers the main board with the game's hubs: the data managers first, then MergeLogic, whose
 * building, start, saving and ticking become separate entries. The entries are callbacks that look
 * up MergeLogic::Instance when they run, so no board has to exist at registration.
 */
#include "game/board/Install.h"

#include "game/board/InstallData.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/items/MergeData.h"

namespace fernhill {

void InstallBoard(GameHubs& hubs)
{
    InstallBoardData(hubs);

    hubs.mapManagers.Fill("MergeLogic", &Build<MergeLogic>);
    hubs.mapManagers.Fill("MergeLogic.InitGame", [](GameSession&) { MergeLogic::Instance->InitGame(); });
    hubs.save.Fill("MergeLogic", IfThere(&MergeLogic::SaveUserData));
    hubs.boardTick.Fill("MergeLogic", IfThere(&MergeLogic::Update));
    // Without a board this and the touch query answer false instead of reaching through an empty
    // instance.
    hubs.boardPlaying.Fill("MergeLogic", [] { return MergeLogic::Instance && MergeLogic::Instance->IsPlaying(); });
    hubs.boardTouched.Fill("MergeLogic", [] { return MergeLogic::Instance && MergeLogic::Instance->IsTouched(); });
    BoardHub::Instance->space.Fill("MergeLogic", [] { return MergeLogic::Instance.Get(); });
    ContentHub::Instance->CheckFields<MergeBagConfig>();
    ContentHub::Instance->CheckFields<MergeTask>();
    AddBoardDevRows();
}

} // namespace fernhill
