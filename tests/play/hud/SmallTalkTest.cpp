/*
 * Shows two conversations that were asked for at once and checks that they share one window in
 * turn. Each has its own callback, which runs once at its end, whether the player taps through or
 * skips. The town's buttons are hidden meanwhile and come back after the last one. A debug switch
 * then ends a conversation without showing it.
 */
#include "game/core/attention/EventStateManager.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/core/text/Localization.h"
#include "game/hud/dialogue/UILittleGameDialog.h"
#include "play/hud/HudGame.h"

namespace fernhill::tests {
namespace {

using WindowMode = UIWindow::WindowMode;
using Side = DialogConfigData::HeadAnchor;

TEST(SmallTalk, TwoConversationsTakeTurnsAndEachEndsOnce)
{
    Game game(Game::WithPictures);
    game.RunToMap();
    const Ref<UILittleGameDialog> window = Windows().Get<UILittleGameDialog>();
    const auto text = [&] { return FindComponent<Label>(window->transform, "m_textContent")->Text(); };
    const auto tap = [&] {
        game.Click("UILittleGameDialog/ButtonMask");
        game.Run(0.5);
    };
    std::vector<int> ended;
    window->SetOnComplete([&] { ended.push_back(1); })
        .ShowDialog({{"", Side::Left, "UIDialog_Sample_1"}, {"", Side::Right, "UIDialog_Sample_2"}}, WindowMode::Pop);
    // The first conversation is still open, so this one waits with its own callback.
    window->SetOnComplete([&] { ended.push_back(2); })
        .ShowDialog({{"", Side::Left, "UIDialog_Sample_3"}}, WindowMode::Pop);

    game.Run(1);
    EXPECT_EQ(text(), Localization::Get("UIDialog_Sample_1"));
    EXPECT_FALSE(HudManager::Instance->IsActive());
    tap(); // completes the line
    game.Picture("UILittleGameDialog_Left");
    tap();
    EXPECT_EQ(text(), Localization::Get("UIDialog_Sample_2"));
    // In this time the line completes by itself, so the next tap ends the conversation.
    game.Run(5);
    game.Picture("UILittleGameDialog_Right");
    EXPECT_TRUE(ended.empty());
    tap();
    game.Run(1);
    EXPECT_EQ(ended, std::vector{1});
    EXPECT_EQ(text(), Localization::Get("UIDialog_Sample_3"));

    // Skipping still counts as an ending and runs the callback.
    game.Click("UILittleGameDialog/m_buttonSkip");
    game.Run(1);
    EXPECT_EQ(ended, (std::vector{1, 2}));
    EXPECT_FALSE(window->Activite());
    EXPECT_TRUE(HudManager::Instance->IsActive());
    EXPECT_FALSE(EventStateManager::Instance->HasEvent(EventStateManager::EventType::ShowDialog));

    GameApp::SetDevelopMode(true);
    DebugSwitch::Instance->skipDialog = true;
    window->SetOnComplete([&] { ended.push_back(3); })
        .ShowDialog({{"", Side::Left, "UIDialog_Sample_3"}}, WindowMode::Pop);
    EXPECT_EQ(ended.back(), 3); // at once, without the window
}

} // namespace
} // namespace fernhill::tests
