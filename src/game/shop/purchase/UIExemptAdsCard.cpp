/*
 * Fills the sales window from the config table at every show, so price, duration and rewards
 * follow the table, and passes a press of the buy button on to ExemptAdsManager.
 */
#include "game/shop/purchase/UIExemptAdsCard.h"

#include "game/core/text/Localization.h"
#include "game/hud/rewards/UIRewardItemModule.h"
#include "game/shop/adverts/ExemptAdsConfig.h"
#include "game/shop/adverts/ExemptAdsManager.h"
#include "services/purchase/GamePurchase.h"

namespace fernhill {

void UIExemptAdsCard::OnCreate()
{
    m_quitButton->OnClick({this, &UIExemptAdsCard::OnBackKey});
    m_buyButton->OnClick([] { ExemptAdsManager::Instance->BuyCard({}); });
}

void UIExemptAdsCard::OnPreShow()
{
    const ExemptAdsConfig& card = *ExemptAdsConfig::Instance;
    m_price->SetText(GamePurchase::GetStorePurchaseString(card.purchaseCode));
    m_tips->SetText(Format(Localization::Get("UI_RemoveAds_Tip"), card.duration));

    const std::vector<MergeReward>& rewards = card.rewards.mergeRewards;
    // Copies are only ever added: with 2 made and 3 rewards, one more is made. The loop below
    // needs at least one copy for each reward.
    while (m_items.size() < rewards.size())
        m_items.push_back(m_rewardTemplate->Copy(m_rewardContent));
    for (size_t i = 0; i < rewards.size(); ++i)
        m_items[i]->Get<UIRewardItemModule>()->Refresh(rewards[i]);
}

} // namespace fernhill
