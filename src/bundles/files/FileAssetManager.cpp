/*
 * Reads the package's text lists into FileInfo entries and compares the unpack list with the user
 * folder. The list getters go through Packaged, or LinesOf for plain names, and StringToFileList
 * also parses the manifest of LocalFiles.
 */
#include "bundles/files/FileAssetManager.h"

#include "bundles/files/LocalFiles.h"
#include "bundles/files/OvFileUtil.h"
#include "framework/app/GameApp.h"
#include "framework/save/DB.h"

namespace fernhill {

namespace {

using FileInfo = FileAssetManager::FileInfo;

constexpr const char* UnpackList = "bundleinfo/unpack_files.txt";
constexpr const char* VersionKey = "FileAssetVersion";

std::vector<std::string> LinesOf(std::string_view text)
{
    // Without the "\r", lists with Windows line endings give the same fields; otherwise the last
    // hash of a line would end in one.
    return Split(Replace(text, "\r", ""), '\n', false);
}

std::vector<FileInfo> Packaged(std::string_view list)
{
    return FileAssetManager::StringToFileList(OvFileUtil::LoadFileUTF8StreamingAssets(list));
}

} // namespace

std::vector<FileInfo> FileAssetManager::GetUnpackList()
{
    return Packaged(UnpackList);
}

std::vector<FileInfo> FileAssetManager::GeStaticList()
{
    return Packaged("bundleinfo/static_files.txt");
}

std::vector<FileInfo> FileAssetManager::GetAllList()
{
    return Packaged("bundleinfo/all_files.txt");
}

std::vector<std::string> FileAssetManager::GetDownloadGroup()
{
    return LinesOf(OvFileUtil::LoadFileUTF8StreamingAssets("bundleinfo/group_list.txt"));
}

std::vector<FileInfo> FileAssetManager::GetGroupFiles(std::string_view group)
{
    // The group "maps" is read from "bundleinfo/group/maps.txt".
    return Packaged(Format("bundleinfo/group/{0}.txt", group));
}

std::vector<FileInfo> FileAssetManager::StringToFileList(std::string_view s)
{
    std::vector<FileInfo> files;
    for (const std::string& line : LinesOf(s)) {
        std::vector<std::string> fields = Split(line, ',');
        // Makes all three fields exist before they are read. "a/b.png,12ab" gets an empty fileMD5,
        // and fields after the third are dropped.
        fields.resize(3);
        if (OvFileUtil::IsSafePath(fields[0]))
            files.push_back({fields[0], fields[1], fields[2]});
        else
            Log::Warning("FileAssetManager", "A line with a bad path is skipped: " + line);
    }
    return files;
}

bool FileAssetManager::NeedUnpack()
{
    // Without an unpack list there is nothing to do. With one, a missing local manifest is enough;
    // otherwise the stored version must be below the build's: 5 against build 6 needs unpacking, 6
    // against 6 doesn't.
    return OvFileUtil::FileExistStreamingAssets(UnpackList) &&
           (!OvFileUtil::IsExistFile(LocalFiles::LOCAL_FILES) || DB::GetInt(VersionKey) < GameApp::BuildVersionNum());
}

std::vector<std::string> FileAssetManager::CheckUnpack(int& total, int& miss)
{
    const std::vector<FileInfo> files = GetUnpackList();
    std::vector<std::string> missing;
    for (const FileInfo& file : files)
        if (!OvFileUtil::IsExistFile(file.path))
            missing.push_back(file.path);
    total = int(files.size());
    miss = int(missing.size());
    return missing;
}

void FileAssetManager::DeleteUnpack(bool deleteFlag)
{
    // The list comes from the package, so deleting the copies in the user folder doesn't affect
    // it. An entry that names a folder removes all that is in it.
    for (const FileInfo& file : GetUnpackList())
        OvFileUtil::DeleteFileOrDir(file.path);
    if (deleteFlag)
        DB::DeleteKey(VersionKey);
}

} // namespace fernhill
