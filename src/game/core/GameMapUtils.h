#pragma once

#include "engine/base/DateTime.h"
#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "engine/base/Task.h"
#include "framework/Engine.h"

namespace fernhill {

struct GameMapUtils {
    static constexpr Vec3 ITEM_SCALE{100, 100, 1}; // of things that are made in tiles, on the map
    static constexpr int FIRST_FINGER_INDEX = 0, SECOND_FINGER_INDEX = 1, TWO_FINGER_COUNT = 2;

    static TimeSpan GetTodayLeftTime(); // until the player's midnight

    template <class List>
    static void Shuffle(List& list) { Random::Shared().Shuffle(list); }

    // Deletes all that the player has: save, settings and downloads, and with ClearUserData the account as well.
    // From then on this run saves nothing, so the game should end soon. False when something could not be deleted.
    static Task<bool> ClearUserData();
    static Task<bool> ClearLocalData();

    // The backend deletes the player's account; false when it could not. Without one there is none.
    static inline std::function<Task<bool>()> DeleteAccount;
};

} // namespace fernhill
