/*
 * Plays one town at several computers against a test server and checks that no play is replaced
 * without a question or a copy set aside. Each stretch of play appends an entry to the text Diary
 * in the save, so one town contains another's play if its diary starts with the other's. The first
 * test follows a fixed plan of ten evenings at two computers. AnyOrder draws its events at random,
 * remembers the diaries here and in the cloud, and has Check look for them after an event.
 */
#include "play/account/CloudGame.h"
#include "support/Pupil.h"

#include <random>

namespace fernhill::tests {

namespace {

// Keeps the game waiting for each town that is set aside.
class SlowDisk final : public FileSystem {
public:
    SlowDisk() { Files::SetDisk(this); }
    // The fixture's game outlives a SlowDisk that is declared in a test body, so the pointer to it
    // has to be withdrawn here.
    ~SlowDisk() override { Files::SetDisk(nullptr); }

    void Write(const std::filesystem::path& file, std::string_view bytes) override
    {
        if (file.filename().string().starts_with("fernhill.save.aside"))
            std::this_thread::sleep_for(std::chrono::milliseconds(300));
        FileSystem::Write(file, bytes);
    }
};

// A town at two computers. Its diary names the evenings that were played in it.
class Evenings : public CloudGame {
protected:
    static std::string Diary() { return DB::GetString("Diary"); }

    static std::string DiaryIn(const std::string& raw) { return DB::ReadFromRaw(raw, "Diary", std::string()); }

    std::string DiaryInCloud() const
    {
        // Reads what the server has stored, without going through the game's own client, so it
        // doesn't depend on what the game believes to be in the cloud.
        const TestServer::StoredSave save = server.SaveOf(m_key.SocialId());
        return save.id.empty() ? "" : DiaryIn(UserBigSave{save.SavedData()}.RawBytes().value());
    }

    void PlayFor(double seconds)
    {
        game.CloseOthers();
        const double end = Pupil::Now() + seconds;
        // The limit lies 30 seconds beyond the wanted end, so that the clock ends the play and not
        // the limit.
        Pupil(game).PlayUntil([end] { return Pupil::Now() > end; }, seconds + 30);
    }

    // Chooses one of the two towns when it is asked.
    bool Answer(const char* button)
    {
        // Without a pending question nothing is touched, so callers may try this at any time and
        // learn from the result whether there was one.
        if (Cloud().UserSavesSyncState() != SyncState::WaitUserChocie)
            return false;
        game.CloseOthers("UISyncProgress");
        Pupil(game).PlayUntil([] { return IsOpen("UISyncProgress"); }, 300); // a scene may come first
        game.Run(0.7);
        game.Click(button);
        Settle();
        game.RunToMap();
        return true;
    }

    const TownKey m_key = TownKey::Make();
};

} // namespace

TEST_F(Evenings, NoneIsReplacedWithoutAQuestionWhateverTheServerDoes)
{
    mayLogErrors = true;
    const SlowDisk disk;
    constexpr int Count = 10;
    const double length = std::getenv("FERNHILL_LONG_TESTS") ? 600 : 5; // seconds
    // Even evenings are played at the desktop and odd ones at the laptop. Evening 3 leaves 013 at
    // the laptop, unknown to the cloud, while the desktop uploads 0124 on evening 4. On evening 5
    // neither diary starts with the other, so the player must be asked.
    const std::set<int> away = {3, 6, 7};
    std::map<std::string, std::string> left; // the diary at each computer, as it was closed
    std::vector<int> questions;
    for (int evening = 0; evening < Count; ++evening) {
        SCOPED_TRACE(evening);
        // The cloud's diary is read before this evening's game opens, as the game may upload at
        // once.
        const std::string computer = evening % 2 ? "Laptop" : "Desktop", inCloud = DiaryInCloud();
        if (away.contains(evening))
            server.Stop();
        OpenInSync(computer);
        game.RunToMap();
        if (evening < 2) {
            DB::SetInt("MergeLevel", evening == 0 ? 4 : 1);
            SignIn(m_key);
            Settle();
        }
        // Of the evenings on which a question is expected, 1, 5 and 9 take the right button and 8
        // the left one, so both answers are tried.
        const bool isAsked = Answer(evening % 4 ? "UISyncProgress/ButtonRight" : "UISyncProgress/ButtonLeft");
        if (isAsked)
            questions.push_back(evening);
        // Both the town this computer was left with and the one in the cloud must live on in the
        // present diary. If one doesn't, there must have been a question and a side file with
        // exactly that diary. Without the server, only the computer's own town counts.
        for (const std::string& played : {left[computer], away.contains(evening) ? std::string() : inCloud}) {
            const bool isHere = Diary().starts_with(played);
            EXPECT_TRUE(isHere || isAsked) << played << " was replaced by " << Diary();
            EXPECT_TRUE(isHere || Contains(SideFiles() | std::views::transform(&Evenings::DiaryIn), played)) << played;
        }

        DB::SetString("Diary", Diary() + ToText(evening));
        PlayFor(length);
        game.GetProgram().Close();
        left[computer] = Diary();
        // The server returns only after the game has closed, so this evening stays unknown to the
        // cloud until the same computer opens again.
        if (away.contains(evening))
            server.Start();
        else
            EXPECT_EQ(DiaryInCloud(), Diary());
    }
    EXPECT_EQ(questions, (std::vector{1, 5, 8, 9}))
        << "the key's first evening there, and after those without the server";
}

namespace {

// Three computers play the town of one key, and anything may happen to them and to their server.
class AnyOrder : public Evenings {
protected:
    AnyOrder() { mayLogErrors = true; }

    void Play(unsigned seed, int steps)
    {
        // The same seed draws the same numbers, so a failure can be played again. Adding or moving
        // an entry in the list below changes what a seed leads to.
        m_random.seed(seed);
        // One entry in 19 is drawn per step, so repeated ones are likelier: DoSomething comes up
        // in 4 of 19 draws.
        const std::function<void()> events[] = {[this] { MoveTo(Roll(3)); },
                                                [this] { MoveTo(Roll(3)); },
                                                [this] { MoveWhileTheServerIsAway(); },
                                                [this] { Kill(); },
                                                [this] { DoSomething(); },
                                                [this] { DoSomething(); },
                                                [this] { DoSomething(); },
                                                [this] { DoSomething(); },
                                                [this] { PlayInEarlierVersion(); },
                                                [this] { MoveWithAClockThatIsAhead(); },
                                                [this] { Upload(); },
                                                [this] { Upload(); },
                                                [this] { Look(); },
                                                [this] { BackUp(); },
                                                [this] { PutBackTheServer(); },
                                                [this] { PutBackAComputer(); },
                                                [this] { PlayElsewhere(); },
                                                [this] { LoseTheServersSaves(); },
                                                &AnyOrder::LoseTheRecord};
        MoveTo(0);
        // Stops at the first failure, so that the story ends with the event that caused it.
        for (int step = 0; step < steps && !HasFailure(); ++step) {
            events[Roll(std::size(events))]();
            // A question is answered after only about a third of the events, so it may stay open
            // while others happen.
            if (Roll(3) == 0 && Answer(Roll(2) ? "UISyncProgress/ButtonRight" : "UISyncProgress/ButtonLeft"))
                Check("an answer");
        }
    }

private:
    size_t Roll(size_t sides) { return m_random() % sides; }

    // What was here or in the cloud before an event is still there, or on this computer.
    void Check(const std::string& event)
    {
        // If m_here was "a1 a2 " and the diary is now "a1 b3 ", a side file that starts with "a1
        // a2 " is needed. The cloud's former diary may instead live on in the cloud. Both present
        // diaries then become what the next check asks for.
        const std::string inCloud = DiaryInCloud();
        m_story += Format("{0}: {1}/ {2}\n", event, Diary(), inCloud);
        EXPECT_TRUE(IsHere(m_here)) << m_story << "gone from here: " << m_here;
        EXPECT_TRUE(inCloud.starts_with(m_inCloud) || IsHere(m_inCloud)) << m_story << "gone: " << m_inCloud;
        m_here = Diary();
        m_inCloud = inCloud;
    }
    static bool IsHere(const std::string& diary)
    {
        std::vector<std::string> diaries = {Diary()};
        std::ranges::transform(SideFiles(), std::back_inserter(diaries), &Evenings::DiaryIn);
        return std::ranges::any_of(diaries, [&](const std::string& one) { return one.starts_with(diary); });
    }

    // --- The events
    void MoveTo(size_t computer)
    {
        game.GetProgram().Close();
        Check("closed");
        // The diary is noted under the old number before m_computer changes. After that, m_here is
        // what the next computer was left with, so the check after opening compares it with its
        // own past.
        m_left[m_computer] = Diary();
        m_computer = computer;
        m_here = m_left[computer];
        OpenInSync(ToText(computer));
        Check(Format("computer {0}", computer));
        game.RunToMap();
        // Holds at a computer's first visit. The levels 3, 4 and 5 give the three computers
        // different towns before they sign in with the same key.
        if (!TownKeyService::Instance->Key()) {
            DB::SetInt("MergeLevel", 3 + int(computer));
            GameApp::Instance->SaveGame(); // a question that comes back after a kill must not meet the first story
            SignIn(m_key);
            Settle();
            Check("signed in");
        }
    }
    void MoveWhileTheServerIsAway()
    {
        server.Stop();
        MoveTo(Roll(3));
        server.Start();
    }
    void Kill()
    {
        // What was never written to the file is lost in a kill, so only the diary on the disk is
        // expected afterwards.
        m_here = DiaryIn(Files::Read(Files::UserFolder() / "fernhill.save").value_or(""));
        game.Kill();
        WaitFor([] { return GameCloud::Instance && Cloud().IsConfigured(); });
        Settle();
        Check("killed");
        game.RunToMap();
    }
    void DoSomething()
    {
        // The letter stands for the computer and the number runs on across all of them: the fifth
        // entry, made at computer 1, is "b5 ". No two entries are alike.
        DB::SetString("Diary", Format("{0}{1}{2} ", Diary(), std::string(1, char('a' + m_computer)), ++m_entries));
        CloudGame::Play("MergeExp", DB::GetInt("MergeExp") + 1);
        m_here = Diary();
        // Half of the changes stay in memory only, until something else saves them.
        if (Roll(2))
            GameApp::Instance->SaveGame();
    }
    void PlayInEarlierVersion()
    {
        game.GetProgram().Close();
        Check("closed");
        const std::filesystem::path file = Files::UserFolder() / "fernhill.save";
        SaveContent save = SaveContent::FromRaw(Files::Read(file).value());
        m_here += Format("old{0} ", ++m_entries);
        save.Set("Diary", m_here);
        // Raises the count of touches but leaves the keys of the runs as they were, so the two no
        // longer agree when the game opens this file.
        TouchInEarlierVersion(save);
        Files::WriteSafely(file, save.ToRaw());
        OpenInSync(ToText(m_computer));
        Check("played in an earlier version");
        game.RunToMap();
    }
    void MoveWithAClockThatIsAhead()
    {
        // Requests for the server's time fail, so that it can't correct the clock, which jumps
        // ahead by 100 days, during the move.
        for (int request = 1; request <= 9; ++request)
            server.Inject(Fault::InternalError, request, "/api/time");
        game.Pass(TimeSpan::Days(100));
        MoveTo(Roll(3));
        server.Heal();
    }
    void Upload()
    {
        if (Roll(2))
            server.Inject(ApiFaults[Roll(std::size(ApiFaults))], 1 + int(Roll(2)), "UserBigSave");
        // Counted before the upload starts, so that the wait below ends as soon as a new fault is
        // met. The server is then healed before Settle waits for the cloud to become idle.
        const int met = server.FaultsMet();
        Cloud().UploadSaves().Forget("Test");
        WaitFor([&] { return server.FaultsMet() > met || Cloud().IsIdle(); });
        server.Heal();
        Settle();
        Check("uploaded");
    }
    void Look()
    {
        Cloud().OnResume();
        Settle();
        game.RunToMap();
        Check("looked");
    }
    void BackUp()
    {
        if (const TestServer::StoredSave save = server.SaveOf(m_key.SocialId()); !save.id.empty())
            m_backups.push_back(save);
        if (const auto save = Files::Read(Files::UserFolder() / "fernhill.save"))
            m_copies.emplace_back(m_computer, *save);
    }
    void PutBackTheServer()
    {
        if (m_backups.empty())
            return;
        server.PutBack(m_backups[Roll(m_backups.size())]);
        Note("the server was put back");
    }
    void PutBackAComputer()
    {
        if (m_copies.empty())
            return;
        const auto& [computer, save] = m_copies[Roll(m_copies.size())];
        // The open computer is left out: its game holds the town in memory and could write over
        // the restored file.
        if (computer == m_computer)
            return;
        Files::WriteSafely(Computer(ToText(computer)) / "fernhill.save", save);
        m_left[computer] = DiaryIn(save);
        Note(Format("computer {0} was put back", computer));
    }
    // The server was put back while this game was open, and a fourth computer's evening has reached the same version.
    void PlayElsewhere()
    {
        const TestServer::StoredSave now = server.SaveOf(m_key.SocialId());
        if (now.id.empty() || m_backups.empty() || Cloud().GetUserId().empty())
            return;
        TestServer::StoredSave before = m_backups[Roll(m_backups.size())];
        before.id = now.id;
        // One less than the present version, so that the upload from elsewhere brings it back to
        // the same number with other content: 7 becomes 6 and then 7 again. The present id is
        // kept, so that it remains the same object.
        before.version = now.version - 1;
        server.PutBack(before);
        const std::string entry = Format("x{0} ", ++m_entries);
        const UserBigSave save{before.SavedData()};
        UploadFromElsewhere(PlayedOn(save.RawBytes().value(), [&] { DB::SetString("Diary", Diary() + entry); }));
        Note("somebody played elsewhere");
    }
    void LoseTheServersSaves()
    {
        server::Database(server.Folder()).Run("DELETE FROM objects");
        Note("the server has lost all");
    }
    // Changes neither diary, so it needs no check of its own; the next event that checks shows
    // whether the game copes without the record.
    static void LoseTheRecord() { Preferences::Delete("KnownCloudSave"); }

    void Note(const std::string& event) // which changed the cloud's save on purpose
    {
        // Only the cloud's side is reset, as its loss was intended. What m_here holds must still
        // survive the event.
        m_inCloud = DiaryInCloud();
        m_story += Format("{0}: / {1}\n", event, m_inCloud);
    }

    std::mt19937 m_random;
    size_t m_computer = 0;
    int m_entries = 0;
    std::string m_here, m_inCloud, m_story;
    std::map<size_t, std::string> m_left; // the diary at each computer, as it was closed
    std::vector<TestServer::StoredSave> m_backups;
    std::vector<std::pair<size_t, std::string>> m_copies; // of saves, with their computer
};

} // namespace

TEST_F(AnyOrder, OfEventsTakesNoEveningAwayWithoutACopy)
{
    Play(5, std::getenv("FERNHILL_LONG_TESTS") ? 400 : 40);
}

} // namespace fernhill::tests
