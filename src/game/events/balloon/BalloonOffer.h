#pragma once

#include "game/core/items/MergeTask.h"

#include <span>

// What a balloon carries for an order, and at what price. Items are merge ids.
namespace fernhill::BalloonOffer {

// The sell values of the wanted items of which none lies on the board.
int MissingValue(const MergeTask::TaskItem& order);

// Up to two missing items while the missing value is within the table's value line. Beyond it only the most valuable
// one: a level lower when it is worth more than the line, two levels when more than twice the line.
std::vector<int> ItemsFor(const MergeTask::TaskItem& order);

int Cost(std::span<const int> items); // diamonds

} // namespace fernhill::BalloonOffer
