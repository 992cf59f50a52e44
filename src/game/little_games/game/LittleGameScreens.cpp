/*
 * Hands callers the screens registered with the hub or, without any, one shared plain object, so
 * they need no null check.
 */
#include "game/little_games/game/LittleGameScreens.h"

#include "game/board/rewards/GameRewardManager.h"
#include "game/core/app/hubs/LittleGameHub.h"

namespace fernhill {

LittleGameScreens& LittleGameScreens::Current()
{
    static LittleGameScreens none;
    LittleGameScreens* screens = LittleGameHub::Instance->Screens();
    return screens ? *screens : none;
}

void LittleGameScreens::ShowRewards()
{
    // Without unshown rewards, no window opens.
    if (GameRewardManager::Instance->HasUnshown())
        GameRewardManager::Instance->Show(GameRewardManager::WindowMode::Pop);
}

} // namespace fernhill
