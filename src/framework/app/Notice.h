#pragma once

#include "engine/base/tasks/Task.h"
#include "framework/Engine.h"

#include <string>

namespace fernhill::engine {
class Node;
class World;
}

namespace fernhill {

// A message from the program itself, above everything else. It uses no content, which may be what is missing, so its
// texts are English.
struct Notice {
    std::string title, text;
    std::string details;  // in small print: a path, the system's reason
    std::string accept;   // the main button
    std::string decline;  // empty: there is no second button
    bool isOpaque = true; // false: the game shows through

    // For an error that ends the game. A PlayerError brings its own words.
    static Notice Of(const std::exception& error);

    // Stays until a button ("Notice/Canvas/Card/Accept" or "Decline") is clicked. True for the main one.
    static Task<bool> Ask(World& world, Notice notice);

    static bool IsOpen(const World& world);

    // A strip at the top of the screen ("Banner") that takes no input. It stays until its node is destroyed.
    static Node& ShowBanner(World& world, const std::string& title, const std::string& text);
};

} // namespace fernhill
