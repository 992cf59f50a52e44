/*
 * Checks which used-up or collected things the game forgets when the clock is changed, and which
 * it keeps. Each feature is a pair of functions, one that uses it and one that asks whether the
 * game still knows, and the tables sort them into those that begin anew each day and those that
 * last longer. The first test restarts the game through a series of clocks and compares every
 * feature with what the row expects. The other two change the clock while the game runs.
 */
#include "game/car/rules/MapMaterialManager.h"
#include "game/events/bingo/BingoManager.h"
#include "game/events/calendar/RewardCalenderManager.h"
#include "game/events/cards/rules/CardSeasonManager.h"
#include "game/events/challenge/WeekChallengeManager.h"
#include "game/events/ladder/InfiniteRewardManager.h"
#include "game/events/order_bonus/TaskDailyRewardManager.h"
#include "game/little_games/game/LittleGameManager.h"
#include "game/ranking/race/AllLocalRankingManager.h"
#include "game/shop/adverts/ExemptAdsManager.h"
#include "game/shop/gifts/EnergyGiftManager.h"
#include "game/shop/gifts/WeeklyGiftManager.h"
#include "game/shop/market/DailyRewardManager.h"
#include "game/shop/pass/BattlePassManager.h"
#include "game/shop/piggy/PiggyBankManager.h"
#include "play/shop/ShopGame.h"
#include "services/ads/AdsPlaySetting.h"

namespace fernhill::tests {
namespace {

LocalRankingManager& PostRound()
{
    return AllLocalRankingManager::Instance->GetLocalRankingManager(EActivityType::A1);
}

LittleGameArchive* LittleGame()
{
    LittleGameCtrl* const game = LittleGameManager::Instance->GameCtrl.get();
    return game && !game->IsOver() ? &game->gameArchive() : nullptr;
}

// What the player has used up or collected, and whether the feature still knows it.
struct Feature {
    const char* name;
    // The first function has to do enough that the second turns true. Both are plain function
    // pointers, so the lambdas in the tables cannot capture and reach the game through its shared
    // instances.
    void (*use)();
    bool (*isUsed)();
};

const Feature EveryDay[] = {
    {"calendar",
     [] {
         RewardCalenderManager& calendar = *RewardCalenderManager::Instance;
         // Sets the date without a claim, so no reward has to be collected. The date alone makes
         // the day count as claimed.
         calendar.CurrentData.SetSignDate(Frame::Current().Time().DeviceLocal().Midnight());
         calendar.CurrentData.Save();
     },
     [] { return RewardCalenderManager::Instance->IsClaimToday(); }},
    {"daily gifts", [] { DailyRewardManager::Instance->SetState(0, true); },
     [] { return DailyRewardManager::Instance->IsClaimed(0); }},
    {"good deeds", [] { WeekChallengeManager::Instance->dayData.diamondCount = 1; },
     [] { return WeekChallengeManager::Instance->dayData.diamondCount > 0; }},
    {"happy hour", [] { TaskDailyRewardManager::Instance->StartCountDown(); },
     [] { return !TaskDailyRewardManager::Instance->IsWaiting(); }},
    {"energy gift", [] { DB::SetInt("EnergyGiftCount", 1); }, [] { return EnergyGiftManager::BuyCount() > 0; }},
    {"gift of the day", [] { DB::SetInt("WeeklyGift_BoughtToday", 1); }, &WeeklyGiftManager::BoughtToday},
    {"energy adverts", [] { HeartManager::Instance->OnWatchAds(); },
     [] { return HeartManager::Instance->WatchAdsTime() > 0; }},
    {"energy price", [] { DB::SetInt("AddHeartTime", 1); }, [] { return HeartManager::Instance->GetBuyCount() > 0; }},
    {"advert limits", [] { AdsPlaySetting::Instance->Record("OpenBubble"); },
     [] { return AdsPlaySetting::Instance->GetAdPlayData("OpenBubble").perDayPlayCount > 0; }},
    {"interstitial", [] { ExemptAdsManager::Instance->SetPopInsertToday(true); },
     [] { return ExemptAdsManager::Instance->PopInsertToday(); }},
    {"balloons", [] { DB::SetList("HotAirBalloonAppearedTaskId", std::vector{7001}); },
     [] { return !DB::GetList<int>("HotAirBalloonAppearedTaskId").empty(); }},
    {"side orders", [] { GameApp::StartPerDayLogic("RefreshSubTaskFinishCount"); },
     [] { return DB::GetString("EveryDayFlag").find("RefreshSubTaskFinishCount") != std::string::npos; }},
    {"lorry trips", [] { MapMaterialManager::Instance->AddCarCount(true, false, 0, true); },
     [] { return CarData().m_nDiamondSendCarNum > 0; }},
};

const Feature ForLonger[] = {
    {"week of good deeds", [] { WeekChallengeManager::Instance->weekData.weekCoin = 1; },
     [] { return WeekChallengeManager::Instance->weekData.weekCoin > 0; }},
    {"bingo", [] { BingoManager::Instance->SetGroupIndex(0); }, [] { return BingoManager::Instance->IsBeginBingo(); }},
    {"ladder", [] { DB::SetInt("InfiniteReward_GetCount", 2); },
     [] { return InfiniteRewardManager::HasPeriod() && InfiniteRewardManager::GotRewardCount() > 0; }},
    {"little game",
     [] {
         // A game that is over but not settled is settled first. If no running game follows,
         // nothing is set and the feature stays unused.
         if (LittleGameManager::Instance->GameCtrl && !LittleGame())
             LittleGameManager::Instance->Settlement({}); // as the week's last window does
         if (LittleGame())
             LittleGame()->m_nBuyGift = 1;
     },
     [] { return LittleGame() && LittleGame()->m_nBuyGift > 0; }},
    {"race", [] { PostRound().AddScore(1); }, [] { return PostRound().GetSelf() && PostRound().GetSelf()->score > 0; }},
    {"card album",
     [] {
         CardSeasonManager& cards = *CardSeasonManager::Instance;
         if (cards.IsActive() && !cards.IsRunning())
             cards.Settlement(); // as the season's last window does
         cards.TestCardPackage(1, 1);
     },
     [] { return CardSeasonManager::Instance->IsRunning() && CardSeasonManager::Instance->GetSeasonProgress() > 0; }},
    {"season pass", [] { BattlePassManager::Instance->OnGetExp(1); },
     [] { return BattlePassManager::Instance->CurrentData && BattlePassManager::Instance->CurrentData->exp > 0; }},
    {"pig", [] { PiggyBankManager::Instance->OnDev(1); }, [] { return PiggyBankManager::Instance->CurDiamond() > 0; }},
    {"ad-free card", [] { ExemptAdsManager::Instance->Supplement(); },
     [] { return ExemptAdsManager::Instance->HasCard(); }},
};

// The player uses everything, closes the game and opens it by a clock that was changed.
TEST(ClockChanges, NeitherStopWhatBeginsAnewNorEndWhatHasBegun)
{
    // An hour into a Monday on which a card season begins, too.
    const DateTime monday = DateTime::Of(2026, 6, 22, 1), year2027 = monday.AddDays(365);
    // Kept means still used after the restart, New means unused again. Whatever makes no demand,
    // and is given for the longer features only.
    enum Expected { Kept, New, Whatever };
    // The moves build on each other: each starts from the clock and the state that the last one
    // left. The first goes from one in the morning to ten on Sunday evening and the second to a
    // minute past one, and neither may give the player a new day.
    const struct {
        const char* what;
        DateTime now;
        Expected day, longer;
    } moves[] = {
        {"three hours back over midnight", monday.AddSeconds(-3 * 3600), Kept, Kept},
        {"midnight once more", monday.AddSeconds(60), Kept, Kept},
        {"an empty clock battery", DateTime::Of(1970, 1, 1, 0, 5), New, Whatever},
        {"the next day, with the right time", monday.AddDays(1), New, Kept},
        {"a year ahead", year2027, New, New},
        {"back again", monday.AddDays(1).AddSeconds(7200), New, Whatever},
        {"two months later", monday.AddDays(61), New, New},
    };

    ShopGame game(15, Game::NoPictures, 20);
    const auto goTo = [&](DateTime now) {
        // Restart takes a span, so the target is turned into the distance from the present device
        // time, negative when the clock goes back.
        game.Restart(now - Frame::Current().Time().DeviceUtc());
        game.Enter();
        game.Run(2);
    };
    goTo(monday);
    game.RunUntil([] { return PostRound().IsActive(); });
    for (const Feature& feature : EveryDay)
        EXPECT_FALSE(feature.isUsed()) << feature.name << " at first";
    for (const auto& [what, now, day, longer] : moves) {
        SCOPED_TRACE(what);
        for (const auto features : {std::span<const Feature>(EveryDay), std::span<const Feature>(ForLonger)}) {
            for (const Feature& feature : features) {
                // Only what is unused is used again. What a move has kept thus goes on into the
                // next one as it was, and is put to the test there too.
                if (!feature.isUsed())
                    feature.use();
            }
        }
        goTo(now);
        for (const Feature& feature : EveryDay)
            EXPECT_EQ(feature.isUsed(), day == Kept) << feature.name;
        for (const Feature& feature : ForLonger)
            EXPECT_TRUE(longer == Whatever || feature.isUsed() == (longer == Kept)) << feature.name;
    }
}

TEST(ClockChanges, AClockSetBackDuringPlayLeavesWhatTheNextStartFinds)
{
    constexpr int Ahead = 56;
    ShopGame game(15, Game::NoPictures, Ahead);
    const auto ends = [&] {
        game.CloseOthers();
        game.Run(2);
        return std::tuple(InfiniteRewardManager::LastEndDate(), BattlePassManager::Instance->CurrentData->finishTicks,
                          CardSeasonManager::Instance->GetSeasonCountdownStr(),
                          LittleGame() ? LittleGame()->endTicks : 0);
    };
    // The result is dropped: this call only lets the events begin by the clock that runs ahead.
    ends();
    game.Pass(TimeSpan::Days(-Ahead));
    // Read while the game still runs under the clock set back, and compared below with what a
    // fresh start by the same clock works out. A difference would mean that play and start follow
    // different rules.
    const auto found = ends();
    game.Restart();
    game.Enter();
    EXPECT_EQ(ends(), found);
}

TEST(ClockChanges, ADayThatBeginsDuringPlayRenewsEverythingOnce)
{
    ShopGame game(15);
    game.CloseOthers();
    for (const Feature& feature : EveryDay)
        feature.use();
    game.Open("UIEnergyGift");
    // Takes the clock into the next day while the window is open. The gift's count has to be back
    // at 0 even before the window closes.
    game.Pass(game.Hours(14.1));
    EXPECT_EQ(EnergyGiftManager::BuyCount(), 0);
    DB::SetInt("EnergyGiftCount", 1); // sold under this window, which holds the login day up
    game.CloseOthers();
    game.Run(2);
    // The gift bought after midnight must still count when the window closes and the day's steps
    // run late. If they reset it again, it would be renewed twice for one day. Everything else has
    // to be unused.
    for (const Feature& feature : EveryDay)
        EXPECT_EQ(feature.isUsed(), feature.name == std::string_view("energy gift")) << feature.name;
}

} // namespace
} // namespace fernhill::tests
