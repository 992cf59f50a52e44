#include "ui/widgets/WidgetTest.h"

#include "framework/platform/DeviceInfo.h"
#include "ui/effects/UIEffectPlayer.h"
#include "ui/widgets/layout/UIHelpers.h"
#include "ui/widgets/pictures/FramedImage.h"
#include "ui/widgets/scene/AnimationSpeed.h"
#include "ui/widgets/scene/SceneEffects.h"
#include "ui/widgets/text/FontStyle.h"

namespace fernhill {
namespace {

class EffectsTest : public WidgetTest {
protected:
    EffectsTest() : WidgetTest({"P1", "P2", "P3", "P4", "Rest"}) {}
};

TEST_F(EffectsTest, CloudsPartAndTheFirstTellsTheEnd)
{
    Node& sky = world.AddRoot("Sky");
    CloudAnimController& clouds = sky.Add<CloudAnimController>();
    int ended = 0;
    const auto end = [&] { ++ended; };
    clouds.Play(end);
    EXPECT_EQ(ended, 1) << "there are none";

    for (const Vec3 place : {Vec3(1, 0), Vec3(-1, 0), Vec3(0, 1), Vec3(0, -1), Vec3()}) {
        Node& cloud = sky.AddChild("Cloud");
        cloud.SetPosition(place);
        cloud.Add<SpriteRenderer>();
    }
    clouds.Play(end);
    Run(0.9);
    EXPECT_EQ(ended, 1);
    Run(0.3);
    EXPECT_EQ(ended, 2);
    EXPECT_EQ(sky.Child(0)->Position(), Vec3(3, 0));
    EXPECT_EQ(sky.Child(3)->Position(), Vec3(0, -3));
    EXPECT_EQ(sky.Child(4)->Position(), Vec3());
    EXPECT_EQ(sky.Child(4)->Get<SpriteRenderer>()->GetColor().a, 0);
}

TEST_F(EffectsTest, ACountdownEndsOnceAndAfterItsEndWasShown)
{
    CountdownEffect countdown;
    int ended = 0;
    countdown.Play(10, 0, 2, [&] { ++ended; });
    EXPECT_EQ(countdown.GetCountdownStr(), "00:10") << "from the first frame on";
    const auto run = [&](int frames) {
        for (; frames > 0; --frames) {
            frame.Step(0.25);
            countdown.Update();
        }
    };
    run(4);
    EXPECT_EQ(countdown.GetCountdownStr(), "00:05");
    run(4);
    EXPECT_EQ(countdown.GetCountdownStr(), "00:00");
    EXPECT_EQ(ended, 0);
    run(3);
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(countdown.IsPlaying());
}

TEST_F(EffectsTest, LaterSpritesLieInFront)
{
    Node& root = world.AddRoot("Tree");
    for (int i = 0; i < 2; ++i)
        root.AddChild("Leaf").Add<SpriteRenderer>();
    AutoSortZOrder& order = root.Add<AutoSortZOrder>();
    order.SetOrder(7);
    EXPECT_EQ(root.Child(1)->Get<SpriteRenderer>()->SortingOrder(), 7);
    EXPECT_FLOAT_EQ(root.Child(0)->Position().z, 0.02f);
    EXPECT_FLOAT_EQ(root.Child(1)->Position().z, 0.01f);
}

TEST_F(EffectsTest, FramesLoopOrEndInTheirLastPicture)
{
    const std::string fields = R"("prefix": "P", "frameCount": 4, "frameRate": 9, "defaultSprite": "Rest")";
    const auto run = [&](FramedImage& frames, int count) {
        std::string seen;
        for (int i = 0; i < count; ++i) {
            frame.Step(0.12);
            const Ref<Image> image = frames.GetNode().Get<Image>();
            seen += image->GetSprite() ? image->GetSprite()->name.back() : '-';
        }
        return seen;
    };
    const auto make = [&](const std::string& loop) -> FramedImage& {
        Node& node =
            Build(R"({"name": "Part", "rect": {}, "components": [{"type": "Image"}, {"type": "FramedImage", )" +
                  fields + loop + "}]}");
        return *node.Get<FramedImage>();
    };
    const std::string looping = run(make(""), 9).substr(1);
    EXPECT_NE(std::string("123412341234").find(looping), std::string::npos) << looping;

    FramedImage& once = make(R"(, "loop": false)");
    run(once, 5);
    once.ResetToBeginningPos();
    EXPECT_EQ(run(once, 5), "234tt");
}

TEST_F(EffectsTest, AClipFollowsItsSpeedCurve)
{
    Node& runner = world.AddRoot("Runner");
    ClipPlayer& clips = runner.Add<ClipPlayer>();
    clips.Add(std::make_shared<Clip>(Clip{.name = "Run", .length = 1, .loops = true}));
    AnimationSpeed& speed = runner.Add<AnimationSpeed>();
    ReadJson(R"({"curve": [{"outSlope": 1}, {"time": 1, "value": 1, "inSlope": 1}]})", speed);
    EXPECT_FLOAT_EQ(speed.DefiniteIntegralCurve(), 0.5f);

    int ended = 0;
    speed.SetDurationByArea(2, 2).OnAllComplete([&] { ++ended; }).Play(); // 2 s
    Run(1);
    EXPECT_NEAR(clips.Speed("Run"), 0.5f, 0.05f);
    EXPECT_EQ(ended, 0);
    Run(1.2);
    EXPECT_EQ(ended, 1);
    speed.OnAllComplete([&] { ++ended; }).Play();
    runner.SetActive(false);
    EXPECT_EQ(ended, 2) << "also when it can't go on";

    runner.SetActive(true);
    ReadJson(R"({"curve": []})", speed);
    speed.SetDurationByArea(2, 2).OnAllComplete([&] { ++ended; }).Play();
    Run(0.2);
    EXPECT_EQ(ended, 3) << "without a speed there is no way";
}

TEST_F(EffectsTest, TextsTakeTheirLookFromTheTable)
{
    Node& text = world.AddRoot("Text");
    Label& label = text.Add<Label>();
    label.SetAlign(Align::Left);
    FontStyleMono& look = text.Add<FontStyleMono>();
    ReadJson(R"({"style": "Price"})", look);
    look.Refresh();
    EXPECT_EQ(label.ShownStyle().size, TextStyle().size) << "no table, no change";

    auto table = std::make_unique<FontStyleConfig>();
    ReadJson(R"({"fontStyleList": [{"name": "Price", "color": "#ff0000", "fontSize": 40, "fontSizeMin": 30},
                                   {"name": "Price", "fontSize": 99}, {"name": "Fixed", "fontSize": 40, "fontSizeMin": 40}]})",
             *table);
    FontStyleConfig::SetInstance(std::move(table));
    look.OnValueChanged();
    EXPECT_EQ(label.GetColor(), (Color{1, 0, 0, 1}));
    EXPECT_EQ(label.ShownStyle().size, 40);
    EXPECT_EQ(label.ShownStyle().smallest, 30);
    EXPECT_EQ(label.ShownStyle().align, Align::Left);
    ReadJson(R"({"style": "Fixed"})", look);
    look.OnValueChanged();
    EXPECT_EQ(label.ShownStyle().smallest, 0);
    EXPECT_EQ(FontStyleMono::GetAllFontStyle(), (std::vector<std::string>{"Price", "Price", "Fixed"}));
    FontStyleConfig::SetInstance(nullptr);
}

TEST_F(EffectsTest, AnEffectWaitsShowsRestsAndHides)
{
    struct Flash final : UIEffectPlayer {
        void DoShowEffect() override { told += "show "; }
        void DoIdleEffect() override { told += "idle "; }
        void DoHideEffect() override { told += "hide "; }
        bool IsPlaying() const override { return plays; }
        std::string told;
        bool plays = true;
    };
    Node& node = world.AddRoot("Flash");
    Flash& flash = node.Add<Flash>();
    flash.Delay = 0.5f;
    flash.ShowEffect([&] { flash.told += "shown "; });
    EXPECT_TRUE(flash.IsDelaying());
    EXPECT_FALSE(node.IsActive());
    flash.DoUpdate();
    EXPECT_EQ(flash.told, "");
    Run(0.6);
    flash.DoUpdate();
    EXPECT_TRUE(node.IsActive());
    flash.plays = false;
    flash.DoUpdate();
    EXPECT_TRUE(flash.IsShowOver());
    flash.DoUpdate();
    EXPECT_TRUE(flash.IsIdle());
    flash.HideEffect([&] { flash.told += "hidden "; });
    for (int i = 0; i < 4; ++i)
        flash.DoUpdate();
    EXPECT_EQ(flash.told, "show shown idle hide hidden ");

    // A hide that comes too early, on a node that goes off.
    flash.told.clear();
    flash.plays = true;
    flash.Delay = 0;
    flash.ShowEffect([&] { flash.told += "shown "; });
    flash.HideEffect([&] { flash.told += "hidden "; });
    node.SetActive(false);
    Run(0.1);
    for (int i = 0; i < 3; ++i)
        flash.DoUpdate();
    EXPECT_EQ(flash.told, "show hide shown hidden ");
}

TEST_F(EffectsTest, WeakDevicesGoWithout)
{
    const auto level = DeviceInfo::Instance->Performance;
    DeviceInfo::Instance->Performance = DeviceInfo::PerformanceLevel::Medium;
    Node& scene = Build(
        R"({"name": "Scene", "components": [{"type": "PerformanceShowGroup", "groups": ["Best", "Good"]}], "children": [
        {"name": "Best"}, {"name": "Good"},
        {"name": "Glow", "components": [{"type": "GameObjectActivePerformance"}]},
        {"name": "Smoke", "components": [{"type": "GameObjectActivePerformance", "min": "Medium"}]}]})");
    Run(0.1);
    std::string shown;
    for (const Node* part : scene.Children())
        shown += part->IsActive() ? part->Name() + " " : "";
    EXPECT_EQ(shown, "Good Smoke ");
    DeviceInfo::Instance->Performance = level;
}

TEST_F(EffectsTest, InterfacePartsOnTheirLayersGetABoxToTouch)
{
    const struct {
        const char* layer;
        Vec2 hit, missed;
    } cases[] = {{"UI", {90, 150}, {90, -10}}, {"Board", {0.4f, 0.4f}, {2, 2}}};
    for (const auto& c : cases) {
        Node& part =
            Build(std::string(R"({"name": "Part", "layer": ")") + c.layer +
                  R"(", "rect": {"size": [200, 160], "pivot": [0.5, 0]}, "components": [{"type": "UIColliderTag"}]})");
        part.SetWorldPosition({});
        EXPECT_EQ(Collider::At(world, c.hit).size(), 1u) << c.layer;
        EXPECT_EQ(Collider::At(world, c.missed).size(), 0u) << c.layer;
        part.Destroy();
    }
    PolygonCollider& shape = world.AddRoot("Shape").Add<PolygonCollider>();
    shape.SetPoints({{0, 0}, {10, 0}, {10, 10}, {5, 2}, {0, 10}}); // a notch at the top
    EXPECT_TRUE(shape.Contains({1, 5}));
    EXPECT_FALSE(shape.Contains({5, 5}));
}

} // namespace
} // namespace fernhill
