#include "content/town/TownWoods.h"

#include "art/Dice.h"
#include "content/town/TownLand.h"
#include "content/town/TownRelief.h"
#include "content/town/TownShore.h"

#include <algorithm>
#include <cmath>

namespace fernhill::content {

namespace {

// Neither its foot nor its crown covers a way or anything that was placed by hand.
bool HasRoom(const TownPlan& plan, const TownPlan::Picture& plant)
{
    const Box covered = Grown(plant.Covered(), -14, -10);
    const auto isCovered = [&](const TownPlan::Spot& spot) { return Overlap(spot.covered, covered); };
    const auto isInGarden = [&](const TownPlan::Building& building) {
        return std::ranges::any_of(building.garden,
                                   [&](const auto& thing) { return Overlap(thing.Covered(building.at), covered); });
    };
    return std::ranges::none_of(plan.buildings, isCovered) && std::ranges::none_of(plan.buildings, isInGarden) &&
           std::ranges::none_of(plan.debris, isCovered) &&
           std::ranges::none_of(plan.plants, [&](const auto& other) { return Overlap(other.Covered(), covered); }) &&
           IsMeadow(plan, plant.at, 34) && IsMeadow(plan, covered.Center(), 26) &&
           DistanceToShore(plan, covered.Center()) > covered.width / 2;
}

constexpr float TownReach = 330; // of each building

float DistanceToTown(const TownPlan& plan, Vec2 point)
{
    float distance = 1e9f;
    for (const TownPlan::Building& building : plan.buildings)
        distance = std::min(distance, (building.covered.Center() - point).Length());
    return distance;
}

// How deep in a wood a point lies: below 0 outside, 0 at its edge, 1 where it is darkest.
float DepthOfWood(const TownPlan& plan, Vec2 point)
{
    constexpr float Full = 0.34f, Ring = 1900;
    const auto wave = [](float a, float b) { return std::sin(a + 1.2f * std::sin(b)); };
    // Slow waves that bend one another make groves and glades; far from the town the glades close.
    const float groves = wave(point.x / 330 + 1, point.y / 470) * wave(point.y / 250 + 2, point.x / 520);
    const float away = DistanceToTown(plan, point) - TownReach;
    if (away < 0 || !IsMeadow(plan, point, 50))
        return -1;
    const float ring = std::min(away / Ring, 1.f);
    return std::min((groves * 0.62f + ring * 0.72f - 0.34f) / Full, std::min(away / 160, 1.f));
}

// The two kinds keep to themselves.
const std::string& TreeAt(const TownPlan& plan, Vec2 at, art::Dice& dice)
{
    const bool isFirst = std::sin(at.x / 610 + 2) + std::sin(at.y / 480) + dice.Between(-.5, .5) > 0;
    return plan.woods.trees[isFirst ? 0 : 1];
}

// One of the plants that have a share, or else a tree.
const std::string& PlantAt(const TownPlan& plan, const TownPlan::Shares& shares, Vec2 at, double kind, art::Dice& dice)
{
    for (const auto& [plant, share] : shares) {
        if (kind < share)
            return plant;
        kind -= share;
    }
    return TreeAt(plan, at, dice);
}

} // namespace

bool IsMeadow(const TownPlan& plan, Vec2 point, float clearance)
{
    constexpr float Bank = 20, HalfTrack = 50;
    const auto isWithin = [&](const Box& oval) {
        const Vec2 away = point - oval.Center();
        return std::hypot(away.x / (oval.width / 2 + clearance), away.y / (oval.height / 2 + clearance)) < 1;
    };
    const auto isOnField = [&](const TownPlan::Patch& field) {
        return Grown(field.box, clearance, clearance).Contains(point);
    };
    return std::ranges::none_of(plan.plazas, isWithin) &&
           std::ranges::none_of(plan.ponds, isWithin, &TownPlan::Patch::box) &&
           std::ranges::none_of(plan.fields, isOnField) && DistanceTo(plan.rails, point) > HalfTrack + clearance &&
           DistanceTo(plan.rivers, point) > TownPlan::RiverWidth / 2 + Bank + clearance &&
           DistanceTo(plan.ways, point) > TownPlan::PathWidth / 2 + clearance &&
           DistanceTo(plan.promenades, point) > TownPlan::PromenadeWidth / 2 + clearance &&
           !IsOnBeach(plan, point, clearance) && DistanceToShore(plan, point) > Bank + clearance &&
           !IsAtSea(plan, point) && !IsOnCliff(plan, point, clearance / 2) && point.y > plan.south + clearance &&
           point.y < plan.north - clearance;
}

bool IsDeepInWood(const TownPlan& plan, Vec2 point)
{
    return DepthOfWood(plan, point) > 0.3f && IsMeadow(plan, point, 110);
}

namespace {

std::vector<TownPlan::Picture> Grow(const TownPlan& plan)
{
    constexpr float BelowLand = 300; // a story shows who stands at the lower edge above the dialogue box

    art::Dice dice(plan.seed + 1);
    const Box land = LandOf(plan);
    std::vector<TownPlan::Picture> woods;
    const auto plant = [&](const std::string& name, Vec2 at, float scale, float depth) {
        TownPlan::Picture tree = plan.PictureAt(name, at, plan.source);
        tree.scale = scale;
        tree.shade = plan.woods.shade * std::clamp(depth, 0.f, 1.f);
        if (HasRoom(plan, tree))
            woods.push_back(tree);
    };
    const auto each = [&](Vec2 spacing, const auto& visit) {
        bool isOdd = false;
        for (float y = land.y - BelowLand; y < land.Top(); y += spacing.y, isOdd = !isOdd) {
            for (float x = land.x + (isOdd ? spacing.x / 2 : 0); x < land.Right(); x += spacing.x) {
                const Vec2 strewn = spacing * 0.28f;
                const Vec2 at{x + float(dice.Between(-strewn.x, strewn.x)),
                              y + float(dice.Between(-strewn.y, strewn.y))};
                visit(at, DepthOfWood(plan, at));
            }
        }
    };
    each({270, 156}, [&](Vec2 at, float depth) {
        if (IsDeepInWood(plan, at)) // many trees are one picture
            plant(TreeAt(plan, at, dice) + "_Wood", at, float(dice.Between(1.8, 2.1)) + 0.2f * std::min(depth, 1.f),
                  depth);
    });
    each({118, 104}, [&](Vec2 at, float depth) {
        const double chance = dice.Between(0, 1), kind = dice.Between(0, 1);
        const float size = float(dice.Between(-.12, .12));
        if (DistanceToTown(plan, at) < TownReach) {
            if (chance < .4)
                plant(plan.woods.trees[kind < .5 ? 1 : 0], at, 0.9f + size, 0);
        } else if (depth < 0) {
            if (chance < .05)
                plant(PlantAt(plan, plan.woods.meadow, at, kind, dice), at, 0.85f + size, 0);
        } else if (!IsDeepInWood(plan, at)) {
            plant(PlantAt(plan, plan.woods.edge, at, kind, dice), at, 0.95f + size, 0);
        }
    });
    return woods;
}

} // namespace

Woods WoodsOf(const TownPlan& plan)
{
    if (plan.opening.chapter == 0)
        return {.lasting = Grow(plan)};
    const TownPlan earlier = plan.BeforeOpening();
    Woods woods;
    for (const TownPlan::Picture& tree : Grow(earlier)) {
        const bool isManyTrees = tree.name.ends_with("_Wood");
        const bool stays = HasRoom(plan, tree) && (!isManyTrees || IsDeepInWood(plan, tree.at));
        (stays ? woods.lasting : woods.before).push_back(tree);
    }
    for (const TownPlan::Picture& tree : Grow(plan)) {
        if (!tree.name.ends_with("_Wood") && IsDeepInWood(earlier, tree.at))
            woods.after.push_back(tree);
    }
    return woods;
}

} // namespace fernhill::content
