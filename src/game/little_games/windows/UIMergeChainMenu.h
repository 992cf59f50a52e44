#pragma once

#include "game/little_games/windows/UICommonMenu.h"

namespace fernhill {

class LittleGameCtrl_MergeChain;

// The menu of a chain game: the ten targets and a bar up to the furthest one.
class UIMergeChainMenu final : public UICommonMenu {
public:
    void Refresh() override;
    void PlaySendReward(Position cell); // a target was made here: it flies up, and its rewards are shown

private:
    struct ChainParts : UIBase {
        explicit ChainParts(Ref<Node> content) : UIBase(content) {}

        Child<Image> progress{this, "m_imageProgress"};
        Child<Node> panel{this, "Goals"};
        Child<Label> prizeHint{panel, "Hint"};
        Children<Node> goals{this, "CollectItem_", 1, 10};
        Children<Image> icons{goals, "m_imageIcon"}, greys{goals, "m_imageGrey"};
        Children<Node> made{goals, "Made"}, furthest{goals, "Furthest"};
    };

    std::string GetUIName() const override { return "UIMergeChainMenu"; }
    void OnTemplate(Ref<Node> content) override;
    Prize GetPrize() const override;

    static LittleGameCtrl_MergeChain& Chain();
    void Play(Position cell);
    void OnRewardsShown(int index);

    std::optional<ChainParts> m_parts;
    Lock m_touch; // the board waits for the rewards
};

} // namespace fernhill
