/*
 * Finds the current project and picks the backend and CDN it uses. GetCurrent tries the remote
 * flag first, then the built-in asset, and keeps the first project it gets for the rest of the
 * run. An address in the environment takes precedence over the project's own lists in both
 * GetServer and GetBestCDN.
 */
#include "framework/data/GameProject.h"

#include "engine/base/values/Text.h"
#include "framework/data/CloudFlag.h"
#include "framework/helpers/GameDebug.h"
#include "framework/platform/IpDetector.h"

namespace fernhill {

namespace {

constexpr const char* AssetName = "CurrentProject";

GameProject::Continent ServedFrom(std::string_view continent)
{
    // These two are served from Asia, so this must come before the lookup by name, which knows AF.
    // An unknown code ends up in Europe.
    if (continent == "AF" || continent == "OC")
        return GameProject::Continent::AS;
    return EnumFromName<GameProject::Continent>(continent).value_or(GameProject::Continent::EU);
}

// Empty when it isn't set.
std::string ServerFromEnvironment()
{
    const char* const given = std::getenv("FERNHILL_SERVER");
    std::string url = given ? given : "";
    // Cuts trailing slashes: "host//" becomes "host". If nothing but slashes is given, npos + 1
    // wraps to 0 and the whole text goes, which counts as not set.
    return url.erase(url.find_last_not_of('/') + 1);
}

} // namespace

std::optional<GameProject::LogicServer> GameProject::GetServer() const
{
    if (const std::string url = ServerFromEnvironment(); !url.empty())
        return LogicServer{.url = url, .appid = "fernhill"};
    const auto found = std::ranges::find(LogicServers, BuildPlatform::Android, &LogicServer::platform);
    return found == LogicServers.end() ? std::nullopt : std::optional(*found);
}

GameProject::CDNResult GameProject::GetBestCDN(std::string_view countryCode) const
{
    if (const std::string url = ServerFromEnvironment(); !url.empty())
        return {url, {}};
    const auto option = std::ranges::find(bundleServers, BuildPlatform::Android, &BundleUrlOption::platform);
    if (option == bundleServers.end() || option->bundleUrls.empty())
        return {};
    const std::vector<BundleUrl>& urls = option->bundleUrls;

    const bool isSomewhere = !IsBlank(IpDetector::GetCountryCode());
    auto best = std::ranges::find(urls, isSomewhere ? ServedFrom(IpDetector::GetContinentCode()) : Continent::EU,
                                  &BundleUrl::code);
    // The order is the player's continent, Europe, then the first entry. The list isn't empty at
    // this point, so best can be dereferenced in the end.
    if (best == urls.end())
        best = std::ranges::find(urls, Continent::EU, &BundleUrl::code);
    if (best == urls.end())
        best = urls.begin(); // a far server is better than none
    GameDebug::Log("GameProject", Format("CountryCode:{0}  CDN:{1}", countryCode, best->url));

    CDNResult result{best->url, {}};
    for (const BundleUrl& other : urls) {
        // Compared by address, not by entry, so a server listed for two continents doesn't become
        // its own backup.
        if (other.url != best->url)
            result.backupCdnUrls.push_back(other.url);
    }
    return result;
}

Task<std::shared_ptr<const TextAsset>> GameProjectSetting::GetTextAssetAsync(std::string)
{
    // The asset isn't named after the table, so the name passed in is ignored.
    return AssetSource::Instance->GetTextAssetAsync(AssetName);
}

const GameProject* GameProjectSetting::GetCurrent()
{
    if (m_current)
        return &*m_current;

    const std::string remote = CloudFlag::GetString(AssetName);
    try {
        // A faulty remote text is only logged, and m_current stays empty, so the built-in project
        // is used instead.
        m_current = FromRecordJson<GameProject>(remote);
    } catch (const std::exception&) {
        GameDebug::LogError("GameProjectSetting", "远程CurrentProject配置错误：" + remote);
    }
    if (!m_current) {
        const auto asset = AssetSource::Instance->GetTextAssetAsync(AssetName);
        // This function can't wait. If the asset isn't ready, it returns null and keeps nothing,
        // so a later call tries again.
        if (asset.IsDone() && asset.Result()) // what is built in is there at once
            m_current = FromRecordJson<GameProject>(asset.Result()->text);
    }
    return m_current ? &*m_current : nullptr;
}

} // namespace fernhill
