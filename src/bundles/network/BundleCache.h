#pragma once

#include "engine/base/tasks/Task.h"
#include "framework/Engine.h"

#include <filesystem>
#include <set>

namespace fernhill {

// Downloaded bundles, found by their hash.
class IBundleCache {
public:
    virtual ~IBundleCache() = default;

    virtual std::filesystem::path FileOf(std::string_view hash) const = 0; // throws for a text that is no hash
    virtual bool IsCached(std::string_view hash) const = 0;

    // Whether the file is there and still has its hash. One that hasn't is removed.
    virtual Task<bool> Verify(std::string hash) const = 0;

    // False, and nothing is written, when the bytes don't have that hash.
    virtual Task<bool> Store(std::string hash, std::string bytes) const = 0;

    virtual void KeepOnly(const std::set<std::string>& hashes) const = 0;
    void ClearAll() const { KeepOnly({}); }
};

// One file for each hash, in one folder. Hashing and writing happen on worker threads.
class DefaultBundleCache final : public IBundleCache {
public:
    explicit DefaultBundleCache(std::filesystem::path folder) : m_folder(std::move(folder)) {}

    std::filesystem::path FileOf(std::string_view hash) const override;
    bool IsCached(std::string_view hash) const override;
    Task<bool> Verify(std::string hash) const override;
    Task<bool> Store(std::string hash, std::string bytes) const override;
    void KeepOnly(const std::set<std::string>& hashes) const override;

private:
    std::filesystem::path m_folder;
};

} // namespace fernhill
