#pragma once

#include "simulation/Player.h"

namespace fernhill::simulation {

// A player who now and then does anything at all, sensible or not, and to whom anything happens: gifts of every kind of
// item, waits, restarts.
class Monkey {
public:
    explicit Monkey(uint64_t seed);
    Action Choose(size_t flights); // so many are under way

private:
    Player::Choice Anything(size_t flights);
    MergeReward AnyReward();
    Position AnyCell() { return BoardCells[size_t(m_random.Range(0, int(BoardCells.size())))]; }
    Position AnyCellWith(bool (*test)(const MergeBoard::Item&));
    template <class List>
    auto AnyOf(const List& list)
    {
        return list[size_t(m_random.Range(0, int(list.size())))];
    }

    Random m_random;
    Player m_player;
    std::vector<int> m_specialItems;
};

} // namespace fernhill::simulation
