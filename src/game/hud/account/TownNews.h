#pragma once

#include <string>

namespace fernhill {

// What has happened to this computer's town without the player. It is told on the map, once, also when the game ends
// before.
struct TownNews {
    static void KeepReplaced(const std::string& copy); // the file that the replaced town lies in
    static void KeepNewer();                           // the town was played on another computer
    static void Tell();
};

} // namespace fernhill
