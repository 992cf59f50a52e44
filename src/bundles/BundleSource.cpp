/*
 * Serves bundles from a folder on disk: the bundle's name plus BundleFileEnding gives the path
 * that the look-ups and Open share.
 */
#include "bundles/BundleSource.h"

#include "bundles/network/BundleRecords.h"

namespace fernhill {

LocalBundles::LocalBundles(std::filesystem::path folder) : m_folder(std::move(folder)) {}

std::filesystem::path LocalBundles::FileOf(std::string_view bundle) const
{
    return m_folder / (std::string(bundle) + BundleFileEnding);
}

bool LocalBundles::IsHere(std::string_view bundle) const
{
    std::error_code unreadable;
    return std::filesystem::is_regular_file(FileOf(bundle), unreadable);
}

uint64_t LocalBundles::Size(std::string_view bundle) const
{
    std::error_code missing;
    const auto size = std::filesystem::file_size(FileOf(bundle), missing);
    // With the error_code overload a missing file does not throw; 0 then stands for unknown, as
    // BundleSource asks.
    return missing ? 0 : size;
}

Task<std::shared_ptr<const Archive>> LocalBundles::Open(std::string bundle, BundleTransfer&)
{
    co_return Archive::Open(FileOf(bundle));
}

} // namespace fernhill
