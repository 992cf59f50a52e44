#pragma once

#include "engine/base/calls/Callback.h"
#include "engine/scene/Component.h"
#include "framework/Engine.h"

#include <memory>
#include <optional>
#include <vector>

namespace fernhill {

class RoleController;

// Walks the role on its node over the routing grid, straight or along a route. A routed walk goes like this:
// MapRoutingManager::LockPosition, FindPathAsync, and in its callback FsmMoveRouting. The mover unlocks the target.
class RoleMover final : public Component {
public:
    // Called exactly once. With false when the move or search is cut short by a newer one, by StopFast or by the role's
    // destruction; that happens inside the call that cuts it short.
    using Ended = Callback<bool>;

    RoleMover() : Component(Updates) {}

    // Both begin with the next update. Without a route the move ends there, with true.
    void FsmMoveRouting(Vec2 to, Ended OnMoveEnd);
    void FsmMoveDirect(Vec2 to, Ended OnMoveEnd);
    // Ends a running move, searches from there on a worker thread and leaves the route in `preloadPath`.
    void FindPathAsync(Vec2 to, Ended findPathFinish);

    bool IsMoving() const { return m_isMoving; }
    void Stop();     // at the end of the present segment, where the move ends as usual
    void StopFast(); // at once, and gives up a running search

    float SPEED = 1;                              // grid units a second
    std::optional<std::vector<Vec2>> preloadPath; // for the next routed move; without one it searches by itself

private:
    COMPONENT(RoleMover, Component)

    struct FindPathThread;

    void OnUpdate() override;
    void OnDestroy() override;

    void Request(Vec2 to, bool routed, Ended OnMoveEnd);
    void StartMove();
    void _StartDirectMove();
    void Advance(float seconds);
    void EndMove(bool arrived);
    void Unlock();
    void CancelSearch();
    RoleController& Controller() const;
    void WriteLog(std::string_view text) const;

    Vec2 target, directTarget; // of the move; of its present segment
    bool isRouting = false;    // also: `target` is locked
    bool signalStartMove = false, m_isMoving = false;
    Ended moveEndCallback;
    Vec2 m_movingSpeed;
    float m_moveTotalTime = 0, m_moveTime = 0;
    std::vector<Vec2> routing;
    size_t routingIndex = 0;
    std::shared_ptr<FindPathThread> _findPathThread; // the only search that may still deliver
};

} // namespace fernhill
