#include "game/shop/visits/UIReturnGift.h"

#include "bundles/GameBundleManager.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/app/hubs/ShopHub.h"
#include "game/core/items/RewardSums.h"
#include "game/core/text/Localization.h"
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
    ShopHub::Instance->settleMeanwhile.Run(m_news);
    std::vector<MergeReward> present(rewards.begin(), rewards.end());
    for (const MergeReward& earned : GameRewardManager::Instance->Waiting())
        AddUp(present, earned);
    for (size_t i = 0; i < m_rewardItems.size(); ++i) {
        if (i < present.size())
            m_rewardItems[i]->Refresh(present[i]);
        else
            m_rewardItems[i]->SetActive(false);
    }
    m_line->SetText(m_news.empty() ? Localization::Get("UIReturnGift_Line")
                                   : Format(Localization::Get("UIReturnGift_News"), Join(m_news, ", ")));
}

void UIReturnGift::OnBackKey()
{
    CloseThis();
    m_news.clear();
    if (ReturnGiftManager::ClaimGift())
        GameRewardManager::Instance->Show(WindowMode::Pop);
}

} // namespace fernhill
