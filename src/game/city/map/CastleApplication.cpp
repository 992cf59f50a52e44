/*
 * Builds the town's managers for a session and runs the town's frame. GameInit first clears
 * MapGlobal and then creates the managers one after another, so the order of those lines is part
 * of the start-up. In each frame DynamicLoadManager is updated first; the registered actions and
 * the time measurement wait for LoadingFinished. The size and snapping functions share one scale,
 * design units per screen pixel.
 */
#include "game/city/map/CastleApplication.h"

#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingState.h"
#include "game/city/buildings/debris/JungleManager.h"
#include "game/city/buildings/touch/FeedbackManager.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MapStaticTimeTest.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/map/SceneItemManager.h"
#include "game/city/map/visibility/DynamicLoadManager.h"
#include "game/city/missions/MissionManager.h"
#include "game/city/missions/MissionTest.h"
#include "game/city/people/RoleDataManager.h"
#include "game/city/people/vans/PatrolManager.h"
#include "game/city/routing/MapRoutingManager.h"
#include "game/core/app/GameSession.h"
#include "game/core/player/GlobalVars.h"
#include "game/story/StoryManager.h"

namespace fernhill {

namespace {

float UnitsPerPixel()
{
    // A screen 1200 pixels high gives 2400 / 1200 = 2 units per pixel; the lower bound of 1 avoids
    // a division by zero while the height is 0.
    return float(CastleApplication::Height()) / std::max(World::Current().ScreenSize().y, 1.f);
}

} // namespace

void CastleApplication::DoUpdate()
{
    DynamicLoadManager::Instance->Update();
    // Index and size are read anew each round, since an action may grow the vector and so
    // invalidate iterators; an action added meanwhile still runs in this frame.
    for (size_t i = 0; LoadingFinished && i < m_updateActions.size(); ++i) {
        const Callback<> action = m_updateActions[i]; // it may add or remove others
        action();
    }
    if (LoadingFinished)
        MapStaticTimeTest::Instance->Update(Timer::s_deltaTime);
}

void CastleApplication::RemoveUpdateAction(const Callback<>& action)
{
    if (const auto found = std::ranges::find(m_updateActions, action); found != m_updateActions.end())
        m_updateActions.erase(found);
}

int CastleApplication::Width()
{
    return int(UnitsPerPixel() * World::Current().ScreenSize().x);
}

int CastleApplication::Height()
{
    return GameInit::Screen_DesignH_Map;
}

float CastleApplication::SnapX(float x)
{
    return UnitsPerPixel() * std::trunc(x / UnitsPerPixel());
}

float CastleApplication::SnapY(float y)
{
    // At 2 units per pixel, -3 becomes floor(-1.5) * 2 = -4 here, but -2 in SnapX.
    return UnitsPerPixel() * std::floor(y / UnitsPerPixel());
}

void GameInit::InitOnGameStart(GameSession& session)
{
    // MapGlobal's state is static and would otherwise carry over from the previous session.
    MapGlobal::ResetSession();
    session.Create<CastleApplication>();
    session.Create<DynamicLoadManager>();
    session.Create<FeedbackManager>();
    session.Create<BuildingStateManager>();
    session.Create<SceneItemManager>();
    session.Create<MapRoutingManager>();
    session.Create<RoleDataManager>();
    session.Create<PatrolManager>();

    // The missions hand the map's state to these two as soon as they are built.
    session.Create<BuildingManager>();
    session.Create<JungleManager>();
    session.Create<MissionTest>();
    session.Create<MissionManager>();

    session.Create<StoryManager>();
    GlobalVars::LoadLocalData();
    session.Create<MultiMapManager>();
}

} // namespace fernhill
