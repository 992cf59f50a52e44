#pragma once

#include "engine/base/Json.h"

#include <filesystem>

namespace fernhill::server {

// Throws with the reason when the game with this content couldn't credit the reward.
void CheckCodeReward(const engine::Value& reward, const std::filesystem::path& content);

} // namespace fernhill::server
