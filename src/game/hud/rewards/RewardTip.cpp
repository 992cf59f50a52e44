/*
 * Opens small tips next to an anchor node, with rewards or with text inside. Open chooses one of
 * four corner layouts, moves the tip to the anchor and returns the chosen layout's root, which
 * both Show methods then fill. Contents must therefore be looked up under that root, not under the
 * whole tip.
 */
#include "game/hud/rewards/RewardTip.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"

namespace fernhill {

AnchoredTip::AnchoredTip(Ref<Node> root, std::string closeButton) : UIBase(root), m_close(this, std::move(closeButton))
{
    m_close->SetListener({this, &AnchoredTip::Hide});
    Hide();
}

Ref<Node> AnchoredTip::Open(const Node& anchor, Side side)
{
    constexpr float LowestForBelow = -0.5f; // in the world
    const Vec3 at = anchor.WorldPosition();
    const bool isLeft = side == Side::Left;
    // An anchor at -0.5 or higher gets a layout from the below pair, a lower one from the above
    // pair; side then picks left or right.
    const Child<Node>& shown =
        at.y >= LowestForBelow ? (isLeft ? m_leftBelow : m_rightBelow) : (isLeft ? m_leftAbove : m_rightAbove);
    // Compares addresses, so exactly one corner stays on and the one from the last opening goes
    // off.
    for (const Child<Node>* corner : {&m_leftBelow, &m_rightBelow, &m_leftAbove, &m_rightAbove})
        (*corner)->SetActive(corner == &shown);

    GameAudioManager::PlaySound("sound_window_show");
    m_uiObject->SetWorldPosition(at);
    m_uiObject->SetActive(true);
    return shown->Find("Root");
}

void RewardTip::Show(std::span<const MergeReward> rewards, const Node& anchor, Side side)
{
    constexpr size_t MostOnOneLine = 4, FirstOfTwoLines = 3;
    const Ref<Node> root = Open(anchor, side);
    const Ref<Node> oneLine = root->Find("ItemsRoot_OneLine"), twoLines = root->Find("ItemsRoot_TwoLine");
    const bool fitsOneLine = rewards.size() <= MostOnOneLine;
    oneLine->SetActive(fitsOneLine);
    twoLines->SetActive(!fitsOneLine);
    if (fitsOneLine)
        return AddRewardAndPlus(oneLine->Find("LineOne"), rewards);
    // Five rewards split into 3 and 2. More than four are certain here, so taking the first three
    // can't overrun.
    AddRewardAndPlus(twoLines->Find("LineOne"), rewards.first(FirstOfTwoLines));
    AddRewardAndPlus(twoLines->Find("LineTwo"), rewards.subspan(FirstOfTwoLines));
}

void RewardTip::AddRewardAndPlus(Ref<Node> line, std::span<const MergeReward> rewards) const
{
    // Clears what the last opening left, or its rewards would stand before the new ones.
    line->DestroyChildren();
    for (const MergeReward& reward : rewards) {
        // Compares addresses, not values, so a later reward equal to the first still gets its
        // plus.
        if (&reward != &rewards.front())
            m_plus->Copy(line).SetActive(true);
        Node& item = m_reward->Copy(line);
        item.SetActive(true);
        SetSprite(FindComponent<Image>(item, "RewardIcon"), reward.GetRewardIcon());
        FindComponent<Label>(item, "RewardCount")->SetText(reward.GetCountStr());
    }
}

void TextTip::Show(const std::string& text, const Node& anchor, Side side)
{
    FindComponent<Label>(Open(anchor, side), "TipsText")->SetText(text);
}

} // namespace fernhill
