#pragma once

#include "content/town/TownPlan.h"

#include <map>

namespace fernhill::content {

// Tells where houses, trees and debris would hide somebody who stands behind them.
class TownSight {
public:
    explicit TownSight(const TownPlan& plan);

    bool IsHidden(Vec2 feet) const; // so that more than a sixth of the person is covered

private:
    struct Occluder {
        TownPlan::Picture picture;
        Box covered;
        const art::Recipe* recipe = nullptr;

        bool Covers(Vec2 point, cairo_surface_t* drawn) const;
    };

    void Add(const TownPlan& plan, const TownPlan::Picture& picture);
    cairo_surface_t* Drawn(const art::Recipe& recipe) const;

    std::vector<Occluder> m_occluders; // from west to east
    float m_widest = 0;
    mutable std::map<const art::Recipe*, art::Surface> m_drawn;
};

} // namespace fernhill::content
