/*
 * Draws one level of the pass as a tag on the track between a free and a paid card. A card's
 * rewards are set when it is built, while its state follows the season record through
 * RefreshState. The Play methods only animate and change no record.
 */
#include "game/shop/pass/PassRow.h"

#include "framework/helpers/AppExtensions.h"
#include "game/hud/rewards/RewardFlights.h"
#include "game/shop/pass/BattlePassManager.h"

namespace fernhill {

// ---- A card

PassCard::Slot::Slot(Ref<Node> node, const std::string& suffix)
    : UIBase(node),
      image(this, "RewardImg" + suffix),
      count(this, "RewardCount" + suffix),
      cardTip(this, "m_buttonCardTip" + suffix)
{
}

void PassCard::Slot::ShowReward(const MergeReward& reward)
{
    m_uiObject->SetActive(true);
    SetSprite(image, reward.GetRewardIcon());
    count->SetText(reward.GetCountStr());
    cardTip->Refresh(reward);
}

// Without an amount below it, the picture fills the slot.
void PassCard::Slot::ShowPicture(std::string_view sprite)
{
    m_uiObject->SetActive(true);
    SetSprite(image, sprite);
    // ShowReward doesn't undo the stretching or the hidden amount. It need not, because a card's
    // level and track are fixed and RefreshRewards takes the same branch each time.
    image->Rect().Stretch();
    amount->SetActive(false);
    cardTip->SetActive(false);
}

PassCard::PassCard(Ref<Node> node, int lv, bool free) : UIBase(node), m_lv(lv), m_free(free)
{
    // A free card has one slot without a suffix, a paid card two.
    for (const std::string& suffix : free ? std::vector<std::string>{""} : std::vector<std::string>{"_0", "_1"})
        m_slots.emplace_back(node->Find("Slot" + suffix), suffix);
    RefreshRewards();
}

void PassCard::RefreshRewards()
{
    for (const Slot& slot : m_slots)
        slot.GetObject()->SetActive(false);
    // Must come before the lookup below: this card stands for the ticket's own pack.
    if (!m_free && m_lv == 0)
        return m_slots.front().ShowPicture("a_pass_firstpack");
    // Levels count from 0, so with five rows to a box, lv 4 is the first box.
    if ((m_lv + 1) % BattlePassData::RowsPerBox == 0)
        return m_slots.front().ShowPicture(m_free ? "c_gift_1" : "c_gift_3");

    const std::vector<MergeReward>& rewards = BattlePassManager::GetRewardByLv(m_lv, m_free).mergeRewards;
    for (size_t i = 0; i < std::min(rewards.size(), m_slots.size()); ++i)
        m_slots[i].ShowReward(rewards[i]);
}

void PassCard::RefreshState(const BattlePassData& season, bool isUnlocked)
{
    // isUnlocked holds back only the claim button and its halo; a claimed card shows as claimed
    // either way.
    const bool isClaimable = isUnlocked && season.IsCanCollectReward(m_lv, m_free);
    const bool isClaimed = season.IsCollectedReward(m_lv, m_free);
    m_collectBtn->SetActive(isClaimable);
    m_halo->SetActive(isClaimable);
    m_collected->SetActive(isClaimed);
    m_collectedIcon->SetActive(isClaimed);
    m_mask->SetActive(isClaimed);
    SetActive(m_lock, !season.IsPaid());
}

void PassCard::ShowGlow(bool isShown)
{
    SetActive(m_glow, isShown);
}

void PassCard::PlayUnlock()
{
    // Relies on an earlier RefreshState, which switches the button on for claimable cards only.
    if (m_collectBtn->IsActive())
        AgileManager::Mode2("UIBattlePass_Unlock", m_collectBtn)->Play();
}

void PassCard::PlayLocked()
{
    AgileManager::Mode2("UIBattlePass_Locked", m_lock)->Play();
}

void PassCard::PlayClaim(const MergeRewards& bundle, Completion firstArrived)
{
    // At most one flight per slot, so a free box with three rewards sends one. The exchange hands
    // the completion to the first flight and leaves the others an empty one; for a bundle without
    // rewards it isn't handed on.
    for (size_t i = 0; i < std::min(bundle.mergeRewards.size(), m_slots.size()); ++i)
        RewardFlights::Claim(bundle.mergeRewards[i], m_slots[i].image->GetNode(), std::exchange(firstArrived, {}));
}

// ---- A row

PassRow::PassRow(const Node& pattern, Ref<Node> parent, int lv)
    : UIBase(pattern.Copy(parent)),
      m_lv(lv),
      m_free(m_uiObject->Find("Free"), lv, true),
      m_paid(m_uiObject->Find("Paid"), lv, false)
{
    m_uiObject->SetName("RewardObj" + ToText(lv));
    m_paid.GetObject()->SetName("Paid_" + ToText(lv));
    m_number->SetText(ToText(lv + 1));
    m_uiObject->SetActive(true);
}

// With shownLevel 3 and progress 0.4, rows 0 to 2 are full, row 3 is filled to 0.4 and marked as
// current, and later rows are empty.
void PassRow::RefreshTrack(int shownLevel, float progress)
{
    const bool isCurrent = m_lv == shownLevel, isReached = m_lv < shownLevel;
    m_line->SetActive(isCurrent);
    m_selectedBg->SetActive(isCurrent);
    SetSprite(m_tag, isReached ? "a_bp_leveltag" : isCurrent ? "a_bp_leveltag1" : "a_bp_leveltag2");
    m_tag->SetNativeSize();
    m_number->SetPaint(isCurrent ? "Badge" : "");
    m_progress->SetFillAmount(isReached ? 1 : isCurrent ? progress : 0);
}

} // namespace fernhill
