#pragma once

#include "game/core/items/MergeData.h"
#include "simulation/Action.h"

namespace fernhill::simulation {

// A sensible player who spends no diamonds. Serves and pays at once, merges like the auto-play, uses what lies about,
// and produces for one order at a time. It looks at the game anew for every choice, so others may act in between.
class Player {
public:
    using Choice = std::optional<Action>;

    Player();
    Choice Choose(); // none: only waiting helps

    bool IsOfChain(int groupId) const { return ProducerGroupOf(groupId) != 0; }

private:
    using Item = MergeBoard::Item;

    Choice ServeOrder();
    Choice Merge() const;
    Choice UseItems() const;
    Choice Unpack() const;
    Choice MakeRoom() const;
    Choice Produce();

    Choice Use(Position cell, const Item& item) const;
    Choice UseSpecial(Position cell, const Item& item, const MergeData::SpecialItem& special) const;
    Choice DragOntoWish(Position cell, int levelsAbove, int highestLevel) const;

    std::vector<const MergeTask::TaskItem*> OrdersByUrgency();
    int ProducerGroupOf(int groupId) const; // of a chain's items; 0 for all others

    std::vector<int> m_producerGroups; // by item group
    MergeTask::TaskItem m_lorrysOrder; // while a mission lacks materials
    int m_served = 0;
    int m_room = 0; // empty cells, during a choice
};

} // namespace fernhill::simulation
