/*
 * Checks that secrets are kept unreadable on disk, survive a restart and belong to one user
 * folder. The fixture points FERNHILL_USER at a temporary folder, and switching to a second folder
 * and back plays the part of a restart. Damaged storage must read as empty and stay writable.
 */
#include "engine/device/ProtectedStorage.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace fernhill::engine;
using namespace fernhill::tests;

namespace {

class ProtectedStorageTest : public testing::Test {
protected:
    ProtectedStorageTest() { StartIn(m_folder); }
    ~ProtectedStorageTest() override { ::unsetenv("FERNHILL_USER"); }

    static void StartIn(const TemporaryFolder& folder) { ::setenv("FERNHILL_USER", folder.Path().c_str(), 1); }
    // Reading in the other folder makes the storage turn away from the first one, so the next read
    // there has to come from the file instead of memory.
    void Restart()
    {
        StartIn(m_other);
        ProtectedStorage::Get("token");
        StartIn(m_folder);
    }

    const TemporaryFolder m_folder, m_other;
    // Built from m_folder, so it must be declared after it.
    const std::filesystem::path m_file = m_folder / "secrets.sealed";
};

} // namespace

TEST_F(ProtectedStorageTest, ASecretOutlivesTheProgramAndStandsInNoFile)
{
    // Stored as a plain preference first: Get finds it there and takes it over, and the search
    // below shows that no plain copy remains.
    Preferences::Set("token", "open sesame");
    EXPECT_EQ(ProtectedStorage::Get("token"), "open sesame");
    ProtectedStorage::Set("key", "sesame again");
    ProtectedStorage::Delete("key");
    Restart();

    EXPECT_EQ(ProtectedStorage::Get("token"), "open sesame");
    EXPECT_EQ(ProtectedStorage::Get("key"), "");
    // Both secrets contain "sesame", so one search covers the kept one and the deleted one.
    for (const std::filesystem::path& file : Files::Disk().List(m_folder.Path()))
        EXPECT_EQ(Files::Read(file)->find("sesame"), std::string::npos) << file;
    using std::filesystem::perms;
    for (const std::filesystem::path& file : {m_file, m_folder / "preferences.json"})
        EXPECT_EQ(std::filesystem::status(file).permissions(), perms::owner_read | perms::owner_write) << file;
}

TEST_F(ProtectedStorageTest, ADamagedFileCountsAsEmptyAndCanBeWrittenAgain)
{
    ProtectedStorage::Set("token", "open sesame");
    const std::string sound = *Files::Read(m_file);
    // Cut to 20 bytes, short of its last byte, and with all bits of the first byte inverted.
    for (const std::string& damaged :
         {sound.substr(0, 20), sound.substr(0, sound.size() - 1), char(~sound[0]) + sound.substr(1)}) {
        Files::WriteSafely(m_file, damaged);
        Restart();
        EXPECT_EQ(ProtectedStorage::Get("token"), "");
        ProtectedStorage::Set("token", "new");
        Restart();
        EXPECT_EQ(ProtectedStorage::Get("token"), "new");
    }
}

TEST_F(ProtectedStorageTest, TwoUserFoldersAreTwoDevices)
{
    // The id is tied to the folder: another folder gives another id, and coming back gives the
    // first one again.
    const std::string id = Device::Id();
    StartIn(m_other);
    EXPECT_NE(Device::Id(), id);
    StartIn(m_folder);
    EXPECT_EQ(Device::Id(), id);
}
