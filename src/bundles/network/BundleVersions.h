#pragma once

#include "bundles/network/BundleRecords.h"

#include <filesystem>
#include <set>

namespace fernhill {

// Which version of each bundle this device has and which it still has to fetch, kept in the preferences. Changes are
// stored in an order that lets a killed game repeat a step, never skip one.
class BundleVersions {
public:
    // Reads the package's lists and the stored ones. Forgets the updates that were made for another package.
    void Load(const std::filesystem::path& packageFolder);

    const BundleStructure& Structure() const { return m_structure; } // constant for the whole run
    const BundleVersion& Packaged() const { return m_packaged; }
    const BundleVersion& Cached() const { return m_cacheBundleVersions; }
    const BundleVersion& Hot() const { return m_hotUpgradeBundlesVersions; }
    const BundleVersion& Forced() const { return m_forceUpgradeBundlesVersions; }
    std::set<std::string> HashesInUse() const;

    static int LocalBundleVersionNum();
    static int LocalBundleStructureVersionNum();

    // It takes effect at the next start. False, and nothing is stored, when the text is no structure.
    static bool AcceptStructure(const std::string& text, int version);
    void AcceptUpgrade(int upgradeVersion, BundleVersion hot, BundleVersion forced);

    void OnDownloaded(const BundleVersionItem& item); // it is the bundle's version from now on
    void OnMissing(const BundleVersionItem& item);    // the server doesn't have it: nobody asks for it again

    static void DeleteStored(); // the lists in memory stay

private:
    static void DeleteUpgrades();
    void LoadStructure(const std::filesystem::path& packageFolder);
    void LoadLocalManifest();
    void Settle(const BundleVersionItem& item);

    BundleStructure m_structure;
    BundleVersion m_packaged;
    BundleVersion m_localBundleVersions; // every bundle, with the version that the player has
    BundleVersion m_cacheBundleVersions, m_hotUpgradeBundlesVersions, m_forceUpgradeBundlesVersions;
};

} // namespace fernhill
