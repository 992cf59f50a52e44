#pragma once

#include "framework/states/StateUI.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/core/attention/PerformanceManager.h"
#include "game/core/player/LocalUser.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/hud/map/HudManager.h"
#include "support/Game.h"

namespace fernhill::tests {

// The real game on its map, with the HUD ready for taps.
class HudGame : public testing::Test {
protected:
    using RewardType = MergeReward::RewardType;
    using WindowMode = UIWindowManager::WindowMode;

    HudGame() { Enter(); }

    void Enter()
    {
        game.RunToMap();
        game.RunUntil([] { return HudManager::Instance->IsShowOver(); });
    }

    // A tap, and the time that a window needs to come or go.
    void Tap(std::string_view part)
    {
        game.Click(part);
        game.Run(0.7);
    }

    static LocalUser& User() { return *LocalUser::Current(); }
    static UIResPanel& Panel() { return *Windows().Get<UIResPanel>(); }
    static Ref<Node> Part(std::string_view window, std::string_view name)
    {
        return UIWindowManager::Instance->TryGetWindow(window)->transform->FindDeep(name);
    }
    static int Shown(std::string_view text) { return ParseInt(Part("UIResPanel", text)->Get<Label>()->Text()).value(); }
    static bool IsRaised(std::string_view counter)
    {
        return Part("UIResPanel", counter)->Get<Canvas>()->Order() == HudHighlightPanel::RaisedOrder;
    }

    // The counters show what the player owns, and nothing is left open, raised or locked.
    void ExpectAtRest()
    {
        game.Run(2.5);
        EXPECT_EQ(Shown("TextStarCount"), User().Star());
        EXPECT_EQ(Shown("TextDiamondCount"), User().Diamond());
        EXPECT_EQ(Shown("TextHeartCount"), HeartManager::Instance->HeartCount());
        EXPECT_EQ(Shown("TextLevel"), User().MergeLevel());
        for (const char* counter : {"ButtonLevel", "ButtonHeart", "ButtonDiamond", "ButtonStar"})
            EXPECT_FALSE(IsRaised(counter)) << counter;
        EXPECT_FALSE(Windows().CurrentPop());
        EXPECT_FALSE(PerformanceManager::Instance->HasPerformance());
        EXPECT_TRUE(HudManager::Instance->IsShowOver());
    }

    Game game;
};

} // namespace fernhill::tests
