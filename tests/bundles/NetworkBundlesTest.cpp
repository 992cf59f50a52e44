#include "bundles/network/NetworkBundles.h"
#include "bundles/GameBundleManager.h"
#include "framework/app/GameApp.h"
#include "server/BundleStore.h"
#include "support/StoreTest.h"
#include "support/TestPackage.h"
#include "support/TestServer.h"

namespace fernhill::tests {
namespace {

using Bundles = GameBundleManager;
using Result = Bundles::UpgradeResult;

// A player's package of two bundles, released on a real server, and the developer's copy that moves on.
class NetworkBundlesTest : public StoreTest {
protected:
    NetworkBundlesTest()
    {
        Log::SetSink([](LogLevel, std::string_view, std::string_view) {});
        for (const char* bundle : {"map/wood", "map/lake"}) {
            m_package.Put(bundle, {{"Text.json", "packaged"}, {bundle, ""}});
            m_built.Put(bundle, {{"Text.json", "packaged"}, {bundle, ""}});
        }
        Publish();
    }
    ~NetworkBundlesTest() override { Log::SetSink(nullptr); }

    void Publish(std::vector<std::string> forced = {}, const TestServer* to = nullptr)
    {
        server::BundleStore((to ? *to : m_server).Folder())
            .Publish({m_built.Path(), GameApp::BuildVersionNum(), forced});
    }
    void Update(const std::string& bundle, const std::string& text, std::vector<std::string> forced = {})
    {
        m_built.Put(bundle, {{"Text.json", text}});
        Publish(forced);
    }

    void RunUntil(const std::function<bool()>& holds)
    {
        AwaitNetwork(holds, [this] {
            m_frame.Step(0.01);
            Bundles::Update();
        });
    }

    void Boot()
    {
        m_manager.reset();
        m_manager.emplace(m_world);
        Bundles::Init(RemoteServerType::Release, m_server.Url(), m_standbys);
    }

    // One start of the game, until its downloads have ended.
    std::optional<Result> Start()
    {
        Boot();
        const Task<> forced = Bundles::StartForceUpgrade();
        RunUntil([&] { return forced.IsDone(); });

        std::optional<Result> verdict;
        const Subscription told = Bundles::OnGetUpgradeResult.Subscribe([&](Result result) { verdict = result; });
        const std::string structure = Preferences::Get("LocalBundleStructureVersionNum");
        Bundles::DetectVersion();
        RunUntil([&] { return verdict || Preferences::Get("LocalBundleStructureVersionNum") != structure; });
        RunUntil(&Bundles::IsRequestClear);
        return verdict;
    }

    // The text of the version that loads now.
    std::string Load(const std::string& bundle)
    {
        bool isOver = false;
        Bundles::UnLoad(bundle);
        Bundles::LoadBundle(bundle).OnComplete([&](const BundleRequest&) { isOver = true; }).Start();
        RunUntil([&] { return isOver; });
        return std::string(Bundles::HasLoaded(bundle) ? Bundles::GetAsset<TextAsset>(bundle, "Text")->text : "failed");
    }

    void InjectAlways(TestServer& server, Fault fault, const std::string& containing)
    {
        for (int n = 1; n <= 20; ++n)
            server.Inject(fault, n, containing);
    }
    std::filesystem::path CachedFile(const std::string& bundle) const
    {
        return Files::CacheFolder() / "bundles" / m_built.HashOf(bundle);
    }
    std::filesystem::path Published(const char* file) const
    {
        return m_server.Folder() / "bundles/upgrade/android" / file;
    }

    TestServer m_server;
    std::vector<std::string> m_standbys;
    TestPackage m_package, m_built;
    const ScopedVariable m_content{"FERNHILL_CONTENT", m_package.Path()};
    Frame m_frame;
    World m_world{m_frame};
    std::optional<Bundles> m_manager;
};

TEST_F(NetworkBundlesTest, EachUpdateReplacesTheOneBeforeAlsoWhenItGoesBack)
{
    std::string before = "packaged";
    for (const char* text : {"first", "second", "packaged"}) {
        Update("map/wood", text);
        EXPECT_EQ(Start(), Result::HotUpgrade);
        EXPECT_EQ(Load("map/wood"), std::exchange(before, text)) << "a run keeps the version that it began with";
        EXPECT_EQ(Start(), Result::VersionNoMatch);
        EXPECT_EQ(Load("map/wood"), text);
        EXPECT_EQ(Files::Disk().List(Files::CacheFolder() / "bundles"), std::vector{CachedFile("map/wood")});
    }
    EXPECT_EQ(m_server.Requests("map/").size(), 3u);
}

TEST_F(NetworkBundlesTest, AnUpdateIsUsedOnceAllOfItHasArrived)
{
    m_built.Put("map/lake", {{"Text.json", "new"}});
    InjectAlways(m_server, Fault::InternalError, "map/lake");
    Update("map/wood", "new");
    Start();
    Boot();
    EXPECT_EQ(Load("map/wood") + " " + Load("map/lake"), "packaged packaged");
    m_server.Heal();
    Start();
    Boot();
    EXPECT_EQ(Load("map/wood") + " " + Load("map/lake"), "new new");
    EXPECT_EQ(m_server.Requests("map/wood").size(), 1u);
}

TEST_F(NetworkBundlesTest, ALostFolderDoesntStopTheUpdates)
{
    Preferences::SetInBackground("LocalBundleVersionNum", "1000"); // updates that the publisher no longer knows
    Update("map/wood", "new");
    EXPECT_EQ(Start(), Result::HotUpgrade);
    Boot();
    EXPECT_EQ(Load("map/wood"), "new");
}

TEST_F(NetworkBundlesTest, TriesFourTimesThenThreeTimesOnEachStandbyAndGoesOnAtTheNextStart)
{
    TestServer first, second;
    m_standbys = {first.Url(), second.Url()};
    Update("map/wood", "new");
    InjectAlways(m_server, Fault::Damaged, "map/wood");
    InjectAlways(first, Fault::HtmlPage, "map/wood");
    InjectAlways(second, Fault::InternalError, "map/wood");
    std::vector<std::string> failed;
    const Subscription told =
        Bundles::OnErrorHappen.Subscribe([&](const std::vector<std::string>& all) { failed = all; });

    Start();
    const std::string request = "GET /upgrade/android/map/wood";
    EXPECT_EQ(m_server.Requests("map/"), std::vector(4, request));
    EXPECT_EQ(first.Requests(), std::vector(3, request));
    EXPECT_EQ(second.Requests(), std::vector(3, request));
    EXPECT_EQ(failed, std::vector<std::string>{"map/wood"});
    EXPECT_TRUE(Files::Disk().List(Files::CacheFolder() / "bundles").empty());
    EXPECT_EQ(Load("map/wood"), "packaged");

    m_server.Heal();
    EXPECT_EQ(Start(), Result::VersionNoMatch);
    Boot();
    EXPECT_EQ(Load("map/wood"), "new");
}

TEST_F(NetworkBundlesTest, AStandbyServesTheWholeUpdateOfADeadServer)
{
    TestServer standby;
    m_standbys = {standby.Url()};
    Publish({}, &standby);
    m_built.Put("map/wood", {{"Text.json", "new"}});
    Publish({}, &standby);
    m_server.Stop();
    EXPECT_EQ(Start(), Result::HotUpgrade);
    Boot();
    EXPECT_EQ(Load("map/wood"), "new");
}

TEST_F(NetworkBundlesTest, AStandbyThatIsBehindBringsNothingOlderBack)
{
    TestServer standby;
    m_standbys = {standby.Url()};
    Publish({}, &standby);
    Update("map/wood", "first");
    Publish({}, &standby);
    Update("map/wood", "second");
    EXPECT_EQ(Start(), Result::HotUpgrade);
    m_server.Stop();
    EXPECT_EQ(Start(), Result::VersionNoMatch);
    Boot();
    EXPECT_EQ(Load("map/wood"), "second");
}

TEST_F(NetworkBundlesTest, AnUpdateWhoseManifestFailsIsTriedAgain)
{
    Update("map/wood", "new");
    for (const Fault fault : {Fault::CutShort, Fault::HtmlPage}) {
        m_server.Inject(fault, 1, "/Android");
        EXPECT_EQ(Start(), Result::NetError);
    }
    const std::string manifest = Files::Read(Published("Android")).value();
    Files::WriteSafely(Published("Android"), Replace(manifest, m_built.HashOf("map/wood"), "../../preferences.json"));
    EXPECT_EQ(Start(), Result::NetError);

    Files::WriteSafely(Published("Android"), manifest);
    EXPECT_EQ(Start(), Result::HotUpgrade);
}

TEST_F(NetworkBundlesTest, ADamagedCachedFileIsFetchedAgainOrThePackagedOneLoads)
{
    Update("map/wood", "new");
    Start();
    Boot();
    Files::WriteSafely(CachedFile("map/wood"), Files::Read(m_package.FileOf("map/lake")).value()); // a sound archive
    EXPECT_EQ(Load("map/wood"), "new");

    Files::WriteSafely(CachedFile("map/wood"), "damaged");
    m_server.Stop();
    EXPECT_EQ(Load("map/wood"), "packaged");
    m_server.Start();
    EXPECT_EQ(Load("map/wood"), "new");
}

TEST_F(NetworkBundlesTest, ADamagedPackageIsMendedFromTheReleaseArea)
{
    Files::WriteSafely(m_package.FileOf("map/wood"), "damaged");
    std::filesystem::remove(m_package.FileOf("map/lake"));
    Boot();
    EXPECT_EQ(Load("map/wood"), "packaged");
    EXPECT_EQ(Load("map/none"), "failed");

    EXPECT_FALSE(Bundles::ExistInLocal("map/lake"));
    Bundles::DownloadBundle("map/lake").Start();
    EXPECT_EQ(Load("map/lake"), "packaged");
    EXPECT_EQ(m_server.Requests("map/lake").size(), 1u) << "a load and a download share one transfer";
}

TEST_F(NetworkBundlesTest, AForcedUpgradeEndsWhenNothingIsPendingOrNothingMoreCanBeDone)
{
    int completions = 0;
    const Subscription told = Bundles::OnForceUpgradeComplete.Subscribe([&] { ++completions; });
    m_built.Put("map/lake", {{"Text.json", "lost"}});
    Update("map/wood", "new", {"map/wood", "map/lake"});
    EXPECT_EQ(Start(), Result::ForceUpgrade);
    EXPECT_TRUE(m_server.Requests("map/").empty());

    m_server.Stop();
    Start();
    EXPECT_EQ(Load("map/wood"), "packaged");
    EXPECT_TRUE(Bundles::IsForceUpgradeBundle("map/wood"));

    m_server.Start();
    std::filesystem::remove(Published("map/lake"));
    Files::WriteSafely(CachedFile("map/wood"), Files::Read(m_built.FileOf("map/wood")).value());
    Start();
    EXPECT_EQ(completions, 1);
    EXPECT_FALSE(Bundles::IsHaveNeedDownloadingBundle());
    EXPECT_EQ(Load("map/wood") + " " + Load("map/lake"), "new packaged");
    EXPECT_EQ(m_server.Requests("map/").size(), 1u) << "one was cached, and a 404 isn't repeated";
}

TEST_F(NetworkBundlesTest, AForcedUpgradeIsUsedWholeOrNotAtAll)
{
    NetworkBundles::LongestSilence = 1;
    m_built.Put("map/lake", {{"Text.json", "new"}});
    Update("map/wood", "new", {"map/wood", "map/lake"});
    Start();
    InjectAlways(m_server, Fault::Late, "map/lake");
    Start();
    EXPECT_EQ(m_server.Requests("map/wood").size(), 1u);
    EXPECT_EQ(Load("map/wood") + " " + Load("map/lake"), "packaged packaged");

    m_server.Heal();
    Start();
    EXPECT_EQ(Load("map/wood") + " " + Load("map/lake"), "new new");
    EXPECT_EQ(m_server.Requests("map/wood").size(), 1u) << "it was there already";
    NetworkBundles::LongestSilence = 10;
}

TEST_F(NetworkBundlesTest, AForcedUpgradeWaitsForASilentServerOnlyOnce)
{
    NetworkBundles::LongestSilence = 1;
    for (const char* bundle : {"map/a", "map/b", "map/c", "map/d", "map/e", "map/f"})
        m_built.Put(bundle, {{"Text.json", "new"}});
    Update("map/wood", "new", {"map/wood", "map/a", "map/b", "map/c", "map/d", "map/e", "map/f"});
    EXPECT_EQ(Start(), std::nullopt); // the new structure
    EXPECT_EQ(Start(), Result::ForceUpgrade);

    InjectAlways(m_server, Fault::Late, "map/");
    Boot();
    const Task<> forced = Bundles::StartForceUpgrade();
    const auto begin = std::chrono::steady_clock::now();
    RunUntil([&] { return forced.IsDone(); });
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(20)) << "seven bundles, four tries each";
    EXPECT_EQ(Load("map/wood"), "packaged");
    NetworkBundles::LongestSilence = 10;
}

TEST_F(NetworkBundlesTest, ANewBundleTakesTwoStartsAndANewPackageForgetsIt)
{
    Update("map/hill", "new");
    m_server.Inject(Fault::HtmlPage, 1, "BundleStructure");
    EXPECT_EQ(Start(), Result::NetError);
    EXPECT_EQ(Start(), std::nullopt);
    EXPECT_EQ(Start(), Result::HotUpgrade);
    EXPECT_EQ(Load("map/hill"), "new");

    m_package.Put("map/wood", {{"Text.json", "the next build's"}});
    Boot();
    EXPECT_EQ(Load("map/hill"), "failed");
    EXPECT_FALSE(Preferences::Has("LocalBundleVersionNum") || Preferences::Has("LocalBundleStructureVersionNum"));
}

TEST_F(NetworkBundlesTest, AClearedCacheGivesThePackageBackUntilTheUpdateIsFetchedAgain)
{
    Update("map/wood", "new");
    Start();
    Bundles::ClearCache();
    EXPECT_FALSE(std::filesystem::exists(CachedFile("map/wood")));
    Boot();
    EXPECT_EQ(Load("map/wood"), "packaged");

    const TemporaryFolder elsewhere;
    Bundles::SetCacheApi(std::make_unique<DefaultBundleCache>(elsewhere.Path()));
    Bundles::DetectVersion();
    RunUntil([&] { return !Files::Disk().List(elsewhere.Path()).empty() && !Bundles::IsHaveNeedDownloadingBundle(); });
    Boot();
    EXPECT_EQ(Load("map/wood"), "new");
}

TEST_F(NetworkBundlesTest, PingReportsEveryServerInOrderAlsoADeadOne)
{
    TestServer dead, standby;
    m_standbys = {dead.Url(), standby.Url()};
    dead.Inject(Fault::Refused);
    Boot();
    std::vector<std::pair<int, bool>> answers;
    Bundles::Ping([&](int index, WebReply::Result result, float) {
        answers.emplace_back(index, result == WebReply::Result::Success);
    });
    RunUntil([&] { return answers.size() == 3; });
    EXPECT_EQ(answers, (std::vector<std::pair<int, bool>>{{0, true}, {1, false}, {2, true}}));
}

TEST_F(NetworkBundlesTest, FiveDownloadsRunAtATimeAndHoldUpNoLoad)
{
    m_built.Put("map/wood", {{"Text.json", "new"}});
    for (int i = 0; i < 6; ++i)
        m_built.Put(Format("map/z{0}", i), {{"Text.json", ToText(i)}});
    Publish();
    Start();
    InjectAlways(m_server, Fault::Late, "map/");
    Boot();
    Bundles::DetectVersion();
    RunUntil([&] { return m_server.Requests("map/").size() == 5; });
    EXPECT_EQ(Load("map/wood"), "packaged");
    EXPECT_TRUE(Bundles::IsDownloadingBundle("map/wood"));
    EXPECT_EQ(Split(Bundles::DumpInfo("Now"), '\n', false).size(), 1u + 5);

    m_server.Heal();
    RunUntil(&Bundles::IsRequestClear);
    EXPECT_EQ(m_server.Requests("map/").size(), 7u);
}

} // namespace
} // namespace fernhill::tests
