#pragma once

#include "engine/canvas/Scrolling.h"
#include "game/core/player/SkinManager.h"
#include "game/hud/profile/Avatar.h"
#include "ui/windows/UIWindow.h"

#include <deque>

namespace fernhill {

// The player picks a head and a frame, each on its own page. The choice counts only when it is saved.
class UIChangeHead final : public UIWindow {
public:
    enum class PageType : int32_t { Head, Frame };

    Callback<> onSaved;

private:
    // One entry of the page, together with what is chosen on the other page.
    struct UICell : NamesChildren {
        explicit UICell(Node& cell) : NamesChildren(cell), node(cell), avatar(cell) {}

        Ref<Node> node;
        Avatar avatar;
        Child<Node> select{this, "ImageSelect"}, lock{this, "ImageLock"};
        Child<Button> button{this, "ButtonSelect"};
    };

    std::string GetUIName() const override { return "UIChangeHead"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override;

    const std::vector<SkinData>& Entries() const;
    int GetSelectId() const { return m_pageType == PageType::Head ? m_selectHeadId : m_selectFrameId; }
    void SetSelectId(int id);
    void SwitchPage(PageType page);
    void AddCell();
    void RefreshCells();
    void OnClickCell(size_t index);
    void OnClickSave();

    Child<Button> m_buttonMask{this, "ButtonMask"}, m_buttonClose{this, "ButtonClose"},
        m_buttonSave{this, "ButtonSave"};
    Child<Button> m_buttonHead{this, "ButtonHead"}, m_buttonFrame{this, "ButtonFrame"};
    Child<Node> m_tabHead{this, "TabHead"}, m_tabFrame{this, "TabFrame"};
    Child<ScrollView> m_listView{this, "ListView"};
    Child<Node> m_cellTemplate{this, "Cell"};

    PageType m_pageType = PageType::Head;
    int m_selectHeadId = 0, m_selectFrameId = 0;
    std::deque<UICell> m_cells;
};

} // namespace fernhill
