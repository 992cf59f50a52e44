#include "game/board_ui/windows/UIContainerStore.h"

#include "game/board/storage/ContainerStoreManager.h"
#include "game/board_ui/BlockTip.h"
#include "game/board_ui/windows/ItemWidgets.h"
#include "game/core/items/Position.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/text/Tip.h"
#include "game/hud/counters/UIResPanel.h"

namespace fernhill {

namespace {

using ItemState = ContainerStoreManager::ItemState;
using RewardState = ContainerStoreManager::RewardState;

constexpr float Dimmed = 0.5f;

ContainerStoreManager& Store()
{
    return *ContainerStoreManager::Instance;
}

} // namespace

StoreCell::StoreCell(Ref<Node> node) : UIBase(node)
{
    BindClick(m_buttonTip, {this, [this] { OpenItemInfoAbove(TopItemOf(m_groupId), false); }});
    BindClick(m_buttonIn, {this, &StoreCell::MoveIn});
    BindClick(m_buttonOut, {this, &StoreCell::MoveOut});
    BindClick(m_buttonReward, {this, &StoreCell::ClaimReward});
}

void StoreCell::Refresh(int groupId)
{
    m_groupId = groupId;
    const ContainerStoreManager::StoreItem& slot = *Store().GetItem(groupId);
    const bool isOpen = slot.itemState >= ItemState::NewGrid, isStored = slot.itemState == ItemState::InStore;
    m_imageUnknow->SetActive(!isOpen);
    m_imageNew->SetActive(slot.itemState == ItemState::NewGrid);
    SetActive(m_imageIcon, isOpen);
    SetActive(m_buttonTip, isOpen);
    SetActive(m_buttonIn, isOpen && !isStored);
    ShowItem(m_imageIcon, TopItemOf(groupId));
    m_imageIcon->SetAlpha(isStored ? 1 : Dimmed);

    const bool isWaiting = slot.rewardState == RewardState::WaitClaim;
    SetActive(m_buttonReward, isWaiting || slot.rewardState == RewardState::Unlock);
    m_imageReward->SetAlpha(isWaiting ? 1 : Dimmed);
    m_rewardClips->Stop();
    m_rewardClips->Rewind();
    if (isWaiting)
        m_rewardClips->Play("Ani_Diamond _bubble");
}

void StoreCell::MoveIn()
{
    if (!Store().MoveToStore(m_groupId, -1, -1))
        return Tip::Show("UI_NotFindContainer");
    Refresh(m_groupId);
}

void StoreCell::MoveOut()
{
    if (Store().MoveToArea(m_groupId))
        Refresh(m_groupId);
    else if (Store().GetItemState(m_groupId) == ItemState::InStore)
        ShowBoardIsFull(m_buttonOut->GetNode());
}

void StoreCell::ClaimReward()
{
    if (!Store().ClaimReward(m_groupId))
        return Tip::Show("UIContainerStoreTip_RewardCantClaim");
    Windows().Get<UIResPanel>()->PlayCollectEffect(m_imageReward->GetNode(), MergeReward::RewardType::Diamond,
                                                   ChainSettingData::Instance->inStoreReward);
    Refresh(m_groupId);
}

void ShowStore(CellGrid<StoreCell>& cells, ScrollView& list)
{
    const std::vector<int> groups = Store().GetAllStoreGroups();
    cells.Show(*list.Content(), int(groups.size()), [&](StoreCell& cell, int i) { cell.Refresh(groups[size_t(i)]); });
    FitPageToList(list);
}

void UIContainerStore::OnCreate()
{
    m_buttonClose->OnClick([this] { CloseThis(); });
}

} // namespace fernhill
