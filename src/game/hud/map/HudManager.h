#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/base/calls/Signal.h"
#include "framework/wiring/Instance.h"
#include "ui/windows/Child.h"

#include <memory>
#include <vector>

namespace fernhill {

class HudButtonView;

// The buttons over the town map, in five panels that slide in and out together. Features register their buttons in
// HudHub::buttons. It is no window; it belongs to the session and exists once the first map has loaded.
class HudManager final : public Single<HudManager>, public Object, private NamesChildren {
public:
    enum class HudState : uint8_t { Show, Hide };

    HudManager(); // hidden
    ~HudManager() override;

    // --- Showing. The later request wins; the callback of an interrupted one still runs.
    void Show(Completion callBack = {});
    void Hide(Completion callBack = {});
    void SetActive(bool active);
    void HideAllItem(); // with the resource panel, for a story
    void Update();

    void SetLeftMenuSeen(bool isSeen); // off while a window's counters stand in its place

    bool IsActive() const { return hudState == HudState::Show; }
    bool IsPlaying() const { return m_playingAgileCount > 0; } // panels slide
    bool IsShowOver() const;                                   // shown, and nothing keeps the player from it

    // --- Buttons
    void RefreshData();                        // all of them, and the resource panel
    void RefreshButton(std::string_view name); // one of HudHub::buttons
    void RefreshDailyRewardBtn() { RefreshButton("m_buttonDailyReward"); }
    void RefreshExemptAdsCardBtn() { RefreshButton("FreeCardBtn"); }
    Ref<Node> GetButton(std::string_view name) const;

    // Taps are ignored while panels slide, rewards fly or a lock is on, and within 0.3 s of the last one.
    void AddClickEvent(Ref<Button> bt, Callback<> action, bool playSound = true);
    void LockEvent();
    void UnLockEvent();
    void SetFtueLock(bool isLock) { m_lockFtueEvent = isLock; }

    // --- Flights and their targets: HudManager_Flights.cpp
    Ref<Node> GetMergeButton() const { return m_buttonMerge; }
    Vec3 GetMergeItemPos() const { return m_mergeButtonMid->WorldPosition(); }
    Ref<Node> GetLittleGameButton() const { return m_buttonLittleGame; }
    Vec3 GetLittleGamePos() const { return m_buttonLittleGame->WorldPosition(); }

    // Flies a copy of an item's picture to the board's button, or to the gift button while the board is played.
    void PlayMergeItemReward(Ref<Node> from, Completion onComplete = {});
    static void PlayButtonHit(Ref<Node> button);

    // --- Nobody uses these yet: for flights to the map's buttons, and lessons that lift them.
    void AddToggleEvent(Ref<Toggle> toggle, Callback<bool> clickFunction, bool playSound = true);
    Ref<Node> GetMergeButtonMid() const { return m_mergeButtonMid; }
    void SetMergeButtonCanvasSorting(bool b); // true: above the pop-ups
    Ref<Node> GetLittleGameEnergyIcon() const { return m_imageLittleGameEnergy; }
    // `hitCb` runs at every arrival, `cb` at that of the last picture.
    static void flyMulty(const std::string& imgName, Vec3 from, Vec3 to, Vec2 scale, int flyCount, Callback<> hitCb,
                         Completion cb, float delayTime, bool randomFrom);

private:
    struct Panel {
        Ref<Node> node;     // its scale is zero while it is away
        std::string motion; // without "_Show" or "_Hide"
        bool isLeaving = false;
        int slides = 0; // counts them, so that the end of an interrupted one changes nothing
    };

    void CreateButtons();
    void Listen();
    HudButtonView& ViewOf(std::string_view name) const;
    void RefreshLeftMenu();
    bool RefusesTaps() const;

    void Request(HudState state, Completion callBack);
    void FinishRequest();
    bool Slide(Panel& panel, HudState state, Completion done); // false when it is there already
    static void Settle(Panel& panel);

    Ref<Node> m_transform;
    Child<Node> lockObj{this, "LockObj"};
    Child<Node> m_left{this, "Left"}, m_right{this, "Right"}, m_top{this, "Top"}, m_mid{this, "Mid"};
    Child<Node> m_bottom{this, "Bottom"};
    Child<ScrollView> m_srLeft{this, "ScrollView"};
    Child<Node> m_scrollRectContent{this, "LeftMenu"};
    Child<Node> m_imageLeftMenuBase{this, "LeftMenuBase"}, m_imageLeftMenuOver{this, "LeftMenuOver"};
    Child<Node> m_buttonMerge{this, "m_buttonMerge"}, m_mergeButtonMid{m_buttonMerge, "m_poscenter"};
    Child<Node> m_buttonLittleGame{this, "m_buttonLittleGame"};
    Child<Node> m_imageLittleGameEnergy{this, "m_imageLittleGameEnergy"};

    std::vector<Panel> m_panels;
    std::vector<std::unique_ptr<HudButtonView>> m_buttons; // in the order of HudHub::buttons
    Subscription m_claimDataChange;

    HudState hudState = HudState::Hide;
    Completion m_onRequestOver;
    int m_request = 0;                                     // counts them
    int m_playingAgileCount = 0, m_finishedAgileCount = 0; // of the running request
    double m_clickTime = -1;                               // game time of the last accepted tap
    bool m_lockEvent = false, m_lockFtueEvent = false;
};

} // namespace fernhill
