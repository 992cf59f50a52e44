/*
 * Plays short scripts and real scenes and checks what the dialogue box shows: the text, the
 * speaker, the portraits and the way taps and keys lead on. Steps are written as small texts,
 * Start turns them into a script, and the helpers then read the labels and images of the box on
 * the screen. The short runs between the steps matter, since the box ignores early taps and new
 * speakers fade in. Further tests cover the content check, the height of the box and the separate
 * dialogue window.
 */
#include "bundles/GameBundleManager.h"
#include "game/city/buildings/Building.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/buildings/touch/FeedbackManager.h"
#include "game/city/people/bubbles/RoleDialog.h"
#include "game/core/attention/EventStateManager.h"
#include "game/core/text/Localization.h"
#include "game/story/dialogue/Expressions.h"
#include "game/story/dialogue/UIDialog.h"
#include "play/story/ScriptedGame.h"

namespace fernhill::tests {
namespace {

constexpr char Next[] = "MapUIDialog/NextBtn";

// A key without a text shows as it stands.
std::string Line(const std::string& role, const std::string& head, const std::string& text, const char* slot = "Left1")
{
    // The arguments are put between single quotes as they are, so a text with an apostrophe would
    // break the step.
    return "{'action': 'FsmDialog', 'role': '" + role + "', 'headName': '" + head + "', 'dialogTxt': '" + text +
           "', 'speekPos': '" + slot + "'}";
}

// Needs a box on the screen; once the dialogue has ended there is no instance to follow.
Node& Box()
{
    return MapUIDialog::Instance->GetNode();
}

std::string Shown(std::string_view path)
{
    return Box().FindDeep(path)->Get<Label>()->Text();
}

// The portrait is known by the name of its image's node, made of role and mood, such as
// "BakerSad".
std::string PortraitIn(std::string_view slot)
{
    return Box().FindDeep(slot)->FindPath("Portrait")->GetInChildren<Image>()->GetNode().Name();
}

class Dialogue : public ScriptedGame {};

TEST_F(Dialogue, ALoneLineEndsAfterItsBoxAndADoubleTapSwallowsNothing)
{
    const Ref<Script> script = Start({Line("Baker", "Laugh", "One"), Line("Tolvan", "Sad", "Two")});
    game.Run(0.8);
    EXPECT_FALSE(HudManager::Instance->IsActive());
    game.Click(Next);
    // The first click doesn't take the script out of its first state. Whatever the second one
    // does, the next line must be up a second later and not be skipped.
    EXPECT_EQ(script->StateName(), "0");
    game.Click(Next);
    game.Run(1);
    EXPECT_EQ(Shown("Text"), "Two");

    player.Tap(Next);
    EXPECT_EQ(script->StateName(), "End");
    // With the last line the box goes and the town's controls return, in the same tap.
    EXPECT_FALSE(MapUIDialog::Instance);
    EXPECT_TRUE(HudManager::Instance->IsActive());
}

TEST_F(Dialogue, ATapThatMeantTheTownLeavesTheFirstLine)
{
    Start({"{'action': 'FsmDialogList', 'roleL1': 'Baker', 'headL1Name': 'Laugh'}", Line("Baker", "Laugh", "One"),
           Line("Baker", "Laugh", "Two")});
    // So soon after the start the box takes no tap yet, and the line has to stay. Other tests wait
    // 0.8 seconds before their first click.
    game.Run(0.3);
    game.Click(Next);
    game.Run(0.3);
    EXPECT_EQ(Shown("Text"), "One");
}

TEST_F(Dialogue, ReturnAndSpaceGoOn)
{
    Start({Line("Baker", "Laugh", "One"), Line("Tolvan", "Sad", "Two"), Line("Baker", "Sad", "Three")});
    game.Run(0.5);
    // Both keys are tried in one dialogue, so the second also shows that the first moved on by a
    // single line.
    for (const auto& [key, next] : {std::pair(Key::Enter, "Two"), std::pair(Key::Space, "Three")}) {
        game.PressKey(key);
        game.Run(1);
        EXPECT_EQ(Shown("Text"), next);
    }
}

TEST_F(Dialogue, AFaceChangesAtOnceANewSpeakerAfterAFadeAndTheParrotKeepsItsTypedName)
{
    LocalUser::Current()->SetGiveParrotName();
    // A name that is also the key of a text. It has to appear as typed and not be looked up.
    LocalUser::Current()->SetParrotName("UI_Btn_OK");
    const Ref<Script> script =
        Start({"{'action': 'FsmDialogList', 'roleL1': 'Baker', 'headL1Name': 'Other'}", Line("Baker", "Worry", "One"),
               Line("Parrot", "Arrogance", "Two"), "{'action': 'FsmDialogClose'}"});
    game.Run(0.05);
    // The same speaker's face changes without a fade: after 0.05 seconds "Worry" has already
    // replaced "Other" and leads to the sad portrait.
    EXPECT_EQ(PortraitIn("HeadL1"), "BakerSad");
    game.Run(0.8);
    game.Click(Next);
    // Right after the click the old speaker's name still stands; name and portrait change together
    // during the next 0.3 seconds.
    EXPECT_EQ(Shown("Name"), "Rosa");
    game.Run(0.3);
    EXPECT_EQ(PortraitIn("HeadL1"), "ParrotWink");
    EXPECT_EQ(Shown("Name"), "UI_Btn_OK");
    EXPECT_FALSE(Box().FindDeep("Name")->Get<Label>()->ShownStyle().tags) << "a typed name is no markup";
    player.Tap(Next);
    EXPECT_EQ(script->StateName(), "End");
}

TEST_F(Dialogue, NobodyBeamsBesideSomebodyWhoIsSad)
{
    Start({"{'action': 'FsmDialogList', 'roleL1': 'Baker', 'headL1Name': 'Laugh'}",
           Line("Tolvan", "Laugh", "One", "Right1"), Line("Tolvan", "Worry", "Two", "Right1")});
    game.Run(0.8);
    EXPECT_EQ(PortraitIn("HeadL1"), "BakerLaugh");
    game.Click(Next);
    game.Run(0.5);
    EXPECT_EQ(Shown("Text"), "Two");
    // The baker has no line here. Her face follows from the other speaker's worry and falls back
    // from the laugh her step gave her.
    EXPECT_EQ(PortraitIn("HeadL1"), "BakerSad");
}

TEST(Expressions, EveryNumberedOneLeadsToAMood)
{
    const std::set<std::string> moods{"Happy", "Laugh", "Surprised", "Thinking", "Sad", "Wink"};
    // Steps through the roles by their numbers, so these must follow one another without gaps. The
    // last one named here is left out.
    for (Role role = Role::MainRole; role != Role::Car; role = Role(int(role) + 1)) {
        // The first number without a name ends a role's list; names after a gap would not be
        // looked at.
        for (int number = 0; !Expressions::NameOf(role, number).empty(); ++number) {
            const std::string portrait = Expressions::Portrait(role, Expressions::NameOf(role, number));
            // Cuts the role off the front: "BakerSad" leaves "Sad", which must be one of the
            // moods.
            EXPECT_TRUE(moods.contains(portrait.substr(EnumName(role).size()))) << portrait;
        }
    }
}

TEST_F(Dialogue, SkippingIsOfferedFromTheSecondChapterAndTheBackKeyCancelsIt)
{
    // Both sides of the limit: chapter 40 offers no skipping, 41 does. The dialogue of the last
    // round stays open for the steps below.
    for (const int chapter : {40, 41}) {
        player.JumpTo(chapter, 1);
        player.Afford(player.Next());
        player.StartNext();
        game.RunUntil([] { return bool(MapUIDialog::Instance); });
        EXPECT_EQ(Box().FindDeep("SkipBtn")->IsActive(), chapter == 41);
    }
    game.Run(0.8);
    player.Tap("MapUIDialog/SkipBtn");
    EXPECT_TRUE(StoryManager::Instance->isSkipExcuting);
    // Backing out of the question must return to the dialogue where it was, so the next tap brings
    // the following speaker.
    player.PressBack();
    game.Run(0.5);
    EXPECT_FALSE(StoryManager::Instance->isSkipExcuting);
    player.Tap(Next);
    EXPECT_EQ(Shown("Name"), "Pia");
}

TEST_F(Dialogue, TheContentCheckRefusesWhatCannotBeShown)
{
    const std::string text = "MissionHint40-3-1";
    // An action with the exact complaint it must cause. The first is correct and shows that the
    // check can also stay silent.
    const std::pair<std::string, std::string> cases[] = {
        {Line("Baker", "Laugh", text), ""},
        {Line("Baker", "Smug", text), "there is no portrait 'BakerSmug'"},
        {Line("Baker", "Laugh", "Nothing"), "there is no text 'Nothing'"},
        {"{'action': 'RoleDialog', 'role': 'Baker', 'dialog': 'Help_Races_Answer'}",
         "the line is too long for a speech bubble"},
        {"{'action': 'RoleMove', 'role': 'Baker', 'speed': 0}", "a walk needs a speed above 0"},
        {"{'action': 'RoleMove', 'roleObject': '$Fish'}", "there is no role 'Fish'"},
        {"{'action': 'RoleAnimationOnceBaker', 'anim': 208}", "Baker has no animation 'smell'"},
        {"{'action': 'RoleLoadItemTolvan', 'item': 9}", "Tolvan can't hold 'chui_zi'"},
    };
    std::string refusal;
    // Joins the errors of one check, so a second complaint would spoil the comparison too. The
    // sink refers to a local text and is therefore removed at the end of the test.
    Log::SetSink([&](LogLevel level, auto, std::string_view text) { refusal += level == LogLevel::Error ? text : ""; });
    for (const auto& [action, message] : cases) {
        const Ref<Script> script = Start({action});
        script->Plan().Check();
        // Removed before the next case, so that scripts don't pile up in the scene.
        script->GetNode().Destroy();
        EXPECT_EQ(std::exchange(refusal, {}), message);
    }
    Log::SetSink(nullptr);
}

class DialoguePictures : public ScriptedGame {
protected:
    DialoguePictures() : ScriptedGame(Game::WithPictures) {}
};

TEST_F(DialoguePictures, TheBoxGrowsWithItsText)
{
    const std::string words = "The oven is warm again! Now we need flowers. ";
    // One, three and four times the same 45 characters, the longer ones with a short ending, give
    // three heights in steps of 50.
    const std::pair<std::string, float> cases[] = {{words, 300},
                                                   {words + words + words + "Wren, are you in?", 350},
                                                   {words + words + words + words + "Well?", 400}};
    std::vector<std::string> steps{"{'action': 'FsmDialogList', 'roleR1': 'Farmer', 'headR1Name': 'Scare'}"};
    for (const auto& [text, height] : cases)
        steps.push_back(Line("Baker", "Laugh", text));
    Start(steps);
    game.Run(0.8);
    for (const auto& [text, height] : cases) {
        EXPECT_EQ(Box().FindDeep("TextBG")->Rect()->Size().y, height);
        game.Picture("MapUIDialog_" + ToText(int(height)));
        player.Tap(Next);
    }
    // Each of the six dots is replaced by the words, which makes 270 characters, more than the box
    // can take.
    EXPECT_FALSE(MapUIDialog::Fits(Replace("......", ".", words)));
}

TEST_F(DialoguePictures, ASceneLineByLineAndARemarkAfterIt)
{
    player.JumpTo("1-4-2");
    player.Afford(player.Next());
    player.StartNext();
    // Goes on moment by moment until the story is over. Only moments with a box give a picture, so
    // the numbers have no gaps.
    for (int line = 0; StoryManager::Instance->IsStoryMode(); player.PlayMoment()) {
        // Asked twice, because the box may close during the 0.4 seconds that let it settle.
        if (MapUIDialog::Instance && (game.Run(0.4), MapUIDialog::Instance))
            game.Picture(Format("Scene_1-4-2_{0}", ++line));
    }
    player.WaitUntilIdle();

    constexpr int BreadCart = 15;
    // Calls the feedback directly, so the remark doesn't depend on where the building stands on
    // the screen.
    BuildingObjectManager::Instance->GetBuildingObject(BreadCart)
        ->GetNode()
        .GetInChildren<BuildingFeedback>()
        ->OnFeedback();
    game.Run(1);
    std::vector<std::string> remarks; // a tap on the way here may have met somebody else
    for (const Ref<RoleDialog>& bubble : MapGlobal::m_MapUICanvas->GetAllInChildren<RoleDialog>())
        remarks.push_back(bubble->GetNode().GetInChildren<Label>()->Text());
    // Either of the two remarks may come, so one of them among the open bubbles is enough.
    EXPECT_TRUE(Contains(remarks, Localization::Get("Remark_Baker_1")) ||
                Contains(remarks, Localization::Get("Remark_Baker_2")))
        << Join(remarks, " | ");
    game.Picture("Remark");
}

TEST_F(DialoguePictures, TheDialogueWindowTypesItsLinesAndShowsOpeningAndFinish)
{
    DialogConfigData sample;
    ASSERT_TRUE(ReadJson(GameBundleManager::GetTextAsset("DialogConfigData")->text, sample));
    const Ref<UIDialog> window = Windows().Get<UIDialog>();
    const auto isOpen = [] { return MissionPlayer::OpenWindow() == "UIDialog"; };
    int completions = 0;

    window->SetOnComplete([&] { ++completions; })
        .ShowDialog(*sample.GetMissionGroup(1), 1, UIWindow::WindowMode::Pop, true);
    game.RunUntil(isOpen);
    for (const char* line : {"UIDialog_Sample_1", "UIDialog_Sample_2"}) {
        // The line is still being typed. The tap shows the rest of it at once, and the back key
        // then leads to the next line.
        player.Tap("UIDialog/ButtonMask"); // completes it
        EXPECT_EQ(FindComponent<Label>(window->transform, "m_textContent")->Text(), Localization::Get(line));
        game.Picture("UIDialog");
        player.PressBack();
        game.Run(0.1);
    }
    window->ShowFinishImage(sample.finishData);
    game.Run(6);
    game.Picture("UIDialog_Finish");
    player.Tap("UIDialog/ButtonContinue");
    // Tapped twice on purpose: the completion must still be reported only once.
    player.Tap("UIDialog/ButtonContinue");
    EXPECT_EQ(completions, 1);

    window->ShowBeginStory(sample.beginData);
    game.RunUntil(isOpen);
    // The button doesn't react yet, so the window has to be there still for the picture two
    // seconds later.
    player.Tap("UIDialog/ButtonBegin"); // too early
    game.Run(2);
    game.Picture("UIDialog_Begin");
    player.Tap("UIDialog/ButtonBegin");
    game.Run(0.5);
    EXPECT_TRUE(player.IsIdle());
    // Ending the opening page isn't a completed dialogue, so the count stays where it was.
    EXPECT_EQ(completions, 1);
    // The window announces itself as an event while it is up; none may be left over once it has
    // closed.
    EXPECT_FALSE(EventStateManager::Instance->HasEvent(EventStateManager::EventType::ShowDialog));
}

} // namespace
} // namespace fernhill::tests
