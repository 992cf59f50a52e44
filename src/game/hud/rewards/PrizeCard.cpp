#include "game/hud/rewards/PrizeCard.h"

#include "framework/helpers/AppExtensions.h"
#include "game/board/items/MergeDataManager.h"
#include "game/core/text/Localization.h"

namespace fernhill {

namespace {

using RewardType = MergeReward::RewardType;

std::string NameKeyOf(const MergeReward& reward)
{
    if (reward.type != RewardType::MergeItem && reward.type != RewardType::Material &&
        reward.type != RewardType::LittleGameItem)
        return "RewardName_" + std::string(EnumName(reward.type));
    const auto [group, level] = MergeDataManager::ParseMergeId(reward.mergeId);
    return MergeDataManager::Instance->GetItemName(group, level);
}

std::string_view GroundOf(RewardType type)
{
    switch (type) {
    case RewardType::Heart: return "Prize_Mist";
    case RewardType::Diamond: return "Prize_Lilac";
    case RewardType::Star: return "Prize_Blush";
    case RewardType::Exp: return "Prize_Mint";
    default: return "Prize_Butter";
    }
}

} // namespace

void PrizeCard::SetItem(const MergeReward& reward)
{
    SetSprite(m_ground, GroundOf(reward.type));
    SetSprite(m_icon, reward.GetRewardIcon());
    m_count->SetText(reward.GetCountStr());
    m_title->SetText(Localization::Get(NameKeyOf(reward)));
}

} // namespace fernhill
