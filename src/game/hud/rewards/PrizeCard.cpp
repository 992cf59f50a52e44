/*
 * Fills a reward card with a ground, an icon, a count and a title. The ground depends on the type
 * alone, while the title comes either from the type or, for items, from the item behind mergeId.
 */
#include "game/hud/rewards/PrizeCard.h"

#include "framework/helpers/AppExtensions.h"
#include "game/board/items/MergeDataManager.h"
#include "game/core/text/Localization.h"
#include "game/core/util/NameFamily.h"

namespace fernhill {

namespace {

using RewardType = MergeReward::RewardType;

// These types are named after their item, so NameOf reads mergeId only for them.
bool IsItem(RewardType type)
{
    return type == RewardType::MergeItem || type == RewardType::Material || type == RewardType::LittleGameItem;
}

NameFamily::Members TypesWithoutItem()
{
    NameFamily::Members types = NameFamily::OfEnum<RewardType>();
    // The names come from the same enum, so the lookup finds a type for each one.
    std::erase_if(types, [](const std::string& type) { return IsItem(*EnumFromName<RewardType>(type)); });
    return types;
}

// Item types are left out, as NameOf never asks for a text of theirs.
const NameFamily RewardNames{NameFamily::Text, "RewardName_{0}", TypesWithoutItem};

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
    m_title->SetText(NameOf(reward));
}

std::string PrizeCard::NameOf(const MergeReward& reward)
{
    if (!IsItem(reward.type))
        return Localization::Get(RewardNames(EnumName(reward.type)));
    const auto [group, level] = MergeDataManager::ParseMergeId(reward.mergeId);
    return Localization::Get(MergeDataManager::Instance->GetItemName(group, level));
}

} // namespace fernhill
