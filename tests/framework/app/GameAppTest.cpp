/*
 * Runs complete games with bundles, backend, disk and web replies under the test's control.
 * TestGame holds what a project supplies, such as the save and update callbacks and the first
 * state; TestRun starts a game from it and moves it on, for a time or until loading is complete or
 * a condition holds. Dropping a TestRun without Close acts as a kill, so the next run on the same
 * store finds what had been saved before. Disks and counters that a run refers to are declared
 * before it and so outlive it.
 */
#include "engine/device/Device.h"
#include "engine/device/Web.h"
#include "framework/platform/IpDetector.h"
#include "framework/time/ThreadManager.h"
#include "support/TestGame.h"

namespace fernhill::tests {
namespace {

// Bundles that load when the test says so.
class TestBundles final : public BundleService {
public:
    bool HasLoaded(std::string_view bundle) const override { return m_loaded.contains(std::string(bundle)); }
    void Load(Request request) override
    {
        request.onStart(request.bundle);
        // Held until Deliver is called for it, so a load takes as long as the test wants.
        m_requests.push_back(std::move(request));
    }
    // The bundles still waiting, since Deliver removes what it has served.
    std::vector<std::string> Asked() const
    {
        std::vector<std::string> names;
        for (const Request& request : m_requests)
            names.push_back(request.bundle);
        return names;
    }
    // The bundle must be among those waiting. Its request is moved out and erased before the
    // callbacks run, because these can ask for another bundle and so change the list.
    void Deliver(const std::string& bundle)
    {
        const auto found = std::ranges::find(m_requests, bundle, &Request::bundle);
        const Request request = std::move(*found);
        m_requests.erase(found);
        m_loaded.insert(bundle);
        OnBundleComplete(bundle);
        request.onLoaded(bundle);
    }

private:
    std::set<std::string> m_loaded;
    std::vector<Request> m_requests;
};

class TestBackend final : public Backend {
public:
    explicit TestBackend(int& uploads) : m_uploads(uploads) {}
    Task<bool> UploadSaves() override
    {
        ++m_uploads;
        co_return true;
    }

private:
    int& m_uploads;
};

// A disk that can be full, on a computer that can be short of memory.
class FullDisk final : public FileSystem {
public:
    // Takes the place of the real disk until it is destroyed, so a test declares it before the run
    // that writes to it.
    FullDisk() { Files::SetDisk(this); }
    ~FullDisk() override { Files::SetDisk(nullptr); }
    void Write(const std::filesystem::path& file, std::string_view bytes) override
    {
        // Two unlike exceptions, as the game must also cope with a save that fails for another
        // reason than the filesystem.
        if (isFull)
            throw std::filesystem::filesystem_error("full", std::make_error_code(std::errc::no_space_on_device));
        if (isOutOfMemory)
            throw std::bad_alloc();
        FileSystem::Write(file, bytes);
    }
    void Flush(const std::filesystem::path&) override {}
    // Atomic, so that a write on another thread can read them while the test changes them.
    std::atomic<bool> isFull = false, isOutOfMemory = false;
};

using GameAppTest = StoreTest;

TEST_F(GameAppTest, PlaysSavesAndComesBackAfterBeingKilled)
{
    int coins = 0;
    TestGame game;
    game.onSave = [&] { DB::SetInt("Coins", coins); };

    {
        TestRun run(game);
        run.RunUntilComplete();
        GameApp::Instance->ChangeState(std::make_unique<TestState>("Map"));
        run.RunUntilComplete();
        EXPECT_EQ(GameApp::Instance->CurentState()->ClassName(), "Map");
        EXPECT_FALSE(GameApp::Instance->PreState());

        coins = 5;
        run->GetInput().PushFinger(0, Finger::Phase::Began, {});
        run.Run(25);
        EXPECT_NE(DB::GetInt("Coins"), 5);
        run.RunUntil([&] {
            // Read from the file itself, because the value in DB doesn't prove that anything
            // reached the disk.
            const std::optional<std::string> file = Files::Read(m_folder / "fernhill.save");
            return file && SaveContent::FromRaw(*file).Get<int>("Coins") == 5;
        });
        // Set after the timed save; the run then ends without Close, so this 6 must be unknown to
        // the next start.
        coins = 6;
    }
    {
        TestRun run(game);
        run.RunUntilComplete();
        EXPECT_EQ(DB::GetInt("Coins"), 5) << "the timed save, not what came after it";

        // The pause saves 6; the 7 below comes too late for it and reaches the disk through Close
        // in the next run.
        run->Pause(true);
        coins = 7;
    }
    {
        TestRun run(game);
        run.RunUntilComplete();
        EXPECT_EQ(DB::GetInt("Coins"), 6) << "as it was at the pause";
        run->Close();
    }
    Restart();
    EXPECT_EQ(DB::GetInt("Coins"), 7) << "as it was at the end";
    EXPECT_EQ(DB::GetInt("OpenAppCount"), 3);
}

TEST_F(GameAppTest, AsksTheProjectsGeolocationHostForTheCountry)
{
    Web::SetAnswers([](const WebRequest& request) -> WebReply {
        if (!request.url.starts_with("https://geo.example/json"))
            return {.error = "unknown host"};
        return {.result = WebReply::Result::Success, .body = R"({"status": "success", "countryCode": "NZ"})"};
    });
    TestGame game;
    game.project.geolocationHost = "geo.example";
    TestRun run(game);
    run.RunUntilComplete();
    run.Run(0.2);
    EXPECT_EQ(IpDetector::GetCountryCode(), "NZ");

    Web::SetAnswers(nullptr);
    // The detector's values are static and would carry over into later tests.
    IpDetector::UserIpData.reset();
    IpDetector::Host.clear();
}

TEST_F(GameAppTest, TellsInstallsFromUpgrades)
{
    using Install = GameApp::InstallState;
    struct Launch {
        int build;
        Install state;
        int launches, last;
        bool isNewUser;
    };
    // A new build starts the count of launches at 1 again, while the install version stays at 5,
    // so with build 7 the player no longer counts as new.
    const Launch launches[] = {{5, Install::Install, 1, 5, true},
                               {5, Install::Normal, 2, 5, true},
                               {7, Install::Upgrade, 1, 5, false},
                               {7, Install::Normal, 2, 5, false}};
    for (const Launch& launch : launches) {
        TestGame game{.build = launch.build};
        TestRun run(game);
        run.RunUntilComplete();
        EXPECT_EQ(GameApp::installState, launch.state);
        EXPECT_EQ(GameApp::VersionOpenCount, launch.launches);
        EXPECT_EQ(GameApp::LastVersionNum, launch.last);
        EXPECT_EQ(GameApp::InstallVersionNum, 5);
        EXPECT_EQ(GameApp::isVersionNewUser, launch.isNewUser);
        run->Close();
    }
}

TEST_F(GameAppTest, AStateIsKeptAndOnlyTakesOverParameters)
{
    struct Place final : TestState {
        explicit Place(int to) : TestState("Place"), to(to) {}
        // The arriving object hands over its value and nothing else; the one kept from the first
        // load goes on.
        void OnLoadStateParameters(State& other) override { to = static_cast<Place&>(other).to; }
        int to;
    };
    TestGame game;
    TestRun run(game);
    run.Run(0.1);
    GameApp& app = *GameApp::Instance;
    app.ReloadState(std::make_unique<TestStart>()); // refused: there is none to reload
    run.RunUntilComplete();

    app.ChangeState(std::make_unique<Place>(1));
    app.ChangeState(std::make_unique<TestState>("Other")); // refused: one is on its way
    app.ReloadState(std::make_unique<TestStart>());
    run.RunUntilComplete();
    Place* const first = &app.GetState<Place>();
    EXPECT_TRUE(first->isFirstLoad());

    app.ReloadState(std::make_unique<Place>(2));
    run.RunUntilComplete();
    EXPECT_EQ(first->to, 2);

    app.ChangeState(std::make_unique<TestStart>());
    run.RunUntilComplete();
    app.ChangeState(std::make_unique<Place>(3));
    run.RunUntilComplete();
    EXPECT_EQ(app.CurentState().Get(), first);
    EXPECT_EQ(first->to, 3);
    EXPECT_FALSE(first->isFirstLoad());
}

TEST_F(GameAppTest, AStateThatIsLeftWhileItArrivesIsUnloadedInItsTurn)
{
    // Static, because a local class can't use the test's ordinary variables; cleared, because it
    // outlives one run of the test.
    static std::string told;
    told.clear();
    struct Place final : TestState {
        using TestState::TestState;
        Task<> OnLoadComplete() override
        {
            told += " +" + ClassName();
            co_await NextFrame();
        }
        Task<> OnUnLoad() override
        {
            // Takes five frames, so that an arrival that didn't wait for it would be written down
            // first.
            for (int frame = 0; frame < 5; ++frame)
                co_await NextFrame();
            told += " -" + ClassName();
        }
    };
    TestGame game;
    TestRun run(game);
    run.RunUntilComplete();
    GameApp& app = *GameApp::Instance;
    app.ChangeState(std::make_unique<Place>("A"));
    run.RunUntilComplete();
    app.ChangeState(std::make_unique<Place>("B"));
    // Stops as soon as B is current, without waiting until its loading is complete, so that C is
    // asked for in between.
    run.RunUntil([&] { return app.CurentState()->ClassName() == "B"; });
    app.ChangeState(std::make_unique<Place>("C"));
    run.RunUntilComplete();
    EXPECT_EQ(told, " +A -A +B -B +C");
}

TEST_F(GameAppTest, AStateLoadsItsBundlesInOrderAndWaitsForAll)
{
    struct Start final : TestStart {
        void OnFirstLoadStart() override
        {
            SubscribeBundle("core");
            SubscribeBundle("prefabs");
            SubscribeBundle("pictures");
            // The condition is false, so extras is neither asked for nor waited for, and
            // LoadedCount ends at 3.
            SubscribeBundleWitchCondition("extras", [] { return false; });
            // prefabs is held back until pictures has loaded, which is why it is missing from the
            // first list below and appears in the second.
            AddWaitBundleQueue("prefabs", "pictures");
            SetMinLoadTime(2);
            SetLoadingFinishedCondition([this] { return isReady; });
            LoadSubscribeBundles();
        }
        bool isReady = false;
    };
    TestBundles* bundles = nullptr;
    Start* start = nullptr;
    TestGame game;
    game.bundles = [&] {
        auto made = std::make_unique<TestBundles>();
        bundles = made.get();
        return made;
    };
    game.firstState = [&] {
        auto made = std::make_unique<Start>();
        start = made.get();
        return made;
    };

    TestRun run(game);
    run.Run(1);
    EXPECT_EQ(bundles->Asked(), (std::vector<std::string>{"core", "pictures"}));
    bundles->Deliver("pictures");
    run.Run(0.5);
    EXPECT_EQ(bundles->Asked(), (std::vector<std::string>{"core", "prefabs"}));
    bundles->Deliver("prefabs");
    start->isReady = true;
    // By now 3.5 seconds have passed and the condition holds, so core alone keeps the loading
    // open.
    run.Run(2);
    EXPECT_FALSE(start->IsBlockLoadingComplete());

    bundles->Deliver("core");
    // Now the three bundles are in, and the condition alone holds the loading back.
    start->isReady = false;
    run.Run(1);
    EXPECT_FALSE(start->IsBlockLoadingComplete());
    start->isReady = true;
    run.RunUntilComplete();
    EXPECT_EQ(start->LoadedCount(), 3);
}

TEST_F(GameAppTest, AFailureWhileLoadingIsShownAndNothingIsSavedOverTheGame)
{
    struct Broken : TestStart {
        // Where to fail: 0 is the start of loading, 1 the condition for its end, 2 a frame into
        // OnLoadComplete.
        explicit Broken(int at) : at(at) {}
        void Fail(int here) const
        {
            if (here == at)
                throw GameError("no table Items");
        }
        void OnFirstLoadStart() override
        {
            Fail(0);
            SetLoadingFinishedCondition([this] { return Fail(1), true; });
            LoadSubscribeBundles();
        }
        Task<> OnLoadComplete() override
        {
            co_await NextFrame();
            Fail(2);
        }
        int at;
    };
    for (int at = 0; at < 3; ++at) {
        TestGame game;
        bool hasSaved = false;
        game.firstState = [&] { return std::make_unique<Broken>(at); };
        TestRun run(game);
        run.Run(0.2);
        game.onSave = [&] { hasSaved = true; };
        run.Run(1);
        EXPECT_TRUE(run->Failure().ends_with("no table Items")) << at << run->Failure();
        EXPECT_EQ(run->Run(), 1);
        EXPECT_FALSE(hasSaved);
    }
}

// The start state also follows when another save is adopted, which would then be lost at once.
TEST_F(GameAppTest, HalfBuiltFeaturesAreNeverSaved)
{
    struct Start final : TestStart {
        explicit Start(std::vector<bool>& saved) : saved(saved) {}
        Task<> OnLoadComplete() override
        {
            // Asked for while the state is still loading, so it must be refused; the same call
            // succeeds once Map is complete.
            saved.push_back(GameApp::Instance->SaveGame(true));
            co_await NextFrame();
        }
        std::vector<bool>& saved;
    };
    std::vector<bool> saved;
    TestGame game;
    game.firstState = [&] { return std::make_unique<Start>(saved); };
    TestRun run(game);
    run.RunUntilComplete();
    GameApp::Instance->ChangeState(std::make_unique<TestState>("Map"));
    run.RunUntilComplete();
    EXPECT_TRUE(GameApp::Instance->SaveGame(true));
    GameApp::Instance->ChangeState(std::make_unique<Start>(saved));
    run.RunUntilComplete();
    EXPECT_EQ(saved, (std::vector<bool>{false, false}));
}

TEST_F(GameAppTest, AFailedSaveIsTriedAgainAndUploadsOnlyOnceItIsOnDisk)
{
    FullDisk disk;
    int saves = 0, uploads = 0;
    TestGame game;
    game.onSave = [&] { DB::SetInt("Saves", ++saves); };
    game.backend = [&] { return std::make_unique<TestBackend>(uploads); };
    TestRun run(game);
    run.RunUntilComplete();

    disk.isFull = true;
    EXPECT_FALSE(GameApp::Instance->SaveGame(true));
    // The test doesn't ask again, so the further saves are the game's own retries, and with the
    // disk full none of them may upload.
    run.RunUntil([&] { return saves == 3; });
    EXPECT_EQ(uploads, 0);
    disk.isFull = false;
    run.RunUntil([&] { return uploads == 1; });

    for (int save = 2; save <= 7; ++save) { // of these, the 4th and the 7th
        GameApp::Instance->SaveGame();
        // Waits until the save has begun, so that two requests can't merge into one. before is a
        // copy made at this moment, while saves is read live.
        run.RunUntil([&, before = saves] { return saves > before; });
    }
    run.RunUntil([&] { return uploads == 3; });
}

TEST_F(GameAppTest, AFailingSaveIsShownAndTheGameAsksBeforeItCloses)
{
    FullDisk disk;
    int coins = 0;
    TestGame game;
    game.onSave = [&] { DB::SetInt("Coins", ++coins); };
    TestRun run(game);
    run.RunUntilComplete();
    const auto shows = [&](std::string_view path) { return bool(run->GetWorld().FindFromRoots(path)); };

    for (std::atomic<bool>* const trouble : {&disk.isFull, &disk.isOutOfMemory}) {
        *trouble = true;
        GameApp::Instance->SaveGame();
        run.RunUntil([&] { return shows("Banner"); });
        run->AskToClose();
        run->GetWorld().FindFromRoots("Notice/Canvas/Card/Accept")->Get<Button>()->Click(); // keep playing
        run.RunUntil([&] { return !shows("Notice"); });

        *trouble = false;
        // The test asks for no further save, so the banner goes when a retry succeeds.
        run.RunUntil([&] { return !shows("Banner"); });
    }
    run->AskToClose();
    EXPECT_FALSE(shows("Notice"));
}

TEST_F(GameAppTest, ASaveThatMayBeSoundIsNeverReplacedByANewGame)
{
    const std::filesystem::path file = m_folder / "fernhill.save";
    const auto failure = [] {
        TestGame game;
        TestRun run(game);
        run.Run(1);
        run->Close();
        return run->Failure();
    };
    Files::WriteSafely(file, "FHSAVE02 and more");
    EXPECT_TRUE(failure().starts_with("Your saved game is from a newer"));
    // The whole content is compared, as a start that gave up must not have touched the file.
    EXPECT_EQ(Files::Read(file), "FHSAVE02 and more");

    Files::WriteSafely(file, "damage"); // the player is asked, and closes the window
    EXPECT_EQ(failure(), "");
    EXPECT_EQ(Files::Read(file), "damage");

    std::filesystem::remove(file);
    std::filesystem::create_symlink(file, file); // can't be opened, not even by root
    EXPECT_TRUE(failure().starts_with("Your saved game can't be opened"));
    EXPECT_TRUE(std::filesystem::is_symlink(file));
}

TEST_F(GameAppTest, ALongJobDelaysTheExitByTwoSecondsAtMost)
{
    const auto closeDuringAJob = [] {
        TestGame game;
        game.onSave = [] { DB::SetInt("Coins", 3); };
        TestRun run(game);
        run.RunUntilComplete();
        // Sleeps longer than the alarm below allows, so the process can exit with 0 only if it
        // doesn't wait for this job; a hang ends by the alarm's signal and fails.
        ThreadManager::Instance->RunAsync([] { std::this_thread::sleep_for(std::chrono::minutes(1)); });
        run->GetWindow().Close();
        ::alarm(40);
        run->RunAndExit();
    };
    EXPECT_EXIT(closeDuringAJob(), testing::ExitedWithCode(0), "");
    // The exit ran in a child process, so its 3 can reach this one only through the disk.
    Restart();
    EXPECT_EQ(DB::GetInt("Coins"), 3);
}

TEST_F(GameAppTest, AStartSpeaksToThePlayersServerOnly)
{
    std::set<std::string> asked;
    Web::SetAnswers([&](const WebRequest& request) {
        asked.insert(request.url.substr(0, request.url.find('/', 8)));
        return WebReply{.result = WebReply::Result::Success};
    });
    TestGame game;
    game.project.LogicServers.push_back({.url = "https://fernhill.test"});
    TestRun run(game);
    run.Run(1);
    Web::SetAnswers(nullptr);

    // The computer running the test may be offline, so the expected network state comes from the
    // device.
    const bool isOnline = Device::Reachability() != Device::Network::None;
    EXPECT_EQ(asked, std::set<std::string>{"https://fernhill.test"});
    EXPECT_EQ(GameApp::Net() == GameApp::NetState::Wifi || GameApp::Net() == GameApp::NetState::Mobile, isOnline);
    EXPECT_EQ(GameApp::Instance->GetNetQuality(), GameApp::NetQuality::Good);
}

TEST_F(GameAppTest, OneFailingFeatureStopsNeitherTheFrameNorTheSave)
{
    TestGame game;
    TestRun run(game);
    run.RunUntilComplete();
    int ticks = 0;
    game.onUpdate = [] { throw GameError("update"); };
    // The value is set before the throw, and the save must still store it.
    game.onSave = [] { DB::SetInt("Coins", 3), throw GameError("save"); };
    GameApp::Instance->Services().Fill("Windows", [] { throw GameError("windows"); });
    GameApp::Instance->Services().Fill("Cloud", [&] { ++ticks; });
    GameApp::ExecNextFrame([] { throw GameError("action"); });
    // Queued from inside an action, the inner one still runs in the same Step: Cloud adds 1 and
    // this adds 100, which gives 101.
    GameApp::ExecNextFrame([&] { GameApp::ExecNextFrame([&] { ticks += 100; }); });
    run->Step();
    EXPECT_EQ(ticks, 101);

    EXPECT_TRUE(GameApp::Instance->SaveGame(true));
    Restart();
    EXPECT_EQ(DB::GetInt("Coins"), 3);
}

} // namespace
} // namespace fernhill::tests
