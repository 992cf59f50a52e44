/*
 * Checks when an advert may show, when its caller is paid and what is counted and reported. The
 * fixture starts an application with a scripted ad network and a small table of points, and waits
 * until the adapter is ready. Watch then plays one advert by raising the network's events in their
 * usual order, while Wait moves the clock past the cooldowns. Most tests set a rule first, since a
 * new table replaces the old one whole.
 */
#include "framework/data/CloudFlag.h"
#include "framework/platform/DeviceInfo.h"
#include "framework/time/CountDownManager.h"
#include "services/ads/AdsPlaySetting.h"
#include "services/ads/ApplovinAdapter.h"
#include "services/purchase/GamePurchase.h"
#include "support/RecordedAnalytics.h"
#include "support/TestGame.h"

namespace fernhill::tests {

namespace {

using Event = AdNetwork::Event;
using enum ShowResult;

double Now()
{
    return Frame::Current().Time().RealTime();
}

// Answers Initialize within the call itself and keeps the event callback, so a test decides
// through Raise when anything happens. Show does nothing: an advert counts as displayed only once
// the test says so.
struct ScriptedNetwork final : AdNetwork {
    void Initialize(Callback<const std::string&> onInitialized, Callback<const Event&> onEvent) override
    {
        raise = onEvent;
        onInitialized("NZ");
    }
    void Load(AdType type, const std::string&) override
    {
        if (type == AdType::Insert)
            insertLoads.push_back(Now());
    }
    bool IsReady(AdType, const std::string&) const override { return isReady; }
    void Show(AdType, const std::string&) override {}

    // The id "unit" is the one that the settings and the table give to both kinds of advert.
    void Raise(Event::Kind kind, AdType type, double revenue = 0) const { raise({kind, type, "unit", "Net", revenue}); }

    Callback<const Event&> raise;
    bool isReady = true;
    std::vector<double> insertLoads;
};

// Only "Point" can have a remote rule. The rule is read at each question, so a test may change it
// after the flags are loaded.
struct Flags final : CloudFlagInterface {
    int GetIntFlag(std::string_view, int defaultValue) override { return defaultValue; }
    std::string GetStringFlag(std::string_view key) override { return key == "Point" ? rule : ""; }
    std::string rule;
};

} // namespace

// A running application whose adapter knows "Point" and the unlimited "Video" and "Insert".
class Ads : public StoreTest {
protected:
    Ads()
    {
        run.RunUntilComplete();
        analytics = &RecordedAnalytics::Prepare();
        GamePluginSetting::AndroidSetting::Instance->adUnitInsertId = "unit";
        GamePluginSetting::AndroidSetting::Instance->adUnitVideoId = "unit";
        GameApp::Instance->Create<GamePurchase>();
        CountDownManager::Instance->StartWork();
        // A device with plenty of memory; the test of the small device lowers this to 1024.
        DeviceInfo::Instance->systemMemorySize = 4096;
        SetRule(AdType::Video, {});
        auto scripted = std::make_unique<ScriptedNetwork>();
        // Taken before the move below, which leaves the unique_ptr empty.
        network = scripted.get();
        ads = &GameSDKManager::Prepare<ApplovinAdapter>(std::move(scripted));
        RecordedAnalytics::StartAdapters();
        // Rules and events mean something only once the adapter has finished its start, so the
        // tests begin after it.
        run.RunUntil([this] { return ads->IsInitialized(); });
    }

    // DeviceInfo is shared by the tests of this program, so the changed size must not outlive this
    // one.
    ~Ads() override { DeviceInfo::Instance->systemMemorySize = m_realMemory; }

    // As a start of the game loads it.
    static void SetRule(AdType type, AdCondition condition)
    {
        auto table = std::make_unique<AdsPlaySetting>();
        table->logicUnits = {
            {type, "", "Point", condition}, {AdType::Video, "", "Video"}, {AdType::Insert, "", "Insert"}};
        table->adVideoId = table->adInsertId = "unit";
        table->OnRuntimeLoadComplete();
        AdsPlaySetting::SetInstance(std::move(table));
    }

    // True when the caller was paid.
    bool Watch(const std::string& point, bool toTheEnd = true)
    {
        // The adapter may keep the callback after this method has returned, so the flag is shared
        // instead of being a local that the callback would outlive.
        const auto isPaid = std::make_shared<bool>(false);
        // The events must carry the kind of advert that the point shows. The point has to be in
        // the table, as the unit is used without a check.
        const AdType type = ads->Setting().GetUnit(point)->type;
        ads->TrackLogicPoint(point);
        if (!ads->ShowAds(point, [isPaid] { *isPaid = true; }))
            return false;
        network->Raise(Event::Displayed, type);
        if (toTheEnd)
            network->Raise(Event::RewardReceived, type);
        // An interstitial has paid by now. A video pays only when it is hidden, even if its reward
        // was received before.
        EXPECT_EQ(*isPaid, type == AdType::Insert);
        network->Raise(Event::Hidden, type);
        return *isPaid;
    }

    void Wait(double seconds)
    {
        // The clock moves by the whole wait in one step. With the run below, a wait of 50 lasts
        // about 51.2 seconds, still short of a cooldown of 60.
        run->Step(seconds);
        run.Run(1.2); // the countdowns notice it
    }

    int Sent(std::string_view event)
    {
        // Events may still be queued; the count is right only after they have reached the
        // adapters. It covers the whole test, not the time since the last call.
        AnalyticsManager::Instance->Flush();
        return int(std::ranges::count(analytics->events, event, &AnalyticsEvent::name));
    }

    // Initialised before the constructor's body overwrites the size, so it holds the real one.
    const int m_realMemory = DeviceInfo::Instance->systemMemorySize;
    TestGame game;
    TestRun run{game};
    RecordedAnalytics* analytics;
    ScriptedNetwork* network;
    ApplovinAdapter* ads;
};

TEST_F(Ads, TheFirstOfTheNineChecksThatFailsDecides)
{
    constexpr AdType Video = AdType::Video, Insert = AdType::Insert;
    // Longer than the common cooldown that holds an interstitial back after a video.
    constexpr double AfterCommon = 301;
    // A case with "before" in its name breaks two rules at once, and its result tells which is
    // checked first. With watchCD 60 and perDayCount 1, one watch makes both refuse, and CountErr
    // shows that the count comes first. A window includes stageStart but not stageEnd: 5 to 10
    // allows level 9 and refuses 10.
    const struct {
        const char* what;
        AdType type;
        AdCondition condition;
        const char* watched; // before the wait, at level 5
        double wait;
        int level;
        bool isLoaded;
        ShowResult result;
    } cases[] = {
        {"no limit", Video, {}, "Point", 0, 5, true, Success},
        {"closed for good", Video, {.perDayCount = -1}, nullptr, 0, 5, true, CountErr},
        {"a day's count, before the cooldown", Video, {.watchCD = 60, .perDayCount = 1}, "Point", 0, 5, true, CountErr},
        {"a start's count", Video, {.perOpenCount = 1}, "Point", 0, 6, true, CountErr},
        {"a level's count", Video, {.perStageCount = 1}, "Point", 0, 5, true, CountErr},
        {"which a new level clears", Video, {.perStageCount = 1}, "Point", 0, 6, true, Success},
        {"the cooldown, before the level", Video, {.stageEnd = 6, .watchCD = 60}, "Point", 50, 6, true, CDErr},
        {"the cooldown is over", Video, {.watchCD = 60}, "Point", 60, 5, true, Success},
        {"below the window", Video, {.stageStart = 5, .stageEnd = 10}, nullptr, 0, 4, true, LevelErr},
        {"its last level", Video, {.stageStart = 5, .stageEnd = 10}, nullptr, 0, 9, true, Success},
        {"its end, before the spacing", Video, {.stageEnd = 10, .showSpace = 1}, "Point", 0, 10, true, LevelErr},
        {"the spacing, before the load", Video, {.showSpace = 1}, "Point", 0, 5, false, SpaceErr},
        {"not loaded", Video, {}, nullptr, 0, 5, false, AdsNotFill},
        {"just after the start", Insert, {}, nullptr, 0, 5, true, CDErr},
        {"not loaded wins over that", Insert, {}, nullptr, 0, 5, false, AdsNotFill},
        {"later", Insert, {}, nullptr, AfterCommon, 5, true, Success},
        {"after a video, loaded or not", Insert, {}, "Video", 0, 5, false, CDErr},
        {"long after a video", Insert, {}, "Video", AfterCommon, 5, true, Success},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.what);
        // What earlier cases saved must not decide this one.
        Preferences::DeleteAll();
        Wait(100); // for the last case's cooldown
        SetRule(one.type, one.condition);
        network->isReady = true;
        ads->SetLevel(5);
        // The advert before the wait must really have been shown, or the case would prove nothing.
        if (one.watched)
            ASSERT_TRUE(Watch(one.watched));
        Wait(one.wait);
        // Set after the watching, since a new level clears the level's count.
        ads->SetLevel(one.level);
        network->isReady = one.isLoaded;
        EXPECT_EQ(ads->GetResult("Point"), one.result);
    }
    EXPECT_EQ(ads->GetResult("Unknown"), LogicPointNotFound);
}

TEST_F(Ads, AnInterstitialWaitsLongOnASmallDeviceAndNeverShowsToABuyer)
{
    SetRule(AdType::Insert, {.watchCD = 30});
    // Gets past the common cooldown, so that only the rule and the memory decide below.
    Wait(301);
    DeviceInfo::Instance->systemMemorySize = 1024;
    ASSERT_TRUE(Watch("Point"));
    EXPECT_EQ(ads->GetResult("Insert"), Success); // no common cooldown after an interstitial
    // The rule asks for 30 seconds, yet with 1024 of memory the point still refuses after about
    // 591.
    Wait(590);
    EXPECT_EQ(ads->GetResult("Point"), CDErr);
    Wait(10);

    ads->TagPurchase();
    EXPECT_FALSE(Watch("Point"));
    EXPECT_TRUE(ads->HasLogicalPointBits("Point"));
    // The purchase stops interstitials only; a video can still be watched for its reward.
    EXPECT_TRUE(Watch("Video"));
}

TEST_F(Ads, OnlyAttemptsLowerTheSpacingAndASkippedVideoUsesUpNothing)
{
    SetRule(AdType::Video, {.showSpace = 2});
    // The skipped video pays nothing and starts no spacing, so the next attempt succeeds at once.
    EXPECT_FALSE(Watch("Point", false));
    EXPECT_TRUE(Watch("Point"));
    for (int asked = 0; asked < 5; ++asked)
        EXPECT_FALSE(ads->IsActive("Point"));
    // Two refused attempts use up the spacing of 2 and the third shows; the questions above
    // lowered nothing. Elements in braces are evaluated from left to right, so the three attempts
    // run in this order.
    EXPECT_EQ((std::vector{Watch("Point"), Watch("Point"), Watch("Point")}), (std::vector{false, false, true}));
}

TEST_F(Ads, ARemoteRuleAPayersRuleAndTheDaysCapReplaceTheUsualOne)
{
    Flags flags;
    CloudFlag::Load(flags);
    // A rule that cannot be parsed leaves the table's own, which has no limit.
    flags.rule = "{ damaged";
    EXPECT_EQ(ads->GetResult("Point"), Success);
    flags.rule = R"({"type": 2, "normalCondition": {"perDayCount": 1}})";
    EXPECT_TRUE(Watch("Point"));
    EXPECT_EQ(ads->GetResult("Point"), CountErr);

    // From here on the payer's rule counts: "Point" opens again although its remote count of 1 is
    // used up.
    GamePurchase::OnPurchaseSuccess({.price = 1});
    ads->Setting().purchaseConfig.perDayPlayTimes = 1;
    EXPECT_TRUE(Watch("Point"));
    // The day's cap spans the points. "Video" has no limit of its own, but the watch at "Point"
    // has used the cap of 1.
    EXPECT_EQ(ads->GetResult("Video"), CountErr);
}

TEST_F(Ads, FailedLoadsAreRetriedAfterAGrowingDelay)
{
    // Measures the seconds from a failure to the next load. The limit of 100 ends the loop if no
    // load comes, and the result then matches no expected delay.
    const auto delayAfterFailure = [this] {
        const double failedAt = Now();
        network->insertLoads.clear();
        network->Raise(Event::LoadFailed, AdType::Insert);
        while (network->insertLoads.empty() && Now() - failedAt < 100)
            run->Step(0.25);
        // Steps of 0.25 can overshoot the load. Taking off 0.1 first keeps a measured 2.25 at
        // 2.15, which rounds to 2.
        return int(std::round(Now() - failedAt - 0.1));
    };
    // The delay doubles with each failure and stays at 64; a successful load takes it back to 2.
    for (const int delay : {2, 4, 8, 16, 32, 64, 64})
        EXPECT_EQ(delayAfterFailure(), delay);
    network->Raise(Event::Loaded, AdType::Insert);
    EXPECT_EQ(delayAfterFailure(), 2);
}

TEST_F(Ads, RevenueIsReportedFromTenCentsOnAndOldCountsAreTakenOver)
{
    // The payments add up to 0.09, as zero and negative ones are ignored. The next 0.03 makes
    // 0.12, which is reported once and empties the waiting sum while the total keeps it.
    for (const double revenue : {0.03, 0.0, -1.0, 0.03, 0.03})
        network->Raise(Event::RevenuePaid, AdType::Video, revenue);
    EXPECT_EQ(Sent("AdsRevenue"), 0);
    network->Raise(Event::RevenuePaid, AdType::Insert, 0.03);
    EXPECT_EQ(Sent("AdsRevenue"), 1);
    EXPECT_FLOAT_EQ(DB::GetFloat("ApplovinRevenueTotal"), 0.12f);
    EXPECT_EQ(DB::GetFloat("ApplovinRevenue"), 0);

    // The old count is a text. Three more videos take it from 9 to 12, and passing 10 sends that
    // one event.
    Preferences::Set("ADS_V_COUNT", "9");
    for (int i = 0; i < 3; ++i)
        Watch("Video");
    EXPECT_EQ(ads->GetTotalVideoWatchCount(), 12);
    EXPECT_EQ(Sent("ADS_V_COUNT_10"), 1);
}

} // namespace fernhill::tests
