/*
 * Tests the window manager from the order of single hooks up to long random runs. Probe windows
 * report their hooks to one shared listener, through which a test records them or opens and closes
 * further windows from inside a hook. Requests go to the manager, the fixture's steps move
 * loading, animations and waiting tasks on, and the tests then compare states, covered pop-ups,
 * locks and logged errors. Many tests act before an animation is over on purpose, since that is
 * where a show and a hide meet.
 */
#include "ui/windows/UIBase.h"
#include "ui/windows/WindowTest.h"

#include "engine/base/values/Random.h"

#include <cstdlib>

namespace fernhill {
namespace {

// Tells what happens to it, and whether its node is on by then.
class Probe : public UIWindow {
public:
    // Shared by all probes, so one listener hears each window, including those created later by a
    // hook.
    static inline std::function<void(Probe&, const std::string&)> heard;

    int Owes() const { return m_due; } // shows and hides that have begun, less their ends

    bool isPrepared = true; // OnPreShowAsync waits for it

    // Optional because only the layout of UIA has these buttons; a missing part that is not
    // optional is logged as an error.
    Child<Button> m_btnOne{this, "BtnOne", Optional};
    Child<Button> m_btnTwo{this, "BtnTwo", Optional};

protected:
    void Tell(const std::string& hook)
    {
        if (heard)
            heard(*this, hook);
    }
    void OnCreate() override { Tell("OnCreate"); }
    void OnPreShow() override { ++m_due, Tell("OnPreShow"); }
    Task<> OnPreShowAsync() override
    {
        Tell("OnPreShowAsync");
        co_await Until([this] { return isPrepared; });
    }
    void OnShowOver() override { --m_due, Tell("OnShowOver"); }
    void OnPreHide() override { ++m_due, Tell("OnPreHide"); }
    void OnHideOver() override { --m_due, Tell("OnHideOver"); }
    void OnUpdate() override { Tell("OnUpdate"); }
    void OnDestroy() override { Tell("OnDestroy"); }
    // Closing is left to the window here: a window that ignored the key would stay open.
    void OnBackKey() override
    {
        Tell("OnBackKey");
        CloseThis();
    }

private:
    int m_due = 0;
};

// One class per letter, because the manager's templates tell windows apart by type. The name has
// to match a layout of the fixture, and D is the one that lies under UI/Normal.
template <char Letter>
class UI final : public Probe {
    std::string GetUIName() const override { return std::string("UI") + Letter; }
    std::string GetPrefabRenderNodePath() const override { return Letter == 'D' ? "UI/Normal" : "UI/PopUp"; }
};
using A = UI<'A'>;
using B = UI<'B'>;
using C = UI<'C'>;
using D = UI<'D'>;

class UIWindowManagerTest : public WindowTest {
protected:
    UIWindowManagerTest() : WindowTest({"UIA.BtnOne.BtnTwo", "UIB", "UIC", "UID"}) {}
    // The listener refers to locals of a test that has ended. This body runs before the manager in
    // the base class is destroyed, so hooks told during that find no listener.
    ~UIWindowManagerTest() override { Probe::heard = nullptr; }

    std::string Current() const { return windows.CurrentPop() ? windows.CurrentPop()->Name() : ""; }
};

TEST_F(UIWindowManagerTest, EachHookHasItsPlace)
{
    std::vector<std::string> told;
    // Notes two things beside the name: whether the node is on, and "open" if the window takes
    // events. OnUpdate is left out because it would come again with the frames.
    const auto tell = [&](UIWindow& window, const std::string& what) {
        if (what != "OnUpdate")
            told.push_back(what + (window.transform->IsActive() ? " on" : " off") +
                           (window.IsEventLocked() ? "" : " open"));
    };
    Probe::heard = tell;
    windows.OnWindowStateChange.Add(
        [&](UIWindow& window) { tell(window, "notice " + std::string(EnumName(window.State()))); });
    const auto listen = [&](UIWindow& window) {
        for (const WindowState state :
             {WindowState::Showing, WindowState::Show, WindowState::Hiding, WindowState::Hide})
            window.SetStateCallBack(state, [&, state] { tell(window, "callback " + std::string(EnumName(state))); });
    };

    const Ref<A> a = windows.Create<A>();
    listen(*a);
    windows.Pop(a);
    Run(0.4);
    // For each state the callback comes first, then the hook, then the notice. The node is
    // switched on between the notice of Showing and OnPreShowAsync, and events stay locked until
    // the window is shown.
    EXPECT_EQ(told, (std::vector<std::string>{"OnCreate off open", "callback Showing off", "OnPreShow off",
                                              "notice Showing off", "OnPreShowAsync on", "callback Show on open",
                                              "OnShowOver on open", "notice Show on open"}));
    EXPECT_EQ(a->ShowCount(), 1);

    told.clear();
    windows.ClosePop();
    Run(0.4);
    // Events are still open in the three calls for Hiding and locked by the time of Hide. The node
    // goes off after the last notice, so OnHideOver still finds it on.
    EXPECT_EQ(told, (std::vector<std::string>{"callback Hiding on open", "OnPreHide on open", "notice Hiding on open",
                                              "callback Hide on", "OnHideOver on", "notice Hide on"}));
    EXPECT_FALSE(a->transform->IsActive());

    // What is interrupted ends first; without animation there are no callbacks for the end.
    told.clear();
    // A callback is used up when its state comes, so all four are set again. That is why just the
    // first of the three shows below has its "callback Showing".
    listen(*a);
    windows.Show(a);
    windows.HideWithoutAnim(a);
    windows.Show(a);
    windows.Hide(a);
    windows.Show(a);
    // The node stays on after HideWithoutAnim until a later step, so the second Show starts with
    // "OnPreShow on". A show that is cut off still gets its OnShowOver before the hide begins,
    // which keeps the hooks in pairs.
    EXPECT_EQ(told, (std::vector<std::string>{
                        "callback Showing off", "OnPreShow off",      "notice Showing off", "OnPreShowAsync on",
                        "OnShowOver on",        "callback Hiding on", "OnPreHide on",       "notice Hiding on",
                        "OnHideOver on",        "notice Hide on",     "OnPreShow on",       "notice Showing on",
                        "OnPreShowAsync on",    "OnShowOver on",      "OnPreHide on",       "notice Hiding on",
                        "OnHideOver on",        "OnPreShow on",       "notice Showing on",  "OnPreShowAsync on"}));
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(UIWindowManagerTest, APopUpReopenedWhileItHidesKeepsItsModeAndItsParticles)
{
    const Ref<A> a = windows.Create<A>();
    const Ref<Particles> sparks = a->transform->AddChild("Sparks").Add<Particles>();
    // The plan loops, so the particles can't stop by themselves and IsPlaying depends on the
    // window alone.
    sparks->SetPlan(std::make_shared<ParticlePlan>(ParticlePlan{.loops = true}));
    // Hiding takes 0.2 s: after 1 second it is over, after 0.1 the next Pop interrupts it.
    for (const double hidingFor : {1.0, 0.1}) {
        windows.Pop(a);
        Run(0.4);
        EXPECT_TRUE(sparks->IsPlaying()) << hidingFor;
        windows.ClosePop();
        Run(hidingFor);
    }
    windows.Pop(a);
    Run(0.4);
    EXPECT_EQ(a->ShowMode(), WindowMode::Pop);
    EXPECT_TRUE(sparks->IsPlaying());
}

TEST_F(UIWindowManagerTest, AWindowReopenedWhileItHidesWaitsUntilItIsPrepared)
{
    const Ref<A> a = windows.Create<A>();
    windows.Show(a);
    Run(0.4);
    windows.Hide(a);
    Run(0.1);
    // Cleared while the window hides, so the new show has to ask again and can't rely on the first
    // preparation.
    a->isPrepared = false;
    windows.Show(a);
    Run(1);
    EXPECT_EQ(a->State(), WindowState::Showing);

    a->isPrepared = true;
    Run(0.4);
    EXPECT_EQ(a->State(), WindowState::Show);
    EXPECT_EQ(a->ShowCount(), 2);
    // The interrupted hide was shrinking the window from 1 to 0.5; nothing of that may remain.
    EXPECT_EQ(a->transform->Scale().x, 1);
}

TEST_F(UIWindowManagerTest, CoveredPopUpsComeBack)
{
    struct Case {
        std::string steps, current, covered;
    };
    // A and a: pop-up and sub-pop-up; "-" closes, "x" destroys the current one, "0" forgets the covered ones.
    for (const Case& c : {Case{"A", "UIA", ""}, Case{"AB", "UIB", ""}, Case{"AB-", "", ""},
                          Case{"Abc", "UIC", "UIB_UIA"}, Case{"Abc-", "UIB", "UIA"}, Case{"Abc--", "UIA", ""},
                          Case{"Abc---", "", ""}, Case{"AA", "UIA", ""}, Case{"AbA", "UIA", ""}, Case{"AbA-", "", ""},
                          Case{"Aba-", "UIB", ""}, Case{"Aba--", "", ""}, Case{"Ab0-", "", ""}, Case{"Abx", "", "UIA"},
                          Case{"Abx-", "UIA", ""}, Case{"Abx-x-", "", ""}, Case{"-", "", ""}, Case{"a-", "", ""}}) {
        for (const bool waits : {true, false}) { // for the animations
            SCOPED_TRACE(c.steps + (waits ? "" : " at once"));
            // Without waiting, all steps fall into one frame and interrupt each other, yet the
            // result has to be the same.
            const auto run = [&] { waits ? Run(0.4) : void(); };
            for (const char step : c.steps) {
                switch (step) {
                case 'A': windows.Pop<A>(); break;
                case 'B': windows.Pop<B>(); break;
                case 'a': windows.PopSub<A>(); break;
                case 'b': windows.PopSub<B>(); break;
                case 'c': windows.PopSub<C>(); break;
                case 'x': windows.CurrentPop()->DestoryWindow(); break;
                case '0': windows.ClearWindowStack(); break;
                default: windows.ClosePop();
                }
                run();
            }
            EXPECT_EQ(Current(), c.current);
            EXPECT_EQ(windows.GetCurrentPopPath(), c.covered);
            Run(0.4);
            for (const auto& window : windows.GetUIWindows()) {
                // Just the current window may be up; each other one must have finished hiding and
                // be off in the tree.
                EXPECT_EQ(window->State() == WindowState::Show, window->Name() == c.current) << window->Name();
                EXPECT_EQ(window->transform->IsActiveInTree(), window->Name() == c.current) << window->Name();
                window->DestoryWindow();
            }
            Run(0.1);
            // The cases share one manager. A case like "Abx" ends with a covered window, which
            // would otherwise come back in the next case.
            windows.ClearWindowStack();
            windows.ClosePop();
        }
    }
}

TEST_F(UIWindowManagerTest, WindowsThatOpenEachOtherForEverAreStoppedAndLogged)
{
    Probe::heard = [this](Probe& window, const std::string& hook) {
        // Each window opens the other before it is shown, so this would never end by itself. The
        // casts to void give both branches one type.
        if (hook == "OnPreShow")
            window.Name() == "UIA" ? void(windows.Pop<B>()) : void(windows.Pop<A>());
    };
    windows.Pop<A>();
    EXPECT_EQ(errors.size(), 1u);
}

TEST_F(UIWindowManagerTest, ShowAndHideBelongTogether)
{
    windows.Pop<A>();
    // A pop-up has to be closed as a pop-up. Hide throws, and the window must stay as it was.
    EXPECT_THROW(windows.Hide<A>(), GameError);
    EXPECT_TRUE(windows.IsActive<A>());

    windows.Show<B>();
    windows.Get<B>()->SetHideMode(WindowMode::Pop);
    // The window hides itself in the mode set above, which doesn't fit its Show. Hiding through
    // the manager uses the plain mode and works.
    EXPECT_THROW(windows.Get<B>()->Hide(), GameError);
    windows.Hide<B>();
    EXPECT_FALSE(windows.IsActive<B>());
    // A window opened with Show is no pop-up and doesn't take the place of the current one.
    EXPECT_EQ(Current(), "UIA");
}

TEST_F(UIWindowManagerTest, OnlyTheShowThatWaitedGoesOn)
{
    class UIB final : public Probe {
    public:
        TaskSource<> ready;

    private:
        std::string GetUIName() const override { return "UIB"; }
        Task<> OnPreShowAsync() override { return ready.GetTask(); }
    };
    const Ref<UIB> b = windows.Pop<UIB>();
    windows.ClosePop();
    Run(0.4);
    // The answer for the first show comes after that show was called off, so it must not bring the
    // window back.
    b->ready.SetResult();
    Run(0.4);
    EXPECT_EQ(b->State(), WindowState::Hide);

    // The first source already has its result. A new one has to be in place before Pop, which asks
    // for the task.
    b->ready = {};
    windows.Pop(b);
    Run(0.4);
    EXPECT_EQ(b->State(), WindowState::Showing);
    b->ready = {}; // given up by whom it waited for
    Run(0.4);
    EXPECT_EQ(b->State(), WindowState::Show);
}

TEST_F(UIWindowManagerTest, ClicksAreGuarded)
{
    std::vector<std::string> told;
    const Ref<A> a = windows.Pop<A>();
    a->m_btnOne->OnClick([&] {
        told.push_back("one");
        throw GameError("broken");
    });
    a->m_btnTwo->OnClick([&] { told.push_back("two"); });
    bool allows = true;
    windows.OnClickValidate.SetAnswer(Owner::Program(), [&](UIWindow&) { return allows; });
    windows.OnWindowButtonBeforeClick.Add([&](UIWindow&, Button&) { told.push_back("before"); });
    windows.OnWindowButtonAfterClick.Add([&](UIWindow&, Button&) { told.push_back("after"); });
    // Returns just what this one click caused, since the list is emptied first.
    const auto click = [&](const Child<Button>& button) {
        told.clear();
        button->Click();
        return told;
    };
    using Told = std::vector<std::string>;

    EXPECT_EQ(click(a->m_btnOne), Told()); // not quite there yet
    Run(0.4);
    // The action throws, but the notice after the click still comes and the error is logged
    // instead of reaching the caller.
    EXPECT_EQ(click(a->m_btnOne), (Told{"before", "one", "after"}));
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_TRUE(errors[0].ends_with("[UIA] Click Event Error: EventObj:BtnOne ShowCount:1 PopPath: ErrorMsg:broken"))
        << errors[0];
    Run(0.2);
    // Another button, but too soon after the first click: the pause holds for the window and not
    // for a single button.
    EXPECT_EQ(click(a->m_btnTwo), Told());
    Run(0.2);
    allows = false;
    // The refusal comes after the notice "before". A refused click starts no pause, as the next
    // click, made at once, goes through.
    EXPECT_EQ(click(a->m_btnTwo), Told{"before"});
    allows = true;
    EXPECT_EQ(click(a->m_btnTwo), (Told{"before", "two", "after"}));

    // Lets the pause after the last click pass, so that the locks are the one reason why the next
    // clicks do nothing.
    Run(0.4);
    UIWindowManager::SetLockAllEvent(true);
    EXPECT_EQ(click(a->m_btnTwo), Told());
    UIWindowManager::SetLockAllEvent(false);
    a->LockEvent();
    EXPECT_EQ(click(a->m_btnTwo), Told());
}

TEST_F(UIWindowManagerTest, RowsNameTheirPartsAndTheirButtonsObeyTheWindow)
{
    struct Row : UIBase {
        using UIBase::UIBase;
        Child<Button> one{this, "BtnOne"};
        Child<Label> badge{this, "Badge", Optional};
    };
    const Ref<A> a = windows.Pop<A>();
    const Row row(a->transform->AddChild("Row"));
    EXPECT_FALSE(row.one);
    // Exactly one error: the missing Badge is optional and isn't reported.
    EXPECT_EQ(std::exchange(errors, {}), std::vector<std::string>{"Child: Row has no BtnOne (Button)"});

    // Moves the window's own button into the row. Parts are looked up on construction, so a second
    // Row is made to find it.
    a->m_btnOne->GetNode().SetParent(row.GetObject());
    const Row full(row.GetObject());
    int clicks = 0;
    full.one->SetListener([&] { ++clicks; });
    full.one->Click();
    EXPECT_EQ(clicks, 0) << "the window isn't there yet";
    Run(0.4);
    full.one->Click();
    full.one->Click();
    // Two clicks in a row count once, so a button in a row is held to the same pause as the
    // window's buttons.
    EXPECT_EQ(clicks, 1);
}

TEST_F(UIWindowManagerTest, OnePressOfTheBackKeyClosesOneWindow)
{
    std::string told;
    Probe::heard = [&](Probe& window, const std::string& hook) { told += hook == "OnBackKey" ? window.Name() : ""; };
    // Holds the key for one frame and leaves half a second after it, time enough for a second
    // window to close if one press could reach it.
    const auto press = [&] {
        input.PushKey(Key::Back, true);
        Step();
        input.PushKey(Key::Back, false);
        Run(0.5);
    };
    windows.Pop<A>();
    windows.PopSub<B>();
    Run(0.4);
    press();
    EXPECT_EQ(told, ""); // nobody allows it
    windows.OnValidateWindowBackKey.SetAnswer(Owner::Program(), [](UIWindow&) { return true; });
    press();
    // A has come back from under B within the same press and must not hear that press.
    EXPECT_EQ(told, "UIB");
    EXPECT_EQ(Current(), "UIA");

    class UIC final : public Probe { // lies over the pop-ups
        std::string GetUIName() const override { return "UIC"; }
        bool TakesBackKey() const override { return true; }
    };
    windows.Show<UIC>();
    Run(0.4);
    windows.Hide<UIC>();
    windows.Show<UIC>(); // again, while it hides
    Run(0.4);
    press();
    // UIC lies on top and takes the key although it is no pop-up. Hiding and showing it again must
    // not lose it that place.
    EXPECT_EQ(told, "UIBUIC");
}

// Whatever players, features and hooks do: nothing stays half-way, locked, on the screen without a way to close it, or
// in memory.
TEST_F(UIWindowManagerTest, SurvivesAnything)
{
    // The seed decides all that happens, so a failure can be repeated with the seed in its trace.
    // The variable raises the number of runs from 10 to 200.
    const bool isLong = std::getenv("FERNHILL_LONG_TESTS");
    const Ref<Node> popUps = world.Find("UI/PopUp"), normal = world.Find("UI/Normal");
    windows.OnValidateWindowBackKey.SetAnswer(Owner::Program(), [](UIWindow&) { return true; });

    for (int seed = 0; seed < (isLong ? 200 : 10); ++seed) {
        SCOPED_TRACE("seed " + std::to_string(seed));
        Random random{uint64_t(seed)};
        // A lambda can't easily be given its template argument, so the window's type comes as an
        // empty tag value.
        const auto pick = [&]<class T>(std::type_identity<T>, int what) {
            switch (what) {
            case 0: windows.Pop<T>(); break;
            case 1: windows.PopSub<T>(); break;
            case 2: windows.Show<T>(); break;
            case 3: windows.Hide<T>(); break;
            case 4: windows.ShowWithoutAnim<T>(); break;
            case 5: windows.HideWithoutAnim<T>(); break;
            default: windows.Destory<T>();
            }
        };
        const auto operate = [&] {
            // Up to 6 is an operation on a window drawn next, 7 presses the back key, and what is
            // above closes the current pop-up.
            const int what = random.Range(0, 11);
            if (what > 6)
                return what == 7 ? input.PushKey(Key::Back, true) : windows.ClosePop();
            switch (random.Range(0, 4)) {
            case 0: return pick(std::type_identity<A>(), what);
            case 1: return pick(std::type_identity<B>(), what);
            case 2: return pick(std::type_identity<C>(), what);
            default: return pick(std::type_identity<D>(), what);
            }
        };
        int depth = 0;
        Probe::heard = [&](Probe&, const std::string& hook) {
            // With depth checked against 2, operations nest three deep: the hooks of the third
            // find depth 3 and do nothing. Without this limit hooks could set each other off
            // without end.
            if (hook == "OnUpdate" || depth > 2 || random.Range(0, 8))
                return;
            ++depth;
            // Has to return after an error too; otherwise depth would stay raised and the hooks
            // would soon do nothing.
            Guarded("Hook", operate); // a wrong pair of show and hide is an error
            --depth;
        };

        for (int i = 0; i < 1000; ++i) {
            Guarded("Test", operate);
            // Several operations can fall into one frame, and the steps differ in length, so
            // animations of 0.2 s are cut off at many points.
            if (random.Range(0, 3) == 0) {
                Step(random.Range(1, 8) * 0.02);
                input.PushKey(Key::Back, false);
            }
        }
        // From here nobody opens or closes anything, so 1 second is enough for each animation to
        // end.
        Probe::heard = nullptr;
        Run(1);

        const auto isUp = [](const UIWindow& window) { return window.State() == WindowState::Show; };
        for (const auto& window : windows.GetUIWindows()) {
            EXPECT_TRUE(isUp(*window) || window->State() == WindowState::Hide || window->State() == WindowState::None)
                << window->Name() << " is " << EnumName(window->State());
            EXPECT_EQ(window->transform->IsActive(), isUp(*window)) << window->Name();
            EXPECT_EQ(window->IsEventLocked(), !isUp(*window)) << window->Name();
            // Each show and hide that has begun must have had its end, however often it was
            // interrupted.
            EXPECT_EQ(static_cast<Probe&>(*window).Owes(), 0) << window->Name();
            if (isUp(*window))
                EXPECT_EQ(window->transform->WorldScale(), Vec3::All(1)) << window->Name();
        }
        // Each close brings back one covered pop-up, so two covered ones and the current one need
        // three closes.
        for (int left = windows.WaittingToPopCount() + 1; left > 0; --left) {
            windows.ClosePop();
            Run(0.4);
        }
        EXPECT_EQ(Current(), "");
        // With the pop-ups gone, what is still up was opened with Show. Hiding a window that is
        // already hidden must not throw either.
        for (const auto& window : windows.GetUIWindows())
            EXPECT_NO_THROW(windows.Hide(Ref<UIWindow>(window.get()))) << window->Name();
        Run(0.4);
        for (const auto& window : windows.GetUIWindows()) {
            EXPECT_FALSE(isUp(*window)) << window->Name();
            window->DestoryWindow();
        }
        Run(0.2);
        EXPECT_TRUE(windows.GetUIWindows().empty());
        // Neither the scene nor the pool may keep a node of a destroyed window.
        EXPECT_EQ(popUps->ChildCount() + normal->ChildCount(), 0u);
        EXPECT_EQ(GameObjectPool::Instance->Size(), 0u);
        // Later seeds would start from a broken state and hide the first failure among others.
        if (HasFailure())
            break;
    }
}

} // namespace
} // namespace fernhill
