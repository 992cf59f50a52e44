/*
 * Plays the tutorial's lessons as a player meets them and checks when they start, what they show
 * and that they leave nothing locked or hidden behind. Many tests let LessonGame::Prepare make one
 * lesson's triggers hold, let time pass with Run and ask Pupil::Lesson which one is running, where
 * 0 means none. EveryLesson walks the shipped table with the Look and Expect helpers, while a few
 * tests write steps of their own into the first lesson with StartSteps. Lessons and managers are
 * reached through shared instances, so each case in a loop over lessons gets a new game. The last
 * test needs no running lesson and hands small tables to CheckLessons.
 */
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/hud/map/HudManager.h"
#include "game/tutorial/LessonCheck.h"
#include "play/board_ui/BoardGame.h"
#include "play/tutorial/LessonGame.h"
#include "tutorial/steps/ClickStep.h"

namespace fernhill::tests {
namespace {

// One game is played on from login without a restart. The two listeners keep the record that the
// checks below rely on: which lessons began, in what order, and when the last one ended.
TEST(Lessons, LeadANewPlayerThroughTheFirstMinutes)
{
    LessonGame game;
    game.RunToLogin();
    const double start = Pupil::Now();
    game.RunToMap();
    // A lesson may be running by the time the map is reached, before the listener below exists, so
    // it is noted by hand. If none is, the 0 is dropped again.
    std::vector<int> begun{Pupil::Lesson()};
    std::erase(begun, 0);
    FtueManager& lessons = *FtueManager::Instance;
    double lastEnd = start;
    lessons.OnFtueStart.Add([&] {
        begun.push_back(lessons.getCurrentFtue()->id);
        // If a lesson ends at second 200, a later one may begin at 230 but not at 225.
        if (begun.back() > 7 && begun.back() != 11) // the first ones go on from each other; the bag's window is opened
            EXPECT_GE(Pupil::Now() - lastEnd, 30) << "lesson " << begun.back();
    });
    lessons.OnFtueComplete.Add([&] {
        lastEnd = Pupil::Now();
        // An end only counts if the lesson wasn't broken off, so the last second is checked for
        // that too.
        EXPECT_FALSE(lessons.WasCutShortWithin(1)) << "lesson " << begun.back();
    });

    Pupil pupil(game);
    // The limit runs from login, not from here: if the map took 20 s to reach, 160 s are left for
    // the building. The 600 s below are reckoned in the same way.
    pupil.PlayUntil(&Pupil::HasFirstBuilding, 180 - (Pupil::Now() - start));
    std::cout << "First building after " << Pupil::Now() - start << " s\n";
    pupil.PlayUntil([&] { return begun.size() == 9 && !lessons.IsRunning(); }, 600 - (Pupil::Now() - start));
    std::cout << "Nine lessons after " << Pupil::Now() - start << " s: " << testing::PrintToString(begun) << "\n";
    // Only the first seven have a fixed order. Which two come after them is left open, except that
    // 10 must not be one of them.
    EXPECT_EQ(std::vector(begun.begin(), begun.begin() + 7), (std::vector{1, 2, 3, 4, 5, 6, 7}));

    pupil.PlayUntil([] { return LessonGame::Board().IsPlaying() && !Windows().CurrentPop(); }, 60);
    EXPECT_FALSE(Contains(begun, 10)) << "there is room on the board";
    // Called without Arrange, as the board is already open. It fills the cells until two are left,
    // which lesson 10 waits for.
    LessonSetup::Of(10).prepare(game);
    game.RunUntil([&] { return begun.back() == 10; });
    pupil.PlayUntil([&] { return !lessons.IsRunning(); }, 60);

    pupil.PlayUntil([] { return LessonGame::Board().IsPlaying() && !Windows().CurrentPop(); }, 60);
    game.Run(1);
    game.Click("UIMergeBottom/m_buttonBag");
    pupil.PlayUntil([&] { return begun.back() == 11 && !lessons.IsRunning(); }, 10);
    EXPECT_EQ(MissionPlayer::OpenWindow(), "UIItemBag"); // the tap anywhere hasn't reached it
    // The fades must be over before the next check, which expects the overlay to be off.
    game.Run(0.5);
    game.ExpectPlayerIsFree();
}

// Each lesson is killed once, after one action of the player, and the game is started again up to
// the map. A lesson that was killed before counts as known and may run to its end the next time,
// so the loop gets on.
TEST(Lessons, APlayerWhoseGameIsKilledInEveryLessonStillGetsToTheFirstBuilding)
{
    LessonGame game;
    game.RunToMap();
    Pupil pupil(game);
    std::vector<int> killedIn;
    const auto isNewLesson = [&] { return Pupil::Lesson() != 0 && !Contains(killedIn, Pupil::Lesson()); };
    while (!Pupil::HasFirstBuilding()) {
        pupil.PlayUntil([&] { return isNewLesson() || Pupil::HasFirstBuilding(); }, 180);
        // Without a new lesson the wait can only have ended because the building stands, so the
        // loop condition ends the test.
        if (!isNewLesson())
            continue;
        killedIn.push_back(Pupil::Lesson());
        pupil.Act(); // the lesson is begun
        game.Kill();
        game.RunToMap();
    }
    // Without this the test would also pass if hardly any lesson had come up.
    EXPECT_GE(killedIn.size(), 5u) << testing::PrintToString(killedIn);
}

// Prepare makes the triggers hold, but before a frame passes the player does by himself what the
// lesson would teach. From then on it must stay away.
TEST(Lessons, AreNotForAPlayerWhoHasFoundOutAlone)
{
    const struct {
        int lesson;
        std::function<void(LessonGame&)> findOut;
    } cases[] = {
        {8,
         [](LessonGame& game) {
             // The gift at hand is put on the board first and a second one follows, so a gift is
             // waiting again and only the player's knowledge can hold the lesson back.
             UIMergeTop::Existing()->AddRewardToArea();
             LessonSetup::Of(8).prepare(game); // the next gift
         }},
        {9,
         [](LessonGame& game) {
             game.Click("UIMergeTop/CollectItem1");
             game.Run(1);
             // Closed again, so that an open window isn't the reason why no lesson starts.
             Windows().ClosePop();
         }},
        {10, [](LessonGame&) { LessonGame::Board().DragToBag({2, 4}); }},
        {11, [](LessonGame&) { LessonGame::Board().PushToArea(*ItemBagManager::Instance->GetBagGrid(0)); }},
    };
    for (const auto& [lesson, findOut] : cases) {
        SCOPED_TRACE(lesson);
        LessonGame game;
        game.Prepare(lesson);
        findOut(game);
        // Asked every second, so that a lesson which starts and is over before the end is noticed
        // as well.
        for (int second = 0; second < 4; ++second) {
            game.Run(1);
            EXPECT_EQ(Pupil::Lesson(), 0);
        }
    }
}

TEST(Lessons, WaitUntilThePlayerRests)
{
    LessonGame game;
    game.Prepare(16);
    // Each check comes 1.5 s after a tap and finds no lesson. The one after the loop comes 2.5 s
    // after the last tap and must find it, so the rest that is asked for lies between these two.
    for (int taps = 0; taps < 5; ++taps) {
        game.Tap({1, 1});
        game.Run(1.5);
        EXPECT_EQ(Pupil::Lesson(), 0);
    }
    game.Run(1);
    EXPECT_EQ(Pupil::Lesson(), 16);
}

// From its start on no button answers, so the player must see why.
TEST(Lessons, DimTheScreenAtOnce)
{
    constexpr int Cobwebs = 3, Gifts = 8;
    // The two lessons dim the screen through different parts of the overlay. The part's parents
    // must be active too, or it wouldn't be seen.
    for (const auto& [lesson, mask] : {std::pair(Cobwebs, "Mask1"), std::pair(Gifts, "Mask2")}) {
        LessonGame game;
        game.Prepare(lesson);
        game.RunUntil([lesson] { return Pupil::Lesson() == lesson; });
        game.Run(0.3);
        EXPECT_TRUE(LessonGame::OverlayPart(mask)->IsActiveInTree()) << lesson;
    }
}

// Its box would cover what the player still needs.
TEST(Lessons, TheFirstMissionsWaitsForItsStars)
{
    LessonGame game;
    game.Prepare(7);
    // Prepare has opened the mission's window with enough stars for it. They are taken away before
    // a frame passes, so that the stars are all that is missing.
    LocalUser::Current()->UseStar(LocalUser::Current()->GetStar(), "Test");
    game.Run(3);
    EXPECT_EQ(Pupil::Lesson(), 0);
    MissionPlayer::Afford(MissionPlayer::Next());
    game.Run(1);
    EXPECT_EQ(Pupil::Lesson(), 7);
}

TEST(Lessons, TheBagsWaitsForAnItemInIt)
{
    LessonGame game;
    game.Prepare(11);
    // The item is taken out of the bag's slot directly, while the window stays open, and put back
    // later through the same reference. Nobody is told of either change, so the lesson must start
    // because its triggers are looked at again, not because the window opens.
    UserMergeData::Cell& slot = ItemBagManager::Instance->GetBagGrid(0)->item;
    const UserMergeData::Cell item = std::exchange(slot, {});
    game.Run(3);
    EXPECT_EQ(Pupil::Lesson(), 0);
    slot = item;
    game.Run(3);
    EXPECT_EQ(Pupil::Lesson(), 11);
}

// Boxes that only touch don't overlap: with one from 0 to 10 and the next from 10 to 20, 10 < 10
// is false.
bool Overlap(const Box& a, const Box& b)
{
    return a.x < b.Right() && b.x < a.Right() && a.y < b.Top() && b.y < a.Top();
}

// All the way of its gesture.
void ExpectHandIsInView(const FtueFingers::Gesture& gesture)
{
    constexpr float Margin = 36; // the picture's clear border
    const Box screen = Pupil::Overlay().transform->Rect()->WorldBox();
    for (const char* const name : {"FingerDrag", "FingerClick", "FingerDoubleClick"}) {
        const Ref<Node> hand = LessonGame::OverlayPart(name);
        if (!hand->IsActiveInTree())
            continue;
        const Box picture = hand->FindDeep("Picture")->Rect()->WorldBox();
        for (const Vec2 point : {gesture.from, gesture.to}) {
            // The hand may be anywhere on its way now, so its picture is moved in thought to each
            // end of the gesture. With the hand at x 300 and an end at 100, a left edge at 250
            // counts as 50, and the clear border may reach 36 beyond the screen.
            const Vec2 shift = point - Vec2(hand->WorldPosition());
            EXPECT_GE(picture.x + shift.x + Margin, screen.x) << name;
            EXPECT_GE(picture.y + shift.y + Margin, screen.y) << name;
            EXPECT_LE(picture.Right() + shift.x - Margin, screen.Right()) << name;
            EXPECT_LE(picture.Top() + shift.y - Margin, screen.Top()) << name;
        }
    }
}

// Things that must stay free are the controls on the light panel and a square around both ends of
// the gesture. The dialog may cover none of them.
void ExpectBoxLeavesLitThingsFree()
{
    std::vector<Box> lit;
    for (const Node* const control : LessonGame::OverlayPart("LightPanel")->Children())
        lit.push_back(control->Rect()->WorldBox());
    if (const auto gesture = Pupil::Overlay().Fingers().Shown()) {
        ExpectHandIsInView(*gesture);
        for (const Vec2 point : {gesture->from, gesture->to}) {
            EXPECT_TRUE(Pupil::Overlay().transform->Rect()->WorldBox().Contains(point));
            // The point lies in the middle: one at 200, 300 gives a square from 140, 240 to 260,
            // 360.
            lit.push_back({point.x - 60, point.y - 60, 120, 120});
        }
    }
    const Ref<Node> box = LessonGame::OverlayPart("FtueDialog");
    // This ends only the helper, not the test that called it.
    ASSERT_TRUE(box->IsActiveInTree());
    for (const Box& thing : lit) {
        EXPECT_FALSE(Overlap(thing, box->Rect()->WorldBox()));
        // Checked apart from the dialog, since a child's box need not lie within its parent's.
        EXPECT_FALSE(Overlap(thing, box->FindDeep("Portrait")->Rect()->WorldBox()));
    }
    const Label& words = *FindComponent<Label>(box, "Content");
    EXPECT_LE(words.LineCount(), 2);
}

// On a landscape screen there is room for both.
void ExpectBoxLeavesWindowsLegible()
{
    const Box box = LessonGame::OverlayPart("FtueDialog")->Rect()->WorldBox();
    // Windows that are closed and those of the HUD don't count; in the others no text at all may
    // lie under the dialog.
    for (const std::unique_ptr<UIWindow>& window : UIWindowManager::Instance->GetUIWindows()) {
        if (!window->Activite() || window->IsHud())
            continue;
        for (const Ref<Label>& text : window->transform->GetAllInChildren<Label>())
            EXPECT_FALSE(Overlap(text->Rect().WorldBox(), box)) << text->Text();
    }
}

// Upright and on a wide screen, which stays. An empty name takes no pictures.
void LookAtStep(LessonGame& game, const std::string& pictureName)
{
    const std::pair<Vec2, const char*> screens[] = {{{456, 1015}, ""}, {{1280, 720}, "_Wide"}};
    const auto litControls = [] { return LessonGame::OverlayPart("LightPanel")->Children().size(); };
    // Counted before the screen changes: a new layout must neither lose a lit control nor light
    // one twice.
    const size_t litAtFirst = litControls();
    for (const auto& [size, suffix] : screens) {
        game.Resize(int(size.x), int(size.y));
        game.Run(1.7);
        if (!pictureName.empty())
            game.Picture(pictureName + suffix);
        ExpectBoxLeavesLitThingsFree();
        EXPECT_EQ(litControls(), litAtFirst);
    }
    // The last size of the loop is still set, so this looks at the wide screen only.
    ExpectBoxLeavesWindowsLegible();
}

// Does what the hand shows and expects the lesson to go on to another step, with exactly the
// button presses that the kind of step calls for.
void ExpectHandCompletesStep(LessonGame& game)
{
    const auto current = [] { return &FtueManager::Instance->GetCurrentBehaviour(); };
    const IFtueBehaviour* const step = current();
    const auto* const click = dynamic_cast<const ftue::ClickStep*>(step);
    // The handlers stay on the buttons after this function has returned, so they share the
    // counter's ownership. Those of earlier steps go on counting too, but each step has a counter
    // of its own.
    const auto presses = std::make_shared<int>();
    for (const Ref<Button>& button : World::Current().FindComponents<Button>())
        button->OnClick([presses] { ++*presses; });
    // Stops as soon as the step has changed, or the second touch would go to the next one.
    for (int touches = 0; touches < 2 && current() == step; ++touches) { // a producer is selected first
        Pupil(game).FollowHand();
        game.Run(0.6);
    }
    ASSERT_NE(current(), step);
    // A step that waits for a click on an object must press one button once; with any other step
    // no button may be pressed by accident.
    EXPECT_EQ(*presses, click && click->click == ftue::ClickStep::ClickType::ClickObject ? 1 : 0);
}

// The table is dealt out in turn, so that the parts can run side by side: part 1 takes the lessons
// at 1, 5, 9 and so on, and no lesson is taken twice.
constexpr int Parts = 4;
class EveryLesson : public testing::TestWithParam<int> {};

TEST_P(EveryLesson, ShowsItsTargetAndPressesItOnce)
{
    // Has no end condition because the table is read through its instance, after the game has been
    // made. With ten lessons, part 0 plays 0, 4 and 8 and stops at 12.
    for (size_t index = size_t(GetParam());; index += Parts) {
        const bool takesPictures = IsLongRun() || index == 1; // drawing is slow
        LessonGame game(takesPictures ? Game::WithPictures : Game::NoPictures);
        if (index >= game.Table().size())
            break;
        const LessonGame::Ftue& lesson = *game.Table()[index];
        SCOPED_TRACE(lesson.editorName);
        game.Prepare(lesson.id);
        game.Run(1.3);
        ASSERT_EQ(Pupil::Lesson(), lesson.id);
        // Each turn is one step. The pictures of lesson 7 would be called Lesson7, Lesson7_Next,
        // Lesson7_Next_Next, with _Wide added for the second screen.
        for (std::string name = "Lesson" + ToText(lesson.id); Pupil::Lesson() != 0; name += "_Next") {
            LookAtStep(game, takesPictures ? name : "");
            // A failed ASSERT in the helper only returns from it. Without the check here, a step
            // that can't be completed would be tried again and again, as its lesson never ends.
            ASSERT_NO_FATAL_FAILURE(ExpectHandCompletesStep(game));
            game.Run(0.5);
        }
        // The lesson must have come to its end through the hand, not by being broken off on the
        // way.
        EXPECT_FALSE(FtueManager::Instance->WasCutShortWithin(60));
        game.ExpectPlayerIsFree();
    }
}

INSTANTIATE_TEST_SUITE_P(Lessons, EveryLesson, testing::Range(0, Parts));

// The board dims itself, and the overlay all around it.
TEST(Lessons, NoLineShowsWhereTheMasksMeet)
{
    constexpr int BoardLesson = 2;
    LessonGame game(Game::WithPictures);
    game.Prepare(BoardLesson);
    game.Resize(1280, 720);
    game.Run(1.3);
    ASSERT_EQ(Pupil::Lesson(), BoardLesson);
    for (const auto& [width, height] :
         {std::pair(423, 940), {456, 1015}, {500, 1111}, {500, 1000}, {333, 901}, {1280, 720}, {700, 900}}) {
        game.Resize(width, height);
        game.Run(1.7);
        // A picture is read row by row with four bytes to a pixel. The sample is the second pixel
        // of a row, and brightness adds up its first three bytes, so it goes from 0 to 765.
        const std::string pixels = game.GetProgram().GetRenderer().Capture()->Read();
        const auto brightness = [&](int row) {
            const auto* const pixel = reinterpret_cast<const uint8_t*>(&pixels[(size_t(row) * size_t(width) + 1) * 4]);
            return pixel[0] + pixel[1] + pixel[2];
        };
        const Box band = Canvas::OnScreen(*LessonGame::OverlayPart("Mask_Y"));
        for (const float edge : {band.y, band.Top()}) {
            // The box is measured from the bottom and the rows from the top: on a screen 1015
            // high, an edge at 800.4 gives row 215.
            const int row = height - int(std::round(edge));
            // Looks at the rows on both sides of the edge. The limits keep the neighbours two rows
            // away inside the picture; for an edge at the very border, such as row 0, the loop
            // runs from 2 to 0 and so not at all.
            for (int near = std::max(row - 1, 2); near <= std::min(row, height - 3); ++near) {
                // The list form returns copies. With two plain arguments, minmax would return
                // references to values that are gone by the next line.
                const auto [low, high] = std::minmax({brightness(near - 2), brightness(near + 2)});
                // A seam would be darker or brighter than both neighbours. Between 200 and 210,
                // anything from 197 to 213 passes, while a dark line of 150 doesn't.
                EXPECT_GE(brightness(near), low - 3) << width << " x " << height << ", row " << near;
                EXPECT_LE(brightness(near), high + 3) << width << " x " << height << ", row " << near;
                if (width == 700) // only cloth lies at its edge: the board's mask has turned with the screen
                    EXPECT_GE(low, high * 0.7) << "row " << near;
            }
        }
    }
}

TEST(Lessons, OnALandscapeScreenMarlosLineFadesWhereItStands)
{
    constexpr int BoardLesson = 2;
    LessonGame game;
    game.Prepare(BoardLesson);
    game.Resize(1280, 720);
    game.Run(1.7);
    ASSERT_EQ(Pupil::Lesson(), BoardLesson);
    const Ref<Node> box = LessonGame::OverlayPart("FtueDialog");
    // A copy, so it still holds the old place if the dialog moves. One short step after hiding,
    // the dialog must still be visible, or there would be no fade to judge.
    const Vec3 place = box->WorldPosition();
    Pupil::Overlay().HideDialog();
    game.Step();
    ASSERT_TRUE(box->IsActiveInTree());
    EXPECT_EQ(box->WorldPosition(), place);
}

// Each case takes away something that the running lesson's action needs: its item or target, the
// view of the board, the energy, the window or the room in the bag. The lesson must then let go of
// the player within a second.
TEST(Lessons, AnImpossibleActionEndsTheLessonAtOnce)
{
    const struct {
        int lesson;
        std::function<void()> spoil;
    } cases[] = {
        {2, [] { BoardGame::Put({3, 4}, BoardGame::Baguette); }},
        {2, [] { LessonGame::Board().HideMergeArea(true); }},
        {3, [] { BoardHub::Instance->OpenGetMoreHeart(); }},
        {3, [] { BoardHub::Instance->AskMessageBox("UI_TaskItemTip", {}, {}); }},
        {4, [] { HeartManager::Instance->SetHeartCount(0); }},
        {4, [] { BoardGame::Exhaust(*LessonGame::Board().GetMergeItem({3, 3})); }},
        {7, [] { Windows().ClosePop(); }},
        {10,
         [] {
             for (ItemBagManager::BagGrid& slot : ItemBagManager::Instance->GetGrids())
                 slot.item.emplace(1, 0);
         }},
    };
    for (const auto& [lesson, spoil] : cases) {
        SCOPED_TRACE(lesson);
        LessonGame game;
        game.Prepare(lesson);
        game.Run(2);
        // Without a lesson that really runs, the check at the end would pass for nothing.
        ASSERT_EQ(Pupil::Lesson(), lesson);
        spoil();
        game.Run(1);
        game.ExpectPlayerIsFree();
    }
}

TEST(Lessons, TheFirstMergeIsOnlyTheOneThatIsShown)
{
    constexpr Position From(2, 4), To(3, 4), Elsewhere(4, 4);
    LessonGame game;
    game.Prepare(2);
    game.Run(2);
    const int level = LessonGame::Board().GetMergeItem(To)->mergeLevel;
    // First the shown merge backwards, then its item to another cell. Both must be refused: the
    // two items still lie where they can merge and the lesson goes on.
    for (const auto& [from, to] : {std::pair(To, From), {From, Elsewhere}}) {
        game.Drag(from, to);
        game.Run(0.5);
        EXPECT_TRUE(LessonGame::Board().WouldMerge(From, To));
        EXPECT_EQ(Pupil::Lesson(), 2);
    }
    game.Drag(From, To);
    EXPECT_EQ(LessonGame::Board().GetMergeItem(To)->mergeLevel, level + 1);
    game.Run(0.5);
    EXPECT_NE(Pupil::Lesson(), 2);
}

// The board would ask a new player first, in a box that the lesson locks.
TEST(Lessons, TheCobwebLessonMergesAnItemThatAnOrderWants)
{
    LessonGame game;
    game.Prepare(3);
    // The order is changed before the lesson has had time to start, and the board is told, so that
    // it knows the item is wanted when the hand merges it.
    MergeTaskManager::Instance->GetCurrentTasks().front()->collects.front().mergeId = BoardGame::Dough;
    LessonGame::Board().OnItemCountChange();
    game.Run(2);
    ASSERT_EQ(Pupil::Lesson(), 3);
    Pupil(game).FollowHand();
    game.Run(1);
    EXPECT_TRUE(LessonGame::Board().GetFreeItem({4, 4}));
    game.ExpectPlayerIsFree();
}

// Either the tap wins and no lesson starts, or the lesson does and still has its target.
TEST(Lessons, ATapAtTheStartDoesNotTakeTheTargetAway)
{
    for (const int frames : {-1, 0, 1, 2}) { // from the first frame in which it could start to the tap
        SCOPED_TRACE(frames);
        LessonGame game;
        game.Prepare(1);
        for (int frame = 0; frame < frames; ++frame)
            game.Step();
        // At -1 the board is opened directly, without a button; the others click after 0, 1 or 2
        // steps of 0.05 s.
        frames < 0 ? LessonGame::Board().ShowMergeArea() : game.Click("UIHud/m_buttonMerge");
        game.Run(2);
        // Unequal means that exactly one holds. Both would be a lesson whose button is gone,
        // neither a tap that was lost.
        EXPECT_NE(Pupil::Lesson() == 1, LessonGame::Board().IsPlaying());
    }
}

TEST(Lessons, WhatWasHiddenComesBackOnlyWhenTheLessonIsCutShort)
{
    const std::string hiding = R"({"$type": "HideHud"}, {"$type": "HideObject", "path": "m_buttonMission"},
                                  {"$type": "HideObject", "path": "UI/TipsRoot"}, {"$type": "SwitchMap"},
                                  {"$type": "DelayFrame", "frameCount": 600, "timeOut": 0.5})";
    Game game;
    game.RunToMap();
    const Ref<Node> tips = World::Current().Find("UI/TipsRoot");

    // Nobody taps, so the wait runs out after its second and breaks the lesson off. All that the
    // steps have hidden must then be back.
    LessonGame::StartSteps(game, hiding + R"(, {"$type": "WaitingClick", "timeOut": 1})");
    game.RunUntil([] { return Pupil::Lesson() == 0; });
    game.Run(10);
    EXPECT_TRUE(HudManager::Instance->IsShowOver());
    EXPECT_TRUE(tips->IsActive() && World::Current().Find("m_buttonMission"));

    // The same steps, but now the last one can be completed. The lesson ends in the regular way,
    // and only what it has shown itself is visible.
    LessonGame::StartSteps(game, hiding + R"(, {"$type": "ShowObject", "path": "m_buttonMission"})");
    game.RunUntil([] { return Pupil::Lesson() == 0; });
    EXPECT_FALSE(HudManager::Instance->IsActive() || tips->IsActive());
    EXPECT_TRUE(HudManager::Instance->GetButton("m_buttonMission")->IsActive());
}

// The steps run in the order written here, and each tap below fits the step that should be waiting
// then. The window is used twice: first for its free button, then to be closed.
TEST(Lessons, TheGeneralStepsDriveAWindow)
{
    Game game;
    game.RunToMap();
    LessonGame::StartSteps(game, R"(
        {"$type": "Sys_FtueView", "ftueView": [{"viewName": "UIFtue"}]},
        {"$type": "Sys_FtueView", "ftueView": [{"viewName": "UIFtue", "mode": "Hide"}]},
        {"$type": "Sys_SetWindowUserActionState", "lockAction": true},
        {"$type": "FirstNoHeart"},
        {"$type": "Sys_WindowView", "WindowName": "UIGetMoreHeart"},
        {"$type": "Sys_WaitingClick", "click": "ClickObject", "objectPath": "PaidUserView/BoardBuy/FreeBtn"},
        {"$type": "Sys_DelayTime", "delay": 1},
        {"$type": "Sys_WindowView", "WindowName": "UIGetMoreHeart"},
        {"$type": "Sys_WaittingWindowAction", "WindowName": "UIGetMoreHeart", "buttonName": "ButtonClose"})");
    const int energy = HeartManager::Instance->HeartCount();
    game.Run(1.5);
    game.Click("UIGetMoreHeart/ButtonClose"); // beside the target, and locked
    game.Run(0.5);
    game.Click("UIGetMoreHeart/FreeBtn");
    // This also shows that the window was still open, so the tap on the close button did nothing.
    EXPECT_EQ(HeartManager::Instance->HeartCount(), energy + 100);
    game.Run(2.5);
    ASSERT_EQ(MissionPlayer::OpenWindow(), "UIGetMoreHeart");
    game.Click("UIGetMoreHeart/AdsBtn"); // any tap presses the close button instead
    game.Run(1);
    // The energy hasn't changed, and the window is closed: the tap went to the close button alone.
    EXPECT_EQ(HeartManager::Instance->HeartCount(), energy + 100);
    EXPECT_EQ(MissionPlayer::OpenWindow(), "");
    LessonGame::ExpectPlayerIsFree();
}

TEST(Lessons, ADoubleTapStepTakesOnlyTheCellsOfItsStart)
{
    constexpr int Spark = 2400;
    BoardGame game;
    game.Put({1, 1}, Spark);
    LessonGame::StartSteps(game, R"({"$type": "StartFtue"}, {"$type": "ShowMask", "mask": 1, "itemMergeIdList": [2400]},
                                    {"$type": "WaitingDoubleClickItem", "id": [2400]}, {"$type": "EndFtue"})");
    game.Run(1);
    // The second item comes after the step has started. It has the same id, so only its cell tells
    // it apart from the one that the step has chosen.
    game.Put({2, 2}, Spark);
    // The new cell comes first, and the lesson must still be running when the loop gets to the old
    // one, which ends it.
    for (const Position cell : {Position(2, 2), Position(1, 1)}) {
        EXPECT_NE(Pupil::Lesson(), 0);
        game.Tap(cell);
        game.Run(0.3);
        game.Tap(cell);
        game.Run(3);
    }
    EXPECT_TRUE(game.Board().GetMergeItem({2, 2}));
    EXPECT_FALSE(FtueManager::Instance->WasCutShortWithin(60));
    LessonGame::ExpectPlayerIsFree();
}

TEST(Lessons, WaitForTheButtonOfAFeatureThatIsClosed)
{
    // Declared before the game, because the HUD's button keeps a reference to it for as long as
    // the game lives.
    bool isOpen = false;
    LessonGame game;
    HudHub::Instance->buttons["FreeCardBtn"] = [&isOpen] { return HudButton{.visible = isOpen}; };
    game.Prepare(1);
    // Prepare has made the lesson's own trigger hold; this puts one in its place before a frame
    // has passed, so the lesson can't start on the old one.
    ReadJson(R"({"Triggers": [{"$type": "HudButtonTrigger", "hudButton": "FreeCardBtn"}]})",
             const_cast<LessonGame::Ftue&>(*LessonGame::Table().front()));
    game.Run(2);
    EXPECT_EQ(Pupil::Lesson(), 0);
    isOpen = true;
    // Changing the variable tells no one; the HUD has to be made to ask for the button's state
    // again.
    HudManager::Instance->RefreshButton("FreeCardBtn");
    game.Run(0.5);
    EXPECT_EQ(Pupil::Lesson(), 1);
}

TEST(Lessons, TheContentCheckRefusesWhatWouldBreakOrTrap)
{
    // The result must be this one fault and nothing else. That is why many of the steps carry a
    // time-out they don't need for their own case: without it a second message would come up.
    const std::pair<std::string, std::string> cases[] = {
        {R"({"$type": "HideObject", "path": "UIHud/Nothing"})", "there is no object UIHud/Nothing"},
        {R"({"$type": "Sys_WindowView", "WindowName": "UINothing", "timeOut": 1})", "there is no window UINothing"},
        {R"({"$type": "Sys_WindowAction", "WindowName": "UISetting", "buttonName": "X"})", "UISetting has no part X"},
        {R"({"$type": "ShowMask", "itemPosList": [{"x": 7, "y": 1}]})", "there is no cell 7, 1"},
        {R"({"$type": "ShowClickFinger", "pos": {"x": 2, "y": 1}})", "no trigger establishes the cell 2, 1"},
        {R"({"$type": "PopTutorial", "itemId": 199})", "there is no item 199"},
        {R"({"$type": "UpdateMask", "itemMergeIdList": [101]})", "no trigger establishes the item 101"},
        {R"({"$type": "Sys_SameFrameLogic", "logics": [{"$type": "ShowFtueDialog", "content": "X"}]})",
         "there is no text X"},
        {R"({"$type": "ShowFtueDialog", "content": "UITutorial_Scissors"})",
         "UITutorial_Scissors has more than 2 sentences of 12 words"},
        {R"({"$type": "EndFtue"}, {"$type": "StartFtue"})", "StartFtue has no EndFtue"},
        {R"({"$type": "WaitingClick", "objectPath": "m_buttonBook", "timeOut": 1})",
         "no HudButtonTrigger waits for m_buttonBook"},
        {R"({"$type": "WaitingClick"})", "WaitingClick needs a time-out of at most 60 s"},
        {R"({"$type": "HideHud", "timeOut": 61})", "HideHud needs a time-out of at most 60 s"},
        {R"({"$type": "WaitingSelectBagGrid", "timeOut": 1})", "WaitingSelectBagGrid can't be used"},
        {R"({"$type": "DragItemToBag", "timeOut": 1}, {"$type": "DelayFrame", "timeOut": 1})",
         "DelayFrame waits after goods have moved, which a kill would lose"},
    };
    // Each text becomes a group with one lesson of id 1, whose trigger establishes item 100 at
    // cell 1, 1. The cases that name cell 2, 1 or item 101 therefore miss it by one.
    const auto check = [](std::initializer_list<std::string> stepsOfGroups) {
        FtueSettingData table;
        for (const std::string& steps : stepsOfGroups) {
            ReadJson(R"({"Ftues": [{"id": 1, "Behaviours": [)" + steps + R"(], "Triggers": [
                        {"$type": "ItemUnlockTrigger", "itemID": 100, "position": {"x": 1, "y": 1}}]}]})",
                     table.ftueSettings.emplace_back());
        }
        return CheckLessons(table);
    };
    Game game;
    game.RunToMap();
    Log::SetSink([](LogLevel, std::string_view, std::string_view) {}); // windows whose bundles aren't loaded
    for (const auto& [steps, fault] : cases)
        EXPECT_EQ(check({steps}), std::vector{"Lesson 1: " + fault});
    const std::string sound = R"({"$type": "ShowClickFinger", "id": 100, "pos": {"x": 1, "y": 1}})";
    // Two groups give two lessons with the same id. As no other fault is reported, this also shows
    // that a correct step passes.
    EXPECT_EQ(check({sound, sound}), std::vector<std::string>{"Lesson 1: the id is negative or used twice"});
}

} // namespace
} // namespace fernhill::tests
