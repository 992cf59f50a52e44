#include "content/town/TownSight.h"

#include "art/Kinds.h"
#include "content/town/TownWoods.h"

#include <algorithm>
#include <array>

namespace fernhill::content {

TownSight::TownSight(const TownPlan& plan)
{
    const Woods woods = WoodsOf(plan);
    for (const auto* plants : {&woods.lasting, &woods.after}) {
        for (const TownPlan::Picture& plant : *plants)
            Add(plan, plant);
    }
    for (const TownPlan::Picture& plant : plan.plants)
        Add(plan, plant);
    for (const TownPlan::Building& building : plan.buildings) {
        for (TownPlan::Picture thing : building.garden) {
            thing.at += building.at;
            Add(plan, thing);
            if (thing.box.height > thing.box.width && !thing.name.starts_with("Tree_"))
                m_posts.push_back(Grown({thing.at.x, thing.at.y}, 36, 50));
        }
        if (IsSet(building.row, "flat"))
            continue;
        if (!building.lot.empty()) {
            const TownPlan::Picture front = plan.PictureAt(building.lot + "_Front", building.at, building.row);
            Add(plan, front, front.box.y);
        }
        Add(plan, plan.PictureAt("House_" + building.picture + "_Ruin", building.at, building.row));
        for (int look = 1; look <= TownPlan::Variants; ++look)
            Add(plan,
                plan.PictureAt("House_" + building.picture + "_" + std::to_string(look), building.at, building.row));
    }
    for (const TownPlan::Debris& heap : plan.debris) {
        for (TownPlan::Picture piece : heap.pieces) {
            piece.at += heap.at;
            Add(plan, piece);
        }
    }
    std::ranges::sort(m_occluders, {}, [](const Occluder& occluder) { return occluder.covered.x; });
}

void TownSight::Add(const TownPlan& plan, const TownPlan::Picture& picture, float foot)
{
    m_occluders.push_back({picture, picture.Covered(), picture.at.y + foot, &plan.RecipeOf(picture.name)});
    m_widest = std::max(m_widest, m_occluders.back().covered.width);
}

float TownSight::HiddenOf(Vec2 feet) const
{
    constexpr float HalfWidth = 26, Height = 100, Lead = 10; // people are drawn before what stands beside them
    constexpr int Columns = 4, Rows = 8;
    const Box body{feet.x - HalfWidth, feet.y, 2 * HalfWidth, Height};
    const auto left = [](const Occluder& occluder) { return occluder.covered.x; };
    int covered = 0;
    std::array<bool, Columns * Rows> isCovered{};
    for (auto occluder = std::ranges::lower_bound(m_occluders, body.x - m_widest, {}, left);
         occluder != m_occluders.end() && left(*occluder) < body.Right(); ++occluder) {
        if (occluder->foot >= feet.y - Lead || !Overlap(occluder->covered, body))
            continue;
        cairo_surface_t* const drawn = Drawn(*occluder->recipe);
        for (int i = 0; i < Columns * Rows; ++i) {
            const Vec2 point{body.x + (float(i % Columns) + 0.5f) * body.width / Columns,
                             body.y + (float(i / Columns) + 0.5f) * body.height / Rows};
            if (!isCovered[size_t(i)] && occluder->Covers(point, drawn)) {
                isCovered[size_t(i)] = true;
                ++covered;
            }
        }
    }
    const bool isAtPost = std::ranges::any_of(m_posts, [feet](const Box& post) { return post.Contains(feet); });
    const bool isFootHidden = isCovered[1] || isCovered[2]; // as if they stood in a flower bed
    return std::max(float(covered) / (Columns * Rows), isAtPost || isFootHidden ? 0.2f : 0);
}

cairo_surface_t* TownSight::Drawn(const art::Recipe& recipe) const
{
    art::Surface& drawn = m_drawn[&recipe];
    if (!drawn) {
        drawn = recipe.draw();
        cairo_surface_flush(drawn.get());
    }
    return drawn.get();
}

bool TownSight::Occluder::Covers(Vec2 point, cairo_surface_t* drawn) const
{
    constexpr int Alpha = 3, Solid = 128;
    const Vec2 away = (point - picture.at) * (float(art::MapScale) / picture.scale);
    const int x = int(recipe->pivotX + away.x), y = int(recipe->pivotY - away.y);
    if (x < 0 || y < 0 || x >= recipe->width || y >= recipe->height)
        return false;
    return cairo_image_surface_get_data(drawn)[y * cairo_image_surface_get_stride(drawn) + 4 * x + Alpha] >= Solid;
}

} // namespace fernhill::content
