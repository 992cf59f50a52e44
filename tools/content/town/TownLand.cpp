#include "content/town/TownLand.h"

#include "content/town/TownRelief.h"
#include "content/town/TownShore.h"
#include "content/town/TownWoods.h"

#include <numbers>

namespace fernhill::content {

using engine::Value;

namespace {

class Terrain : GroundLayers {
public:
    explicit Terrain(const TownPlan& plan)
        : GroundLayers(plan.seed), m_plan(plan), m_earlier(plan.BeforeOpening()), m_land(LandOf(plan))
    {
    }

    Value Make()
    {
        AddPatches();
        AddDryMeadow();
        AddForestFloor();
        AddOwnPatches();
        AddSnow(*this, m_plan, m_land);
        AddFields();
        AddBeaches(*this, m_plan);
        AddRivers();
        AddSea(*this, m_plan);
        AddRocks(*this, m_plan);
        AddPonds();
        AddCliffs(*this, m_plan);
        AddRails();
        AddPlants();
        AddOldPaths();
        AddMendedPaths();
        AddRailLines();
        AddSteps(*this, m_plan);
        AddWaterside();
        AddHorizons(*this, m_plan, m_land);
        return ToTerrain();
    }

private:
    std::string Grass(const char* color) const { return m_plan.Tint(TownPlan::Ground::Grass, color); }
    std::string Path(const char* color) const { return m_plan.Tint(TownPlan::Ground::Path, color); }
    std::string Water(const char* color) const { return m_plan.Tint(TownPlan::Ground::Water, color); }

    Vec2 Anywhere() { return {Between(m_land.x, m_land.Right()), Between(m_land.y, m_land.Top())}; }
    int OnePer(float area) const { return int(m_land.width * m_land.height / area); }

    void AddPatches()
    {
        for (const std::string& color : {Grass("#E4F2A470"), Grass("#6FB2575C")}) {
            std::vector<Box> patches;
            for (int i = OnePer(150000); i > 0; --i) {
                const float width = Between(220, 560);
                patches.push_back(Stamp(Anywhere(), width, width * 0.55f));
            }
            AddStamps("Ground_Patch", color, patches);
        }
    }

    // Shade below the trees, so that a wood has one dark body with a soft edge.
    void AddForestFloor()
    {
        constexpr Vec2 Step{300, 230};
        std::vector<Box> shade, earlier;
        for (float y = m_land.y; y < m_land.Top(); y += Step.y) {
            for (float x = m_land.x; x < m_land.Right(); x += Step.x) {
                if (IsDeepInWood(m_earlier, {x, y}))
                    (IsDeepInWood(m_plan, {x, y}) ? shade : earlier).push_back(Stamp({x, y}, 470, 360));
            }
        }
        AddStamps("Ground_Patch", Grass("#4E9345D8"), shade);
        if (!earlier.empty()) {
            state = {.until = m_plan.opening.chapter};
            AddStamps("Ground_Patch", Grass("#4E9345D8"), earlier);
            state = {};
        }
    }

    void AddOwnPatches()
    {
        for (const auto& [name, boxes] : ByName(m_plan.patches))
            AddStamps("Ground_" + name, "#FFFFFF", boxes);
    }

    static std::map<std::string, std::vector<Box>> ByName(std::span<const TownPlan::Patch> patches)
    {
        std::map<std::string, std::vector<Box>> boxes;
        for (const TownPlan::Patch& patch : patches)
            boxes[patch.name].push_back(patch.box);
        return boxes;
    }

    State RuinOf(const TownPlan::Building& building) const
    {
        return {.ruined = building.id, .from = m_plan.IsNew(building) ? m_plan.opening.chapter : 0};
    }

    // Around each ruin the meadow is dull and dry; it turns fresh with the house.
    void AddDryMeadow()
    {
        if (m_plan.snow > 0)
            return; // there it is under snow
        for (const TownPlan::Building& building : m_plan.buildings) {
            const Vec2 size = building.isHouse ? Vec2{820, 620} : Vec2{660, 500};
            state = RuinOf(building);
            AddStamps("Ground_Patch", Grass("#DCCD85C8"), {Stamp(building.at, size.x, size.y)});
        }
        state = {};
    }

    void AddRivers()
    {
        const Value ways = AddLines(m_plan.rivers);
        for (const Band& band : {Band{216, 4, Grass("#7FB45B")},
                                 {198, 0, Path("#F1DDA6")},
                                 {174, -3, Water("#4FA9C0")},
                                 {166, 4, Water("#74C6D6")},
                                 {104, 8, Water("#8DD5E0")}})
            AddBand("Ground_Disc", ways, band);
        AddStamps("Ground_Ripple", "#FFFFFFC0", Along(m_plan.rivers, 150, 42, {44, 14}));
    }

    // Their pictures bring a verge of grass along.
    void AddFields()
    {
        std::vector<Box> lights, shades;
        for (const TownPlan::Patch& field : m_plan.fields) {
            const Vec2 size = field.box.Size() * 0.7f, aside{size.x * 0.24f, size.y * -0.24f};
            lights.push_back(Stamp(field.box.Center() - aside, size.x, size.y));
            shades.push_back(Stamp(field.box.Center() + aside, size.x, size.y));
        }
        for (auto& [name, boxes] : ByName(m_plan.fields)) {
            for (Box& box : boxes)
                box = Grown(box, 12, 12);
            AddStamps("Ground_" + name, "#FFFFFF", boxes);
        }
        AddStamps("Ground_Patch", "#FFF6D060", lights);
        AddStamps("Ground_Patch", "#6A4A2E34", shades);
    }

    void AddPonds()
    {
        constexpr Vec2 PictureToWater{1.25f, 1.46f};
        for (auto& [name, boxes] : ByName(m_plan.ponds)) {
            for (Box& box : boxes)
                box = Stamp(box.Center(), box.width * PictureToWater.x, box.height * PictureToWater.y);
            AddStamps("Ground_" + name, "#FFFFFF", boxes);
        }
    }

    void AddRails()
    {
        const Value ways = AddLines(m_plan.rails);
        AddBand("Ground_SmallDisc", ways, {100, 4, Grass("#86B95F")});
        AddBand("Ground_SmallDisc", ways, {90, 0, Path("#CFC4B2")});
        AddStamps("White", "#9B6542", Along(m_plan.rails, 36, 0, {15, 68}));
    }

    // They also cross the paths.
    void AddRailLines()
    {
        const Value ways = AddLines(m_plan.rails);
        for (const Band& rail : {Band{9, -17, "#6B6660"}, {4, -19, "#DDD9D2"}, {9, 19, "#6B6660"}, {4, 17, "#DDD9D2"}})
            AddBand("Ground_SmallDisc", ways, rail);
    }

    // In snow people have trodden them.
    void AddTracks()
    {
        const Value ways = AddLines(m_plan.paths);
        for (const Band& band : {Band{64, 0, "#CFDEEA"}, {58, -2, "#E3ECF3"}}) {
            AddBand("Ground_SmallDisc", ways, band);
            AddPlazas(band, m_plan.plazas);
        }
        AddFootprints(*this, m_plan.paths, "#BCD0E0");
    }

    // As the player finds them: trodden earth with ruts and weeds. Those of new ground come with it.
    void AddOldPaths()
    {
        if (m_plan.snow > 0)
            return AddTracks();
        struct Part {
            std::span<const Line> lines;
            State seen;
            Value ways;
        };
        const std::span<const Line> all = m_plan.paths, lasting = all.first(m_earlier.paths.size()),
                                    later = all.subspan(lasting.size());
        std::vector<Part> parts{{lasting, {}, AddLines(lasting)}};
        if (!later.empty())
            parts.push_back({later, {.from = m_plan.opening.chapter}, AddLines(later)});
        const auto each = [&](const auto& add) {
            for (const Part& part : parts) {
                state = part.seen;
                add(part);
            }
            state = {};
        };
        for (const Band& band : {Band{80, 4, Grass("#9DA05C")}, {70, 1, Path("#AC9163")}, {62, 0, Path("#D3BC8C")}}) {
            each([&](const Part& part) { AddBand("Ground_SmallDisc", part.ways, band); });
            AddPlazas(band, m_plan.plazas);
        }
        each([&](const Part& part) {
            for (const float aside : {-14.f, 13.f}) {
                std::vector<Line> ruts;
                for (const Line& path : part.lines)
                    ruts.push_back(Beside(path, aside));
                AddBand("Ground_SmallDisc", AddLines(ruts), {6, 0, Path("#BFA67740")});
            }
        });
        const std::vector<Line> plazas = OutlinesOf(m_plan.plazas, 0.6f);
        for (const auto& [color, size] : {std::pair("#B0956A70", Vec2{22, 8}), {"#E3D1A6B0", {17, 8}}}) {
            each([&](const Part& part) {
                AddStamps("Ground_SmallDisc", Path(color), Along(part.lines, 110, 20, size));
            });
            AddStamps("Ground_SmallDisc", Path(color), Along(plazas, 80, 36, size));
        }
        each([&](const Part& part) {
            AddStamps("Ground_Tuft", Grass("#7FA24F"), Along(part.lines, 190, 24, {30, 23}));
        });
        AddStamps("Ground_Tuft", Grass("#8DAA52"), Along(plazas, 170, 50, {34, 26}));
    }

    // Each building mends the stretch of road before it: kerb stones and a clean surface.
    void AddMendedPaths()
    {
        const Band Verge{98, 4, Grass("#7DB257")}, Joints{90, 3, Path("#CDB588")}, Stones{90, -1, Path("#F1E3C4"), 2},
            Rim{68, 0, Path("#D9B77C")}, Surface{64, 2, Path("#F0DAA8")};
        // The clean surface runs on a little into the worn one, or its kerb would close around its end.
        constexpr size_t RunsOn = 2;
        std::map<int, std::vector<Line>> stretches, surfaces;
        for (size_t i = 0; i < m_plan.paths.size(); ++i) {
            const bool isNew = i >= m_earlier.paths.size();
            Divide(m_plan.paths[i], 0, stretches, isNew);
            Divide(m_plan.paths[i], RunsOn, surfaces, isNew);
        }
        if (!m_plan.swept.empty())
            stretches[0] = surfaces[0] = m_plan.swept;
        std::map<int, std::vector<Box>> plazas;
        for (const Box& plaza : m_plan.plazas)
            plazas[NearestTo(plaza.Center(), [](const auto& one) { return !IsSet(one.row, "late"); })].push_back(plaza);

        std::map<int, Value> kerbs, ways;
        for (const auto& [building, lines] : stretches)
            kerbs[building] = AddLines(lines);
        for (const auto& [building, lines] : surfaces)
            ways[building] = AddLines(lines);
        for (const Band& band : {Verge, Joints, Stones, Rim, Surface}) {
            for (const auto& [building, places] : plazas) {
                state = {building, 0};
                if (band.gap > 0)
                    AddBand("Ground_SmallDisc", AddLines(OutlinesOf(places, 1, {5, 4})),
                            {15, band.drop, band.color, band.gap});
                else
                    AddPlazas(band, places);
            }
            for (const auto& [building, indices] : band.width <= Rim.width ? ways : kerbs) {
                state = {building, 0};
                AddBand("Ground_SmallDisc", indices, band);
            }
        }
        for (const auto& [building, lines] : stretches) {
            state = {building, 0};
            AddStamps("Ground_SmallDisc", Path("#DDBD82C0"), Along(lines, 64, 20, {12, 7}));
            AddStamps("Ground_SmallDisc", Path("#FBEBC6C0"), Along(lines, 72, 20, {12, 7}));
        }
        for (const auto& [building, places] : plazas) {
            state = {building, 0};
            AddCobbles(places);
        }
        state = {};
    }

    // Promenades and piers, old and, with the building beside them, mended.
    void AddWaterside()
    {
        AddFootprints(*this, m_plan.trails);
        std::map<int, std::vector<Line>> stretches;
        for (const Line& promenade : m_plan.promenades)
            Divide(promenade, 0, stretches);
        AddPromenades(*this, {{0, m_plan.promenades}}, false);
        AddPromenades(*this, stretches, true);
        std::map<int, std::vector<Box>> planks;
        for (const Box& pier : m_plan.piers) {
            for (const Box& plank : PlanksOf(pier))
                planks[NearestTo(plank.Center(), [](const auto&) { return true; })].push_back(plank);
        }
        for (const auto& [building, boxes] : planks) {
            state = {0, building};
            AddPlanks(*this, boxes, false);
            state = {building, 0};
            AddPlanks(*this, boxes, true);
        }
        state = {};
    }

    // Rings of stones in three colours.
    void AddCobbles(const std::vector<Box>& plazas)
    {
        static constexpr const char* Colors[] = {"#E6CB95", "#FBEBC6", "#EBD3A2"};
        std::vector<Box> stones[3];
        for (const Box& plaza : plazas) {
            for (int ring = 0; ring < 6; ++ring) {
                const int count = 12 + 7 * ring;
                const float share = 0.14f + 0.155f * float(ring);
                for (int i = 0; i < count; ++i) {
                    const float angle = 2 * std::numbers::pi_v<float> * float(i) / float(count) + float(ring);
                    const Vec2 out = Vec2{std::cos(angle), std::sin(angle)} * plaza.Size() * (share / 2);
                    stones[(i + ring) % 3].push_back(Stamp(plaza.Center() + out, 25, 13));
                }
            }
        }
        for (int i = 0; i < 3; ++i)
            AddStamps("Ground_SmallDisc", Path(Colors[i]), stones[i]);
    }

    void AddPlazas(const Band& band, const std::vector<Box>& plazas)
    {
        const float rim = (band.width - TownPlan::PathWidth) / 2;
        std::vector<Box> stamps;
        for (const Box& plaza : plazas)
            stamps.push_back(Grown({plaza.x, plaza.y - band.drop, plaza.width, plaza.height}, rim, rim * 0.8f));
        AddStamps("Ground_LargeDisc", band.color, stamps);
    }

    static std::vector<Line> OutlinesOf(const std::vector<Box>& plazas, float share, Vec2 beyond = {})
    {
        constexpr float PieceLength = 26;
        std::vector<Line> outlines;
        for (const Box& plaza : plazas) {
            const Vec2 half = plaza.Size() * (share / 2) + beyond;
            const int pieces = int((half.x + half.y) * std::numbers::pi_v<float> / PieceLength);
            Line& outline = outlines.emplace_back();
            for (int i = 0; i <= pieces; ++i) {
                const float angle = 2 * std::numbers::pi_v<float> * float(i) / float(pieces);
                outline.push_back(plaza.Center() + Vec2{std::cos(angle), std::sin(angle)} * half);
            }
        }
        return outlines;
    }

    // Cuts a path where another building is nearer, and into pieces as long as a kerb stone. Each stretch has so many
    // pieces of its neighbours.
    void Divide(const Line& path, size_t beyond, std::map<int, std::vector<Line>>& stretches, bool isNew = false) const
    {
        constexpr float StoneLength = 26;
        const auto hasWay = [&](const TownPlan::Building& one) {
            return m_plan.IsNew(one) == isNew && (one.isHouse || IsSet(one.row, "path"));
        };
        Line even{path.front()};
        for (size_t i = 0; i + 1 < path.size(); ++i) {
            while ((path[i + 1] - even.back()).Length() >= StoneLength) {
                const Vec2 way = path[i + 1] - even.back();
                even.push_back(even.back() + way * (StoneLength / way.Length()));
            }
        }
        if ((path.back() - even.back()).Length() >= 1)
            even.push_back(path.back());
        for (size_t first = 0, end = 1; end < even.size(); ++end) {
            const auto owner = [&](size_t piece) {
                const Vec2 point = Lerp(even[piece], even[piece + 1], 0.5f);
                return NearestTo(point, [&](const auto& one) { return hasWay(one) && !IsCutOff(point, one.at); });
            };
            const int building = owner(first);
            if (end + 1 < even.size() && owner(end) == building)
                continue;
            const size_t from = first - std::min(first, beyond), to = std::min(end + beyond, even.size() - 1);
            stretches[building].emplace_back(even.begin() + ptrdiff_t(from), even.begin() + ptrdiff_t(to) + 1);
            first = end;
        }
    }

    // A street isn't mended by houses that turn their backs to it across a railway or a cliff.
    bool IsCutOff(Vec2 point, Vec2 house) const
    {
        const auto liesBetween = [&](const Line& line) {
            const Vec2 foot = NearestOn({&line, 1}, point);
            return house.y < foot.y && std::abs(foot.x - point.x) < point.y - foot.y;
        };
        return std::ranges::any_of(m_plan.rails, liesBetween) || std::ranges::any_of(m_plan.cliffs, liesBetween);
    }

    template <class IsMeant>
    int NearestTo(Vec2 point, IsMeant isMeant, float reach = 1e9f) const
    {
        constexpr float Front = 60; // the middle of what belongs to a building lies before its step
        int nearest = 0;
        for (const TownPlan::Building& building : m_plan.buildings) {
            const float distance = (building.at - Vec2{0, Front} - point).Length();
            if (distance < reach && !IsSet(building.row, "flat") && isMeant(building)) {
                reach = distance;
                nearest = building.id;
            }
        }
        return nearest;
    }

    // The mended building, or what grows in its garden.
    static bool HidesPartOf(const Box& stamp, const TownPlan::Building& building)
    {
        return Overlap(building.covered, stamp) || std::ranges::any_of(building.garden, [&](const auto& thing) {
                   return Overlap(thing.Covered(building.at), stamp);
               });
    }

    // High grass and weeds around each ruin; short grass and flowers once it is mended.
    void AddPlants()
    {
        constexpr float Neighbourhood = 430;
        enum class Seen { Far, Wild, Kept }; // from any building; around its ruin; once it is mended
        const auto strew = [&](const char* sprite, const std::string& color, float areaEach, Vec2 size, Seen seen,
                               float clearance = 30) {
            std::map<int, std::vector<Box>> plants; // by building; -1 is for the time before new ones
            for (int i = OnePer(areaEach); i > 0; --i) {
                const Vec2 place = Anywhere();
                const Box stamp = Stamp(place, size.x, size.y);
                const auto hides = [&](const TownPlan::Building& one) {
                    return seen == Seen::Far ? one.covered.Contains(place) : HidesPartOf(stamp, one);
                };
                const auto isOld = [&](const TownPlan::Building& one) { return !m_plan.IsNew(one); };
                int building = NearestTo(place, [](const auto&) { return true; }, Neighbourhood);
                if (seen == Seen::Far && building && !NearestTo(place, isOld, Neighbourhood))
                    building = -1;
                if (building > 0 != (seen == Seen::Far) && IsMeadow(m_plan, place, clearance) &&
                    std::ranges::none_of(m_plan.buildings, hides) && !IsSnowed(m_plan, place, seen == Seen::Far))
                    plants[building].push_back(stamp);
            }
            if (seen == Seen::Wild && m_plan.snow > 0)
                return; // under snow
            for (const auto& [building, stamps] : plants) {
                const auto found = std::ranges::find(m_plan.buildings, building, &TownPlan::Building::id);
                if (building < 0)
                    state = {.until = m_plan.opening.chapter};
                else if (building > 0)
                    state = seen == Seen::Kept ? State{.built = building} : RuinOf(*found);
                AddStamps(sprite, color, stamps);
                state = {};
            }
        };
        strew("Ground_Patch", Path("#C9A97848"), 110000, {230, 96}, Seen::Wild, 60); // bare earth
        for (const Seen seen : {Seen::Far, Seen::Kept})
            strew("Ground_Tuft", Grass("#6DAF51C0"), 19000, {26, 20}, seen);
        for (const auto& [color, size] :
             {std::pair("#A9C063", Vec2{78, 54}), {"#E0D491", {62, 43}}, {"#8DB257", {46, 32}}})
            strew("Ground_Reeds", Grass(color), 30000, size, Seen::Wild);
        for (const char* color : {"#FFFFFF", "#FFD9E4", "#FFF0A0"}) {
            strew("Ground_Blossoms", color, 160000, {44, 28}, Seen::Far);
            strew("Ground_Blossoms", color, 50000, {34, 22}, Seen::Kept);
        }
    }

    const TownPlan& m_plan;
    const TownPlan m_earlier; // before new ground was opened
    const Box m_land;
};

} // namespace

Box LandOf(const TownPlan& plan)
{
    constexpr float HalfWidth = 3150;  // what a maximised window shows at the farthest zoom
    constexpr float BesideScene = 850; // what one shows beyond the bounds
    const Box land = Grown(plan.bounds, HalfWidth - plan.bounds.width / 2, 300);
    return plan.opening.chapter > 0 ? Union(land, Grown(plan.opening.bounds, BesideScene, 300)) : land;
}

Value TerrainOf(const TownPlan& plan)
{
    return Terrain(plan).Make();
}

} // namespace fernhill::content
