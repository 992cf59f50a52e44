#include "play/account/CloudGame.h"
#include "support/Pupil.h"

namespace fernhill::tests {

namespace {

// Keeps the game waiting for each town that is set aside.
class SlowDisk final : public FileSystem {
public:
    SlowDisk() { Files::SetDisk(this); }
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

    // Each computer also has an account of its own, with an empty diary.
    std::string DiaryInCloud() const
    {
        std::string found;
        for (const Value& save : server.Objects("UserBigSave"))
            found += DiaryIn(UserBigSave{save["SavedData"].AsText()}.RawBytes().value());
        return found;
    }

    void PlayFor(double seconds)
    {
        game.CloseOthers();
        const double end = Pupil::Now() + seconds;
        Pupil(game).PlayUntil([end] { return Pupil::Now() > end; }, seconds + 30);
    }

    // Chooses one of the two towns when it is asked.
    bool Answer(const char* button)
    {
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
};

} // namespace

TEST_F(Evenings, NoneIsReplacedWithoutAQuestionWhateverTheServerDoes)
{
    mayLogErrors = true;
    const SlowDisk disk;
    constexpr int Count = 10;
    const double length = std::getenv("FERNHILL_LONG_TESTS") ? 600 : 5; // seconds
    const std::set<int> away = {3, 6, 7};
    const TownKey key = TownKey::Make();
    std::map<std::string, std::string> left; // the diary at each computer, as it was closed
    std::vector<int> questions;
    for (int evening = 0; evening < Count; ++evening) {
        SCOPED_TRACE(evening);
        const std::string computer = evening % 2 ? "Laptop" : "Desktop", inCloud = DiaryInCloud();
        if (away.contains(evening))
            server.Stop();
        OpenInSync(computer);
        game.RunToMap();
        if (evening < 2) {
            DB::SetInt("MergeLevel", evening == 0 ? 4 : 1);
            SignIn(key);
            Settle();
        }
        const bool isAsked = Answer(evening % 4 ? "UISyncProgress/ButtonRight" : "UISyncProgress/ButtonLeft");
        if (isAsked)
            questions.push_back(evening);
        for (const std::string& played : {left[computer], away.contains(evening) ? std::string() : inCloud}) {
            const bool isHere = Diary().starts_with(played);
            EXPECT_TRUE(isHere || isAsked) << played << " was replaced by " << Diary();
            EXPECT_TRUE(isHere || Contains(SideFiles() | std::views::transform(&Evenings::DiaryIn), played)) << played;
        }

        DB::SetString("Diary", Diary() + ToText(evening));
        PlayFor(length);
        game.GetProgram().Close();
        left[computer] = Diary();
        if (away.contains(evening))
            server.Start();
        else
            EXPECT_EQ(DiaryInCloud(), Diary());
    }
    EXPECT_EQ(questions, (std::vector{1, 5, 8, 9}))
        << "the key's first evening there, and after those without the server";
}

} // namespace fernhill::tests
