#include "support/TextFit.h"

#include "bundles/GameBundleManager.h"
#include "framework/states/StateUI.h"
#include "game/core/player/GlobalVars.h"
#include "game/hud/messages/UIGameTips.h"
#include "support/Game.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill::tests {
namespace {

void LoadAllBundles(Game& game)
{
    const std::filesystem::path content = Files::ContentFolder();
    for (const auto& file : std::filesystem::recursive_directory_iterator(content)) {
        if (file.path().extension() == ".bundle")
            GameBundleManager::LoadBundle(std::filesystem::relative(file, content).replace_extension().string())
                .Start();
    }
    game.RunUntil(&GameBundleManager::IsRequestClear);
}

void ShowAllParts(Node& node)
{
    node.SetActive(true);
    for (Node* child : node.Children())
        ShowAllParts(*child);
}

// The texts that layouts name. Those that code writes are checked by every Game::Picture.
TEST(TextFit, EveryWindowsWordsFitTheirBoxes)
{
    Game game;
    game.RunToMap();
    LoadAllBundles(game);
    for (const UIWindowTypes::Type& type : UIWindowTypes::All()) {
        const Ref<Node> window = GameBundleManager::GetPrefab(type.name)->Copy(GlobalVars::uiPopUpRenderNode);
        ShowAllParts(*window);
        game.Run(0.1);
        EXPECT_EQ(OverflowingTexts(window->GetAllInChildren<Label>()), "") << type.name;
        window->Destroy();
    }
}

TEST(TextFit, ALongTipWrapsAndStaysOnTheScreen)
{
    Game game;
    game.RunToMap();
    UIGameTips& tips = *Windows().Get<UIGameTips>();
    tips.ShowTextTips("Three building orders are waiting already. Finish one of them first, then come back!", 2);
    game.Run(1);
    const Box pill = Canvas::OnScreen(*tips.transform->Find("ImageBG"));
    EXPECT_GT(pill.x, 0);
    EXPECT_LT(pill.x + pill.width, 1080);
    EXPECT_EQ(OverflowingTexts(tips.transform->GetAllInChildren<Label>()), "");
}

} // namespace
} // namespace fernhill::tests
