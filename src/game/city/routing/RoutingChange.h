#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/scene/Component.h"
#include "game/city/routing/AreaData.h"

namespace fernhill {

// Closes and opens cells of the routing grid when its object appears: debris blocks a lane, a bridge opens one.
class RoutingChange final : public Component {
public:
    void DoRoutingChange();

    std::vector<Vec2> disableRouting, enableRouting;
    bool restoreChangeDestroy = false; // undone when the object goes

private:
    COMPONENT(RoutingChange, Component, disableRouting, enableRouting, restoreChangeDestroy)
    void OnStart() override { DoRoutingChange(); }
    void OnDestroy() override { m_restore(); }

    // Set once it is applied: a template or a preview has nothing to undo. An object that was never in sight gets no
    // OnDestroy; then this runs from the frame's queue, unless the whole map is gone.
    Completion m_restore;
};

// One cell as an editor of the grid keeps it.
class MapRoutingGrid final : public Component {
public:
    bool isRouting = false;
    int x = 0, y = 0;
    std::optional<AreaData::Detail> detail;

    // --- Nobody uses this yet: for an editor that closes parts of a cell.
    void CheckInitDetail()
    {
        if (!detail)
            detail = AreaData::Detail().set();
    }

private:
    COMPONENT(MapRoutingGrid, Component, isRouting, x, y)
};

} // namespace fernhill
