#pragma once

#include "engine/base/Callback.h"
#include "framework/Engine.h"

#include <string>

namespace fernhill::engine {
class World;
}

namespace fernhill {

// Covers everything with a message: the game can't go on. It needs none of the game's content, which may be what
// is missing.
void ShowErrorScreen(World& world, const std::string& message, Callback<> onClose);

} // namespace fernhill
