/*
 * Checks which events reach the analytics services, in what form and when, with a recorder in the
 * place of those services. Prepare launches the game and gets the recorder, Start starts the
 * adapters, and Sent runs the game past a flush and empties the recorder into lines of text, so a
 * second Sent shows what came since the first. Another Prepare within a test is a restart.
 */
#include "engine/base/records/Json.h"
#include "services/ServicesTest.h"
#include "services/analytics/StatisticsFile.h"
#include "support/RecordedAnalytics.h"

namespace fernhill::tests {

namespace {

class AnalyticsTest : public ServicesTest {
protected:
    void Prepare(TimeSpan later = {})
    {
        Launch(later);
        sink = &RecordedAnalytics::Prepare();
    }

    // Returns what was sent at the start.
    Texts Start()
    {
        RecordedAnalytics::StartAdapters();
        return Sent();
    }

    // What arrives within the next flush, as "Service event name: value, ".
    Texts Sent(std::string_view containing = {})
    {
        // Events leave twice a second, so 0.6 s holds at least one flush.
        run->Run(0.6);
        Texts lines;
        // This empties the recorder, so events without the wanted text are gone for later calls
        // too.
        for (const AnalyticsEvent& event : std::exchange(sink->events, {})) {
            const std::string line = event.service + " " + event.name + " " + ShuShuSDK::ParseStr(event.data);
            // Cuts the separator behind the last value, and the space behind a name without
            // values: "AnalyticsGA Nothing " loses its last character.
            if (line.find(containing) != std::string::npos)
                lines.push_back(line.substr(0, line.find_last_not_of(", ") + 1));
        }
        return lines;
    }

    bool Reports()
    {
        Start();
        ShuShuSDK::Track_SignDay(1);
        return !Sent("sign_day").empty();
    }

    static ThinkingAnalyticsSettingData& Settings() { return *ThinkingAnalyticsSettingData::Instance; }

    RecordedAnalytics* sink = nullptr;
};

TEST_F(AnalyticsTest, EventsWaitForAnAdapterThatStartsLate)
{
    Prepare();
    sink->installData.reset();
    AnalyticsManager::LogEvent<AnalyticsGA>("Early", 3);
    AnalyticsManager::LogEvent<AnalyticsFB>("Early");
    ShuShuSDK::Track("Early");
    Start();
    // Adapters that wait in vain time out one after another. At 15 s each, the limit that
    // RegistryTest shows, three of them take 45 s.
    run->Run(50);
    EXPECT_EQ(Sent("Early"), Texts{"AnalyticsFB Early value_to_sum: 0"});
    EXPECT_EQ(Logged({"InitTimeOut"}).size(), 3u) << "three adapters need the install data";

    // A time-out isn't final: once the data is there, the adapter becomes ready and sends what has
    // waited for it.
    sink->installData = Properties({{"af_status", "Organic"}});
    run->Run(0.3);
    EXPECT_EQ(Sent("Early"), Texts{"AnalyticsGA Early value: 3"});
}

TEST_F(AnalyticsTest, SumsLeaveAtTheLatestThresholdAndOnlyTwiceASecond)
{
    Prepare();
    Start();
    AnalyticsManager::LogSumEvent<AnalyticsGA>("Heart", 5, 20);
    AnalyticsManager::LogSumEvent<AnalyticsGA>("Nothing", 0, 20);
    // Heart stands at 5 of 20 and stays, while a sum of 0 leaves at once and without a value.
    EXPECT_EQ(Sent(), Texts{"AnalyticsGA Nothing"});
    // 5 + 5 = 10 reaches the new threshold of 9. AnalyticsAF has a sum of its own, 1 of 9, which
    // stays.
    AnalyticsManager::LogSumEvent<AnalyticsGA>("Heart", 5, 9);
    AnalyticsManager::LogSumEvent<AnalyticsAF>("Heart", 1, 9);
    EXPECT_EQ(Sent(), Texts{"AnalyticsGA Heart value: 10"});

    // 30 frames of 0.125 s are 3.75 s. Two flushes a second make 7.5 of them, so 7 or 8 pass.
    int flushes = 0;
    for (int frame = 0; frame < 30; ++frame) {
        AnalyticsManager::LogEvent<AnalyticsGA>("Tap");
        (*run)->Step(0.125);
        flushes += !std::exchange(sink->events, {}).empty();
    }
    EXPECT_NEAR(flushes, 7.5, 0.5);
}

TEST_F(AnalyticsTest, EachAdapterTranslatesForItsService)
{
    Prepare();
    Start();
    const AnalyticsData mixed = Properties({{"a", 1}, {"b", 2.5}, {"c", "x"}, {"d", Texts{"p", "q"}}});
    const AnalyticsManager::RevenueEvent purchase{
        .eventName = "purchase",
        .value = 4.99f,
        .currency = "XTS",
        .source = "Shop",
        .title = "Gems",
        .type = "Pack",
        .receipt = R"({"Payload": "{\"json\": \"data\", \"signature\": \"signed\"}"})"};
    AnalyticsManager::LogEvent<AnalyticsFirebase>("Mixed", mixed);
    AnalyticsManager::LogPurchaseRevenue<AnalyticsAF>(purchase);
    AnalyticsManager::LogPurchaseRevenue<AnalyticsFB>(purchase);
    AnalyticsManager::LogPurchaseRevenue<AnalyticsGA>(purchase);
    // A payload without a receipt and signature gives no event but the one logged error below.
    AnalyticsManager::LogPurchaseRevenue<AnalyticsGA>({.receipt = R"({"Payload": "{}"})"});
    // Revenue of 0 is dropped. The tiny one arrives in plain digits, not with an exponent.
    for (const double revenue : {0.0, 0.00001})
        AnalyticsManager::LogAdsRevenue<AnalyticsFirebase>({.eventName = "ad", .revenue = revenue, .currency = "USD"});

    // The order is by adapter, not by call. AnalyticsGA gets the price in hundredths, 4.99 as 499,
    // and the receipt taken out of the JSON text inside the JSON.
    EXPECT_EQ(Sent(), (Texts{"AnalyticsAF af_purchase af_currency: USD, af_revenue: 4.99, af_quantity: 1",
                             "AnalyticsFirebase Mixed a: 1, b: 2.5, c: x, LT: 1",
                             "AnalyticsFirebase ad currency: USD, value: 0.00001, coupon: AdsRevenue",
                             "AnalyticsFB purchase value: 4.99, currency: XTS",
                             "AnalyticsGA business currency: USD, amount: 499, item_type: Pack, item_id: Gems, "
                             "cart_type: Shop, receipt: data, signature: signed"}));
    EXPECT_EQ(Logged({"LogRevenueEvent error"}).size(), 1u);
}

TEST_F(AnalyticsTest, TheInstallSourceBecomesADimension)
{
    const struct {
        const char *status, *source, *dimension;
    } cases[] = {{"ORGANIC", "facebook", "Organic"},
                 {"Non-organic", " Facebook Ads ", "Facebook"},
                 {"Non-organic", "googleadwords_int", "Adwords"},
                 {"Non-organic", " ", "Other"}};
    for (const auto& install : cases) {
        Prepare();
        sink->installData = Properties({{"af_status", install.status}, {"media_source", install.source}});
        // Not Start, whose Sent would already take the dimension out of the recorder.
        RecordedAnalytics::StartAdapters();
        EXPECT_EQ(Sent("dimension"), Texts{std::string("AnalyticsGA user_set dimension1: ") + install.dimension});
    }
}

TEST_F(AnalyticsTest, TheSampleIsDrawnOnceAndKept)
{
    // At 0 percent the save is left out of the sample, and DB::Save keeps that. At 100 percent the
    // next launch stays silent too, because the stored decision counts and not a new draw.
    for (const int percent : {0, 100}) {
        Prepare();
        Settings().samplingVersion = 0;
        Settings().percent = percent;
        EXPECT_FALSE(Reports()) << percent;
        DB::Save();
    }
    Prepare();
    // With no stored decision and samplingVersion left as it is, the save counts as older than the
    // sampling, so even 0 percent doesn't silence it.
    DB::DeleteKey("UseMergeThinkingAnalytics");
    Settings().percent = 0;
    EXPECT_TRUE(Reports()) << "installed before sampling began";
}

TEST_F(AnalyticsTest, ASaveThatWasInDevelopModeNeverReportsAgain)
{
    Prepare();
    ASSERT_TRUE(Reports());
    ShuShuSDK::OnOpenDev();
    ShuShuSDK::Track_SignDay(2);
    EXPECT_EQ(Sent(), Texts{"ShuShuSDK user_set IsDev: True"});
    DB::Save();
    Prepare();
    EXPECT_FALSE(Reports());
}

TEST_F(AnalyticsTest, ValuesHaveTheirForms)
{
    Prepare();
    Start();
    ShuShuSDK::SetUser_curr_level(3);
    ShuShuSDK::SetUser_curr_level(4);
    ShuShuSDK::Track_LittleGame_Progress("Ball", 0.46f);
    ShuShuSDK::Track_Dbg_hotupd_end(3, 5, "success", {});
    // The two levels have become one user_set with the last value, behind the events. 0.46 is
    // rounded to one decimal, and the versions 3 and 5 are counted from 100000.
    EXPECT_EQ(Sent(), (Texts{"ShuShuSDK LittleGameProgress Name: Ball, Progress: 0.5",
                             "ShuShuSDK Dbg_hotupd_end old_data_version: 100003, new_data_version: 100005, "
                             "end_types: success, bundle_list:",
                             "ShuShuSDK user_set curr_level: 4"}));
    // 20010 is 2 * 10000 + 0 * 100 + 10.
    EXPECT_EQ(ShuShuSDK::ConvertToVersionString(20010), "2.0.10");
    EXPECT_EQ(ShuShuSDK::TimeText(DateTime::Of(2026, 3, 1, 9).AddSeconds(0.05)), "2026-03-01 09:00:00.050");
}

TEST_F(AnalyticsTest, ResourceSumsSurviveARestartAndLeaveWhenDue)
{
    Prepare();
    Start();
    ShuShuSDK::Track_resource_change("Diamond", "Quest", "Add", 10, 110);
    ShuShuSDK::Track_resource_change("Diamond", "Quest", "Add", 5, 115);
    EXPECT_EQ(Sent(), Texts{});

    Prepare(TimeSpan::Seconds(70));
    EXPECT_NE(Files::Read(m_folder.Path() / "preferences.json").value_or("").find("Diamond&Quest"), std::string::npos);
    Settings().oldUserDuration = 600;
    Start();
    // Stored sums have & between resource and reason, as in Diamond&Quest, so a reason with an &
    // of its own must come back whole.
    ShuShuSDK::Track_resource_change("Star", "R&D", "Use", 3, 5);
    const std::string start = "ShuShuSDK resource_change resource_type: ";
    EXPECT_EQ(Sent(),
              (Texts{start + "Diamond, change_reason: Quest, change_type: Add, change_num: 15, change_after: 115",
                     start + "Star, change_reason: R&D, change_type: Use, change_num: 3, change_after: 5"}));

    // 590 s and the 0.6 s of Sent stay below the 600 s set above; 20 s more go past them.
    for (const auto& [wait, events] : {std::pair(590, 0u), std::pair(20, 1u)}) { // the store is old now
        run->Run(wait);
        ShuShuSDK::Track_resource_change("Star", "Quest", "Add", 1, 6);
        EXPECT_EQ(Sent().size(), events);
    }
}

TEST_F(AnalyticsTest, TheStatisticsKeepTheNewestRecordsInTwoBoundedFiles)
{
    constexpr size_t Limit = 2000;
    constexpr int Records = 100;
    Launch();
    {
        StatisticsFile file(Limit);
        for (int i = 0; i < Records; ++i)
            file.Send({"Service", "line\nbreak", Properties({{"i", i}, {"price", 4.99f}})});
    }
    std::string text;
    for (const char* name : {"statistics.old.jsonl", "statistics.jsonl"}) {
        const std::string part = Files::Read(StatisticsFile::Folder() / name).value();
        EXPECT_LE(part.size(), Limit);
        text += part;
    }
    const Texts lines = Split(text, '\n', false);
    EXPECT_GT(text.size(), Limit);
    // The lines must be the last ones without a gap: if 30 are left, they are 70 to 99.
    for (int i = Records - int(lines.size()); const std::string& line : lines) {
        const Value properties = Value::Parse(line)["properties"];
        EXPECT_EQ(properties["i"].AsInt(), i++);
        // 4.99f widened to a double is about 4.98999977, so the file has to hold the short decimal
        // form.
        EXPECT_EQ(properties["price"].AsDouble(), 4.99);
    }
}

} // namespace
} // namespace fernhill::tests
