#include "game/events/bingo/UIBingoCommit.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board_ui/windows/UIMergeItemInfo.h"
#include "game/core/text/Tip.h"

namespace fernhill {

void UIBingoCommit::SetGrid(int gridId, int itemId)
{
    m_gridId = gridId;
    m_itemId = itemId;
}

void UIBingoCommit::OnCreate()
{
    for (const Ref<Button> button : {Ref<Button>(m_buttonMask), Ref<Button>(m_buttonClose)})
        button->OnClick({this, &UIBingoCommit::OnBackKey});
    m_buttonCommitGrey->OnClick([] { Tip::Show("UI_CantCommit"); });
    m_buttonSearch->OnClick({this, &UIBingoCommit::OnClickSearch});
}

void UIBingoCommit::OnPreShow()
{
    const BingoManager& bingo = *BingoManager::Instance;
    m_week = bingo.RunningWeek();
    const std::vector<MergeReward> rewards = bingo.GetBingoRewards(m_gridId, m_itemId).rewards;
    SetSprite(m_imageItem, MergeDataManager::Instance->GetItemIcon(m_itemId));
    for (size_t i = 0; i < m_rewards.size(); ++i) {
        if (i < rewards.size())
            m_rewards[i]->Refresh(rewards[i]);
        else
            m_rewards[i]->SetActive(false);
    }
}

void UIBingoCommit::OnUpdate()
{
    if (m_week != BingoManager::Instance->RunningWeek())
        OnBackKey();
}

void UIBingoCommit::OnBackKey()
{
    Windows().Hide<UIBingoCommit>();
}

void UIBingoCommit::OnClickSearch()
{
    OnBackKey();
    const auto [groupId, level] = MergeDataManager::ParseMergeId(m_itemId);
    const Ref<UIMergeItemInfo> info = Windows().Get<UIMergeItemInfo>();
    info->SetItem(groupId, level, true, false);
    Windows().PopSub(info);
}

} // namespace fernhill
