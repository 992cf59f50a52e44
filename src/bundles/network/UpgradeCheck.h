#pragma once

#include "bundles/GameBundleManager.h"

namespace fernhill {

class BundleServers;
class BundleVersions;

// Asks the upgrade area what is new for this build, and notes it in `versions`. No verdict when there was only a new
// structure, an unreadable config, or an upgrade that names no bundle.
Task<std::optional<GameBundleManager::UpgradeResult>> CheckBundleUpgrade(const BundleServers& servers,
                                                                         BundleVersions& versions);

} // namespace fernhill
