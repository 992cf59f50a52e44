#include "game/city/windows/UIMaterialDetail.h"

#include "game/board/items/MergeDataManager.h"
#include "game/core/text/Localization.h"

namespace fernhill {

namespace {

using RewardType = MergeReward::RewardType;

std::string TitleOf(RewardType type, int groupId)
{
    switch (type) {
    case RewardType::MapMaterialPhoto: return Localization::Get("Key_PhotoName");
    case RewardType::Diamond: return Localization::Get("RewardName_Diamond");
    case RewardType::Heart: return Localization::Get("Key_EnergyName");
    case RewardType::AccelerateCar: return Localization::Get("Key_AccelerateName");
    default: break;
    }
    const MergeData::MergeGroup* group = MergeDataManager::Instance->GetMergeGroup(groupId);
    return group ? Localization::Get(group->name) : "";
}

} // namespace

void UIMaterialDetail::OpenMaterialDetail(TipType tipType, int groupId, int levelId, RewardType rt)
{
    m_tipType = tipType;
    m_title->SetText(TitleOf(rt, groupId));
    m_icon->SetSprite(MergeDataManager::Instance->GetItemIcon(groupId, levelId));
}

void UIMaterialDetail::OpenMaterialDetail(TipType tipType, const MergeReward& reward)
{
    m_tipType = tipType;
    m_title->SetText(TitleOf(reward.type, MergeDataManager::GetMergeGroupId(reward.mergeId)));
    m_icon->SetSprite(reward.GetRewardIcon());
    if (reward.type == RewardType::AccelerateCar)
        m_sDetailTip = Localization::Get("Key_MaterialDetaileTip_CarAccelerate");
}

void UIMaterialDetail::OnCreate()
{
    m_mask->OnClick([this] { CloseThis(); });
    m_close->OnClick([this] { CloseThis(); });
}

void UIMaterialDetail::OnPreShow()
{
    UI::OnPreShow();
    if (!m_sDetailTip.empty())
        m_tip->SetText(m_sDetailTip);
    else if (m_tipType == TipType::Type_Reward)
        m_tip->SetText(Localization::Get("Key_MaterialDetaileTip_Reward"));
    else
        m_tip->SetText(Localization::Get("Key_MaterialDetaileTip"));
}

void UIMaterialDetail::OnPreHide()
{
    UI::OnPreHide();
    m_sDetailTip.clear();
}

} // namespace fernhill
