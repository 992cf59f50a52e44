#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// A producer has reached a higher level: the shares of its products count from the old to the new values.
class UINewContainer final : public UIWindow {
public:
    void SetData(int groupId, int mergeLevel); // before each showing

private:
    std::string GetUIName() const override { return "UINewContainer"; }
};

// An item has become a producer for the first time.
class UINewContainerFirst final : public UIWindow {
public:
    void SetData(int groupId, int mergeLevel); // before each showing

private:
    std::string GetUIName() const override { return "UINewContainerFirst"; }
};

} // namespace fernhill
