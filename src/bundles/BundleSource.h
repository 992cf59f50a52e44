#pragma once

#include "bundles/BundleRequest.h"
#include "engine/base/tasks/Task.h"
#include "engine/device/Archive.h"
#include "framework/Engine.h"

#include <filesystem>

namespace fernhill {

// Where bundles come from.
class BundleSource {
public:
    virtual ~BundleSource() = default;
    virtual bool IsHere(std::string_view bundle) const = 0;   // can be opened without a download
    virtual uint64_t Size(std::string_view bundle) const = 0; // bytes; 0 when unknown
    // Fails with the reason. The transfer outlives the task.
    virtual Task<std::shared_ptr<const Archive>> Open(std::string bundle, BundleTransfer& transfer) = 0;
};

// The archives that were built with the game: "ui/ui_login" is ui/ui_login.bundle in its folder.
class LocalBundles final : public BundleSource {
public:
    explicit LocalBundles(std::filesystem::path folder);
    bool IsHere(std::string_view bundle) const override;
    uint64_t Size(std::string_view bundle) const override;
    Task<std::shared_ptr<const Archive>> Open(std::string bundle, BundleTransfer&) override;

private:
    std::filesystem::path FileOf(std::string_view bundle) const;

    std::filesystem::path m_folder;
};

} // namespace fernhill
