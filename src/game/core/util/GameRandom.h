#pragma once

#include "engine/base/values/Random.h"
#include "framework/Engine.h"

namespace fernhill {

// Random numbers from the shared generator.
struct GameRandom {
    static float Next(float min, float max) { return Random::Shared().Range(min, max); }
    static int Next() { return Random::Shared().Range(0, 10000); }                      // 10000 is excluded
    static int Range(int aMin, int aMax) { return Random::Shared().Range(aMin, aMax); } // `aMax` is excluded
};

} // namespace fernhill
