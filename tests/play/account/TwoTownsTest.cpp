/*
 * Checks when a player with one key on several computers is asked which town to keep, when a newer
 * town is taken over unasked, and that a replaced one stays as a copy. Towns carry a number under
 * "Mark": the tests set it, go from computer to computer with OpenInSync, and then ask Mark,
 * IsHere, InCloud and IsAsked where it ended up. Around this they break things: the disk through
 * FailingDisk, which stands in for the real one while it lives, and the server through faults,
 * backups and deletions.
 */
#include "engine/device/Desktop.h"
#include "framework/app/Notice.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/text/Localization.h"
#include "game/hud/account/UISaveProgress.h"
#include "play/account/CloudGame.h"

namespace fernhill::tests {

namespace {

// A disk without room for some files, or whose power goes some steps after the first town that is set aside.
class FailingDisk final : public FileSystem {
public:
    // Takes the place of the current disk from here until the destructor, so the tests create it
    // only after the steps that need a working disk.
    FailingDisk() : m_before(Files::Disk()) { Files::SetDisk(this); }
    ~FailingDisk() override
    {
        Files::SetDisk(&m_before);
        Preferences::Flush(); // ends one that is under way on this disk
    }

    std::atomic<const char*> full = nullptr; // how the names of these files begin
    // The count starts with the first write of a copy, not with this call. With 2 steps, that
    // write and the next step succeed and the third throws; with 0, the copy itself fails.
    void CutAfter(int steps)
    {
        m_hasBegun = false;
        m_left = steps;
    }
    void RestorePower() { CutAfter(std::numeric_limits<int>::max()); }
    // Is also false if exactly the permitted number of steps was used and nothing failed. The
    // loops that ask this then take one more round, which does no harm.
    bool HasPower() const { return m_left > 0; }

    void Write(const std::filesystem::path& file, std::string_view bytes) override
    {
        const std::string name = file.filename().string();
        m_hasBegun = m_hasBegun || name.starts_with("fernhill.save.aside");
        // The name is compared by its beginning, so "fernhill.save" also stops the previous save
        // and the copies. The check comes before the write, so a failing one leaves the old file
        // as it was.
        Step(file, full && name.starts_with(full.load()));
        m_before.Write(file, bytes);
    }
    void Flush(const std::filesystem::path&) override {}
    void Rename(const std::filesystem::path& from, const std::filesystem::path& to) override
    {
        // A full disk stops only writes. Renaming and removing fail just when the power is gone.
        Step(to);
        m_before.Rename(from, to);
    }
    void Remove(const std::filesystem::path& file) override
    {
        Step(file);
        m_before.Remove(file);
    }

private:
    void Step(const std::filesystem::path& file, bool fails = false)
    {
        // Once the count is used up, every further step throws as well, until RestorePower. A
        // write that fails for lack of room uses up no step.
        if (fails || (m_hasBegun && m_left-- <= 0))
            throw std::filesystem::filesystem_error("full", file, std::make_error_code(std::errc::no_space_on_device));
    }

    FileSystem& m_before;
    std::atomic<bool> m_hasBegun = false;
    std::atomic<int> m_left = std::numeric_limits<int>::max();
};

// Reaches the game when the town's windows are already closing.
class LatePurchase final : public Component {
    COMPONENT(LatePurchase, Component)
    void OnDestroy() override { KnownSave::CountTouch(); }
};

// Each town has a mark, which tells where it is.
class TwoTowns : public CloudGame {
protected:
    TwoTowns()
    {
        mayLogErrors = true;
        // The server starts at the game's own time, and Settle moves it on by an hour for each
        // computer.
        server.time = int64_t(HeadlessGame::Options().start.UnixSeconds());
    }

    static int Mark() { return DB::GetInt("Mark"); }
    static bool IsAsked() { return Cloud().UserSavesSyncState() == SyncState::WaitUserChocie; }
    // Looks only at the computer that is open at the moment, so results for two computers need an
    // OpenInSync in between.
    static bool IsHere(int mark) // as the town that is played, or as a copy
    {
        return Mark() == mark || std::ranges::any_of(SideFiles(), [mark](const std::string& save) {
                   return DB::ReadFromRaw(save, "Mark", 0) == mark;
               });
    }

    // A computer whose town has this level, with the key, an hour after the one before.
    void Settle(const std::string& computer, int level, int mark)
    {
        server.time += 3600;
        OpenInSync(computer);
        game.RunToMap();
        DB::SetInt("MergeLevel", level);
        // The town is marked as played before it signs in. With a key that already has a save, two
        // towns then meet, and the question stays open for the test.
        Play("Mark", mark);
        SignIn(m_key);
        CloudGame::Settle();
    }
    using CloudGame::Settle;

    void Answer(std::string_view button)
    {
        game.CloseOthers("UISyncProgress");
        game.RunUntil([] { return IsOpen("UISyncProgress"); });
        game.Run(0.7);
        // The two cards must tell the towns apart by more than their headings, which TextsOn takes
        // out. With the headings left in, this check could hardly fail.
        EXPECT_NE(TextsOn("LocalCard"), TextsOn("CloudCard"));
        game.Click(Format("UISyncProgress/{0}", button));
        Settle();
    }

    static std::string TextsOf(const Node& part)
    {
        std::string texts;
        for (const Ref<Label>& label : part.GetAllInChildren<Label>())
            texts += label->Text() + "\n";
        return texts;
    }
    static std::string TextsOn(std::string_view card)
    {
        const Ref<UIWindow> window = UIWindowManager::Instance->TryGetWindow("UISyncProgress");
        return Replace(
            Replace(TextsOf(*window->transform->FindDeep(card)), Localization::Get("UISyncProgress_Local"), ""),
            Localization::Get("UISyncProgress_Cloud"), "");
    }
    // Reads the server directly by the key, so it also works while no game is open.
    int InCloudOf(const TownKey& key) const
    {
        return DB::ReadFromRaw(UserBigSave{server.SaveOf(key.SocialId()).SavedData()}.RawBytes().value(), "Mark", 0);
    }

    // Of A, which B has taken over; B is open.
    void SettleSameTown(const std::string& number = {})
    {
        Settle("A" + number, 5, 1);
        // B has no play of its own and takes A's town over without a question. Both computers then
        // continue from the same save.
        OpenInSync("B" + number);
        SignIn(m_key);
        Settle();
        ASSERT_EQ(Mark(), 1);
    }

    // The game ends at once, and nothing that is under way reaches the disk any more.
    void LosePower(FailingDisk& disk)
    {
        // The first kill comes while the disk still refuses, so work under way can't slip through.
        // After the second one the game starts from what really reached the disk.
        game.Kill();
        disk.RestorePower();
        game.Kill();
        WaitFor([] { return GameCloud::Instance && Cloud().IsConfigured(); });
        Settle();
    }

    void MoveMouse()
    {
        Desktop::mouse = {300, 300};
        game.Run(0.1);
        Desktop::mouse.reset();
        game.Run(0.5); // until it rests: no window opens before
        Settle();
    }

    // What another computer sends while this one is open: it has played on from the cloud's save.
    void PlayElsewhere(int mark)
    {
        const UserBigSave inCloud{CloudSaves().at(0).Get<std::string>("SavedData")};
        UploadFromElsewhere(PlayedOn(inCloud.RawBytes().value(), [mark] { DB::SetInt("Mark", mark); }));
    }

    TownKey m_key = TownKey::Make();
};

// The left button keeps the town of the computer that asks, the right one loads the cloud's.
constexpr char KeepThis[] = "ButtonLeft", LoadOther[] = "ButtonRight";

} // namespace

TEST_F(TwoTowns, AreAskedAboutWhoeverIsAheadAndEachComputerKeepsItsOwn)
{
    struct Case {
        int desktop, laptop;
        const char* answer;
    };
    int number = 0;
    // The laptop is ahead twice, the desktop once, and once they are level. The question must come
    // each time, since the level doesn't decide which town is kept.
    for (const Case& c : {Case{3, 7, KeepThis}, {3, 7, LoadOther}, {20, 2, KeepThis}, {5, 5, LoadOther}}) {
        SCOPED_TRACE(Format("levels {0} and {1}, {2}", c.desktop, c.laptop, c.answer));
        const std::string desktop = Format("Desktop{0}", ++number), laptop = Format("Laptop{0}", number);
        // A fresh key keeps the saves of the earlier cases out of this one.
        m_key = TownKey::Make();
        Settle(desktop, c.desktop, 1);
        Settle(laptop, c.laptop, 2);
        ASSERT_TRUE(IsAsked());
        Answer(c.answer);
        EXPECT_TRUE(IsHere(1) && IsHere(2));
        game.RunToMap();
        game.RunUntil([] { return IsOpen("UIMessageBox"); }); // it names the copy, also after a wrong click

        // Compares addresses, which works because the cases hold these very arrays. The question
        // comes up at the laptop, so keeping means its own town, 2, and loading means the
        // desktop's, 1.
        const int chosen = c.answer == KeepThis ? 2 : 1;
        OpenInSync(desktop);
        // The desktop hasn't been played since, so it follows the choice without a question of its
        // own.
        EXPECT_EQ(Mark(), chosen);
        EXPECT_TRUE(IsHere(1)) << "its town was replaced at the other computer";
        EXPECT_FALSE(IsAsked());
        // The message appears only if the desktop's town was replaced, and only at the first
        // start; after the restart it must be gone.
        for (const bool isFirst : {true, false}) {
            game.RunToMap();
            game.Run(3);
            const Ref<UIWindow> box = UIWindowManager::Instance->TryGetWindow("UIMessageBox");
            EXPECT_EQ(box && box->Activite(), isFirst && chosen == 2) << "it is told once";
            game.CloseOthers();
            game.Restart();
        }
    }
}

// As docs/user-folder.md says.
TEST_F(TwoTowns, AReplacedOneComesBackByHand)
{
    Settle("A", 5, 1);
    Settle("B", 6, 2);
    Answer(LoadOther);
    ASSERT_EQ(Mark(), 1);
    game.GetProgram().Close();
    const std::filesystem::path save = Files::UserFolder() / "fernhill.save";
    for (const std::filesystem::path& file : Files::Disk().List(Files::UserFolder())) {
        // Swaps the files by hand while the game is closed: the town in play steps aside under
        // another name, and the copy takes its place.
        if (file.filename().string().starts_with("fernhill.save.aside-")) {
            std::filesystem::rename(save, Files::UserFolder() / "first.save");
            std::filesystem::rename(file, save);
        }
    }
    OpenInSync("B");
    EXPECT_EQ(Mark(), 2);
    ASSERT_TRUE(IsAsked());
    game.RunToMap();
    // The town that was brought back is now the one in play, so keeping it sends mark 2 to the
    // cloud, and A takes it over from there.
    Answer(KeepThis);
    EXPECT_EQ(InCloud("Mark"), 2);
    EXPECT_TRUE(IsHere(1));
    OpenInSync("A");
    EXPECT_EQ(Mark(), 2);
    EXPECT_TRUE(IsHere(1));
}

TEST_F(TwoTowns, OneThatWasLostHereComesBackFromTheCloudUnasked)
{
    for (const bool isDamaged : {false, true}) {
        SCOPED_TRACE(isDamaged);
        // The save and its predecessor are gone in the first round and unreadable in the second,
        // so the disk has nothing to fall back on in either.
        Settle("A", isDamaged ? 1 : 5, 1); // also that of a new player
        Upload();
        game.GetProgram().Close();
        for (const char* copy : {"fernhill.save", "fernhill.save.previous"}) {
            std::filesystem::remove(Files::UserFolder() / copy);
            if (isDamaged)
                Files::WriteSafely(Files::UserFolder() / copy, "damage");
        }
        // Holds the cloud's answer back for the two seconds in which the game might already
        // complain about the loss.
        server.Inject(Fault::Late, 1, "UserBigSave/query");
        Open("A");
        game.Run(2);
        EXPECT_FALSE(Notice::IsOpen(World::Current())) << "the cloud's town may still come";
        server.Heal();
        Settle();
        game.RunToMap();
        EXPECT_EQ(Mark(), 1);
        EXPECT_FALSE(IsAsked());
        // The disk must hold a readable save again, not only the game's memory.
        EXPECT_TRUE(Files::Read(Files::UserFolder() / "fernhill.save").value().starts_with("FHSAVE"));
    }
}

TEST_F(TwoTowns, AKeyThatNobodyKnowsOrThatCantBeKeptIsToldAbout)
{
    const auto tells = [this](std::string_view title) {
        OpenInSync("A");
        game.RunToMap();
        game.CloseOthers();
        Windows().Pop<UISaveProgress>();
        game.Run(1);
        const Ref<UIWindow> window = UIWindowManager::Instance->TryGetWindow("UISaveProgress");
        // A newly made key, which the server has no town for. It is put straight into the field,
        // without the keyboard.
        window->transform->FindDeep("KeyField")->Get<TextField>()->SetText(TownKey::Make().ToText());
        game.Click("UISaveProgress/ButtonSignIn");
        Settle();
        game.Run(1);
        return IsOpen("UIMessageBox") && TextsOf(*UIWindowManager::Instance->TryGetWindow("UIMessageBox")->transform)
                                                 .find(Localization::Get(title)) != std::string::npos;
    };
    EXPECT_TRUE(tells("UISaveProgress_NoTownTitle"));
    SocialLoginManager::Instance->LogOut({});
    Settle();
    FailingDisk disk;
    // Files whose names begin with "secrets" can't be written any more, so the same steps must now
    // end in the message that the key wasn't kept.
    disk.full = "secrets";
    EXPECT_TRUE(tells("UISaveProgress_NotKeptTitle"));
}

// Another computer has replaced this one's town, which must be safe here before anything happens to it.
TEST_F(TwoTowns, AFullDiskOrAPowerCutWhileATownIsReplacedLosesNone)
{
    Settle("A", 5, 1);
    Upload();
    Settle("B", 6, 2);
    // The cloud now holds mark 2, while A's folder still has mark 1 and no play since its upload.
    // Opening A therefore replaces its town unasked, and that is what the loop interrupts.
    Answer(KeepThis);
    game.GetProgram().Close();
    ASSERT_EQ(server.Objects("UserBigSave").size(), 3u); // each computer has an account of its own, too

    FailingDisk disk;
    bool wasCut = true;
    // Cuts the power one step later each time, from the write of the copy onwards, until a round
    // gets through. Each round starts from a fresh copy of A's folder, so the same replacement is
    // repeated.
    for (int steps = 0; wasCut; ++steps) {
        SCOPED_TRACE(Format("the power goes after {0} steps", steps));
        const std::string computer = "A" + ToText(steps);
        std::filesystem::copy(Computer("A"), Computer(computer), std::filesystem::copy_options::recursive);
        disk.CutAfter(steps);
        OpenInSync(computer);
        // Has to be read before LosePower, which resets the count.
        wasCut = !disk.HasPower();
        LosePower(disk);
        EXPECT_EQ(Mark(), 2);
        EXPECT_TRUE(IsHere(1));
        EXPECT_FALSE(IsAsked()) << "nobody has played since";
    }

    // Without room for a copy the town must stay as it is, at the start and also when the player
    // asks for the other one. Once there is room, the same answer works.
    disk.full = "fernhill.save.aside";
    OpenInSync("A");
    game.RunToMap();
    EXPECT_EQ(Mark(), 1);
    Upload();
    Answer(LoadOther);
    EXPECT_EQ(Mark(), 1) << "there was no room for a copy of it";
    EXPECT_TRUE(IsOpen("UIMessageBox")) << "and the player is told";
    EXPECT_EQ(InCloud("Mark"), 2);
    disk.full = nullptr;
    Upload();
    Answer(LoadOther);
    EXPECT_EQ(Mark(), 2);
    EXPECT_TRUE(IsHere(1));
}

TEST_F(TwoTowns, AGameThatWasLeftOpenTakesTheNewerTownOverOrAsksAtOnce)
{
    // Three ways to come back to a game that stayed open, each with and without play that the
    // cloud hasn't got. Only with such play may there be a question.
    enum class Way { Minimised, LeftOpen, Asleep };
    for (const Way way : {Way::Minimised, Way::LeftOpen, Way::Asleep}) {
        for (const bool isPlayedHere : {false, true}) {
            SCOPED_TRACE(Format("way {0}, played here {1}", int(way), isPlayedHere));
            m_key = TownKey::Make();
            Settle(Format("Desktop{0}{1}", int(way), isPlayedHere), 4, 1);
            Upload();
            game.CloseOthers();
            if (way == Way::LeftOpen)
                game.Run(120);
            if (isPlayedHere)
                KnownSave::CountTouch();
            if (way == Way::Minimised) {
                server.Inject(Fault::Refused); // on its way out: what was played here isn't in the cloud
                game.GetProgram().Pause(true);
                server.Heal();
                PlayElsewhere(2);
                game.GetProgram().Pause(false);
            } else {
                PlayElsewhere(2);
                if (way == Way::Asleep) { // and wakes before its network does
                    Clocks& clocks = game.GetProgram().GetFrame().Time();
                    // The clock jumps eight hours ahead, as if the machine had slept. The server
                    // is down for the first movement of the mouse, so the game has to look again
                    // later.
                    clocks.SetVirtualUtc(clocks.DeviceUtc() + TimeSpan::Seconds(8 * 3600));
                    server.Stop();
                    MoveMouse();
                    server.Start();
                    game.Run(5);
                }
                // Without a pause and resume, the mouse is what shows that the player is back.
                MoveMouse();
            }
            if (isPlayedHere) {
                WaitFor([] { return IsOpen("UISyncProgress"); });
                continue;
            }
            // Without play of its own, this town is simply the past of the newer one: no question
            // and no copy, just a message.
            WaitFor([] { return Mark() == 2; });
            EXPECT_TRUE(SideFiles().empty()) << "it is the same town";
            game.RunToMap();
            game.RunUntil([] { return IsOpen("UIMessageBox"); });
        }
    }
}

TEST_F(TwoTowns, OneThatStaysOpenIsInTheCloudSoonAfterTheLastTouch)
{
    Settle("Desktop", 5, 1);
    game.RunToMap();
    game.CloseOthers();
    // The value is set without counting a touch, so it is the tap that must bring the upload. 31
    // seconds of play have to be enough for it.
    DB::SetInt("Mark", 2);
    game->TapAt({5, 5});
    game.Run(31);
    Settle();
    EXPECT_EQ(InCloud("Mark"), 2);

    DB::SetInt("Mark", 3);
    game.PressKey(Key::Back);
    game.Run(31);
    Settle();
    EXPECT_EQ(InCloud("Mark"), 3) << "a key counts as a touch, too";
}

TEST_F(TwoTowns, TheKeysWindowPromisesNoTownThatTheCloudDoesntTakeYet)
{
    for (const bool isPlayedHere : {false, true}) {
        SCOPED_TRACE(isPlayedHere);
        m_key = TownKey::Make();
        SettleSameTown(Format("{0}", isPlayedHere));
        game.RunToMap();
        game.CloseOthers();
        Windows().Pop<UISaveProgress>(); // what comes from the cloud waits until it is closed
        game.Run(1);
        Settle();
        if (isPlayedHere)
            KnownSave::CountTouch();
        PlayElsewhere(2);
        Cloud().OnResume();
        WaitFor(&IsAsked);
        Settle();
        // The state reads as an open question in both rounds while the window is up. IsAway must
        // tell apart the round with play on both sides from the one in which the cloud's save
        // merely continues this one.
        EXPECT_EQ(Cloud().IsAway(), isPlayedHere);
    }
}

TEST_F(TwoTowns, TheNewerOneIsFoundAlsoWhenThePlayerComesBackDuringALook)
{
    SettleSameTown();
    game.RunToMap();
    // The server keeps counting faults, so the wait compares with the number before. It ends when
    // the first look is on hold at the server, and only then does the newer save arrive.
    const int met = server.FaultsMet();
    server.Inject(Fault::Late, 1, "UserBigSave/query");
    Cloud().OnResume();
    WaitFor([&] { return server.FaultsMet() > met; });
    PlayElsewhere(2);
    // Comes in the middle of the first look and must not be dropped, or the newer town would stay
    // unnoticed.
    Cloud().OnResume();
    server.Heal();
    WaitFor([] { return Mark() == 2; });
}

// In these two, both computers have played on from the same save of one town. How often each was touched doesn't tell
// that one save continues the other.
TEST_F(TwoTowns, PlayThatAServerForgotIsNotTakenForThePastOfLongerPlay)
{
    SettleSameTown();
    OpenInSync("A");
    const TestServer::StoredSave backup = server.SaveOf(m_key.SocialId());
    Play("Mark", 2);
    ASSERT_TRUE(Await(Cloud().UploadSaves()));
    game.GetProgram().Close();
    // The server forgets A's one touch with mark 2, and only A's disk still has it.
    server.PutBack(backup);

    OpenInSync("B");
    DB::SetInt("MergeExp", 7);
    // Five touches at B against one at A. Going by the counts, A's play would look like the past
    // of B's and be replaced without a question.
    for (int day = 0; day < 5; ++day) {
        Play("Mark", 3);
        ASSERT_TRUE(Await(Cloud().UploadSaves()));
    }
    OpenInSync("A");
    EXPECT_TRUE(IsAsked());
    game.RunToMap();
    Answer(LoadOther);
    EXPECT_EQ(Mark(), 3);
    EXPECT_TRUE(IsHere(2));
}

TEST_F(TwoTowns, APowerCutWhileTheOtherEveningIsTakenLosesNeither)
{
    SettleSameTown();
    // Keeps B's three touches off the server, so that A goes on from the shared save and its
    // evening is the one in the cloud.
    server.Inject(Fault::Refused);
    DB::SetInt("MergeExp", 7);
    for (int tap = 0; tap < 3; ++tap)
        Play("Mark", 3);
    game.GetProgram().Close();
    server.Heal();
    OpenInSync("A");
    Play("Mark", 2);
    ASSERT_TRUE(Await(Cloud().UploadSaves()));
    const TestServer::StoredSave evening = server.SaveOf(m_key.SocialId());
    game.GetProgram().Close();

    FailingDisk disk;
    bool wasCut = true;
    // A short run tries only every fourth step, that is 2, 6, 10 and so on; the long tests try
    // each one from 2 upwards.
    const int stride = std::getenv("FERNHILL_LONG_TESTS") ? 1 : 4;
    for (int steps = 2; wasCut; steps += stride) {
        SCOPED_TRACE(Format("the power goes after {0} steps", steps));
        for (const char* computer : {"A", "B"})
            std::filesystem::copy(Computer(computer), Computer(computer + ToText(steps)),
                                  std::filesystem::copy_options::recursive);
        // An earlier round may have changed the cloud, so A's evening is put back before B looks
        // at it.
        server.PutBack(evening);
        OpenInSync("B" + ToText(steps));
        ASSERT_TRUE(IsAsked());
        game.RunToMap();
        // Set only once the question is open, so that the steps are those of the replacement
        // itself.
        disk.CutAfter(steps);
        Answer(LoadOther);
        wasCut = !disk.HasPower();
        LosePower(disk);
        EXPECT_TRUE(IsHere(3));
        // Has to be noted while B is open, since IsHere will look at A afterwards. The cloud's
        // evening may be missing at B after the cut, but then A must still have it.
        const bool isTaken = IsHere(2);
        OpenInSync("A" + ToText(steps));
        EXPECT_TRUE(isTaken || IsHere(2));
    }
}

// A's town is older than what the server lost.
TEST_F(TwoTowns, ASaveThatMendsADamagedOneReplacesNoNewerTownUnasked)
{
    SettleSameTown();
    Play("Mark", 2);
    ASSERT_TRUE(Await(Cloud().UploadSaves()));
    OpenInSync("A");
    ASSERT_EQ(Mark(), 2);
    Play("Mark", 3);
    ASSERT_TRUE(Await(Cloud().UploadSaves()));
    // Overwrites mark 3, which A has just sent, with something unreadable. B is still at mark 2
    // and finds nothing there that it could take over.
    UploadFromElsewhere("no Base64!");
    OpenInSync("B");
    game.RunToMap();
    // Gives B several uploads to mend the cloud's save, which then holds the older mark 2.
    for (int upload = 0; upload < 3; ++upload)
        Upload();
    ASSERT_EQ(InCloud("Mark"), 2);
    OpenInSync("A");
    // The cloud's readable save is now older than A's own, so A must keep mark 3 and ask.
    EXPECT_EQ(Mark(), 3);
    EXPECT_TRUE(IsAsked());
}

// B's last upload arrived, but not its answer; A has played on from it.
TEST_F(TwoTowns, ALostAnswerBringsNoQuestion)
{
    SettleSameTown();
    Play("Mark", 2);
    // The server stores mark 2, but B sees a failed upload and has no confirmation of it.
    server.Inject(Fault::DroppedAfterCommit, 1, "UserBigSave/objects");
    EXPECT_FALSE(Await(Cloud().UploadSaves()));
    // Closing the game must not get a second upload through, which would bring the missing
    // confirmation after all.
    server.Inject(Fault::Refused);
    game.GetProgram().Close();
    server.Heal();
    OpenInSync("A");
    ASSERT_EQ(Mark(), 2);
    Play("Mark", 3);
    ASSERT_TRUE(Await(Cloud().UploadSaves()));

    OpenInSync("B");
    // B must recognise its own unconfirmed upload as the past of A's save and take mark 3 over
    // without a question or a copy.
    EXPECT_EQ(Mark(), 3);
    EXPECT_FALSE(IsAsked());
    EXPECT_TRUE(SideFiles().empty());
}

// More experience doesn't tell which computer has played on.
TEST_F(TwoTowns, AServerThatBeginsAnewStillLearnsWhichSaveContinuesWhich)
{
    struct Case {
        bool playsA, playsB;
        int exp;  // that A gains
        int mark; // at B, in the end
    };
    // With no play B stays at 1, with A's alone it takes 2, and with its own alone it keeps 3. If
    // both played, it keeps 3 and asks, although A has more experience.
    for (const Case& c : {Case{false, false, 0, 1}, {true, false, 0, 2}, {false, true, 0, 3}, {true, true, 7, 3}}) {
        SCOPED_TRACE(Format("A played {0}, B played {1}", c.playsA, c.playsB));
        // Mark and experience together give each case its own computers: 10, 20, 30 and 37.
        const std::string number = ToText(c.mark) + ToText(c.exp);
        m_key = TownKey::Make();
        SettleSameTown(number);
        const std::string town = KnownSave::Local().id;
        server.Inject(Fault::Refused);
        if (c.playsB)
            Play("Mark", 3);
        game.GetProgram().Close();
        server.Heal();
        // Empties the server's store of saves, so A's upload is the first that it learns of. What
        // continues what must follow from the saves themselves.
        server::Database(server.Folder()).Run("DELETE FROM objects");

        OpenInSync("A" + number);
        if (c.playsA) {
            DB::SetInt("MergeExp", c.exp);
            Play("Mark", 2);
        }
        ASSERT_TRUE(Await(Cloud().UploadSaves()));
        OpenInSync("B" + number);
        EXPECT_EQ(Mark(), c.mark);
        EXPECT_EQ(IsAsked(), c.playsA && c.playsB);
        EXPECT_EQ(KnownSave::Local().id, town) << "a third computer would ask about a new branch";
        EXPECT_TRUE(SideFiles().empty());
    }
}

// It must not begin a run that the other town then takes for its own.
TEST_F(TwoTowns, APurchaseThatComesWhileTheNewerTownIsTakenOverBelongsToTheOldOne)
{
    SettleSameTown();
    game.RunToMap();
    // Hangs on the HUD, so its touch is counted while the old town's windows are being torn down
    // for the new one.
    GlobalVars::uiHudRenderNode->FindPath("UIHud")->Add<LatePurchase>();
    PlayElsewhere(2);
    Cloud().OnResume();
    WaitFor([] { return Mark() == 2; });
    const std::string elsewhere = KnownSave::Local().run;
    // The next touch must open a run of this computer's own and list the one from elsewhere among
    // the past runs. If the late purchase had begun a run that carried over, the two histories
    // would get mixed.
    KnownSave::CountTouch();
    EXPECT_NE(KnownSave::Local().run, elsewhere);
    EXPECT_NE(KnownSave::Local().pastRuns.Find(elsewhere), nullptr);
}

TEST_F(TwoTowns, AnEveningInAnEarlierVersionIsNoPastOfALongerOne)
{
    SettleSameTown();
    server.Inject(Fault::Refused);
    Play("Mark", 3);
    // Takes the runs out of B's save, so that only its count of touches remains: one, against the
    // three that A makes next.
    ForgetRuns();
    game.GetProgram().Close();
    server.Heal();
    OpenInSync("A");
    for (int tap = 0; tap < 3; ++tap)
        Play("Mark", 2);
    ASSERT_TRUE(Await(Cloud().UploadSaves()));
    OpenInSync("B");
    EXPECT_EQ(Mark(), 3);
    EXPECT_TRUE(IsAsked());
}

// It counted touches without a run of its own, and meanwhile the run that its save came from went on elsewhere.
TEST_F(TwoTowns, AnEveningInAnEarlierVersionIsNoPartOfTheRunBeforeIt)
{
    Settle("A", 5, 1);
    Upload();
    // A stays open while its folder is copied, so pending saves and preferences have to be on the
    // disk first.
    DB::FinishSaves();
    Preferences::Flush();
    std::filesystem::copy(Computer("A"), Computer("B"), std::filesystem::copy_options::recursive);
    const std::filesystem::path file = Computer("B") / "fernhill.save";
    SaveContent evening = SaveContent::FromRaw(Files::Read(file).value());
    evening.Set("Mark", 3);
    // B's save is changed in the file, without a game, because the game itself would count the
    // touch within a run.
    TouchInEarlierVersion(evening);
    Files::WriteSafely(file, evening.ToRaw());

    // A goes on in the run that both saves come from. With more touches in that run, its save
    // could pass for a continuation of B's, so B has to ask.
    for (int tap = 0; tap < 3; ++tap)
        Play("Mark", 2);
    Upload();
    OpenInSync("B");
    EXPECT_EQ(Mark(), 3);
    EXPECT_TRUE(IsAsked());
}

TEST_F(TwoTowns, OneOnAFullDiskGoesToTheCloudWhenTheGameIsClosed)
{
    Settle("A", 5, 1);
    Upload();
    {
        FailingDisk disk;
        // Covers the main save, the previous one and the copies alike. Closing the game inside
        // this block leaves the cloud as the only place for mark 2.
        disk.full = "fernhill.save";
        Play("Mark", 2);
        game.GetProgram().Close();
    }
    EXPECT_EQ(InCloudOf(m_key), 2);
    // The disk has room again but still holds the older town. The cloud's save continues it and is
    // taken over without a question.
    OpenInSync("A");
    EXPECT_EQ(Mark(), 2);
    EXPECT_FALSE(IsAsked());
}

// It has neither level nor experience, but perhaps merges and diamonds.
TEST_F(TwoTowns, ANewPlayersOneIsAskedAboutAgainAfterAKillAndLeavesACopy)
{
    Settle("A", 5, 1);
    // Level 1 alone must not make B's town count as worthless: it is asked about like any other.
    Settle("B", 1, 2);
    ASSERT_TRUE(IsAsked());
    // The town is saved while the question is still open. After the kill it must come back as it
    // was, with the same question.
    GameApp::Instance->SaveGame();
    Settle();
    game.Kill();
    WaitFor([] { return GameCloud::Instance && Cloud().IsConfigured(); });
    Settle();
    EXPECT_EQ(Mark(), 2);
    ASSERT_TRUE(IsAsked());
    game.RunToMap();
    Answer(LoadOther);
    EXPECT_EQ(Mark(), 1);
    EXPECT_TRUE(IsHere(2));
}

// A tap lands between the save and the upload that it asked for.
TEST_F(TwoTowns, APowerCutAfterAnUploadBringsNoQuestion)
{
    OpenInSync("A");
    game.RunToMap();
    DB::SetInt("MergeLevel", 6);
    Upload();
    KnownSave::CountTouch();
    GameApp::Instance->UploadSave();
    // The upload is asked for with the first touch, and a single frame later the second one brings
    // mark 7, which the upload still carries.
    game.GetProgram().Step();
    Play("Mark", 7);
    Settle();
    ASSERT_EQ(InCloud("Mark"), 7);
    game.Kill();
    WaitFor([] { return GameCloud::Instance && Cloud().IsConfigured(); });
    Settle();
    // The cloud may hold a touch that the last save on the disk lacks. The game must see this as
    // its own play and end up with mark 7 unasked.
    EXPECT_EQ(Mark(), 7);
    EXPECT_FALSE(IsAsked());
}

} // namespace fernhill::tests
