#include "bundles/files/LocalFiles.h"

#include "bundles/files/OvFileUtil.h"
#include "support/StoreTest.h"
#include "support/TestPackage.h"

namespace fernhill::tests {
namespace {

using Infos = std::vector<LocalFiles::FileInfo>;

class LocalFilesTest : public StoreTest {
protected:
    const TemporaryFolder m_package;
    const ScopedVariable m_content{"FERNHILL_CONTENT", m_package.Path()};
};

TEST_F(LocalFilesTest, KnowsWhatIsUnpackedAndWhatDiffers)
{
    EXPECT_FALSE(FileAssetManager::NeedUnpack());
    Files::WriteSafely(m_package / "bundleinfo/unpack_files.txt", "a/one,aa\r\n\r\ntwo,bb,cc,ignored\n");
    EXPECT_TRUE(FileAssetManager::NeedUnpack());

    OvFileUtil::AppendFile("a/one", "1");
    int total = 0, miss = 0;
    EXPECT_EQ(FileAssetManager::CheckUnpack(total, miss), std::vector<std::string>{"two"});
    EXPECT_EQ(total, 2);

    LocalFiles files;
    files.AddOrModify(FileAssetManager::GetUnpackList());
    files.Refresh();
    EXPECT_EQ(OvFileUtil::LoadFile("local_files.txt"), "a/one,aa,\ntwo,bb,cc\n");
    EXPECT_EQ(LocalFiles().GetUnDownloadFiles({{"a/one", "AA"}, {"two", "bb", "other"}, {"three", "dd"}}),
              (Infos{{"a/one", "AA"}, {"three", "dd"}}));
}

TEST_F(LocalFilesTest, DeletesOnlyWhatAReleaseListLeavesOut)
{
    for (const char* file : {"old", "kept", "save"})
        OvFileUtil::WriteFile(file, "bytes");
    OvFileUtil::WriteFile("local_files.txt", "old,1\nkept,2\n,3\n.,4\nkept/..,5\n" + m_folder.Path().string() + ",6\n");
    LocalFiles files;
    files.RemmoveUnusedFiles();
    EXPECT_TRUE(OvFileUtil::IsExistFile("old"));

    Files::WriteSafely(m_package / "bundleinfo/all_files.txt", "kept,2\n");
    files.RemmoveUnusedFiles();
    EXPECT_FALSE(OvFileUtil::IsExistFile("old"));
    EXPECT_TRUE(OvFileUtil::IsExistFile("kept") && OvFileUtil::IsExistFile("save"));
    EXPECT_EQ(OvFileUtil::LoadFile("local_files.txt"), "kept,2,\n");

    for (const char* path : {"", "/nowhere", "../nowhere", "a/../../nowhere", "./"})
        EXPECT_THROW(OvFileUtil::DeleteFileOrDir(path), GameError) << path;
}

} // namespace
} // namespace fernhill::tests
