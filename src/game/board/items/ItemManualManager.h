#pragma once

#include "engine/base/calls/Signal.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <array>
#include <optional>
#include <vector>

namespace fernhill {

// The counts of the item book: sorts the chains into its tabs and counts the items that were made and the rewards that
// wait for them. The state of each item is saved with the board; nothing is saved here.
class ItemManualManager final : public Single<ItemManualManager> {
public:
    enum class Tab { Normal, Container, Gift, Booster, LittleGame }; // a chain belongs to the first that lists it
    static constexpr size_t TabCount = 5;

    ItemManualManager();

    static bool IsOpen(); // from the table's level on
    void LoadData();      // counts anew; the board calls it when it has loaded
    void OnItemMerged(int itemId);
    void OnItemClaimed(int itemId);
    void ClaimAllRewards(); // credits them and shows one reward window

    const std::vector<int>& Groups(Tab tab) const { return m_groups[size_t(tab)]; }
    int Count(Tab tab) const { return m_counts[size_t(tab)]; } // rewards that wait
    int TotalCount() const;                                    // over all tabs
    int CollectCount() const { return m_collectCount; }        // items that were made, claimed or not

    Signal<> OnClaimDataChange;

private:
    std::optional<size_t> TabOf(int itemId) const;
    void AddCount(int itemId, int state);

    std::array<std::vector<int>, TabCount> m_groups;
    std::array<int, TabCount> m_counts{};
    int m_collectCount = 0;
};

} // namespace fernhill
