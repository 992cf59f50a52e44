#pragma once

#include "game/core/items/MergeData.h"

// How the weights of a product list are shown as percentages.
namespace fernhill::ProductShares {

using Products = std::vector<MergeData::ProductItem>;

struct Change {
    int mergeId = 0;
    int before = 0, now = 0; // percent; a new product had 0
    bool operator==(const Change&) const = default;
};

// Each to the nearest percent, so that the sum may differ from 100.
std::vector<int> Rounded(const Products& products);

// Each rounded up, and the largest then corrected so that the sum is 100.
std::vector<Change> Changes(const Products& before, const Products& now);

// How many of so many products stand in the first and in the second row.
std::array<size_t, 2> Rows(size_t count);

} // namespace fernhill::ProductShares
