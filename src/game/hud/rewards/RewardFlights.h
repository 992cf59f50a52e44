#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/scene/Node.h"
#include "framework/Engine.h"

namespace fernhill {

struct MergeReward;

// Takes a credited reward from its picture in a window to the place where it now lives. `arrived` runs exactly once.
struct RewardFlights {
    // `yPos` as for UIResPanel::PlayCollectEffect.
    static void Fly(const MergeReward& reward, Node& icon, int yPos, Completion arrived);
    static void FlyCopy(const Node& icon, Vec3 to, Completion arrived);

    // For a claim that opens no reward window: stars, diamonds and energy fly to their counters, all else floats off.
    static void Claim(const MergeReward& reward, Node& icon, Completion arrived = {});
    static void FloatOff(const Node& icon, Completion arrived = {}); // a copy of the picture rises and fades

    // The screen below comes back to receive the flights; the counters keep their numbers until those land.
    static void ShowTargets();
};

} // namespace fernhill
