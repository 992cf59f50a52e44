#include "bundles/network/UpgradeCheck.h"

#include "bundles/network/BundleServers.h"
#include "bundles/network/BundleVersions.h"
#include "engine/device/Hash.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

namespace {

using UpgradeResult = GameBundleManager::UpgradeResult;
using Verdict = std::optional<UpgradeResult>;

constexpr const char* Tag = "GameBundleManager";

Task<std::string> GetText(const BundleServers& servers, std::string file)
{
    WebReply reply = co_await servers.GetUpgradeFile(std::move(file));
    if (!reply.Ok())
        throw GameError(reply.error);
    co_return std::move(reply.body);
}

// It must stand on one line.
std::optional<BundleUpgradeConfig> ParseConfig(std::string_view text)
{
    const std::string_view line = Trim(text);
    if (line.empty())
        return std::nullopt;
    if (!line.starts_with('{') || !line.ends_with('}') || line.find('\n') != std::string_view::npos) {
        GameDebug::LogError(Tag, Format("Asset bunble server config false! config text:{0}", text));
        return std::nullopt;
    }
    try {
        return FromRecordJson<BundleUpgradeConfig>(line);
    } catch (const GameError&) {
        GameDebug::LogError(Tag, Format("Asset bunble server config error! config text:{0}", text));
        return std::nullopt;
    }
}

bool IsNewForThisBuild(const BundleUpgradeConfig& config)
{
    const int build = GameApp::BuildVersionNum(), known = BundleVersions::LocalBundleVersionNum();
    GameDebug::Log(Tag, Format("GameApp.BuildVersionNum:{0}minBuildVersion:{1}maxBuildVersion:{2}"
                               "ServerBundleVersion:{3}LocalBundleVersionNum:{4}",
                               build, config.minVersion, config.maxVersion, config.upgradeVersion, known));
    return build >= config.minVersion && build <= config.maxVersion && known < config.upgradeVersion;
}

Verdict CompareToUpgradeBundle(const BundleVersion& manifest, const BundleUpgradeConfig& config,
                               const BundleServers& servers, BundleVersions& versions)
{
    const auto listOf = [&](const std::vector<std::string>& names, std::string_view kind) {
        BundleVersion list;
        for (const std::string& name : names) {
            const BundleVersionItem* item = manifest.Find(name);
            if (!item || !IsHash128(item->hash128))
                throw GameError("the manifest has no hash for " + name);
            const std::string url = servers.UpgradeUrl(versions.Structure().GetBundlePackageName(name));
            list.Set({name, item->hash128, url, item->dependencies, config.upgradeVersion});
            GameDebug::Log(Tag, Format("<color=yellow>Need {0} Upgrade {1} files!</color>", kind, name));
        }
        return list;
    };
    versions.AcceptUpgrade(config.upgradeVersion, listOf(config.upgradeBundles, "Hot"),
                           listOf(config.forceBundles, "Force"));
    if (config.forceBundles.empty())
        return config.upgradeBundles.empty() ? Verdict() : UpgradeResult::HotUpgrade;
    return config.upgradeBundles.empty() ? UpgradeResult::ForceUpgrade : UpgradeResult::ForceAndHotUpgrade;
}

// Throws when a file can't be fetched or read; then nothing is stored, and the next start tries again.
Task<Verdict> Check(const BundleServers& servers, BundleVersions& versions)
{
    const std::string configText = co_await GetText(servers, BundleUpgradeConfig::FileName);
    const std::optional<BundleUpgradeConfig> config = ParseConfig(configText);
    if (!config)
        co_return std::nullopt;
    if (!IsNewForThisBuild(*config))
        co_return UpgradeResult::VersionNoMatch;

    if (BundleVersions::LocalBundleStructureVersionNum() < config->upgradeBundleStructureVersion) {
        const std::string structure = co_await GetText(servers, BundleStructure::FileName);
        if (!BundleVersions::AcceptStructure(structure, config->upgradeBundleStructureVersion))
            throw GameError("the structure is damaged");
        co_return std::nullopt; // the upgrade goes on at the next start
    }
    const std::string manifest = co_await GetText(servers, BundleVersion::ManifestName);
    co_return CompareToUpgradeBundle(FromRecordJson<BundleVersion>(manifest).value_or(BundleVersion()), *config,
                                     servers, versions);
}

} // namespace

Task<Verdict> CheckBundleUpgrade(const BundleServers& servers, BundleVersions& versions)
{
    try {
        co_return co_await Check(servers, versions);
    } catch (const GameError& error) {
        GameDebug::Log(Tag, Format("DetectVersion:{0}", error.what()));
        co_return UpgradeResult::NetError;
    }
}

} // namespace fernhill
