/*
 * Drives rewarded adverts and interstitials through the windows a player would use, and checks
 * what they give, how often they may come and what keeps them away. The tests work on managers
 * that are reached through global instances, so they set the level, the energy and the daily flags
 * they depend on before they act. Days and cooldowns pass by long frames, by restarts with a time
 * span or by a shifted clock, not by real waiting.
 */
#include "engine/device/Web.h"
#include "game/board/rewards/HeartManager.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/core/text/Localization.h"
#include "game/shop/adverts/ExemptAdsManager.h"
#include "game/shop/adverts/UIMockADS.h"
#include "game/shop/store/StoreCheck.h"
#include "play/board_ui/BoardGame.h"
#include "services/ads/AdsAdapter.h"
#include "services/ads/AdsPlaySetting.h"
#include "support/Customer.h"

namespace fernhill::tests {

namespace {

int AdvertEnergy()
{
    return HeartManager::Instance->TotalGetAdsEnergy();
}

int WatchedToday(const std::string& point)
{
    return AdsPlaySetting::Instance->GetAdPlayData(point).perDayPlayCount;
}

// The first second lets an earlier window or advert finish, since the button in the panel has to
// be reachable.
void OpenEnergyWindow(Game& game)
{
    game.Run(1);
    game.Click("UIResPanel/ButtonHeart");
    WaitUntilClickable(game, "UIGetMoreHeart");
}

// Long frames: only the clock matters.
void Wait(Game& game, double seconds)
{
    // A wait is rounded up to whole steps: 310 seconds take 31 frames, and 5 seconds would still
    // take a full 10.
    constexpr double Step = 10;
    for (; seconds > 0; seconds -= Step)
        game.GetProgram().Step(Step);
}

// True when an interstitial follows.
bool Reach(Game& game, const std::string& moment)
{
    // Whether an advert follows is seen only by its window, which gets half a second to come up.
    ServicesHub::Instance->TryShowInsert(moment);
    game.Run(0.5);
    return IsWindowUp("UIMockADS");
}

} // namespace

TEST(Adverts, GiveEnergyAndABubbleOnlyWhenWatchedAndRenewTheNextDay)
{
    int requests = 0;
    // Counts requests instead of failing at once; the count has to be zero at the end, after a
    // kill and a change of day.
    Web::SetAnswers([&](const WebRequest&) { return ++requests, WebReply(); });
    BoardGame game(Game::NoPictures, 1);
    HeartManager::Instance->UseHeart("Test", HeartManager::Instance->HeartCount(), true);

    OpenEnergyWindow(game);
    game.Click("UIGetMoreHeart/AdsBtn");
    game.Run(1);
    // While an advert is up, another advert point is told that there is nothing to show.
    EXPECT_EQ(ServicesHub::Instance->AdvertResult("SkipCD"), ShowResult::AdsNotFill);
    game.Click("UIGetMoreHeart/ButtonClose"); // the advert takes this touch
    PressEscape(game);                        // and this key
    EXPECT_FALSE(IsWindowUp("UIMockADS"));
    // Leaving the advert early gives no energy and doesn't use up the day's turn, so the same
    // button works again below.
    EXPECT_EQ(std::pair(AdvertEnergy(), WatchedToday("AddHeart")), std::pair(0, 0));

    game.Click("UIGetMoreHeart/AdsBtn");
    WatchAdvert(game);
    OpenEnergyWindow(game);
    game.Click("UIGetMoreHeart/AdsDoubleBtn");
    WatchAdvert(game);
    // The first advert gives 40. The button then offers a second one for 60, and after that only
    // the disabled button is left.
    EXPECT_EQ(AdvertEnergy(), 40 + 60);

    OpenEnergyWindow(game);
    game.Click("UIGetMoreHeart/AdsBtn_Disable");
    EXPECT_EQ(game.Toast(), Localization::Get("UIGetMoreHeart_AdUseUp"));
    PressEscape(game);

    LocalUser::Current()->SetBubbleFreeTimes(100); // the free ones are used up
    game.PutBubble({6, 5}, BoardGame::Baguette);
    game.Tap({6, 5});
    game.Run(0.4);
    game.Press("BubbleAdsBtn");
    WatchAdvert(game);
    game.Run(1);
    EXPECT_FALSE(game.Board().GetMergeItem({6, 5})->IsBubble());

    game.Kill(TimeSpan::Seconds(10));
    game.RunToMap();
    // The day's counts must survive a kill. Three adverts were watched, but these two points show
    // one each: the doubled one isn't counted under "AddHeart".
    EXPECT_EQ(std::pair(WatchedToday("AddHeart"), WatchedToday("OpenBubble")), std::pair(1, 1));
    EXPECT_EQ(ServicesHub::Instance->AdvertResult("AddHeart"), ShowResult::CDErr);
    EXPECT_EQ(LocalUser::Current()->TotalAdsCount(), 3);

    // A day later the counts start again from zero and the advert is ready, although nothing else
    // has been reset.
    game.Restart(TimeSpan::Days(1));
    game.RunToMap();
    EXPECT_EQ(std::pair(WatchedToday("AddHeart"), WatchedToday("OpenBubble")), std::pair(0, 0));
    EXPECT_TRUE(ServicesHub::Instance->IsAdvertReady("AddHeart"));
    EXPECT_EQ(requests, 0);
    Web::SetAnswers(nullptr);
}

TEST(Adverts, OneInterstitialADayAtAnyOfFourMoments)
{
    Game game(Game::WithPictures);
    game.RunToMap();
    // One level short. The cooldown is waited out first, so that only the level can be the reason
    // for the refusal.
    DB::SetInt("MergeLevel", 13);
    Wait(game, 310); // the common cooldown after the start
    EXPECT_FALSE(Reach(game, "FinishTile"));

    DB::SetInt("MergeLevel", 14);
    // The adverts keep a level of their own beside the saved one, so both are raised.
    GameApp::Ads->SetLevel(14);
    for (const char* moment : {"FinishRoom", "LevelUp", "FinishTile", "CloseHeartUI"}) {
        // Clears the mark of today's interstitial, so that four moments can be tried within one
        // day. The advert sets it again, which is why the second attempt in the same round is
        // refused.
        ExemptAdsManager::Instance->SetPopInsertToday(false);
        ASSERT_TRUE(Reach(game, moment)) << moment;
        WaitUntilClickable(game, "UIMockADS");
        game.Picture("advert_between_scenes");
        CloseAdvert(game, "ContinueBtn");
        EXPECT_FALSE(Reach(game, "FinishTile")) << "a second one after " << moment;
    }

    // The last round has left the mark set. It holds through a restart on the same day and is gone
    // on the next, while the level stays.
    game.Restart();
    game.RunToMap();
    EXPECT_FALSE(ExemptAdsManager::IsOpenAble());
    game.Restart(TimeSpan::Days(1));
    game.RunToMap();
    EXPECT_TRUE(ExemptAdsManager::IsOpenAble());
    EXPECT_EQ(GameApp::Ads->GetLevel(), 14);
}

TEST(Adverts, AnInterstitialFollowsTheEnergyWindowOfAPlayerWithoutDiamonds)
{
    BoardGame game(Game::NoPictures, 14);
    GameApp::Ads->SetLevel(14);
    Wait(game, 310);
    game.CloseOthers();
    // With neither energy nor diamonds left, tapping the basket brings up the energy window by
    // itself, and closing that window is what leads to the interstitial.
    HeartManager::Instance->UseHeart("Test", HeartManager::Instance->HeartCount(), true);
    LocalUser::Current()->UseDiamond(LocalUser::Current()->Diamond(), "Test");
    game.Put({3, 3}, BoardGame::BakersBasket);
    game.Tap({3, 3});
    game.Tap({3, 3});
    WaitUntilClickable(game, "UIGetMoreHeart");
    PressEscape(game);
    ASSERT_TRUE(IsWindowUp("UIMockADS"));
    SkipAdvert(game);
    EXPECT_TRUE(ExemptAdsManager::Instance->PopInsertToday());

    OpenEnergyWindow(game); // this time the player has asked for it
    // Cleared so that today's limit can't be what holds the advert back; only the way the window
    // was opened differs.
    ExemptAdsManager::Instance->SetPopInsertToday(false);
    PressEscape(game);
    EXPECT_FALSE(IsWindowUp("UIMockADS"));
}

TEST(Adverts, APurchaseKeepsInterstitialsAwayForFifteenDaysAndTheCardUntilItsDate)
{
    Game game;
    game.RunToMap();
    DB::SetInt("MergeLevel", 14);
    // The days add up over the calls, since each starts from the clock as the last one left it:
    // 14.9 and then 0.2 make 15.1, just past the fifteen days.
    const auto isOpenAfter = [&](double days) {
        Clocks& clocks = game.GetProgram().GetFrame().Time();
        clocks.SetVirtualUtc(clocks.DeviceUtc().AddDays(days));
        return ExemptAdsManager::IsOpenAble();
    };
    ASSERT_TRUE(isOpenAfter(0));

    GamePurchase::OnPurchaseSuccess({.price = 1});
    EXPECT_FALSE(isOpenAfter(14.9));
    EXPECT_TRUE(GameApp::Ads->RemovedPopAds());
    EXPECT_TRUE(isOpenAfter(0.2));
    EXPECT_FALSE(GameApp::Ads->RemovedPopAds());

    ExemptAdsManager::Instance->Supplement();
    game.Restart();
    game.RunToMap();
    // Counted from the restart, 29 days are still covered and the thirtieth ends it.
    EXPECT_FALSE(isOpenAfter(29));
    EXPECT_TRUE(isOpenAfter(1));
}

TEST(Adverts, ThePostersTakeTurns)
{
    Game game(Game::WithPictures);
    game.RunToMap();
    for (int poster = 1; poster <= UIMockADS::PosterCount; ++poster) {
        ServicesHub::Instance->ShowAds("VideoTest", nullptr);
        // Only the second poster stays up long enough to pay: 5.5 seconds count as watched, 3.1
        // and 0.6 don't. That gives the total of 1 below.
        game.Run(poster == 2 ? 5.5 : poster == 1 ? 3.1 : 0.6);
        EXPECT_TRUE(Windows().Get<UIMockADS>()->transform->FindDeep(Format("Poster{0}", poster))->IsActiveInTree());
        game.Picture(Format("advert_{0}", poster));
        CloseAdvert(game, "CancelBtn");
    }
    EXPECT_EQ(GameApp::Ads->GetTotalVideoWatchCount(), 1); // the cross pays too, once the time is over

    AdsPlaySetting faulty;
    faulty.logicUnits = AdsPlaySetting::Instance->logicUnits;
    faulty.logicUnits.front().type = AdType::Insert;
    // This single change brings two complaints, so two edits make three.
    faulty.logicUnits.back().logicPoint += "_2";
    EXPECT_EQ(CheckAdvertRules(faulty).size(), 3u); // a wrong type, a missing point, a "_"
}

} // namespace fernhill::tests
