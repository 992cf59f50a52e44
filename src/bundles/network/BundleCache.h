#pragma once

#include "engine/base/Task.h"
#include "framework/Engine.h"

#include <filesystem>
#include <set>

namespace fernhill {

// Downloaded bundles, each in a file named by its hash. Hashing and writing happen on worker threads.
class BundleCache {
public:
    std::filesystem::path FileOf(std::string_view hash) const; // throws for a text that is no hash
    bool IsCached(std::string_view hash) const;

    // Whether the file is there and still has its hash. One that hasn't is removed.
    Task<bool> Verify(std::string hash) const;

    // False, and nothing is written, when the bytes don't have that hash.
    Task<bool> Store(std::string hash, std::string bytes) const;

    void KeepOnly(const std::set<std::string>& hashes) const;
    void ClearAll() const { KeepOnly({}); }
};

} // namespace fernhill
