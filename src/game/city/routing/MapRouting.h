#pragma once

#include "game/city/routing/Grid.h"

#include <string>

namespace fernhill {

// One search for a route that prefers straight lines, in three passes: a wavefront of costs from the start, a search
// back that keeps the cells on chains of consistent costs, and a walk along those chains. Safe on any thread.
class MapRouting {
public:
    explicit MapRouting(const WalkGrid& routing) : m_routing(routing) {}

    // The start, the turning points and the end. Empty when there is no route, or when both are the same cell.
    std::vector<Position> Routing(Position from, Position to);

    const std::vector<std::string>& Reports() const { return m_reports; } // why it found none

private:
    enum class Mode { Strict, Relaxed };
    enum class Wave { Stalled, Improved, Arrived };

    bool BFS(Position from, Position to);
    Wave Expand(std::vector<Position>& open, int threshold, Position to);
    bool HasUnreachedNeighbour(Position cell) const;
    void BackSearch(Position to);
    std::vector<Position> FinalDFS(Position from, Position to, Mode mode);  // the shortest that it finds
    unsigned Continuations(Position cell, int currentDir, Mode mode) const; // a bit for each direction

    const WalkGrid& m_routing;
    Grid<int> m_bfsMap;      // costs; 0: never reached
    Grid<uint8_t> m_dirMask; // the directions in which a cell can be left without a turn
    Grid<int> m_backMap;     // the costs that the back search kept
    std::vector<std::string> m_reports;
};

} // namespace fernhill
