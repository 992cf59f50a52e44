#include "content/town/TownShore.h"

#include <algorithm>
#include <ranges>

namespace fernhill::content {

using engine::Value;

namespace {

using Coasts = std::vector<Line>;

// At even distances, and without corners.
Line Rounded(const Line& line)
{
    constexpr float Spacing = 36;
    constexpr int Passes = 12;
    Line even{line.front()};
    for (const Vec2 point : line) {
        while ((point - even.back()).Length() >= Spacing) {
            const Vec2 way = point - even.back();
            even.push_back(even.back() + way * (Spacing / way.Length()));
        }
    }
    const bool isClosed = (line.front() - line.back()).Length() < Spacing;
    if (isClosed)
        even.push_back(even.front());
    for (int pass = 0; pass < Passes; ++pass) {
        for (size_t i = 1; i + 1 < even.size(); ++i)
            even[i] = Lerp(even[i], Lerp(even[i - 1], even[i + 1], 0.5f), 0.5f);
        if (isClosed)
            even.front() = even.back() = Lerp(even[1], even[even.size() - 2], 0.5f);
    }
    return even;
}

// The line that lies so far out at sea, which is to the right of the coast. Where a bay is too narrow for it, it has
// fewer points.
Line Offshore(const Line& coast, float distance)
{
    Line line = Beside(coast, -distance);
    std::erase_if(line, [&](Vec2 point) { return DistanceTo({&coast, 1}, point) < distance * 0.97f; });
    return distance > 50 ? Rounded(line) : line;
}

// What lies between a coast and a line off it; for an island all that the line surrounds.
Line Shallows(const Line& coast, const Line& edge, bool isIsland)
{
    if (isIsland)
        return edge;
    Line outline = coast;
    std::ranges::copy(edge | std::views::reverse, std::back_inserter(outline));
    return outline;
}

// The stretches of a coast where waves run up: not where a river flows in.
Coasts WithSurf(const TownPlan& plan, const Line& coast)
{
    constexpr float Mouth = TownPlan::RiverWidth / 2 + 14;
    Coasts stretches(1);
    for (const Vec2 point : coast) {
        if (DistanceTo(plan.rivers, point) > Mouth)
            stretches.back().push_back(point);
        else if (!stretches.back().empty())
            stretches.emplace_back();
    }
    std::erase_if(stretches, [](const Line& line) { return line.size() < 2; });
    return stretches;
}

// Small crests all over the open sea.
void AddCrests(GroundLayers& ground, const TownPlan& plan)
{
    constexpr float AreaEach = 42000, FromShore = 150;
    const Box around = Grown(plan.bounds, 900, 200);
    std::vector<Box> crests;
    for (int i = int(around.width * around.height / AreaEach); i > 0; --i) {
        const Vec2 at{ground.Between(around.x, around.Right()), ground.Between(around.y, around.Top())};
        if (IsAtSea(plan, at) && DistanceToShore(plan, at) > FromShore)
            crests.push_back(Stamp(at, 46, 13));
    }
    ground.AddStamps("Ground_Ripple", "#FFFFFF4C", crests);
}

} // namespace

bool IsAtSea(const TownPlan& plan, Vec2 point)
{
    const auto holds = [point](const Line& outline) { return IsInside(outline, point); };
    return !plan.sea.empty() && holds(plan.sea) && std::ranges::none_of(plan.islands, holds);
}

bool IsOnBeach(const TownPlan& plan, Vec2 point, float clearance)
{
    return std::ranges::any_of(plan.beaches, [&](const TownPlan::Beach& beach) {
        return DistanceTo({&beach.line, 1}, point) < beach.width / 2 + clearance;
    });
}

float DistanceToShore(const TownPlan& plan, Vec2 point)
{
    return std::min(DistanceTo({&plan.shore, plan.shore.empty() ? 0u : 1u}, point), DistanceTo(plan.islands, point));
}

// Sand that is paler in its middle, with pebbles and shells, and long grass where the meadow begins.
void AddBeaches(GroundLayers& ground, const TownPlan& plan)
{
    for (const auto& [more, color] :
         {std::pair(70.f, "#C3D486"), {40.f, "#D9D596"}, {10.f, "#E9D49C"}, {0.f, "#F3E1B2"}, {-90.f, "#F9EBC6"}}) {
        for (const TownPlan::Beach& beach : plan.beaches) {
            const Value way = ground.AddLines({&beach.line, 1});
            ground.AddBand("Ground_LargeDisc", way, {std::max(beach.width + more, 20.f), 0, color});
        }
    }
    for (const TownPlan::Beach& beach : plan.beaches) {
        const std::span<const Line> line{&beach.line, 1};
        const float half = beach.width / 2;
        ground.AddStamps("Ground_Ripple", "#DFC58C70", ground.Along(line, 34, half - 30, {64, 15}));
        ground.AddStamps("Ground_Pebbles", "#FFFFFF", ground.Along(line, 90, half - 20, {70, 35}));
        ground.AddStamps("Ground_Shells", "#FFFFFF", ground.Along(line, 210, half - 40, {58, 32}));
        ground.AddStamps("Ground_Reeds", "#A9BE6A", ground.Along(line, 120, half + 24, {52, 36}));
    }
}

// Layers of water, clearer towards the coast, and the surf on wet sand.
void AddSea(GroundLayers& ground, const TownPlan& plan)
{
    if (plan.sea.empty())
        return;
    struct Depth {
        float reach;
        const char* color;
    };
    constexpr const char* Deep = "#3E9FC4";
    constexpr Depth Depths[] = {{420, "#4BADCD"}, {270, "#5FBFD6"}, {150, "#7BD0DC"}, {72, "#9CE0DF"}, {26, "#C4EFE2"}};

    Coasts coasts = plan.islands;
    coasts.insert(coasts.begin(), plan.shore);
    ground.AddArea(Deep, plan.sea);
    for (const auto& [reach, color] : Depths) {
        for (const Line& coast : coasts) {
            const Line edge = Offshore(coast, reach);
            ground.AddArea(color, Shallows(coast, edge, &coast != &coasts.front()));
            const Value soft = ground.AddLines({&edge, 1});
            ground.AddBand("Ground_SmallDisc", soft, {44, 0, std::string(color) + "70"});
            ground.AddBand("Ground_SmallDisc", soft, {16, 0, color});
        }
    }
    for (const Line& island : plan.islands)
        ground.AddArea(plan.Tint(TownPlan::Ground::Grass, "#ABD77E"), island);

    Coasts surf;
    for (const Line& coast : coasts)
        std::ranges::move(WithSurf(plan, coast), std::back_inserter(surf));
    const auto addBand = [&](float landwards, float width, const char* color) {
        Coasts lines;
        for (const Line& coast : surf)
            lines.push_back(Beside(coast, landwards));
        ground.AddBand("Ground_Disc", ground.AddLines(lines), {width, 0, color});
    };
    addBand(26, 66, "#F0DFAE");
    addBand(18, 56, "#EED9A6");
    addBand(8, 30, "#DCC492");
    ground.AddStamps("Ground_Pebbles", "#FFFFFF", ground.Along(surf, 54, 16, {64, 32}));
    addBand(-6, 16, "#D9F6EC");
    addBand(-3, 9, "#FFFFFF");
    for (const auto& [distance, color] : {std::pair(52.f, "#FFFFFFB0"), {104.f, "#FFFFFF70"}}) {
        Coasts crests;
        for (const Line& coast : surf)
            crests.push_back(Offshore(coast, distance));
        ground.AddStamps("Ground_Ripple", color, ground.Along(crests, 96, 14, {84, 20}));
    }
    AddCrests(ground, plan);
}

// A wall above the water, with slabs on it. Each of its layers lies below the next one of all stretches, so that none
// ends in the middle.
void AddPromenades(GroundLayers& ground, const std::map<int, std::vector<Line>>& stretches, bool isMended)
{
    constexpr float Width = TownPlan::PromenadeWidth;
    std::map<int, Value> ways;
    for (const auto& [building, lines] : stretches)
        ways[building] = ground.AddLines(lines);
    const auto add = [&](float width, float drop, const char* old, const char* mended, float gap = 0) {
        for (const auto& [building, indices] : ways) {
            ground.state = {isMended ? building : 0, 0};
            ground.AddBand("Ground_Disc", indices, {width, drop, isMended ? mended : old, gap});
        }
    };
    if (!isMended) // its wet foot stays: that of a mended stretch would show before the old wall beside it
        add(Width + 8, 34, "#5F8C99", nullptr);
    add(Width + 8, 26, "#8F8675", "#A89A84");
    add(Width + 8, 14, "#A0967F", "#C4B69C");
    add(Width + 8, 0, "#B9AE98", "#FFF8EA");
    add(Width - 8, 1, "#A59A84", "#D8CBB2");
    add(Width - 10, 1, "#C6BAA0", "#EDE3CF", isMended ? 2.4f : 1.6f);
    const GroundLayers::Band joint{2.4f, 0, isMended ? "#D8CBB2" : "#A59A84"};
    for (const auto& [building, lines] : stretches) {
        ground.state = {isMended ? building : 0, 0};
        std::vector<Line> joints;
        for (const float aside : {-34.f, 0.f, 34.f})
            std::ranges::transform(lines, std::back_inserter(joints),
                                   [aside](const Line& line) { return Beside(line, aside); });
        ground.AddBand("Ground_SmallDisc", ground.AddLines(joints), joint);
        if (isMended)
            continue;
        std::vector<Box> sand = ground.Along(lines, 120, 40, {170, 60}); // by the wind, but not over the water
        std::erase_if(sand, [&](const Box& patch) {
            return std::max(DistanceTo(lines, {patch.x, patch.y}), DistanceTo(lines, {patch.Right(), patch.y})) >
                   0.7f * Width;
        });
        ground.AddStamps("Ground_Patch", "#EFDDB0D0", sand);
        ground.AddStamps("Ground_Tuft", "#8FA055", ground.Along(lines, 90, 52, {28, 21}));
    }
    ground.state = {};
}

std::vector<Box> PlanksOf(const Box& pier)
{
    constexpr float Pitch = 18;
    const bool isUpright = pier.height > pier.width;
    const float length = std::max(pier.width, pier.height);
    const int count = int(std::round(length / Pitch));
    std::vector<Box> planks;
    for (int i = 0; i < count; ++i) {
        const float from = length * float(i) / float(count), wide = length / float(count);
        planks.push_back(isUpright ? Box{pier.x, pier.Top() - from - wide, pier.width, wide}
                                   : Box{pier.x + from, pier.y, wide, pier.height});
    }
    return planks;
}

// Some are darker than others; old ones lie crookedly, and a few are missing.
void AddPlanks(GroundLayers& ground, std::span<const Box> planks, bool isMended)
{
    constexpr float Gap = 1.4f, Thickness = 9;
    constexpr const char* Mended[] = {"#E2B57C", "#D9A76B", "#EBC491"};
    constexpr const char* Old[] = {"#B3A086", "#A39077", "#BDAE97"};
    std::vector<Box> fronts, kinds[3];
    for (const Box& plank : planks) {
        fronts.push_back({plank.x, plank.y - Thickness, plank.width, plank.height});
        if (!isMended && ground.Between(0, 1) < .12f)
            continue;
        const float crooked = isMended ? 0 : ground.Between(-4, 4);
        const Vec2 aside = plank.width > plank.height ? Vec2{crooked, 0} : Vec2{0, crooked};
        const Box one = Grown(plank, -Gap, -Gap);
        kinds[int(ground.Between(0, 2.99f))].push_back({one.x + aside.x, one.y + aside.y, one.width, one.height});
    }
    ground.AddBoxes(isMended ? "#8A5B3A" : "#6F5F50", fronts);
    for (int i = 0; i < 3; ++i)
        ground.AddBoxes(isMended ? Mended[i] : Old[i], kinds[i]);
}

void AddFootprints(GroundLayers& ground, std::span<const Line> trails, const std::string& colour)
{
    for (const float side : {-7.f, 7.f}) {
        std::vector<Line> steps;
        for (const Line& trail : trails)
            steps.push_back(Beside(trail, side));
        ground.AddStamps("Ground_SmallDisc", colour, ground.Along(steps, 30, 3, {9, 13}));
    }
}

} // namespace fernhill::content
