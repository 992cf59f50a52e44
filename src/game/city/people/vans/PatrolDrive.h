#pragma once

#include "game/story/runtime/ScriptAction.h"

namespace fernhill {

// Loads a van and drives it along a road for as long as its state lasts. It keeps to the right, stops at a red light
// and for people, and turns back where the road ends or stays blocked. A boat does the same on the water.
class PatrolDrive final : public ScriptAction {
    std::string name; // of the van
    int index = 0;    // of its render space
    Var<Ref<Node>> storeResult;
    std::vector<Vec2> road; // in map units; a round when it ends where it began
    float start = 0;        // how far along the road
    float speed = 100;      // map units a second; negative: against the order of the points
    Var<bool> stop;         // the light is red
    Vec2 crossing;
    bool isAfloat = false; // where nobody walks
    DESCRIBED(PatrolDrive, void, name, index, storeResult, road, start, speed, stop, crossing, isAfloat)

    void OnEnter() override;
    void OnUpdate(float seconds) override;

    Vec2 Ahead(float distance) const;
    bool IsRound() const { return road.front() == road.back(); }
    bool IsAtRedLight() const;
    bool IsBlocked() const;
    void Place(float seconds);

    Ref<Node> m_car;
    std::vector<float> m_distances; // along the road, by point
    float m_along = 0, m_pace = 0, m_waited = 0;
    Vec2 m_lane; // from the middle of the road
};

} // namespace fernhill
