/*
 * Plays the row of orders above the board in a running game: orders go into the task manager, the
 * panel makes cards for them, items on the board complete them, and taps hand them in. Time passes
 * only through the game's Run calls, so the waits between steps decide which stage of an animation
 * is checked. Positions are compared on screen, in several window sizes where the layout matters.
 * Desktop::mouse is shared by the tests: a mouse resting on the row holds the cards in place, so a
 * test that sets it has to reset it.
 */
#include "bundles/GameBundleManager.h"
#include "engine/base/values/Lists.h"
#include "engine/device/Desktop.h"
#include "framework/time/FlowManager.h"
#include "game/board/orders/AutoTaskManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board_ui/orders/OrdersPanelEntry.h"
#include "game/board_ui/windows/UIChangeSkin.h"
#include "game/core/attention/EventStateManager.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/core/states/MapState.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/shop/pass/BattlePassManager.h"
#include "game/tile_match/pets/PetManager.h"
#include "support/Orders.h"
#include "support/Vacate.h"

namespace fernhill::tests {

namespace {

using RewardType = MergeReward::RewardType;
constexpr int Baguette = 104, Croissant = 105, Tulip = 404, Rose = 406, Hammer = 503, Saw = 504;

// Panel and Board are looked up at each call, so a test may close or restart the board and go on
// with the new ones. Both need OpenBoard first, as the pointers are dereferenced unchecked.
class OrdersPanel : public testing::Test {
protected:
    static UIMergeTop& Panel() { return *UIMergeTop::Existing(); }
    static MergeLogic& Board() { return *MergeLogic::Instance; }

    // Each wanted item becomes an entry of its own with a count of 1, so {Saw, Hammer, Hammer}
    // makes three entries and a single hammer fills a third of the order. A pending order is known
    // to the task manager but not yet to the panel: its card appears when the panel next
    // refreshes.
    TaskItemPtr AddOrder(std::vector<int> wants, std::vector<MergeReward> rewards = {{RewardType::Star, 4}},
                         int level = 0, bool isPending = false)
    {
        const auto order = std::make_shared<MergeTask::TaskItem>(
            MergeTask::TaskItem{.id = ++m_lastId, .level = level, .rewards = std::move(rewards)});
        for (const int mergeId : wants)
            order->collects.push_back({mergeId, 1});
        MergeTaskManager::Instance->AddCurrentTask(order);
        if (!isPending)
            Panel().RefreshNewTaskItem();
        return order;
    }

    void Give(std::initializer_list<int> items)
    {
        // The empty place is asked for anew after each item is set, so two items never land on one
        // cell. The board must have room for them all.
        for (const int mergeId : items)
            Board().SetMergeItem(Board().GetEmptyAreaPos(), mergeId);
        game.Run(1);
    }

    // Passes when no hand-in is left half done: no flow is running, no finish event is waiting,
    // and cards and orders match one to one. Their sequence is not compared, because the row is
    // sorted by completeness and the manager's list need not be.
    void ExpectAtRest()
    {
        EXPECT_FALSE(GameApp::Instance->GlobalFlowManager().IsRunning());
        EXPECT_FALSE(EventStateManager::Instance->HasEvent(EventStateManager::EventType::FinishMergeTask));
        std::vector<TaskItemPtr> shown;
        std::ranges::transform(Panel().TaskItems(), std::back_inserter(shown), &UIMergeTop::UITaskItem::TaskItem);
        EXPECT_TRUE(std::ranges::is_permutation(shown, MergeTaskManager::Instance->GetCurrentTasks()));
    }

    Game game{Game::WithPictures};

private:
    // Raised before use, so the first order gets 7001. The hub test relies on this when it tells
    // these orders from the game's own by an id above 7000.
    int m_lastId = 7000;
};

} // namespace

TEST_F(OrdersPanel, ACompleteOrderMovesToTheFrontAndIsServedByATouch)
{
    game.OpenBoard();
    // The three are added in the reverse of the sequence expected later, so a row that simply kept
    // the order of arrival would fail. Level 30 is what locks this one and sends it to the end.
    const TaskItemPtr locked = AddOrder({Rose}, {{RewardType::Star, 9}}, 30);
    const TaskItemPtr partly = AddOrder({Saw, Hammer, Hammer}, {{RewardType::Star, 12}, {RewardType::Heart, 10}});
    const TaskItemPtr complete =
        AddOrder({Croissant, Tulip}, {{RewardType::Star, 4}, {RewardType::MergeItem, 1, Rose}});
    Give({Croissant, Tulip, Hammer});
    game.Run(1);
    game.Picture("Orders");
    EXPECT_TRUE(World::Current().Find("Effect_BlockText")) << "the croissant is new";

    const auto& cells = Panel().TaskItems();
    EXPECT_EQ(cells.front()->TaskItem(), complete);
    EXPECT_EQ(cells[1]->TaskItem(), partly);
    EXPECT_FLOAT_EQ(cells[1]->FinishedPercent(), 1.f / 3) << "one hammer covers one entry";
    EXPECT_EQ(cells.back()->TaskItem(), locked);
    Give({Hammer});
    EXPECT_FLOAT_EQ(cells[1]->FinishedPercent(), 2.f / 3) << "and the second the other";

    const int stars = LocalUser::Current()->Star();
    TapServe(game, complete);
    EXPECT_EQ(LocalUser::Current()->Star(), stars + 4);
    EXPECT_FALSE(Board().HasMergeItem(Croissant));
    game.Run(0.3);
    EXPECT_FALSE(World::Current().Find("Effect_BlockText")) << "its tag goes with it";
    game.Picture("Orders_ItemsFly");
    // One sprite for the croissant and one for the tulip. The layer is checked as well, since a
    // sprite on a layer this camera does not draw would be counted here yet stay invisible to the
    // player.
    const auto flying = World::Current().Find("Agile")->GetAllInChildren<SpriteRenderer>();
    EXPECT_EQ(flying.size(), 2u);
    for (const Ref<SpriteRenderer>& item : flying)
        EXPECT_TRUE(AgileManager::agileCamera->Sees(item->GetNode().Layer()));
    // The pictures are taken 0.3, 0.95 and 1.45 seconds after the tap, each in another stage of
    // the hand-in. The last wait brings it to about 4 seconds, the time other tests also allow for
    // a whole one.
    game.Run(0.65);
    game.Picture("Orders_RewardsRise");
    game.Run(0.5);
    game.Picture("Orders_StarsLeave");
    game.Run(2.5);
    ExpectAtRest();
    Panel().MoveScroll(Panel().GetTaskItem(locked)->GetObject(), true);
    game.Run(1);
    game.Picture("Orders_Locked");

    Panel().MoveScroll(0, false);
    // The rose was paid as an item, so it waits behind the gift button until a click puts it on
    // the board. It is the only gift, so the button must be gone afterwards.
    game.Click("UIMergeTop/GiftItems");
    game.Run(1);
    EXPECT_TRUE(Board().HasMergeItem(Rose));
    EXPECT_FALSE(Panel().RewardBtnShowed());
}

TEST_F(OrdersPanel, TheRowScrollsToTheOrderThatHasJustBecomeComplete)
{
    game.OpenBoard();
    const TaskItemPtr first = AddOrder({Rose});
    TaskItemPtr last;
    for (int i = 0; i < 4; ++i)
        last = AddOrder({Tulip});
    const auto isInView = [](const TaskItemPtr& order) {
        return Panel().IsInView(*Panel().GetTaskItem(order)->FinishButton());
    };
    // A single tulip completes all four tulip orders, because an item is used up only when an
    // order is served.
    Give({Tulip});
    EXPECT_TRUE(isInView(last));
    Board().SetMergeItem(Board().GetEmptyAreaPos(), Rose);
    // This stops in the first frame that shows the button, while the row may still be moving. A
    // tap in that instant was aimed at whatever stood there before, so it must leave the order
    // alone; half a second later the same tap counts.
    game.RunUntil([&] { return isInView(first); });
    TapServe(game, first);
    EXPECT_TRUE(Contains(MergeTaskManager::Instance->GetCurrentTasks(), first)) << "nobody could mean that";
    game.Run(0.5);
    TapServe(game, first);
    EXPECT_FALSE(Contains(MergeTaskManager::Instance->GetCurrentTasks(), first));
}

TEST_F(OrdersPanel, WithoutACompleteOrderTheRowReturnsToItsBeginningWhenSomethingCanBeBuilt)
{
    game.OpenBoard();
    // The 100 stars are there to make the build button appear. No rose is ever given, so after
    // this order is served none of those added here is complete and the row has nothing to scroll
    // to but its beginning.
    const TaskItemPtr served = AddOrder({Baguette}, {{RewardType::Star, 100}});
    for (int i = 0; i < 5; ++i)
        AddOrder({Rose});
    Give({Baguette});
    TapServe(game, served);
    game.Run(4);
    ASSERT_TRUE(Panel().BuildBtnShowed());
    const Node& first = *Panel().TaskItems().front()->GetObject();
    Panel().MoveScroll(Panel().TaskItems().back()->GetObject(), true);
    game.Run(1);
    // Without this the test would also pass in a window wide enough to show the whole row.
    ASSERT_FALSE(Panel().IsInView(first));
    AddOrder({Rose});
    game.Run(1);
    EXPECT_TRUE(Panel().IsInView(first));
}

TEST_F(OrdersPanel, TheItemOfAServedOrderServesNoOther)
{
    game.OpenBoard();
    const TaskItemPtr served = AddOrder({Baguette}), other = AddOrder({Baguette});
    // One baguette makes both orders ready. Once it is spent on the first, the other's button has
    // to go within 0.05 seconds, long before the hand-in is over, or a quick second tap could
    // serve an order whose item no longer exists.
    Give({Baguette});
    const Ref<Node> serve = Panel().GetTaskItem(other)->FinishButton();
    ASSERT_TRUE(serve->IsActive());
    TapServe(game, served);
    game.Run(0.05);
    EXPECT_FALSE(serve->IsActive());
}

// An upright window and two wide ones, as the row is laid out to fit the window and the mouse has
// to hold it in each.
class RowUnderTheMouse : public OrdersPanel, public testing::WithParamInterface<Vec2> {};
INSTANTIATE_TEST_SUITE_P(Windows, RowUnderTheMouse,
                         testing::Values(Vec2{540, 1200}, Vec2{1366, 768}, Vec2{1920, 1080}));

TEST_P(RowUnderTheMouse, ReadyOrdersTakeThePlacesOfTheServedOnes)
{
    game->GetProgram().GetWindow().Resize(int(GetParam().x), int(GetParam().y));
    game.OpenBoard();
    const TaskItemPtr served[] = {AddOrder({Baguette}), AddOrder({Saw})};
    AddOrder({Hammer, Rose});
    Give({Baguette, Saw, Tulip});
    game.Run(1);
    Desktop::mouse = Canvas::OnScreen(*Panel().GetTaskItem(served[0])->GetObject()).Center();
    std::vector<Box> places;
    for (const TaskItemPtr& order : served) {
        // The place is noted before the tap, because the card disappears with its order. The
        // second hand-in starts 0.35 seconds after the first, so the two overlap.
        places.push_back(Canvas::OnScreen(*Panel().GetTaskItem(order)->GetObject()));
        TapServe(game, order);
        game.Run(0.35);
    }
    // The tulip already lies on the board, so both are complete on arrival. They are added without
    // a refresh: the panel has to take them in during the next 4 seconds, and the first must land
    // in the first free place, the second in the second.
    const TaskItemPtr ready[] = {AddOrder({Tulip}, {{RewardType::Star, 4}}, 0, true),
                                 AddOrder({Tulip}, {{RewardType::Star, 4}}, 0, true)};
    game.Run(4);
    game.Picture("Orders_ReadyAtOnce_" + ToText(int(GetParam().x)));
    for (size_t i = 0; i < places.size(); ++i) {
        const Box card = Canvas::OnScreen(*Panel().GetTaskItem(ready[i])->GetObject());
        EXPECT_LT((card.Center() - places[i].Center()).Length(), 20);
        EXPECT_NEAR(card.width, places[i].width, 2);
    }
    Desktop::mouse.reset();
}

TEST_P(RowUnderTheMouse, OnlyServingMovesOrders)
{
    game->GetProgram().GetWindow().Resize(int(GetParam().x), int(GetParam().y));
    game.OpenBoard();
    const TaskItemPtr served = AddOrder({Baguette}, {{RewardType::Star, 100}}), next = AddOrder({Saw});
    AddOrder({Baguette, Tulip}), AddOrder({Hammer, Rose});
    Give({Baguette, Saw});
    const auto placeOf = [](const UIMergeTop::Cell& cell) { return Canvas::OnScreen(*cell->GetObject()).Center(); };
    const Vec2 first = placeOf(Panel().GetTaskItem(served));
    Desktop::mouse = first;
    TapServe(game, served);
    game.Run(4);
    EXPECT_LT((placeOf(Panel().GetTaskItem(next)) - first).Length(), 20) << "the row has closed";
    EXPECT_TRUE(Panel().BuildBtnShowed());

    // Keyed by the cell and not by its index, so each card is compared with its own former place
    // even if the list behind the row has been sorted anew.
    std::map<UIMergeTop::Cell, Vec2> places;
    for (const UIMergeTop::Cell& cell : Panel().TaskItems())
        places[cell] = placeOf(cell);
    for (const bool isBelowWindow : {false, true}) {
        if (isBelowWindow)
            Windows().Pop<UIChangeSkin>();
        // Each round completes one more order, first the hammer with the rose, then the baguette
        // with the tulip while a window covers the board. The first baguette went with the served
        // order, so a new one is needed. Neither may move a card by 2 pixels or more while the
        // mouse rests on the row.
        isBelowWindow ? Give({Baguette, Tulip}) : Give({Hammer, Rose});
        game.Run(1);
        for (const auto& [cell, place] : places)
            EXPECT_LT((placeOf(cell) - place).Length(), 2) << cell->TaskItem()->id << " " << isBelowWindow;
    }
    Windows().ClosePop();
    game.Picture("Orders_MouseStays_" + ToText(int(GetParam().x)));

    Desktop::mouse.reset();
    game.Run(1);
    // The saw, the baguette with the tulip and the hammer with the rose are all complete by now.
    // With the mouse gone the row may sort itself again, so the third cell must hold a finished
    // order, and the row must show its button.
    EXPECT_TRUE(Panel().TaskItems()[2]->IsFinished() && Panel().IsInView(*Panel().TaskItems()[2]->FinishButton()));
}

class RowOfOrders : public OrdersPanel, public testing::WithParamInterface<Vec2> {};
INSTANTIATE_TEST_SUITE_P(Windows, RowOfOrders, testing::Values(Vec2{540, 1200}, Vec2{1366, 768}, Vec2{1920, 1080}));

TEST_P(RowOfOrders, KeepTheirPlacesUnlessOneIsMoreComplete)
{
    game->GetProgram().GetWindow().Resize(int(GetParam().x), int(GetParam().y));
    game.OpenBoard();
    DB::SetInt("MergeLevel", 9);
    // The level is written straight into the store, so the automatic orders have to be brought up
    // to date by hand before the panel can show them.
    MergeTaskManager::Instance->AutoTask().RefreshAutoTask();
    Panel().RefreshNewTaskItem();
    const auto shown = [] {
        std::vector<int> ids;
        for (const UIMergeTop::Cell& cell : Panel().TaskItems())
            ids.push_back(cell->TaskItem()->id);
        return ids;
    };
    // One of two entries is filled, which makes 0.5, enough to put this order ahead of those for
    // which less has been gathered.
    const TaskItemPtr half = AddOrder({Hammer, Saw});
    Give({Saw});
    EXPECT_EQ(shown().front(), half->id);
    GiveWantedAndServe(game, half);
    game.Run(4);
    game.Picture("Orders_Closed_" + ToText(int(GetParam().x)));

    std::vector<int> others = shown();
    // The second card is served so that others stand on both sides of it. This needs at least two
    // cards in the row.
    const int served = others[1];
    std::erase(others, served);
    GiveWantedAndServe(game, Panel().TaskItems()[1]->TaskItem());
    game.Run(4);
    const std::vector<int> before = shown();
    // Dropping the served id from the new list must leave exactly the old neighbours in their old
    // sequence. An order that has come instead passes only if it carries that same id; with
    // another it would count as an extra one.
    EXPECT_TRUE(std::ranges::equal(before | std::views::filter([&](int id) { return id != served; }), others))
        << "the order that has come instead moves no other";
    bool isFlying = true;
    // The slot is emptied before the test's own function goes in. That function reads isFlying by
    // reference, so the loop can make the last order a balloon and turn it back without filling
    // the slot again; neither change may re-sort the row.
    Vacate(BoardScreenHub::Instance->IsBalloonOrder);
    BoardScreenHub::Instance->IsBalloonOrder.Fill(
        [&](const MergeTask::TaskItem& order) { return isFlying && order.id == before.back(); });
    for (const bool flies : {true, false}) {
        isFlying = flies;
        Panel().TrySortItem();
        game.Run(1);
        EXPECT_EQ(shown(), before) << "balloon: " << flies;
    }
    // The sequence has to outlive the process too, so it cannot rest on something held only in
    // memory, such as the order in which cards were made.
    game.Restart();
    DebugSwitch::Instance->bNotPopWindow = true;
    game.OpenBoard();
    EXPECT_EQ(shown(), before);
}

TEST_P(RowOfOrders, AButtonBelowTheBoardThatGoesOrComesBackMovesNoOther)
{
    bool isOffered = true;
    Vacate(BoardScreenHub::Instance->IsAdsCardOffered);
    BoardScreenHub::Instance->IsAdsCardOffered.Fill([&] { return isOffered; });
    game->GetProgram().GetWindow().Resize(int(GetParam().x), int(GetParam().y));
    game.OpenBoard();
    game.Run(0.5);
    const Ref<Node> skin = NamesChildren::Find("ButtonSkin", Panel().transform);
    const float place = Canvas::OnScreen(*skin).x;
    for (const bool comes : {false, true}) {
        isOffered = comes;
        Panel().RefreshActiveButtons();
        game.Run(0.5);
        EXPECT_EQ(NamesChildren::Find("ButtonAdsCard", Panel().transform)->IsActive(), comes);
        // Compared exactly and not within a tolerance: the skin button must not move at all,
        // neither when its neighbour goes nor when it comes back.
        EXPECT_EQ(Canvas::OnScreen(*skin).x, place);
    }
}

TEST_P(RowUnderTheMouse, NewFeaturesAndButtonsWait)
{
    game->GetProgram().GetWindow().Resize(int(GetParam().x), int(GetParam().y));
    game.OpenBoard();
    const TaskItemPtr order = AddOrder({Saw});
    game.Run(1);
    const auto left = [](const Ref<Node>& part) { return Canvas::OnScreen(*part).x; };
    const Ref<Node> card = Panel().GetTaskItem(order)->GetObject();
    Desktop::mouse = Canvas::OnScreen(*card).Center();
    DebugSwitch::Instance->bNotPopWindow = true; // the features would invite
    DB::SetInt("MergeLevel", 20);
    MapState::TryLoadBundle();
    // Loading takes an unknown number of frames, so this waits for its result instead of a fixed
    // time. Only then is the pet asked to become active and its entry refreshed.
    game.RunUntil([] { return BattlePassManager::IsActive() && GameBundleManager::HasLoaded(PetManager::Bundle); });
    PetManager::Instance->DetectActive();
    Panel().RefreshEntry("Pet");
    game.Run(0.5);
    game.Picture("Orders_NewFeature_" + ToText(int(GetParam().x)));
    const Ref<Node> pet = World::Current().Find("UIPetTaskItem"), pass = World::Current().Find("UIBattlePassItem");
    // A left edge beyond the window's width means the part exists but waits outside on the right.
    // For as long as it does, the panel must not claim to be at rest, since a lesson started then
    // would point at something nobody can see.
    for (const Ref<Node>& part : {pet, pass})
        EXPECT_GT(left(part), GetParam().x) << part->Name() << " is there already";
    EXPECT_FALSE(Panel().IsAtRest()) << "a lesson would point to them";

    Desktop::mouse.reset();
    game.Run(1);
    EXPECT_LT(left(pass), left(card));
}

TEST_F(OrdersPanel, ANewOrderIsWholeWhileTheMouseKeepsTheOthersInTheirPlaces)
{
    game->GetProgram().GetWindow().Resize(1366, 768);
    game.OpenBoard();
    const TaskItemPtr first = AddOrder({Saw});
    AddOrder({Baguette, Tulip});
    Give({Rose}); // completes a new one, which celebrates
    const auto card = [](const TaskItemPtr& order) { return Panel().GetTaskItem(order)->GetObject(); };
    Desktop::mouse = Canvas::OnScreen(*card(first)).Center();
    // The rose is on the board already, so the second of these is complete the moment it arrives
    // and celebrates while the mouse still holds the row.
    const TaskItemPtr added[] = {AddOrder({Hammer, Croissant}), AddOrder({Rose})};
    game.Run(2);
    game.Picture("Orders_NewOnesAreWhole");
    const Box view = Canvas::OnScreen(*NamesChildren::Find("Scroll", Panel().transform));
    for (const TaskItemPtr& order : added) {
        const Box box = Canvas::OnScreen(*card(order));
        // Two opposite corners inside the view mean that the whole card is. Nothing is said about
        // its size yet; that it is as high as the others is asked only once the mouse has left.
        EXPECT_TRUE(view.Contains({box.x, box.y}) && view.Contains({box.Right(), box.Top()}));
    }

    Desktop::mouse.reset();
    game.Run(1);
    game.Picture("Orders_MouseHasLeft");
    for (const TaskItemPtr& order : added)
        EXPECT_FLOAT_EQ(Canvas::OnScreen(*card(order)).height, Canvas::OnScreen(*card(first)).height);
}

TEST_F(OrdersPanel, AfterTheLastGiftOneMoreClickOpensNothingElse)
{
    game.OpenBoard();
    for (const int mergeId : {Rose, Saw})
        Board().AddRewardItem({RewardType::MergeItem, 1, mergeId}, true, "Test");
    game.Run(1);
    const Vec2 gifts = Canvas::OnScreen(*NamesChildren::Find("GiftItems", Panel().transform)).Center();
    // Two gifts but three clicks on one spot, as by a player who clicks faster than he looks. The
    // third finds no gift left and must not reach whatever has moved into the button's place, so
    // no window may be open at the end.
    for (int click = 0; click < 3; ++click) {
        Desktop::mouse = gifts;
        game->TapAt(gifts);
        game.Run(1);
    }
    Desktop::mouse.reset();
    EXPECT_TRUE(Board().HasMergeItem(Saw));
    EXPECT_FALSE(Windows().CurrentPop());
}

TEST_F(OrdersPanel, AButtonThatComesTakesNoPressForTheOneThatStoodThere)
{
    game.OpenBoard();
    game->GetProgram().GetWindow().Resize(1366, 768);
    Board().AddRewardItem({RewardType::MergeItem, 1, Rose}, true, "Test");
    game.Run(1);
    const auto boxOf = [](const char* part) { return Canvas::OnScreen(*NamesChildren::Find(part, Panel().transform)); };
    const Vec2 place = boxOf("GiftItems").Center();
    LocalUser::Current()->AddStar(100, "Test", true);
    // The stars bring the build button, which pushes the gift button aside. This stops once it
    // covers the point where the gifts were, and the tap 0.2 seconds later was still meant for
    // them: had it counted, the board would have been left.
    game.RunUntil([&] { return boxOf("BuildItem").Contains(place); });
    game.Run(0.2);
    game->TapAt(place);
    game.Run(1);
    EXPECT_TRUE(Board().IsPlaying());

    const float height = boxOf("Shelf").height;
    Desktop::mouse = boxOf("GiftItems").Center();
    game->TapAt(*Desktop::mouse);
    game.Run(1);
    game.Picture("Orders_GiftsAreTaken");
    EXPECT_LT(boxOf("Shelf").height, height * 0.7f) << "it closes below the last button";
    Desktop::mouse.reset();
    // By now the build button has stood here for more than two seconds, so the same tap is meant
    // for it and leaves the board.
    game->TapAt(place);
    game.Run(1);
    EXPECT_FALSE(Board().IsPlaying());
}

TEST_F(OrdersPanel, ATapOnAnItemIsNotSpentOnAnOrderWhoseCardIsStillToCome)
{
    game.OpenBoard();
    Give({Saw});
    const TaskItemPtr order = AddOrder({Saw}, {{RewardType::Star, 4}}, 0, true);
    // The saw completes the order, but there is no card to serve yet. The click has to report
    // false so that it remains a tap on the item; after the refresh the same call hands the order
    // in.
    EXPECT_FALSE(Board().FinishTaskByClick(Saw));
    Panel().RefreshNewTaskItem();
    EXPECT_TRUE(Board().FinishTaskByClick(Saw));
}

TEST_F(OrdersPanel, ANewLevelShowsItsOrderAtOnce)
{
    constexpr int LevelBeforeCardOrders = 11;
    game.OpenBoard();
    DB::SetInt("MergeLevel", LevelBeforeCardOrders);
    MergeTaskManager::Instance->AutoTask().RefreshAutoTask();
    Panel().RefreshNewTaskItem();
    // Counted after the refresh, so the orders that level 11 itself brings are in the number and
    // only the one from the next level can add to it.
    const size_t orders = Panel().TaskItems().size();
    // Exactly the experience that level 11 asks for. No frame runs between this call and the
    // check, so the new card has to be made within the call.
    LocalUser::Current()->AddMergeExp(MergeLevelManager::Instance->GetLevelExp(LevelBeforeCardOrders), "Test", true);
    EXPECT_EQ(Panel().TaskItems().size(), orders + 1);
    ExpectAtRest();
}

TEST_F(OrdersPanel, NothingStaysLockedAfterOverlappingAndInterruptedHandIns)
{
    game.OpenBoard();
    // The one without rewards has nothing to fly to a counter, so its hand-in has to end without
    // waiting for an arrival. It starts 0.35 seconds into the first one, and either could leave
    // the flow or the event locked for the other.
    const TaskItemPtr first = AddOrder({Baguette}), withoutRewards = AddOrder({Tulip}, {}), last = AddOrder({Saw});
    Give({Baguette, Tulip, Saw});
    TapServe(game, first);
    game.Run(0.35);
    TapServe(game, withoutRewards);
    game.Run(4);
    ExpectAtRest();

    TapServe(game, last);
    game.Run(0.7); // it is vanishing
    // Closing cuts the last hand-in short. The order must count as served all the same: after
    // reopening it has no card, and nothing still waits for an animation that will never finish.
    game.CloseBoard();
    game.Run(3);
    game.OpenBoard();
    ExpectAtRest();
    EXPECT_FALSE(Panel().GetTaskItem(last));
}

TEST(HandIn, ASecondOneMayBeginInAnyFrameOfTheFirst)
{
    Game game;
    game.OpenBoard();
    MergeLogic& board = *MergeLogic::Instance;
    UIMergeTop& panel = *UIMergeTop::Existing();
    const size_t others = panel.TaskItems().size();
    // Tries gaps from 0 to 1.95 seconds in steps of 0.05. OnClickCollect is called directly, since
    // a real tap may be turned down while cards are moving and the gap would then not be the one
    // intended. The ids start over in each round, which works because both orders of the round
    // before are gone.
    for (int frames = 0; frames < 40; ++frames) {
        std::array<TaskItemPtr, 2> orders;
        for (int id = 7000; TaskItemPtr& order : orders) {
            order = std::make_shared<MergeTask::TaskItem>(
                MergeTask::TaskItem{.id = ++id, .rewards = {{RewardType::Star, 4}}, .collects = {{Saw, 1}}});
            MergeTaskManager::Instance->AddCurrentTask(order);
            board.SetMergeItem(board.GetEmptyAreaPos(), Saw);
        }
        panel.RefreshNewTaskItem();
        panel.OnClickCollect({orders[0]});
        game.Run(0.05 * frames);
        panel.OnClickCollect({orders[1]});
        game.Run(4);
        ASSERT_EQ(panel.TaskItems().size(), others) << frames << " frames apart";
    }
}

TEST_F(OrdersPanel, AScrollThatIsSupersededStillReportsItsEndOnce)
{
    game.OpenBoard();
    for (int i = 0; i < 4; ++i)
        AddOrder({Rose});
    game.Run(1);
    int first = 0, second = 0;
    // The second scroll cuts this one off after 0.05 seconds. Its callback must still run, or a
    // caller waiting for the end would wait forever, and it must run just once. The row itself
    // obeys the later call and ends at 0.
    Panel().MoveScroll(Panel().TaskItems().back()->GetObject(), true, [&] { ++first; });
    game.Run(0.05);
    Panel().MoveScroll(0, true, [&] { ++second; });
    game.Run(1);
    EXPECT_EQ(std::pair(first, second), std::pair(1, 1));
    EXPECT_EQ(Panel().Content()->GetInParents<ScrollView>()->NormalizedPosition().x, 0);
}

TEST_F(OrdersPanel, AfterAVisitToAnEntryOrALessonTheRowReturnsWhenTheMouseHasLeftIt)
{
    game.OpenBoard();
    for (int i = 0; i < 5; ++i)
        AddOrder({Rose});
    game.Run(1);
    Node &first = *Panel().TaskItems().front()->GetObject(), &last = *Panel().TaskItems().back()->GetObject();
    // The first round visits an entry, the second holds the row as a lesson does. The mouse is on
    // the last card when either ends, so the row stays there until the mouse leaves. That return
    // also sets up the second round, which starts from the beginning again.
    for (const bool isLesson : {false, true}) {
        Panel().SetNotUpdate(isLesson);
        isLesson ? Panel().MoveScroll(last, true) : Panel().VisitEntry(last, {});
        game.Run(1);
        ASSERT_FALSE(Panel().IsInView(first));
        Desktop::mouse = Canvas::OnScreen(last).Center();
        isLesson ? Panel().SetNotUpdate(false) : Panel().EndVisit();
        game.Run(1);
        EXPECT_FALSE(Panel().IsInView(first));
        Desktop::mouse.reset();
        game.Run(1);
        EXPECT_TRUE(Panel().IsInView(first)) << isLesson;
    }
}

TEST_F(OrdersPanel, TheGiftButtonSaysWhenTheBoardIsFull)
{
    game.OpenBoard();
    // Filled cell by cell until none is free, so none of the three gifts has a place to go. The
    // click may only show a message: all three must still be waiting afterwards.
    while (Board().HasEmptyPos())
        Board().SetMergeItem(Board().GetEmptyAreaPos(), 700);
    for (const int mergeId : {Rose, Saw, Tulip})
        Board().AddRewardItem({RewardType::MergeItem, 1, mergeId}, true, "Test");
    game.Run(0.5);
    game.Click("UIMergeTop/GiftItems");
    game.Run(0.4);
    game.Picture("Orders_BoardIsFull");
    EXPECT_EQ(Board().GetRewardItemCount(), 3);
}

TEST_F(OrdersPanel, TheBuildButtonLeadsToTheMissionsButNeverOpensThemOverTheBoard)
{
    game.OpenBoard();
    LocalUser::Current()->AddStar(100, "Test", true);
    game.Run(1);
    game.Picture("Orders_BuildButton");
    game.CloseBoard();
    game.Run(1);

    Board().ShowMergeArea();
    // After 0.1 seconds the board is still opening, which the assertion makes sure of. The click
    // goes straight to the button, so only its own handler can refuse it, and no window may open
    // over the board.
    game.Run(0.1);
    ASSERT_TRUE(Board().IsPlayingAnim());
    Panel().transform->FindDeep("BuildItem")->Get<Button>()->Click();
    EXPECT_FALSE(Windows().CurrentPop());

    game.Run(1);
    game.Click("UIMergeTop/BuildItem");
    game.Run(1);
    EXPECT_FALSE(Board().IsPlaying());
    ASSERT_TRUE(Windows().CurrentPop());
    EXPECT_TRUE(Windows().CurrentPop()->Name().starts_with("UIMission"));
}

TEST_F(OrdersPanel, WhatAnOrderPaysArrivesAtItsCounter)
{
    game.OpenBoard();
    const TaskItemPtr order =
        AddOrder({Saw}, {{RewardType::Star, 4}, {RewardType::Heart, 12}, {RewardType::Diamond, 5}});
    Give({Saw});
    TapServe(game, order);
    game.Run(5);
    // Read after the wait, when the payment is complete. The labels are compared with what the
    // player owns and not with the amounts paid, so the starting balance does not matter; a reward
    // that never reached its counter would leave that label behind.
    const std::pair<const char*, int> counters[] = {{"TextStarCount", LocalUser::Current()->Star()},
                                                    {"TextHeartCount", HeartManager::Instance->HeartCount()},
                                                    {"TextDiamondCount", LocalUser::Current()->Diamond()}};
    for (const auto& [label, owned] : counters)
        EXPECT_EQ(NamesChildren::GetChildComponent<Label>(label, Windows().Get<UIResPanel>()->transform)->Text(),
                  ToText(owned))
            << label;
}

// Its column opens to the left of the orders while they slide into the served one's place.
TEST_F(OrdersPanel, TheNextOrderSlidesStraightToItsPlaceWhenTheServedOneBringsTheBuildButton)
{
    game.OpenBoard();
    const TaskItemPtr first = AddOrder({Baguette}, {{RewardType::Star, 100}}), next = AddOrder({Tulip});
    for (int i = 0; i < 3; ++i)
        AddOrder({Rose});
    Give({Baguette, Tulip});
    game.Run(1);
    TapServe(game, first);
    std::vector<float> way;
    // 240 steps of a sixtieth make 4 seconds, and the card's left edge is noted after each, so
    // even one frame in the wrong direction is seen.
    for (int frame = 0; frame < 240; ++frame) {
        game.Run(1 / 60.0);
        way.push_back(Canvas::OnScreen(*Panel().GetTaskItem(next)->GetObject()).x);
    }
    ASSERT_TRUE(Panel().BuildBtnShowed());
    // At least 50 pixels to the left, because a card that never moved would pass the next check
    // too: equal neighbours count as sorted, and only a step to the right breaks the sequence.
    EXPECT_LT(way.back(), way.front() - 50);
    EXPECT_TRUE(std::ranges::is_sorted(way, std::greater())) << "it overshot: " << std::ranges::min(way);
}

TEST_F(OrdersPanel, FeaturesJoinThroughTheHub)
{
    struct Entry final : OrdersPanelEntry {
        explicit Entry(UIMergeTop& panel) : node(panel.Content()->AddChild("Bingo"))
        {
            node->GetOrAdd<RectTransform>().SetSize({60, 330});
        }
        Ref<Node> GetTransform() const override { return node; }
        Ref<Node> node;
    };
    BoardScreenHub& hub = *BoardScreenHub::Instance;
    int raceScores = 0;
    // Each slot is emptied first and filled before the board opens, so the panel finds these
    // functions when it is built. The little game stays empty, which leaves the row without one.
    Vacate(hub.entriesBeforeOrders["Bingo"]);
    Vacate(hub.GetLittleGame);
    Vacate(hub.GetRaceScore);
    Vacate(hub.TakeRaceScore);
    hub.entriesBeforeOrders.Fill("Bingo", [](UIMergeTop& panel) { return std::make_shared<Entry>(panel); });
    hub.GetRaceScore.Fill([](const MergeTask::TaskItem& order) {
        return order.id > 7000 ? std::optional(BoardScreenHub::RaceScore{"Icon_Race", "Icon_Race", 5}) : std::nullopt;
    });
    // The counter goes up when the returned completion runs, not when the score is asked for. The
    // order pays three rewards besides, yet the score may be taken only once.
    hub.TakeRaceScore.Fill([&](const MergeTask::TaskItem&) { return Completion([&] { ++raceScores; }); });

    game.OpenBoard();
    const TaskItemPtr order =
        AddOrder({Saw}, {{RewardType::Star, 4}, {RewardType::Heart, 1}, {RewardType::Diamond, 1}});
    Give({Saw});
    game.Picture("Orders_Features");
    EXPECT_LT(Panel().GetEntry<Entry>("Bingo")->node->Position().x, Panel().TaskItems()[0]->GetObject()->Position().x);

    TapServe(game, order);
    game.Run(3);
    EXPECT_EQ(raceScores, 1);
}

} // namespace fernhill::tests
