#pragma once

#include "framework/Engine.h"

namespace fernhill {

// What the whole game knows about this run.
struct GlobalVars {
    // The player's second pair of switches, beside GameApp's: a sound needs both. Until they are read, they count as on.
    static inline bool UseSFX = true, UseMusic = true;
};

} // namespace fernhill
