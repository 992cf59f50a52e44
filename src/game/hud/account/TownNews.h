#pragma once

#include <string>

namespace fernhill {

// What has become of the player's towns when two computers played. It is told once, also when the game ends before.
struct TownNews {
    static void KeepReplaced(const std::string& copy); // one gave way to another, and this file holds it
    static void KeepNewer();                           // the town was played on another computer
    static void Tell();                                // as soon as the player pauses
    static void TellFailure();                         // at once: the town that the player chose isn't played
};

} // namespace fernhill
