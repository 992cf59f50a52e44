#include "bundles/network/BundleVersions.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/errors/PlayerError.h"
#include "engine/device/Files.h"
#include "engine/device/Hash.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

namespace {

constexpr const char* Tag = "GameBundleManager";

constexpr const char* LocalKey = "LocalBundleVersions";
constexpr const char* CacheKey = "ServerBundleVersions";
constexpr const char* ArrivedKey = "ArrivedBundleVersions";
constexpr const char* HotKey = "UpgradeBundleVersions";
constexpr const char* ForcedKey = "ForceBundleVersions";
constexpr const char* NumberKey = "LocalBundleVersionNum";
constexpr const char* StructureKey = "UpgradedBundleStructure";
constexpr const char* StructureNumberKey = "LocalBundleStructureVersionNum";
constexpr const char* StructureChangedKey = "NeedClearLocalBundleVersion";
// The package that the other keys belong to. The save's install state can't tell: a save may be wiped or adopted, and
// the first start of a new build may have had no server.
constexpr const char* PackageKey = "LocalBundlePackage";

// Nothing for a damaged text.
template <class T>
std::optional<T> TryRead(std::string_view text)
{
    try {
        return FromRecordJson<T>(text);
    } catch (const GameError&) {
        return std::nullopt;
    }
}

BundleVersion Restore(const char* key)
{
    return TryRead<BundleVersion>(Preferences::Get(key)).value_or(BundleVersion());
}

void Store(const char* key, const BundleVersion& list)
{
    Preferences::SetInBackground(key, ToRecordJson(list));
}

bool Lists(const BundleVersion& list, const BundleVersionItem& item)
{
    const BundleVersionItem* const listed = list.Find(item.bundle);
    return listed && listed->hash128 == item.hash128;
}

// Another version of the same bundle stays.
void RemoveFrom(BundleVersion& list, const char* key, const BundleVersionItem& item)
{
    if (Lists(list, item)) {
        list.Remove(item.bundle);
        Store(key, list);
    }
}

} // namespace

void BundleVersions::Load(const std::filesystem::path& packageFolder)
{
    const std::filesystem::path manifestFile = packageFolder / BundleVersion::ManifestName;
    const std::optional<std::string> manifest = Files::Read(manifestFile);
    m_packaged = TryRead<BundleVersion>(manifest.value_or("")).value_or(BundleVersion());
    if (m_packaged.values.empty())
        GameDebug::LogError(Tag, "LoadManifest error! " + manifestFile.string());

    m_cacheBundleVersions = Restore(CacheKey);
    // Without its manifest the package isn't another one: the system may be replacing it.
    if (const std::string package = Format("{0} {1}", GameApp::BuildVersionNum(), Hash128(manifest.value_or("")));
        manifest && Preferences::Get(PackageKey) != package) {
        DeleteUpgrades();
        std::erase_if(m_cacheBundleVersions.values, [this](const BundleVersionItem& cached) {
            const BundleVersionItem* packaged = m_packaged.Find(cached.bundle);
            return !packaged || packaged->hash128 != cached.hash128;
        });
        Store(CacheKey, m_cacheBundleVersions);
        Preferences::SetInBackground(PackageKey, package);
    } else if (Preferences::Has(StructureChangedKey)) {
        Preferences::Delete(LocalKey);
        Preferences::Delete(StructureChangedKey);
    }

    LoadStructure(packageFolder);
    m_hotUpgradeBundlesVersions = Restore(HotKey);
    m_forceUpgradeBundlesVersions = Restore(ForcedKey);
    m_localBundleVersions = Restore(LocalKey);
    if (m_localBundleVersions.values.empty())
        LoadLocalManifest();
    m_arrived = Restore(ArrivedKey);
    UseWholeUpgrade();
}

void BundleVersions::LoadStructure(const std::filesystem::path& packageFolder)
{
    std::optional<BundleStructure> structure = TryRead<BundleStructure>(Preferences::Get(StructureKey));
    if (!structure)
        structure = TryRead<BundleStructure>(Files::Read(packageFolder / BundleStructure::FileName).value_or(""));
    if (!structure)
        throw ContentError(BundleStructure::FileName,
                           "Resources目录中找不到BundleStructure.json文件,请勿随意挪动该文件到其它地方!");
    m_structure = std::move(*structure);
}

void BundleVersions::LoadLocalManifest()
{
    for (const BundleStructure::Bundle& bundle : m_structure.Bunldes)
        if (const BundleVersionItem* packaged = m_packaged.Find(bundle.name))
            m_localBundleVersions.values.push_back(*packaged);
    Store(LocalKey, m_localBundleVersions);
}

std::set<std::string> BundleVersions::HashesInUse() const
{
    std::set<std::string> hashes;
    for (const BundleVersion* list : {&Cached(), &Arrived(), &Hot(), &Forced()})
        for (const BundleVersionItem& item : list->values)
            hashes.insert(item.hash128);
    return hashes;
}

int BundleVersions::LocalBundleVersionNum()
{
    return ParseInt(Preferences::Get(NumberKey)).value_or(0);
}

int BundleVersions::LocalBundleStructureVersionNum()
{
    return ParseInt(Preferences::Get(StructureNumberKey)).value_or(0);
}

bool BundleVersions::AcceptStructure(const std::string& text, int version)
{
    if (TryRead<BundleStructure>(text).value_or(BundleStructure()).Bunldes.empty())
        return false;
    Preferences::SetInBackground(StructureKey, text);
    Preferences::SetInBackground(StructureChangedKey, "1");
    Preferences::SetInBackground(StructureNumberKey, ToText(version));
    return true;
}

void BundleVersions::AcceptUpgrade(int upgradeVersion, BundleVersion hot, BundleVersion forced)
{
    Store(HotKey, m_hotUpgradeBundlesVersions = std::move(hot));
    Store(ForcedKey, m_forceUpgradeBundlesVersions = std::move(forced));
    Preferences::SetInBackground(NumberKey, ToText(upgradeVersion));
}

void BundleVersions::OnDownloaded(const BundleVersionItem& item, Use use)
{
    if (use == Use::WithAllForced)
        return m_arrivedForced.Set(item);
    // One of an upgrade before the present one may still arrive.
    const bool isOutdated = item.upgradeVersion != 0 && item.upgradeVersion != LocalBundleVersionNum();
    const BundleVersionItem* cached = m_cacheBundleVersions.Find(item.bundle);
    if (use == Use::LaterOn) {
        if (!isOutdated) {
            m_arrived.Set(item);
            Store(ArrivedKey, m_arrived);
        }
    } else if (!cached || (cached->hash128 != item.hash128 && !isOutdated)) {
        SetInUse(item);
        Store(CacheKey, m_cacheBundleVersions);
        Store(LocalKey, m_localBundleVersions);
    }
    Settle(item);
}

void BundleVersions::SetInUse(const BundleVersionItem& item)
{
    m_cacheBundleVersions.Set(item);
    m_localBundleVersions.Set({.bundle = item.bundle, .hash128 = item.hash128, .dependencies = item.dependencies});
}

void BundleVersions::UseForcedUpgrade()
{
    const BundleVersion forced = m_forceUpgradeBundlesVersions;
    if (!std::ranges::all_of(forced.values, [this](const auto& item) { return Lists(m_arrivedForced, item); }))
        return;
    for (const BundleVersionItem& item : forced.values)
        SetInUse(item);
    Store(CacheKey, m_cacheBundleVersions);
    Store(LocalKey, m_localBundleVersions);
    for (const BundleVersionItem& item : forced.values)
        Settle(item);
}

void BundleVersions::UseWholeUpgrade()
{
    if (m_arrived.values.empty() || !m_hotUpgradeBundlesVersions.values.empty() ||
        !m_forceUpgradeBundlesVersions.values.empty())
        return;
    for (const BundleVersionItem& item : m_arrived.values)
        SetInUse(item);
    Store(CacheKey, m_cacheBundleVersions);
    Store(LocalKey, m_localBundleVersions);
    m_arrived.values.clear();
    Store(ArrivedKey, m_arrived);
}

void BundleVersions::OnMissing(const BundleVersionItem& item)
{
    RemoveFrom(m_cacheBundleVersions, CacheKey, item);
    Settle(item);
}

void BundleVersions::Settle(const BundleVersionItem& item)
{
    RemoveFrom(m_hotUpgradeBundlesVersions, HotKey, item);
    RemoveFrom(m_forceUpgradeBundlesVersions, ForcedKey, item);
}

void BundleVersions::GiveUpUpgrade()
{
    std::set<int> inUse;
    for (const BundleVersionItem& item : Restore(CacheKey).values) {
        if (item.upgradeVersion != 0)
            inUse.insert(item.upgradeVersion);
    }
    if (inUse.empty())
        return;
    // The number stays, so that the same upgrade isn't fetched again. One that came since may mend the fault.
    for (const char* const key : {CacheKey, ArrivedKey, HotKey, ForcedKey}) {
        BundleVersion list = Restore(key);
        std::erase_if(list.values, [&](const BundleVersionItem& item) { return inUse.contains(item.upgradeVersion); });
        Store(key, list);
    }
    Preferences::Delete(LocalKey);
    if (!Preferences::Has(StructureChangedKey)) {
        Preferences::Delete(StructureKey);
        Preferences::Delete(StructureNumberKey);
    }
    Preferences::Flush();
}

bool BundleVersions::IsMissing(const std::string& file)
{
    const BundleVersion cached = Restore(CacheKey);
    const BundleVersionItem* const inUse = cached.Find(file.substr(0, file.rfind(BundleFileEnding)));
    const bool isUpgraded = inUse && inUse->upgradeVersion != 0;
    return !isUpgraded && !std::filesystem::exists(Files::ContentFolder() / file);
}

void BundleVersions::DeleteStored()
{
    DeleteUpgrades();
    Preferences::Delete(CacheKey);
}

void BundleVersions::DeleteUpgrades()
{
    for (const char* key : {NumberKey, StructureNumberKey, StructureKey, LocalKey, ArrivedKey, HotKey, ForcedKey})
        if (Preferences::Has(key))
            Preferences::Delete(key);
    if (GameBundleManager::AgreeUpgrade())
        GameBundleManager::SetAgreeUpgrade(false);
}

} // namespace fernhill
