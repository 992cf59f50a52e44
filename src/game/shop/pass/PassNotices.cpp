/*
 * Credits and shows what ended seasons still owe, and animates the hint in the info window.
 */
#include "game/shop/pass/PassNotices.h"

#include "game/board/rewards/GameRewardManager.h"
#include "game/core/attention/MapPopManager.h"
#include "game/shop/pass/BattlePassManager.h"

namespace fernhill {

void UIBattlePassEnd::OnCreate()
{
    // Shares the back key's path, so both ways out show credited rewards.
    btnCollect->OnClick([this] { OnBackKey(); });
}

void UIBattlePassEnd::OnPreShow()
{
    MapPopManager::Instance->WhenSeen([] { BattlePassManager::Instance->AcceptSettlementRewards(); });
}

void UIBattlePassEnd::OnBackKey()
{
    if (GameRewardManager::Instance->HasReward())
        GameRewardManager::Instance->Show(WindowMode::Pop);
    else
        CloseThis();
}

void UIBattlePassInfo::OnPreShow()
{
    // The flag starts the animation on the first showing only.
    if (!std::exchange(m_isBlinking, true))
        AgileManager::Mode2("UIGameWin_TextAlpha", m_continueObj)->Play();
}

} // namespace fernhill
