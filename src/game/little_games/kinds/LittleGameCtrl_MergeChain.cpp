/*
 * Pays for each target of a merge chain the first time it is made, and reports how far the chain
 * has come. OnAddItem offers a dialogue for the new item, then marks the target in the archive and
 * hands out its rewards. The queries read the same marks: the furthest one gives the progress, and
 * targets without one make up the rewards still to come.
 */
#include "game/little_games/kinds/LittleGameCtrl_MergeChain.h"

#include "game/core/items/RewardSums.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/game/LittleGameScreens.h"
#include "services/analytics/ShuShuSDK.h"

#include <algorithm>

namespace fernhill {

using Target = LittleGameConfig_MergeChain::CollectItem;

namespace {

// These numbers are stored in the archive, so they must keep their values. An item without an
// entry counts as 0, and the code here asks only for more than 0.
enum State : int { Reached = 1, Paid };

} // namespace

int LittleGameCtrl_MergeChain::GetCollectState(int itemId) const
{
    const int* state = m_archive.collectStates.Find(itemId);
    return state ? *state : 0;
}

int LittleGameCtrl_MergeChain::GetCollectIndex() const
{
    // Searches from the end, so gaps in the chain do not matter. Index 0 needs no test, because it
    // is the answer either way.
    for (int i = int(m_config.collectItems.size()) - 1; i > 0; --i) {
        if (GetCollectState(m_config.collectItems[size_t(i)].itemId) > 0)
            return i;
    }
    return 0;
}

float LittleGameCtrl_MergeChain::GetLittleGameProgress() const
{
    // The index is 0 both before any target and after the first, so the empty check tells them
    // apart. With 8 targets and the third as the furthest, this is 3 / 8 = 0.375.
    return m_archive.collectStates.Empty() ? 0 : float(GetCollectIndex() + 1) / float(m_config.collectItems.size());
}

LittleGameCtrl::Rewards LittleGameCtrl_MergeChain::GetCollectRewards() const
{
    Rewards rewards;
    for (const Target& target : m_config.collectItems) {
        if (GetCollectState(target.itemId) > 0)
            continue;
        for (const MergeReward& reward : target.rewards)
            AddUp(rewards, reward);
    }
    return rewards;
}

void LittleGameCtrl_MergeChain::OnAddItem(Position cell, const Item& item)
{
    const int itemId = item.MergeId();
    // Comes before the target check, as items that are no targets can have a dialogue too.
    TryShowCollectDialog(itemId);
    const auto target = std::ranges::find(m_config.collectItems, itemId, &Target::itemId);
    if (target == m_config.collectItems.end() || GetCollectState(itemId) > 0)
        return;

    // Marked before the progress is sent below, so that this target is included in it.
    m_archive.collectStates[itemId] = Paid;
    for (const MergeReward& reward : target->rewards)
        reward.Accept("LittleGame:" + Name);
    LittleGameScreens::Current().PlaySendReward(cell);
    ShuShuSDK::Track_LittleGame_Progress(Name, GetLittleGameProgress());
}

// Once in the player's life: the item's discovery state rises right after.
void LittleGameCtrl_MergeChain::TryShowCollectDialog(int itemId) const
{
    if (Board()->GetUserMergedInfo(itemId) >= UserMergeData::Obtained)
        return;
    const auto dialogue =
        std::ranges::find(m_config.collectDialogs, itemId, &LittleGameConfig_MergeChain::CollectDialog::itemId);
    if (dialogue != m_config.collectDialogs.end())
        LittleGameScreens::Current().ShowDialog(dialogue->content);
}

} // namespace fernhill
