#pragma once

#include "engine/canvas/Scrolling.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// Lets the player choose the board's look among the skins they own. A locked row ends the list.
class UIChangeSkin final : public UIWindow {
public:
    void SetSkin(int skinId);

private:
    std::string GetUIName() const override { return "UIChangeSkin"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override { CloseThis(); }
    void OnScrollCell(Node& node, int index);

    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonClose{this, "m_buttonClose"};
    Child<RecyclingList> m_skinListView{this, "SkinListView"};
    Child<Node> m_board{this, "Board"};
    float m_maxHeight = 0; // of the panel, as the layout has it
};

} // namespace fernhill
