#pragma once

#include "engine/canvas/Controls.h"
#include "ui/windows/Child.h"

#include <span>

namespace fernhill {

// The one or two items in the basket of the style `balloon`, which flies over the board and stands in the window.
class BalloonCargo {
public:
    explicit BalloonCargo(NamesChildren* owner) : item(owner, "BalloonItem"), itemGroup(owner, "BalloonItems_", 1, 2) {}

    void Show(std::span<const int> mergeIds) const;

private:
    Child<Image> item;
    Children<Image> itemGroup;
};

} // namespace fernhill
