#pragma once

#include "game/hud/rewards/UIRewardItemModule.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

struct BattlePassData;

// The free or the paid reward of one level of the pass.
class PassCard final : public UIBase {
public:
    PassCard(Ref<Node> node, int lv, bool free);

    Ref<Button> GetButton() const { return m_uiObject->Get<Button>(); }
    void RefreshRewards();
    void RefreshState(const BattlePassData& season, bool isUnlocked); // false until the level-up is animated
    void ShowGlow(bool isShown);

    void PlayUnlock();
    void PlayLocked();
    void PlayClaim(const MergeRewards& bundle, Completion firstArrived);

private:
    struct Slot : UIBase {
        Slot(Ref<Node> node, const std::string& suffix);
        void ShowReward(const MergeReward& reward);
        void ShowPicture(std::string_view sprite);

        Child<Image> image;
        Child<Label> count;
        Child<UIRewardItemModule> cardTip;
        Child<Node> amount{this, "Amount"};
    };

    int m_lv;
    bool m_free;
    std::deque<Slot> m_slots; // never moved
    Child<Node> m_collectBtn{this, "CollectBtn"}, m_collected{this, "Collect"};
    Child<Node> m_collectedIcon{this, "CollectedIcon"}, m_mask{this, "MaskImg"}, m_halo{this, "Halo"};
    Child<Node> m_lock{this, "Lock", Optional}, m_glow{this, "Effect_BattlePassIGlow", Optional};
};

// One level of the pass: its tag on the track between its two cards.
class PassRow final : public UIBase {
public:
    PassRow(const Node& pattern, Ref<Node> parent, int lv);

    PassCard& Card(bool free) { return free ? m_free : m_paid; }
    void RefreshTrack(int shownLevel, float progress);
    Ref<Node> Line() const { return m_line; } // marks the row in progress

private:
    int m_lv;
    Child<Label> m_number{this, "RewardLvText"};
    Child<Image> m_tag{this, "Level"}, m_progress{this, "Progress"};
    Child<Node> m_line{this, "Line"}, m_selectedBg{this, "SelectedBg"};
    PassCard m_free, m_paid;
};

} // namespace fernhill
