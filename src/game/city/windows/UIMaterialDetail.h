#pragma once

#include "game/core/items/MergeReward.h"
#include "ui/windows/UI.h"

namespace fernhill {

// Says what a material or a reward is. Callers fill it, then open it as a sub-pop-up.
class UIMaterialDetail final : public UI {
public:
    enum class TipType { Type_Material, Type_Reward };

    void OpenMaterialDetail(TipType tipType, int groupId, int levelId, MergeReward::RewardType rt);
    void OpenMaterialDetail(TipType tipType, const MergeReward& reward);

private:
    std::string GetUIName() const override { return "UIMaterialDetail"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnPreHide() override;
    void OnBackKey() override { CloseThis(); }

    Child<Label> m_title{this, "Title"}, m_tip{this, "TextMaterialDetailTip"};
    Child<Image> m_icon{this, "MaterialDetailImageIcon"};
    Child<Button> m_mask{this, "m_buttonClose"}, m_close{this, "ButtonClose"};

    TipType m_tipType = TipType::Type_Material;
    std::string m_sDetailTip; // instead of the usual text, until it hides
};

} // namespace fernhill
