#pragma once

#include "content/town/TownPlan.h"

#include <map>

namespace fernhill::content {

// Tells where houses, trees and debris would hide somebody who stands behind them.
class TownSight {
public:
    explicit TownSight(const TownPlan& plan);

    // How much of the person is covered, from 0 to 1. A lamp post close by counts too, also behind them: it would grow
    // out of their head.
    float HiddenOf(Vec2 feet) const;

private:
    struct Occluder {
        TownPlan::Picture picture;
        Box covered;
        float foot = 0; // what stands below it on the map is drawn before it
        const art::Recipe* recipe = nullptr;

        bool Covers(Vec2 point, cairo_surface_t* drawn) const;
    };

    void Add(const TownPlan& plan, const TownPlan::Picture& picture, float foot = 0);
    cairo_surface_t* Drawn(const art::Recipe& recipe) const;

    std::vector<Occluder> m_occluders; // from west to east
    std::vector<Box> m_posts;          // the ground close to them
    float m_widest = 0;
    mutable std::map<const art::Recipe*, art::Surface> m_drawn;
};

} // namespace fernhill::content
