#include "engine/device/Desktop.h"
#include "framework/time/FlowManager.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/attention/EventStateManager.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/attention/PerformanceManager.h"
#include "game/core/attention/RedDotRemind.h"
#include "game/core/attention/RedDotSystem.h"
#include "game/core/attention/ShopPopManager.h"
#include "game/core/tables/ShopTables.h"
#include "support/SessionTest.h"
#include "ui/windows/UIWindow.h"
#include "ui/windows/UIWindowAnimation.h"

namespace fernhill::tests {

namespace {

using enum EventStateManager::EventType;
using enum EventStateManager::EventState;
using QueuesTest = SessionTest;

TEST_F(QueuesTest, LocksFollowFromWhatIsHeld)
{
    struct Case {
        std::vector<EventStateManager::EventType> held;
        bool map, ui, hidden;
    };
    const Case cases[] = {
        {{}, false, false, false},
        {{Ftue}, true, true, false},
        {{Ftue, WaitingClick}, false, false, false},
        {{MergePlaying, MergePlaying}, true, false, true},
        {{ShowDialog, WaitingClick}, false, false, true},
        {{Performance, BuildingProgress, FinishMergeTask, EnableClick}, false, false, false},
    };
    EventStateManager locks;
    for (const Case& c : cases) {
        for (const auto type : c.held)
            locks.BeginEvent(type);
        EXPECT_EQ(locks.HasState(LockMapEvent), c.map);
        EXPECT_EQ(locks.HasState(LockUIEvent), c.ui);
        EXPECT_EQ(locks.HasState(HideAllMapUI), c.hidden) << locks.GetEventLog();
        for (const auto type : c.held) {
            EXPECT_TRUE(locks.HasEvent(type));
            locks.EndEvent(type);
        }
    }
    EXPECT_TRUE(errors.empty());
    locks.EndEvent(Ftue);
    EXPECT_EQ(errors.size(), 1u);
    locks.BeginEvent(Ftue);
    EXPECT_TRUE(locks.HasEvent(Ftue));
}

TEST_F(QueuesTest, ListenersHearOfLocksInTheNextFrame)
{
    EventStateManager locks;
    std::string heard;
    using State = EventStateManager::EventState;
    locks.AddStateBeginListener([&](State state) { heard += "+" + std::string(EnumName(state)); });
    locks.AddStateEndListener([&](State state) { heard += "-" + std::string(EnumName(state)); });

    locks.BeginEvent(Ftue);
    locks.EndEvent(Ftue);
    locks.Update();
    EXPECT_EQ(heard, "");
    {
        const Lock lock = locks.Hold(UnlockZone);
        locks.Update();
        locks.Update();
    }
    EXPECT_EQ(heard, "+LockMapEvent");
    locks.Update();
    EXPECT_EQ(heard, "+LockMapEvent-LockMapEvent");
}

struct Notice final : UIWindow {
    std::string GetUIName() const override { return "Notice"; }
};

class PopTest : public SessionTest {
protected:
    PopTest()
    {
        (*run)->GetWorld().AddRoot("UI").AddChild("PopUp");
        windows.emplace((*run)->GetWorld());
    }
    ~PopTest() override { windows.reset(); }

    MapPopManager::PopItem& Add(const std::string& name, bool* ready = nullptr)
    {
        return pops.Add(name).SetCondition([ready] { return !ready || *ready; }).SetPop([this, name] {
            opened += name + " ";
        });
    }
    // One frame on the map.
    std::string Open()
    {
        opened.clear();
        if (pops.NeedPopWindow())
            pops.PopWindow();
        Step();
        return opened;
    }

    std::optional<UIWindowManager> windows;
    MapPopManager pops;
    std::string opened;
};

TEST_F(PopTest, OneWindowAFrameOpensInOrder)
{
    using enum MapPopManager::PopPriority;
    Add("Late").SetOrder(1000);
    Add("Early").SetPriority(High);
    Add("First").SetPriority(High).SetOrder(5);
    Add("First").SetCondition(nullptr).SetPriority(Normal); // describes nothing
    bool ready = false;
    Add("Waits", &ready).SetOrder(-1);

    EXPECT_EQ(Open(), "First ");
    pops.Follow(true); // a new row begins
    EXPECT_EQ(Open(), "Early ");
    EXPECT_EQ(Open(), "Late ");
    EXPECT_EQ(Open(), "");
    ready = true;
    EXPECT_EQ(Open(), "Waits ");
    EXPECT_EQ(Open(), "");
    EXPECT_TRUE(errors.empty());
}

TEST_F(PopTest, AWindowWaitsForAPauseAndAfterTenSecondsForAShortOne)
{
    run->Run(1);
    EXPECT_TRUE(pops.Follow(false));
    const auto waitBetweenTaps = [this](int between) { // in tenths of a second
        for (int tenth = 0; tenth < 200; ++tenth, Step()) {
            const bool isTouched = tenth % between == 0;
            if (pops.Follow(isTouched)) {
                EXPECT_FALSE(isTouched);
                return tenth;
            }
        }
        return 200;
    };
    EXPECT_LE(waitBetweenTaps(15), 9);
    EXPECT_NEAR(waitBetweenTaps(4), 100, 10);

    for (int tenth = 0; tenth < 200; ++tenth, Step()) {
        Desktop::mouse = Vec2(float(tenth), 10);
        EXPECT_FALSE(pops.Follow(false)) << "it is on its way to something";
    }
    run->Run(0.8);
    EXPECT_TRUE(pops.Follow(false));
    Desktop::mouse.reset();
}

TEST_F(PopTest, AClickRightAfterAWindowIsForTheTownAndEndsNoRow)
{
    Node& notice = (*run)->GetWorld().AddRoot("Notice");
    notice.Add<UIWindowAnimation>();
    for (const char* name : {"1", "2", "3", "4"})
        Add(name);
    pops.Follow(false);
    EXPECT_EQ(Open() + Open() + Open(), "1 2 3 ");
    windows->Pop(windows->Create<Notice>(notice));
    for (int tenth = 0; tenth < 120; ++tenth, Step())
        pops.Follow(true);
    windows->ClosePop();
    const auto waitAfterClick = [this] { // in tenths of a second
        int tenths = 0;
        for (pops.Follow(true); !pops.Follow(false); Step())
            ++tenths;
        return tenths;
    };
    EXPECT_NEAR(waitAfterClick(), 7, 1);
    EXPECT_NEAR(waitAfterClick(), 7, 1);
    EXPECT_EQ(Open(), "");
}

TEST_F(PopTest, AfterThreeInARowTheOthersWaitUntilThePlayerChangesPlace)
{
    for (const char* name : {"1", "2", "3", "4", "5"})
        Add(name).SetOrder('9' - *name);
    Add("Nothing to show").SetOrder(99).SetPop([this] { pops.NoSurprise(); });
    EXPECT_EQ(Open() + Open() + Open() + Open() + Open(), "1 2 3 ");

    pops.Follow(true);
    EXPECT_EQ(Open(), "");
    Add("News");
    EXPECT_EQ(Open(), "News ");
    pops.OnEntry();
    EXPECT_EQ(Open() + Open() + Open(), "4 5 ");
}

TEST_F(PopTest, WhatIsNotReadyAtItsTurnIsDropped)
{
    bool ready = true;
    Add("Dropped", &ready).SetOrder(1);
    Add("Next");
    ASSERT_TRUE(pops.NeedPopWindow());
    ready = false;
    pops.PopWindow();
    EXPECT_EQ(opened, "Next ");
    ready = true;
    EXPECT_EQ(Open(), "");
}

TEST_F(PopTest, AnEntryWhoseOwnerHasGoneIsNotAskedAgain)
{
    struct Feature final : Object {};
    auto feature = std::make_unique<Feature>();
    int asked = 0;
    pops.Add("Gone").SetCondition([&] { return ++asked > 0; }).SetPop({*feature, [this] { opened += "Gone "; }});
    ASSERT_TRUE(pops.NeedPopWindow());
    ASSERT_EQ(asked, 1);
    feature.reset();
    pops.PopWindow();
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(opened, "");
}

TEST_F(PopTest, NothingOpensOverSomethingElse)
{
    Add("Offer");
    FlowManager& flows = GameApp::Instance->GlobalFlowManager();
    flows.Begin("Reward");
    flows.Charge("Fly").Then([] {});
    flows.End();
    Step();
    EXPECT_EQ(Open(), "");
    flows.GoToNextFlow();
    Step();

    Node& notice = (*run)->GetWorld().AddRoot("Notice");
    notice.Add<UIWindowAnimation>();
    windows->Pop(windows->Create<Notice>(notice));
    EXPECT_EQ(Open(), "");
    windows->ClosePop();
    run->Run(1);
    EXPECT_EQ(Open(), "Offer ");
}

TEST_F(PopTest, AdvertsAreAskedForOnceASecond)
{
    int asked = 0;
    ServicesHub::Instance->IsAdvertReady.Fill(*session,
                                              [&](const std::string& point) { return ++asked > 1 && point == "Gift"; });
    Add("Advert").SetAdsPoint("Gift");
    for (int frame = 0; frame < 5; ++frame)
        EXPECT_EQ(Open(), "");
    EXPECT_EQ(asked, 1);
    run->Run(1);
    EXPECT_EQ(Open(), "Advert "); // the answer holds from the check to the opening
    EXPECT_EQ(asked, 2);
}

using Show = PerformanceManager::PerformanceType;

TEST_F(QueuesTest, ShowsPlayOneByOne)
{
    EventStateManager locks;
    PerformanceManager shows;
    std::string played;
    const auto add = [&](Show type) {
        shows.AddPerformance(type).SetAction([&played, type] { played += std::string(EnumName(type)) + " "; });
    };
    MessageCenter::AddListener(MessageName::ON_PERFORMANCE_DONE, [&] { played += "done "; });

    add(Show::UIDialog);
    add(Show::MapStory);
    shows.Update();
    EXPECT_EQ(played, "MapStory ");
    EXPECT_FALSE(shows.HasPerformance(Show::MapStory)); // it doesn't wait
    EXPECT_FALSE(shows.GetPerformance(Show::UIDialog));
    shows.Update();
    EXPECT_EQ(played, "MapStory ");

    shows.GetPerformance(Show::MapStory)->Finish();
    shows.Update();
    shows.Update();
    EXPECT_EQ(played, "MapStory UIDialog ");
    EXPECT_TRUE(locks.HasEvent(Performance));
    shows.GetPerformance(Show::UIDialog)->Finish();
    shows.Update();
    EXPECT_EQ(played, "MapStory UIDialog done ");
    EXPECT_FALSE(locks.HasEvent(Performance));
    EXPECT_FALSE(shows.HasPerformance());
}

TEST_F(QueuesTest, AShowThatCantBeSeenHoldsUpNobody)
{
    struct Window final : Object {};
    EventStateManager locks;
    PerformanceManager shows;
    auto window = std::make_unique<Window>();
    shows.AddPerformance(Show::UnlockZone);
    shows.AddPerformance(Show::UIDialog).SetAction([] { throw GameError("No such story"); });
    shows.AddPerformance(Show::UILevelUp).SetAction({*window, [] {}});
    for (int i = 0; i < 5; ++i)
        shows.Update();
    EXPECT_TRUE(shows.GetPerformance(Show::UILevelUp));
    EXPECT_EQ(errors.size(), 2u);
    window.reset(); // without finishing its show
    shows.Update();
    EXPECT_FALSE(shows.HasPerformance());
}

TEST_F(QueuesTest, EachOfferHasItsTurn)
{
    SetTables<ShopSettingData>();
    std::string opened;
    std::set<std::string> apply{"WeeklyGift", "EndLessGift", "StarterGift", "Shop"};
    for (const char* offer : {"StarterGift", "WeeklyGift", "EnergyGift", "PiggyBank", "EndLessGift", "Shop"}) {
        hubs.offers.Fill(offer, [&, name = std::string(offer)](bool, auto) {
            opened += apply.contains(name) ? name + " " : "";
            return apply.contains(name);
        });
    }
    ShopPopManager shop;
    GameApp::LT = 3;
    EXPECT_TRUE(shop.PopWindow(false, false));
    EXPECT_TRUE(shop.PopWindow(false, false));
    EXPECT_TRUE(shop.PopWindow(false, false)); // from the start again
    EXPECT_EQ(std::exchange(opened, {}), "WeeklyGift EndLessGift WeeklyGift ");

    apply = {"Shop"};
    EXPECT_FALSE(shop.PopWindow(false, true));
    EXPECT_EQ(std::exchange(opened, {}), "");
    EXPECT_FALSE(shop.PopWindow(false, false));
    EXPECT_EQ(std::exchange(opened, {}), "Shop ");

    hubs.boardPlaying.Fill("LittleMergeLogic", [] { return true; });
    EXPECT_TRUE(shop.PopWindow(false, true));
    EXPECT_EQ(opened, "Shop ");
    GameApp::LT = 1;
}

TEST(RedDotRemind, CountsForAllOfItsPath)
{
    RedDotRemind dots;
    std::vector<int> tab;
    int all = -1;
    dots.AddListener([&](int count) { tab.push_back(count); }, {"Pets"});
    dots.AddListener([&](int count) { all = count; }, {});
    dots.AddPoint({"Pets", "Cat", "Level1"});
    dots.AddPoint({"Pets", "Dog"});
    EXPECT_EQ(dots.GetCount({}), 2);
    EXPECT_EQ(dots.GetCount({"Pets", "Cat"}), 1);
    EXPECT_EQ(all, -1); // nobody shows a dot for everything

    dots.RemovePoint({"Pets", "Bird"});
    EXPECT_EQ(dots.GetCount({"Pets"}), 1);
    EXPECT_EQ(dots.GetCount({"Pets", "Bird"}), 0);
    EXPECT_EQ(dots.GetCount({"Pets", "Cat"}), 1);
    dots.RemovePoint({"Pets", "Dog"});
    dots.RemovePoint({"Pets", "Dog"});
    EXPECT_EQ(dots.GetCount({"Pets", "Dog"}), -1);
    dots.Clear();
    EXPECT_EQ(tab, (std::vector<int>{1, 2, 1, 0, -1, 0}));
    EXPECT_EQ(all, 0);
}

} // namespace
TEST(RedDotSystem, InnerNodesSumUpTheirLeaves)
{
    RedDotSystem tree({"All", "All.Pets.Cat", "All.Pets.Dog", "All.Cards"});
    std::vector<int> sums;
    tree.SetRedPointNodeCallBack("All", [&](const RedDotSystem::RedDotNode& node) { sums.push_back(node.pointNum); });
    tree.SetInvoke("All.Cards", 0); // the first sum is announced even when it is 0
    tree.SetInvoke("All.Pets.Cat", 2);
    tree.SetInvoke("All.Pets.Dog", 3);
    tree.SetInvoke("All.Pets", 9); // no leaf
    tree.SetInvoke("All.Fish", 9);
    tree.RemoveRedPointFromTree("All.Pets.Cat");
    EXPECT_EQ(sums, (std::vector{0, 2, 5, 3}));
}

} // namespace fernhill::tests
