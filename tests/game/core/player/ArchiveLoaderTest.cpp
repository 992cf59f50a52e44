/*
 * Checks that a saved record can be loaded again, and that text which can't be read is set aside
 * under another key while the caller gets a fresh record.
 */
#include "game/core/player/ArchiveLoader.h"

#include "support/StoreTest.h"

namespace fernhill::tests {

struct PetArchive {
    int level = 3;
    std::vector<int> claimed;
};
RECORD(PetArchive, level, claimed)

using ArchiveLoaderTest = StoreTest;

TEST_F(ArchiveLoaderTest, ADamagedArchiveIsKeptAsideAndTheFeatureStartsAnew)
{
    // Empty and blank text count as no archive: the defaults come back and no damaged copy is
    // made.
    for (const char* none : {"", "   "}) {
        DB::SetString("PetArchive", none);
        EXPECT_EQ(ArchiveLoader::Load<PetArchive>("PetArchive").level, 3);
    }
    ArchiveLoader::Save("PetArchive", PetArchive{.level = 5, .claimed = {1, 2}});
    EXPECT_EQ(ArchiveLoader::Load<PetArchive>("PetArchive").claimed, (std::vector<int>{1, 2}));
    EXPECT_FALSE(DB::HasKey("PetArchive_damaged"));

    // Cut off after a level that could still be read, so the 9 must not get into the result. The
    // other text is whole JSON, but a list instead of a record.
    const std::string cut = R"({"level": 9, "claimed": [1, 2)";
    for (const std::string& damaged : {cut, std::string("[1]")}) {
        DB::SetString("PetArchive", damaged);
        const auto fresh = ArchiveLoader::Load<PetArchive>("PetArchive");
        EXPECT_EQ(fresh.level, 3) << "nothing of the damaged one";
        EXPECT_TRUE(fresh.claimed.empty());
        ArchiveLoader::Save("PetArchive", fresh);
    }
    EXPECT_EQ(DB::GetString("PetArchive_damaged"), cut);
    EXPECT_EQ(DB::GetString("PetArchive_damaged2"), "[1]") << "the first one isn't lost for the second";
}

} // namespace fernhill::tests
