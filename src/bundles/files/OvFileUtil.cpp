/*
 * Reads, writes and deletes loose files by relative path. Each access goes through Below, which
 * checks the path with IsSafePath and joins it to the user folder or the package's content folder;
 * the disk work is left to Files and std::filesystem.
 */
#include "bundles/files/OvFileUtil.h"

#include "engine/device/Files.h"
#include "framework/time/ThreadManager.h"

namespace fernhill {

namespace {

namespace fs = std::filesystem;

fs::path Below(const fs::path& folder, std::string_view path)
{
    // Checked before joining, since an absolute path on the right of "/" would replace the folder
    // altogether.
    if (!OvFileUtil::IsSafePath(path))
        throw GameError(Format("\"{0}\" is no path inside a folder", path));
    return folder / path;
}

} // namespace

bool OvFileUtil::IsSafePath(std::string_view path)
{
    // Compares whole parts: "a/../b" is refused, while "a..b/c" is allowed.
    const auto isDots = [](const std::string& part) { return part == "." || part == ".."; };
    return !path.empty() && !path.starts_with('/') && path.find('\0') == std::string_view::npos &&
           std::ranges::none_of(Split(path, '/'), isDots);
}

bool OvFileUtil::IsExistFile(std::string_view path)
{
    return fs::is_regular_file(Below(Files::UserFolder(), path));
}

std::optional<std::string> OvFileUtil::LoadFile(std::string_view path)
{
    return Files::Read(Below(Files::UserFolder(), path));
}

void OvFileUtil::WriteFile(std::string_view path, std::string_view data)
{
    Files::WriteSafely(Below(Files::UserFolder(), path), data);
}

void OvFileUtil::WriteFileAsync(std::string_view path, std::string data, Callback<> finish)
{
    // The path is resolved on the calling thread, so a bad one throws here and not in the job. The
    // job owns its data, as the caller may be gone by then.
    ThreadManager::Instance->RunAsync(
        [file = Below(Files::UserFolder(), path), data = std::move(data)] { Files::WriteSafely(file, data); },
        std::move(finish));
}

// Written whole, so that a crash leaves no half line.
void OvFileUtil::AppendFile(std::string_view path, std::string_view data)
{
    // Reads and rewrites the whole file, so the cost grows with its size. A missing file counts as
    // empty.
    WriteFile(path, LoadFile(path).value_or("").append(data));
}

void OvFileUtil::DeleteFileOrDir(std::string_view path)
{
    // A path that doesn't exist is no error.
    fs::remove_all(Below(Files::UserFolder(), path));
}

bool OvFileUtil::FileExistStreamingAssets(std::string_view path)
{
    return fs::is_regular_file(Below(Files::ContentFolder(), path));
}

std::string OvFileUtil::LoadFileStreamingAssets(std::string_view path)
{
    // A missing file and an empty one look the same here; FileExistStreamingAssets tells them
    // apart.
    return Files::Read(Below(Files::ContentFolder(), path)).value_or("");
}

} // namespace fernhill
