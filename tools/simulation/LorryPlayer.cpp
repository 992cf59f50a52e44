/*
 * Runs the lorry one step per call: it claims a finished load, or else sends the lorry to where a
 * current mission's missing material is found. A claim ends the call, so the next trip takes
 * another one.
 */
#include "simulation/LorryPlayer.h"

#include "game/board/rewards/GameRewardManager.h"
#include "game/car/rules/Install.h"
#include "game/city/missions/MissionManager.h"
#include "game/core/app/hubs/BoardHub.h"
#include "simulation/Action.h"
#include "simulation/RulesGame.h"

namespace fernhill::simulation {

namespace {

// The destination of the first material that a mission lacks.
std::optional<int> WantedMap()
{
    for (const MissionManager::Mission* mission : MissionManager::Instance->CurrentMissions()) {
        for (const MergeReward& need : mission->needs) {
            if (const std::optional<int> map = MapMaterialManager::MapMaterialData::MapWithMissing(need))
                return map;
        }
    }
    return {};
}

} // namespace

LorryPlayer::LorryPlayer()
{
    // The hub outlives a single player, so the rules are installed only if its needs are still
    // empty.
    if (!BoardHub::Instance->CarNeeds.IsFilled()) // by an earlier player
        InstallCarRules();
}

bool LorryPlayer::Work(RulesGame& game)
{
    m_lorry.Update();
    if (m_lorry.Claim()) {
        GameRewardManager::Instance->Finished();
        return true;
    }
    const std::optional<int> map = WantedMap();
    if (!map || !CarData().IsOrder(CarState::Wait))
        return false;
    // The map must be set before sending, as Send takes no destination.
    m_lorry.ChangeMap(*map);
    if (!m_lorry.Send())
        return false;
    constexpr double Frame = 0.3;
    for (int frame = 0; frame < 2; ++frame) { // then the board takes the items away
        game.Pass(Frame);
        Board().Update();
    }
    // Waiting work runs before the flights, so flights that it starts are finished too.
    Board().Waiting().RunAll();
    game.Flights().RunAll();
    return true;
}

} // namespace fernhill::simulation
