#pragma once

#include "game/board_ui/windows/CellGrid.h"
#include "ui/windows/UIBase.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// The store's slot for one chain: its retired top producer goes in and out, and pays a reward once.
class StoreCell final : public UIBase {
public:
    explicit StoreCell(Ref<Node> node);

    void Refresh(int groupId);

private:
    void MoveIn();
    void MoveOut();
    void ClaimReward();

    Child<Image> m_imageIcon{this, "ImageIcon"}, m_imageReward{this, "ImageReward"};
    Child<Node> m_imageUnknow{this, "ImageUnknow"}, m_imageNew{this, "ImageNew"};
    Child<Button> m_buttonTip{this, "ButtonTip"}, m_buttonIn{this, "ButtonIn"}, m_buttonOut{this, "ImageBg"};
    Child<Button> m_buttonReward{this, "ButtonReward"};
    Child<ClipPlayer> m_rewardClips{this, "ButtonReward"};
    int m_groupId = -1;
};

// Fills a list with all slots of the store.
void ShowStore(CellGrid<StoreCell>& cells, ScrollView& list);

// The store as a window of its own; the bag shows the same cells in a tab.
class UIContainerStore final : public UIWindow {
    std::string GetUIName() const override { return "UIContainerStore"; }
    void OnCreate() override;
    void OnPreShow() override { ShowStore(m_cells, *m_list); }
    void OnBackKey() override { CloseThis(); }

    Child<Button> m_buttonClose{this, "ButtonClose"};
    Child<ScrollView> m_list{this, "ItemListView"};
    CellGrid<StoreCell> m_cells;
};

} // namespace fernhill
