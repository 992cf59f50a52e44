/*
 * Shows one cell's item with the rewards for handing it in, and carries the hand-in out. SetGrid
 * must come before the window is shown, since OnPreShow works out m_handIn from that cell. On a
 * commit BingoManager gets the rewards first, and only if it accepts does UIBingo play them.
 */
#include "game/events/bingo/UIBingoCommit.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board_ui/windows/UIMergeItemInfo.h"
#include "game/core/text/Tip.h"
#include "game/events/bingo/UIBingo.h"
#include "game/events/bingo/UIBingoTaskItem.h"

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
    // The grey button shares the handler, so a click on it gets the UI_CantCommit tip.
    for (const Ref<Button> button : {Ref<Button>(m_buttonCommit), Ref<Button>(m_buttonCommitGrey)})
        button->OnClick({this, &UIBingoCommit::OnClickCommit});
    m_buttonSearch->OnClick({this, &UIBingoCommit::OnClickSearch});
}

void UIBingoCommit::OnPreShow()
{
    const BingoManager& bingo = *BingoManager::Instance;
    m_week = bingo.RunningWeek();
    m_handIn = bingo.GetBingoRewards(m_gridId, m_itemId);
    SetSprite(m_imageItem, MergeDataManager::Instance->GetItemIcon(m_itemId));
    // With two rewards, slots 0 and 1 are filled and the rest hidden. Rewards beyond the last slot
    // aren't drawn, though OnClickCommit still passes on the whole list.
    for (size_t i = 0; i < m_rewards.size(); ++i) {
        if (i < m_handIn.rewards.size())
            m_rewards[i]->Refresh(m_handIn.rewards[i]);
        else
            m_rewards[i]->SetActive(false);
    }
    SetActive(m_buttonCommit, bingo.CanCommit(m_itemId));
    SetActive(m_buttonCommitGrey, !bingo.CanCommit(m_itemId));
}

void UIBingoCommit::OnUpdate()
{
    // The cell and its rewards were read for the week stored in OnPreShow and don't outlast it.
    if (m_week != BingoManager::Instance->RunningWeek())
        OnBackKey();
}

void UIBingoCommit::OnBackKey()
{
    Windows().Hide<UIBingoCommit>();
}

void UIBingoCommit::OnClickCommit()
{
    BingoManager& bingo = *BingoManager::Instance;
    if (!bingo.CanCommit(m_itemId))
        return Tip::Show("UI_CantCommit");
    OnBackKey();
    // A refusal here ends quietly, with the window already hidden and nothing played.
    if (!bingo.CommitGrid(m_gridId, m_itemId, m_handIn.rewards))
        return;
    Windows().Get<UIBingo>()->TryPlaySendRewards(m_gridId, m_handIn.rewards, m_handIn.bingoGrids);
    UIBingoTaskItem::RefreshBoard();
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
