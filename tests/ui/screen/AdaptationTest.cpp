#include "ui/screen/Adaptation.h"

#include "engine/base/records/Json.h"
#include "engine/canvas/Install.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Install.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "ui/Install.h"
#include "ui/screen/WideWindow.h"

#include <gtest/gtest.h>

namespace fernhill {
namespace {

class AdaptationTest : public testing::Test {
protected:
    AdaptationTest()
    {
        InstallScene();
        InstallCanvas();
        InstallUi();
    }
    ~AdaptationTest() override { Resize({1080, 2400}); } // the measured shape outlives the world

    // The window takes this size while the game runs.
    void Resize(Vec2 pixels, float notch = 0)
    {
        world.SetScreenSize(pixels);
        world.SetSafeArea({.top = notch});
        frame.Step(0.1);
    }
    template <class... Parts>
    Node& Add(const char* name)
    {
        Node& node = world.AddRoot(name);
        (node.Add<Parts>(), ...);
        return node;
    }

    Frame frame;
    World world{frame};
};

TEST_F(AdaptationTest, CamerasSeeTheDesignOnEveryScreen)
{
    const Node& ui = Add<Camera, AdaptationCamera>("UICamera");
    const Node& board = Add<Camera, AdaptationGameCamera>("MergeCamera");
    ScreenAdaption::Instance->Init(1080, 2400);

    struct Case {
        Vec2 screen;
        float ui, board;
    };
    for (const Case& c :
         {Case{{540, 1200}, 1200, 1155.56f}, Case{{1080, 1920}, 1200, 1080}, Case{{1080, 2640}, 1320, 1271.11f}}) {
        Resize(c.screen);
        EXPECT_NEAR(ui.Get<Camera>()->HalfHeight(), c.ui, 0.1f) << c.screen.y;
        EXPECT_NEAR(board.Get<Camera>()->HalfHeight(), c.board, 0.1f) << c.screen.y;
    }
}

TEST_F(AdaptationTest, BackgroundsCoverWhatIsSeen)
{
    SpriteData picture; // only its size counts
    picture.size = {1080, 2000};
    Node& world2d = Add<SpriteRenderer, AdaptationSpriteBG>("Ground");
    world2d.Get<SpriteRenderer>()->SetSprite(std::make_shared<SpriteData>(picture));
    Node& canvas = Add<RectTransform, Camera, AdaptationCamera, Canvas, AdaptationCanvas>("Canvas");
    Node& image = canvas.AddChild("Back");
    image.Add<RectTransform>();
    image.Add<Image>().SetSprite(std::make_shared<SpriteData>(picture));
    image.Add<AdaptationFillImage>();
    ScreenAdaption::Instance->Init(1080, 2400);

    for (const Vec2 screen : {Vec2{1080, 2400}, Vec2{1080, 1920}, Vec2{1600, 2048}, Vec2{1080, 2640}}) {
        Resize(screen);
        Resize(screen);
        const Vec2 seen = canvas.Get<Canvas>()->Size();
        const Vec2 covered = picture.size * image.Scale().x;
        EXPECT_GE(covered.x, seen.x - 0.1f) << screen.x << " x " << screen.y;
        EXPECT_GE(covered.y, seen.y - 0.1f) << screen.x << " x " << screen.y;
        EXPECT_TRUE(covered.x < seen.x + 0.1f || covered.y < seen.y + 0.1f) << "no larger than needed";

        const Vec2 ground = world2d.Get<SpriteRenderer>()->Size() * world2d.Scale().x;
        EXPECT_GE(ground.x, seen.x - 0.1f) << screen.x << " x " << screen.y;
        EXPECT_GE(ground.y, seen.y - 0.1f) << screen.x << " x " << screen.y;
    }
}

TEST_F(AdaptationTest, SmallPrintOfALandscapeWindowGrowsTheSameEachTimeAndKeepsItsLook)
{
    Label::DefineStyle("Disabled", {.edge = 5});
    Node& canvas = Add<RectTransform, Camera, AdaptationCamera, Canvas, AdaptationCanvas>("Canvas");
    ScreenAdaption::Instance->Init(1080, 2400);
    Resize({1366, 768});
    Node& window = NodeTemplate::Build(Value::Parse(R"({"name": "UIShop", "rect": {},
        "components": [{"type": "WideWindow", "whole": true}],
        "children": [{"name": "Text", "rect": {}, "components": [{"type": "Label", "size": 20}]}]})"),
                                       canvas);
    Label& label = *window.Find("Text")->Get<Label>();

    const auto open = [&] {
        window.Get<WideWindow>()->Fit();
        EXPECT_NEAR(label.ShownStyle().size, 22.92f, 0.01f) << "11 pixels";
    };
    open();
    window.SetScale(0.85f); // as its hide animation ends
    label.SetPaint("Disabled");
    open();
    label.SetPaint("");
    EXPECT_EQ(label.ShownStyle().edge, 0);
}

TEST_F(AdaptationTest, NothingLiesBelowANotch)
{
    Node& bar = Add<RectTransform>("Bar");
    ScreenAdaption::Instance->Init(1080, 2400);
    bar.Add<AdaptationFringe>();
    Resize({1080, 2400}, 120);
    Resize({1080, 2000}, 100);
    EXPECT_FLOAT_EQ(bar.Rect()->AnchorMax().y, 0.95f);
    Resize({540, 1000}, 100); // the same shape
    EXPECT_FLOAT_EQ(bar.Rect()->AnchorMax().y, 0.9f);
}

} // namespace
} // namespace fernhill
