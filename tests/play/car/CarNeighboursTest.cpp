/*
 * Plays trips of the car on a running game and checks what they do to the features around it: the
 * weekly challenge, the count of trips left and the offer for a player short of diamonds. CarGame
 * brings a test to an open board with the goods of the current order on it, and Send() goes on
 * from there until the car has left. The tests then press buttons by name, let time run and read
 * the managers' singletons.
 */
#include "framework/time/CountDownManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/car/rules/MapMaterialManager.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/player/GlobalVars.h"
#include "game/events/challenge/WeekChallengeManager.h"
#include "play/board_ui/BoardGame.h"
#include "play/shop/ShopGame.h"

// The car together with the weekly challenge, the shop and its own sub-pop-ups.
namespace fernhill::tests {

namespace {

constexpr char CarWindow[] = "UIMaterialCarOrder";
constexpr int Planks = 7204, Tuesday = 1; // days after the start

// On the board, with the lorry loaded.
class CarGame : public ShopGame {
public:
    // The area is cleared first, so that row 6 is free from column 1 on. The order is read only
    // after SetOpen(), as the loop doesn't check that there is one.
    explicit CarGame(int level) : ShopGame(level, NoPictures, Tuesday)
    {
        OpenBoard();
        CloseOthers();
        BoardGame::Board().ClearAreaData();
        MapMaterialManager::Instance->SetOpen();
        for (int column = 1; const MergeReward& need : CarData().m_orderData->m_listNeedItems)
            BoardGame::Put({column++, 6}, need.mergeId);
        Run(1);
    }

    void Send()
    {
        Open(CarWindow);
        Press("CarOrderButtonStart");
        WaitUntilUnlocked(*this);
    }
};

} // namespace

TEST(CarNeighbours, ChallengeTasksCountTripsAndWaitForTheCarsWindows)
{
    using enum WeekChallengeSettingData::ChallengeType;
    CarGame game(13);
    WeekChallengeManager& challenge = *WeekChallengeManager::Instance;
    challenge.dayData.isFirstLadder = false;
    challenge.dayData.finishIndex = {0, 1};
    // The type is asserted because the rest counts trips: set one short of needCount, the task
    // must be completed by a single Send().
    const WeekChallengeSettingData::ChallengeItem task = challenge.GetPlayingTask().at(0);
    ASSERT_EQ(task.type, SendMaterialCarNum);
    challenge.dayData.m_nSendMaterialCarCount = task.needCount - 1;

    game.Send();
    EXPECT_EQ(challenge.GetTodayTypeProgress(SendMaterialCarNum), task.needCount);
    game.Press("BbttonAccelerate");
    EXPECT_TRUE(BoardHub::Instance->IsCarWindowOpen());
    game.Run(1.1);
    game.Press("ButtonBuy");
    game.Run(1);
    EXPECT_TRUE(Windows().CurrentPop()->IsEventLocked()) << "during the speed-up";
    game.RunUntil([&] { return game.Pop() == "UINewItem"; });
    game.Run(1.1);
    // The task has been complete since the car left, but its coins are held back until the rewards
    // on screen are collected.
    EXPECT_EQ(challenge.weekData.weekCoin, 0);

    game.CollectRewards();
    game.RunUntil([&] { return challenge.GetPlayingTask().empty(); });
    EXPECT_EQ(challenge.weekData.weekCoin, task.weekCoinCount);
    EXPECT_EQ(MaterialItemManager::Instance->GetMaterialCount(Planks), 3);
}

TEST(CarNeighbours, TheTripForAnAdvertCountsWhenTheLastFreeOneArrivesMeanwhile)
{
    CarGame game(8);
    const int most = MapMaterialSettingData::Instance->m_nFreeSendCarMaxNum;
    MapMaterialManager::Instance->m_saveData.m_nSendCarNum = most - 1;
    game.Open("UIMaterialCarBuyCount");
    game.Press("BtnAds");
    // The free trip arrives before the advert has been watched. With a maximum of 3 the count goes
    // 2, 3, 4, and the next trip brings it back to 3, where no countdown has to run.
    MapMaterialManager::Instance->AddCarCount(false, false, 1);
    WatchAdvert(game);
    EXPECT_EQ(CarData().m_nSendCarNum, most + 1);

    game.Run(1);
    game.Send();
    EXPECT_EQ(CarData().m_nSendCarNum, most);
    EXPECT_FALSE(
        CountDownManager::Instance->HasCountDown(CarData().KEY_FULL_COUNTDOWN, CountDownManager::CountDownType::Local));
}

TEST(CarNeighbours, AWonTripIsNotLostWhileNoneIsMissing)
{
    CarGame game(8);
    const int most = MapMaterialSettingData::Instance->m_nFreeSendCarMaxNum;
    MapMaterialManager::Instance->m_saveData.m_nSendCarNum = most;
    MergeReward(MergeReward::RewardType::MaterialCarNum, 1).Accept("Test");
    EXPECT_EQ(CarData().m_nSendCarNum, most + 1);
}

TEST(CarNeighbours, TooFewDiamondsBringAnOfferAndTheCarArrivesBehindIt)
{
    CarGame game(8);
    // With neither tickets nor diamonds the speed-up can't be paid, so its button leads to an
    // offer and the car stays on the road.
    MapMaterialManager::Instance->m_saveData.m_nAccelerateTicketNum = 0;
    game.User().UseDiamond(game.User().Diamond(), "Test");
    game.Send();
    game.Press("BbttonAccelerate");
    game.Press("ButtonDiamond");
    EXPECT_EQ(GlobalVars::PurchaseSource, "MaterialCarAccelerate");
    ASSERT_FALSE(game.Pop().empty() || game.Pop().starts_with("UIMaterialCar")) << game.Pop();
    EXPECT_TRUE(CarData().IsOrder(CarState::Running));

    // The time passes with the offer still on top; the arrival is shown once that is closed.
    game.Pass(game.Hours(0.5));
    Windows().ClosePop();
    game.RunUntil([&] { return game.Pop() == CarWindow; }); // the speed-up window has closed itself
    game.Run(1);
    EXPECT_TRUE(Windows().CurrentPop()->IsEventLocked()) << "during the arrival";
    game.RunUntil([&] { return game.Pop() == "UINewItem"; });
    game.CollectRewards();
    EXPECT_EQ(MaterialItemManager::Instance->GetMaterialCount(Planks), 3);
    EXPECT_TRUE(CarData().IsOrder(CarState::Wait));
    EXPECT_EQ(game.Pop(), "");
}

} // namespace fernhill::tests
