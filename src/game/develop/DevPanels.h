#pragma once

#include "game/develop/DevRowList.h"
#include "ui/windows/UI.h"

namespace fernhill {

// The developer panel: currencies, progress, switches and resets of every feature. Opens in develop mode only.
class UIDevelop final : public UIWindow {
public:
    static void Open();
    static void FollowTabKey(); // every frame of the map state: Tab opens and closes it

private:
    std::string GetUIName() const override { return "UIDevelop"; }
    void OnCreate() override;
    void OnPreShow() override { m_rows->Refresh(); }
    void OnBackKey() override { CloseThis(); }

    Child<Button> m_buttonClose{this, "ButtonClose"};
    DevRowList::Parts m_parts{this};
    std::optional<DevRowList> m_rows;
};

// The developer panel for the town: its maps, buildings, stories and the material car. A row of UIDevelop opens it.
class UITest final : public UI {
public:
    static void ShowOrHideUITest();

private:
    std::string GetUIName() const override { return "UITest"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override { CloseThis(); }

    Child<Button> m_closeBtn{this, "CloseBtn"};
    DevRowList::Parts m_parts{this};
    std::optional<DevRowList> m_rows;
};

} // namespace fernhill
