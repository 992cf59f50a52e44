/*
 * Fills the level window from the player's level and experience and from the rewards that the next
 * level will pay.
 */
#include "game/hud/rewards/UIMergeLevel.h"

#include "game/board/storage/ContainerStoreManager.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/hud/counters/LevelBar.h"
#include "game/hud/rewards/UILevelUp.h"

namespace fernhill {

void UIMergeLevel::OnCreate()
{
    m_buttonMask->OnClick({this, &UIMergeLevel::OnBackKey});
    m_buttonClose->OnClick({this, &UIMergeLevel::OnBackKey});
}

void UIMergeLevel::RefreshLevelBtn()
{
    const LocalUser& user = *LocalUser::Current();
    const MergeLevelManager& levels = *MergeLevelManager::Instance;
    m_textLevel->SetText(ToText(user.MergeLevel()));
    m_textExp->SetText(Format("{0}/{1}", user.MergeExp(), levels.GetLevelExp(user.MergeLevel())));
    m_imageExp->SetFillAmount(LevelBar::PlayerProgress());
    m_progressFill->SetFillAmount(LevelBar::PlayerProgress());

    // Asks with the current level, while the level-up window asks with one less: at level 4 both
    // mean the rewards for reaching level 5.
    const std::vector<MergeReward> rewards = levels.GetLevelReward(user.MergeLevel(), false);
    for (size_t i = 0; i < m_rewardItems.size(); ++i)
        i < rewards.size() ? m_rewardItems[i]->Refresh(rewards[i]) : m_rewardItems[i]->SetActive(false);
    // GetDisusedGroup gives the group to announce; for a negative one the result is empty and the
    // place is switched off.
    const auto slot = UILevelUp::ContainerStoreReward(ContainerStoreManager::Instance->GetDisusedGroup());
    slot ? m_containerStoreItem->Refresh(*slot) : m_containerStoreItem->SetActive(false);
}

} // namespace fernhill
