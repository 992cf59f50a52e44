/*
 * Fills one reward cell with picture, count and an optional tip button, and opens the tip on a
 * tap. Refresh keeps a copy of the reward, since the tap comes later and reads m_reward.
 */
#include "game/hud/rewards/UIRewardItemModule.h"

#include "framework/helpers/AppExtensions.h"
#include "game/core/app/hubs/HudHub.h"

namespace fernhill {

namespace {

using RewardType = MergeReward::RewardType;

bool HasTip(const MergeReward& reward)
{
    return reward.type == RewardType::CardPackage || reward.type == RewardType::PetPuzzle ||
           reward.type == RewardType::Skin;
}

// Narrower than HasTip: a CardPackage with id 4 has a tip but gets no button, one with id 5 gets
// both. PetPuzzle and Skin ignore the id.
bool ShowsTipButton(const MergeReward& reward)
{
    constexpr int BestPackage = 5;
    return HasTip(reward) && (reward.type != RewardType::CardPackage || reward.cardPackageId == BestPackage);
}

} // namespace

void UIRewardItemModule::OnCreate()
{
    if (buttonCardTip)
        buttonCardTip->SetListener({this, &UIRewardItemModule::OnClickTip});
}

void UIRewardItemModule::Refresh(const MergeReward& reward)
{
    m_reward = reward;
    SetActive(true);
    if (imageIcon)
        SetSprite(imageIcon, reward.GetRewardIcon());
    if (textCount)
        textCount->SetText(reward.GetCountStr());
    AppExtensions::SetActive(buttonCardTip, ShowsTipButton(reward));
}

void UIRewardItemModule::OnClickTip()
{
    if (HasTip(m_reward))
        HudHub::Instance->ShowRewardTip(m_reward, GetNode(), offset);
}

} // namespace fernhill
