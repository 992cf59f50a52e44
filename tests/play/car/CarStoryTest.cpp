/*
 * Plays the car as its player meets it, with real taps on the screen and pictures on the way: the
 * first lesson, a trip, the photo book and the mission that spends the goods. The fixture keeps
 * the game in an optional, so that a test can choose how it starts; OpenCar() is the short way to
 * an open car without the lesson. MakeNeeds() then lays out the goods, Press() finds and taps
 * nodes, and CollectRewards() clears the reward window. The results are read from the singletons
 * of the running game.
 */
#include "engine/device/Desktop.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/car/photos/UIMaterialCarBook2.h"
#include "game/car/windows/CarEntries.h"
#include "game/core/text/Localization.h"
#include "play/board_ui/BoardGame.h"
#include "support/Customer.h"
#include "support/Pupil.h"
#include "tutorial/FtueSettingData.h"

namespace fernhill::tests {

namespace {

// Planks and Glass join a group and a number within it: 7204 / 100 is 72 and 7204 % 100 is 4, the
// two parts AddMaterial() takes. GullBay counts from 0, while the cells on the map count from 1,
// so its cell is MapCell_4.
constexpr int Planks = 7204, Glass = 7504, GullBay = 3, CarLesson = 24;

class CarStory : public testing::Test {
protected:
    static MapMaterialManager& Car() { return *MapMaterialManager::Instance; }

    void OpenCar()
    {
        game.emplace(Game::WithPictures);
        game->OpenBoard();
        BoardGame::Board().ClearAreaData();
        MapMaterialManager::Instance->SetOpen();
        game->Run(1);
    }

    // Needs an open car, as value() throws without an order. The board is told of the change by
    // hand, and half a second passes before the caller looks at the car's button.
    void MakeNeeds()
    {
        for (int column = 1; const MergeReward& need : CarData().m_orderData.value().m_listNeedItems)
            BoardGame::Put({column++, 6}, need.mergeId);
        BoardGame::Board().OnItemCountChange();
        game->Run(0.5);
    }

    // Each name is looked for below the one before it.
    Vec2 PointOf(std::string_view window, std::initializer_list<std::string_view> names)
    {
        // Going down name by name picks one of several nodes that are called alike: {"MapCell_4",
        // "ButtonSelect"} gives the button of that cell and not of the first one in the window.
        // The window must exist already.
        Ref<Node> node = UIWindowManager::Instance->TryGetWindow(window)->transform;
        for (const std::string_view name : names)
            node = NamesChildren::Find(name, node);
        EXPECT_TRUE(node->IsActiveInTree()) << node->Name();
        return Canvas::OnScreen(*node).Center();
    }

    void Press(std::string_view window, std::initializer_list<std::string_view> names)
    {
        (*game)->TapAt(PointOf(window, names));
        game->Run(0.6);
    }
    // Looks in the window that is on top at the moment of the call, so a window that is still to
    // come needs time to run first.
    void Press(std::string_view name) { Press(Game::Pop(), {name}); }

    void CollectRewards(const std::string& picture)
    {
        WaitUntilClickable(*game, "UINewItem");
        game->Run(2);
        game->Picture(picture);
        // One tap may not be enough, so it taps until the window has gone, and then waits until no
        // reward is left in the queue. Only then can the caller count what was paid.
        for (; IsWindowUp("UINewItem"); game->Run(0.6))
            game->Click("UINewItem/Board");
        game->RunUntil([] { return !GameRewardManager::Instance->HasReward(); });
        game->Run(1);
    }

    std::optional<Game> game;
};

} // namespace

TEST_F(CarStory, FromTheMissionThatNeedsGlassToPayingIt)
{
    game.emplace(Game::WithLessons, Game::WithPictures);
    game->RunToMap();
    // Drops the other lessons, which would otherwise take the hand and the taps. It is called
    // after each login and before the board opens.
    const auto keepOnlyCarLesson = [&] {
        for (auto& group : FtueSettingData::Instance->ftueSettings)
            std::erase_if(group.Ftues, [](const auto& lesson) { return lesson.id != CarLesson; });
    };
    EXPECT_FALSE(CarData().m_bOpen || CarData().m_orderData);
    // The mission is set in the data and the game restarted; the car has to come up from that
    // state, without SetOpen().
    MissionManager::Instance->SetDataTest(5, 2);
    game->Restart();
    game->RunToLogin();
    keepOnlyCarLesson();
    game->OpenBoard();
    game->Run(1);
    ASSERT_TRUE(UISubTaskCar::Find()->IsActive());

    Press("UIMergeTop", {"ImageBoardBG"});
    game->Picture("Car_Map");
    Press(Game::Pop(), {"MapCell_4", "ButtonSelect"});
    EXPECT_EQ(Car().GetSelectMapID(), GullBay);
    MakeNeeds();
    EXPECT_TRUE(BoardGame::Board().CanCollect(CarData().m_orderData->m_listNeedItems[0].mergeId));
    game->Run(1);
    ASSERT_EQ(Pupil::Lesson(), CarLesson);
    game->RunUntil([] { return Pupil::Overlay().Fingers().Shown().has_value(); });
    game->Run(Pupil::ThinkingTime);
    game->Picture("Car_Lesson");
    Pupil(*game).FollowHand();
    game->Run(1.5);
    ASSERT_EQ(Game::Pop(), "UIMaterialCarOrder");
    EXPECT_EQ(Pupil::Lesson(), 0);
    game->Picture("Car_Order");

    Press("CarOrderButtonStart");
    WaitUntilUnlocked(*game);
    // The goods are taken from the board when the lorry leaves, not when it returns.
    EXPECT_FALSE(BoardGame::Board().GetFreeItem({1, 6}) || BoardGame::Board().GetFreeItem({2, 6}));
    Press("BbttonAccelerate");
    game->Picture("Car_Accelerate");
    Press("ButtonBuy");
    EXPECT_EQ(Car().GetAccelerateCount(), 0);
    game->Picture("Car_Hurried");

    // The game is killed straight after the speed-up, which must have been saved by then. (45 - 30
    // - 1) * 60 gives 840 seconds, so 810 to 870 are accepted. The 15 minutes passed further down
    // are enough to cover them.
    game->Kill();
    game->RunToLogin();
    keepOnlyCarLesson();
    game->OpenBoard();
    game->Run(0.5);
    EXPECT_NEAR(CarData().m_orderData->GetTimeSpan().TotalSeconds(), (45 - 30 - 1) * 60, 30);
    game->Picture("Car_Tile");
    Press("UIMergeTop", {"SubTaskBoard"});
    game->Pass(TimeSpan::Seconds(15 * 60));
    game->RunUntil([&] { return NamesChildren::Find("Cover", Windows().CurrentPop()->transform)->IsActive(); });
    game->Run(0.7);
    game->Picture("Car_Arrival");
    CollectRewards("Car_Rewards");
    EXPECT_EQ(MaterialItemManager::Instance->GetMaterialCount(Glass), 3);

    Press("UIMergeTop", {"SubTaskCarPrefab"});
    Press("ButtonMemoir");
    Press("UIMaterialCarBook", {"MapCell_4", "ImageBG"});
    Press(Game::Pop(), {"Photo_301", "BG"});
    game->Picture("Car_Photo");
    Press("m_panelCard");
    // Both taps go to the same point with no time between them, and the second must not pay again:
    // energy rises by 15, not 30. The point is taken beforehand, so it doesn't depend on the
    // button still being there.
    const int energy = HeartManager::Instance->HeartCount();
    const Vec2 exchange = PointOf(Game::Pop(), {"Photo_301", "ButtonGet"});
    (*game)->TapAt(exchange), (*game)->TapAt(exchange);
    EXPECT_EQ(HeartManager::Instance->HeartCount(), energy + 15);
    game->Run(2);
    // Each Escape may close one window only: the first leads back to the book, the second to the
    // bare board, which has to stay open.
    for (const std::string below : {"UIMaterialCarBook", ""}) {
        PressEscape(*game);
        EXPECT_EQ(Game::Pop(), below);
    }
    EXPECT_TRUE(BoardGame::Board().IsPlaying());

    game->CloseBoard();
    // Stars and a plank are given by hand so that the next mission can start. Its glass comes from
    // the trip, and 3 - 1 leaves 2.
    MaterialItemManager::Instance->AddMaterial(Planks / 100, Planks % 100, 1);
    LocalUser::Current()->AddStar(MissionPlayer::Next().star, "Test", true);
    MissionPlayer(*game).StartNext();
    game->RunUntil([] { return MaterialItemManager::Instance->GetMaterialCount(Glass) == 2; });
}

// The row is so full that the lorry and the tile that takes its place don't fit beside each other.
TEST_F(CarStory, TheLorryLeavesAndComesBackUnderTheMouseAndMovesNoOrder)
{
    OpenCar();
    (*game)->GetProgram().GetWindow().Resize(1366, 768);
    UIMergeTop& panel = *UIMergeTop::Existing();
    // The loop counts the cards of the panel, not the tasks of the manager, so it ends only
    // because the panel is refreshed each time. Tasks 7000 and 7001 ask for three baguettes, the
    // later ones for one.
    for (int id = 7000; panel.TaskItems().size() < 6; ++id) {
        const std::vector<MergeTask::CollectItem> wanted(id < 7002 ? 3 : 1, {BoardGame::Baguette, 1});
        MergeTaskManager::Instance->AddCurrentTask(
            std::make_shared<MergeTask::TaskItem>(MergeTask::TaskItem{.id = id, .collects = wanted}));
        panel.RefreshNewTaskItem();
    }
    MakeNeeds();
    game->Run(1);
    // Keyed by node, so that each card is compared with its own former place, wherever it stands
    // in the list later.
    std::map<Node*, Vec2> places;
    for (const UIMergeTop::Cell& cell : panel.TaskItems())
        places[cell->GetObject().Get()] = Canvas::OnScreen(*cell->GetObject()).Center();
    game->Picture("Car_BeforeTheLorryLeaves");

    const auto expectInView = [&](const OrdersPanelEntry& entry) {
        EXPECT_TRUE(entry.GetTransform()->IsActive() && panel.IsInView(*entry.GetTransform()));
        for (const auto& [card, place] : places)
            EXPECT_LT((Canvas::OnScreen(*card).Center() - place).Length(), 30) << "only the gaps may change";
    };

    Press("UIMergeTop", {"SubTaskCarPrefab", "ButtonCollect"});
    // The mouse rests where a card was before the departure. The map is sorted by address, so
    // which card that is may differ between runs. The mouse is shared by the whole program and has
    // to be reset at the end, or later tests would inherit it.
    Desktop::mouse = places.begin()->second;
    Press("CarOrderButtonStart");
    WaitUntilUnlocked(*game);
    game->CloseOthers();
    game->Run(3);
    game->Picture("Car_TheLorryHasLeft");
    expectInView(*UISubTaskBoard::Find());

    game->Pass(CarData().m_orderData->GetTimeSpan());
    Press("UIMergeTop", {"SubTaskBoard"});
    CollectRewards("Car_RewardsUnderTheMouse");
    game->Run(3);
    game->Picture("Car_TheLorryIsBack");
    expectInView(*UISubTaskCar::Find());
    Desktop::mouse.reset();
}

TEST_F(CarStory, CollectingEarlyPaysOnceAndLeavesTheNextWindowAlone)
{
    OpenCar();
    MakeNeeds();
    Press("UIMergeTop", {"SubTaskCarPrefab", "ButtonCollect"});
    // Taken away behind the open window, whose button was enabled for a full load. The press must
    // check the board again and send nothing.
    BoardGame::Board().ClearCell({1, 6});
    Press("CarOrderButtonStart");
    EXPECT_TRUE(CarData().IsOrder(CarState::Wait)) << "an item has gone since the window opened";
    Press("ButtonTip3");
    game->Picture("Car_Help");
    Press("Rows");
    Press("ButtonMerge");
    BoardGame::Board().ClearCell({2, 6});
    MakeNeeds();

    // Moves one of the goods into the bag and back: the button has to go and return with it, since
    // only what lies on the board counts.
    auto& slot = *ItemBagManager::Instance->GetEmptyGrid();
    BoardGame::Board().PushToBag({1, 6}, slot);
    game->Run(0.5);
    EXPECT_FALSE(UISubTaskCar::Find()->IsButtonSendShow()) << "the lorry isn't loaded from the bag";
    BoardGame::Board().PushToArea(slot);
    game->Run(0.5);
    Press("UIMergeTop", {"SubTaskCarPrefab", "ButtonCollect"});
    Press("CarOrderButtonStart");
    WaitUntilUnlocked(*game);
    game->Picture("Car_Road");

    Press("BbttonAccelerate");
    Press("ButtonBuy");
    EXPECT_EQ(Car().GetAccelerateCount(), 20);
    game->RunUntil([&] { return NamesChildren::Find("Cover", Windows().CurrentPop()->transform)->IsActive(); });
    ASSERT_TRUE(Windows().CurrentPop()->IsEventLocked());
    // The tap comes while the arrival still locks the window. Two seconds later the reward window
    // must still be up, so the tap may not carry over to it, and 3 planks instead of 6 show that
    // it paid once.
    Press("ButtonGetReward");
    game->Run(2);
    EXPECT_EQ(Game::Pop(), "UINewItem");
    CollectRewards("Car_Rewards_Mill");
    EXPECT_EQ(MaterialItemManager::Instance->GetMaterialCount(Planks), 3);

    Press("UIMergeTop", {"SubTaskCarPrefab"});
    Press("CarInfoRoot");
    game->Picture("Car_Trips");
    Press("BtnAds");
    WatchAdvert(*game);
    game->Run(0.6);
    EXPECT_EQ(CarData().m_nSendCarNum, 3);
    EXPECT_EQ(Game::Pop(), "UIMaterialCarOrder");

    // With no trip left the window offers one for diamonds. It is closed and opened again to show
    // the new count, and the balance is noted after the gift, so the price of 10 is measured
    // exactly.
    MapMaterialManager::Instance->m_saveData.m_nSendCarNum = 0;
    LocalUser::Current()->AddDiamond(10, "Test");
    const int diamonds = LocalUser::Current()->Diamond();
    Press("CloseBtn");
    Press("UIMergeTop", {"SubTaskCarPrefab"});
    Press("BtnDiamond");
    EXPECT_EQ(std::pair(CarData().m_nSendCarNum, LocalUser::Current()->Diamond()), std::pair(1, diamonds - 10));
    // An advert and diamonds have each brought a trip today; on the next day both counters must be
    // back at 0.
    game->Restart(TimeSpan::Days(1));
    game->RunToMap();
    game->RunUntil([] { return CarData().m_nAdsSendCarNum + CarData().m_nDiamondSendCarNum == 0; });
}

TEST_F(CarStory, TheBookWrapsAndACompleteAlbumPaysOnce)
{
    OpenCar();
    // The hundreds give the album and the rest the photo: 1 to 9 fill album 0, 101 is a lone photo
    // of album 1, and 301 to 306 belong to GullBay, with 305 there twice.
    for (const int photo : {1, 2, 3, 4, 5, 6, 7, 8, 9, 101, 301, 302, 303, 304, 305, 305, 306})
        Car().AddPhoto(photo);
    for (const int slot : {0, 1, 3, 5})
        Car().ExchangePhoto(GullBay, slot);
    Press("UIMergeTop", {"SubTaskCarPrefab"});
    Press("ButtonMemoir");
    // Album 1 is incomplete, so its box only shows what it holds and pays nothing.
    Press("UIMaterialCarBook", {"MapCell_2", "ButtonBox"});
    game->Picture("Car_Book");
    EXPECT_FALSE(Car().GetAlbum(1).isPaid);
    Press("UIMaterialCarBook", {"Ribbon"}); // closes the tip

    const int diamonds = LocalUser::Current()->Diamond();
    Press("UIMaterialCarBook", {"MapCell_1", "ButtonBox"});
    CollectRewards("Car_AlbumRewards");
    EXPECT_EQ(LocalUser::Current()->Diamond(), diamonds + 20);
    // The box has just paid through the window, so a direct claim must be refused as well.
    EXPECT_FALSE(Car().ClaimAlbum(0));

    Press("UIMaterialCarBook", {"MapCell_1", "ImageBG"});
    // Left of the first album comes the last, 3, and right of the last comes 0 again.
    Press("m_buttonLeft");
    EXPECT_EQ(Windows().Get<UIMaterialCarBook2>()->Selected(), GullBay);
    game->Picture("Car_Album");
    Press(Game::Pop(), {"Photo_309"});
    EXPECT_EQ(BoardGame::Toast(), Localization::Get("Key_NeedSendCar"));
    Press("m_buttonRight");
    EXPECT_EQ(Windows().Get<UIMaterialCarBook2>()->Selected(), 0);
}

} // namespace fernhill::tests
