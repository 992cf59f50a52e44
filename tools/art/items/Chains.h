#pragma once

#include "art/Emoji.h"

#include <span>

// The chains whose items the game draws itself, a file each.
namespace fernhill::art {

std::span<const OwnEmoji> BakeryItems();
std::span<const OwnEmoji> FlowerItems();

} // namespace fernhill::art
