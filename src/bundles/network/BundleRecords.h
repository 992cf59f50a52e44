#pragma once

// The formats that the content compiler, the server and the game share.

#include "engine/base/errors/Log.h"
#include "engine/base/records/Record.h"
#include "engine/base/values/Text.h"
#include "framework/Engine.h"

#include <algorithm>

namespace fernhill {

// The bundle that belongs to the program. It is loaded before any other and never updated.
inline constexpr const char* BuiltInBundle = "resources";
inline constexpr const char* BundleFileEnding = ".bundle"; // in the package; on a server the files have none

// One version of one bundle.
struct BundleVersionItem {
    std::string bundle, hash128;
    std::string url; // where it is fetched from; empty for the package's
    std::vector<std::string> dependencies;
    int upgradeVersion = 0; // of the upgrade that brought it
};
RECORD(BundleVersionItem, bundle, hash128, url, dependencies, upgradeVersion)

// A list with at most one version of each bundle; also the form of a manifest.
struct BundleVersion {
    static constexpr const char* ManifestName = "Android";

    std::vector<BundleVersionItem> values;

    const BundleVersionItem* Find(std::string_view bundle) const
    {
        const auto found = std::ranges::find(values, bundle, &BundleVersionItem::bundle);
        return found == values.end() ? nullptr : &*found;
    }
    void Remove(std::string bundle)
    {
        std::erase_if(values, [&](const BundleVersionItem& item) { return item.bundle == bundle; });
    }
    void Set(BundleVersionItem item)
    {
        Remove(item.bundle);
        values.push_back(std::move(item));
    }
};
RECORD(BundleVersion, values)

// What a server's upgrade area offers.
struct BundleUpgradeConfig {
    static constexpr const char* FileName = "upgrade_config.json";

    int upgradeVersion = 0;
    int minVersion = 0, maxVersion = 0;      // the builds that it is for
    std::vector<std::string> upgradeBundles; // fetched in the background
    std::vector<std::string> forceBundles;   // fetched before the game opens
    int upgradeBundleStructureVersion = 0;
};
RECORD(BundleUpgradeConfig, upgradeVersion, minVersion, maxVersion, upgradeBundles, forceBundles,
       upgradeBundleStructureVersion)

// The list of all bundles of the game.
struct BundleStructure {
    static constexpr const char* FileName = "BundleStructure.json";

    struct ImageAtlas {
        std::string name;
    };
    struct Bundle {
        std::string name;
        uint64_t fileSize = 0;
        std::vector<ImageAtlas> atlas;
        bool local = false; // it ships in the package
    };

    int Version = 0;
    std::string packagePrefix, packageSuffix;
    std::vector<Bundle> Bunldes;

    const Bundle* Find(std::string_view bundle) const
    {
        const auto found = std::ranges::find(Bunldes, bundle, &Bundle::name);
        return found == Bunldes.end() ? nullptr : &*found;
    }

    // The bundle's file name: "ui/ui_login" with the prefix "p" is "ui/p_ui_login".
    std::string GetBundlePackageName(std::string_view bundleName) const
    {
        std::string name(bundleName);
        if (!IsBlank(packagePrefix) && std::ranges::count(name, '/') != 1) {
            Log::Error("BundleStructure",
                       "Bundle名称设置错误，Bundle名称必须包含\\，切只能有一个\\，当前名称为：" + name);
            return name;
        }
        if (!IsBlank(packagePrefix))
            name = Replace(name, "/", "/" + packagePrefix + "_");
        return IsBlank(packageSuffix) ? name : name + packageSuffix;
    }
};
RECORD(BundleStructure::ImageAtlas, name)
RECORD(BundleStructure::Bundle, name, fileSize, atlas, local)
RECORD(BundleStructure, Version, packagePrefix, packageSuffix, Bunldes)

} // namespace fernhill
