/*
 * Holds the local manifest in memory, by path, between Init, which reads it, and Refresh, which
 * writes it. Changes only set m_needRefreshFile, so they are lost unless Refresh follows.
 * RemmoveUnusedFiles is the one change that calls it itself.
 */
#include "bundles/files/LocalFiles.h"

#include "bundles/files/OvFileUtil.h"

namespace fernhill {

void LocalFiles::Init()
{
    m_files.Clear();
    AddOrModify(FileAssetManager::StringToFileList(OvFileUtil::LoadFileUTF8(LOCAL_FILES).value_or("")));
    // AddOrModify has just set the flag, though nothing differs from the file yet.
    m_needRefreshFile = false;
}

std::vector<LocalFiles::FileInfo> LocalFiles::GetUnDownloadFiles(std::vector<FileInfo> files) const
{
    std::erase_if(files, [this](const FileInfo& file) {
        // Only resMD5 decides; a different fileMD5 alone doesn't bring a file back into the list.
        const FileInfo* here = m_files.Find(file.path);
        return here && here->resMD5 == file.resMD5;
    });
    return files;
}

void LocalFiles::AddOrModify(const FileInfo& fileInfo)
{
    if (!OvFileUtil::IsSafePath(fileInfo.path))
        throw GameError("A bad path for the local manifest: " + fileInfo.path);
    m_files[fileInfo.path] = fileInfo;
    m_needRefreshFile = true;
}

void LocalFiles::AddOrModify(const std::vector<FileInfo>& list)
{
    for (const FileInfo& file : list)
        AddOrModify(file);
}

void LocalFiles::Refresh()
{
    if (!m_needRefreshFile)
        return;
    std::string text;
    // The line format must stay the one that StringToFileList reads.
    for (const auto& [path, file] : m_files)
        text += Format("{0},{1},{2}\n", path, file.resMD5, file.fileMD5);
    OvFileUtil::WriteFileUTF8(LOCAL_FILES, text);
    // Cleared only after the write, so that if it throws, the next Refresh tries again.
    m_needRefreshFile = false;
}

void LocalFiles::RemmoveUnusedFiles()
{
    std::unordered_set<std::string> released;
    for (const FileInfo& file : FileAssetManager::GetAllList())
        released.insert(file.path);
    // Walks a copy, because the loop removes entries from m_files.
    for (const auto& [path, file] : OrderedMap(m_files)) {
        if (released.empty() || released.contains(path))
            continue;
        OvFileUtil::DeleteFileOrDir(path);
        m_files.Remove(path);
        m_needRefreshFile = true;
    }
    Refresh();
}

void LocalFiles::Delete()
{
    OvFileUtil::DeleteFileOrDir(LOCAL_FILES);
    // With the manifest gone, this leaves an empty map and nothing to write.
    Init();
}

} // namespace fernhill
