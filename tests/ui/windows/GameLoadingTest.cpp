#include "ui/windows/GameLoading.h"

#include "engine/scene/World.h"

#include <gtest/gtest.h>

namespace fernhill {
namespace {

class Screen final : public GameLoading {
public:
    float shown = 0;
    int timeOuts = 0, hidden = 0;
    Completion hide; // what ends its hide animation

private:
    void CreateView() override { SetView(World::Current().AddRoot("Screen")); }
    void ShowLoadingAnimation(Completion showOver) override { showOver(); }
    // Kept instead of called, so the screen stays in its hiding phase until a test calls it. A
    // filled `hide` also tells that hiding has begun.
    void HideLoadingAnimation(Completion hideOver) override { hide = std::move(hideOver); }
    void SetProgress(const std::string&, float, float total, bool) override { shown = total; }
    void OnTimeOut() override { ++timeOuts; }
    void OnLoadingHideOver() override { ++hidden; }
};

class GameLoadingTest : public testing::Test {
protected:
    void Run(double seconds)
    {
        // Taking 0.1 from 1 ten times leaves a tiny positive rest, so a comparison with 0 would
        // add an eleventh step.
        for (; seconds > 0.01; seconds -= 0.1) {
            frame.Step(0.1);
            GameLoading::Update();
        }
    }

    // The order matters: the world takes the frame, and CreateView adds its root to the current
    // world.
    Frame frame;
    World world{frame};
    Screen& screen = GameLoading::Get<Screen>();
};

TEST_F(GameLoadingTest, TheBarFollowsTheTimeAndThenTheCaller)
{
    screen.SetMinDuration(2).InnerMaxProgress(0.7f).AutoHideCondition([] { return true; }).ShowLoading();
    EXPECT_THROW(screen.SetOuterProgress(0.5f, ""), GameError);
    Run(1);
    // Half of the 2 seconds has passed, so the bar has half of the inner share: 0.7 * 1 / 2 =
    // 0.35.
    EXPECT_NEAR(screen.shown, 0.35f, 0.001f);
    Run(4);
    EXPECT_NEAR(screen.shown, 0.7f, 0.001f);
    screen.SetOuterProgress(1, "Nearly there");
    Run(0.6);
    // The caller's progress of 1 is approached over time: about half of the remaining 0.3 is added
    // to 0.7 by now.
    EXPECT_NEAR(screen.shown, 0.85f, 0.02f);
    EXPECT_FALSE(screen.hide);
    Run(0.6);
    EXPECT_FLOAT_EQ(screen.shown, 1);
    ASSERT_TRUE(screen.hide);
    screen.hide();
    EXPECT_EQ(screen.hidden, 1);
}

TEST_F(GameLoadingTest, ItStaysAsLongAsItsConditionSaysNo)
{
    bool isReady = false;
    screen.SetMinDuration(0.1f).AutoHideCondition([&] { return isReady; }).ShowLoading(); // half a second at least
    isReady = true;
    Run(0.4);
    EXPECT_FALSE(screen.hide);
    isReady = false;
    Run(1);
    EXPECT_FALSE(screen.hide);
    isReady = true;
    Run(0.1);
    EXPECT_TRUE(screen.hide);
}

TEST_F(GameLoadingTest, AFurtherLoadingBeginsOnAScreenThatIsUp)
{
    int begun = 0;
    screen.SetMinDuration(1).OnShowOver([&] { ++begun; }).ShowLoading();
    EXPECT_EQ(begun, 1);
    Run(0.5);
    // Set in the middle of the first loading, so it has to wait for the rest of that second.
    screen.OnShowOver([&] { ++begun; });
    EXPECT_EQ(begun, 1) << "the first one has its time";
    Run(0.7);
    EXPECT_EQ(begun, 2);
    Run(0.2);
    // The second loading starts the bar afresh; a bar carried over would be near its end.
    EXPECT_LT(screen.shown, 0.5f);
}

TEST_F(GameLoadingTest, ADownloadThatStandsStillIsToldOnce)
{
    struct Nowhere final : BundleSource {
        bool IsHere(std::string_view) const override { return false; }
        uint64_t Size(std::string_view) const override { return 1; }
        Task<std::shared_ptr<const Archive>> Open(std::string, BundleTransfer&) override
        {
            co_await Until([] { return false; });
            co_return nullptr;
        }
    };
    GameBundleManager bundles(world, std::make_unique<Nowhere>());
    screen.SetMinDuration(1).AutoHideCondition([] { return false; }).ShowLoading();
    Run(20);
    EXPECT_EQ(screen.timeOuts, 0) << "there is nothing to download";
    // Open never finishes, so this download stands still for good. The manager is updated once by
    // hand because Run doesn't do it.
    GameBundleManager::LoadBundle("map/far").Start();
    GameBundleManager::Update();
    Run(14);
    EXPECT_EQ(screen.timeOuts, 0);
    Run(20);
    EXPECT_EQ(screen.timeOuts, 1);
}

TEST_F(GameLoadingTest, AScreenIsDestroyedOnceItIsHidden)
{
    // Watches the first screen. The fixture's `screen` refers to that same object and must not be
    // used after it is destroyed.
    const Ref<GameLoading> first = &screen;
    GameLoading::TryDestory<Screen>().Forget("Test");
    EXPECT_FALSE(world.Find("Screen")) << "it was never shown";

    Screen& next = GameLoading::Get<Screen>();
    next.SetMinDuration(0.5f).AutoHideCondition([] { return true; }).ShowLoading();
    GameLoading::TryDestory<Screen>().Forget("Test");
    Run(1);
    EXPECT_TRUE(world.Find("Screen"));
    next.OnHideOver([] { GameLoading::TryDestory<Screen>().Forget("Test"); }); // from inside the screen, too
    next.hide();
    Run(0.2);
    EXPECT_FALSE(world.Find("Screen"));
    EXPECT_FALSE(first);
}

} // namespace
} // namespace fernhill
