#pragma once

#include "server/Http.h"

#include <filesystem>

namespace fernhill::server {

// The published bundles: a release area for each build, and the upgrade area.
class BundleStore {
public:
    explicit BundleStore(const std::filesystem::path& dataFolder) : m_folder(dataFolder / "bundles") {}

    Response Serve(const std::vector<std::string>& segments) const;

    struct Publication {
        std::filesystem::path content; // the compiler's output
        int build = 0;
        std::vector<std::string> forced;
        bool isTest = false; // into the areas of the server type `Test`
    };
    // The first for a build is its release, later ones are updates. Returns what it did, in words.
    std::string Publish(const Publication& publication) const;

private:
    std::filesystem::path m_folder;
};

} // namespace fernhill::server
