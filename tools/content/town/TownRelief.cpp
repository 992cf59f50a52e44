#include "content/town/TownRelief.h"

#include "engine/base/values/StableSort.h"

#include <cmath>
#include <map>
#include <optional>

namespace fernhill::content {

namespace {

constexpr float CliffHeight = 118; // from its foot to the next terrace

// ---- Rock faces

Vec2 PointAt(const Line& line, float x)
{
    for (size_t i = 0; i + 1 < line.size(); ++i) {
        if (line[i].x <= x && x < line[i + 1].x)
            return Lerp(line[i], line[i + 1], (x - line[i].x) / (line[i + 1].x - line[i].x));
    }
    return x < line.front().x ? line.front() : line.back();
}

// A part of a rock face that no path climbs.
struct Wall {
    const Line* line;
    float from, to;
    bool endsLeft, endsRight; // low, on the meadow
};

bool IsClimbed(const TownPlan& plan, Vec2 foot)
{
    constexpr float HalfStair = 50;
    const Vec2 middle = foot + Vec2{0, CliffHeight / 2}, nearest = NearestOn(plan.paths, middle);
    return std::abs(nearest.x - foot.x) < HalfStair && std::abs(nearest.y - middle.y) < 30;
}

std::vector<Wall> WallsOf(const TownPlan& plan)
{
    constexpr float Sample = 6, Least = 60;
    std::vector<Wall> walls;
    for (const Line& line : plan.cliffs) {
        std::optional<float> from = line.front().x;
        const auto end = [&](float to) {
            if (from && to - *from > Least)
                walls.push_back({&line, *from, to, *from == line.front().x, to >= line.back().x});
            from.reset();
        };
        for (float x = line.front().x; x < line.back().x; x += Sample) {
            if (IsClimbed(plan, PointAt(line, x)))
                end(x);
            else if (!from)
                from = x;
        }
        end(line.back().x);
    }
    return walls;
}

// ---- Snow

// Above 0 within the drift around a ruin, which reaches as far as its neighbours; it falls by 1 in about 100 units.
float DriftAt(const TownPlan::Building& building, Vec2 point)
{
    const Vec2 half = building.isHouse ? Vec2{390, 276} : Vec2{310, 200};
    const Vec2 way = (point - building.at - Vec2{0, 26}) * Vec2{1 / half.x, 1 / half.y};
    const float angle = std::atan2(way.y, way.x), own = float(building.id);
    const float edge = 1 + 0.09f * std::sin(3 * angle + own) + 0.07f * std::sin(5 * angle + 2 * own);
    return (edge - way.Length()) * half.y / 100;
}

// Above 0 lies snow while only the first `mended` buildings stand. The straight edge of a yard would cut it off, so it
// ends before that. It ends before the yards of later ruins, too, which have drifts of their own: they may be mended
// before this one.
float SnowAt(const TownPlan& plan, Vec2 point, size_t mended)
{
    constexpr float Village = 330, Clear = 60;
    const auto wave = [](float a, float b) { return std::sin(a + 1.3f * std::sin(b)); };
    float distance = Village, toMended = Village, toOwn = Village, toLater = Village;
    for (size_t i = 0; i < plan.buildings.size(); ++i) {
        const TownPlan::Building& building = plan.buildings[i];
        distance = std::min(distance, (building.at - Vec2{0, 20} - point).Length());
        const Box& yard = building.ground;
        const Vec2 edge{std::clamp(point.x, yard.x, yard.Right()), std::clamp(point.y, yard.y, yard.Top())};
        float& nearest = i < mended ? toMended : i == mended ? toOwn : toLater;
        if (building.HasYard())
            nearest = std::min(nearest, (edge - point).Length());
    }
    float height = wave(point.x / 230 + 2, point.y / 210) * wave(point.y / 118 + 1, point.x / 330) * 0.8f +
                   wave(point.x / 96, point.y / 70) * 0.2f + 2 * plan.snow - 1 - 0.85f * (1 - distance / Village);
    for (size_t i = mended; i < plan.buildings.size(); ++i)
        height = std::max(height, DriftAt(plan.buildings[i], point));
    return std::min({height, (toMended - Clear) / 100, std::max(toLater - Clear, Clear - toOwn) / 100});
}

// The outlines of all areas in which a height is above 0; those of islands within them are joined to them.
class Contours {
public:
    template <class Height>
    Contours(const Box& land, Vec2 step, const Height& height)
    {
        constexpr float Steep = 0.5f; // farther from 0 a height weighs no more
        const int columns = int(land.width / step.x), rows = int(land.height / step.y);
        std::vector<float> heights;
        for (int row = 0; row <= rows; ++row) {
            for (int column = 0; column <= columns; ++column) {
                const bool isEdge = row == 0 || column == 0 || row == rows || column == columns;
                const Vec2 point = Vec2{land.x, land.y} + Vec2{float(column), float(row)} * step;
                heights.push_back(isEdge ? -1 : std::clamp(height(point), -Steep, Steep));
            }
        }
        // Blurred, they leave no sharp corners where areas meet, nor slivers between them.
        for (const int apart : {1, columns + 1, 1, columns + 1, 1, columns + 1, 1, columns + 1}) {
            const std::vector<float> sharp = heights;
            for (size_t i = size_t(apart); i + size_t(apart) < heights.size(); ++i)
                heights[i] = (sharp[i - size_t(apart)] + 2 * sharp[i] + sharp[i + size_t(apart)]) / 4;
        }
        const auto at = [&](int column, int row) { return heights[size_t(row * (columns + 1) + column)]; };
        const auto crossing = [&](Key key) {
            const auto [column, row, upwards] = key;
            const float from = at(column, row), to = upwards ? at(column, row + 1) : at(column + 1, row);
            const float share = from / (from - to);
            return Vec2{land.x, land.y} +
                   (Vec2{float(column), float(row)} + (upwards ? Vec2{0, share} : Vec2{share, 0})) * step;
        };
        for (int row = 0; row < rows; ++row) {
            for (int column = 0; column < columns; ++column) {
                const int inside = (at(column, row) > 0) | (at(column + 1, row) > 0) << 1 |
                                   (at(column + 1, row + 1) > 0) << 2 | (at(column, row + 1) > 0) << 3;
                const Key low{column, row, false}, high{column, row + 1, false}, left{column, row, true},
                    right{column + 1, row, true};
                // With the area to the left of each piece
                switch (inside) {
                case 1: m_next[low] = left; break;
                case 2: m_next[right] = low; break;
                case 3: m_next[right] = left; break;
                case 4: m_next[high] = right; break;
                case 5: m_next[low] = left, m_next[high] = right; break;
                case 6: m_next[high] = low; break;
                case 7: m_next[high] = left; break;
                case 8: m_next[left] = high; break;
                case 9: m_next[low] = high; break;
                case 10: m_next[left] = high, m_next[right] = low; break;
                case 11: m_next[right] = high; break;
                case 12: m_next[left] = right; break;
                case 13: m_next[low] = right; break;
                case 14: m_next[left] = low; break;
                default: break;
                }
            }
        }
        while (!m_next.empty()) {
            Line outline;
            for (auto piece = m_next.begin(); piece != m_next.end();) {
                outline.push_back(crossing(piece->first));
                const Key next = piece->second;
                m_next.erase(piece);
                piece = m_next.find(next);
            }
            Add(outline);
        }
        for (const Line& island : m_islands) {
            for (Line& area : areas) {
                if (IsInside(area, island.front())) {
                    const Vec2 back = area.back();
                    area.insert(area.end(), island.begin(), island.end());
                    area.push_back(back);
                    break;
                }
            }
        }
    }

    std::vector<Line> outlines; // each ends where it begins
    std::vector<Line> areas;    // the same with corners, to be filled; islands hang on an edge that is gone over twice

private:
    using Key = std::tuple<int, int, bool>; // the edge of a cell that runs from this corner to the right, or upwards

    static float Area(const Line& outline)
    {
        float area = 0;
        for (size_t i = 0; i + 1 < outline.size(); ++i)
            area += outline[i].x * outline[i + 1].y - outline[i + 1].x * outline[i].y;
        return area / 2;
    }

    // Its corners are cut, as by the wind. Specks are left out.
    void Add(Line outline)
    {
        constexpr float Least = 20000;
        outline.push_back(outline.front());
        const float area = Area(outline);
        if (std::abs(area) < Least)
            return;
        (area > 0 ? areas : m_islands).push_back(outline);
        for (int times = 0; times < 2; ++times) {
            Line smooth;
            for (size_t i = 0; i + 1 < outline.size(); ++i) {
                smooth.push_back(Lerp(outline[i], outline[i + 1], 0.25f));
                smooth.push_back(Lerp(outline[i], outline[i + 1], 0.75f));
            }
            smooth.push_back(smooth.front());
            outline = std::move(smooth);
        }
        outlines.push_back(std::move(outline));
    }

    std::map<Key, Key> m_next;
    std::vector<Line> m_islands;
};

} // namespace

bool IsOnCliff(const TownPlan& plan, Vec2 point, float clearance)
{
    return std::ranges::any_of(plan.cliffs, [&](const Line& line) {
        const float foot = PointAt(line, point.x).y;
        return point.x > line.front().x - clearance && point.x < line.back().x + clearance &&
               point.y > foot - 12 - clearance && point.y < foot + CliffHeight + clearance;
    });
}

bool IsSnowed(const TownPlan& plan, Vec2 point, bool withDrifts)
{
    return plan.snow > 0 && SnowAt(plan, point, withDrifts ? 0 : plan.buildings.size()) > -0.2f;
}

Box FootOf(const TownPlan::Patch& cliff)
{
    return {cliff.box.x + 16, cliff.box.y, cliff.box.width - 32, cliff.box.height * 0.86f};
}

std::vector<TownPlan::Patch> CliffsOf(const TownPlan& plan)
{
    constexpr float Usual = 270, Overlap = 46, Margin = 28;       // of the pieces; clear in their pictures
    constexpr float PictureHeight = 168, Below = 18, Drawn = 134; // of them, and how high their rocks are
    art::Dice dice(plan.seed + 5);
    std::vector<TownPlan::Patch> cliffs;
    for (const Wall& wall : WallsOf(plan)) {
        const int count = std::max(1, int(std::lround((wall.to - wall.from - Overlap) / (Usual - Overlap))));
        const float width = (wall.to - wall.from + Overlap * float(count - 1)) / float(count);
        for (int i = 0; i < count; ++i) {
            const bool isEnd = (i == 0 && wall.endsLeft) || (i + 1 == count && wall.endsRight);
            const float scale = CliffHeight / Drawn * float(dice.Between(.8, 1.16)) * (isEnd ? .66f : 1);
            const Vec2 foot = PointAt(*wall.line, wall.from + float(i) * (width - Overlap) + width / 2);
            cliffs.push_back(
                {"Cliff" + std::to_string(1 + int(dice.Between(0, 3))),
                 {foot.x - width / 2 - Margin / 2, foot.y - Below * scale, width + Margin, PictureHeight * scale}});
        }
    }
    engine::StableSort(cliffs, std::greater(), [](const TownPlan::Patch& cliff) { return cliff.box.y; });
    return cliffs;
}

void AddCliffs(GroundLayers& ground, const TownPlan& plan)
{
    for (const TownPlan::Patch& cliff : CliffsOf(plan))
        ground.AddStamps("Ground_" + cliff.name, "#FFFFFF", {cliff.box});
}

void AddSteps(GroundLayers& ground, const TownPlan& plan)
{
    constexpr float Tread = 13, Width = 70;
    std::vector<Box> risers, treads;
    for (const Line& line : plan.cliffs) {
        float last = -1e9f;
        for (float x = line.front().x; x < line.back().x; x += 6) {
            const Vec2 foot = PointAt(line, x);
            if (!IsClimbed(plan, foot) || x - last < 150)
                continue;
            last = x;
            for (float up = -14; up < CliffHeight + 6; up += Tread) {
                const float way = NearestOn(plan.paths, foot + Vec2{44, up}).x;
                risers.push_back({way - Width / 2, foot.y + up, Width, Tread + 1});
                treads.push_back({way - Width / 2, foot.y + up + 5, Width, Tread - 4.4f});
            }
        }
    }
    if (risers.empty())
        return;
    ground.AddStamps("White", "#A09EB5", risers);
    ground.AddStamps("White", "#ECEDF3", treads);
}

// What lies there for good, and around each ruin what its mending melts. All rims lie below all tops, so that fields
// which meet become one.
void AddSnow(GroundLayers& ground, const TownPlan& plan, const Box& land)
{
    if (plan.snow <= 0)
        return;
    struct Field {
        int ruin;
        std::vector<Line> areas;
        engine::Value ways;
    };
    std::vector<Field> fields;
    const auto add = [&](int ruin, const auto& height) {
        const Contours snow(land, {46, 34}, height);
        fields.push_back({ruin, snow.areas, ground.AddLines(snow.outlines)});
    };
    add(0, [&](Vec2 point) { return SnowAt(plan, point, plan.buildings.size()); });
    for (size_t i = 0; i < plan.buildings.size(); ++i) { // the tale mends them in this order
        add(plan.buildings[i].id, [&](Vec2 point) {
            const float near = DriftAt(plan.buildings[i], point) + 1.5f; // beyond, it makes no difference
            return near > 0 ? std::min(near, SnowAt(plan, point, i)) : near;
        });
    }
    const auto each = [&](const auto& draw) {
        for (const Field& field : fields) {
            ground.state = {0, field.ruin};
            draw(field);
        }
    };
    for (const GroundLayers::Band& rim :
         {GroundLayers::Band{32, 6, plan.Tint(TownPlan::Ground::Grass, "#8CC274")}, {20, 6, "#B4CFE4"}})
        each([&](const Field& field) { ground.AddBand("Ground_SmallDisc", field.ways, rim); });
    each([&](const Field& field) {
        ground.AddBand("Ground_SmallDisc", field.ways, {20, 0, "#F6FAFE"});
        for (const Line& area : field.areas)
            ground.AddArea("#F6FAFE", area);
    });
    each([&](const Field& field) { // hollows in it
        std::vector<Box> hollows;
        for (const Line& area : field.areas) {
            for (size_t point = 0; point < area.size(); point += 18) {
                const Vec2 at =
                    Lerp(area[point], area[(point + area.size() / 2) % area.size()], ground.Between(.2f, .5f));
                if (IsInside(area, at))
                    hollows.push_back(Stamp(at, ground.Between(70, 150), ground.Between(20, 40)));
            }
        }
        ground.AddStamps("Ground_Patch", "#BFD9EC90", hollows);
    });
    ground.state = {};
}

// Both banks, so that the river runs in a gorge. Behind it the rocks are higher.
void AddRocks(GroundLayers& ground, const TownPlan& plan)
{
    constexpr float Bank = TownPlan::RiverWidth / 2;
    if (plan.snow <= 0)
        return;
    for (const Line& river : plan.rivers) {
        std::vector<Line> far, near;
        const bool isEastward = river.front().x < river.back().x;
        far.push_back(Beside(river, isEastward ? Bank + 8 : -Bank - 8));
        near.push_back(Beside(river, isEastward ? -Bank - 6 : Bank + 6));
        const auto add = [&](const std::vector<Line>& bank, float spacing, float strewn, Vec2 size) {
            std::vector<Box> rocks[2];
            for (const Box& rock : ground.Along(bank, spacing, strewn, size)) {
                const float share = ground.Between(.8f, 1.2f);
                if (DistanceTo(plan.paths, rock.Center()) > 76)
                    rocks[ground.Between(0, 1) < .5f].push_back(
                        Stamp(rock.Center(), rock.width * share, rock.height * share));
            }
            for (int kind = 0; kind < 2; ++kind) {
                std::ranges::sort(rocks[kind], std::greater(), &Box::y);
                ground.AddStamps("Ground_Rocks" + std::to_string(kind + 1), "#FFFFFF", rocks[kind]);
            }
        };
        add(far, 74, 9, {124, 82});
        add(near, 92, 8, {104, 56});
        ground.AddStamps("Ground_Ripple", "#FFFFFFD0", ground.Along({&river, 1}, 46, 50, {58, 15}));
    }
}

// All the land below, as small as toys. Above it hangs the edge.
void AddValley(GroundLayers& ground, const TownPlan& plan, const Box& land)
{
    constexpr float Width = 1580, Height = 960, Hidden = 200; // by the rock
    const float top = plan.south;
    std::vector<Box> views;
    for (float x = land.x; x < land.Right(); x += Width)
        views.push_back({x, top - Hidden - Height, Width + 1, Height});
    ground.AddStamps("Ground_Valley", "#FFFFFF", views);
    ground.AddBoxes("#8F8DA6", {{land.x, top - Hidden, land.width, Hidden - 80}});
    std::vector<Box> rocks[2];
    for (float x = land.x - 200; x < land.Right(); x += 252)
        rocks[ground.Between(0, 1) < .5f].push_back(
            {x, top + 44 - 300 + 13 * std::sin(x / 210), 420 * ground.Between(.95f, 1.1f), 300});
    for (int kind = 0; kind < 2; ++kind)
        ground.AddStamps("Ground_Precipice" + std::to_string(kind + 1), "#FFFFFF", rocks[kind]);
    // Clouds that have stayed below
    std::vector<Box> clouds;
    for (float x = land.x; x < land.Right(); x += 130)
        clouds.push_back(
            Stamp({x, top - 226 + ground.Between(-16, 12)}, ground.Between(240, 520), ground.Between(46, 84)));
    ground.AddStamps("Ground_Patch", "#FFFFFFE8", clouds);
}

// Sky, and two rows of mountains with mist at their feet.
void AddPeaks(GroundLayers& ground, const TownPlan& plan, const Box& land)
{
    constexpr int Strips = 30;
    const float foot = plan.north, height = land.Top() - foot;
    const auto mix = [](float share, int from, int to) { return int(float(from) + float(to - from) * share); };
    for (int i = 0; i < Strips; ++i) {
        const float share = float(i) / (Strips - 1);
        char colour[8];
        std::snprintf(colour, sizeof colour, "#%02X%02X%02X", mix(share, 0xE9, 0x8F), mix(share, 0xF5, 0xCC),
                      mix(share, 0xF6, 0xEE));
        ground.AddBoxes(colour, {{land.x, foot + height * float(i) / Strips, land.width, height / Strips + 1}});
    }
    std::vector<Box> clouds;
    for (int i = 0; i < 40; ++i) {
        const Vec2 at{ground.Between(land.x, land.Right()), foot + ground.Between(200, 520)};
        for (int part = 0; part < 3; ++part)
            clouds.push_back(Stamp(at + Vec2{ground.Between(-70, 70), ground.Between(-8, 12)}, ground.Between(120, 240),
                                   ground.Between(26, 50)));
    }
    ground.AddStamps("Ground_Patch", "#FFFFFFC0", clouds);
    struct Row {
        float low, width, height, apart;
        const char* tint;
    };
    for (const Row& row : {Row{20, 700, 370, 400, "#DCEBF7"}, {-14, 980, 520, 700, "#FFFFFF"}}) {
        std::map<std::string, std::vector<Box>> peaks;
        for (float x = land.x - row.width / 2; x < land.Right(); x += row.apart * ground.Between(.75f, 1.15f)) {
            const float size = ground.Between(.62f, 1.18f);
            peaks["Ground_Peak" + std::to_string(1 + int(ground.Between(0, 3)))].push_back(
                {x, foot + row.low, row.width * size * ground.Between(.9f, 1.25f), row.height * size});
        }
        for (const auto& [peak, boxes] : peaks)
            ground.AddStamps(peak, row.tint, boxes);
    }
    std::vector<Box> mist;
    for (float x = land.x; x < land.Right(); x += 150)
        mist.push_back(Stamp({x, foot + ground.Between(20, 50)}, ground.Between(360, 520), ground.Between(80, 120)));
    ground.AddStamps("Ground_Patch", "#FFFFFFD0", mist);
    // Snowy hills hide where the land ends
    for (const auto& [colour, drop] : {std::pair("#BCD5E8", 6.f), {"#F6FAFE", 0.f}}) {
        std::vector<Box> hills;
        for (int i = 0; float(i) * 170 < land.width + 300; ++i) {
            const float size = 1 + 0.35f * std::sin(float(i) * 2.3f);
            hills.push_back(Stamp({land.x + float(i) * 170, foot - 6 - drop + 14 * std::sin(float(i) * 1.7f)},
                                  420 * size, 104 * size));
        }
        ground.AddStamps("Ground_Snow", colour, hills);
    }
}

void AddHorizons(GroundLayers& ground, const TownPlan& plan, const Box& land)
{
    if (plan.south > land.y)
        AddValley(ground, plan, land);
    if (plan.north < land.Top())
        AddPeaks(ground, plan, land);
}

} // namespace fernhill::content
