#pragma once

#include "game/board_ui/bar/ItemBar.h"

namespace fernhill {

class LittleMergeLogic;

// The little board's item bar. Only chain games have room for its panel; in the others the tip board over the cell is
// all that shows.
class UIMergeItemBarLittleGame final : public ItemBar {
public:
    void SetBoard(LittleMergeLogic& board);
    void Select(Position cell, bool hideBoard);
    void HideMenu() { m_panel->SetActive(false); } // until it is shown again

private:
    std::string GetUIName() const override { return "UIMergeItemBarLittleGame"; }
    void OnPreShow() override;

    DateTime Now() const override;
    int GetGiftPrice(int64_t endTicks) const override;
    int GetContainerPrice(int64_t endTicks) const override;
    int GetBubblePrice(int mergeId) const override;
    std::string GetAdsPoint(Advert advert) const override;
    bool IsResting(const Item& producer) const override
    {
        return producer.autoContainerCd >= 1 && producer.autoContainerTimes == 0;
    }

    LittleMergeLogic& Logic() const;

    Child<Node> m_panel{this, "ImageBg"};
};

} // namespace fernhill
