/*
 * Checks how the player's country is found and saved, how it selects a bundle server, and how the
 * current project comes from asset or flag text. The fixture replies to web requests with answer
 * and notes them in asked, so a test sets the reply, calls CountryAtStart and looks at both the
 * country and the requests. IpDetector, GameProjectSetting and the environment hold state for the
 * whole process, so the steps within a test build on each other and statics are reset by hand.
 */
#include "framework/data/GameProject.h"
#include "engine/base/time/Frame.h"
#include "engine/base/values/Text.h"
#include "engine/device/Web.h"
#include "framework/data/CloudFlag.h"
#include "framework/platform/IpDetector.h"
#include "support/StoreTest.h"
#include "support/TestAssets.h"

namespace fernhill::tests {

namespace {

constexpr const char* German = R"({"status":"success","continentCode":"eu","countryCode":"de","timezone":"x"})";

class IpDetectorTest : public StoreTest {
protected:
    IpDetectorTest()
    {
        ::unsetenv("LC_ALL");
        ::unsetenv("LC_MESSAGES");
        ::setenv("LANG", "ja_JP.UTF-8", 1);
        IpDetector::Host = "geo.example";
        IpDetector::UserIpData.reset();
        Web::SetAnswers([this](const WebRequest& request) {
            asked.push_back(request);
            return answer;
        });
    }
    ~IpDetectorTest() override
    {
        // The answering function holds this fixture's address, so it has to be taken out before
        // the fixture is gone.
        Web::SetAnswers(nullptr);
        IpDetector::UserIpData.reset();
        IpDetector::Host.clear();
    }

    // How a start finds the player; the program's memory is new, its save is not.
    std::string CountryAtStart()
    {
        IpDetector::UserIpData.reset();
        const Task<> task = IpDetector::GetIpData();
        for (int i = 0; i < 10 && !task.IsDone(); ++i)
            m_frame.Step(0.1);
        task.Result();
        return IpDetector::GetCountryCode();
    }

    static WebReply Reply(std::string body) { return {WebReply::Result::Success, 200, {}, std::move(body), ""}; }

    Frame m_frame;
    WebReply answer;
    std::vector<WebRequest> asked;
};

// Gives the continent of the entry whose address won, or None when the winner isn't in the list.
// Of two entries with the same address the earlier one is reported.
GameProject::Continent Served(const std::vector<GameProject::BundleUrl>& urls,
                              std::vector<std::string>* backups = nullptr)
{
    GameProject project;
    project.bundleServers = {{GameProject::BuildPlatform::Android, urls}};
    const GameProject::CDNResult result = project.GetBestCDN("");
    if (backups)
        *backups = result.backupCdnUrls;
    const auto best = std::ranges::find(urls, result.bestCdnUrl, &GameProject::BundleUrl::url);
    return best == urls.end() ? GameProject::Continent::None : best->code;
}

} // namespace

TEST_F(IpDetectorTest, KeepsAGoodAnswerAndNothingElse)
{
    // No start has run yet, so ja_JP in LANG yields JP. Once a start has asked in vain, the
    // country is NONE and no longer a guess.
    EXPECT_EQ(IpDetector::GetCountryCode(), "JP") << "guessed from the language";
    EXPECT_EQ(CountryAtStart(), "NONE") << "the service can't be reached";
    // These all arrive as successful replies with status 200, so it is their content that is
    // turned down. The first even carries a country, but its status says fail.
    for (const char* bad : {R"({"status":"fail","countryCode":"XX"})", "<html>", "", "[]"}) {
        answer = Reply(bad);
        EXPECT_EQ(CountryAtStart(), "NONE") << bad;
        EXPECT_FALSE(DB::HasKey("UserIPData")) << bad;
    }
    EXPECT_TRUE(asked.back().url.starts_with("https://geo.example/json?fields=")) << asked.back().url;

    answer = Reply(German);
    // The reply spells its codes as de and eu; they come out in upper case.
    EXPECT_EQ(CountryAtStart(), "DE");
    EXPECT_EQ(IpDetector::GetContinentCode(), "EU");

    // From here the service fails again. The first start asks and falls back on the saved DE; the
    // second sends nothing, so the count stays at 1.
    answer = {};
    asked.clear();
    EXPECT_EQ(CountryAtStart(), "DE") << "asked again, but the old answer is better than none";
    EXPECT_EQ(asked.size(), 1u);
    EXPECT_EQ(CountryAtStart(), "DE");
    EXPECT_EQ(asked.size(), 1u) << "once a day is enough";

    // A saved text that can't be read is deleted, so it can't get in the way of later starts.
    DB::SetString("UserIPData", "{broken");
    EXPECT_EQ(CountryAtStart(), "NONE");
    EXPECT_FALSE(DB::HasKey("UserIPData"));

    // Without a host nothing is asked, and the guess from LANG is used again instead of NONE.
    IpDetector::Host.clear();
    asked.clear();
    EXPECT_EQ(CountryAtStart(), "JP");
    EXPECT_TRUE(asked.empty());
}

TEST_F(IpDetectorTest, BundlesComeFromTheNearestPlaceThatTheProjectNames)
{
    using enum GameProject::Continent;
    const std::vector<GameProject::BundleUrl> all = {{EU, "eu"}, {AS, "as"}, {NA, "na"}};
    // Only Europe, Asia and North America have a server here, so the other continents are sent to
    // one of these. The last row has a country but no continent and gets AS; the check after the
    // loop has a continent but no country and gets EU.
    const std::tuple<const char*, const char*, GameProject::Continent> cases[] = {
        {"DE", "EU", EU}, {"US", "NA", NA}, {"AU", "OC", AS}, {"EG", "AF", AS}, {"BR", "SA", EU}, {"DE", "", AS}};
    for (const auto& [country, continent, served] : cases) {
        IpDetector::UserIpData = IpDetector::IpData{.ContinentCode = continent, .CountryCode = country};
        EXPECT_EQ(Served(all), served) << country << " " << continent;
    }
    ::setenv("LANG", "sv_SE.UTF-8", 1); // a language without a country here
    IpDetector::UserIpData = IpDetector::IpData{.ContinentCode = "NA"};
    EXPECT_EQ(Served(all), EU) << "no country";

    std::vector<std::string> backups;
    // EU isn't on offer now, and NA is served. The SA entry repeats the winner's address, so it
    // doesn't show up among the backups.
    EXPECT_EQ(Served({{NA, "na"}, {AS, "as"}, {SA, "na"}}, &backups), NA) << "somewhere is better than nowhere";
    EXPECT_EQ(backups, (std::vector<std::string>{"as"}));
    EXPECT_EQ(Served({}), None);
}

TEST_F(IpDetectorTest, TheProjectIsFoundOnceAndABrokenFlagDoesNoHarm)
{
    struct Flags final : CloudFlagInterface {
        int GetIntFlag(std::string_view, int defaultValue) override { return defaultValue; }
        std::string GetStringFlag(std::string_view) override { return text; }
        std::string text = "{";
    } flags;
    CloudFlag::Load(flags);
    GameProjectSetting::m_current.reset();
    TestAssets assets;
    EXPECT_EQ(GameProjectSetting::GetCurrent(), nullptr);

    assets.texts["CurrentProject"] =
        R"({"code":7,"name":"Fernhill","LogicServers":[{"platform":1,"url":"a"},{"platform":0,"url":"b","appid":"c"}]})";
    DataSetting::RuntimeLoad<GameProjectSetting>().Result();
    // The flag becomes readable only after the load. The lookup still gives code 7, and code 8
    // appears once m_current has been reset.
    flags.text = R"({"code":8})";
    const GameProject* const project = GameProjectSetting::GetCurrent();
    ASSERT_NE(project, nullptr);
    EXPECT_EQ(project->GetName(), "Fernhill");
    // The entry for platform 0 is chosen although the one for platform 1 stands first.
    EXPECT_EQ(project->GetServer()->url, "b");
    // Equality ignores the name and the servers, as the right side has only a code.
    EXPECT_EQ(*project, (GameProject{.code = 7}));

    GameProjectSetting::m_current.reset();
    EXPECT_EQ(GameProjectSetting::GetCurrent()->Code(), 8);
    EXPECT_FALSE(GameProjectSetting::GetCurrent()->GetServer());
    GameProjectSetting::m_current.reset();
    GameProjectSetting::SetInstance(nullptr);
}

} // namespace fernhill::tests
