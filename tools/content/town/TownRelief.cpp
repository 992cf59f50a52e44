#include "content/town/TownRelief.h"

#include "engine/base/values/StableSort.h"

#include <cmath>
#include <map>
#include <numbers>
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

// Above 0 it lies there all year. The straight edge of a yard would cut it off, so it ends before that.
float SnowAt(const TownPlan& plan, Vec2 point)
{
    constexpr float Village = 330, Clear = 60;
    const auto wave = [](float a, float b) { return std::sin(a + 1.3f * std::sin(b)); };
    float distance = Village, toYard = Village;
    for (const TownPlan::Building& building : plan.buildings) {
        distance = std::min(distance, (building.at - Vec2{0, 20} - point).Length());
        const Box& yard = building.ground;
        const Vec2 edge{std::clamp(point.x, yard.x, yard.Right()), std::clamp(point.y, yard.y, yard.Top())};
        if (building.HasYard())
            toYard = std::min(toYard, (edge - point).Length());
    }
    const float height = wave(point.x / 230 + 2, point.y / 210) * wave(point.y / 118 + 1, point.x / 330) * 0.8f +
                         wave(point.x / 96, point.y / 70) * 0.2f + 2 * plan.snow - 1 - 0.85f * (1 - distance / Village);
    return std::min(height, (toYard - Clear) / 100);
}

// The outlines of all areas in which a height is above 0; those of islands within them are joined to them.
class Contours {
public:
    template <class Height>
    Contours(const Box& land, Vec2 step, const Height& height)
    {
        const int columns = int(land.width / step.x), rows = int(land.height / step.y);
        std::vector<float> heights;
        for (int row = 0; row <= rows; ++row) {
            for (int column = 0; column <= columns; ++column) {
                const bool isEdge = row == 0 || column == 0 || row == rows || column == columns;
                heights.push_back(isEdge ? -1 : height(Vec2{land.x, land.y} + Vec2{float(column), float(row)} * step));
            }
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
        constexpr float Least = 3600;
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

struct SnowField {
    int ruin = 0; // lies there until this is mended
    std::vector<Line> outlines, areas;
    bool hasHollows = true;
};

// Where the edges of two areas meet they leave a sharp corner of grass: a curve from one edge to the other fills it.
void RoundCorners(const Line& one, const Line& other, SnowField& corners)
{
    constexpr float Reach = 84;
    // From the corner along a closed edge, on the side that lies free
    const auto along = [](const Line& edge, size_t piece, bool isForward, Vec2 corner) {
        Line way{corner};
        const size_t count = edge.size() - 1;
        for (size_t i = isForward ? piece + 1 : piece; (way.back() - corner).Length() < Reach && way.size() < count;
             i = isForward ? (i + 1) % count : (i + count - 1) % count)
            way.push_back(edge[i % count]);
        return way;
    };
    for (size_t i = 0; i + 1 < one.size(); ++i) {
        const Vec2 from = one[i], way = one[i + 1] - from;
        for (size_t j = 0; j + 1 < other.size(); ++j) {
            const Vec2 start = other[j] - from, across = other[j + 1] - other[j];
            const float turn = way.x * across.y - way.y * across.x;
            const float share = (start.x * across.y - start.y * across.x) / turn;
            const float otherShare = (start.x * way.y - start.y * way.x) / turn;
            if (turn == 0 || share < 0 || share >= 1 || otherShare < 0 || otherShare >= 1)
                continue;
            const Vec2 corner = from + way * share;
            const Line left = along(one, i, IsInside(other, from), corner);
            const Line right = along(other, j, IsInside(one, other[j]), corner);
            Line curve;
            for (int step = 0; step <= 8; ++step) {
                const float t = float(step) / 8;
                curve.push_back(Lerp(Lerp(left.back(), corner, t), Lerp(corner, right.back(), t), t));
            }
            Line area = left;
            area.insert(area.end(), curve.begin(), curve.end());
            area.insert(area.end(), right.rbegin(), right.rend() - 1);
            corners.outlines.push_back(std::move(curve));
            corners.areas.push_back(std::move(area));
        }
    }
}

// Around a ruin, as far as its neighbours.
Line DriftAround(const TownPlan::Building& building, int points)
{
    const Vec2 half = building.isHouse ? Vec2{390, 276} : Vec2{270, 186};
    const float own = float(building.id);
    Line outline;
    for (int i = 0; i <= points; ++i) {
        const float angle = 2 * std::numbers::pi_v<float> * float(i % points) / float(points);
        const float out = 1 + 0.09f * std::sin(3 * angle + own) + 0.07f * std::sin(5 * angle + 2 * own) +
                          0.03f * std::sin(9 * angle + 3 * own);
        outline.push_back(building.at + Vec2{0, 26} + Vec2{std::cos(angle), std::sin(angle)} * half * out);
    }
    return outline;
}

} // namespace

bool IsOnCliff(const TownPlan& plan, Vec2 point, float clearance)
{
    return std::ranges::any_of(plan.cliffs, [&](const Line& line) {
        const float foot = PointAt(line, point.x).y;
        return point.x > line.front().x - clearance && point.x < line.back().x + clearance &&
               point.y > foot - 12 - clearance && point.y < foot + CliffHeight + clearance;
    });
}

bool IsSnowed(const TownPlan& plan, Vec2 point)
{
    return plan.snow > 0 && SnowAt(plan, point) > -0.08f;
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

// All rims lie below all tops, so that fields which meet become one.
void AddSnow(GroundLayers& ground, const TownPlan& plan, const Box& land)
{
    if (plan.snow <= 0)
        return;
    std::vector<SnowField> fields;
    const Contours lasting(land, {46, 34}, [&](Vec2 point) { return SnowAt(plan, point); });
    fields.push_back({0, lasting.outlines, lasting.areas});
    std::vector<Line> drifts;
    for (const TownPlan::Building& building : plan.buildings)
        drifts.push_back(DriftAround(building, 64));
    for (size_t i = 0; i < drifts.size(); ++i) {
        const TownPlan::Building& building = plan.buildings[i];
        fields.push_back({building.id, {drifts[i]}, {DriftAround(building, 24)}});
        SnowField corners{.ruin = building.id, .hasHollows = false};
        for (const Line& outline : lasting.outlines)
            RoundCorners(drifts[i], outline, corners);
        for (size_t later = i + 1; later < drifts.size(); ++later) // the tale mends them in this order
            RoundCorners(drifts[i], drifts[later], corners);
        fields.push_back(std::move(corners));
    }
    std::vector<engine::Value> ways;
    for (const SnowField& field : fields)
        ways.push_back(ground.AddLines(field.outlines));
    const auto inState = [&](size_t i) { ground.state = {0, fields[i].ruin}; };
    for (const GroundLayers::Band& rim :
         {GroundLayers::Band{32, 6, plan.Tint(TownPlan::Ground::Grass, "#8CC274")}, {20, 6, "#B4CFE4"}}) {
        for (size_t i = 0; i < fields.size(); ++i) {
            inState(i);
            ground.AddBand("Ground_SmallDisc", ways[i], rim);
        }
    }
    for (size_t i = 0; i < fields.size(); ++i) {
        inState(i);
        ground.AddBand("Ground_SmallDisc", ways[i], {20, 0, "#F6FAFE"});
        for (const Line& area : fields[i].areas)
            ground.AddArea("#F6FAFE", area);
    }
    // Hollows in it
    for (size_t i = 0; i < fields.size(); ++i) {
        std::vector<Box> hollows;
        for (const Line& area : fields[i].areas) {
            for (size_t point = 0; fields[i].hasHollows && point < area.size(); point += 9) {
                const Vec2 at =
                    Lerp(area[point], area[(point + area.size() / 2) % area.size()], ground.Between(.2f, .5f));
                if (IsInside(area, at))
                    hollows.push_back(Stamp(at, ground.Between(70, 150), ground.Between(20, 40)));
            }
        }
        inState(i);
        ground.AddStamps("Ground_Patch", "#BFD9EC90", hollows);
    }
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
