#include "game/city/people/RoleMover.h"

#include "framework/time/ThreadManager.h"
#include "game/city/people/RoleController.h"
#include "game/city/people/RoleLog.h"
#include "game/city/routing/MapRoutingManager.h"

namespace fernhill {

struct RoleMover::FindPathThread {
    Vec2 goal;
    Ended finish;
    RoutingResult result; // all that the worker writes
};

RoleController& RoleMover::Controller() const
{
    return *GetNode().Get<RoleController>();
}

void RoleMover::WriteLog(std::string_view text) const
{
    RoleLog::AddLog(GetNode().Name(), text);
}

// ---- Moving

void RoleMover::FsmMoveRouting(Vec2 to, Ended OnMoveEnd)
{
    Request(to, true, std::move(OnMoveEnd));
}

void RoleMover::FsmMoveDirect(Vec2 to, Ended OnMoveEnd)
{
    CancelSearch();
    Request(to, false, std::move(OnMoveEnd));
}

void RoleMover::Request(Vec2 to, bool routed, Ended OnMoveEnd)
{
    EndMove(false);
    target = to;
    isRouting = routed;
    moveEndCallback = std::move(OnMoveEnd);
    signalStartMove = true;
}

void RoleMover::OnUpdate()
{
    if (signalStartMove)
        StartMove();
    if (!m_isMoving)
        return;
    const Ref<RoleController> role = Controller();
    Advance(GetWorld().Time().Delta());
    if (role) // the callback may have destroyed it
        role->Follow();
}

void RoleMover::StartMove()
{
    signalStartMove = false;
    routing = {target};
    if (isRouting) {
        const Vec2 from = Controller().pos;
        routing = preloadPath ? std::move(*preloadPath) : MapRoutingManager::Instance->FindPath(from, target).list;
        WriteLog(
            Format("role routing({0},{1}),({2},{3}) count = {4}", from.x, from.y, target.x, target.y, routing.size()));
    }
    preloadPath.reset();
    routingIndex = 0;
    routing.empty() ? EndMove(true) : _StartDirectMove();
}

void RoleMover::_StartDirectMove()
{
    constexpr float NoDistance = 1e-5f;
    directTarget = routing[routingIndex];
    const Vec2 delta = directTarget - Controller().pos;
    const float distance = delta.Length();
    const bool takesTime = distance > NoDistance && SPEED > 0;
    m_isMoving = true;
    m_moveTime = 0;
    m_movingSpeed = takesTime ? delta * (SPEED / distance) : Vec2();
    m_moveTotalTime = takesTime ? distance / SPEED : 0;
    Controller().LookAt(delta);
}

// What is left of a frame at a turn is walked on the next segment; otherwise the feet would slide at every corner.
void RoleMover::Advance(float seconds)
{
    Vec2& pos = Controller().pos;
    while (m_moveTime + seconds > m_moveTotalTime) {
        seconds -= m_moveTotalTime - m_moveTime;
        pos = directTarget;
        if (++routingIndex >= routing.size())
            return EndMove(true);
        _StartDirectMove();
    }
    m_moveTime += seconds;
    pos += m_movingSpeed * seconds;
}

// Everything is cleared before the callback runs: it may begin the next move.
void RoleMover::EndMove(bool arrived)
{
    Unlock();
    routing.clear();
    m_isMoving = signalStartMove = false;
    const Ended ended = std::exchange(moveEndCallback, nullptr);
    if (ended && arrived)
        WriteLog("routing finished");
    ended(arrived);
}

void RoleMover::Unlock()
{
    if (std::exchange(isRouting, false) && MapRoutingManager::Instance)
        MapRoutingManager::Instance->RemoveLockPosition(target);
}

void RoleMover::Stop()
{
    if (!m_isMoving)
        return;
    Unlock();
    routing.resize(routingIndex + 1);
}

void RoleMover::StopFast()
{
    WriteLog("role stop fast");
    preloadPath.reset();
    CancelSearch();
    EndMove(false);
}

void RoleMover::OnDestroy()
{
    StopFast();
}

// ---- Searching

void RoleMover::FindPathAsync(Vec2 to, Ended findPathFinish)
{
    CancelSearch();
    EndMove(false); // a role that walked on would have left the route's start when it comes
    const auto search = _findPathThread = std::make_shared<FindPathThread>(to, std::move(findPathFinish));
    const auto deliver = [this, search] {
        if (search != _findPathThread)
            return;
        if (!search->finish.Alive()) // nobody will begin the walk that would unlock the goal
            return CancelSearch();
        _findPathThread.reset();
        for (const std::string& report : search->result.reports)
            WriteLog(report);
        preloadPath = std::move(search->result.list);
        search->finish(true);
    };
    ThreadManager::Instance->RunAsync(
        [search, find = MapRoutingManager::Instance->PrepareSearch(Controller().pos, to)] { search->result = find(); },
        {*this, deliver});
}

void RoleMover::CancelSearch()
{
    const std::shared_ptr<FindPathThread> search = std::exchange(_findPathThread, nullptr);
    if (!search)
        return;
    if (MapRoutingManager::Instance)
        MapRoutingManager::Instance->RemoveLockPosition(search->goal);
    WriteLog(Format("FindPath ({0},{1}) discarded", search->goal.x, search->goal.y));
    search->finish(false);
}

} // namespace fernhill
