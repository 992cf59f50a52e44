#pragma once

// Makes the engine's names visible in all rooms above it.
namespace fernhill::engine {
}

namespace fernhill {
using namespace engine;
}
