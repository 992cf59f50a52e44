#pragma once

#include "game/hud/rewards/UIRewardItemModule.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// The ladder's window: the next three packs, one above the other and the front one lowest. When that is taken, the
// others slide down.
class UIInfiniteReward final : public UIWindow {
public:
    static constexpr int RewardsPerPack = 3;

private:
    // One board with a pack on it.
    struct UIRewardObject {
        UIRewardObject(NamesChildren* window, int index);

        void Refresh() const; // also puts it back in its place
        void ShowTaken() const;
        void PlayEffect() const;
        void PlayShakeLock() const;

        const int m_index; // 0 is the front
        Vec2 rewardPos;
        Child<Node> obj;
        Child<Image> m_bg;
        Child<Node> m_lock{obj, "Lock"}, m_halo{obj, "Halo"}, m_taken{obj, "Taken"};
        Child<Button> m_freeBtn{obj, "GetButton"}, m_payBtn{obj, "PayBtn"};
        Child<Node> m_lockedFace{m_freeBtn, "LockedFace"}, m_lockedPrice{m_payBtn, "LockedPrice"};
        Child<Label> payText{m_payBtn, "PayText"}, m_lockedPayText{m_payBtn, "LockedPayText"};
        std::array<Child<UIRewardItemModule>, RewardsPerPack> m_items{{{obj, "Item0"}, {obj, "Item1"}, {obj, "Item2"}}};
    };

    std::string GetUIName() const override { return "UIInfiniteReward"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnShowOver() override;
    void OnUpdate() override;
    void OnBackKey() override { CloseThis(); }

    void Refresh(bool playEffect);
    void OnClickPack(const UIRewardObject& board);

    // --- The slide
    void OnGetReward();
    void ShowRewards(Completion next);
    void ShowItem(Completion next);
    void MoveItem(Completion next);

    Child<Button> closeBtn{this, "BtnClose"};
    Child<Label> m_timeText{this, "TimeText"};
    // The last one is seen only during the slide.
    std::array<UIRewardObject, 4> rewardBoards{{{this, 0}, {this, 1}, {this, 2}, {this, 3}}};
    int64_t m_period = 0;     // whose packs are shown
    bool m_isSliding = false; // the front board still shows the pack that was taken, with a tick
};

} // namespace fernhill
