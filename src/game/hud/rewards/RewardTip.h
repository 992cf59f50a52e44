#pragma once

#include "game/core/items/MergeReward.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

// A small bubble that points at a part of a window and opens towards the middle of the screen. Any tap closes it.
class AnchoredTip : public UIBase {
public:
    enum class Side { Left, Right }; // the half of the window in which the anchor stands

    void Hide() { m_uiObject->SetActive(false); }

protected:
    AnchoredTip(Ref<Node> root, std::string closeButton);
    Ref<Node> Open(const Node& anchor, Side side); // gives the "Root" of the corner that is shown

private:
    Child<Button> m_close;
    Child<Node> m_leftBelow{this, "LB"}, m_rightBelow{this, "RB"}, m_leftAbove{this, "LT"}, m_rightAbove{this, "RT"};
};

// Shows what a gift box holds. Its node has the style `reward tip` and is the window's last child.
class RewardTip final : public AnchoredTip {
public:
    explicit RewardTip(Ref<Node> root) : AnchoredTip(root, "TipsButton") {}

    void Show(std::span<const MergeReward> rewards, const Node& anchor, Side side);

private:
    void AddRewardAndPlus(Ref<Node> line, std::span<const MergeReward> rewards) const;

    Child<Node> m_reward{this, "TipsReward"}, m_plus{this, "TipsAdd"}; // templates
};

// Shows one sentence. Its node has the style `text tip`.
class TextTip final : public AnchoredTip {
public:
    explicit TextTip(Ref<Node> root) : AnchoredTip(root, "TipsTextButton") {}

    void Show(const std::string& text, const Node& anchor, Side side);
};

} // namespace fernhill
