/*
 * Tells which place the player is in by asking the session's boardPlaying hub or the map state;
 * the two board checks read through GameSession::Instance, so they need a session.
 */
#include "game/hud/Places.h"

#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/states/MapState.h"

namespace fernhill {

bool IsMainBoardPlaying()
{
    return GameSession::Instance->Hubs().boardPlaying.Holds("MergeLogic");
}

bool IsLittleBoardPlaying()
{
    return GameSession::Instance->Hubs().boardPlaying.Holds("LittleMergeLogic");
}

bool IsOnMap()
{
    return MapState::IsMapRunning() && !HudHub::Instance->IsTileMatchPlaying() && !HudHub::Instance->IsJigsawPlaying();
}

} // namespace fernhill
