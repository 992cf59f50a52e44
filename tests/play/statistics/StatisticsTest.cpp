/*
 * Plays the opening minutes of the game and then reads back the lines it has written to the
 * statistics file, comparing the names and types of their properties with a table. Game events and
 * user properties come through the same file, so the loop over the records sorts them: user
 * properties are merged into one value, events are counted and checked. The second test lets a
 * child process crash and starts a new game on the folder which that process has left, to look at
 * the save and the crash report.
 */
#include "engine/base/records/Json.h"
#include "engine/device/Web.h"
#include "game/core/player/LocalUser.h"
#include "services/analytics/StatisticsFile.h"
#include "services/crash/CrashFiles.h"
#include "support/Pupil.h"

#include <csignal>
#include <sys/resource.h>

namespace fernhill::tests {

namespace {

// The product analytics' events that the main game sends, with their own properties. A letter tells each one's type:
// whole number, real number, text, truth value.
const std::map<std::string, std::string> Catalogue{
    {"ta_app_install", ""},
    {"ta_app_start", ""},
    {"ta_app_end", ""},
    {"register", ""},
    {"login", "last_login_time:t is_first:b"},
    {"logout", "#duration:i"},
    {"first_enter_map", ""},
    {"first_merge", "times:i"},
    {"Unlock_space", "space_num_after:i space_id:t"},
    {"Unlock_storage_space", "storage_space_num:i"},
    {"task_finish", "task_id:i task_type:t task_difficulty:i"},
    {"resource_change", "resource_type:t change_reason:t change_type:t change_num:i change_after:i"},
    {"disuse_tree", "groupId:i state:t type:t"},
    {"get_item_source", "source:t itemId:i value:i"},
    {"AddBubble", "GoodID:i GoodName:t"},
    {"OpenBubble", "GoodID:i GoodName:t AdsOpen:i DiamondOpen:i Value:i"},
    {"Merge_levelUp",
     "level:i current_diamond:t current_energy:t current_coin:t total_get_energy:t total_spend_enery:t "
     "total_get_free_diamond:t total_get_ads_diamond:t total_buy_diamond:t total_spend_diamond:t total_buy_energy:t "
     "total_get_ads_energy:t total_ads_count:t total_pay_usd:t total_pay_count:t total_buy_coin:t total_coin:t "
     "total_get_free_coin:t total_get_ads_coin:t current_material_num:t"},
};
// Joined with a space to the event's own list. An event with an empty list, such as
// "ta_app_start", must therefore carry exactly these six.
constexpr char OfEveryEvent[] = "curr_pay:r pay_times:i curr_level:i curr_energy:i client_version:t data_version:i";

using Names = std::set<std::string>;

// Writes the properties in the notation of the table: a whole number under "times" becomes
// "times:i". Comparing sets ignores the order but still catches a missing, an additional or a
// differently typed property.
Names TypedNames(const Value& properties)
{
    using enum Value::Kind;
    // at() throws for a kind that isn't listed, so a nested object or a null among the properties
    // fails the test instead of slipping through.
    static const std::map<Value::Kind, std::string> letters{{Int, ":i"}, {Float, ":r"}, {Text, ":t"}, {Bool, ":b"}};
    Names names;
    for (const auto& [name, value] : properties.Members()) {
        if (name != "curr_energy_state") // only once the map has loaded
            names.insert(name + letters.at(value.GetKind()));
    }
    return names;
}

Names Words(const std::string& text)
{
    // An event without properties of its own gives a text that begins with a space, so empty parts
    // must not become names.
    const std::vector<std::string> words = Split(text, ' ', false);
    return {words.begin(), words.end()};
}

std::vector<Value> Records()
{
    // value() throws when the file can't be read, so a run that wrote nothing doesn't pass as an
    // empty list.
    std::vector<Value> records;
    for (const std::string& line :
         Split(Files::Read(StatisticsFile::Folder() / "statistics.jsonl").value(), '\n', false))
        records.push_back(Value::Parse(line));
    return records;
}

TEST(Statistics, TheFirstMinutesFollowTheCatalogueAndStayOnThisComputer)
{
    // Zero leaves the merge level as the only goal. With the variable set, even to an empty text,
    // play goes on past 600 seconds as well.
    const double seconds = std::getenv("FERNHILL_LONG_TESTS") ? 600 : 0;
    // A request fails the test but still gets an empty reply, so that the game plays on and
    // further requests show up too.
    Web::SetAnswers([](const WebRequest& request) {
        ADD_FAILURE() << "a request to " << request.url;
        return WebReply();
    });
    Game game(Game::WithLessons);
    // Seeded before the game runs, so that chance falls the same way in repeated runs.
    Random::Shared().Seed(1);
    game.RunToMap();
    Pupil(game).PlayUntil([&] { return Pupil::Now() > seconds && LocalUser::Current()->MergeLevel() > 1; }, 900);
    // The level and the account are taken while the game still runs; the checks after its end
    // compare the file with them.
    const int level = LocalUser::Current()->MergeLevel();
    const std::string account = GameApp::Instance->GetAccount().Result();
    // Closed before the file is read, so that records written on the way out count too.
    game.GetProgram().Close();
    Web::SetAnswers(nullptr);

    Names services;
    std::map<std::string, int> counts;
    Value user;
    for (const Value& record : Records()) {
        // Searches the whole record as text, for the other services as well, so the name is found
        // under whatever property it may hide.
        EXPECT_EQ(record.ToJson().find(account), std::string::npos) << "the account's name is a secret";
        services.insert(record["service"].AsText());
        const std::string event = record["event"].AsText();
        if (record["service"] != "ShuShuSDK")
            continue;
        // These records describe the player and not an event, so they are neither counted nor
        // looked up in the table. Later values replace earlier ones, which leaves the final state
        // in user.
        if (event == "user_set") {
            for (const auto& [name, value] : record["properties"].Members())
                user.Set(name, value);
            continue;
        }
        ++counts[event];
        // Stops here for an unknown event, because at() in the next check would throw.
        ASSERT_TRUE(Catalogue.contains(event)) << event;
        EXPECT_EQ(TypedNames(record["properties"]), Words(Catalogue.at(event) + " " + OfEveryEvent)) << event;
    }

    EXPECT_EQ(services, Words("AnalyticsAF AnalyticsFirebase AnalyticsFB AnalyticsGA ShuShuSDK"));
    for (const char* once : {"ta_app_install", "register", "login", "first_enter_map", "logout"})
        EXPECT_EQ(counts[once], 1) << once;
    for (const char* often : {"first_merge", "task_finish", "resource_change", "Unlock_space"})
        EXPECT_GT(counts[often], 0) << often;
    EXPECT_LE(counts["first_merge"], 4);
    // One event for each level gained, starting from level 1: a player who reaches level 3 has
    // sent two.
    EXPECT_EQ(counts["Merge_levelUp"], level - 1);
    EXPECT_EQ(user["curr_level"].AsInt(), level);
    for (const std::string& name : Words("User_source_media device_id player_name register_time series_login power "
                                         "UnlockBuildingAllNum total_get_stars open_bubble_times cur_space"))
        EXPECT_TRUE(user.Has(name)) << name;
}

void PlayAndCrash(const std::filesystem::path& folder)
{
    // Both limits are zero, so the deliberate crash writes no core file.
    const rlimit noCoreFile{};
    ::setrlimit(RLIMIT_CORE, &noCoreFile);
    HeadlessGame game({.save = folder});
    game.RunToMap();
    LocalUser::Current()->SetNickName("Saved");
    GameApp::Instance->SaveGame(true);
    // Stays in memory only. If this name turned up after the restart, something would have saved
    // during the crash.
    LocalUser::Current()->SetNickName("Not saved");
    // The report must contain this line, which shows that it includes the latest log entries. The
    // write below goes through a volatile pointer so that the compiler keeps it.
    Log::Warning("Test", "about to crash");
    *static_cast<volatile int*>(nullptr) = 1;
}

TEST(Statistics, ACrashLeavesAReadableReportAndASoundSave)
{
    if (!CrashHandler::IsAvailable())
        GTEST_SKIP() << "the sanitizers report crashes themselves";
    const TemporaryFolder folder;
    // Runs in a child process, so the signal ends that one and this test can inspect the folder
    // afterwards.
    EXPECT_EXIT(PlayAndCrash(folder.Path()), testing::KilledBySignal(SIGSEGV), "");

    HeadlessGame game({.save = folder.Path()});
    game.RunToLogin();
    EXPECT_EQ(LocalUser::Current()->NickName(), "Saved");
    const std::vector<std::filesystem::path> reports = Files::Disk().List(CrashFiles::Folder());
    // Must stop on a wrong count, since the first report is opened next.
    ASSERT_EQ(reports.size(), 1u);
    const std::string report = Files::Read(reports[0]).value();
    EXPECT_TRUE(report.starts_with("Fernhill " + GameApp::Version())) << report;
    for (const char* part : {"SIGSEGV", "[Test] about to crash", "play_tests("})
        EXPECT_NE(report.find(part), std::string::npos) << part << " is missing in\n" << report;
    EXPECT_EQ(report.find(GameApp::Instance->GetAccount().Result()), std::string::npos) << "a secret in\n" << report;
}

} // namespace
} // namespace fernhill::tests
