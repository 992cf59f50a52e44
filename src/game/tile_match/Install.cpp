/*
 * Connects tile match to the hubs through which the game starts, saves and updates its parts.
 * InstallRules registers the managers and their hooks, and InstallTileMatch adds the screen, the
 * pets and the developer rows. The views come in through a factory, so InstallRules doesn't name
 * their concrete classes.
 */
#include "game/tile_match/Install.h"

#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/tile_match/pets/Install.h"
#include "game/tile_match/rules/GameUserItemManager.h"
#include "game/tile_match/rules/MireoViews.h"
#include "game/tile_match/rules/TileMatchManager.h"
#include "game/tile_match/screen/Install.h"
#include "game/tile_match/screen/MireoTrayView.h"
#include "game/tile_match/screen/MireoView.h"
#include "game/tile_match/stages/LoopStageManager.h"
#include "game/tile_match/stages/StageDifficultyManager.h"

namespace fernhill {

namespace {

void InstallRules(GameHubs& hubs, TileMatchManager::ViewFactory createViews)
{
    // Nothing is created yet: the manager is made when this runs with a session. The factory is
    // captured by value because the parameter is gone by then.
    hubs.startManagers.Fill("TileMatchManager",
                            [createViews](GameSession& session) { session.Create<TileMatchManager>(createViews); });
    hubs.startManagers.Fill("LoopStageManager", Build<LoopStageManager>);
    hubs.startManagers.Fill("StageDifficultyManager", [](GameSession& session) {
        session.Create<StageDifficultyManager>(&TileMatchManager::GetStageId);
    });
    hubs.startManagers.Fill("GameUserItemManager", Build<GameUserItemManager>);

    hubs.save.Fill("TileMatchManager", IfThere(&TileMatchManager::SaveUserData));
    hubs.save.Fill("GameUserItemManager", IfThere(&GameUserItemManager::Save));
    hubs.mapTick.Fill("TileMatchManager", IfThere(&TileMatchManager::OnUpdate));
    hubs.mapTick.Fill("GameUserItemManager", IfThere(&GameUserItemManager::Update));
    // Instance is tested first, so the answer is false while there is no manager.
    HudHub::Instance->IsTileMatchPlaying.Fill(
        [] { return TileMatchManager::Instance && TileMatchManager::Instance->IsPlaying(); });
}

} // namespace

void InstallTileMatch(GameHubs& hubs)
{
    InstallRules(hubs, [] { return MireoViews{std::make_unique<MireoView>(), std::make_unique<MireoTrayView>()}; });
    InstallTileScreen();
    InstallPets(hubs);
    AddTileMatchDevRows();
}

} // namespace fernhill
