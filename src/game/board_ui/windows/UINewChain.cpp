/*
 * Puts the old item's picture beside the new item's picture and name. The buttons wired in
 * OnCreate all go through OnBackKey, so a tap and the back key leave the window by the same path.
 */
#include "game/board_ui/windows/UINewChain.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board_ui/windows/ItemWidgets.h"

namespace fernhill {

void UINewChain::SetIcon(int oldGroupId, int oldMergeLevel, int newGroupId, int newMergeLevel)
{
    const int newItem = MergeDataManager::GetMergeId(newGroupId, newMergeLevel);
    ShowItem(m_oldImg, MergeDataManager::GetMergeId(oldGroupId, oldMergeLevel));
    ShowItem(m_image, newItem);
    m_textName->SetText(ItemName(newItem));
}

void UINewChain::OnCreate()
{
    for (const Ref<Button>& button : NamedChildren<Button>())
        button->OnClick([this] { OnBackKey(); });
}

void UINewChain::OnBackKey()
{
    // The pending reward is shown in Pop mode, and on that path CloseThis is not called here.
    if (GameRewardManager::Instance->HasReward())
        GameRewardManager::Instance->Show(WindowMode::Pop);
    else
        CloseThis();
}

} // namespace fernhill
