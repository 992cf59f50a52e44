#pragma once

#include "engine/base/Task.h"
#include "framework/Engine.h"

#include <string>

namespace fernhill {

// Acts on what was typed into the contact window, in upper case. The two hidden codes never reach the backend; any
// other is redeemed there, and its reward is credited and shown.
Task<> OpenRewardCode(std::string code);

} // namespace fernhill
