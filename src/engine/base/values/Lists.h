/*
 * Tells whether a range holds a value, by a linear search that stops at the first equal element.
 */
#pragma once

#include <algorithm>

namespace fernhill::engine {

template <std::ranges::range List, class Value>
    requires std::equality_comparable_with<std::ranges::range_reference_t<const List>, const Value&>
bool Contains(const List& list, const Value& value)
{
    return std::ranges::find(list, value) != std::ranges::end(list);
}

} // namespace fernhill::engine
