/*
 * Drives the message box, the notice and the passing tips inside a whole simulated game, clicking
 * their real buttons and reading back the labels that can be seen. The fixture runs the game to
 * the login and closes it, then the tests let time pass with game.Run, so animations and
 * countdowns go on just as long as written. The windows come from one UIWindowManager, while the
 * mask beneath pop-ups is looked up in the node tree and compared with what the manager reports.
 */
#include "engine/base/values/Random.h"
#include "game/core/attention/AutoHide.h"
#include "game/core/text/Localization.h"
#include "game/hud/messages/UIGameNotice.h"
#include "game/hud/messages/UIGameTips.h"
#include "game/hud/messages/UIMessageBox.h"
#include "support/Game.h"

#include <gtest/gtest.h>

namespace fernhill {
namespace {

using engine::Button;
using engine::Label;

class MessagesTest : public testing::Test {
protected:
    MessagesTest()
    {
        windows.ClosePop(); // the login
        game.Run(0.5);
    }

    // What can be seen of a window: "Text" gives the text of that label, and nothing while it is off.
    static std::string Seen(const Ref<UIWindow>& window, std::string_view name)
    {
        // A missing node also gives "", so an empty result can't tell a wrong name from a label
        // that is off. The label is searched below the named node, which is why a button's name is
        // enough to read its caption.
        const Ref<Node> node = window->transform->FindDeep(name);
        const Ref<Label> label = node ? node->GetInChildren<Label>() : nullptr;
        return label ? label->Text() : "";
    }
    void Press(const Ref<UIWindow>& window, std::string_view name)
    {
        // The name must exist, since the node and its button are used unchecked.
        window->transform->FindDeep(name)->Get<Button>()->Click();
        game.Run(0.4);
    }

    // Must stay declared before windows, whose initializer runs this game to the login and only
    // then reads UIWindowManager::Instance.
    tests::Game game;
    UIWindowManager& windows = (game.RunToLogin(), *UIWindowManager::Instance);
};

TEST_F(MessagesTest, AnActionComesOnceAndAfterTheBox)
{
    const Ref<UIMessageBox> box = windows.Get<UIMessageBox>();
    std::vector<std::string> done;
    // Builds an action that notes its name, with " too early" added if the box is still open when
    // it runs. The name is copied because the parameter is gone by the time of the click.
    const auto act = [&](std::string what) {
        return [&, what] { done.push_back(what + (box->Activite() ? " too early" : "")); };
    };
    // The left button gets no caption and is expected to show the localized cancel text. The
    // centre button isn't set, so nothing of it may be seen.
    box->SetTitle("").SetTips("Sell it?").SetLeftButton(act("keep")).SetRightButton(act("sell"), "Sell").ShowMessage();
    game.Run(0.5);
    EXPECT_EQ(Seen(box, "TextTitle"), Localization::Get("UI_Message"));
    EXPECT_EQ(Seen(box, "ButtonLeft") + "/" + Seen(box, "ButtonRight") + "/" + Seen(box, "ButtonCenter"),
              Localization::Get("UI_Btn_Cancel") + "/Sell/");
    Press(box, "ButtonRight");
    EXPECT_EQ(done, std::vector<std::string>{"sell"});

    // The next message may come before the last one is gone.
    box->SetCenterButton(act("fine")).SetCloseButton(true).ShowMessage();
    game.Run(0.5);
    // The left and right buttons of the first message must not linger in the second one.
    EXPECT_EQ(Seen(box, "ButtonLeft") + "/" + Seen(box, "ButtonRight") + "/" + Seen(box, "ButtonCenter"), "//OK");
    // Clicked directly and not through Press, which would let 0.4 seconds pass: the next message
    // has to arrive while this one is still closing.
    box->transform->FindDeep("ButtonCenter")->Get<Button>()->Click();
    box->SetCenterButton(nullptr).ShowMessage();
    // Replacing the centre action with nullptr must not swallow the action of the click before it.
    EXPECT_EQ(done.back(), "fine");
    game.Run(0.5);
    Press(box, "ButtonCenter");
    EXPECT_EQ(done.size(), 2u);
    EXPECT_FALSE(box->Activite());
}

TEST_F(MessagesTest, TheAnswerThatDoesSomethingAlwaysStandsOnTheRight)
{
    const Ref<UIMessageBox> box = windows.Get<UIMessageBox>();
    const auto x = [&](std::string_view name) { return box->transform->FindDeep(name)->WorldPosition().x; };
    // The second round begins with the order the first one ended with, so the buttons must be able
    // to change places again and again.
    for (int round = 0; round < 2; ++round) {
        // Only the left button has an action here, so it has to move to the right side, whatever
        // the captions say.
        box->SetLeftButton([] {}, "OK").SetRightButton(nullptr, "Cancel");
        EXPECT_GT(x("ButtonLeft"), x("ButtonRight"));
        box->SetLeftButton(nullptr).SetRightButton([] {});
        EXPECT_LT(x("ButtonLeft"), x("ButtonRight"));
        // With two actions the usual order holds, left before right.
        box->SetLeftButton([] {}).SetRightButton([] {});
        EXPECT_LT(x("ButtonLeft"), x("ButtonRight"));
    }
}

TEST_F(MessagesTest, TheRightButtonCountsDown)
{
    const Ref<UIMessageBox> box = windows.Get<UIMessageBox>();
    int done = 0;
    box->SetLeftButton(nullptr).SetRightButton([&] { ++done; }, "Delete").SetWaitDuration(3).ShowMessage();
    // At 0.8 seconds the full 3 is still shown and the click is ignored. Press adds 0.4 and the
    // next run 2, which makes 3.2 seconds, so the wait is over and the bare caption is back.
    game.Run(0.8);
    EXPECT_EQ(Seen(box, "ButtonRight"), "(3)Delete");
    Press(box, "ButtonRight");
    EXPECT_TRUE(box->Activite());
    game.Run(2);
    EXPECT_EQ(Seen(box, "ButtonRight"), "Delete");
    Press(box, "ButtonRight");
    EXPECT_EQ(done, 1);
}

TEST_F(MessagesTest, ANoticeCanBeClosedAfterItWasRead)
{
    const Ref<UIGameNotice> notice = windows.Pop<UIGameNotice>();
    int done = 0;
    notice->SetData("Please read", [&] { ++done; });
    game.Run(0.5);
    EXPECT_EQ(Seen(notice, "ButtonText"), "4s");
    // About half a second in, the button still counts, so this click must neither close the notice
    // nor run the action.
    Press(notice, "ButtonSure");
    EXPECT_EQ(done, 0);
    game.Run(4.5);
    EXPECT_EQ(Seen(notice, "ButtonText"), "Ok");
    Press(notice, "ButtonSure");
    // A second click on a notice that has been confirmed must not run the action again.
    Press(notice, "ButtonSure");
    EXPECT_EQ(done, 1);
}

// Features mix all ways to open and close the same windows.
TEST_F(MessagesTest, TheMapIsDimmedExactlyWhileAWindowIsOpen)
{
    // The fixed seed repeats the same sequence in each run, so the round named by SCOPED_TRACE can
    // be reached again.
    Random random{7};
    // The window type travels as an argument, because a template lambda can't easily be called
    // with an explicit type. Draws above 4 go to ClosePop, which makes closing more frequent than
    // each single way of opening.
    const auto operate = [&]<class T>(std::type_identity<T>) {
        switch (random.Range(0, 8)) {
        case 0: windows.Pop<T>(); break;
        case 1: windows.PopSub<T>(); break;
        case 2: windows.Show<T>(); break;
        case 3: windows.Hide<T>(); break;
        case 4: windows.Destory<T>(); break;
        default: windows.ClosePop();
        }
    };
    // Tips are left out on purpose: they come and go without dimming the map.
    const auto isOpen = [&] { return windows.IsActive<UIMessageBox>() || windows.IsActive<UIGameNotice>(); };
    const auto isDimmed = [] {
        const Ref<Node> mask = World::Current().Find("UI/PopUp")->FindDeep("UIMask");
        return mask && mask->IsActiveInTree();
    };
    for (int i = 0; i < 1000; ++i) {
        SCOPED_TRACE(i);
        try {
            switch (random.Range(0, 4)) {
            case 0: operate(std::type_identity<UIMessageBox>()); break;
            case 1: operate(std::type_identity<UIGameNotice>()); break;
            case 2: operate(std::type_identity<UIGameTips>()); break;
            default: windows.Get<UIGameTips>()->ShowTextTips("It goes by itself", 0.3f);
            }
        } catch (const GameError&) { // hidden in another way than it was shown
        }
        // Short or no pauses let the next operation fall into an animation that is still running.
        game.Run(random.Range(0, 4) * 0.1);
        if (i % 20 == 0) {
            // The mask may lag behind while windows move, so it is compared only after a second of
            // rest, which also outlasts a tip of 0.3 seconds.
            game.Run(1);
            ASSERT_EQ(isDimmed(), isOpen());
        }
    }
    // Shown and closed with no frame in between, after whatever state the random rounds left: the
    // closing has to win.
    windows.Get<UIMessageBox>()->ShowMessage();
    windows.Get<UIMessageBox>()->CloseMessage();
    game.Run(1);
    EXPECT_FALSE(windows.IsActive<UIMessageBox>());
}

TEST_F(MessagesTest, ThingsCanStayAwayWhileAPopUpIsOpen)
{
    Node& lamp = World::Current().AddRoot("Lamp");
    lamp.Add<AutoHideObject>().HideConditions = {AutoHideManager::Condition::PopWindow};
    windows.Pop<UIGameNotice>();
    // The lamp stands outside the windows and follows them only once some frames have run.
    game.Run(0.1);
    EXPECT_FALSE(lamp.IsActive());
    windows.ClosePop();
    game.Run(0.1);
    EXPECT_TRUE(lamp.IsActive());
}

TEST_F(MessagesTest, ANewTipHasItsFullTime)
{
    const Ref<UIGameTips> tips = windows.Get<UIGameTips>();
    tips->ShowTextTips("First", 2);
    game.Run(1.5);
    windows.Pop<UIGameNotice>();
    // The second tip comes 1.5 seconds into the first. If it took over the old time, it would
    // vanish after half a second; it must still be there after 1.8 seconds and be gone after 2.3.
    tips->ShowTextTips("Second", 2);
    // A higher sibling index is drawn later, thus over the notice.
    EXPECT_GT(tips->transform->SiblingIndex(), windows.CurrentPop()->transform->SiblingIndex()) << "it must be seen";
    game.Run(1.8);
    EXPECT_EQ(Seen(tips, "ImageBG"), "Second");
    EXPECT_TRUE(tips->Activite());
    game.Run(0.5);
    EXPECT_FALSE(tips->Activite());
}

TEST_F(MessagesTest, TheMaskLiesBelowTheTopmostPopUp)
{
    const auto above = [&]() -> std::string { // whom the mask serves
        const Ref<Node> mask = World::Current().Find("UI/PopUp")->FindDeep("UIMask");
        if (!mask || !mask->IsActiveInTree())
            return "";
        // Siblings are drawn in order, so the node right after the mask is the lowest one that
        // isn't dimmed. "nobody" tells a mask lying on top of everything from one that is off.
        const Ref<Node> next = mask->Parent()->Child(size_t(mask->SiblingIndex() + 1));
        return next ? next->Name() : "nobody";
    };
    windows.Pop<UIGameNotice>();
    EXPECT_EQ(above(), "UIGameNotice");
    windows.PopSub<UIMessageBox>();
    game.Run(0.1);
    EXPECT_EQ(above(), "UIMessageBox");
    windows.Get<UIGameTips>()->ShowTextTips("Dims nothing", 1);
    game.Run(0.5);
    // The tip lies over the box, yet the mask must not climb up to it.
    EXPECT_EQ(above(), "UIMessageBox");
    // Closes the box on top, and the mask has to sink back beneath the notice.
    windows.ClosePop();
    game.Run(0.5);
    EXPECT_EQ(above(), "UIGameNotice");
    windows.Destory<UIGameNotice>(); // without a farewell
    game.Run(0.5);
    EXPECT_EQ(above(), "");
}

} // namespace
} // namespace fernhill
