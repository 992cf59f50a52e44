/*
 * Plays the material car through its rules without screens: a trip is sent, waited for or sped up,
 * then claimed, and its photos fill albums. The helpers of the fixture are the steps of one trip,
 * used in the order Send, TakeItemsAway, Pass and Claim, with Begin before them. Kill closes the
 * game at any point between, so the tests also show what survives in the save. State is shared
 * through the managers' and tables' Instance pointers.
 */
#include "framework/time/CountDownManager.h"
#include "game/board/orders/ChainManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/car/rules/Install.h"
#include "game/car/rules/MapMaterialManager.h"
#include "game/core/player/LocalUser.h"
#include "game/core/util/GameRandom.h"
#include "simulation/RulesGame.h"

#include <gtest/gtest.h>

namespace fernhill::simulation {

namespace {

using RewardType = MergeReward::RewardType;
constexpr double Hour = 3600;
constexpr int Maps = 4, TripsADay = 5;
// Only the variable's presence counts, not its value.
const bool IsLong = std::getenv("FERNHILL_LONG_TESTS");

class MaterialCar : public testing::Test {
protected:
    MaterialCar() { InstallCarRules(); }
    // Any error that a test leaves behind fails it. A test that provokes one has to clear it
    // before it ends.
    ~MaterialCar() override { EXPECT_EQ(game.Errors(), std::vector<std::string>()); }

    static MapMaterialManager& Car() { return *MapMaterialManager::Instance; }
    static MapMaterialSettingData& Table() { return *MapMaterialSettingData::Instance; }
    static MergeLogic& Board() { return *MergeLogic::Instance; }

    void Begin(uint64_t seed = 1)
    {
        game.StartNewPlayer(seed);
        // Send puts the needed items into these two cells, so an order may ask for two items at
        // most.
        for (const int column : {0, 1}) // room for the needs
            Board().ClearCell({column, 0});
        GameSession::Instance->Create<MapMaterialManager>();
        MapMaterialManager::Instance->SetOpen();
    }

    // The car saves nothing at the end, so for it this is a kill.
    void Kill(double secondsAway)
    {
        // Only the countdowns are written here; changes to the car must already have been saved by
        // its own methods.
        CountDownManager::Instance->Save();
        Clocks& clocks = Frame::Current().Time();
        // The clock moves before the restart, so the new managers find that the time has passed
        // while they were away.
        clocks.SetVirtualUtc(clocks.DeviceUtc().AddSeconds(secondsAway));
        game.Restart();
        // The new manager has only loaded its data; this call brings a waiting order up to date.
        GameSession::Instance->Create<MapMaterialManager>().DealOldOrder();
        Pass(0);
    }

    void Pass(double seconds)
    {
        // The car updates before the time passes and again after the countdowns have seen it.
        // Pass(0) is therefore a full round of updates without any time.
        Car().Update();
        game.Pass(seconds);
        CountDownManager::Instance->Update();
        Car().Update();
    }

    void Send(int map)
    {
        Car().ChangeMap(map);
        EXPECT_FALSE(Car().Send()) << "the items are missing";
        // The needs go into the top row from the left, where TakeItemsAway later expects empty
        // cells.
        for (int column = 0; const MergeReward& need : CarData().m_orderData.value().m_listNeedItems)
            Board().SetMergeItem({column++, 0}, need.mergeId);
        ASSERT_TRUE(Car().Send());
        // The car is already on its way, so a second start is refused.
        EXPECT_FALSE(Car().Send());
    }

    void TakeItemsAway()
    {
        for (int frame = 0; frame < 2; ++frame) {
            Pass(0.3);
            Board().Update();
        }
        // Finishes delayed work and flying items at once instead of waiting for them.
        Board().Waiting().RunAll();
        game.Flights().RunAll();
        EXPECT_FALSE(Board().GetFreeItem({0, 0}) || Board().GetFreeItem({1, 0}));
    }

    std::vector<MergeReward> Claim()
    {
        // Copied before the claim, as the order need not hold them afterwards. The second claim
        // must fail, or a trip could be paid twice.
        const std::vector<MergeReward> rewards = CarData().m_orderData.value().m_listRewardItems;
        EXPECT_TRUE(Car().Claim());
        EXPECT_FALSE(Car().Claim());
        GameRewardManager::Instance->Finished();
        return rewards;
    }

    RulesGame game;
};

} // namespace

TEST_F(MaterialCar, SpeedUpsAndTripsCostWhatTheTableSays)
{
    Table().m_nAccelerateAddTime = 0; // counts as 1
    Begin();
    // No trip is under way, so the tickets are refused and all 30 remain.
    EXPECT_FALSE(MapMaterialManager::Instance->CoolTimeByTicket(5));
    EXPECT_EQ(Car().GetAccelerateCount(), 30);
    Send(0);
    Pass(100);
    // With one second a ticket, this is the time left in seconds, rounded up to whole tickets.
    EXPECT_EQ(CarData().m_orderData->TicketsToFinish(), 501);
    EXPECT_EQ(CarData().m_orderData->DiamondsToFinish(), 5);

    // The last price in the table repeats for further trips of the day.
    for (const int price : {10, 20, 40, 40}) {
        EXPECT_EQ(CarData().NextTripPrice(), price);
        Car().AddCarCount(true, false, 1);
    }
    // The added trips do not lift the number above 3.
    EXPECT_EQ(CarData().m_nSendCarNum, 3);
    Car().PerDayLogic();
    EXPECT_EQ(CarData().NextTripPrice(), 10);
    // With no prices in the table there is no price at all, which is not the same as a price of 0.
    Table().m_nDiamondSendCar.clear();
    EXPECT_FALSE(CarData().NextTripPrice());
}

TEST_F(MaterialCar, ClockThatIsSetBackLengthensNeitherTripNorRefill)
{
    Begin();
    Send(0);
    Pass(60);
    Clocks& clocks = Frame::Current().Time();
    clocks.SetVirtualUtc(clocks.DeviceUtc().AddSeconds(-9 * Hour));
    Pass(0);
    Pass(0);
    // Without a limit the trip would now take nine hours longer. The time left is cut to the full
    // length of the trip, so only the 60 seconds already travelled are lost.
    EXPECT_EQ(CarData().m_orderData->GetTimeSpan(), TimeSpan::Seconds(CarData().m_orderData->Destination().m_time));
    // The refill has not grown by nine hours either: one cooldown and a second later the trips are
    // full.
    Pass(Table().m_nFreeSendCarNumCD + 1);
    EXPECT_EQ(CarData().m_nSendCarNum, Table().m_nFreeSendCarMaxNum);
}

TEST_F(MaterialCar, TripsCatchUpAfterARestart)
{
    Table().m_nFreeSendCarNumCD = 60;
    // The countdown runs until all 3 trips are back, at 60 seconds each. With 90 seconds left two
    // are missing, which leaves 1; with 30 left one is missing, which leaves 2; a countdown that
    // ended long ago leaves all 3.
    for (const auto& [secondsLeft, trips] : {std::pair(90, 1), {30, 2}, {130, 3}, {-600, 3}}) {
        Begin();
        MapMaterialManager::Instance->m_saveData.m_nSendCarNum = 1;
        // Kill saves only the countdowns, so the changed number would be lost without this.
        CarData().Save();
        // The 1000 seconds added here are the ones that Kill takes away again.
        CountDownManager::Instance->StartCountDown(CarData().KEY_FULL_COUNTDOWN, secondsLeft + 1000,
                                                   CountDownManager::CountDownType::Local);
        Kill(1000);
        EXPECT_EQ(CarData().m_nSendCarNum, trips) << secondsLeft;
    }
}

TEST_F(MaterialCar, ARefillThatEndsWhileTheGameIsClosedBringsItsTripAlsoAfterAShortVisit)
{
    Begin();
    MapMaterialManager::Instance->m_saveData.m_nSendCarNum = 1;
    Send(0);
    Pass(0);
    // Each visit comes 1.5 hours after the last. The counts fit a refill that begins anew at the
    // visit that notices the end of the one before: the first ends after 2 hours and is seen at 3,
    // the next ends at 5 and is seen at 6, so the visit at 4.5 still finds 1.
    for (const int trips : {0, 1, 1, 2}) { // a refill takes two hours
        Kill(1.5 * Hour);
        EXPECT_EQ(CarData().m_nSendCarNum, trips);
    }
}

TEST_F(MaterialCar, AWaitingOrderForAChainThatHasRetiredOrIsStillToComeIsReplaced)
{
    constexpr int FlowerPots = 3, Flowers = 4, Wheels = 120, RetiresAt = 15;
    Begin();
    // An item's id is its chain times 100 plus its place in the chain, so 303 is the third flower
    // pot.
    Board().userMergeData.mergedInfos[FlowerPots * 100 + 3] = UserMergeData::Obtained;
    ChainManager::Instance->RefreshChainState(RetiresAt);
    ChainManager::Instance->TryDisuse();
    ASSERT_TRUE(ChainManager::Instance->IsDisusedItem(Flowers));

    for (const int group : {Flowers, Wheels}) {
        // Puts the chain straight into the waiting order, past the choice that a new order would
        // make.
        Car().m_saveData.m_orderData->m_listNeedItems = {{MergeReward::RewardType::MergeItem, 1, group * 100 + 4}};
        Car().DealOldOrder();
        EXPECT_NE(CarData().m_orderData.value().m_listNeedItems.at(0).mergeId / 100, group);
    }
}

TEST_F(MaterialCar, AnOldSaveFitsTheTable)
{
    game.StartNewPlayer(1);
    // The save knows one map with two slots, fewer than the table has. A slot with -1 holds no
    // photo.
    DB::SetString("DB_MapMaterialData", R"({"m_nSendCarNum": 3, "m_orderData": {"m_state": 0},
                                            "m_listMapPhoto": {"data": [{"datas": [2, -1]}]}})");
    GameSession::Instance->Create<MapMaterialManager>().DealOldOrder();
    EXPECT_FALSE(CarData().m_orderData) << "the car is closed";
    // True for a photo that is new to the album. Photo 1 is already there, so it only adds a copy.
    EXPECT_TRUE(Car().AddPhoto(309));
    EXPECT_FALSE(Car().AddPhoto(1));
    // The two copies from the save and the one just added bring 15 each, 45 together.
    EXPECT_EQ(Car().ExchangePhoto(0, 0), 45);
    EXPECT_EQ(Car().GetAlbum(Car().AllMaps).collected, 2);
}

TEST_F(MaterialCar, ADamagedSaveIsKeptAsideAndTheCarStartsAnew)
{
    Begin();
    const int trips = CarData().m_nSendCarNum, tickets = Car().GetAccelerateCount();
    // The text breaks off within a name, so it cannot be parsed.
    DB::SetString("DB_MapMaterialData", R"({"m_nSendCarNum": 1, "m_li)");
    game.Restart();
    GameSession::Instance->Create<MapMaterialManager>();
    // The car has the values of a new player and not the 1 that the damaged text begins with.
    EXPECT_EQ(CarData().m_nSendCarNum, trips);
    EXPECT_EQ(Car().GetAccelerateCount(), tickets);
    EXPECT_TRUE(DB::HasKey("DB_MapMaterialData_damaged"));
    EXPECT_EQ(game.Errors().size(), 1);
    game.StartNewPlayer(1); // forgets the error
}

TEST_F(MaterialCar, EverythingAddsUpOverAYear)
{
    Begin();
    // 8 days make 40 trips, a year makes 1825.
    const int tripCount = (IsLong ? 365 : 8) * TripsADay;
    int tickets = Car().GetAccelerateCount(), photos = 0, photoEnergy = 0;
    std::map<int, int> materials, albumsPaid;
    // About one call in twelve closes the game for up to two minutes. It stands between the steps
    // of a trip, so a step that forgets to save shows up in the sums below.
    const auto perhapsKill = [&] {
        if (GameRandom::Range(0, 12) == 0)
            Kill(GameRandom::Range(1, 120));
    };

    for (int trip = 0; trip < tripCount && !HasFailure(); ++trip) {
        const int map = trip % Maps, trips = CarData().m_nSendCarNum;
        ASSERT_TRUE(trips >= 1 && trips <= 3) << trip;
        Send(map);
        EXPECT_EQ(CarData().m_nSendCarNum, trips - 1);
        perhapsKill();
        TakeItemsAway();
        // The tickets are taken off the test's own count only if the car accepts them, and no more
        // are offered than it has.
        if (const int spent = std::min(tickets, GameRandom::Range(1, 9));
            MapMaterialManager::Instance->CoolTimeByTicket(spent))
            tickets -= spent;
        perhapsKill();
        // 24 hours for five trips are 4.8 hours each. One time in about ten the game is closed for
        // the whole of it.
        GameRandom::Range(0, 10) == 0 ? Kill(24 * Hour / TripsADay) : Pass(24 * Hour / TripsADay);
        perhapsKill();

        for (const MergeReward& reward : Claim()) {
            tickets += reward.type == RewardType::AccelerateCar ? reward.count : 0;
            photos += reward.type == RewardType::MapMaterialPhoto;
        }
        EXPECT_TRUE(trip != 2 || photos >= 2) << "the first and the third trip bring one";
        const int material = Table().m_listMapInfos[size_t(map)].m_item.mergeId;
        perhapsKill();
        // Each trip brings three of its map's material, so the expected total grows within the
        // comparison.
        EXPECT_EQ(MaterialItemManager::Instance->GetMaterialCount(material), materials[material] += 3);
        EXPECT_EQ(Car().GetAccelerateCount(), tickets);
        EXPECT_EQ(CarData().m_nAllSendCarNum, trip + 1);

        // Empties each slot after every trip, so that in the end each photo has been exchanged
        // exactly once.
        for (int slot = 0; slot < Car().GetAlbum(map).slots; ++slot)
            photoEnergy += Car().ExchangePhoto(map, slot);
        // Claimed after every trip, whether the album is full or not; the sum later shows that it
        // paid once at most.
        for (const int album : {map, Car().AllMaps})
            albumsPaid[album] += Car().ClaimAlbum(album);
        // All that could be exchanged or claimed has been, so nothing may ask for attention.
        EXPECT_FALSE(Car().HasBookDot());
    }
    EXPECT_EQ(photoEnergy, photos * 15);
    // After a year every album must have paid exactly once. The short run expects that only of
    // albums that are complete, and 0 of the others.
    for (const auto& [album, times] : albumsPaid)
        EXPECT_EQ(times, IsLong || Car().GetAlbum(album).IsComplete() ? 1 : 0) << album;
}

// Prints the days to each album at five trips a day to its place.
TEST_F(MaterialCar, AnAlbumFillsWithinThreeWeeks)
{
    Begin();
    const size_t players = IsLong ? 1000 : 41;
    for (int map = 0; map < Maps; ++map) {
        std::vector<int> days;
        while (days.size() < players) {
            // A data object of its own for each player, so the manager's saved state plays no part
            // and each player starts with no trips.
            MapMaterialManager::MapMaterialData data;
            std::set<int> photos;
            while (std::ssize(photos) < Car().GetAlbum(map).slots) {
                MapMaterialManager::MapMaterialOrderData order;
                order.ChangeMap(map);
                // Counted before the trip is finished, because DoFinish receives the data and the
                // number of the trip can decide about a photo.
                ++data.m_nAllSendCarNum;
                order.DoFinish(data);
                // A photo is the last reward of its trip. The set ignores copies, so only new
                // photos bring the album closer to its end.
                if (order.m_listRewardItems.back().type == RewardType::MapMaterialPhoto)
                    photos.insert(order.m_nEventID);
            }
            // Trips are rounded up to whole days: 6 trips give (6 + 4) / 5 = 2.
            days.push_back((data.m_nAllSendCarNum + TripsADay - 1) / TripsADay);
        }
        std::ranges::sort(days);
        std::cout << Format("| {0} | least {1} | median {2} | nine of ten {3} | most {4} |\n",
                            Table().m_listMapInfos[size_t(map)].m_key, days.front(), days[players / 2],
                            days[players * 9 / 10], days.back());
        // Only the median is held to three weeks; an unlucky player may take longer.
        EXPECT_LE(days[players / 2], 21);
    }
}

} // namespace fernhill::simulation
