/*
 * Reads the walkable cells, sub-cell patterns and smaller areas of a map from texts, and answers
 * route searches on them. The main area holds the whole grid, and the smaller ones are set up from
 * it once everything is read. A search goes to the deepest area found to hold both ends, so a
 * change to a cell has to reach the main area and the smaller ones alike. The positions locked by
 * walks are a separate list that the searches here do not consult.
 */
#include "game/city/routing/MapRoutingManager.h"

#include "engine/base/values/Text.h"
#include "game/city/routing/IsoGrid.h"
#include "game/core/debug/DeveloperAids.h"
#include "game/core/text/CapsConfig.h"
#include "game/core/text/Config.h"

#include <charconv>

namespace fernhill {

namespace {

std::vector<std::string> LinesOf(std::string_view text)
{
    // Without the carriage returns, texts with Windows line ends split into the same lines.
    return Split(Replace(text, "\r", ""), '\n');
}

void ReportBadLine(std::string_view line)
{
    Game_Debug::LogError("寻路数据解析错误" + std::string(line));
}

// "x y"; whatever follows is ignored.
std::optional<Position> ParseCell(std::string_view line)
{
    Position cell;
    const char* const end = line.data() + line.size();
    const auto [gap, error] = std::from_chars(line.data(), end, cell.x);
    // The checks run in order, so the character after the first number is read only if there is
    // one. Exactly one space must part the numbers: "3 4" is a cell, "3  4" and "3" are not.
    if (error != std::errc() || gap == end || *gap != ' ' || std::from_chars(gap + 1, end, cell.y).ec != std::errc())
        return std::nullopt;
    return cell;
}

AreaData::Detail ParseDetail(std::string_view flags)
{
    AreaData::Detail detail;
    // Flags that are absent count as open: "0" closes only the first sub-cell, and an empty text
    // leaves the whole cell open.
    for (size_t i = 0; i < detail.size(); ++i)
        detail[i] = i >= flags.size() || flags[i] == '1';
    return detail;
}

// The numbers after a line's first word; none when one of them is no number.
std::vector<int> NumbersOf(const std::vector<std::string>& words)
{
    std::vector<int> numbers;
    // Needs at least one word, which the caller ensures by skipping empty lines.
    for (const std::string& word : std::span(words).subspan(1)) {
        const std::optional<int> number = ParseInt(word);
        if (!number)
            return {};
        numbers.push_back(*number);
    }
    return numbers;
}

// At each level the first area that holds both points is taken, and its later siblings are not
// tried, so the order of overlapping areas matters.
const AreaData* DeepestWithBoth(const std::vector<AreaData>& areas, Vec2 a, Vec2 b)
{
    for (const AreaData& area : areas) {
        if (!area.PositionInArea(a) || !area.PositionInArea(b))
            continue;
        const AreaData* const deeper = DeepestWithBoth(area.SubAreas(), a, b);
        return deeper ? deeper : &area;
    }
    return nullptr;
}

} // namespace

// ---- Loading

void MapRoutingManager::LoadData(int map)
{
    const auto read = [](const std::string& name) {
        const std::optional<std::string> text = Config::ReadContentBundle("Map/Routing/" + name);
        // A missing text is logged and then read as an empty one, so loading goes on.
        if (!text)
            Game_Debug::LogError("There is no routing text " + name);
        return text.value_or("");
    };
    const std::string index = ToText(map);
    LoadData({read("area" + index), read("area_routing" + index), read("area_detail" + index), read("areas")});
}

void MapRoutingManager::LoadData(const Texts& texts)
{
    ConfigOperator bounds;
    bounds.Read(texts.area, true);
    const auto edge = [&bounds](std::string_view key) { return ParseInt(bounds.GetStringValue(key)).value_or(0); };
    // The bounds must be set first, because cells and patterns outside them are rejected as bad
    // lines. An edge that is missing or is no number becomes 0.
    m_areaMain = AreaData({edge("left"), edge("right"), edge("top"), edge("bottom")});
    ReadCells(texts.routing);
    ReadDetails(texts.detail);
    ReadAreas(texts.areas);
    // Comes last, when the main area has its cells and patterns and the smaller areas have their
    // rects.
    for (AreaData& area : m_areas)
        area.InitFrom(m_areaMain);
}

void MapRoutingManager::ReadCells(std::string_view text)
{
    for (const std::string& line : LinesOf(text)) {
        if (const auto cell = ParseCell(line); cell && m_areaMain.Bounds().Contains(*cell))
            m_areaMain.ChangeRouting(*cell, true);
        else if (!line.empty())
            ReportBadLine(line);
    }
}

void MapRoutingManager::ReadDetails(std::string_view text)
{
    const std::vector<std::string> lines = LinesOf(text);
    for (size_t i = 0; i < lines.size(); ++i) {
        const std::string& line = lines[i];
        if (line.empty())
            continue;
        // Takes the flags line along even when the cell turns out to be bad, so that the next pair
        // still starts at the right line. An empty line right after a cell counts as its flags and
        // opens all of it.
        const AreaData::Detail detail = ParseDetail(++i < lines.size() ? lines[i] : "");
        if (const auto cell = ParseCell(line); cell && m_areaMain.Bounds().Contains(*cell))
            m_areaMain.SetDetail(*cell, detail);
        else
            ReportBadLine(line);
    }
}

void MapRoutingManager::ReadAreas(std::string_view text)
{
    m_areas.clear();
    // The area that the next rect lines belong to. It is set again whenever the list grows, since
    // growing may move the areas.
    AreaData* last = nullptr;
    for (const std::string& line : LinesOf(text)) {
        const std::vector<std::string> words = Split(line, ' ', false);
        if (words.empty())
            continue;
        const std::vector<int> numbers = NumbersOf(words);
        if (words[0] == "area") {
            last = &m_areas.emplace_back();
        } else if (words[0] == "subarea") {
            const bool hasParent = numbers.size() == 1 && GetMapArea(numbers[0]);
            // The index counts the areas read so far, so a parent must come before its sub-areas.
            // After a bad index there is no current area, and the rects that follow are logged
            // instead of landing in the wrong one.
            last = hasParent ? &m_areas[size_t(numbers[0])].AddSubArea() : nullptr;
            if (!hasParent)
                ReportBadLine(line);
        } else if (words[0] == "rect") {
            if (last && numbers.size() == 4)
                last->AddRect({numbers[0], numbers[1], numbers[2], numbers[3]});
            else
                ReportBadLine(line);
        }
    }
}

// ---- Grid points

Vec3 MapRoutingManager::GetGridTransformPos(Vec2 point)
{
    return IsoGrid::ToMap(point);
}

Vec2 MapRoutingManager::GetGridPos(Vec2 position)
{
    return IsoGrid::ToGrid(position);
}

bool MapRoutingManager::IsSameSpot(Vec2 a, Vec2 b)
{
    return std::abs(a.x - b.x) < 0.5f && std::abs(a.y - b.y) < 0.5f;
}

Vec2 MapRoutingManager::TrimPosition(Vec2 point) const
{
    return m_areaMain.TranslateDividedToPoint(m_areaMain.TranslatePointToDivided(point));
}

// ---- Routes

RouteSearch MapRoutingManager::PrepareSearch(Vec2 from, Vec2 to, bool forceDetailMap) const
{
    const AreaData* const area = GetIfInSameArea(from, to);
    return (area ? *area : m_areaMain).PrepareSearch(from, to, forceDetailMap);
}

RoutingResult MapRoutingManager::FindPath(Vec2 from, Vec2 to, bool forceDetailMap) const
{
    // Preparing only builds the search; the call at the end runs it at once on this thread.
    return PrepareSearch(from, to, forceDetailMap)();
}

RoutingResult MapRoutingManager::FindPathMainTest(Vec2 from, Vec2 to, bool forceDetailMap) const
{
    return m_areaMain.PrepareSearch(from, to, forceDetailMap)();
}

const AreaData* MapRoutingManager::GetIfInSameArea(Vec2 a, Vec2 b) const
{
    return DeepestWithBoth(m_areas, a, b);
}

const AreaData* MapRoutingManager::GetMapArea(int index) const
{
    return index >= 0 && size_t(index) < m_areas.size() ? &m_areas[size_t(index)] : nullptr;
}

// ---- Cells

void MapRoutingManager::ChangeRouting(int x, int y, bool walkable)
{
    m_areaMain.ChangeRouting({x, y}, walkable);
    // The smaller areas are told too, because a search may run on one of them instead of the main
    // area.
    for (AreaData& area : m_areas)
        area.ChangeRouting({x, y}, walkable);
}

void MapRoutingManager::ChangeRoutingEdit(int x, int y, bool walkable)
{
    // Growing comes first, so that the cell lies inside the bounds when it is changed. The smaller
    // areas stay as they are.
    m_areaMain.Grow({x, y});
    m_areaMain.ChangeRouting({x, y}, walkable);
}

MapRoutingManager::Texts MapRoutingManager::GetAreaDataString() const
{
    constexpr int Far = 99999;
    Texts texts;
    // The edges start inverted, so that the first walkable cell sets all four. Cells that have
    // only a pattern do not widen them.
    Rect used{Far, -Far, Far, -Far};
    m_areaMain.Bounds().EachCell([&](Position cell) {
        const auto line = [cell] { return Format("{0} {1}\n", cell.x, cell.y); };
        if (m_areaMain.IsInRouting(cell)) {
            texts.routing += line();
            used = used.Including({cell.x, cell.x, cell.y, cell.y});
        }
        if (const auto detail = m_areaMain.GetRoutingDetail(cell)) {
            // The text of a bitset starts with its highest bit, but ParseDetail expects flag 0
            // first. A pattern with only bit 0 set is therefore turned round to start with "1".
            const std::string lastFirst = detail->to_string();
            texts.detail += line() + std::string(lastFirst.rbegin(), lastFirst.rend()) + "\n";
        }
    });
    texts.area = Format("left {0}\nright {1}\ntop {2}\nbottom {3}", used.left, used.right, used.top, used.bottom);
    return texts;
}

void MapRoutingManager::RemoveLockPosition(Vec2 point)
{
    constexpr float Tolerance = 0.01f;
    const auto found = std::ranges::find_if(m_lockPositions, [point](Vec2 locked) {
        return std::abs(locked.x - point.x) < Tolerance && std::abs(locked.y - point.y) < Tolerance;
    });
    // Only the first match goes, so a point that two walks have locked stays locked for the other.
    // An unknown point changes nothing.
    if (found != m_lockPositions.end())
        m_lockPositions.erase(found);
}

} // namespace fernhill
