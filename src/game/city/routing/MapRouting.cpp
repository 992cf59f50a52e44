/*
 * Finds a route over a grid of walkable cells on which a turn costs as much as two straight steps.
 * BFS writes a cost into the cells it reaches, BackSearch copies the costs that can lie on a way
 * to the end, and FinalDFS follows those forward and returns the turning points of the path with
 * the fewest cells. Each pass reads what the one before it wrote, so their order is fixed. A
 * failure adds a line to the reports and leaves the route empty.
 */
#include "game/city/routing/MapRouting.h"

#include <bit>

namespace fernhill {

namespace {

// Every pass tries them in this order, which decides between routes of equal cost.
constexpr Position Directions[] = {{-1, 0}, {1, 0}, {0, 1}, {0, -1}, {-1, -1}, {1, 1}, {-1, 1}, {1, -1}};
constexpr int DirectionCount = 8, NoDirection = -1;
// The difference between two neighbouring costs tells the kind of step: 100 or 141 straight on,
// 300 or 341 with a turn. The back search and the final walk rely on these four values being
// distinct.
constexpr int STEP = 100, STEP_SQRT2 = 141, DIR_COST = 200;
constexpr int MaxWaves = 3000, MaxStalledWaves = 5, MaxIterations = 10000;

int StepCost(int dir)
{
    // The first four directions are the straight ones, so a new order must keep the two groups
    // apart.
    return dir < 4 ? STEP : STEP_SQRT2;
}

bool IsPlainStep(int cost)
{
    return cost == STEP || cost == STEP_SQRT2;
}

bool IsAnyStep(int cost)
{
    return IsPlainStep(cost) || IsPlainStep(cost - DIR_COST);
}

// The paths of the last pass as a tree: paths that fork share their beginning.
class Paths {
public:
    struct End {
        Position cell;
        int currentDir = NoDirection;
        int before = -1, length = 1;
    };

    explicit Paths(Position from) : m_ends{{from}} {}

    const End& operator[](int path) const { return m_ends[size_t(path)]; }

    int Extend(int path, int dir)
    {
        const End end = (*this)[path];
        m_ends.push_back({end.cell + Directions[dir], dir, path, end.length + 1});
        return int(m_ends.size()) - 1;
    }

    // Walks back from the end and keeps a cell when the direction into it differs from the one out
    // of it. The path (0,0), (1,0), (2,0), (2,1) gives (0,0), (2,0), (2,1): both ends stay because
    // NoDirection differs from any real direction.
    std::vector<Position> TurningPoints(int path) const
    {
        std::vector<Position> points;
        for (int nextDir = NoDirection; path >= 0; path = (*this)[path].before) {
            const End& end = (*this)[path];
            if (std::exchange(nextDir, end.currentDir) != end.currentDir)
                points.push_back(end.cell);
        }
        std::ranges::reverse(points);
        return points;
    }

private:
    std::vector<End> m_ends;
};

} // namespace

std::vector<Position> MapRouting::Routing(Position from, Position to)
{
    if (from == to)
        return {};
    if (!BFS(from, to)) {
        m_reports.emplace_back("BFS error");
        return {};
    }
    BackSearch(to);
    // Relaxed gets its turn only when no path to the end satisfies the strict rule.
    for (const Mode mode : {Mode::Strict, Mode::Relaxed}) {
        if (std::vector<Position> route = FinalDFS(from, to, mode); !route.empty())
            return route;
    }
    m_reports.emplace_back("BackSearch error");
    return {};
}

// The rising threshold expands cells roughly in the order of their costs, without a priority queue.
bool MapRouting::BFS(Position from, Position to)
{
    if (!m_routing.Contains(from))
        return false;
    m_bfsMap = {m_routing.Width(), m_routing.Height()};
    m_dirMask = {m_routing.Width(), m_routing.Height()};
    m_bfsMap[from] = 1;
    // With all bits set, the first step is never charged as a turn.
    m_dirMask[from] = 0xff;

    std::vector<Position> open{from};
    int stalled = 0;
    for (int wave = 1; wave <= MaxWaves; ++wave) {
        // The first wave allows costs up to 101, so the straight neighbours of the start get in,
        // while the diagonal ones, at 142, wait for the second.
        const Wave result = Expand(open, 1 + wave * STEP, to);
        if (result == Wave::Arrived)
            return true;
        stalled = result == Wave::Improved ? 0 : stalled + 1;
        // A step adds at most 341, so an unreached cell beside a reached one is let in by the
        // fourth wave at the latest. Five stalled waves in a row mean that nothing more can be
        // reached.
        if (stalled == MaxStalledWaves) {
            m_reports.emplace_back("breakCount == 5");
            return false;
        }
        // A cell joins the list only when it is first reached, so one that is dropped here never
        // spreads again.
        std::erase_if(open, [this](Position cell) { return !HasUnreachedNeighbour(cell); });
    }
    m_reports.emplace_back("forceBreakCount > 100");
    return false;
}

MapRouting::Wave MapRouting::Expand(std::vector<Position>& open, int threshold, Position to)
{
    Wave result = Wave::Stalled;
    for (size_t i = 0; i < open.size(); ++i) { // it grows meanwhile
        const Position cell = open[i];
        for (int dir = 0; dir < DirectionCount; ++dir) {
            const Position next = cell + Directions[dir];
            if (!m_routing.At(next))
                continue;
            const bool turns = !(m_dirMask[cell] >> dir & 1);
            // From a cell of cost 201, a straight step leads to 301 straight on and to 501 with a
            // turn.
            const int cost = m_bfsMap[cell] + StepCost(dir) + (turns ? DIR_COST : 0);
            int& known = m_bfsMap[next];
            if (cost > threshold || (known != 0 && cost >= known))
                continue;
            if (std::exchange(known, cost) == 0)
                open.push_back(next);
            m_dirMask[next] |= uint8_t(1 << dir);
            if (next == to)
                return Wave::Arrived;
            result = Wave::Improved;
        }
    }
    return result;
}

bool MapRouting::HasUnreachedNeighbour(Position cell) const
{
    return std::ranges::any_of(Directions,
                               [&](Position way) { return m_routing.At(cell + way) && m_bfsMap[cell + way] == 0; });
}

void MapRouting::BackSearch(Position to)
{
    m_backMap = {m_routing.Width(), m_routing.Height()};
    m_backMap[to] = m_bfsMap[to];
    std::vector<Position> kept{to};
    for (size_t i = 0; i < kept.size(); ++i) {
        const Position cell = kept[i];
        for (const Position way : Directions) {
            const Position before = cell + way;
            const int cost = m_bfsMap.At(before);
            // The kept cost also marks the cell as visited. Only positive differences pass, so
            // costs fall on every step back.
            if (cost != 0 && m_backMap[before] == 0 && IsAnyStep(m_bfsMap[cell] - cost)) {
                m_backMap[before] = cost;
                kept.push_back(before);
            }
        }
    }
}

unsigned MapRouting::Continuations(Position cell, int currentDir, Mode mode) const
{
    if (m_backMap[cell] == 0)
        return 0;
    unsigned strict = 0, relaxed = 0;
    for (int dir = 0; dir < DirectionCount; ++dir) {
        const int cost = m_backMap.At(cell + Directions[dir]);
        if (cost == 0)
            continue;
        const int step = cost - m_backMap[cell];
        const bool fits = currentDir == NoDirection || IsPlainStep(dir == currentDir ? step : step - DIR_COST);
        strict |= unsigned(fits) << dir;
        relaxed |= unsigned(IsAnyStep(step)) << dir;
    }
    // Relaxed ignores the direction only at cells where no strict step exists; elsewhere both
    // modes give the same bits.
    return strict != 0 || mode == Mode::Strict ? strict : relaxed;
}

// An iteration moves the open paths one step each, up to the first that arrives, ends or forks.
std::vector<Position> MapRouting::FinalDFS(Position from, Position to, Mode mode)
{
    Paths paths(from);
    std::vector<int> open{0};
    std::optional<int> shortest;
    for (int iteration = 0; !open.empty() && iteration < MaxIterations; ++iteration) {
        for (size_t i = 0; i < open.size(); ++i) {
            const int path = open[i];
            const Paths::End end = paths[path];
            if (end.cell == to && (!shortest || end.length < paths[*shortest].length))
                shortest = path;
            // The end gets no continuations, so a path that arrives is closed just like a dead
            // end.
            unsigned ways = end.cell == to ? 0 : Continuations(end.cell, end.currentDir, mode);
            if (ways == 0) {
                open.erase(open.begin() + std::ptrdiff_t(i));
                break;
            }
            open[i] = paths.Extend(path, std::countr_zero(ways));
            const bool forks = !std::has_single_bit(ways);
            // Clears the lowest bit each time: for 0b101, direction 0 has replaced the path in
            // place, and direction 2 is appended as a new one.
            while (ways &= ways - 1)
                open.push_back(paths.Extend(path, std::countr_zero(ways)));
            if (forks)
                break;
        }
    }
    // Paths are left open only when the iterations ran out; the shortest arrival so far is still
    // returned.
    if (!open.empty())
        m_reports.emplace_back("FinalDFS n >= 1000");
    return shortest ? paths.TurningPoints(*shortest) : std::vector<Position>();
}

} // namespace fernhill
