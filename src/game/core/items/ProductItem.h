#pragma once

#include "engine/base/records/Record.h"

namespace fernhill {

// One entry of a content list.
struct ProductItem {
    int mergeId = 0; // 0 where there is no item
    int value = 0;   // a weight or a count, as the list says

    bool operator==(const ProductItem&) const = default;
};
RECORD(ProductItem, mergeId, value)

} // namespace fernhill
