/*
 * Plays missions from the moment their window opens to the end of their story. MissionPlayer jumps
 * to a chapter and step, provides what a mission costs and taps through the scenes, while the
 * tests interrupt it by a closed window, a restart or a kill. Afterwards they compare progress,
 * stars, diamonds and buildings with what the player had paid and chosen. Other tests type names
 * into the window that the stories open, and the last two take pictures.
 */
#include "game/city/buildings/Building.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/missions/MissionMarkers.h"
#include "game/city/windows/UIMissionList.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/core/states/MapState.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "play/story/ScriptedGame.h"

namespace fernhill::tests {
namespace {

constexpr int HoneyCottage = 402;

class MissionStart : public testing::Test {
protected:
    // Reads from the window on top, so one has to be open.
    static std::string TextOf(std::string_view label)
    {
        return FindComponent<Label>(Windows().CurrentPop()->transform, label)->Text();
    }

    Game game;
    MissionPlayer player{game};
};

TEST_F(MissionStart, TheListShowsTheWholeChapter)
{
    player.JumpTo(6, 3); // whose second mission waits for the first one
    // Turns the grid into words, one for each visible step; hidden rows are left out. A tick
    // counts before "now", and "now" before "later".
    const auto steps = [] {
        const Ref<Node> window = Windows().Get<UIMissionList>()->transform;
        std::string shown;
        for (const Node* const step : window->FindDeep("StepGrid")->Children()) {
            const auto has = [&](const char* part) { return step->FindDeep(part)->IsActive(); };
            if (step->IsActive())
                shown += has("Tick") ? "done " : has("Now") ? "now " : has("Later") ? "later " : "? ";
        }
        return shown;
    };
    Windows().Pop<UIMissionList>();
    EXPECT_EQ(steps(), "done done now later later later later ");
    Windows().ClosePop();
    // The list is closed before the mission ends and opened anew, so it has to be filled from the
    // new progress.
    MissionManager::Instance->FinishMission(player.Next());
    Windows().Pop<UIMissionList>();
    EXPECT_EQ(steps(), "done done done now later later later ");
}

TEST_F(MissionStart, ASceneThatWasCutOffPlaysFromItsBeginningAndKeepsWhatWasChosen)
{
    game.RunToMap();
    EXPECT_EQ(StoryManager::Instance->LastFinishStoryID(), "start");
    player.Afford(player.Next());
    player.StartNext();
    game.Run(1);
    // One second into the scene. The next start has to play it again from the beginning, or nobody
    // would ask for the name.
    game.Restart(); // before the player has a name
    game.RunToMap();
    player.WaitUntilIdle();
    EXPECT_EQ(LocalUser::Current()->NickName(), "Fern");

    const auto cottage = [] { return BuildingObjectManager::Instance->GetBuildingObject(HoneyCottage); };
    player.Afford(player.Next());
    player.StartNext();
    // Stops at the first moment when the cottage is unlocked. The story must still be running
    // then, otherwise the kill would not interrupt anything.
    while (!BuildingManager::Instance->IsBuildingGroupUnlock(HoneyCottage) && StoryManager::Instance->IsStoryMode())
        player.PlayMoment();
    ASSERT_TRUE(StoryManager::Instance->IsStoryMode());
    game.Kill(); // after the choice of a look
    game.RunToMap();
    // The scene starts over with the cottage still locked, although the look was already chosen.
    // The loop then makes sure that the player isn't asked for it a second time.
    EXPECT_TRUE(cottage().As<BuildingLocked>());
    for (; !player.IsIdle(); player.PlayMoment())
        ASSERT_NE(player.OpenWindow(), "UIChangeBuilding");
    EXPECT_EQ(cottage()->variant, player.ChosenVariant);

    game.Restart();
    game.RunToMap();
    game.Run(3);
    // Once played to its end, the scene doesn't return at the next start.
    EXPECT_FALSE(StoryManager::Instance->IsStoryMode());
    EXPECT_EQ(cottage()->variant, player.ChosenVariant);
}

TEST_F(MissionStart, WhatIsShortLeadsToTheBoardAndNothingIsTaken)
{
    player.JumpTo(4, 3);
    player.Open();
    player.Tap("UIMissionDetail/BuildButton");
    EXPECT_EQ(player.OpenWindow(), "UINoStar");
    player.Tap("UINoStar/PlayBtn");
    game.RunUntil([] { return !MapState::IsMapRunning(); });
    EXPECT_FALSE(Windows().CurrentPop());
    game.CloseBoard();

    // The second mission of this step needs a material; a tip covers its window without changing the mission.
    const MissionManager::Mission& toyShop = *MissionManager::Instance->CurrentMissions().at(1);
    // With the stars provided, the material is all that is missing.
    LocalUser::Current()->AddStar(toyShop.star, "Test", true);
    const int stars = LocalUser::Current()->Star();
    player.Open(1);
    player.Tap("UIMissionDetail/Need0");
    player.Tap("UINoStar/CloseBtn");
    // The tip was opened over the second mission's window, which must still show that mission and
    // not the first.
    EXPECT_EQ(TextOf("TextMissionName"), MissionManager::GetMissionName(toyShop));

    player.Tap("UIMissionDetail/BuildButton");
    game.RunUntil([] { return !MapState::IsMapRunning(); });
    // The way to the board took no stars, and both missions are still open.
    EXPECT_EQ(LocalUser::Current()->Star(), stars);
    EXPECT_EQ(MissionManager::Instance->CurrentMissions().size(), 2u);
}

TEST_F(MissionStart, ClosingTheWindowAfterThePaymentStartsTheStoryAndAKillLeavesTheChapterRewardOwed)
{
    player.JumpTo(40, 6);
    player.Afford(player.Next());
    const int diamonds = LocalUser::Current()->Diamond();
    player.StartNext();
    // The window ignores clicks for a while after the payment, so the test waits before it closes
    // it.
    game.RunUntil([] { return !Windows().CurrentPop()->IsEventLocked(); });
    game.Click("UIMissionDetail/CloseBtn");
    game.RunUntil([] { return MissionPlayer::OpenWindow() == "UIChangeBuilding"; });
    // The chapter's reward isn't paid yet at this point of the story.
    EXPECT_EQ(LocalUser::Current()->Diamond(), diamonds);

    const int reward = MissionManager::Instance->GetChapterReward(40)->m_listRewards.back().count;
    // The first start pays what the killed game still owed. The second must find the same sum, or
    // the reward would be paid twice.
    for (int starts = 0; starts < 2; ++starts) {
        game.Kill();
        game.RunToMap();
        player.WaitUntilIdle();
        EXPECT_EQ(LocalUser::Current()->Diamond(), diamonds + reward);
    }
}

TEST_F(MissionStart, TapsForTheLastTalkLeaveTheChapterRewardInItsBox)
{
    player.JumpTo(40, 6);
    player.Afford(player.Next());
    player.StartNext();
    while (MissionPlayer::OpenWindow() != "UINewItem") {
        player.PlayMoment();
        // With no window open, a tap at the edge of the screen carries the talk on.
        if (!Windows().CurrentPop())
            game->TapAt({4, 400});
    }
    // Five taps within a second, as from a player who is still hurrying through the talk. They
    // must not use up the box, which opens by the later tap and is still on show a second after
    // it.
    for (int taps = 0; taps < 5; ++taps) {
        game->TapAt({4, 400});
        game.Run(0.2);
    }
    game.Run(2);
    game->TapAt({4, 400}); // opens the box
    game.Run(1);
    EXPECT_EQ(MissionPlayer::OpenWindow(), "UINewItem");
}

TEST_F(MissionStart, AMissionOnAnotherMapLoadsItFirstUnlessItsWindowIsClosed)
{
    player.JumpTo(2, 1);
    player.Afford(player.Next());
    // The mission is paid for once, before both rounds. The closed window therefore must not take
    // anything, or the second round could not finish the mission.
    for (const bool isClosed : {true, false}) {
        bool isAway = false;
        MapState::ChangeMapAndFindBuilding(HoneyCottage, [&] { isAway = true; });
        game.RunUntil([&] { return isAway; });
        game.Run(1);
        player.StartNext();
        if (isClosed)
            Windows().ClosePop();
        game.Run(6);
        player.WaitUntilIdle();
        // The journey back to map 0 is made either way; just the progress tells whether the
        // mission was started.
        EXPECT_EQ(MultiMapManager::Instance->GetCurrentMapIndex(), 0);
        EXPECT_EQ(MissionManager::Instance->MajorProgress(), isClosed ? 1 : 2);
    }
}

TEST_F(MissionStart, ACafeWhoseStoryWasCutOffIsNamedAfterwards)
{
    player.JumpTo(2, 2);
    player.Afford(player.Next());
    player.StartNext();
    game.Run(1);
    game.Kill();
    game.RunToMap();
    // The payment had already moved the progress on, so the cut-off story is made up for without
    // the mission being open.
    EXPECT_EQ(MissionManager::Instance->MajorProgress(), 3);
    player.WaitUntilIdle();
    EXPECT_TRUE(LocalUser::Current()->GiveRestaurantName());
    EXPECT_EQ(LocalUser::Current()->Restaurant5DoorName(), "Fern");
}

struct Restaurant : ScriptedGame {};

TEST_F(Restaurant, StandsOnceItIsNamedAlsoWhenTheScriptDoesNotWait)
{
    player.JumpTo(2, 2);
    // The script goes on without waiting for the name, so the building has to be finished by the
    // naming window's own end.
    Start({"{'action': 'FsmUnlockBuilding', 'groupId': 83, 'finishImmediatly': true}"});
    game.Run(1);
    while (!MissionPlayer::OpenWindow().empty())
        player.PlayMoment();
    EXPECT_TRUE(BuildingManager::Instance->IsBuildingGroupUnlock(BuildingManager::RestaurantGroup));
    const auto building = BuildingObjectManager::Instance->GetBuildingObject(BuildingManager::RestaurantGroup);
    EXPECT_EQ(building->variant, 0);
}

TEST_F(MissionStart, AMissionWithoutAScriptEndsWhenItsWindowCloses)
{
    game.RunToMap();
    MissionManager::Instance->SetDataTest(40, 2);
    MissionManager::Instance->FinishMission(player.Next());
    PerformanceManager::Instance->AddPerformance(PerformanceManager::PerformanceType::MapStory).SetAction([] {});
    int ends = 0;
    // The result false says that no story was found. The end is still to be reported, but not from
    // within this call: the counter stays at 0 until the waiting performances have run.
    EXPECT_FALSE(StoryManager::Instance->StartStory(40, 9901, [&] { ++ends; }));
    EXPECT_EQ(ends, 0);

    StoryManager::Instance->NotifyFsmStoryStart();
    player.WaitUntilIdle();
    EXPECT_EQ(ends, 1);
    // The map accepts input again and the cottage stands, as after a mission with a story.
    EXPECT_TRUE(MapGlobal::MapEnable);
    EXPECT_FALSE(BuildingObjectManager::Instance->GetBuildingObject(HoneyCottage).As<BuildingLocked>());
}

TEST_F(MissionStart, OnlyFittingNamesAreStored)
{
    struct Case {
        int kind;
        std::string name;
        bool fits;
    };
    // Sixteen characters fit and seventeen don't; spaces at the ends are cut off before the name
    // is stored. The fitting nicknames come first, so a refused one is compared with a real name:
    // the blank one would have to replace "Zoë" to pass as stored.
    const Case cases[] = {
        {0, "Sixteen letters!", true},
        {0, " Zoë  ", true},
        {0, "Seventeen letters", false},
        {0, "A USEr", false},
        {0, "  ", false},
        {0, "rMvqBd_63_7092", false},
        {1, "Käpt’n", true},
        {2, "The Kettles", true},
        {2, "Twelve spoon", false},
        {2, "No 5", false},
    };
    game.RunToMap();
    const LocalUser& user = *LocalUser::Current();
    for (const auto& [kind, name, fits] : cases) {
        int hides = 0;
        TownHub::Instance->ChangeName(kind, [&] { ++hides; });
        game.Run(0.5);
        player.Type(name);
        player.Tap("UIChangeName/OKBtn");
        // In the order of the kinds: 0 is the player, 1 the parrot, 2 the restaurant.
        const std::string names[] = {user.NickName(), user.ParrotName(), user.Restaurant5DoorName()};
        EXPECT_EQ(names[kind] == Trim(name), fits) << name;
        if (!fits)
            player.Tap("UIChangeName/CloseBtn");
        // The callback comes once, whether the name was accepted or the window was closed after a
        // refusal.
        EXPECT_EQ(hides, 1) << name;
    }
}

TEST_F(MissionStart, TheSeventeenthLetterOfANameIsRefusedWithAReason)
{
    game.RunToMap();
    TownHub::Instance->ChangeName(0, {});
    game.Run(0.5);
    const Ref<Node> window = Windows().CurrentPop()->transform;
    // The reason shows while typing, before anything is confirmed, and goes away again when the
    // text is short enough.
    for (const bool fits : {true, false, true}) {
        player.Type(fits ? "Sixteen letters!" : "Sixteen letters!!");
        EXPECT_EQ(window->FindDeep("TooLongTip")->IsActiveInTree(), !fits);
    }
}

TEST_F(MissionStart, TheDevelopersNameIsOneOnlyInTheFirstScene)
{
    game.RunToMap();
    const std::string& code = MergeAppSettingData::Instance->DevelopModeNameCode;
    // The later scene comes first, because the mode would stay on after the other one. In both
    // scenes the text is stored as a name.
    for (const char* const scene : {"40-2-1", "40-1-1"}) {
        StoryManager::Instance->StartStory(scene);
        TownHub::Instance->ChangeName(0, {});
        game.Run(0.5);
        player.Type(code);
        player.Tap("UIChangeName/OKBtn");
        EXPECT_EQ(LocalUser::Current()->NickName(), code);
        EXPECT_EQ(GameApp::DevelopMode(), scene == std::string("40-1-1"));
    }
    // The mode is static and would reach into the tests that follow.
    GameApp::SetDevelopMode(false);
}

TEST_F(MissionStart, TheFieldKeepsTheKeyboardUntilTheWindowCloses)
{
    game.RunToMap();
    TownHub::Instance->ChangeName(0, {});
    game.Run(2);
    const Ref<TextField> field = FindComponent<TextField>(Windows().CurrentPop()->transform);
    for (const std::string name : {"", "Robin"}) {
        player.Type(name);
        field->Focus();
        // A click beside the field would normally take the focus away.
        game.Click("UIChangeName/TitleTxt");
        EXPECT_TRUE(field->IsFocused()) << name;
    }
    player.Tap("UIChangeName/OKBtn");
    EXPECT_FALSE(field->IsFocused());
    EXPECT_EQ(player.OpenWindow(), "");
}

TEST(NameWindow, WhatIsTypedReplacesTheOfferedNameUntilASecondClickSetsTheCursor)
{
    Game game;
    game.RunToMap();
    LocalUser::Current()->SetNickName("noon");
    // Without a click the whole name is selected, and one click leaves it so. The second puts the
    // cursor into the middle of "noon", and the text lands between "no" and "on".
    const std::string expected[] = {"Wren", "Wren", "noWrenon"};
    for (int clicks = 0; clicks < 3; ++clicks) {
        TownHub::Instance->ChangeName(0, {});
        game.Run(2);
        const Ref<TextField> field = FindComponent<TextField>(Windows().CurrentPop()->transform);
        game.Click("UIChangeName/TitleTxt");
        for (int click = 0; click < clicks; ++click) {
            game->TapAt(*field->GetNode().FindDeep("Cursor")); // it covers a selected text
            game.Run(0.4);
        }
        game.GetProgram().GetInput().PushText("Wren");
        game.Run(0.1);
        EXPECT_EQ(field->Text(), expected[clicks]) << clicks;
        // Closing stores nothing, so each round is offered "noon" again.
        Windows().ClosePop();
        game.Run(1);
    }
}

TEST(NameWindow, EnterConfirmsAndEscapeOnlyLeavesTheField)
{
    Game game;
    game.RunToMap();
    TownHub::Instance->ChangeName(0, {});
    game.Run(2);
    MissionPlayer::Type("Robin");
    // Back comes first. The window must survive it with the text still in the field, for Enter
    // then stores "Robin" without typing it again.
    for (const Key key : {Key::Back, Key::Enter}) {
        ASSERT_EQ(MissionPlayer::OpenWindow(), "UIChangeName");
        FindComponent<TextField>(Windows().CurrentPop()->transform)->Focus();
        game.PressKey(key);
        game.Run(1);
        EXPECT_EQ(LocalUser::Current()->NickName() == "Robin", key == Key::Enter);
    }
    EXPECT_EQ(MissionPlayer::OpenWindow(), "");
}

TEST_F(MissionStart, TheBoardsButtonLeadsToTheFirstMission)
{
    player.JumpTo(1, 4);
    const std::vector<const MissionManager::Mission*>& missions = MissionManager::Instance->CurrentMissions();
    ASSERT_LT(missions.at(1)->star, missions.front()->star);
    // Brings the stars to exactly what the second mission costs, which is less than the first one
    // needs. The button must not prefer the mission that could be paid.
    LocalUser::Current()->AddStar(missions.at(1)->star - LocalUser::Current()->GetStar(), "Test", true);
    game.OpenBoard();
    game.Click("UIMergeTop/BuildItem");
    game.Run(1);
    EXPECT_EQ(FindComponent<Label>(Windows().CurrentPop()->transform, "TextMissionName")->Text(),
              MissionManager::GetMissionName(*missions.front()));
}

// The board is still on the screen when the finger goes down.
TEST_F(MissionStart, APressOnTheBoardPaysForNoMissionWhoseWindowOpensInSlowFrames)
{
    player.JumpTo(4, 3);
    // The mission can be paid, so a press that came through to its button would show in the stars.
    player.Afford(player.Next());
    const int stars = LocalUser::Current()->Star();
    player.Open();
    // The place is measured on a window opened from the map, since the press later comes before
    // the new window can be asked.
    const Vec2 build = game->ScreenPointOf("UIMissionDetail/BuildButton");
    Windows().ClosePop();
    game.OpenBoard();
    game.Click("UIMergeTop/BuildItem");
    // A frame of a whole second. The finger goes down and up in two more such frames, while the
    // window is just arriving.
    game.GetProgram().Step(1);
    for (const Finger::Phase phase : {Finger::Phase::Began, Finger::Phase::Ended}) {
        game.GetProgram().GetInput().PushFinger(0, phase, build);
        game.GetProgram().Step(1);
    }
    game.Run(1);
    EXPECT_EQ(MissionPlayer::OpenWindow(), "UIMissionDetail");
    EXPECT_EQ(LocalUser::Current()->Star(), stars);
}

TEST(MissionPictures, AMissingMaterialIsNamedOverThePlace)
{
    Game game(Game::WithPictures);
    MissionPlayer player(game);
    player.JumpTo(3, 5);
    const MissionManager::Mission& mission = player.Next();
    // Stars are provided without the materials, so the marker has a missing material to name.
    LocalUser::Current()->AddStar(mission.star, "Test", true);
    game.Run(0.5);
    const auto shownOverThePlace = [] {
        const Ref<Node> marker = MapGlobal::m_MapUICanvas->GetInChildren<MissionMarker>()->GetNode();
        const Ref<Node> missing = marker->FindDeep("Missing");
        return missing->IsActive() ? FindComponent<Image>(missing, "Icon")->GetSprite()->name : "";
    };
    // Of several needs the first one is shown.
    EXPECT_EQ(shownOverThePlace(), mission.needs.front().GetRewardIcon());
    game.Picture("Marker_Missing");

    player.Afford(mission);
    game.Run(0.5);
    EXPECT_EQ(shownOverThePlace(), "");
}

TEST(MissionPictures, TheEndOfAChapterAndTheNextOnesWindows)
{
    Game game(Game::WithPictures);
    MissionPlayer player(game);
    game.RunToLogin();
    game.Click("UILogin/BtnLogin");
    // The first picture belongs to the story that follows the login, so the test waits for its
    // dark screen before it counts the 1.8 seconds.
    game.RunUntil([] { return bool(World::Current().Find("ScreenDark_Start")); });
    game.Run(1.8);
    game.Picture("Story_start");

    player.JumpTo(3, 5);
    player.Afford(player.Next());
    player.Open();
    player.Tap("UIMissionDetail/Need1");
    game.Picture("UIMaterialDetail");
    player.Tap("UIMaterialDetail/ButtonClose");
    player.Tap("UIMissionDetail/ButtonBox");
    game.Picture("UIMissionDetail");
    player.Tap("UIMissionDetail/BuildButton"); // with the click that closes the tip
    game.Picture("MissionPaid");
    // The loop stops at the chapter's title and plays no further, or the title would be gone
    // before its picture. It also ends with the story, so a missing title can't hold it forever.
    while (StoryManager::Instance->IsStoryMode() && !World::Current().Find("ChapterComplete"))
        player.PlayMoment();
    game.Run(0.8);
    game.Picture("ChapterComplete");
    game.RunUntil([] { return MissionPlayer::OpenWindow() == "UINewItem"; });
    game.Run(2);
    game.Picture("ChapterReward");
    player.WaitUntilIdle();

    // Sets the progress directly; the list is then opened through the town's button, as a player
    // would do it.
    MissionManager::Instance->SetDataTest(4, 3);
    player.Tap("UIHud/m_buttonMission");
    game.Picture("UIMissionList");
}

} // namespace
} // namespace fernhill::tests
