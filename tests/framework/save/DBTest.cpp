/*
 * Drives the save store through the static DB calls and a FileDB instance, which work on the same
 * values. Values set in memory reach the disk through Save or SaveInBackground, and Restart makes
 * the store read them from there again. The bytes of LoadRawBytes are a second way to carry
 * values: ReadFromRaw looks into them and AppendRaw puts them in place. Later tests damage the
 * files, make renames fail and let saves overtake one another, to see which save survives.
 */
#include "engine/base/errors/GameError.h"
#include "engine/base/time/Frame.h"
#include "framework/save/BaseDB.h"
#include "framework/time/SavedTime.h"
#include "support/StoreTest.h"

#include <climits>

namespace fernhill::tests {

namespace {

struct Npc {
    int m_taskID = 0;
    std::string name;
    // The tests compare whole lists and maps of Npc, which needs this.
    bool operator==(const Npc&) const = default;
};
RECORD(Npc, m_taskID, name)

using DBTest = StoreTest;

std::vector<std::string> SaveFiles(const std::filesystem::path& folder)
{
    std::vector<std::string> names;
    for (const std::filesystem::path& file : Files::Disk().List(folder))
        names.push_back(file.filename());
    return names;
}

} // namespace

TEST_F(DBTest, AnInstanceSumsUpTheChangesOfCoreResources)
{
    FileDB store;
    store.InitCoreResourcesSyncField({"Stars", "Materials"});
    // The sum starts from this 10: going to 14 adds 4 and going to 11 takes 3 away, which leaves
    // 1.
    DB::SetInt("Stars", 10);
    store.SetInt("Stars", 14);
    store.SetInt("Stars", 11);
    store.SetIntArray("Materials", {5, 2}); // what it begins with
    // The entry that the shorter array lacks counts as 0, so the changes are 6 - 5 = 1 and 0 - 2 =
    // -2.
    store.SetIntArray("Materials", {6});
    store.LockWrite();
    // The lock refuses this, so neither the value nor the sum may move.
    store.SetInt("Stars", 99);
    EXPECT_EQ(DB::GetInt("Stars"), 11);
    EXPECT_EQ(DB::GetInt("Stars_Change"), 1);
    EXPECT_EQ(DB::GetIntArray("Materials_Change"), (std::vector{1, -2}));
    store.ClearCoreResourceChange("Stars");
    EXPECT_FALSE(DB::HasKey("Stars_Change"));
}

TEST_F(DBTest, EveryKindOfValueComesBackAfterARestartAndOnAnotherDevice)
{
    // The length is given because the bytes begin with a zero, where a plain C string would end.
    const std::string bytes("\0\xff\n\0", 4);
    OrderedMap<std::string, Npc> map;
    map["rose"] = {3, "Rose"};
    map["anna"] = {1, "Anna"};
    DB::SetInt("int", -5);
    DB::SetLong("long", INT64_MIN);
    DB::SetFloat("float", 0.1f);
    DB::SetDouble("double", 1e300);
    DB::SetString("string", "Bäckerei \"Fern\"");
    DB::SetString("empty", "");
    DB::SetByte("bytes", bytes);
    DB::SetImage("image", bytes + "png");
    DB::SetVector3("vector", {1, -2.5f, 3});
    DB::SetIntArray("ints", {3, 1, 2});
    DB::SetBoolArray("bools", {true, false});
    DB::SetFloatArray("floats", {});
    DB::SetStringArray("strings", {"", "a,b"});
    DB::SetList<Npc>("list", {{1, "Rose"}, {2, ""}});
    DB::SetDictionary("map", map);
    DB::SetHashSet<std::string>("set", {"a", "b"});
    DB::SetQueue<int>("queue", {1, 2});
    DB::SetStack<int>("stack", {1, 2});
    ASSERT_TRUE(DB::Save());

    const auto expectAll = [&] {
        EXPECT_EQ(DB::GetInt("int"), -5);
        EXPECT_EQ(DB::GetLong("long"), INT64_MIN);
        EXPECT_EQ(DB::GetFloat("float"), 0.1f);
        EXPECT_EQ(DB::GetDouble("double"), 1e300);
        EXPECT_EQ(DB::GetString("string"), "Bäckerei \"Fern\"");
        // The default "x" tells a stored empty text from an absent one.
        EXPECT_EQ(DB::GetString("empty", "x"), "");
        EXPECT_EQ(DB::GetByte("bytes"), bytes);
        EXPECT_EQ(DB::GetImage("image"), bytes + "png");
        EXPECT_EQ(DB::GetVector3("vector"), Vec3(1, -2.5f, 3));
        EXPECT_EQ(DB::GetIntArray("ints"), (std::vector{3, 1, 2}));
        EXPECT_EQ(DB::GetBoolArray("bools"), (std::vector{true, false}));
        EXPECT_TRUE(DB::HasKey("floats"));
        EXPECT_EQ(DB::GetStringArray("strings"), (std::vector<std::string>{"", "a,b"}));
        EXPECT_EQ(DB::GetList<Npc>("list"), (std::vector<Npc>{{1, "Rose"}, {2, ""}}));
        EXPECT_EQ((DB::GetDictionary<std::string, Npc>("map")), map);
        EXPECT_EQ(DB::GetHashSet<std::string>("set"), (std::unordered_set<std::string>{"a", "b"}));
        EXPECT_EQ(DB::GetQueue<int>("queue"), (std::deque{1, 2}));
        EXPECT_EQ(DB::GetStack<int>("stack"), (std::vector{1, 2}));
    };
    Restart();
    expectAll();

    const std::string raw = DB::LoadRawBytes();
    // Every key contains the empty string, so this clears the store.
    DB::DeleteKeyByContainString("");
    EXPECT_FALSE(DB::HasKey("int"));
    EXPECT_EQ(DB::ReadFromRaw(raw, "int", 7), -5);
    EXPECT_EQ(DB::ReadFromRaw(raw, "missing", 7), 7);
    EXPECT_EQ(DB::ReadFromRaw<std::vector<int>>(raw, "ints"), (std::vector{3, 1, 2}));
    // Reading from the raw bytes must not have put anything into the store.
    EXPECT_FALSE(DB::HasKey("int"));
    DB::AppendRaw(raw);
    expectAll();
}

TEST_F(DBTest, AbsentAndUnfitValuesReadAsTheDefault)
{
    DB::SetDouble("half", -2.5);
    DB::SetLong("long", INT64_MAX);
    DB::SetLong("small", 41);
    DB::SetDouble("huge", 1e300);
    // 2^31 is exact as a float and one more than the largest int, so GetInt falls back to 7 while
    // GetLong reads 2147483648.
    DB::SetFloat("2^31", 2147483648.f);
    DB::SetString("text", "12");

    // The fraction is cut off towards zero: -2.5 becomes -2, not -3.
    EXPECT_EQ(DB::GetInt("half", 7), -2);
    EXPECT_EQ(DB::GetFloat("half"), -2.5f);
    EXPECT_EQ(DB::GetInt("small", 7), 41);
    EXPECT_EQ(DB::GetDouble("small"), 41);
    // Numbers outside the range of int, text that looks like a number and an absent key give the
    // default. Nothing is clamped or parsed.
    for (const std::string_view key : {"long", "huge", "2^31", "text", "missing"})
        EXPECT_EQ(DB::GetInt(key, 7), 7) << key;
    EXPECT_EQ(DB::GetLong("huge", 7), 7);
    EXPECT_EQ(DB::GetLong("2^31"), 2147483648);
    EXPECT_EQ(DB::GetFloat("huge", 7), 7);
    EXPECT_EQ(DB::GetString("small", "x"), "x");
    EXPECT_EQ(DB::GetImage("missing"), std::nullopt);
    EXPECT_TRUE(DB::GetList<Npc>("text").empty());
    EXPECT_TRUE(DB::GetList<Npc>("half").empty());
}

TEST_F(DBTest, AnArrayIsFilledUpToTheSizeThatIsAskedFor)
{
    DB::SetIntArray("one", {1});
    DB::SetIntArray("four", {1, 2, 3, 4});
    // Both empty arrays are refused and the stored {1} stays, as the next read shows.
    EXPECT_FALSE(DB::SetIntArray("one", {}));
    EXPECT_FALSE(DB::SetBoolArray("one", {}));

    // A stored array is topped up with 0, not with the default 7, which fills an array that is
    // absent altogether. A longer array isn't cut, and a size of -1 still gives one element.
    EXPECT_EQ(DB::GetIntArray("one", 7, 3), (std::vector{1, 0, 0}));
    EXPECT_EQ(DB::GetIntArray("four", 7, 3), (std::vector{1, 2, 3, 4}));
    EXPECT_EQ(DB::GetIntArray("missing", 7, 3), (std::vector{7, 7, 7}));
    EXPECT_EQ(DB::GetIntArray("missing", 7, -1), std::vector{7});
}

TEST_F(DBTest, ALockedStoreIsOnlyDeletedFromOrReplaced)
{
    DB::SetInt("old", 1);
    DB::SetInt("gone", 1);
    ASSERT_TRUE(DB::Save());
    const std::string raw = DB::LoadRawBytes();

    DB::LockWrite();
    DB::SetInt("old", 2);
    DB::SetList<int>("new", {1});
    EXPECT_FALSE(DB::SetFloatArray("new", {1}));
    EXPECT_FALSE(DB::SetVector3("new", {}));
    EXPECT_FALSE(DB::HasKey("new"));
    // Deleting works in spite of the lock, but Save is refused, so the deletion stays in memory
    // and "gone" is back after the restart.
    DB::DeleteKey("gone");
    EXPECT_FALSE(DB::HasKey("gone"));
    EXPECT_FALSE(DB::Save());
    Restart();
    EXPECT_TRUE(DB::HasKey("gone"));

    DB::DeleteKey("old");
    DB::LockWrite();
    // This gets past the lock too: "old" was deleted just before, and its 1 comes back from these
    // bytes.
    DB::AppendRaw(raw);
    DB::UnlockWrite();
    EXPECT_TRUE(DB::Save());
    Restart();
    EXPECT_EQ(DB::GetInt("old"), 1);
}

TEST_F(DBTest, BytesThatAreNoSoundSaveChangeNothing)
{
    DB::SetInt("level", 5);
    DB::SetString("name", "Rose");
    const std::string sound = DB::LoadRawBytes();
    // Differs from the 5 in the bytes, so a refused save that was taken over in part would show.
    DB::SetInt("level", 6);

    std::vector<std::string> bad = {"", "no save", sound + '\0'};
    // For each position, one copy is cut off there and another has a single bit flipped in that
    // byte, so every shorter length and every byte gets its turn.
    for (size_t i = 0; i < sound.size(); ++i) {
        bad.push_back(sound.substr(0, i));
        bad.push_back(sound);
        bad.back()[i] ^= 1;
    }
    for (const std::string& bytes : bad) {
        EXPECT_THROW(DB::AppendRaw(bytes), GameError);
        EXPECT_THROW(DB::ReadFromRaw(bytes, "level", 1), GameError);
    }
    EXPECT_EQ(DB::GetInt("level"), 6);
    EXPECT_EQ(DB::GetString("name"), "Rose");
}

TEST_F(DBTest, TimesOfADamagedSaveCanStillBeSubtracted)
{
    // These are the ends of the 64-bit range, where plain signed arithmetic could overflow. The
    // differences must still have the right sign.
    DB::SetLong("early", INT64_MIN);
    DB::SetLong("late", INT64_MAX);
    const DateTime now = DateTime::Of(2026, 1, 1);
    EXPECT_GT(now - SavedTime("early"), TimeSpan());
    EXPECT_LT(now - SavedTime("late").AddDays(365), TimeSpan());
}

TEST_F(DBTest, ADamagedSaveIsSetAsideAndTheOneBeforeItGoesOn)
{
    const std::filesystem::path file = m_folder / "fernhill.save", previous = m_folder / "fernhill.save.previous";
    const auto damage = [](const std::filesystem::path& path, std::string_view with) {
        Files::WriteSafely(path, with);
    };
    // The second save keeps day 1 as the previous file, which the store falls back to once day 2
    // is damaged.
    for (int day = 1; day <= 2; ++day) {
        DB::SetInt("day", day);
        ASSERT_TRUE(DB::Save());
    }

    damage(file, "first damage");
    Restart();
    EXPECT_EQ(DB::GetInt("day"), 1);
    EXPECT_EQ(Files::Read(file), "first damage"); // reading alone writes nothing
    EXPECT_TRUE(DB::Save());                      // though nothing changed since
    EXPECT_EQ(Files::Read(m_folder / "fernhill.save.unreadable-1"), "first damage");

    // With both files damaged there is nothing to fall back to, so the store starts without a day,
    // and the next save sets both aside.
    damage(file, "second damage");
    damage(previous, "third damage");
    Restart();
    EXPECT_FALSE(DB::HasKey("day"));
    DB::SetInt("day", 10);
    EXPECT_TRUE(DB::Save());
    Restart();
    EXPECT_EQ(DB::GetInt("day"), 10);
    // A set, so that it doesn't matter which of the two later files gets number 2 and which 3. A
    // missing file would add an empty text and fail the comparison.
    std::set<std::string> aside;
    for (const char* number : {"1", "2", "3"})
        aside.insert(Files::Read(m_folder / (std::string("fernhill.save.unreadable-") + number)).value_or(""));
    EXPECT_EQ(aside, (std::set<std::string>{"first damage", "second damage", "third damage"}));

    Files::WriteSafely(m_folder / "settings", "");
    EXPECT_TRUE(DB::DeleteAll());
    EXPECT_EQ(SaveFiles(m_folder.Path()), std::vector<std::string>{"settings"});
    Restart();
    EXPECT_FALSE(DB::HasKey("day"));
}

TEST_F(DBTest, AFailedSaveSaysWhyAndTheNextOneMakesUpForIt)
{
    struct BrokenDisk final : FileSystem {
        // Stands in for the real disk as long as it lives, so the end of the inner block gives the
        // real one back.
        explicit BrokenDisk(std::errc reason) : reason(reason) { Files::SetDisk(this); }
        ~BrokenDisk() override { Files::SetDisk(nullptr); }
        void Rename(const std::filesystem::path& from, const std::filesystem::path& to) override
        {
            // Counts the renames that may still succeed: with 0 the first one throws, with 2 the
            // third. The count stays below zero afterwards, so the background save that follows
            // fails as well.
            if (--goodSteps < 0)
                throw std::filesystem::filesystem_error("Can't replace", to, std::make_error_code(reason));
            FileSystem::Rename(from, to);
        }
        std::errc reason;
        int goodSteps = 0;
    };
    int ioErrors = 0, refusals = 0;
    DB::OnIOError = [&ioErrors](const std::filesystem::filesystem_error&) { ++ioErrors; };
    DB::OnSecurityError = [&refusals](const std::filesystem::filesystem_error&) { ++refusals; };
    DB::SetInt("day", 1);
    ASSERT_TRUE(DB::Save());
    DB::SetInt("day", 2);
    {
        BrokenDisk disk(std::errc::permission_denied);
        EXPECT_FALSE(DB::Save());
        disk.reason = std::errc::no_space_on_device;
        disk.goodSteps = 2; // stops between putting the old file away and naming the new one
        EXPECT_FALSE(DB::Save());
        Frame frame;
        const Task<bool> save = DB::SaveInBackground();
        while (!save.IsDone())
            frame.Step(0);
        EXPECT_FALSE(save.Result());
    }
    // The denied permission goes to OnSecurityError. The full disk goes to OnIOError twice, once
    // for the direct save and once for the one in the background.
    EXPECT_EQ(refusals, 1);
    EXPECT_EQ(ioErrors, 2);

    EXPECT_TRUE(DB::Save());
    Restart();
    EXPECT_EQ(DB::GetInt("day"), 2);
    Files::WriteSafely(m_folder / "fernhill.save", "damage");
    Restart();
    EXPECT_EQ(DB::GetInt("day"), 1) << "the failed saves gave up the one before them";
}

TEST_F(DBTest, ASaveInTheBackgroundHoldsItsMomentAndNeverLandsOnANewerOne)
{
    Frame frame;
    // Steps of 3 alternate between odd and even days, so Save overtakes the background saves in
    // every other round.
    for (int day = 1; day < 60; day += 3) {
        DB::SetInt("day", day);
        Task<bool> first = DB::SaveInBackground();
        DB::SetInt("day", day + 1);
        Task<bool> second = DB::SaveInBackground();
        DB::SetInt("day", day + 2);
        const bool overtake = day % 2;
        // On day 1, Save writes 3, and the older saves of 1 and 2 must not replace it. On day 4,
        // FinishSaves leaves 5 on the disk, because 6 was set after the second save had taken its
        // values.
        EXPECT_TRUE(overtake ? DB::Save() : DB::FinishSaves()); // the program may end now
        Restart();
        EXPECT_EQ(DB::GetInt("day"), overtake ? day + 2 : day + 1);
        while (!first.IsDone() || !second.IsDone())
            frame.Step(0);
        // Overtaken saves report success too, and the file must still hold the same day once both
        // are done.
        EXPECT_TRUE(first.Result() && second.Result());
        Restart();
        EXPECT_EQ(DB::GetInt("day"), overtake ? day + 2 : day + 1);
    }
}

} // namespace fernhill::tests
