#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// The producers inside one basket: the player chooses the active one or puts one onto the board.
class UIContainerBag final : public UIWindow {
public:
    UIContainerBag();
    ~UIContainerBag() override;

    void PopWindow(int bagGroupId); // the group of the basket item

private:
    std::string GetUIName() const override { return "UIContainerBag"; }
};

} // namespace fernhill
