/*
 * Plays the town map through touches and direct calls: moving the camera, choosing and buying
 * variants, mission markers, loading and unloading, and drawing the ground. The Town fixture
 * brings its tests to chapter 2, step 1, and BuildingOrder adds an order that is ready to be
 * served. Touch sends one event of the first finger and lets time pass; LongPress centres a
 * building with LookAt and joins two such touches. After a Kill, tests look up buildings and
 * records again instead of keeping them. The TownRules tests need no running game, and the
 * TownPictures tests compare pixels.
 */
#include "engine/device/Desktop.h"
#include "engine/device/Files.h"
#include "engine/scene/Template.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/city/buildings/Building.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/buildings/BuildingState.h"
#include "game/city/buildings/debris/JungleObjectManager.h"
#include "game/city/buildings/motion/AnimRefs.h"
#include "game/city/buildings/touch/BuildingUpgrade.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/map/camera/GameExtensions.h"
#include "game/city/map/camera/MapDrag.h"
#include "game/city/map/ground/MapBottomRTT.h"
#include "game/city/missions/MissionMarkers.h"
#include "game/city/windows/UIChangeBuilding.h"
#include "game/city/windows/UINoStar.h"
#include "game/core/player/LocalUser.h"
#include "game/core/states/MapState.h"
#include "support/MissionPlayer.h"
#include "ui/windows/UIManager.h"

namespace fernhill::tests {

namespace {

// Group ids of buildings, except BakeryLeaves, which is looked up in JungleObjectManager.
constexpr int Bakery = 12, BreadCart = 15, Cafe = 83, TownHall = 92, Station = 101, BakeryLeaves = 102;

// The progress has to be set first, because GetNeedLoadMapIndex takes no argument and the map to
// load follows from chapter and step. Returns only when loading is over. It is a template because
// both Game and HeadlessGame are passed in.
template <class AnyGame>
void JumpTo(AnyGame& game, int chapter, int step)
{
    MissionManager::Instance->SetDataTest(chapter, step);
    MultiMapManager::Instance->LoadMap(MultiMapManager::GetNeedLoadMapIndex(), {}, true);
    game.RunUntil([] { return !MultiMapManager::Instance->IsLoadingMap(); });
}

Ref<Building> ObjectOf(int group)
{
    return BuildingObjectManager::Instance->GetBuildingObject(group);
}

Vec2 CameraPlace()
{
    return MapGlobal::MapCamera->GetNode().Position();
}

// Brings a building to the middle of the screen; returns that point.
Vec2 LookAt(int group)
{
    // With the building centred, its place on the screen is simply half the screen's size,
    // whatever the zoom.
    MapState::ChangeMapAndFindBuilding(group, {});
    return World::Current().ScreenSize() / 2;
}

// Steps a frame right after the event, so that a following event falls into a later frame. With
// the default of 0 seconds, a row of moves becomes one move a frame.
template <class AnyGame>
void Touch(AnyGame& game, Finger::Phase phase, Vec2 at, double seconds = 0)
{
    game.GetProgram().GetInput().PushFinger(0, phase, at);
    game.GetProgram().Step();
    game.Run(seconds);
}

// Holding for 1.2 seconds is enough to open the window, while after 0.5 seconds the ring is still
// filling. The 0.6 seconds after the release let the window appear before the caller looks for it.
template <class AnyGame>
void LongPress(AnyGame& game, int group)
{
    const Vec2 point = LookAt(group);
    Touch(game, Finger::Phase::Began, point, 1.2);
    Touch(game, Finger::Phase::Ended, point, 0.6);
}

bool IsChoosing()
{
    return Windows().CurrentPop() && Windows().CurrentPop()->Name() == "UIChangeBuilding";
}

class Town : public testing::Test {
protected:
    Town()
    {
        // The map must have been reached before JumpTo, which uses the managers' instances.
        game.RunToMap();
        JumpTo(game, 2, 1);
    }

    void Click(const std::string& part)
    {
        game.Click("UIChangeBuilding/" + part);
        game.Run(0.5);
    }

    // Cells may hold buttons of the same name, so the wanted one gets a name of its own for the
    // click. The old name is put back through the current window, so that window must still be
    // open half a second after the click.
    void ClickInCell(int variant, const std::string& button)
    {
        Windows().CurrentPop()->transform->FindDeep("Item" + ToText(variant))->FindDeep(button)->SetName("Wanted");
        Click("Wanted");
        Windows().CurrentPop()->transform->FindDeep("Wanted")->SetName(button);
    }

    Game game;
};

// A variant of the bread cart costs two baguettes. Its order has been sent to the board, and the player has got them.
class BuildingOrder : public Town {
protected:
    // The item id that the constructor lays on the board and that must be gone once the variant is
    // paid for.
    static constexpr int Baguette = 104;

    BuildingOrder()
    {
        LongPress(game, BreadCart);
        Click("ConfirmBtn");
        // Which variant is priced in items is read from the record: the first if it says
        // BuyByItem, otherwise the second.
        variant = Record().StateOf(1) == MapBuildingState::BuyByItem ? 1 : 2;
        Select();
        ClickInCell(variant, "ButtonSendTask");
        // A kill rather than a restart, so the order must have been saved when it was sent.
        game.Kill();
        game.RunToMap();
        // The empty cell is asked for anew each time, so the second baguette doesn't replace the
        // first.
        for (int i = 0; i < 2; ++i)
            Board().SetMergeItem(Board().GetEmptyAreaPos(), Baguette);
        Board().OnItemCountChange();
        game.Restart();
        game.RunToMap();
    }

    // This and Record look their data up at each call, because the tests kill and start the game
    // in between.
    static MergeLogic& Board() { return *MergeLogic::Instance; }
    static MapBuildingSaveData Record() { return BuildingManager::Instance->LooksOf(BreadCart); }

    // Gives the first order that was sent from a building's window, or null if there is none.
    static TaskItemPtr Order()
    {
        const std::vector<TaskItemPtr>& orders = MergeTaskManager::Instance->GetCurrentTasks();
        const auto order =
            std::ranges::find(orders, MergeTask::TaskType::UnLockBuildingNeed, &MergeTask::TaskItem::type);
        return order == orders.end() ? nullptr : *order;
    }

    void Select()
    {
        LongPress(game, BreadCart);
        Click("Item" + ToText(variant));
    }

    // Both ways to pay must end alike: the order is gone at once and stays gone after a kill, the
    // variant is unlocked and no baguette is left. The board is opened and given three seconds, so
    // that an order or item coming back late would be noticed.
    void ExpectPaidOnceAlsoAfterAKill()
    {
        EXPECT_FALSE(Order());
        game.Kill();
        game.RunToMap();
        game.OpenBoard();
        game.Run(3);
        EXPECT_EQ(Record().StateOf(variant), MapBuildingState::Unlock);
        EXPECT_FALSE(Order());
        EXPECT_FALSE(Board().HasMergeItem(Baguette));
    }

    int variant = 0;
};

} // namespace

TEST_F(Town, ASwipeGlidesOnAndStopsAtTheBoundsWithoutPressingAnything)
{
    Vec2 finger = LookAt(Bakery);
    const Vec2 start = CameraPlace();
    // Long enough for the ring to show, too short for the window to open.
    Touch(game, Finger::Phase::Began, finger, 0.5);
    EXPECT_TRUE(MapGlobal::BuildingUpgrade->GetNode().IsActive()) << "the ring fills";
    for (int i = 0; i < 10; ++i)
        Touch(game, Finger::Phase::Moved, finger += {0, 40});
    EXPECT_FALSE(MapGlobal::BuildingUpgrade->GetNode().IsActive());
    // The ten moves add up to 400 pixels, but the map follows only 320 of them: the first 80, two
    // moves' worth, are not passed on. The finger goes up, so the camera goes down.
    EXPECT_NEAR(CameraPlace().y, start.y - 320 * MapGlobal::MapDrag->zoom, 1) << "the map follows the finger";

    Touch(game, Finger::Phase::Ended, finger, 1.2);
    // More than the finger's whole 400 pixels, which only the glide after the release can bring
    // about.
    EXPECT_LT(CameraPlace().y, start.y - 400 * MapGlobal::MapDrag->zoom);
    EXPECT_FALSE(MapGlobal::MapDrag->IsGliding());
    EXPECT_FALSE(IsChoosing());

    // SetCameraCenter takes the camera's place with its signs turned, so this asks for a point far
    // to the lower left. The view's lower edge, the camera's height less its size, must stop at
    // the bound of -2850.
    MapGlobal::MapDrag->SetCameraCenter({9000, 9000});
    EXPECT_EQ(CameraPlace().y - MapGlobal::MapDrag->GetMapCameraSize(), -2850);
}

TEST_F(Town, EveryHouseCanBeDraggedOutFromBelowTheButtons)
{
    JumpTo(game, 20, 1);
    // The horizontal screen places of the building marks on the current map. They are measured
    // anew at each call, since they change with the camera.
    const auto placesOnScreen = [] {
        std::vector<float> places;
        for (const auto& [id, group] : BuildingManager::Instance->BuildingGroups) {
            if (group.m_mapID == MultiMapManager::Instance->GetCurrentMapIndex())
                places.push_back(
                    MapGlobal::MapCamera
                        ->WorldToScreen(BuildingObjectManager::Instance->GetBuildingMark(id)->GetNode().WorldPosition())
                        .x);
        }
        return places;
    };
    // A tall and a wide window, because the buttons take up different widths in them.
    for (const Vec2 size : {Vec2{1080, 2400}, Vec2{1366, 768}}) {
        game.GetProgram().GetWindow().Resize(int(size.x), int(size.y));
        game.Run(0.5);
        // From the settings button's left edge to the right edge of the screen.
        const float column = size.x - Canvas::OnScreen(*HudManager::Instance->GetButton("m_buttonSetting")).x;
        const float buttons = size.x > size.y ? 2 * column : column; // a landscape screen has two at each side
        // Goes to one end of the zoom range. The loop then checks both sides and moves on by 0.2
        // until ChangeZoom returns true.
        MapGlobal::MapDrag->ChangeZoom(-9);
        do {
            // With the signs turned this is the far west, where the houses move to the right: even
            // the leftmost must clear the buttons. The far east below checks the rightmost in the
            // same way.
            MapGlobal::MapDrag->SetCameraCenter({9000, 0});
            EXPECT_GT(std::ranges::min(placesOnScreen()), buttons) << size.x;
            MapGlobal::MapDrag->SetCameraCenter({-9000, 0});
            EXPECT_LT(std::ranges::max(placesOnScreen()), size.x - buttons) << size.x;
        } while (!MapGlobal::MapDrag->ChangeZoom(0.2f));
    }
}

TEST_F(Town, NewGroundIsMeadowUntilItsChapterBegins)
{
    constexpr int LanternRow = 111;
    // The same bound in two chapters: in chapter 10 the view ends near -1500, and in chapter 11,
    // when the new ground is open, near -2880.
    for (const auto& [chapter, isOpen, westEdge] : {std::tuple(10, false, -1500.f), {11, true, -2880.f}}) {
        MissionManager::Instance->SetDataTest(chapter,
                                              1); // as after a chapter's last mission: the map isn't loaded anew
        game.Run(0.1);
        MapGlobal::MapDrag->SetCameraCenter({9000, 0});
        // The left edge of the view. The camera's size is half the view's height, and 0.45 of it
        // is half the width on a screen of 1080 by 2400.
        const float seen = CameraPlace().x - 0.45f * MapGlobal::MapDrag->GetMapCameraSize();
        EXPECT_NEAR(seen, westEdge, 150) << chapter << ", and the buttons' width";

        MapGlobal::MapDrag->SetStoryMode(true); // beyond the bounds, too
        const Vec2 middle = LookAt(LanternRow);
        game.Run(0.1);
        EXPECT_EQ(bool(MapGlobal::MapDrag->PressableAt(middle)), isOpen) << chapter;
        // Switched off again, or the next round would measure its edge without bounds.
        MapGlobal::MapDrag->SetStoryMode(false);
    }
}

TEST_F(Town, TheGroundStaysUnderTheFingerAtEveryZoom)
{
    // Changes this large reach both ends of the zoom range.
    for (const float change : {-9.f, 9.f}) {
        MapGlobal::MapDrag->ChangeZoom(change);
        Vec2 finger = LookAt(Bakery);
        // The point of the ground under the finger when it lands. After five moves, 100 pixels
        // left and 200 up, the same point must be under it to within one unit.
        const Vec2 ground = MapGlobal::MapCamera->ScreenToWorld(finger);
        Touch(game, Finger::Phase::Began, finger);
        for (int i = 0; i < 5; ++i)
            Touch(game, Finger::Phase::Moved, finger += {-20, 40});
        EXPECT_LT((Vec2(MapGlobal::MapCamera->ScreenToWorld(finger)) - ground).Length(), 1) << change;
        Touch(game, Finger::Phase::Cancelled, finger);
    }
}

TEST_F(Town, AFingerThatReturnsToAPinchNeitherDragsNorHolds)
{
    const Vec2 point = LookAt(Bakery), other = point + Vec2{200, 0};
    Touch(game, Finger::Phase::Began, point);
    // Touch only handles finger 0, so the second finger is pushed by hand.
    game.GetProgram().GetInput().PushFinger(1, Finger::Phase::Began, other);
    game.Run(0.1);
    Touch(game, Finger::Phase::Ended, point, 0.1);

    // Noted after the first finger has left, so that what the pinch itself moved doesn't count.
    const Vec2 place = CameraPlace();
    // The first finger comes back while the second is still down. This would be a long press if it
    // were alone, yet neither the window may open nor the camera move.
    Touch(game, Finger::Phase::Began, point, 1.2);
    EXPECT_FALSE(IsChoosing());
    Touch(game, Finger::Phase::Ended, point, 0.6);
    EXPECT_EQ(CameraPlace(), place);
    game.GetProgram().GetInput().PushFinger(1, Finger::Phase::Ended, other);
    game.Run(0.1);
    LongPress(game, Bakery);
    EXPECT_TRUE(IsChoosing()) << "one finger works as before";
}

TEST_F(Town, ASlantedBoundPushesTheViewsCornerBackOntoItsLine)
{
    Node& line = World::Current().AddRoot("Line");
    Node& end = World::Current().AddRoot("End");
    // The bound runs from (0, 0) to (100, 100), so on it x equals y.
    end.SetPosition({100, 100});
    MapLinePrograming& bound = line.GetOrAdd<MapLinePrograming>();
    bound.point = end;
    const Vec2 half{10, 20};
    // The view's top left corner is at (-10, -30), already below the line, so the place is kept.
    EXPECT_EQ(bound.Confine({0, -50}, half), (Vec2{0, -50}));
    // Here the corner is at (-10, 20), 30 too high. The shortest way back is 15 right and 15 down,
    // which puts it at (5, 5).
    EXPECT_EQ(bound.Confine({0, 0}, half), (Vec2{15, -15})) << "the top left corner stays below";
    bound.checkPoint = 3;
    // The bottom right corner at (10, -20) is 30 too low. Going 15 left and 15 up puts it at (-5,
    // -5).
    EXPECT_EQ(bound.Confine({0, 0}, half), (Vec2{-15, 15})) << "the bottom right corner stays above";
}

TEST_F(Town, CameraMovesCompleteAtTheirTargetAndAtOnceWithoutADuration)
{
    MapDrag& drag = *MapGlobal::MapDrag;
    const float size = drag.GetMapCameraSize();
    for (const float seconds : {0.f, 0.5f}) {
        // The target depends on the round, (100, 50) and then (200, 50), with the size 20 and then
        // 70 below the start. The second round therefore has something left to move.
        const Vec2 place{100 + 200 * seconds, 50};
        const float zoom = size - 20 - 100 * seconds;
        int completed = 0;
        GameExtensions::MoveTo(drag, place, seconds, [&completed] { ++completed; });
        GameExtensions::ZoomTo(drag, zoom, seconds, [&completed] { ++completed; });
        // Without a duration both callbacks have run before the calls return; with one, neither
        // has.
        EXPECT_EQ(completed, seconds > 0 ? 0 : 2);
        game.Run(0.6);
        // Still exactly 2 after more than the half second, so no callback runs twice.
        EXPECT_EQ(completed, 2);
        EXPECT_EQ(CameraPlace(), place);
        EXPECT_NEAR(drag.GetMapCameraSize(), zoom, 0.01);
    }
}

TEST_F(Town, ACameraThatComesCloserOnItsWayReachesTheOutermostHouses)
{
    constexpr Vec2 Outermost{-1100, 400};
    MapDrag& drag = *MapGlobal::MapDrag;
    // Starts at an end of the zoom range, so that the size changes while the camera travels. If
    // the target were held to the bounds of the view at the start, the camera could stop short of
    // it.
    drag.ChangeZoom(9);
    drag.ZoomTo(400, 0.5f, {});
    drag.MoveTo(Outermost, 0.5f);
    game.Run(0.6);
    EXPECT_EQ(CameraPlace(), Outermost);
}

TEST_F(Town, APushedWindowDisablesTheMap)
{
    // Enabled first, so that the false below can only come from the push.
    MapGlobal::EnableMap();
    UIManager::Instance->Push(Windows().Get<UIChangeBuilding>());
    EXPECT_FALSE(MapGlobal::MapEnable);
}

TEST_F(Town, AVariantChosenOrBoughtByTouchStandsAfterAKill)
{
    LongPress(game, TownHall);
    EXPECT_FALSE(IsChoosing()) << "a ruin has no variants";

    LongPress(game, Bakery);
    ASSERT_TRUE(IsChoosing());
    // Tapping a cell shows the variant, and closing without confirming must bring the old one
    // back.
    Click("Item1");
    Click("CloseBtn");
    EXPECT_EQ(ObjectOf(Bakery)->variant, 0) << "only a preview";

    LongPress(game, Bakery);
    Click("Item2");
    Click("ConfirmBtn");
    // Nothing but the confirmation has had a chance to save the choice.
    game.Kill();
    game.RunToMap();
    EXPECT_EQ(ObjectOf(Bakery)->variant, 2);

    const MapBuildingSaveData record = BuildingManager::Instance->LooksOf(Bakery);
    // Variant 0 if it is priced in diamonds, otherwise variant 1.
    const int priced = record.StateOf(0) == MapBuildingState::BuyByDiamond ? 0 : 1;
    // The expected balance is worked out before the purchase and compared after the kill, so the
    // price must be taken once and be saved together with the variant.
    const int diamonds = LocalUser::Current()->Diamond() - record.GetNeedItemNum(priced);
    LongPress(game, Bakery);
    Click("Item" + ToText(priced));
    ClickInCell(priced, "ButtonUnlock");
    game.Kill();
    game.RunToMap();
    EXPECT_EQ(ObjectOf(Bakery)->variant, priced);
    EXPECT_EQ(LocalUser::Current()->Diamond(), diamonds);
}

TEST_F(BuildingOrder, ServingItBuysTheVariant)
{
    game.OpenBoard();
    ASSERT_TRUE(Order());
    EXPECT_TRUE(Board().FinishTask(Order()));
    game.Run(3);
    ExpectPaidOnceAlsoAfterAKill();
}

// The board isn't opened before the purchase, yet its order must go and its baguettes must be used
// up.
TEST_F(BuildingOrder, BuyingTheVariantInItsWindowWithdrawsIt)
{
    ASSERT_TRUE(Order());
    Select();
    ClickInCell(variant, "ButtonUnlock");
    ExpectPaidOnceAlsoAfterAKill();
}

TEST_F(Town, PinsShowWhatCanBeMendedNowExceptWhileLooksAreChosen)
{
    // The picture names of the markers now on the map, one for each marker.
    const auto pins = [] {
        std::vector<std::string> shown;
        for (const Ref<MissionMarker>& marker : MapGlobal::m_MapUICanvas->GetAllInChildren<MissionMarker>())
            shown.push_back(marker->GetNode().GetInChildren<Image>()->GetSprite()->name);
        return shown;
    };
    const std::vector<const MissionManager::Mission*>& missions = MissionManager::Instance->CurrentMissions();
    game.Run(0.5);
    // One waiting marker for each mission; after Afford has provided for all of them, each must
    // show the plain one.
    EXPECT_EQ(pins(), std::vector<std::string>(missions.size(), "Marker_Waiting"));
    std::ranges::for_each(missions, [](const auto* mission) { MissionPlayer::Afford(*mission); });
    game.Run(0.5);
    EXPECT_EQ(pins(), std::vector<std::string>(missions.size(), "Marker"));
    LongPress(game, Bakery);
    EXPECT_TRUE(IsChoosing());
    EXPECT_TRUE(pins().empty());
}

TEST_F(Town, AHammerOpensItsMissionAndLetsDragsAndTheWheelThroughToTheMap)
{
    // The last mission and the last marker are taken as a pair. The name compared at the end of
    // the test would reveal a mismatch.
    const MissionManager::Mission& mission = *MissionManager::Instance->CurrentMissions().back();
    MapGlobal::MapDrag->SetCameraCenter(-*MissionMarker::PlaceOf(mission));
    game.Run(0.5);
    const Ref<Button> hammer =
        MapGlobal::m_MapUICanvas->GetAllInChildren<MissionMarker>().back()->GetNode().GetInChildren<Button>();
    const Vec2 point = Canvas::OnScreen(hammer->GetNode()).Center();

    const Color before = hammer->Target()->GetColor();
    Desktop::mouse = point;
    game.Run(0.1);
    EXPECT_LT(hammer->Target()->GetColor().r, before.r) << "it answers the mouse";
    // The mouse is taken away again before the touches begin.
    Desktop::mouse.reset();

    const Vec2 start = CameraPlace();
    const float size = MapGlobal::MapDrag->GetMapCameraSize();
    Touch(game, Finger::Phase::Began, point);
    // Five moves of 30 pixels, 150 in all, starting on the hammer itself.
    for (int i = 1; i <= 5; ++i)
        Touch(game, Finger::Phase::Moved, point - Vec2{0, 30.f * i});
    Touch(game, Finger::Phase::Ended, point - Vec2{0, 150}, 1.5);
    EXPECT_GT((CameraPlace() - start).Length(), 100);
    // The hammer has moved along with the map, so its place is worked out again for the wheel.
    game.GetProgram().GetInput().PushWheel({0, 1}, Canvas::OnScreen(hammer->GetNode()).Center());
    game.Run(0.5);
    EXPECT_LT(MapGlobal::MapDrag->GetMapCameraSize(), size);
    // Neither the drag nor the wheel may count as a tap on the hammer.
    EXPECT_FALSE(Windows().CurrentPop());

    // The first tap comes before the mission can be paid for and the second after; both must open
    // its window.
    for (const bool canPay : {false, true}) {
        if (canPay)
            MissionPlayer::Afford(mission);
        game->TapAt(hammer->GetNode());
        game.Run(0.6);
        ASSERT_EQ(MissionPlayer::OpenWindow(), "UIMissionDetail") << canPay;
        EXPECT_EQ(FindComponent<Label>(Windows().CurrentPop()->transform, "TextMissionName")->Text(),
                  MissionManager::GetMissionName(mission));
        game.CloseOthers();
    }
}

TEST_F(Town, ARuinWithAnAnimatorGoesWhenItsClipEnds)
{
    const Ref<Node> ruin = NodeTemplate::Build(Value::Parse(R"({"name": "Ruin", "children": [{"name": "Piece",
        "components": [{"type": "BuildingPartAnimRef", "isBuildingLocked": true}]}]})"),
                                               World::Current());
    game.Run(1);
    // Still there after a second, so its disappearance below is due to the trigger. The Ref turns
    // false once the node is destroyed.
    ASSERT_TRUE(ruin);
    BuildingPartAnimRef::Trigger(*ruin->FindPath("Piece"), BuildingPartAnimRef::Disapear);
    game.Run(3);
    EXPECT_FALSE(ruin);
}

TEST_F(Town, ABuildingTakesTheStateThatWasSetBeforeItAppeared)
{
    // Set before the house is built. State 1 is the second name in its list, so Open must show and
    // Shut must not.
    BuildingStateManager::Instance->ActiveState(Bakery, 1);
    Node& house =
        NodeTemplate::Build(Value::Parse(R"({"name": "House", "children": [{"name": "Shut"}, {"name": "Open"}],
        "components": [{"type": "Building"}, {"type": "BuildingState", "states": ["Shut", "Open"]}]})"),
                            World::Current());
    // The house gets its group and its place under the Bakery's mark by hand, as the template
    // knows neither.
    house.Get<Building>()->buildingGroup = Bakery;
    house.SetParent(BuildingObjectManager::Instance->GetBuildingMark(Bakery)->GetNode());
    LookAt(Bakery);
    game.Run(0.1);
    EXPECT_FALSE(house.FindPath("Shut")->IsActive());
    BuildingStateManager::Instance->ActiveState(Bakery, 0);
    // No frame has run since the change, so a house that is already there must follow at once.
    EXPECT_TRUE(house.FindPath("Shut")->IsActive());
    EXPECT_FALSE(house.FindPath("Open")->IsActive());
}

TEST_F(Town, WhatIsOutOfSightIsOffAndUnloadedOnlyWhileNoFingerIsDown)
{
    LookAt(Bakery);
    // The finger rests 400 pixels beside the Station, so that holding it there doesn't press the
    // building in the middle.
    const Vec2 point = LookAt(Station) + Vec2{-400, 0};
    EXPECT_FALSE(ObjectOf(Bakery)->GetNode().IsActiveInTree());
    // Thirteen seconds out of sight don't unload the Bakery while the finger is down. After the
    // release, 15 seconds are enough, and the Station in view stays loaded.
    Touch(game, Finger::Phase::Began, point, 13);
    EXPECT_TRUE(ObjectOf(Bakery)->IsLoaded());
    Touch(game, Finger::Phase::Ended, point, 15);
    EXPECT_FALSE(ObjectOf(Bakery)->IsLoaded());
    EXPECT_TRUE(ObjectOf(Station)->IsLoaded());
}

TEST_F(Town, AWindowThatOpensUnderAHeldFingerStays)
{
    const Vec2 point = LookAt(Bakery);
    Touch(game, Finger::Phase::Began, point, 0.5);
    Windows().Pop<UINoStar>();
    // The finger has now been down well beyond the 1.2 seconds of a long press, but the building's
    // window must not replace this one.
    Touch(game, Finger::Phase::Moved, point, 2);
    EXPECT_EQ(Windows().CurrentPop()->Name(), "UINoStar");
}

TEST_F(Town, AReloadMakesTheMapMatchAnEarlierProgress)
{
    // Only the progress is set here, without JumpTo, so what changes on the map comes from the two
    // reloads.
    MissionManager::Instance->SetDataTest(1, 2);
    BuildingObjectManager::Instance->Reload(0);
    JungleObjectManager::Instance->Reload();
    EXPECT_TRUE(ObjectOf(Bakery).As<BuildingLocked>());
    EXPECT_TRUE(JungleObjectManager::Instance->GetById(BakeryLeaves)->loader->IsJungleObjectLoaded());
}

TEST_F(Town, SelectionsAreOneCharacterAGroupAndDamagedPurchasesAreKept)
{
    DB::SetString("BuildingGroupSelect", "2|0|-1|9");
    DB::SetString("DB_MapBuildingInfos", "{broken");
    game.Restart();
    game.RunToMap();
    // A selection is stored as the character that lies one more than its number after '0': 2
    // becomes '3', 0 becomes '1', -1 becomes '0' and 9 becomes ':'. The fifth group isn't in the
    // old list and gets '1', which is selection 0.
    EXPECT_EQ(DB::GetString("BuildingSel0").substr(0, 5), "310:1");
    EXPECT_EQ(BuildingManager::Instance->SelectionOf(3), 9);
    EXPECT_FALSE(DB::HasKey("BuildingGroupSelect"));
    // Text that can't be parsed is kept under another key as it was, not dropped.
    EXPECT_EQ(DB::GetString("DB_MapBuildingInfos_Damaged"), "{broken");
}

TEST(TownRules, TheMapFollowsChapterAndStep)
{
    // Chapter, step and expected map. The pairs around a change show that it comes with the
    // chapter's second step: 15-1 is still on map 0, and 15-2 is on map 1.
    const int cases[][3] = {{40, 1, 3}, {42, 9, 3}, {1, 1, 3},  {1, 2, 0},  {14, 9, 0},
                            {15, 1, 0}, {15, 2, 1}, {21, 1, 1}, {21, 2, 2}, {0, 1, 0}};
    for (const auto& [chapter, step, map] : cases)
        EXPECT_EQ(MultiMapManager::GetMapIDByChapterID(chapter, step), map) << chapter << "-" << step;
}

TEST(TownRules, AGlideGoesAsFarAtEveryFrameRate)
{
    const auto way = [](float frame) {
        Glide glide;
        glide.Start({1000, 0});
        EXPECT_NEAR(glide.Duration(), 0.731, 0.001);
        float sum = 0;
        while (glide.IsRunning())
            sum += glide.Advance(frame).x;
        return sum;
    };
    // The same glide in steps of 1/24 and of 1/144 of a second; the distances added up may differ
    // by 0.01 at most.
    EXPECT_NEAR(way(1.f / 24), way(1.f / 144), 0.01);
}

// Layer over layer, the software driver's two ways to draw a picture differ by a few steps of a colour.
TEST(TownPictures, TheGroundHasNoSeamsWhereTheCameraHasGone)
{
    HeadlessGame game({.size = {500, 1000}, .drawing = true});
    game.RunToMap();
    MapGlobal::MapDrag->SetStoryMode(true); // beyond the bounds, too
    // Adds just what is missing to bring the zoom to 1.
    MapGlobal::MapDrag->ChangeZoom(1 - MapGlobal::MapDrag->zoom);
    game.Run(0.1);
    MapBottomRTT& ground = *MapGlobal::MapBottom;
    const Sprite sprite = ground.GetNode().Parent()->FindPath("MapBottom")->Get<SpriteRenderer>()->GetSprite();
    // Lets the game run briefly and waits for the background work, so that no picture is read
    // while something is still loading.
    const auto picture = [&] {
        game.Run(0.05);
        while (WorkerPool::Current().IsBusy())
            std::this_thread::yield();
        return dynamic_cast<const RenderTexture&>(*sprite->texture).Read();
    };
    const Vec2 start = CameraPlace();
    // World units in a pixel: the picture is 1000 pixels high, so half the view's height spans 500
    // of them.
    const float pixel = MapGlobal::MapCamera->HalfHeight() / 500;
    // The first round unpacks what lies there: until then, larger pictures stand in for those of the fitting size.
    for (const bool isUnpacked : {false, true}) {
        MapGlobal::MapDrag->SetCameraCenter(-start);
        ground.RenderOneFrame();
        picture();
        for (const Vec2 way : {Vec2{0, 230}, {130, 0}, {0, -420}, {-250, 0}}) {
            MapGlobal::MapDrag->SetCameraCenter(-(CameraPlace() + way * pixel));
            // The ground as it is after following the camera, then the same view drawn as a whole.
            // A seam would show as a difference between the two.
            const std::string followed = picture();
            ground.RenderOneFrame();
            const std::string whole = picture();
            int worst = 0;
            // The first round compares nothing, so its worst stays 0. The casts matter because
            // char may be signed, and a value of 200 would then read as -56.
            for (size_t i = 0; isUnpacked && i < whole.size(); ++i)
                worst = std::max(worst, std::abs(uint8_t(whole[i]) - uint8_t(followed[i])));
            EXPECT_LE(worst, 8) << way.x << ", " << way.y;
        }
    }
}

// Leaves its pictures in build/pictures.
TEST(TownPictures, TheRuinsGetTheirColoursBack)
{
    HeadlessGame game({.size = {540, 1200}, .drawing = true});
    const std::filesystem::path folder = Files::ContentFolder() / "../pictures";
    std::filesystem::create_directories(folder);
    // Saves the picture and counts its clearly red pixels, whose red exceeds their green by more
    // than 70. A pixel takes four bytes, red first.
    const auto redPixels = [&](const std::string& name) {
        game.Run(0.2);
        const std::shared_ptr<RenderTexture> picture = game.GetProgram().GetRenderer().Capture();
        picture->WritePng(folder / ("town_" + name + ".png"));
        const std::string pixels = picture->Read();
        int count = 0;
        for (size_t i = 0; i < pixels.size(); i += 4)
            count += uint8_t(pixels[i]) > uint8_t(pixels[i + 1]) + 70;
        return count;
    };
    const auto visit = [&](int chapter, int step, int group, const std::string& name) {
        JumpTo(game, chapter, step);
        LookAt(group);
        return redPixels(name);
    };

    game.RunToMap();
    game.Run(0.4);
    redPixels("mill_lane");
    visit(1, 1, 412, "mill");
    const int before = visit(1, 2, Bakery, "before");
    visit(1, 4, Bakery, "during");
    // The restored Bakery must bring at least 5001 more red pixels than the ruin had.
    EXPECT_GT(visit(2, 1, Bakery, "after"), before + 5000);
    LongPress(game, Bakery);
    redPixels("variants");
    game.Click("UIChangeBuilding/Item1");
    game.Run(0.4);
    game.Click("UIChangeBuilding/ConfirmBtn");
    game.Run(0.8);
    redPixels("grown");
    LongPress(game, Bakery);
    game.Click("UIChangeBuilding/Item2");
    game.Run(0.2);
    redPixels("priced");
    game.Click("UIChangeBuilding/CloseBtn");
    game.Run(0.6);

    LongPress(game, BreadCart);
    game.Click("UIChangeBuilding/ConfirmBtn");
    game.Run(0.6);
    LongPress(game, BreadCart);
    // The variant priced in items may be the first or the second, as in BuildingOrder.
    const bool isSecond = BuildingManager::Instance->LooksOf(BreadCart).StateOf(1) == MapBuildingState::BuyByItem;
    game.Click(isSecond ? "UIChangeBuilding/Item1" : "UIChangeBuilding/Item2");
    game.Run(0.3);
    redPixels("priced_in_items");
    game.Click("UIChangeBuilding/CloseBtn");
    game.Run(0.6);

    // An open window would cover the town in the pictures that follow.
    ASSERT_FALSE(IsChoosing());
    const int sharp = visit(11, 1, Cafe, "built");
    MapGlobal::Blur(true);
    game.Run(0.2);
    // Blurring mixes red with its surroundings, so at least 5 percent of the clearly red pixels
    // must be lost.
    EXPECT_LT(redPixels("blurred"), sharp * 0.95);
    MapGlobal::Blur(false);
    game.Run(0.2);
    MapGlobal::MapDrag->ChangeZoom(1);
    LookAt(32);
    redPixels("built_north");
    LookAt(73);
    redPixels("built_south");
}

} // namespace fernhill::tests
