#include "game/board_ui/windows/UIChangeSkin.h"

#include "game/board/play/MergeLogic.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/board_ui/windows/ItemWidgets.h"
#include "game/core/player/SkinManager.h"

namespace fernhill {

namespace {

struct UISkinCell : UIBase {
    using UIBase::UIBase;

    Child<Image> m_imageIcon{this, "m_imageIcon"};
    Child<Button> m_buttonSelect{this, "m_buttonSelect"};
    Child<Node> m_textTip{this, "m_textTip"}, m_current{this, "Current"}, m_tray{this, "Tray"}, m_lock{this, "Lock"};
};

} // namespace

void UIChangeSkin::OnCreate()
{
    m_buttonMask->OnClick([this] { CloseThis(); });
    m_buttonClose->OnClick([this] { CloseThis(); });
    m_maxHeight = m_board->Rect()->Size().y;
}

void UIChangeSkin::OnPreShow()
{
    const SkinManager& skins = *SkinManager::Instance;
    const std::vector<int>& owned = skins.GetMergeSkins();
    m_skinListView->SetCount(int(owned.size()) + 1, [this](int index, Node& node) { OnScrollCell(node, index); });

    RectTransform& panel = *m_board->Rect();
    const float around = panel.Size().y - m_skinListView->GetNode().Rect()->Size().y;
    panel.SetSize({panel.Size().x, std::min(m_maxHeight, around + m_skinListView->Content()->Rect()->Size().y)});
    m_skinListView->ScrollToIndex(int(std::ranges::find(owned, skins.GetCurSkinId()) - owned.begin()));
}

void UIChangeSkin::OnScrollCell(Node& node, int index)
{
    const SkinManager& skins = *SkinManager::Instance;
    const bool isOwned = index < int(skins.GetMergeSkins().size());
    const int skinId = isOwned ? skins.GetMergeSkins()[size_t(index)] : -1;
    const bool isCurrent = skinId == skins.GetCurSkinId();

    const UISkinCell cell(node);
    node.SetName("SkinCell_" + ToText(index));
    SetSprite(cell.m_imageIcon, isOwned ? skins.GetMergeSkinIcon(skinId) : "skin_locked");
    cell.m_tray->SetActive(isOwned);
    cell.m_lock->SetActive(!isOwned);
    cell.m_textTip->SetActive(!isOwned);
    cell.m_current->SetActive(isCurrent);
    SetActive(cell.m_buttonSelect, isOwned && !isCurrent);
    BindClick(cell.m_buttonSelect, {this, [this, skinId] { SetSkin(skinId); }});
}

void UIChangeSkin::SetSkin(int skinId)
{
    SkinManager::Instance->SetCurSkinId(skinId);
    CloseThis();
    MergeLogic::Instance->View().RefreshSkin();
    UIMergeTop::Existing()->RefreshSkin();
}

} // namespace fernhill
