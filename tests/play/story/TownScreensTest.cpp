/*
 * Opens windows and story overlays of the town and checks in two window sizes that their labels
 * lie inside the window, with a picture of each size. The tests bring the game to the right
 * moment; ExpectWindowFits then waits for a window and hands it to ExpectFits, which resizes,
 * measures and leaves the default size behind. The last test looks at the camera instead of
 * labels.
 */
#include "engine/canvas/Canvas.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/camera/MapDrag.h"
#include "game/city/windows/UIChangeBuilding.h"
#include "game/city/windows/UIRestaurantChangeName.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/core/tables/MapTables.h"
#include "game/hud/map/UIWorldMap.h"
#include "game/hud/messages/UIGameTips.h"
#include "game/hud/messages/UIMessageBox.h"
#include "support/MissionPlayer.h"

namespace fernhill::tests {
namespace {

constexpr Vec2 DefaultWindow{456, 1015}, WideWindow{1600, 900};

// Every screen of the town in a wide and in the default window; the pictures are named after the screen.
class TownScreens : public testing::Test {
protected:
    void Resize(Vec2 size)
    {
        game.GetProgram().GetWindow().Resize(int(size.x), int(size.y));
        // The layout gets a moment to follow the new size before anything is measured.
        game.Run(0.15);
    }

    void ExpectFits(Ref<Node> screen, const std::string& name)
    {
        ASSERT_TRUE(screen) << name;
        // The default size comes last, so later taps meet the usual layout again.
        for (const Vec2 size : {WideWindow, DefaultWindow}) {
            Resize(size);
            for (const Ref<Label>& label : screen->GetAllInChildren<Label>()) {
                const Box box = Canvas::OnScreen(label->GetNode());
                // The edges count as inside: in the default window a right edge at 456 passes and
                // one at 457 fails.
                EXPECT_TRUE(box.x >= 0 && box.y >= 0 && box.Right() <= size.x && box.Top() <= size.y)
                    << name << ": '" << label->Text() << "' leaves a window " << size.x << " wide";
            }
            game.Picture(size == WideWindow ? name + "_Wide" : name);
        }
    }

    void ExpectWindowFits(const std::string& suffix = "")
    {
        // The window may open some time after the tap, so its name is read only once there is one.
        // The suffix keeps pictures of the same window in different states apart.
        game.RunUntil([] { return !MissionPlayer::OpenWindow().empty(); });
        ExpectFits(Windows().CurrentPop()->transform, MissionPlayer::OpenWindow() + suffix);
    }

    void CloseWindow()
    {
        player.PressBack();
        // Without the pause, the next ExpectWindowFits could take the closing window for the new
        // one.
        game.Run(0.5);
    }

    Game game{Game::WithPictures};
    MissionPlayer player{game};
};

TEST_F(TownScreens, TheOpeningCaptionFits)
{
    game.RunToLogin();
    game.Click("UILogin/BtnLogin");
    game.RunUntil([] { return bool(World::Current().Find("ScreenDark_Start")); });
    game.Run(1);
    ExpectFits(World::Current().Find("ScreenDark_Start"), "ScreenDark_Start");
}

TEST_F(TownScreens, TheScreensOfAStoryFit)
{
    player.JumpTo(3, 5);
    player.Afford(player.Next());
    player.StartNext();
    while (StoryManager::Instance->IsStoryMode() && !MapUIDialog::Instance)
        player.PlayMoment();
    game.Run(0.5);
    ExpectFits(MapUIDialog::Instance->GetNode(), "MapUIDialog");
    player.Tap("MapUIDialog/SkipBtn");
    ExpectFits(Windows().Get<UIMessageBox>()->transform, "SkipQuestion");
    // Leaves the skip question by the back key, so that the loop below can play on to the
    // chapter's banner.
    CloseWindow();
    while (StoryManager::Instance->IsStoryMode() && !World::Current().Find("ChapterComplete"))
        player.PlayMoment();
    game.Run(0.5);
    ExpectFits(World::Current().Find("ChapterComplete"), "ChapterBanner");
}

TEST_F(TownScreens, TheMissionWindowsFit)
{
    player.JumpTo(4, 3);
    player.WaitUntilIdle();
    player.Tap("UIHud/m_buttonMission");
    ExpectWindowFits();
    CloseWindow();
    player.Open(1);
    ExpectWindowFits("_Short");
    // Each need opens a window of its own, which has to close before the next one can be tapped.
    for (const char* need : {"UIMissionDetail/Need0", "UIMissionDetail/Need1"}) {
        player.Tap(need);
        ExpectWindowFits();
        CloseWindow();
    }
}

TEST_F(TownScreens, TheOtherWindowsFit)
{
    constexpr int GoatShed = 222, CafeName = 2;
    player.JumpTo(26, 1);
    player.WaitUntilIdle();
    // The callbacks do nothing, as only the look of the windows matters here. Another window needs
    // just one more line.
    const std::function<void()> openers[] = {
        [] { TownHub::Instance->ChangeName(CafeName, [] {}); },
        [] { UIRestaurantChangeName::ShowFromLongTap([](int) {}); },
        [] { Windows().Pop<UIWorldMap>(); },
        [] { UIChangeBuilding::Pop(GoatShed, {}, 1); },
    };
    for (const auto& open : openers) {
        open();
        ExpectWindowFits("_Finished");
        CloseWindow();
    }
    // With no mission left the button brings up a tip, which doesn't count as an open window.
    player.Tap("UIHud/m_buttonMission"); // there is none
    EXPECT_EQ(MissionPlayer::OpenWindow(), "");
    EXPECT_TRUE(Windows().IsActive<UIGameTips>());
}

TEST_F(TownScreens, AMapNarrowerThanTheWindowStandsInItsMiddle)
{
    game.RunToMap();
    game.Run(1); // the camera returns from the opening scene
    MapGlobal::MapDrag->ChangeZoom(1);
    EXPECT_LT(MapGlobal::MapDrag->GetMapCameraSize(), GameNewMapSettingData::Instance->m_nMapCameraZoomMax)
        << "a small map has its own limit";
    Resize(WideWindow);
    // A camera at x 0 shows the map in the middle of the wide window.
    EXPECT_EQ(MapGlobal::MapCamera->GetNode().Position().x, 0);
    game.Picture("town_mill_lane_Wide");
}

} // namespace
} // namespace fernhill::tests
