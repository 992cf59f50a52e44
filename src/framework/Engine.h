#pragma once

// The engine's names are at home in all rooms above it.
namespace fernhill::engine {
}

namespace fernhill {
using namespace engine;
}
