/*
 * Stores bundles as files named after their hash, so a name alone tells what the content must be.
 * Store checks the bytes before writing and Verify checks them again later, both on a worker,
 * while IsCached looks only for the file.
 */
#include "bundles/network/BundleCache.h"

#include "engine/device/Files.h"
#include "engine/device/Hash.h"

namespace fernhill {

std::filesystem::path DefaultBundleCache::FileOf(std::string_view hash) const
{
    // The hash becomes a file name, so this check also keeps the path inside the folder.
    if (!IsHash128(hash))
        throw GameError("A bundle's hash must have 32 hexadecimal digits");
    return m_folder / hash;
}

bool DefaultBundleCache::IsCached(std::string_view hash) const
{
    std::error_code unreadable;
    // The hash is tested first because FileOf would throw. With the error code, a disk error gives
    // false instead of an exception.
    return IsHash128(hash) && std::filesystem::is_regular_file(FileOf(hash), unreadable);
}

Task<bool> DefaultBundleCache::Verify(std::string hash) const
{
    // FileOf runs before the work is handed over, so a malformed hash throws at the call.
    return OnWorker([file = FileOf(hash), hash] {
        const std::optional<std::string> bytes = Files::Read(file);
        const bool isSound = bytes && Hash128(*bytes) == hash;
        if (bytes && !isSound)
            Files::Disk().Remove(file);
        return isSound;
    });
}

Task<bool> DefaultBundleCache::Store(std::string hash, std::string bytes) const
{
    // The lambda is mutable because it moves the download out of its own capture.
    return OnWorker([file = FileOf(hash), hash, download = std::move(bytes)]() mutable {
        const std::string bytes = std::move(download); // freed here, not on the main thread
        const bool isSound = Hash128(bytes) == hash;
        if (isSound)
            Files::WriteSafely(file, bytes);
        return isSound;
    });
}

void DefaultBundleCache::KeepOnly(const std::set<std::string>& hashes) const
{
    // The try encloses the whole loop: the first file that can't be removed ends the cleaning, and
    // the rest stay until a later call. The error is logged and not passed on.
    try {
        for (const std::filesystem::path& file : Files::Disk().List(m_folder))
            if (!hashes.contains(file.filename()))
                Files::Disk().Remove(file);
    } catch (const std::filesystem::filesystem_error& error) {
        Log::Error("GameBundleManager", Format("删除Bundle缓存失败：{0}", error.what()));
    }
}

} // namespace fernhill
