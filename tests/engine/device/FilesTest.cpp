/*
 * Checks that files, archives and preferences survive interruption and damage. The file tests
 * replace the disk beneath Files to cut the power or fail a flush, then read back what is left.
 * The archive test damages a written bundle in several ways and expects Open to refuse each.
 * UserFolder and Preferences find their folder through environment variables, so those tests set
 * the variables first and unset them at the end.
 */
#include "engine/device/Files.h"
#include "engine/base/errors/GameError.h"
#include "engine/device/Archive.h"
#include "support/ForgetfulDisk.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <fstream>
#include <thread>

using namespace fernhill::engine;
using namespace fernhill::tests;

TEST(Files, APowerCutAtAnyStepLeavesTheOldContentOrTheNew)
{
    const TemporaryFolder folder;
    const std::filesystem::path file = folder / "save";
    bool finished = false;
    // Each round allows one step more before the cut, so every point of the write is hit in turn,
    // until a write gets through whole and ends the loop.
    for (int steps = 0; !finished; ++steps) {
        ForgetfulDisk disk;
        // The old content is written before the cut is armed, so each round starts from a complete
        // file.
        Files::WriteSafely(file, "the old content");
        disk.CutAfter(steps);
        try {
            Files::WriteSafely(file, "the new content");
            finished = true;
        } catch (const ForgetfulDisk::PowerCut&) {
        }
        disk.Restart();
        const std::string found = Files::Read(file).value_or("nothing");
        // Once WriteSafely has returned, only the new content will do. After a cut either content
        // is right, but never a mixture or a missing file.
        EXPECT_TRUE(found == "the new content" || (found == "the old content" && !finished))
            << "after " << steps << " steps: " << found;
    }
}

TEST(Files, AFailedWriteTellsWhyAndLeavesNothingBehind)
{
    // Only the flush fails; the other steps keep the behaviour of FileSystem, so the error comes
    // when data has already been written.
    struct FullDisk final : FileSystem {
        void Flush(const std::filesystem::path& file) override
        {
            throw std::filesystem::filesystem_error("Can't flush", file,
                                                    std::make_error_code(std::errc::no_space_on_device));
        }
    } full;
    const TemporaryFolder folder;
    const std::filesystem::path file = folder / "save";
    Files::WriteSafely(file, "old");

    Files::SetDisk(&full);
    try {
        Files::WriteSafely(file, "new");
        ADD_FAILURE() << "a full disk went unnoticed";
    } catch (const std::filesystem::filesystem_error& error) {
        EXPECT_EQ(error.code(), std::errc::no_space_on_device);
    }
    // The usual disk must be back before the checks below, and before full goes out of scope,
    // since Files was given its address.
    Files::SetDisk(nullptr);

    EXPECT_EQ(Files::Read(file), "old");
    // The save is the only entry, so the failed write has removed its temporary file too.
    EXPECT_EQ(Files::Disk().List(folder.Path()), std::vector{file});
}

TEST(Files, OnlyAMissingFileReadsAsNone)
{
    const TemporaryFolder folder;
    EXPECT_EQ(Files::Read(folder / "missing"), std::nullopt);
    // A folder exists but can't be read as a file, so it throws instead of passing for a missing
    // one.
    EXPECT_THROW(Files::Read(folder.Path()), std::filesystem::filesystem_error);
}

TEST(Files, AnEmptyUserFolderSettingCountsAsUnset)
{
    const TemporaryFolder folder;
    ::setenv("FERNHILL_USER", "", 1);
    ::setenv("XDG_DATA_HOME", folder.Path().c_str(), 1);
    // With FERNHILL_USER empty, the folder comes from XDG_DATA_HOME with "fernhill" added.
    EXPECT_EQ(Files::UserFolder(), folder / "fernhill");
    ::unsetenv("FERNHILL_USER");
    ::unsetenv("XDG_DATA_HOME");
}

TEST(Archive, GivesBackWhatWasWrittenAndRefusesDamage)
{
    const TemporaryFolder folder;
    const std::filesystem::path file = folder / "ui.bundle";
    ArchiveWriter writer;
    writer.Add("tables/items", "bread");
    writer.Add("art/empty", "");
    writer.Add("art/atlas", std::string(1000, 'x'));
    writer.Add("art/twin", std::string(1000, 'x'));
    writer.Write(file);
    // Stored twice, the 1000 equal bytes would already take 2000.
    EXPECT_LT(std::filesystem::file_size(file), 1500) << "equal contents are stored once";

    const std::shared_ptr<const Archive> archive = Archive::Open(file);
    EXPECT_EQ(archive->Names(), (std::vector<std::string>{"art/atlas", "art/empty", "art/twin", "tables/items"}));
    EXPECT_EQ(archive->Read("tables/items"), "bread");
    EXPECT_EQ(archive->Read("art/atlas"), std::string(1000, 'x'));
    EXPECT_EQ(archive->Read("art/twin"), std::string(1000, 'x'));
    EXPECT_TRUE(archive->Has("art/empty"));
    // "art" is merely the beginning of other names, not an entry. Reading such a name gives an
    // empty text, so only Has can tell it from an empty entry.
    EXPECT_FALSE(archive->Has("art"));
    EXPECT_TRUE(archive->Read("tables").empty());

    const std::string whole = *Files::Read(file);
    std::string flipped = whole;
    // Changes one bit in the middle of the stored content, 'x' to 'y', and leaves the length and
    // everything around it alone.
    flipped[whole.find("xxxx") + 500] ^= 1;
    // One changed bit, an empty file, a foreign file, a missing end, and 40 bytes overwritten near
    // the start.
    for (const std::string& damaged :
         {flipped, std::string(), std::string("no bundle"), whole.substr(0, whole.size() - 16),
          whole.substr(0, 40) + std::string(40, '\xff') + whole.substr(80)}) {
        Files::WriteSafely(folder / "damaged", damaged);
        EXPECT_THROW(Archive::Open(folder / "damaged"), GameError);
    }
    EXPECT_THROW(Archive::Open(folder / "missing"), GameError);

    std::this_thread::sleep_for(std::chrono::milliseconds(150)); // old enough to be trusted when it is opened again
    for (int i = 0; i < 2; ++i)
        EXPECT_TRUE(Archive::Open(file));
    // The stream doesn't truncate, and flipped is as long as the file, so the size stays the same.
    // Having opened the archive before must not hide the change.
    std::fstream(file) << flipped;
    EXPECT_THROW(Archive::Open(file), GameError);

    // Add accepts a name a second time; it is Write that refuses the duplicate.
    writer.Add("art/empty", "again");
    EXPECT_THROW(writer.Write(file), GameError);
}

TEST(Preferences, OutliveTheProgramAndADamagedFile)
{
    const TemporaryFolder mine, other;
    // Changing the user folder stands in for a new start: preferences must then come from the
    // other folder's file.
    const auto startIn = [](const TemporaryFolder& folder) { ::setenv("FERNHILL_USER", folder.Path().c_str(), 1); };
    startIn(mine);
    Preferences::Set("Language", "zh-CN");

    // JSON cut off after the colon. It counts as having no preferences, so Get returns its
    // fallback and Set can still store a value.
    Files::WriteSafely(other / "preferences.json", "{ \"Language\": ");
    startIn(other);
    EXPECT_EQ(Preferences::Get("Language", "en"), "en");
    Preferences::Set("Language", "de");

    startIn(mine);
    EXPECT_EQ(Preferences::Get("Language"), "zh-CN");
    startIn(other);
    EXPECT_EQ(Preferences::Get("Language"), "de");
    ::unsetenv("FERNHILL_USER");
}
