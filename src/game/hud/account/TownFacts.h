#pragma once

#include "engine/base/time/DateTime.h"
#include "framework/Engine.h"

#include <string>

namespace fernhill {

class SaveContent;

// How far a save has come.
struct SaveProgress {
    int level = 1, exp = 0;
    auto operator<=>(const SaveProgress&) const = default;
};

// What the player knows a town by.
struct TownFacts {
    SaveProgress progress;
    bool isPlayed = false;        // somebody has touched something in it
    DateTime playedAt;            // UTC; year 1 when the save doesn't tell
    int missionProgress = 0;      // this and the next as LocalUser has them
    std::string missionsFinished; // in the current step
    int stars = 0;
    std::string cafe; // empty until it has a name

    static TownFacts Of(const SaveContent& save); // runs on any thread
};

} // namespace fernhill
