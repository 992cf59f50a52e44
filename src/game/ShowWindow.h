#pragma once

#include "engine/base/time/DateTime.h"
#include "engine/base/values/Math.h"
#include "framework/Engine.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace fernhill {

class HeadlessGame;

// Takes a picture of one window, as a new player sees it on a certain day and level, or in a town that was played.
struct ShowWindow {
    // A window, a layout or a scene of the tale (Story_5-3-1); also Intro, UIMainLoading, UILoading, MapState for the
    // map with its buttons, Town for the map alone, and `all` windows.
    std::string name;
    std::string file;                // a PNG; a folder for all
    Vec2 size{1080, 2400};           // pixels
    std::optional<DateTime> day;     // on which the player begins; else a Monday
    int level = 1;                   // of a new player
    std::string town;                // else a folder with a save, which stays as it is
    double seconds = 1;              // after it was opened, and after each click
    std::vector<std::string> clicks; // on parts of windows, one after the other: "UILogin/BtnSupport"

    int Run() const; // gives an exit code

    // Opens one window after the other and calls `look` with its name. Without the tables of what they were opened for,
    // some are nearly empty; none may end the program.
    static void ForEach(HeadlessGame& game, double seconds, const std::function<void(const std::string&)>& look);

private:
    int ShowAll(HeadlessGame& game) const;
};

} // namespace fernhill
