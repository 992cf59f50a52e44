/*
 * Lets whole game processes play the town of one key against one server and checks that none of
 * their play gets lost. The test program starts itself again with a filter, so that OneOfThem
 * becomes one computer, steered by environment variables. PlayMatch starts such pairs, kills one
 * of them, may put the server back, and then reads the diaries from both folders. A diary only
 * grows at its end, so play has survived if some later diary begins with it. The last test uses
 * one process for an evening elsewhere and then makes version numbers useless for telling saves
 * apart.
 */
#include "play/account/CloudGame.h"

#include <csignal>
#include <fcntl.h>
#include <random>
#include <spawn.h>
#include <sys/wait.h>

// Two games at once, each in a process of its own, play the town of one key.

namespace fernhill::tests {

namespace {

constexpr char DiaryKey[] = "Diary";   // names all that was done in a town, in order
constexpr char OnMap[] = "on the map"; // what a game prints once it plays

std::string DiaryIn(const std::string& raw)
{
    return DB::ReadFromRaw(raw, DiaryKey, std::string());
}

// Owns at most one child process. An m_id of 0 means that none is running, so Start may only
// follow a Kill or an End, or the earlier process would be lost track of.
class ComputerProcess {
public:
    ComputerProcess(std::filesystem::path folder, const TownKey& key) : m_folder(std::move(folder)), m_key(key) {}
    ~ComputerProcess() { Kill(); }

    void Start(unsigned seed)
    {
        std::vector<std::string> environment = {"COMPUTER_FOLDER=" + m_folder.string(),
                                                "COMPUTER_KEY=" + m_key.ToText(), "COMPUTER_SEED=" + ToText(seed)};
        // Holds bare pointers into the strings, so it is filled only once the list of strings is
        // complete, and those must live until the spawn. The inherited variables follow, and a
        // null pointer has to end the list.
        std::vector<char*> variables;
        for (std::string& variable : environment)
            variables.push_back(variable.data());
        for (char** variable = environ; *variable; ++variable)
            variables.push_back(*variable);
        variables.push_back(nullptr);
        std::string program = "/proc/self/exe", filter = "--gtest_filter=TwoGames.OneOfThem";
        char* const arguments[] = {program.data(), filter.data(), nullptr};
        // The output file is emptied at each start, so AwaitMap can't be fooled by the line that
        // an earlier evening printed.
        posix_spawn_file_actions_t files;
        ::posix_spawn_file_actions_init(&files);
        ::posix_spawn_file_actions_addopen(&files, STDOUT_FILENO, Output().c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0644);
        ASSERT_EQ(::posix_spawn(&m_id, program.c_str(), &files, nullptr, arguments, variables.data()), 0);
        ::posix_spawn_file_actions_destroy(&files);
    }

    // Looks into the output file every 5 milliseconds and gives up after 60 seconds, showing what
    // the game printed until then.
    void AwaitMap() const
    {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
        while (Files::Read(Output()).value_or("").find(OnMap) == std::string::npos) {
            ASSERT_LT(std::chrono::steady_clock::now(), end) << Files::Read(Output()).value_or("");
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
    }

    // SIGKILL leaves the game no chance to save or upload. Calling this without a process does
    // nothing, so the destructor may follow an earlier Kill or End.
    void Kill()
    {
        if (m_id != 0)
            ::kill(m_id, SIGKILL);
        End();
    }

    // Waits until the process ends by itself. The id is cleared before the wait, so a second call
    // doesn't wait again. A process that a signal ended gives -1, and no process at all gives 0.
    int End() // its exit code
    {
        int status = 0;
        if (m_id != 0)
            ::waitpid(std::exchange(m_id, 0), &status, 0);
        return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
    }

    // Lies beside the folder, as "A5.out" next to "A5", and so stays out of the list that Diaries
    // goes through.
    std::filesystem::path Output() const { return m_folder.string() + ".out"; }

    std::vector<std::string> Diaries() const // of the town that is played, and of the copies
    {
        std::vector<std::string> diaries;
        for (const std::filesystem::path& file : Files::Disk().List(m_folder)) {
            const std::string name = file.filename().string();
            // The previous save counts only while the main one is missing. Otherwise it is merely
            // an older state, and counting it could hide a loss.
            const bool isPlayed = name == "fernhill.save" ||
                                  (name == "fernhill.save.previous" && // killed between the two steps of a replacement
                                   !std::filesystem::exists(m_folder / "fernhill.save"));
            if (isPlayed || name.starts_with("fernhill.save.aside"))
                diaries.push_back(DiaryIn(Files::Read(file).value()));
        }
        return diaries;
    }

private:
    std::filesystem::path m_folder;
    TownKey m_key;
    pid_t m_id = 0;
};

} // namespace

TEST(TwoGames, OneOfThem)
{
    const char* const folder = std::getenv("COMPUTER_FOLDER");
    if (!folder)
        GTEST_SKIP() << "the other test starts it";
    const std::string name = std::filesystem::path(folder).filename();
    std::mt19937 random{unsigned(ParseInt(std::getenv("COMPUTER_SEED")).value())};
    const auto roll = [&random](unsigned sides) { return random() % sides; };

    Game game;
    Log::SetSink([](LogLevel, std::string_view, std::string_view) {});
    game.MoveTo(folder);
    game.RunToMap();
    // Only a town without a diary gets a level, from 2 to 10, and signs in with the shared key. On
    // later evenings the game goes on with what its folder holds.
    if (DB::GetString(DiaryKey).empty()) {
        DB::SetInt("MergeLevel", 2 + int(roll(9)));
        TownKeyService::Instance->Offer(*TownKey::Parse(std::getenv("COMPUTER_KEY")));
        SocialLoginManager::Instance->Login({}, {}, SocialPlatform::Google);
    }
    // endl also flushes, so the waiting test sees the line in the file at once.
    std::cout << OnMap << std::endl;
    for (int moment = 0; moment < 40; ++moment) {
        if (const auto window = UIWindowManager::Instance->TryGetWindow("UISyncProgress");
            window && window->Activite()) {
            game.Run(0.7);
            game.Click(roll(2) ? "UISyncProgress/ButtonLeft" : "UISyncProgress/ButtonRight");
            game.Run(1);
        }
        game.RunToMap();
        game.CloseOthers("UISyncProgress");
        if (!Windows().CurrentPop() && roll(3) == 0) {
            // An entry is the folder's name and a random number, such as "A5123 ". The space
            // closes it: without one, "A512" would pass for the beginning of "A5123".
            DB::SetString(DiaryKey, Format("{0}{1}{2} ", DB::GetString(DiaryKey), name, roll(1'000'000)));
            KnownSave::CountTouch();
            // Half of the entries are only saved to the disk, so that disk and cloud often differ
            // when the kill comes.
            roll(2) ? GameApp::Instance->UploadSave() : void(GameApp::Instance->SaveGame());
        }
        if (roll(10) == 0) {
            game.GetProgram().Pause(true);
            game.GetProgram().Pause(false);
        }
        // Twenty frames of 5 milliseconds make at least 0.1 seconds a moment, so the 40 moments
        // take 4 seconds or more. The kill comes within about 4 seconds after the waiting, mostly
        // while the game still plays.
        for (int frame = 0; frame < 20; ++frame) { // the network needs real time
            game.GetProgram().Step();
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
    }
    game.GetProgram().Close();
}

// Three evenings at two computers. One of the games is killed each time, and the server may be put back to its backup.
static void PlayMatch(unsigned match, const std::filesystem::path& folder, const TestServer& server)
{
    constexpr size_t Evenings = 3;
    const TownKey key = TownKey::Make();
    ComputerProcess computers[] = {{folder / Format("A{0}", match), key}, {folder / Format("B{0}", match), key}};
    std::mt19937 random{match};
    std::set<std::string> seen; // on a disk, when its game had ended
    for (size_t evening = 0; evening < Evenings; ++evening) {
        for (ComputerProcess& computer : computers)
            computer.Start(random() % 1000);
        const size_t killed = random() % 2;
        // Taken before the evening's play goes on. On the first evening the key may have no save
        // yet, and then nothing is put back.
        const TestServer::StoredSave backup = server.SaveOf(key.SocialId());
        if (evening != 1) { // then one may be killed on its way there
            for (const ComputerProcess& computer : computers)
                computer.AwaitMap();
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(random() % 2000));
        if (random() % 2 && !backup.id.empty())
            server.PutBack(backup);
        std::this_thread::sleep_for(std::chrono::milliseconds(random() % 2000));
        computers[killed].Kill();
        // The game that wasn't killed must end by itself and without a failed check of its own.
        EXPECT_EQ(computers[1 - killed].End(), 0) << Files::Read(computers[1 - killed].Output()).value();

        std::vector<std::string> left;
        for (const ComputerProcess& computer : computers) {
            const std::vector<std::string> diaries = computer.Diaries();
            left.insert(left.end(), diaries.begin(), diaries.end());
        }
        seen.insert(left.begin(), left.end());
        // If "A512 " was seen once, a later "A512 B57 " still contains it, while "B57 " alone
        // means that A's play is gone. Diaries of earlier evenings are checked again each time.
        for (const std::string& diary : seen) {
            EXPECT_TRUE(std::ranges::any_of(left, [&](const std::string& one) { return one.starts_with(diary); }))
                << "match " << match << ", evening " << evening << ": nobody has " << diary;
        }
    }
    // Three evenings with a single shared diary each would give just three, so more than that
    // shows that the two games had differing towns.
    EXPECT_GT(seen.size(), Evenings) << "the games didn't meet";
}

TEST(TwoGames, AtOnceAndKilledAtAnyMomentLoseNoTown)
{
    const TestServer server;
    const TemporaryFolder folder;
    ::setenv("FERNHILL_SERVER", server.Url().c_str(), 1);
    ::setenv("https_proxy", "http://127.0.0.1:1", 1); // the network probe stays on this machine
    if (std::getenv("FERNHILL_LONG_TESTS")) {
        constexpr unsigned Matches = 7;
        // Each lane draws the next number until all seven matches are given out, and the atomic
        // counter keeps two lanes from playing the same one.
        std::atomic<unsigned> next = 0;
        const auto playOn = [&] {
            for (unsigned match = next++; match < Matches; match = next++)
                PlayMatch(match, folder.Path(), server);
        };
        // The lanes are joined at the end of this block, before the variable that their child
        // processes inherit is removed again.
        std::jthread lanes[3]; // the games mostly wait
        for (std::jthread& lane : lanes)
            lane = std::jthread(playOn);
    } else {
        PlayMatch(5, folder.Path(), server);
    }
    ::unsetenv("FERNHILL_SERVER");
}

using OpenGame = CloudGame;

// The server was put back to a backup, and the other computer's evening got the version number that this one knows.
TEST_F(OpenGame, NeverGoesOverAnEveningThatItHasNotSeen)
{
    mayLogErrors = true;
    const TownKey key = TownKey::Make();
    const auto play = [](const std::string& entry) {
        DB::SetString(DiaryKey, DB::GetString(DiaryKey) + entry);
        KnownSave::CountTouch();
    };
    OpenInSync("There");
    DB::SetInt("MergeLevel", 5);
    play("first ");
    // "There" signs in first, and its town becomes the one of the key. "Here" has an empty diary
    // and takes that town over.
    for (const char* computer : {"There", "Here"}) {
        OpenInSync(computer);
        SignIn(key);
        Settle();
    }
    ASSERT_EQ(DB::GetString(DiaryKey), "first ");
    game.GetProgram().Close();
    const TestServer::StoredSave backup = server.SaveOf(key.SocialId());
    // The process plays on in the folder of "There". Its town already has a diary, so it neither
    // rolls a level nor signs in anew.
    ComputerProcess other(Computer("There"), key);
    other.Start(1);
    ASSERT_EQ(other.End(), 0);
    TestServer::StoredSave evening = server.SaveOf(key.SocialId());

    for (const bool isPlayedOn : {false, true}) {
        SCOPED_TRACE(isPlayedOn);
        const std::string here = Format("Here{0}", isPlayedOn);
        // Each round changes its computer, so both begin with a fresh copy of "Here".
        std::filesystem::copy(Computer("Here"), Computer(here), std::filesystem::copy_options::recursive);
        server.PutBack(backup);
        OpenInSync(here);
        game.RunToMap();
        play("here ");
        ASSERT_TRUE(Await(Cloud().UploadSaves()));
        // If the upload from here was given version 5, the other evening is stored as version 5,
        // too. The number then matches what this computer knows, though the content is another.
        evening.version = server.SaveOf(key.SocialId()).version;
        server.PutBack(evening);

        if (isPlayedOn) {
            // Covers both ways to run into it: an upload, which must be refused, and a mere return
            // to the game. Either must end in the question and leave the server's save as it was.
            play("and on ");
            EXPECT_FALSE(Await(Cloud().UploadSaves()));
        } else {
            Cloud().OnResume();
        }
        Settle();
        EXPECT_EQ(Cloud().UserSavesSyncState(), SyncState::WaitUserChocie);
        EXPECT_TRUE(server.SaveOf(key.SocialId()) == evening);
    }
}

} // namespace fernhill::tests
