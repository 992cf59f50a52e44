#pragma once

namespace fernhill {

// The building group that gets a name instead of a choice of variants.
struct Restaurant {
    static bool IsOnLoadedMap();
    static void Choose(int variant); // unlocks it, saves, and puts it on the map anew with its name
};

} // namespace fernhill
