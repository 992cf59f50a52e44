#pragma once

#include "game/core/items/MergeReward.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

// One reward on a card of the style `reward card`: picture, count and name.
class PrizeCard final : public UIBase {
public:
    using UIBase::UIBase;

    void SetItem(const MergeReward& reward);
    static std::string NameOf(const MergeReward& reward);
    Node& Icon() const { return m_icon->GetNode(); }

private:
    Child<Image> m_ground{this, "Ground"}, m_icon{this, "Icon"};
    Child<Label> m_count{this, "Count"}, m_title{this, "Name"};
};

} // namespace fernhill
