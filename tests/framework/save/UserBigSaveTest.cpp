/*
 * Carries a save to another device as a JSON record and checks which copies of replaced towns stay
 * on the disk. Adopt puts the record's bytes in place of the current save, and SetAside writes a
 * copy and clears out old ones according to the time it is given. The last test compares app
 * versions before an upload.
 */
#include "framework/save/UserBigSave.h"

#include "engine/base/errors/GameError.h"
#include "support/StoreTest.h"

namespace fernhill::tests {

using UserBigSaveTest = StoreTest;

TEST_F(UserBigSaveTest, BringsThePlayersSaveToAnotherDevice)
{
    DB::SetInt("level", 5);
    DB::SetByte("picture", std::string("\0\xff", 2));
    const std::string record = ToObjectJson(UserBigSave::Of(DB::LoadRawBytes()));

    DB::DeleteAll();
    DB::SetInt("level", 1);
    for (const char* bad : {"", " \n", "no Base64!", "bm8gc2F2ZQ=="}) {
        // A record that can't be used must throw before it changes a value or takes the lock.
        EXPECT_THROW(UserBigSave{bad}.Adopt(), GameError) << bad;
        EXPECT_EQ(DB::GetInt("level"), 1);
        EXPECT_FALSE(DB::GetLockState());
    }

    const UserBigSave arrived = FromObjectJson<UserBigSave>(record).value();
    EXPECT_EQ(DB::ReadFromRaw(arrived.RawBytes().value(), "level", 0), 5);
    arrived.Adopt();
    // Adopt leaves the store locked, so this late write is lost and the 5 that arrived stays.
    DB::SetInt("level", 2); // by what still runs on the old save
    DB::UnlockWrite();
    EXPECT_EQ(DB::GetInt("level"), 5);
    EXPECT_EQ(DB::GetByte("picture"), std::string("\0\xff", 2));
}

TEST_F(UserBigSaveTest, TownsSetAsideStayForSixtyDaysAndTheNewestTenForEverWhateverTheClockSays)
{
    const DateTime start = DateTime::FromUnixSeconds(2'000'000'000);
    int town = 100;
    std::vector<std::string> expected;
    // Sets a new town aside at the given time and compares all files with the expected ones, in
    // the order they were set aside, even when the clock stands still or runs backwards.
    const auto expectAfter = [&](DateTime now) {
        UserBigSave::SetAside(ToText(++town), {now, true});
        UserBigSave::SetAside(ToText(town), {now.AddSeconds(100), true}); // once is enough
        expected.push_back(ToText(town));
        // At day 61 the towns of the first day are past their sixty days, so 47 copies shrink to
        // the newest ten.
        if (now > start.AddDays(60))
            expected.erase(expected.begin(), expected.end() - 10);
        std::vector<std::string> kept;
        for (const std::filesystem::path& file : Files::Disk().List(Files::UserFolder()))
            kept.push_back(Files::Read(file).value());
        EXPECT_EQ(kept, expected) << town;
    };
    for (const int step : {1, 0, -1}) { // seconds from one to the next
        for (int i = 0; i < 15; ++i)
            expectAfter(start.AddSeconds(i * step));
    }
    expectAfter(start.AddDays(59));
    expectAfter(start.AddDays(61));
}

TEST_F(UserBigSaveTest, TheDevicesClockDeletesNoTown)
{
    const DateTime now = DateTime::FromUnixSeconds(2'000'000'000);
    constexpr int Copies = 15;
    // Copies 12 to 14 come 112 to 114 days after the others, yet all 15 stay, because these times
    // lack the true that the other tests pass along.
    for (int copy = 0; copy < Copies; ++copy)
        UserBigSave::SetAside(ToText(copy), {now.AddDays(copy < 12 ? 0 : 100 + copy)});
    EXPECT_EQ(Files::Disk().List(Files::UserFolder()).size(), size_t(Copies));
}

TEST_F(UserBigSaveTest, TheNewestAndTheMostPlayedCopyOfATownStayHoweverOftenAnotherOneIsReplaced)
{
    DateTime now = DateTime::FromUnixSeconds(2'000'000'000);
    const auto setAside = [&now](const std::string& town, int touches) {
        SaveContent save;
        save.Set("TownId", town);
        save.Set("TownTouches", touches);
        // Every copy comes ten days after the one before it, so New.10 is 90 days old at the end
        // and stays as one of the newest ten.
        UserBigSave::SetAside(save.ToRaw(), {now = now.AddDays(10), true});
    };
    setAside("Old", 900);
    setAside("Old.Short", 1);
    setAside("Old.Branch", 2);
    for (int touches = 0; touches < 20; ++touches)
        setAside("New." + ToText(touches), touches);

    std::vector<std::string> kept;
    for (const std::filesystem::path& file : Files::Disk().List(Files::UserFolder()))
        kept.push_back(DB::ReadFromRaw(Files::Read(file).value(), "TownId", std::string()));
    // Ten copies of "New" and two of "Old": the most played with 900 touches and the newest,
    // Old.Branch. Old.Short is neither, so it goes. The part before the dot counts as the town.
    ASSERT_EQ(kept.size(), 12u);
    EXPECT_EQ(kept[0], "Old");
    EXPECT_EQ(kept[1], "Old.Branch");
    EXPECT_EQ(kept[2], "New.10");
}

TEST(CloudSaveGuard, KeepsASaveThatIsAheadOfThisGame)
{
    EXPECT_TRUE(CloudSaveGuard().AllowsUpload(104));
    // A save from version 105 blocks an upload by 104, while an equal version may upload.
    EXPECT_FALSE((CloudSaveGuard{.appVer = 105}).AllowsUpload(104));
    EXPECT_TRUE((CloudSaveGuard{.appVer = 105}).AllowsUpload(105));
}

} // namespace fernhill::tests
