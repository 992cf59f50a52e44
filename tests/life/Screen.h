#pragma once

#include "engine/base/calls/Ref.h"
#include "engine/base/values/Math.h"

#include <string>
#include <vector>

namespace fernhill::engine {
class Node;
}

namespace fernhill::tests {

// What a person sees and could touch now.
namespace screen {

struct Thing {
    std::string window, name; // "UIShop", "BuyBtn"
    Vec2 point;               // on the screen, in pixels
    Ref<Node> node;
    bool isOfPopUp = false; // or of another window that isn't part of town or board

    std::string Path() const { return window + "/" + name; }
};

// Every control that a tap would reach: of windows, the town's buttons and the dialogue.
std::vector<Thing> Things();

} // namespace screen

} // namespace fernhill::tests
