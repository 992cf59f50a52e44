#pragma once

#include "engine/base/records/Json.h"

#include <filesystem>

namespace fernhill::server {

// Throws with the reason when the game with this content couldn't credit the reward.
void CheckCodeReward(const engine::Value& reward, const std::filesystem::path& content);

} // namespace fernhill::server
