/*
 * Takes pictures of five states in one running game: a message with a tip over it, the energy
 * window, a gift box closed and opened, and the loading curtain. The steps share the session and
 * the windows it holds, so their order matters. Each picture is taken after a wait that lets the
 * state come up.
 */
#include "framework/states/StateUI.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/core/screens/UILoadingGame.h"
#include "game/core/text/Localization.h"
#include "game/hud/messages/UIGameTips.h"
#include "game/hud/messages/UIMessageBox.h"
#include "support/Game.h"

namespace fernhill::tests {

// The states that `fernhill --show` can't reach. Each picture fails on a text that overflows.
TEST(HudPictures, MessagesEnergyRewardsAndTheCurtain)
{
    Game game(Game::WithPictures);
    const auto picture = [&game](const std::string& name, double seconds) {
        game.Run(seconds);
        game.Picture(name);
    };
    game.RunToMap();

    UIMessageBox& box = *Windows().Get<UIMessageBox>();
    box.SetTips(Localization::Get("SkipDownload_Tip")).SetLeftButton(nullptr).SetRightButton(nullptr).ShowMessage();
    Windows().Get<UIGameTips>()->ShowLocalizationTips("Key_MaxBuildTaskNum", 0.6f);
    picture("hud_message", 0.4);
    box.CloseMessage();
    game.Run(0.6);

    // Spends exactly what the player has, so no energy is left whatever the start gave.
    HeartManager::Instance->UseHeart("Test", HeartManager::Instance->HeartCount(), true);
    game.Click("UIResPanel/ButtonHeart");
    picture("hud_out_of_energy", 0.5);

    using Type = MergeReward::RewardType;
    GameRewardManager& rewards = *GameRewardManager::Instance;
    for (const Type type : {Type::Heart, Type::Diamond, Type::Star, Type::Exp})
        rewards.Append(type, 5, "Test");
    // With a box id the window comes closed: the first click opens the box, the second collects.
    rewards.BoxId(1).Show(UIWindowManager::WindowMode::Pop);
    picture("hud_gift_closed", 0.8);
    game.Click("UINewItem/Board");
    picture("hud_gift_open", 1.2);
    game.Click("UINewItem/Board");
    game.Run(2); // until the rewards have landed

    UILoadingGame::Show();
    picture("hud_curtain", 0.5);
}

} // namespace fernhill::tests
