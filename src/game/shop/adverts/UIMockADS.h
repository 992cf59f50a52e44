#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// The placeholder advert: a poster of one of the town's shops, above everything else. It takes all input and pauses the
// music; the game's timers run on.
class UIMockADS final : public UIWindow {
public:
    static constexpr int PosterCount = 8;

    // For the next MockADS. With `rewardSeconds` above 0 it is a rewarded advert.
    void SetPoster(int index, float rewardSeconds);

    // `ads` labels the advert; `callback` runs once, when the window begins to hide.
    void MockADS(const std::string& ads, Callback<> callback);
    bool HasEarnedReward() const { return m_rewardSeconds > 0 && m_shownSeconds >= m_rewardSeconds; }

private:
    std::string GetUIName() const override { return "UIMockADS"; }
    std::string GetPrefabRenderNodePath() const override { return "UI/WaitingRoot"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnUpdate() override;
    void OnPreHide() override;
    void Close();
    void RefreshFooter();

    Child<Label> m_message{this, "MockMsg"};
    Children<Node> m_posters{this, "Poster", 1, PosterCount};
    Child<Button> m_cancel{this, "CancelBtn"}, m_collect{this, "CollectBtn"}, m_continue{this, "ContinueBtn"};
    Child<Node> m_countdown{this, "Countdown"}, m_gift{this, "Gift"};
    Child<Label> m_seconds{this, "Seconds"};
    Child<Image> m_fill{m_countdown, "Fill"};

    Callback<> m_callback;
    float m_rewardSeconds = 0, m_shownSeconds = 0;
    int m_secondsLeft = 0; // as the label shows them
};

} // namespace fernhill
