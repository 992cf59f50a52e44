#include "content/town/TownLand.h"

#include "art/Dice.h"
#include "content/town/TownNodes.h"

#include <numbers>

namespace fernhill::content {

using engine::Value;

namespace {

float Distance(std::span<const Line> lines, Vec2 point)
{
    return (NearestOn(lines, point) - point).Length();
}

// Grass, at least `clearance` from the edge of every path, plaza, river and track.
bool IsMeadow(const TownPlan& plan, Vec2 point, float clearance)
{
    constexpr float Bank = 20, HalfTrack = 50;
    const auto isOnPlaza = [&](const Box& plaza) {
        const Vec2 away = point - plaza.Center();
        return std::hypot(away.x / (plaza.width / 2 + clearance), away.y / (plaza.height / 2 + clearance)) < 1;
    };
    return std::ranges::none_of(plan.plazas, isOnPlaza) && Distance(plan.rails, point) > HalfTrack + clearance &&
           Distance(plan.rivers, point) > TownPlan::RiverWidth / 2 + Bank + clearance &&
           Distance(plan.paths, point) > TownPlan::PathWidth / 2 + clearance;
}

Box Stamp(Vec2 centre, float width, float height)
{
    return Grown({centre.x, centre.y}, width / 2, height / 2);
}

class Terrain {
public:
    explicit Terrain(const TownPlan& plan) : m_plan(plan), m_land(LandOf(plan)), m_dice(plan.seed) {}

    Value Make()
    {
        AddPatches();
        AddRivers();
        AddRails();
        AddPaths();
        AddPaving();
        AddPlants();
        return Fields({{"lines", m_lines}, {"layers", m_layers}});
    }

private:
    struct Band {
        float width, drop;
        const char* color;
    };

    float Between(float low, float high) { return float(m_dice.Between(low, high)); }
    Vec2 Anywhere() { return {Between(m_land.x, m_land.Right()), Between(m_land.y, m_land.Top())}; }
    int OnePer(float area) const { return int(m_land.width * m_land.height / area); }

    void AddStamps(const char* sprite, const char* color, const std::vector<Box>& boxes)
    {
        Value& stamps = m_layers.Add(Fields({{"sprite", sprite}, {"color", color}})).Set("stamps", Value::List());
        for (const Box& box : boxes)
            stamps.Add(Numbers({box.x, box.y, box.width, box.height}));
    }

    Value AddLines(std::span<const Line> lines)
    {
        Value indices = Value::List();
        for (const Line& line : lines) {
            indices.Add(m_lines.Size());
            Value& points = m_lines.Add(Value::List());
            for (const Vec2 point : line)
                points.Add(Numbers({point.x, point.y}));
        }
        return indices;
    }

    void AddBand(const char* sprite, const Value& ways, const Band& band)
    {
        m_layers.Add(Fields(
            {{"sprite", sprite}, {"color", band.color}, {"ways", ways}, {"width", band.width}, {"drop", band.drop}}));
    }

    // Stamps at about every `spacing` units of the lines, strewn to the sides.
    std::vector<Box> Along(std::span<const Line> lines, float spacing, float strewn, Vec2 size)
    {
        std::vector<Box> stamps;
        for (const Line& line : lines) {
            float ahead = strewn > 0 ? Between(0, spacing) : 0;
            for (size_t i = 0; i + 1 < line.size(); ++i) {
                const float length = (line[i + 1] - line[i]).Length();
                for (; ahead < length; ahead += spacing) {
                    const Vec2 aside{Between(-strewn, strewn), Between(-strewn, strewn)};
                    stamps.push_back(Stamp(Lerp(line[i], line[i + 1], ahead / length) + aside, size.x, size.y));
                }
                ahead -= length;
            }
        }
        return stamps;
    }

    void AddPatches()
    {
        for (const char* color : {"#E4F2A470", "#6FB2575C"}) {
            std::vector<Box> patches;
            for (int i = OnePer(150000); i > 0; --i) {
                const float width = Between(220, 560);
                patches.push_back(Stamp(Anywhere(), width, width * 0.55f));
            }
            AddStamps("Ground_Patch", color, patches);
        }
    }

    void AddRivers()
    {
        const Value ways = AddLines(m_plan.rivers);
        for (const Band& band : {Band{216, 4, "#7FB45B"},
                                 {198, 0, "#F1DDA6"},
                                 {174, -3, "#4FA9C0"},
                                 {166, 4, "#74C6D6"},
                                 {104, 8, "#8DD5E0"}})
            AddBand("Ground_Disc", ways, band);
        AddStamps("Ground_Ripple", "#FFFFFFC0", Along(m_plan.rivers, 150, 42, {44, 14}));
    }

    void AddRails()
    {
        const Value ways = AddLines(m_plan.rails);
        AddBand("Ground_SmallDisc", ways, {100, 4, "#86B95F"});
        AddBand("Ground_SmallDisc", ways, {90, 0, "#CFC4B2"});
        AddStamps("White", "#9B6542", Along(m_plan.rails, 36, 0, {15, 68}));
        for (const Band& rail : {Band{9, -17, "#6B6660"}, {4, -19, "#DDD9D2"}, {9, 19, "#6B6660"}, {4, 17, "#DDD9D2"}})
            AddBand("Ground_SmallDisc", ways, rail);
    }

    void AddPaths()
    {
        const Value ways = AddLines(m_plan.paths);
        for (const Band& band : {Band{84, 5, "#86B95F"}, {76, 2, "#CFA869"}, {68, -1, "#F0DAA8"}}) {
            AddBand("Ground_SmallDisc", ways, band);
            const float rim = (band.width - TownPlan::PathWidth) / 2;
            std::vector<Box> plazas;
            for (const Box& plaza : m_plan.plazas)
                plazas.push_back(Grown({plaza.x, plaza.y - band.drop, plaza.width, plaza.height}, rim, rim));
            AddStamps("Ground_LargeDisc", band.color, plazas);
        }
        AddStamps("Ground_SmallDisc", "#DDBD82CC", Along(m_plan.paths, 110, 16, {14, 8}));
        AddStamps("Ground_SmallDisc", "#FBEBC6CC", Along(m_plan.paths, 150, 16, {16, 9}));
    }

    // Two rings of stones on each plaza, light and dark in turn.
    void AddPaving()
    {
        std::vector<Box> stones[2];
        for (const Box& plaza : m_plan.plazas) {
            for (const auto& [share, count] : {std::pair(0.87f, 28), {0.62f, 18}}) {
                for (int i = 0; i < count; ++i) {
                    const float angle = 2 * std::numbers::pi_v<float> * float(i) / float(count);
                    const Vec2 out = Vec2{std::cos(angle), std::sin(angle)} * plaza.Size() * (share / 2);
                    stones[i % 2].push_back(Stamp(plaza.Center() + out, 30, 16));
                }
            }
        }
        AddStamps("Ground_SmallDisc", "#E3C58C", stones[0]);
        AddStamps("Ground_SmallDisc", "#FBEBC6", stones[1]);
    }

    void AddPlants()
    {
        const auto strew = [this](const char* sprite, const char* color, float areaEach, Vec2 size) {
            std::vector<Box> plants;
            for (int i = OnePer(areaEach); i > 0; --i) {
                const Vec2 place = Anywhere();
                const auto hides = [place](const TownPlan::Building& one) { return one.covered.Contains(place); };
                if (IsMeadow(m_plan, place, 30) && std::ranges::none_of(m_plan.buildings, hides))
                    plants.push_back(Stamp(place, size.x, size.y));
            }
            AddStamps(sprite, color, plants);
        };
        strew("Ground_Tuft", "#6DAF51C0", 19000, {26, 20});
        for (const char* color : {"#FFFFFF", "#FFD9E4", "#FFF0A0"})
            strew("Ground_Blossoms", color, 130000, {44, 28});
    }

    const TownPlan& m_plan;
    const Box m_land;
    art::Dice m_dice;
    Value m_lines = Value::List(), m_layers = Value::List();
};

// Neither its foot nor its crown covers a way or anything that was placed by hand.
bool HasRoom(const TownPlan& plan, const TownPlan::Picture& plant)
{
    const Box covered = Grown(plant.Covered(), -14, -10);
    const auto isCovered = [&](const TownPlan::Spot& spot) { return Overlap(spot.covered, covered); };
    return std::ranges::none_of(plan.buildings, isCovered) && std::ranges::none_of(plan.debris, isCovered) &&
           std::ranges::none_of(plan.plants, [&](const auto& other) { return Overlap(other.Covered(), covered); }) &&
           IsMeadow(plan, plant.at, 34) && IsMeadow(plan, covered.Center(), 26);
}

bool IsInTown(const TownPlan& plan, Vec2 point)
{
    constexpr float Reach = 330;
    return std::ranges::any_of(plan.buildings,
                               [&](const auto& one) { return (one.covered.Center() - point).Length() < Reach; });
}

} // namespace

Box LandOf(const TownPlan& plan)
{
    constexpr float HalfWidth = 3150; // what a maximised window shows at the farthest zoom
    return Grown(plan.bounds, HalfWidth - plan.bounds.width / 2, 300);
}

Value TerrainOf(const TownPlan& plan)
{
    return Terrain(plan).Make();
}

std::vector<TownPlan::Picture> WoodsOf(const TownPlan& plan)
{
    constexpr float Spacing = 135, Strewn = 44;
    static constexpr const char* Wild[] = {"Tree_Fir", "Tree_Fir", "Tree_Fir", "Tree_Fir",    "Tree_Oak",
                                           "Tree_Oak", "Tree_Oak", "Tree_Oak", "Tree_Autumn", "Bush_White"};
    static constexpr const char* Tame[] = {"Tree_Oak",     "Tree_Oak",    "Tree_Oak",   "Tree_Fir",  "Tree_Fir",
                                           "Tree_Blossom", "Tree_Autumn", "Bush_White", "Bush_Pink", "Bush_Yellow"};

    art::Dice dice(plan.seed + 1);
    const Box land = LandOf(plan);
    std::vector<TownPlan::Picture> woods;
    for (float y = land.y; y < land.Top(); y += Spacing) {
        for (float x = land.x; x < land.Right(); x += Spacing) {
            const Vec2 at{x + float(dice.Between(-Strewn, Strewn)), y + float(dice.Between(-Strewn, Strewn))};
            const bool isInTown = IsInTown(plan, at);
            const double glades = std::sin(at.x / 310 + 1) * std::sin(at.y / 270); // slow waves make groves and glades
            if (dice.Between(0, 1) > (isInTown ? .5 : .62 + .4 * glades))
                continue;
            auto plant = plan.PictureAt((isInTown ? Tame : Wild)[int(dice.Between(0, 10))], at, plan.source);
            plant.scale = float(isInTown ? dice.Between(.8, 1.05) : dice.Between(.95, 1.3));
            if (HasRoom(plan, plant))
                woods.push_back(plant);
        }
    }
    return woods;
}

} // namespace fernhill::content
