#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// The collection book: every chain with what the player has found of it, and a reward for each discovery.
class UIItemBook final : public UIWindow {
public:
    UIItemBook();
    ~UIItemBook() override;

private:
    std::string GetUIName() const override { return "UIItemBook"; }
};

} // namespace fernhill
