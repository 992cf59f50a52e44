/*
 * Presents completed card groups one at a time. Each showing claims a group through
 * TryClaimGroupReward, keeps a copy in m_group and plays the show clip; a tap then sends the
 * rewards off, and the end of the hide clip acts like another tap that moves on. m_group tells the
 * two phases apart: filled while the rewards wait on screen, empty once they have left.
 * m_isPlaying holds back taps while a clip runs.
 */
#include "game/events/cards/windows/UICardGroupFinish.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "game/hud/rewards/RewardFlights.h"
#include "ui/animation/AnimationExtensions.h"

namespace fernhill {

void UICardGroupFinish::OnCreate()
{
    m_buttonMask->OnClick([this] { OnBackKey(); });
}

// Covered and back again, it still shows the same group.
void UICardGroupFinish::OnPreShow()
{
    UI::OnPreShow();
    // Cleared first, so that a clip cut short by covering the window can't leave taps blocked.
    m_isPlaying = false;
    if (m_group)
        return ShowGroup();
    if (!RefreshView())
        GoOn();
}

bool UICardGroupFinish::RefreshView()
{
    const CardSeasonConfig::CardGroup* const group = CardSeasonManager::Instance->TryClaimGroupReward();
    if (!group) {
        LogError("逻辑错误，没有卡组奖励");
        return false;
    }
    m_group = *group;
    ShowGroup();
    return true;
}

void UICardGroupFinish::ShowGroup()
{
    SetSprite(m_imageIcon, CardSeasonManager::GetCardGroupIcon(m_group->groupName));
    m_textName->SetText(CardSeasonManager::GetGroupName(m_group->groupName));
    ShowRewards(m_rewardItems, m_group->rewards);
    m_isPlaying = true;
    GameAudioManager::PlaySound("sound_card_group");
    AnimationExtensions::CustomPlay(m_animation, "UI_CardGroupFinish_Show")
        .OnComplete({*this, [this] { m_isPlaying = false; }})
        .Start();
}

void UICardGroupFinish::OnBackKey()
{
    if (m_isPlaying)
        return;
    m_group ? PlaySendRewards() : GoOn();
}

void UICardGroupFinish::PlaySendRewards()
{
    constexpr int MiddleRow = 4;
    // Empties m_group before anything flies, so that the OnBackKey after the hide clip reaches
    // GoOn and the rewards can't be sent twice. The local copy keeps them readable for the loop.
    const CardSeasonConfig::CardGroup group = *std::exchange(m_group, std::nullopt);
    m_isPlaying = true;
    RewardFlights::ShowTargets();
    for (size_t i = 0; i < std::min(m_rewardItems.size(), group.rewards.mergeRewards.size()); ++i) {
        const MergeReward& reward = group.rewards.mergeRewards[i];
        if (reward.type == MergeReward::RewardType::CardPackage)
            LogError("收集完卡组奖励后，不应该有卡包奖励");
        else
            RewardFlights::Fly(reward, m_rewardItems[i]->imageIcon->GetNode(), MiddleRow, {});
        m_rewardItems[i]->SetActive(false);
    }
    AnimationExtensions::CustomPlay(m_animation, "UI_CardGroupFinish_Hide")
        .OnComplete({*this,
                     [this] {
                         m_isPlaying = false;
                         if (Activite())
                             OnBackKey();
                     }})
        .Start();
}

} // namespace fernhill
