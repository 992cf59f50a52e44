#pragma once

#include "game/core/items/MergeData.h"
#include "simulation/Action.h"

#include <map>

namespace fernhill::simulation {

// Says, from the state before an action and without the board's own code, how the player's goods may change, and
// compares that with what happened. Goods are all items wherever they lie, and the currencies.
class Ledger {
public:
    explicit Ledger(const Action& action); // before it is performed

    std::string Check(bool isDone); // afterwards; empty when all adds up
    bool HasChanged() const { return m_hasChanged; }
    const std::string& Rule() const { return m_rule; } // which one applied: "merge", "gift", "Scissor"

private:
    using Goods = std::map<int, int>; // by merge id, or one of the following
    static constexpr int Stars = -1, Diamonds = -2, Energy = -3;
    static constexpr int Many = 100'000;
    using Item = MergeBoard::Item;
    struct Range {
        int least = 0, most = 0;
    };

    static Goods Count();

    void Expect(int good, int change) { Allow(good, change, change); }
    void Allow(int good, int least, int most);
    void Expect(const MergeReward& reward);
    void ExpectAll(const std::vector<MergeReward>& rewards);
    void AllowGroup(int groupId, int least, int most);
    void AllowOneOf(const std::vector<int>& products, int most = 1);
    void AllowOneOf(const std::vector<MergeData::ProductItem>& products, int most = 1);

    void ExpectAction();
    void ExpectOrder(const MergeTask::TaskItem& order);
    void ExpectTap(Item& item);
    void ExpectProduction(const Item& producer, const MergeData::ContainerItem& config);
    void ExpectBoostedProduction(const Item& producer, int energy, int most);
    void ExpectDrag(const Item& item, const Item& target);
    void ExpectSpecial(const Item& item, const Item& target, MergeData::SpecialGameItem kind);
    void AllowTrade(const Item& item);
    void AllowEnd(const Item& item, const MergeData::ProductItem& successor);
    void ExpectTimers();

    const Action m_action;
    const Goods m_before = Count();
    const int m_levelBefore;
    std::map<int, Range> m_expected;
    std::string m_rule;
    bool m_mayGainAnything = false; // rewards that another table decides
    bool m_hasChanged = false;
};

} // namespace fernhill::simulation
