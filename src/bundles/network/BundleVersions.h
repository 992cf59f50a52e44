#pragma once

#include "bundles/network/BundleRecords.h"

#include <filesystem>
#include <set>

namespace fernhill {

// Which version of each bundle this device has and which it still has to fetch, kept in the preferences. Changes are
// stored in an order that lets a killed game repeat a step, never skip one.
//
// A run uses the versions that it began with: what is fetched in the background waits among the arrived ones until the
// next start, and until the upgrade is whole. Forced ones are used before the game opens, but only all together.
class BundleVersions {
public:
    // Reads the package's lists and the stored ones. Forgets the updates that were made for another package.
    void Load(const std::filesystem::path& packageFolder);
    void UseForcedUpgrade(); // these two only before the game opens; they do nothing while a part is missing
    void UseWholeUpgrade();

    const BundleStructure& Structure() const { return m_structure; } // constant for the whole run
    const BundleVersion& Packaged() const { return m_packaged; }
    const BundleVersion& Cached() const { return m_cacheBundleVersions; } // in use
    const BundleVersion& Arrived() const { return m_arrived; }
    const BundleVersion& Hot() const { return m_hotUpgradeBundlesVersions; }
    const BundleVersion& Forced() const { return m_forceUpgradeBundlesVersions; }
    std::set<std::string> HashesInUse() const;

    static int LocalBundleVersionNum();
    static int LocalBundleStructureVersionNum();

    // It takes effect at the next start. False, and nothing is stored, when the text is no structure.
    static bool AcceptStructure(const std::string& text, int version);
    void AcceptUpgrade(int upgradeVersion, BundleVersion hot, BundleVersion forced);

    enum class Use { Now, WithAllForced, LaterOn };
    void OnDownloaded(const BundleVersionItem& item, Use use);
    void OnMissing(const BundleVersionItem& item); // the server doesn't have it: nobody asks for it again

    // --- For the next start; the lists in memory stay
    static void GiveUpUpgrade(); // it uses the package until there is another upgrade than those in use
    static bool IsMissing(const std::string& file); // from the package, and the upgrade has no version of it
    static void DeleteStored();

private:
    static void DeleteUpgrades();
    void LoadStructure(const std::filesystem::path& packageFolder);
    void LoadLocalManifest();
    void SetInUse(const BundleVersionItem& item);
    void Settle(const BundleVersionItem& item);

    BundleStructure m_structure;
    BundleVersion m_packaged;
    BundleVersion m_localBundleVersions; // every bundle, with the version that the player has
    BundleVersion m_arrivedForced;       // in this run
    BundleVersion m_cacheBundleVersions, m_arrived, m_hotUpgradeBundlesVersions, m_forceUpgradeBundlesVersions;
};

} // namespace fernhill
