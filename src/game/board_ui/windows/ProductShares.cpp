#include "game/board_ui/windows/ProductShares.h"

namespace fernhill::ProductShares {

namespace {

constexpr size_t RowLength = 4;

int TotalWeight(const Products& products)
{
    int total = 0;
    for (const MergeData::ProductItem& product : products)
        total += product.value;
    return std::max(total, 1);
}

// In whole numbers: in floating point, 30 of 100 would be rounded up to 31.
int RoundedUp(int weight, int total)
{
    return int((int64_t(weight) * 100 + total - 1) / total);
}

void CorrectTo100(std::vector<Change>& changes, int Change::* share)
{
    int sum = 0;
    for (const Change& change : changes)
        sum += change.*share;
    if (sum > 0)
        (*std::ranges::max_element(changes, {}, share)).*share += 100 - sum;
}

} // namespace

std::vector<int> Rounded(const Products& products)
{
    const int total = TotalWeight(products);
    std::vector<int> shares;
    for (const MergeData::ProductItem& product : products)
        shares.push_back(int(std::lround(100.0 * product.value / total)));
    return shares;
}

std::vector<Change> Changes(const Products& before, const Products& now)
{
    const int totalBefore = TotalWeight(before), totalNow = TotalWeight(now);
    std::vector<Change> changes;
    for (const MergeData::ProductItem& product : now) {
        const auto old = std::ranges::find(before, product.mergeId, &MergeData::ProductItem::mergeId);
        changes.push_back({.mergeId = product.mergeId,
                           .before = old == before.end() ? 0 : RoundedUp(old->value, totalBefore),
                           .now = RoundedUp(product.value, totalNow)});
    }
    CorrectTo100(changes, &Change::before);
    CorrectTo100(changes, &Change::now);
    return changes;
}

std::array<size_t, 2> Rows(size_t count)
{
    if (count <= RowLength)
        return {count, 0};
    return {std::min(count - count / 2, RowLength), std::min(count / 2, RowLength)};
}

} // namespace fernhill::ProductShares
