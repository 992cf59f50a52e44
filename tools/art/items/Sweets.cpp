#include "art/items/Bodies.h"
#include "art/items/Chains.h"

namespace fernhill::art {

std::span<const OwnEmoji> SweetItems()
{
    return {};
}

} // namespace fernhill::art
