#include "content/town/TownTraffic.h"

#include "content/stories/Scripts.h"
#include "content/town/TownNodes.h"
#include "engine/base/values/Text.h"
#include "game/city/routing/IsoGrid.h"

namespace fernhill::content {

using engine::Value;

namespace {

Vec2 PointOf(const Source& traffic, std::string_view key)
{
    const std::vector<float> numbers = traffic.Need(key).ToNumbers(2);
    return {numbers[0], numbers[1]};
}

Value PointsOf(const Line& line)
{
    Value points = Value::List();
    for (const Vec2 point : line)
        points.Add(Numbers({point.x, point.y}));
    return points;
}

// Straight lines between the given points, pulled onto the paths that are drawn.
Value RoadOf(const TownPlan& plan, const Source& written)
{
    constexpr float PieceLength = 40;
    const std::vector<float> numbers = written.ToNumbers(written.items.size());
    if (numbers.size() < 4 || numbers.size() % 2)
        written.Fail("a road is a list x, y, x, y and so on, with at least two points");

    Line road;
    for (size_t i = 0; i + 2 < numbers.size(); i += 2) {
        const Vec2 from{numbers[i], numbers[i + 1]}, to{numbers[i + 2], numbers[i + 3]};
        const float pieces = std::ceil((to - from).Length() / PieceLength);
        for (float piece = 0; piece <= pieces; ++piece) {
            const Vec2 point = NearestOn(plan.ways, Lerp(from, to, piece / pieces));
            if (road.empty() || (point - road.back()).Length() > 1)
                road.push_back(point);
        }
    }
    return PointsOf(road);
}

} // namespace

Value TrafficLightOf(const TownPlan& plan)
{
    constexpr float Reach = 1.3f; // of the crossing, in cells
    const Source& traffic = plan.source.Need("traffic");
    const Vec2 at = PointOf(traffic, "light"), crossing = IsoGrid::ToGrid(PointOf(traffic, "crossing"));
    Value light = MapNode("TrafficLight", at);
    AddComponent(light, "Animator", Fields({{"plan", "TrafficLight"}}));
    AddComponent(light, "MapTrafficLight",
                 Fields({{"lightTime", 6},
                         {"animators", Value::List({"."})},
                         {"crossing", Numbers({crossing.x - Reach, crossing.y - Reach, 2 * Reach, 2 * Reach})}}));
    Value& picture = AddChild(light, MapNode("Picture"));
    picture.Set("scale", 50);
    AddComponent(picture, "SpriteRenderer", Fields({{"sprite", "TrafficLight_Green"}, {"order", -int(at.y)}}));
    return light;
}

// Vans on the map's road, or boats or sledges that each have a way of their own.
Value PatrolScriptOf(const TownPlan& plan)
{
    const Source& traffic = plan.source.Need("traffic");
    const bool hasVans = traffic.Find("vans"), isAfloat = traffic.Find("boats");
    const std::string name = hasVans ? "Car" : isAfloat ? "Boat" : "Sledge";
    const Value road = hasVans ? RoadOf(plan, traffic.Need("road")) : Value();
    const Vec2 crossing = hasVans ? PointOf(traffic, "crossing") : Vec2();
    const auto ownWay = [&](const Source& way) {
        return isAfloat ? PointsOf(TownPlan::ReadLine(way)) : RoadOf(plan, way);
    };

    LinearScript script;
    script.Declare("stop", false);
    LinearScript::Actions drives;
    for (const Source& one : traffic.Need(hasVans ? "vans" : isAfloat ? "boats" : "sledges").Items()) {
        const std::string number = engine::ToText(drives.size() + 1);
        script.Declare("Car" + number, {});
        drives.push_back(Action(one, "PatrolDrive",
                                {{"name", name + number},
                                 {"index", drives.size()},
                                 {"storeResult", "$Car" + number},
                                 {"road", hasVans ? road : ownWay(one.Need("way"))},
                                 {"start", one.Need("start").ToInt()},
                                 {"speed", one.Need("speed").ToInt()},
                                 {"stop", "$stop"},
                                 {"crossing", Numbers({crossing.x, crossing.y})},
                                 {"isAfloat", isAfloat}}));
    }
    script.Then(std::move(drives));
    return script.ToTemplate("PatrolManager" + engine::ToText(plan.index));
}

} // namespace fernhill::content
