/*
 * Shows the waiting gift in its item slots and claims it on closing. Both buttons lead to
 * OnBackKey, so the rewards are credited in one place, and the reward window opens only if
 * ClaimGift has credited something.
 */
#include "game/shop/visits/UIReturnGift.h"

#include "bundles/GameBundleManager.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/shop/visits/ReturnGiftManager.h"

namespace fernhill {

void UIReturnGift::BeforeCreate()
{
    GameBundleManager::LoadBundleAllSpriteAtlas("ui/ui_shop");
}

void UIReturnGift::OnCreate()
{
    for (const Child<Button>* button : {&m_close, &m_claim})
        (*button)->OnClick({this, &UIReturnGift::OnBackKey});
}

void UIReturnGift::OnPreShow()
{
    const std::span<const MergeReward> rewards = ReturnGiftManager::GetGiftRewards();
    if (rewards.empty())
        return Log::Error("UIReturnGift", "UIReturnGift.SetGiftIndex rewards is null");
    // Slots without a reward are hidden. Rewards beyond the last slot aren't shown, but ClaimGift
    // credits them all the same.
    for (size_t i = 0; i < m_rewardItems.size(); ++i) {
        if (i < rewards.size())
            m_rewardItems[i]->Refresh(rewards[i]);
        else
            m_rewardItems[i]->SetActive(false);
    }
}

void UIReturnGift::OnBackKey()
{
    CloseThis();
    if (ReturnGiftManager::ClaimGift())
        GameRewardManager::Instance->Show(WindowMode::Pop);
}

} // namespace fernhill
