#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// The bag: stored items, retired producers and building materials, one tab each.
class UIItemBag final : public UIWindow {
public:
    enum class BagType : uint8_t { Item, Container, Material };

    UIItemBag();
    ~UIItemBag() override;

    void SetOpenType(BagType type, bool onlyShowMaterial); // for the next showing

private:
    std::string GetUIName() const override { return "UIItemBag"; }
};

} // namespace fernhill
