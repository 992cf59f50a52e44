/*
 * Runs the game against a test server and checks which save wins when the one here and the one in
 * the cloud differ, when a save is sent, and what happens when the server is away, refuses or
 * forgets. Most tests bring a computer into sync, change one side or inject a fault, start again,
 * and then compare the sync state, the value here and the value in the cloud. ThisSaveAt builds
 * the other computer's save from the data held here, so a value is often set before it and put
 * back afterwards.
 */
#include "framework/data/CloudFlag.h"
#include "game/core/app/GameSession.h"
#include "game/core/player/DataWipe.h"
#include "game/core/text/Localization.h"
#include "game/hud/account/UISaveProgress.h"
#include "game/hud/settings/UISetting.h"
#include "play/account/CloudGame.h"
#include "services/flags/GameCloudFlag.h"

namespace fernhill::tests {

using CloudSync = CloudGame;
using enum Backend::AccountRuntimeLoginState;

namespace {

// Stands in for the disk as long as it lives. Writing a file such as "secrets.sealed" fails as on
// a full disk, and other files are written as usual. The disk from before is held by reference and
// put back at the end, so it has to live longer than this one.
class DiskWithoutSecrets final : public FileSystem {
public:
    // m_before is set before the body runs, so it refers to the earlier disk and not to this one.
    DiskWithoutSecrets() : m_before(Files::Disk()) { Files::SetDisk(this); }
    ~DiskWithoutSecrets() override { Files::SetDisk(&m_before); }

    void Write(const std::filesystem::path& file, std::string_view bytes) override
    {
        if (file.filename().string().starts_with("secrets."))
            throw std::filesystem::filesystem_error("full", file, std::make_error_code(std::errc::no_space_on_device));
        FileSystem::Write(file, bytes);
    }

private:
    FileSystem& m_before;
};

} // namespace

TEST_F(CloudSync, OnlyTheSaveThatWasPlayedSinceTheyLastAgreedWinsWhateverItsLevel)
{
    // The values here and inCloud are those of Town after the restart: 0 is the common start, 1
    // was played here, 2 elsewhere.
    struct Case {
        bool playsHere, playsElsewhere;
        int here, inCloud;
        SyncState state;
    };
    // The save from elsewhere has level 3 and the one here level 5, yet in the third case the
    // lower one wins, because only it was played. When both were played, neither side is replaced
    // (1 here, 2 in the cloud) and the player is asked.
    for (const Case& c : {Case{false, false, 0, 0, SyncState::NotNeedSync},
                          {true, false, 1, 1, SyncState::NotNeedSync},
                          {false, true, 2, 2, SyncState::SyncSuccess},
                          {true, true, 1, 2, SyncState::WaitUserChocie}}) {
        SCOPED_TRACE(Format("played here {0}, elsewhere {1}", c.playsHere, c.playsElsewhere));
        OpenInSync(Format("{0}{1}", c.playsHere, c.playsElsewhere));
        Play("MergeLevel", 5);
        EXPECT_TRUE(Await(Cloud().UploadSaves()));
        if (c.playsElsewhere) {
            // Town is 2 only while the other save is built. Back at 0, this computer has nothing
            // new of its own.
            DB::SetInt("Town", 2);
            UploadFromElsewhere(ThisSaveAt(3));
            DB::SetInt("Town", 0);
        }
        if (c.playsHere)
            Play("Town", 1);
        DB::Save();
        game.Kill(); // it uploads nothing at its end
        WaitFor([] { return GameCloud::Instance && Cloud().IsConfigured(); });
        Settle();
        game.RunUntil([] { return bool(GameSession::Instance); });
        EXPECT_EQ(Cloud().UserSavesSyncState(), c.state);
        EXPECT_EQ(DB::GetInt("Town"), c.here);
        EXPECT_EQ(InCloud("Town"), c.inCloud);
        EXPECT_TRUE(SideFiles().empty());
    }
}

TEST_F(CloudSync, WhatWasPlayedIsInTheCloudWhenTheGameIsMinimisedOrClosed)
{
    // Row 0 belongs to computer A, which was opened first; it is still read as A's after B has
    // been opened.
    const auto inCloud = [this] { // the game stands still
        const UserBigSave save{server.Objects("UserBigSave").at(0)["SavedData"].AsText()};
        return DB::ReadFromRaw(save.RawBytes().value(), "Town", 0);
    };
    // The touch makes the change count as played. Further down, a start without one must upload
    // nothing.
    const auto play = [this](int town) {
        game->Touch(Finger::Phase::Began, {5, 5});
        game->Touch(Finger::Phase::Ended, {5, 5});
        DB::SetInt("Town", town);
    };
    OpenInSync("A");
    game.RunToMap();
    game.Run(2);
    Settle();

    play(1);
    // No frame runs between this call and the check, so the upload has to be finished when Pause
    // returns.
    game.GetProgram().Pause(true);
    EXPECT_EQ(inCloud(), 1);
    game.GetProgram().Pause(false);
    // Here a key takes the place of the touch: it has to count as playing as well.
    for (const bool isDown : {true, false})
        game.GetProgram().GetInput().PushKey(Key::Enter, isDown);
    game.GetProgram().Step();
    DB::SetInt("Town", 2);
    // Opening B closes A, and that end has to send the 2.
    OpenInSync("B");
    EXPECT_EQ(inCloud(), 2);

    OpenInSync("A");
    game.RunToMap();
    game.Run(2);
    Settle();
    const size_t uploads = server.Requests("UserBigSave/objects").size();
    OpenInSync("B");
    EXPECT_EQ(server.Requests("UserBigSave/objects").size(), uploads) << "nobody has played";

    OpenInSync("A");
    game.RunToMap();
    play(3);
    // Close has to wait for the late answer, but not for ever. The wait happens inside the call,
    // so it is measured with a real clock and not in game time.
    server.Inject(Fault::Late, 1, "UserBigSave/objects");
    const auto start = std::chrono::steady_clock::now();
    game.GetProgram().Close();
    const std::chrono::duration<double> waited = std::chrono::steady_clock::now() - start;
    EXPECT_GT(waited.count(), 2.9);
    EXPECT_LT(waited.count(), 30) << "the answer never comes";
}

TEST_F(CloudSync, AServerThatWasAwayAtTheStartIsFoundAgainWhenItIsWanted)
{
    mayLogErrors = true;
    server.Command({"code", "spring50", "--diamonds", "50"});
    // Each of these has to bring the login back by itself. The text also names the computer, so
    // each wish begins with an account of its own.
    const std::pair<const char*, std::function<void()>> wishes[] = {
        {"an upload", [this] { Upload(); }},
        {"a code", [this] { EXPECT_TRUE(Await(Cloud().UseCode("spring50"))); }},
        {"an order", [this] { EXPECT_TRUE(Await(Cloud().GenPurchaseOrder({"gems", "{}", 1}))); }},
        {"a look at another window",
         [this] {
             for (const bool isInFront : {false, true})
                 game.GetProgram().GetWindow().OnFocus(isInFront);
             Settle();
         }},
        {"somebody who plays", [this] { game.Click("UISetting/m_buttonClose"); }}};
    for (const auto& [wish, make] : wishes) {
        SCOPED_TRACE(wish);
        // Stopped before the game opens, so that the login at the start fails.
        server.Stop();
        Open(wish);
        game.RunToMap();
        WaitFor([] { return Cloud().HasLoginFailed(); });
        // The window stays open after its hint is read, because the last wish clicks its close
        // button.
        const Ref<UISetting> settings = Windows().Get<UISetting>();
        Windows().Pop(settings);
        EXPECT_EQ(settings->transform->FindDeep("Hint")->Get<Label>()->Text(),
                  Localization::Get("UISetting_CloudAway"));
        EXPECT_FALSE(Await(Cloud().UseCode("spring50")));
        server.Start();

        // The server is back, but the last try was less than a minute ago. The code is refused
        // without a request, and only after the 60 seconds below may the wish log in.
        const size_t requests = server.Requests("users").size();
        EXPECT_FALSE(Await(Cloud().UseCode("spring50")));
        EXPECT_EQ(server.Requests("users").size(), requests) << "at most once a minute";
        game.Run(60);
        make();
        WaitFor([] { return Cloud().AccountRuntimeState() == LoginSuccess; });
        Settle();
        EXPECT_EQ(CloudSaves().size(), 1u);
    }
}

// A full one still lets players log in.
TEST_F(CloudSync, ATownThatTheServerRefusesIsNotPromisedOnOtherComputers)
{
    // part is the path of a label in the window; promise and excuse are the keys of the texts it
    // may show.
    struct Case {
        Ref<UIWindow> window;
        const char *part, *promise, *excuse;
    };
    OpenInSync("A");
    game.RunToMap();
    SignIn(TownKey::Make());
    Settle();
    for (const Case& c : {Case{Windows().Get<UISetting>(), "Board/Ways/ButtonSaveProgress/Hint", "UISetting_HasLogined",
                               "UISetting_CloudAway"},
                          {Windows().Get<UISaveProgress>(), "Board/PanelSuccess/Body", "UISaveProgress_SuccessText",
                           "UISaveProgress_AwayText"}}) {
        Windows().Pop(c.window);
        // The promise has to give way to the excuse after a refused upload and come back with the
        // next one that is accepted.
        for (const bool isRefused : {false, true, false}) {
            if (isRefused)
                server.Inject(Fault::InternalError, 1, "UserBigSave/objects");
            // Without a change there might be nothing to send, and the fault would not be met.
            Play("Town", DB::GetInt("Town") + 1);
            Upload();
            EXPECT_EQ(c.window->transform->FindPath(c.part)->Get<Label>()->Text(),
                      Localization::Get(isRefused ? c.excuse : c.promise));
        }
    }
}

TEST_F(CloudSync, WhoLooksWhetherTheTownIsSafeSendsIt)
{
    OpenInSync("A");
    game.RunToMap();
    SignIn(TownKey::Make());
    Settle();
    Play("Town", 5);
    // Opening this window is the only thing that can send the 5: the test itself asks for no
    // upload.
    Windows().Pop<UISaveProgress>();
    Settle();
    EXPECT_EQ(InCloud("Town"), 5);
}

TEST_F(CloudSync, ATownThatFoundNoRoomIsSentAgainWhileSomebodyPlays)
{
    OpenInSync("A");
    game.RunToMap();
    Settle();
    server.Inject(Fault::Full, 1, "UserBigSave/objects");
    Play("Town", 5);
    Upload();
    ASSERT_NE(InCloud("Town"), 5);
    // The second try needs both the minute and the click; no further Upload is called before the
    // check.
    game.Run(60);
    game.Click("UIHud/m_buttonSetting");
    Settle();
    EXPECT_EQ(InCloud("Town"), 5);
    EXPECT_FALSE(Cloud().IsAway());

    // The town is already in the cloud, so the click sends no save. A refused request of another
    // kind is enough to count as away, and the next accepted upload ends that.
    server.Inject(Fault::Refused);
    game.Run(60);
    game.Click("UISetting/m_buttonClose");
    Settle();
    EXPECT_TRUE(Cloud().IsAway()) << "it was only asked for news";

    server.Heal();
    Play("Town", 6);
    Upload();
    EXPECT_FALSE(Cloud().IsAway());
}

TEST_F(CloudSync, ATownLeavesTheAccountWhoseNameCanBeWorkedOut)
{
    mayLogErrors = true;
    const std::string derived = "0123456789abcdef0123456789abcdef";
    const auto accounts = [this] {
        std::vector<std::string> names;
        // Read straight from the database and in the order of numid, so that the last name is the
        // newest account.
        for (const Value& row : server::Database(server.Folder()).Run("SELECT account FROM users ORDER BY numid"))
            names.push_back(row[0].AsText());
        return names;
    };
    // Round 0 runs undisturbed. Rounds 1 to 15 each cut off the request of that number, odd ones
    // before the server commits and even ones after it: round 4 loses the answer to the fourth
    // request, though its change is stored.
    for (int request = 0; request < 16; ++request) { // which the network cuts off
        SCOPED_TRACE(request);
        const std::string computer = ToText(request);
        const size_t before = accounts().size();
        // Written before the first start, so the game comes up as one that already uses the
        // derived name.
        Files::WriteSafely(Computer(computer) / "preferences.json", R"({"UsingAccount": ")" + derived + "\"}");
        if (request > 0)
            server.Inject(request % 2 ? Fault::DroppedBeforeCommit : Fault::DroppedAfterCommit, request, "/api/apps");
        OpenInSync(computer);
        Play("Town", 1 + request);
        DB::Save();
        server.Heal();
        // A move that was cut off may finish only in a later start, and the town has to survive
        // each of them.
        for (int start = 0; start < 2; ++start) {
            OpenInSync(computer);
            EXPECT_EQ(DB::GetInt("Town"), 1 + request);
        }
        EXPECT_EQ(InCloud("Town"), 1 + request);
        // Exactly one account is added, even where a request had to be repeated because its answer
        // was lost.
        EXPECT_EQ(accounts().size(), before + 1);
        EXPECT_EQ(accounts().back(), OwnAccount::Name());
        EXPECT_NE(OwnAccount::Name(), derived);
        EXPECT_EQ(OwnAccount::Derived(), "");
    }
}

// As when an order is delivered after a restart, and the game is closed at once: another computer must not go on from
// the town without them.
TEST_F(CloudSync, WhatWasPaidForIsInTheCloudAlsoWhenNobodyTouchesAnythingAfterwards)
{
    OpenInSync("A");
    game.RunToMap();
    Play("Town", 1);
    EXPECT_TRUE(Await(Cloud().UploadSaves()));
    // This call alone has to lead to an upload: no touch, Upload or restart comes before the
    // check.
    GameApp::Instance->Saves().SaveTogether([] { DB::SetInt("Town", 2); });
    Settle();
    EXPECT_EQ(InCloud("Town"), 2);
}

// It began anew, or was put back to a backup from before the login.
TEST_F(CloudSync, AServerThatForgotTheAccountGetsTheTownWhileTheGameGoesOn)
{
    mayLogErrors = true;
    OpenInSync("A");
    game.RunToMap();
    Play("Town", 1);
    EXPECT_TRUE(Await(Cloud().UploadSaves()));
    // The rows are deleted behind the back of a running game, which still believes that it is
    // logged in.
    server::Database database(server.Folder());
    database.Run("DELETE FROM objects");
    database.Run("DELETE FROM users");
    Play("Town", 2);
    // One try may do no more than find out that the account is gone, so there are three. The 61
    // seconds let the limit of one login a minute pass before each.
    for (int upload = 0; upload < 3; ++upload) {
        game.Run(61);
        GameApp::Instance->UploadSave();
        Settle();
    }
    ASSERT_EQ(server.Objects("UserBigSave").size(), 1u);
    EXPECT_EQ(InCloud("Town"), 2);
}

TEST_F(CloudSync, AServerThatWasPutBackToABackupReplacesNoNewerTownUnasked)
{
    for (const bool playsHere : {false, true}) {
        OpenInSync(Format("A{0}", playsHere));
        Play("Town", 1);
        EXPECT_TRUE(Await(Cloud().UploadSaves()));
        // Taken while Town is 1. The cloud then moves on to 2 and is put back to 1 after the game
        // has ended.
        const TestServer::StoredSave backup = server.SaveOf(OwnAccount::Name());
        Play("Town", 2);
        EXPECT_TRUE(Await(Cloud().UploadSaves()));
        if (playsHere)
            Play("Town", 3);
        DB::Save();
        game.Kill();
        server.PutBack(backup);
        WaitFor([] { return GameCloud::Instance && Cloud().IsConfigured(); });
        Settle();
        game.RunUntil([] { return bool(GameSession::Instance); });
        // Even without play since the last upload, the 2 here is newer than the 1 in the cloud, so
        // the game has to ask and not adopt it.
        EXPECT_EQ(Cloud().UserSavesSyncState(), SyncState::WaitUserChocie);
        EXPECT_EQ(DB::GetInt("Town"), playsHere ? 3 : 2);
    }
}

TEST_F(CloudSync, TheDerivedAccountStaysUntilTheTownIsSafeInTheNewOne)
{
    mayLogErrors = true;
    const std::string derived = "0123456789abcdef0123456789abcdef";
    for (const bool isDiskFull : {false, true}) {
        SCOPED_TRACE(isDiskFull ? "the new name can't be stored" : "the new account gets no save");
        const std::string computer = ToText(int(isDiskFull));
        Files::WriteSafely(Computer(computer) / "preferences.json", R"({"UsingAccount": ")" + derived + "\"}");
        // One save more than before, both while the move is held up and after it: the save in the
        // old account has to go once the new account has its own.
        const size_t saves = server.Objects("UserBigSave").size() + 1;
        std::optional<DiskWithoutSecrets> disk;
        if (isDiskFull)
            disk.emplace();
        // A whole range is cut off, so that repeated uploads fail as well as the first one to the
        // new account.
        for (int upload = 2; upload < 20 && !isDiskFull; ++upload) // the first one goes to the old account
            server.Inject(Fault::DroppedBeforeCommit, upload, "UserBigSave/objects");
        OpenInSync(computer);
        game.Run(1);
        Settle();
        EXPECT_EQ(OwnAccount::Derived(), derived);
        EXPECT_EQ(server.Objects("UserBigSave").size(), saves);

        // Does nothing when no disk was put in, so both rounds can share this line. The usual disk
        // has to be back before the next start can store the new name.
        disk.reset();
        server.Heal();
        OpenInSync(computer);
        EXPECT_EQ(OwnAccount::Derived(), "");
        EXPECT_EQ(server.Objects("UserBigSave").size(), saves);
    }
}

// Level and experience count while it isn't known which one was played.
TEST_F(CloudSync, AtTheStartASaveThatIsAheadIsAdoptedUnasked)
{
    struct Case {
        int localLevel, localExp, cloudLevel, cloudExp;
        bool cloudWins;
    };
    OpenInSync("A");
    // The level decides first: 4 with 50 experience loses to 5 with 0. At equal levels the cloud
    // has to be strictly ahead, so 7 against 7 keeps the save here and 7 against 8 does not. At
    // level 1 even 9 against 0 changes nothing.
    for (const Case& c : {Case{1, 0, 1, 9, false}, {4, 50, 5, 0, true}, {5, 7, 5, 7, false}, {5, 7, 5, 8, true}}) {
        ForgetRuns();
        // Mark shows which save was adopted: 1 goes to the cloud, 2 stays here.
        DB::SetInt("Mark", 1);
        UploadFromElsewhere(ThisSaveAt(c.cloudLevel, c.cloudExp));
        DB::SetInt("Mark", 2);
        DB::SetInt("MergeLevel", c.localLevel);
        DB::SetInt("MergeExp", c.localExp);
        DB::Save();
        game.GetProgram().Close();
        // Deleted after the game has closed, so that its end can't store the entry again. Without
        // it, level and experience have to decide.
        Preferences::Delete("KnownCloudSave");
        OpenInSync("A");
        EXPECT_EQ(DB::GetInt("Mark"), c.cloudWins ? 1 : 2) << c.cloudLevel << " " << c.cloudExp;
        EXPECT_EQ(Cloud().UserSavesSyncState(), c.cloudWins ? SyncState::SyncSuccess : SyncState::NotNeedSync);
    }
}

TEST_F(CloudSync, ANewPlayersTownUnderTheKeyIsSetAsideBeforeItIsReplaced)
{
    const TownKey key = TownKey::Make();
    // Both computers sign in with the same key. A brings a town of level 1 to the account, and B
    // then replaces it with one of level 7.
    for (const auto& [computer, level] : {std::pair("A", 1), {"B", 7}}) {
        OpenInSync(computer);
        game.RunToLogin();
        DB::SetInt("MergeLevel", level);
        DB::SetInt("MergeExp", 3);
        SignIn(key);
        Settle();
        WaitFor([] { return Cloud().UserSavesSyncState() != SyncState::AutoSyncing; }); // a worker writes the side file
        Upload();
        EXPECT_EQ(InCloud("MergeLevel"), level);
    }
    DB::SetInt("MergeLevel", 8);
    OpenInSync("B"); // its own older upload is not worth a side file
    ASSERT_EQ(SideFiles().size(), 1u);
    // The one side file holds A's town of level 1, which B's replaced.
    EXPECT_EQ(DB::ReadFromRaw(SideFiles()[0], "MergeLevel", 0), 1);
}

TEST_F(CloudSync, ADamagedOrBlankCloudSaveChangesNothingHere)
{
    OpenInSync("A");
    const std::string ahead = ThisSaveAt(9);
    // The second case is cut to about half, at a multiple of four characters, so it can still be
    // decoded as Base64 but holds an incomplete save. A blank counts as no save and not as a
    // damaged one.
    const std::pair<std::string, SyncState> cases[] = {{"no Base64!", SyncState::Error},
                                                       {ahead.substr(0, ahead.size() / 8 * 4), SyncState::Error},
                                                       {" ", SyncState::NotNeedSync}};
    for (const auto& [savedData, state] : cases) {
        const std::string computer = "B" + ToText(savedData.size()); // a closed game would mend the last case's save
        OpenInSync(computer);
        DB::SetInt("MergeLevel", 4);
        DB::Save();
        UploadFromElsewhere(savedData);
        OpenInSync(computer);
        EXPECT_EQ(Cloud().UserSavesSyncState(), state);
        EXPECT_EQ(Level(), 4);
    }
}

TEST_F(CloudSync, ASaveThatCantBeReadGivesWayWithACopyButNotThatOfANewerGame)
{
    for (const bool isNewer : {false, true}) {
        SCOPED_TRACE(isNewer);
        OpenInSync(isNewer ? "A" : "B");
        game.RunToMap();
        // Taken as raw bytes, so that one detail can be changed: the version for a newer game, or
        // a single bit of the last byte for damage.
        std::string other = UserBigSave{ThisSaveAt(9)}.RawBytes().value();
        if (isNewer)
            other.replace(other.find("01"), 2, "99"); // the format's version
        else
            other.back() ^= 1;
        UploadFromElsewhere(UserBigSave::Of(other).SavedData);
        // Several tries, because a newer game's save must not be overwritten by a later upload
        // either.
        for (int upload = 0; upload < 3; ++upload)
            Upload();
        EXPECT_EQ(CloudSaves().at(0).Get<std::string>("SavedData") == UserBigSave::Of(other).SavedData, isNewer);
        // The damaged save is replaced, but its exact bytes are kept in a side file. The newer one
        // stays in the cloud and needs no copy.
        EXPECT_EQ(SideFiles(), isNewer ? std::vector<std::string>() : std::vector{other});
    }
}

TEST_F(CloudSync, ASaveThatIsDamagedOnItsWayIsNotOverwritten)
{
    OpenInSync("A");
    Play("Town", 1);
    EXPECT_TRUE(Await(Cloud().UploadSaves()));
    DB::SetInt("Town", 2);
    UploadFromElsewhere(ThisSaveAt(9));
    DB::SetInt("Town", 1);
    // Only the answer is damaged, while the save on the server is whole. An upload after this must
    // not replace it, so the cloud keeps its 2.
    server.Inject(Fault::Damaged, 1, "UserBigSave/query");
    OpenInSync("A");
    EXPECT_EQ(Cloud().UserSavesSyncState(), SyncState::Error);
    game.RunToMap();
    Upload();
    EXPECT_EQ(InCloud("Town"), 2);
}

TEST_F(CloudSync, ASilentServerHoldsTheStartThreeSecondsAndALateSaveIsAskedAbout)
{
    // Measures game time from the loaded core to the session, so the loading itself doesn't count.
    const auto secondsToSession = [&] {
        game.RunUntil([] { return GameApp::Instance->CurentState() && GameApp::Instance->IsCoreLoaded(); });
        const double start = Frame::Current().Time().Time();
        game.RunUntil([] { return bool(GameSession::Instance); });
        return Frame::Current().Time().Time() - start;
    };
    OpenInSync("A");
    UploadFromElsewhere(ThisSaveAt(9));
    // No text is given, so the first 19 requests are held, whatever they ask for.
    for (int request = 1; request < 20; ++request)
        server.Inject(Fault::Late, request);
    Open("A");
    EXPECT_NEAR(secondsToSession(), 3, 0.3);

    server.Heal();
    Settle();
    // The save arrives when the session already runs. It is not adopted any more: the level stays
    // 1 and the player is asked.
    EXPECT_EQ(Cloud().UserSavesSyncState(), SyncState::WaitUserChocie);
    EXPECT_EQ(Level(), 1);
}

TEST_F(CloudSync, AClockThatRunsAMonthAheadIsPutRightBeforeTheSessionEndsWhatIsOver)
{
    OpenInSync("A");
    const DateTime now = Frame::Current().Time().DeviceUtc();
    // The server keeps the right time, while the restart below puts the game's clock 30 days
    // ahead.
    server.time = int64_t(now.UnixSeconds());
    server.Inject(Fault::Late, 1, "/api/time");
    game.Restart(TimeSpan::Days(30));
    game.RunUntil([] { return GameApp::Instance->CurentState() && GameApp::Instance->IsCoreLoaded(); });
    Settle();
    game.Run(1);
    // The time is let through about a second after loading, while the start still waits for the
    // server. The session must then begin less than a minute past the right time, and not a month.
    server.Heal();
    game.RunUntil([] { return bool(GameSession::Instance); });
    EXPECT_LT((GameApp::ProtectUTCTime() - now).TotalSeconds(), 60);
}

TEST_F(CloudSync, ABuildOlderThanTheAccountsUploadsNothing)
{
    // With 0 the account names this very build and the upload goes through; with 1 it names the
    // next build and the upload has to be refused.
    for (const int newer : {0, 1}) {
        OpenInSync("A");
        CloudUser user;
        Await(user.LoginWithToken());
        user.Set("AppVer", GameApp::BuildVersionNum() + newer);
        Await(user.Save());
        OpenInSync("A");
        Play("Town", 1 + newer);
        EXPECT_EQ(Await(Cloud().UploadSaves()), newer == 0);
    }
}

TEST_F(CloudSync, TheGameHearsOfTheLoginOnTheMapOneStateAFrameAndThenOfANewVersion)
{
    server.Command({"version", ToText(GameApp::BuildVersionNum() + 1)});
    OpenInSync("A");
    // The frame is the key, so a second state in the same frame would overwrite the first. Four
    // values in the right order therefore show that no two came together.
    std::map<int, Backend::AccountRuntimeLoginState> heardInFrame;
    Cloud().OnAccountRuntimeStateChange.Add(
        [&](Backend::AccountRuntimeLoginState state) { heardInFrame[Frame::Current().Time().FrameCount()] = state; });
    // By now the login may have moved on, but nothing may be heard of it before the map.
    game.RunToLogin();
    EXPECT_TRUE(heardInFrame.empty());
    game.RunToMap();
    game.Run(1);
    EXPECT_TRUE(std::ranges::equal(heardInFrame | std::views::values,
                                   std::vector{TrySignIn, SignInSuccess, TryLogin, LoginSuccess}));
    EXPECT_FALSE(IsOpen("UINewVersion"));

    // The first start must not show the window for the new version; this second one has to.
    OpenInSync("A");
    game.RunToMap();
    game.RunUntil([] { return IsOpen("UINewVersion"); });
    game.Run(1.1);
    EXPECT_THROW(game->ScreenPointOf("UINewVersion/m_buttonUpdate"), GameError) << "the project names no store";
    game.Click("UINewVersion/ButtonOK");
    EXPECT_FALSE(IsOpen("UINewVersion"));
}

TEST_F(CloudSync, ASignInThatIsNotAnsweredOrIsCutOffNeverEntersItsAccount)
{
    OpenInSync("A");
    const std::string ownAccount = Cloud().GetUserId();
    // Holds the request for the user and waits until the server has met it. The sign-in is then
    // half done: begun, but without its account.
    const auto signInUntilItHasAToken = [&] {
        game.RunToLogin();
        const int met = server.FaultsMet();
        server.Inject(Fault::Late, 1, "GET /api/apps/fernhill/users/");
        SignIn(TownKey::Make());
        WaitFor([&] { return server.FaultsMet() > met; });
    };

    signInUntilItHasAToken();
    // Still waiting after 39 seconds and failed after 41. The answer that arrives after Heal comes
    // too late to change the account.
    game.Run(39);
    EXPECT_TRUE(SocialLoginManager::Instance->IsLogining());
    game.Run(2);
    EXPECT_EQ(SocialLoginManager::Instance->CurrentLoginState(), SocialLoginState::Failed);
    server.Heal();
    Settle();
    EXPECT_EQ(Cloud().GetUserId(), ownAccount);

    // This time a restart cuts the sign-in off, and the next start has to come up in the old
    // account.
    signInUntilItHasAToken();
    OpenInSync("A");
    EXPECT_EQ(Cloud().GetUserId(), ownAccount);
    EXPECT_FALSE(SocialLoginManager::Instance->HasLogined());
}

TEST_F(CloudSync, OnlyARefusedTokenLogsInAfreshAndKeepsTheKeysAccount)
{
    OpenInSync("A");
    SignIn(TownKey::Make());
    Settle();
    const std::string keyAccount = Cloud().GetUserId();
    // An error of the server leaves the login failed, while a refused token leads to a new login.
    // In both cases the user stays the one of the key.
    for (const Fault fault : {Fault::InternalError, Fault::Unauthorized}) {
        server.Inject(fault, 1, "users/me");
        OpenInSync("A");
        EXPECT_EQ(Cloud().AccountRuntimeState(), fault == Fault::Unauthorized ? LoginSuccess : LoginFailed);
        EXPECT_EQ(Cloud().GetUserId(), keyAccount);
    }
}

TEST_F(CloudSync, ADeveloperTakesAnotherPlayersSaveWithoutTouchingTheirRecord)
{
    OpenInSync("Player");
    UploadFromElsewhere(ThisSaveAt(9));
    const std::string account = Cloud().GetAccount();
    // The whole record is compared at the end and not only its save, so a changed side field would
    // be noticed too.
    const Value before = server.Objects("UserBigSave").at(0);

    OpenInSync("Developer");
    // The server has to know the developer before the other player's save is asked for.
    server.Command({"developer", Cloud().GetUserId()});
    game.RunToLogin();
    Cloud().UseOtherUserSavesByAccount(account);
    Settle();
    OpenInSync("Developer");
    EXPECT_EQ(Level(), 9);
    EXPECT_EQ(server.Objects("UserBigSave").at(0), before);
}

TEST_F(CloudSync, BothProvidersMirrorTheServersFlags)
{
    server.Command({"flag", "Word", "text"});
    // Two values, one for each group: group 0 has to read 1 and group 1 has to read 2.
    server.Command({"flag", "Split", "1", "2"});
    OpenInSync("A");
    game.RunToLogin();
    WaitFor([] { return CloudFlag::GetString("Word") == "text"; });

    // Looks like the rest of an earlier fetch: Gone is stored here but unknown to the server, so
    // Init has to drop it.
    DB::SetString("GameCloudFlag_Keys", "Split|Gone");
    DB::SetInt("GameCloudFlag_Gone", 1);
    GameCloudFlag flags;
    for (const int group : {0, 1}) {
        GameApp::AB = group;
        const Task<> fetch = flags.Init();
        WaitFor([&] { return fetch.IsDone(); });
        EXPECT_EQ(CloudFlag::GetInt("Split"), 1 + group);
        EXPECT_EQ(CloudFlag::GetString("Word"), "text");
        EXPECT_FALSE(flags.HasFlag("Gone"));
    }
}

TEST_F(CloudSync, OrdersCodesAndRatesReachTheServerAndAWipeDeletesTheAccount)
{
    // The slash is there on purpose: the code has to reach the server in one piece.
    server.Command({"code", "a/b", "--diamonds", "50"});
    server.Command({"rate", "EUR", "0.5"});
    OpenInSync("A");
    // Two orders for the same goods leave one row, which holds the data of the second.
    for (const char* data : {"first", "second"})
        EXPECT_TRUE(Await(Cloud().GenPurchaseOrder({"gems", data, 1.5f})));
    ASSERT_EQ(server.Objects("UserOrder").size(), 1u);
    EXPECT_EQ(server.Objects("UserOrder")[0]["data"].AsText(), "second");
    const Backend::Reply reward = Await(Cloud().UseCode("a/b"));
    EXPECT_TRUE(Value::Parse(reward.value()).Has("Data"));
    EXPECT_EQ(Await(Cloud().UseCode("a/b")), reward) << "the first answer may have been lost";
    EXPECT_EQ(Value::Parse(Await(Cloud().GetExchangeRates()).value())["rates"]["EUR"].AsFloat(), 0.5f);

    // The wipe has to clear both sides: the save on the server and the secrets on this computer.
    EXPECT_TRUE(Await(DataWipe::ClearUserData()));
    EXPECT_TRUE(server.Objects("UserBigSave").empty());
    EXPECT_FALSE(std::filesystem::exists(Files::UserFolder() / "secrets.sealed"));
}

} // namespace fernhill::tests
