/*
 * Publishes compiled bundles into folders and serves the files in them. The first publication of a
 * build fills its release area; a later one is compared with that release and with the last
 * update, and only the bundles that differ, are forced or were listed before go into the upgrade
 * area. No state is kept in memory: the lists and the config that one run writes are what the next
 * one reads. Bundles are written before the lists, and the lists before the config.
 */
#include "server/BundleStore.h"

#include "bundles/network/BundleRecords.h"
#include "engine/base/values/Lists.h"
#include "engine/device/Files.h"
#include "engine/device/Hash.h"

#include <chrono>

namespace fernhill::server {

namespace {

namespace fs = std::filesystem;

// A file that can't be read goes to the parser as empty text, so callers have just the optional to
// check.
template <class T>
std::optional<T> ReadRecord(const fs::path& file)
{
    return FromRecordJson<T>(Files::Read(file).value_or(""));
}

// A set of bundles, as its two lists describe it.
struct Listing {
    BundleStructure structure;
    BundleVersion manifest;

    // Both lists or nothing: Publish takes a folder with only one of them for one without content,
    // or for a build that isn't released yet.
    static std::optional<Listing> Read(const fs::path& folder)
    {
        const auto structure = ReadRecord<BundleStructure>(folder / BundleStructure::FileName);
        const auto manifest = ReadRecord<BundleVersion>(folder / BundleVersion::ManifestName);
        return structure && manifest ? std::optional(Listing{*structure, *manifest}) : std::nullopt;
    }

    void Write(const fs::path& folder) const
    {
        Files::WriteSafely(folder / BundleStructure::FileName, ToRecordJson(structure));
        Files::WriteSafely(folder / BundleVersion::ManifestName, ToRecordJson(manifest));
    }

    void CopyBundle(const BundleVersionItem& item, const fs::path& from, const fs::path& to) const
    {
        // The compiled file has an ending that the published copy lacks.
        const std::string name = structure.GetBundlePackageName(item.bundle);
        const std::string bytes = Files::Read(from / (name + BundleFileEnding)).value_or("");
        // Compared before writing, so a bundle from another run of the compiler than the manifest
        // isn't published under the manifest's hash.
        if (Hash128(bytes) != item.hash128)
            throw std::runtime_error(item.bundle + " doesn't match the manifest. Build the content again.");
        Files::WriteSafely(to / name, bytes);
    }

    // Sizes don't count: a new structure costs every player one more start.
    bool HasSameBundles(const Listing& other) const
    {
        // Names are compared in order, so the same bundles in another order count as a new
        // structure too.
        return std::ranges::equal(structure.Bunldes, other.structure.Bunldes, {}, &BundleStructure::Bundle::name,
                                  &BundleStructure::Bundle::name);
    }
};

// The config that follows `last`, without its lists. Players take only higher numbers: counted in minutes since 1970,
// they go on rising when the folder with the last one is lost.
BundleUpgradeConfig NextConfig(const BundleUpgradeConfig& last, int build, bool hasNewStructure)
{
    // The structure version belongs to a build: after an update for build 7, the first one for
    // build 8 starts again from 0.
    const int lastStructure = last.minVersion == build ? last.upgradeBundleStructureVersion : 0;
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    // Two updates within a minute still get different numbers: when the last one and the clock
    // both say 29000000, the next is 29000001.
    const int version =
        std::max(last.upgradeVersion + 1, int(std::chrono::duration_cast<std::chrono::minutes>(now).count()));
    return {.upgradeVersion = version,
            .minVersion = build,
            .maxVersion = build,
            .upgradeBundleStructureVersion = hasNewStructure ? version : lastStructure};
}

// A player may have missed any earlier update, or have taken it. So what was listed once stays listed, also when it is
// back to its released form, and what was forced stays forced.
BundleUpgradeConfig PublishUpdate(const BundleStore::Publication& publication, Listing built, const Listing& release,
                                  const fs::path& area)
{
    const auto last =
        ReadRecord<BundleUpgradeConfig>(area / BundleUpgradeConfig::FileName).value_or(BundleUpgradeConfig());
    // All builds share the upgrade area, so its lists carry on only when they were made for this
    // build. Otherwise the release is what the new content is compared with.
    const bool follows = last.minVersion == publication.build;
    const Listing before = follows ? Listing::Read(area).value_or(release) : release;
    BundleUpgradeConfig config = NextConfig(last, publication.build, !built.HasSameBundles(before));

    for (const BundleVersionItem& item : built.manifest.values) {
        const BundleVersionItem* released = release.manifest.Find(item.bundle);
        const bool differs = !released || released->hash128 != item.hash128;
        // Forced comes first, so a bundle stands in one list only, and moves there from the
        // background list when it is forced later. Say the release has hash A, an update brought
        // B, and the content is back at A: the bundle doesn't differ any more, but its name in the
        // last config still lists it, and players with B get A.
        if (Contains(publication.forced, item.bundle) || (follows && Contains(last.forceBundles, item.bundle)))
            config.forceBundles.push_back(item.bundle);
        else if (differs || (follows && Contains(last.upgradeBundles, item.bundle)))
            config.upgradeBundles.push_back(item.bundle);
        else
            continue;
        // Throws when the hash is wrong, which leaves the last update's lists and config in place.
        built.CopyBundle(item, publication.content, area);
    }
    for (BundleStructure::Bundle& bundle : built.structure.Bunldes)
        bundle.local = release.structure.Find(bundle.name) != nullptr;
    built.structure.Version = config.upgradeBundleStructureVersion;
    built.Write(area);
    Files::WriteSafely(area / BundleUpgradeConfig::FileName, ToRecordJson(config)); // last: now players see it
    return config;
}

} // namespace

Response BundleStore::Serve(const std::vector<std::string>& segments) const
{
    fs::path file = m_folder;
    for (const std::string& segment : segments) {
        // Appending a segment that starts with a slash would replace the whole path, and ".."
        // would climb out of the folder. The rule about the dot refuses hidden files as well.
        const bool isPlainName =
            !segment.empty() && !segment.starts_with('.') && segment.find('/') == std::string::npos;
        Require(isPlainName, Status::Malformed, "a bad path");
        file /= segment;
    }
    // With an error code the test gives false instead of throwing, so a path that can't be
    // examined is answered like a missing one.
    std::error_code unreadable;
    Require(fs::is_regular_file(file, unreadable), Status::NotFound, "no such file");
    return {Status::Ok, "application/octet-stream", {}, file};
}

std::string BundleStore::Publish(const Publication& publication) const
{
    const std::optional<Listing> built = Listing::Read(publication.content);
    if (!built)
        throw std::runtime_error("There is no compiled content in " + publication.content.string());
    // Checked before anything is written, so a mistyped name changes nothing.
    for (const std::string& name : publication.forced)
        if (!built->manifest.Find(name))
            throw std::runtime_error("There is no bundle " + name);

    const fs::path releaseArea =
        m_folder / (publication.isTest ? "test" : "release") / "android" / ToText(publication.build);
    const std::optional<Listing> release = Listing::Read(releaseArea);
    if (!release) {
        for (const BundleVersionItem& item : built->manifest.values)
            built->CopyBundle(item, publication.content, releaseArea);
        // The lists mark the release as done. When a copy fails before this, the next run finds no
        // listing and fills the area anew.
        built->Write(releaseArea);
        return Format("Build {0} is released with {1} bundles. From now on, publishing makes an update.",
                      publication.build, built->manifest.values.size());
    }
    const fs::path upgradeArea = m_folder / (publication.isTest ? "upgradetest" : "upgrade") / "android";
    const BundleUpgradeConfig config = PublishUpdate(publication, *built, *release, upgradeArea);
    const auto listed = [](const std::vector<std::string>& names) { return names.empty() ? "none" : Join(names, " "); };
    return Format("Update {0} for build {1}. In the background: {2}. Forced: {3}.", config.upgradeVersion,
                  publication.build, listed(config.upgradeBundles), listed(config.forceBundles));
}

} // namespace fernhill::server
