#pragma once

#include "engine/scene/Node.h"
#include "game/core/items/MergeTask.h"

namespace fernhill {

// A feature's widget in the orders panel. The feature fills its place in BoardScreenHub with a function that creates
// it; the panel owns it from then on and puts its node where the place says. An entry shows and hides its node with
// UIMergeTop::ShowEntry. Its feature finds it again with UIMergeTop::GetEntry.
class OrdersPanelEntry : public Object {
public:
    virtual Ref<Node> GetTransform() const = 0; // none until it is built; below UIMergeTop::Content() at first

    virtual void Refresh() {}       // before each showing, and on UIMergeTop::RefreshEntry
    virtual void RefreshButton() {} // with the side buttons: stars, materials or jigsaw pieces have changed
    virtual void CheckFinished() {} // with the order cells: the player's items have changed
    virtual void Update() {}        // every frame while the panel shows
};

// A feature's widget on every order cell.
class OrderCellEntry : public Object {
public:
    virtual void Refresh(const MergeTask::TaskItem& order) = 0;
    virtual void PlayReward() {} // the order was handed in and its own rewards start to fly
    virtual void Update() {}     // every frame while the panel shows
};

} // namespace fernhill
