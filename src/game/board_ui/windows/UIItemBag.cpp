#include "game/board_ui/windows/UIItemBag.h"

#include "framework/platform/GameAudioManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/storage/ContainerStoreManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/board_ui/BlockTip.h"
#include "game/board_ui/windows/ItemWidgets.h"
#include "game/core/player/LocalUser.h"
#include "game/core/text/Localization.h"
#include "game/core/text/Tip.h"
#include "game/hud/counters/UIResPanel.h"

namespace fernhill {

namespace {

constexpr float Dimmed = 0.5f;

ItemBagManager& Bag()
{
    return *ItemBagManager::Instance;
}

// Shows the chosen tab's highlighted picture in place of its button.
void ChooseTab(Button& tab, bool isChosen)
{
    SetActive(tab.GetNode(), !isChosen);
    SetActive(tab.GetNode().Parent()->FindPath("Chosen"), isChosen);
}

} // namespace

void UIItemBag::SetOpenType(BagType type, bool onlyShowMaterial)
{
    m_type = type;
    m_bOnlyShowMaterial = onlyShowMaterial;
}

void UIItemBag::OnCreate()
{
    m_buttonClose->OnClick([this] { CloseThis(); });
    m_buttonItem->OnClick([this] { ShowTab(BagType::Item); });
    m_buttonContainer->OnClick([this] { ShowTab(BagType::Container); });
    m_buttonMaterial->OnClick([this] { ShowTab(BagType::Material); });
    m_detailClose->OnClick([this] { m_detail->SetActive(false); });
    m_detailMask->OnClick([this] { m_detail->SetActive(false); });
    WideWindow::OnChange(*this, {*this, [this] { ShowTab(m_type); }});
}

void UIItemBag::OnPreShow()
{
    ShowTab(m_type);
    Windows().Get<UIResPanel>()->HightAll(true, false, true, false); // slots cost diamonds
}

void UIItemBag::OnPreHide()
{
    m_bOnlyShowMaterial = false;
    Windows().Get<UIResPanel>()->HightAll(false, false, false, false);
}

void UIItemBag::OnBackKey()
{
    m_detail->IsActive() ? m_detail->SetActive(false) : CloseThis();
}

void UIItemBag::ShowTab(BagType type)
{
    m_type = type;
    m_detail->SetActive(false);
    m_panelItem->SetActive(type == BagType::Item);
    m_panelContainer->SetActive(type == BagType::Container);
    m_panelMaterial->SetActive(type == BagType::Material);
    RefreshTabView();
    switch (type) {
    case BagType::Item: return RefreshItemView(false);
    case BagType::Container: return ShowStore(m_containerCells, *m_containerList);
    case BagType::Material: return RefreshMaterialView();
    }
}

void UIItemBag::RefreshTabView()
{
    const bool hasStore = ContainerStoreManager::Instance->IsActive();
    const bool hasMaterials = MaterialItemManager::IsMaterialBagOpen();
    const bool hasTabs = !m_bOnlyShowMaterial && (hasStore || hasMaterials);
    m_panelContainerTab->SetActive(hasStore);
    m_panelMaterialTab->SetActive(hasMaterials);
    m_imageMultiple->SetActive(hasTabs);
    m_imageSingle->SetActive(!hasTabs && !m_bOnlyShowMaterial);
    m_panelMaterialTab2->SetActive(m_bOnlyShowMaterial);
    ChooseTab(*m_buttonItem, m_type == BagType::Item);
    ChooseTab(*m_buttonContainer, m_type == BagType::Container);
    ChooseTab(*m_buttonMaterial, m_type == BagType::Material);
}

// ---- Items

void UIItemBag::RefreshItemView(bool moveToEnd)
{
    const int count = Bag().GetGridCount() + (Bag().IsUnlockAllGrid() ? 0 : 1); // the next one is on sale
    m_itemCells.Show(*m_itemList->Content(), count, [this](UIItemCell& cell, int i) { cell.Refresh(*this, i); });
    FitPageToList(*m_itemList, moveToEnd);
    RefreshItemHint();
}

void UIItemBag::RefreshItemHint()
{
    const bool isEmpty = std::ranges::none_of(Bag().GetGrids(), [](const auto& grid) { return bool(grid.item); });
    m_itemHint->SetText(Localization::Get(isEmpty ? "UIItemBag_Empty" : "UIItemBag_Tap"));
}

void UIItemBag::UIItemCell::Refresh(UIItemBag& window, int index)
{
    const ItemBagManager::BagGrid* const grid = Bag().GetBagGrid(index);
    m_panelLocked->SetActive(!grid);
    m_panelUnlock->SetActive(grid != nullptr);
    if (!grid) {
        m_textPrice->SetText(Bag().GetGridPriceStr());
        return BindClick(m_buttonUnlock, {&window, &UIItemBag::UnlockGrid});
    }

    const bool isFilled = grid->item.has_value();
    SetSprite(m_plate, isFilled ? "Plate_Item" : "Plate_Empty");
    SetActive(m_imageIcon, isFilled);
    SetActive(m_buttonTip, isFilled);
    if (!isFilled)
        return;
    const int mergeId = grid->item->MergeId();
    ShowItem(m_imageIcon, mergeId);
    BindClick(m_buttonTip, [mergeId] { OpenItemInfoAbove(mergeId, true); });
    BindClick(m_buttonIcon, {this, [this, &window, index] {
                                 if (!MergeLogic::Instance->PushToArea(*Bag().GetBagGrid(index)))
                                     ShowBoardIsFull(m_uiObject);
                                 Refresh(window, index);
                                 window.RefreshItemHint();
                             }});
}

void UIItemBag::UnlockGrid()
{
    if (Bag().IsUnlockAllGrid())
        return;
    if (!LocalUser::Current()->UseDiamond(Bag().GetGridPrice(), "UnlockBag"))
        return Tip::Show("UI_NotEnoughDiamond");
    Bag().UnlockGrid();
    GameRewardManager::Instance->SaveAtFrameEnd();
    GameAudioManager::PlaySound("sound_coin_use");
    RefreshItemView(true);
    MergeLogic::Instance->m_lastUserActionTime = Timer::GetGameTimeSinceStartUp();
}

// ---- Materials

void UIItemBag::RefreshMaterialView()
{
    m_materialCells.Show(*m_materialList->Content(), MaterialItemManager::GetMaterialsCount(),
                         [this](UIMaterialCell& cell, int i) { cell.Refresh(*this, i); });
    FitPageToList(*m_materialList);
}

void UIItemBag::UIMaterialCell::Refresh(UIItemBag& window, int index)
{
    const int mergeId = MaterialItemManager::GetMaterialIdByIndex(index);
    const int count = MaterialItemManager::Instance->GetMaterialCount(mergeId);
    const bool isKnown = count >= 0 || DiscoveryOf(mergeId) != UserMergeData::Unknown;
    m_imageLocked->SetActive(!isKnown);
    m_panelCount->SetActive(isKnown);
    SetActive(m_imageIcon, isKnown);
    SetActive(m_buttonTip, isKnown);
    ShowItem(m_imageIcon, mergeId);
    m_imageIcon->SetAlpha(count > 0 ? 1 : Dimmed);
    m_textCount->SetText(ToText(std::max(count, 0)));
    BindClick(m_buttonTip, {&window, [&window, mergeId] {
                                const auto [group, level] = MergeDataManager::ParseMergeId(mergeId);
                                window.OpenMaterialDetail(group, level);
                            }});
}

void UIItemBag::OpenMaterialDetail(int groupId, int levelId)
{
    m_detailTitle->SetText(GroupName(groupId));
    ShowItem(m_detailIcon, MergeDataManager::GetMergeId(groupId, levelId));
    m_detail->SetActive(true);
}

} // namespace fernhill
