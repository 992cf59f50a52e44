#pragma once

#include "framework/Engine.h"

#include <string>
#include <vector>

namespace fernhill {

// The package's lists of loose files, in "bundleinfo/". A missing list is an empty one.
class FileAssetManager {
public:
    // One line of a list: "path,resMD5[,fileMD5]".
    struct FileInfo {
        std::string path, resMD5, fileMD5;
        bool operator==(const FileInfo&) const = default;
    };

    static std::vector<FileInfo> GetUnpackList(); // to be copied into the user folder
    static std::vector<FileInfo> GetAllList();    // of the whole release

    // A line whose path could leave its folder is logged and skipped.
    static std::vector<FileInfo> StringToFileList(std::string_view s);

    static bool NeedUnpack(); // never done, or only for an older build

    // --- Nobody uses these yet: for a package that unpacks its loose files into the user folder.
    static std::vector<FileInfo> GeStaticList(); // always present
    static std::vector<std::string> GetDownloadGroup();
    static std::vector<FileInfo> GetGroupFiles(std::string_view group);
    static bool CheckUnpackByTag() { return !NeedUnpack(); }
    static std::vector<std::string> CheckUnpack(int& total, int& miss); // the paths that the user folder lacks
    static void DeleteUnpack(bool deleteFlag);
};

} // namespace fernhill
