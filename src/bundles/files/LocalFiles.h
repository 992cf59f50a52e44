#pragma once

#include "bundles/files/FileAssetManager.h"
#include "engine/base/values/OrderedMap.h"

namespace fernhill {

// The manifest of the loose files in the user folder, with their hashes.
class LocalFiles {
public:
    using FileInfo = FileAssetManager::FileInfo;
    static constexpr const char* LOCAL_FILES = "local_files.txt";

    LocalFiles() { Init(); }
    void Init(); // reads it again

    void AddOrModify(const FileInfo& fileInfo); // throws for a path that could leave the folder
    void AddOrModify(const std::vector<FileInfo>& list);
    void Refresh(); // writes the changes

    // --- Nobody uses these yet: for loose files that a server replaces one by one.
    bool IsExistFile(const std::string& fileName) const { return m_files.Contains(fileName); }
    void Delete(); // the manifest only
    const OrderedMap<std::string, FileInfo>& GetFilesMap() const { return m_files; }
    std::vector<FileInfo> GetUnDownloadFiles(std::vector<FileInfo> files) const; // missing, or with another resMD5
    // Deletes the files that the release no longer lists. Without a release list, nothing is deleted.
    void RemmoveUnusedFiles();

private:
    OrderedMap<std::string, FileInfo> m_files;
    bool m_needRefreshFile = false;
};

} // namespace fernhill
