/*
 * Finds out which bundles need an upgrade, fetches them and answers questions about pending
 * downloads. The versions in source keep the lists of pending hot and forced upgrades;
 * FetchUpgrades turns one such list into requests, waits until the queue has none of that kind
 * left and then looks at what is still pending. DetectVersion starts this for hot upgrades in the
 * background, while StartForceUpgrade lets its caller wait for the forced ones.
 */
#include "bundles/GameBundleManager_Hidden.h"
#include "bundles/network/UpgradeCheck.h"
#include "engine/device/Files.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

namespace {

using State = BundleRequest::State;

constexpr const char* Tag = "GameBundleManager";

int StoredNumber(std::string_view key)
{
    return ParseInt(Preferences::Get(key)).value_or(0);
}

} // namespace

void GameBundleManager::SetCacheApi(std::unique_ptr<IBundleCache> cacheApi)
{
    Instance->m_hidden->source.SetCache(std::move(cacheApi));
}

void GameBundleManager::Init(RemoteServerType serverType, std::string cdnurl, std::vector<std::string> backupUrls)
{
    Instance->m_hidden->source.Init({serverType, std::move(cdnurl), std::move(backupUrls)});
}

// --- Upgrades

void GameBundleManager::DetectVersion()
{
    // The state is passed in and not captured, because the coroutine goes on after this lambda
    // object is gone; parameters stay in its frame.
    const auto detect = [](Hidden& hidden) -> Task<> {
        const std::optional<UpgradeResult> verdict =
            co_await CheckBundleUpgrade(hidden.source.Servers(), hidden.source.Versions());
        // Without a verdict no signal is raised, but pending hot upgrades are still fetched below.
        if (verdict)
            OnGetUpgradeResult(*verdict);
        if (DetectHotUpgradeBundle()) // also those that an earlier run has left
            co_await hidden.FetchUpgrades(State::HotUpgrade);
    };
    if (Hidden& hidden = *Instance->m_hidden; hidden.source.Servers().IsReachable())
        hidden.tasks.Start(detect(hidden), Tag);
}

bool GameBundleManager::DetectHotUpgradeBundle()
{
    NetworkBundles& source = Instance->m_hidden->source;
    return !source.Versions().Hot().values.empty() && source.Servers().IsReachable();
}

bool GameBundleManager::DetectForceUpgrade()
{
    NetworkBundles& source = Instance->m_hidden->source;
    return !source.Versions().Forced().values.empty() && source.Servers().IsReachable();
}

bool GameBundleManager::IsForceUpgradeBundle(std::string_view bundle)
{
    return DetectForceUpgrade() && Instance->m_hidden->source.Versions().Forced().Find(bundle);
}

bool GameBundleManager::IsHaveNeedDownloadingBundle()
{
    // Unlike DetectHotUpgradeBundle and DetectForceUpgrade, this counts pending upgrades even when
    // no server can be reached.
    const BundleVersions& versions = Instance->m_hidden->source.Versions();
    return !versions.Hot().values.empty() || !versions.Forced().values.empty();
}

Task<> GameBundleManager::StartForceUpgrade()
{
    if (!DetectForceUpgrade())
        co_return;
    Hidden& hidden = *Instance->m_hidden;
    hidden.source.BeginWaiting();
    co_await hidden.FetchUpgrades(State::ForceUpgrade);
    hidden.source.Versions().UseWholeUpgrade();
}

BundleRequest& GameBundleManager::ForceDownloadBundle(std::string_view bundle)
{
    return Instance->m_hidden->Request(bundle, State::ForceUpgrade);
}

Task<> GameBundleManager::Hidden::FetchUpgrades(State state)
{
    const bool isHot = state == State::HotUpgrade;
    // A reference and not a copy: the test at the end must see the list as it is after the
    // downloads.
    const BundleVersion& pending = isHot ? source.Versions().Hot() : source.Versions().Forced();
    for (const BundleVersionItem& item : pending.values)
        (isHot ? Request(item.bundle, state) : ForceDownloadBundle(item.bundle).SetGroup("ForceUpgrade")).Start();
    (isHot ? OnHotUpgradeStart : OnForceUpgradeStart)();
    // Looks at the whole queue and not just at the requests made above, so a forced upgrade that
    // ForceDownloadBundle started elsewhere is waited for too. A failed request is no longer
    // pending and does not hold up the wait.
    co_await Until([this, state] {
        return requests.Pending([state](const BundleRequest& request) { return request.GetState() == state; }).empty();
    });
    if (!isHot)
        source.Versions().UseForcedUpgrade();
    // Completion is announced only when nothing is left: if one of three downloads failed and is
    // still listed, the wait is over but this signal does not come.
    if (pending.values.empty())
        (isHot ? OnHotUpgradeComplete : OnForceUpgradeComplete)();
}

int GameBundleManager::LocalBundleVersionNum()
{
    return BundleVersions::LocalBundleVersionNum();
}
int GameBundleManager::LocalBundleVersionRealNum()
{
    return StoredNumber("LocalBundleVersionRealNum");
}
void GameBundleManager::SetLocalBundleVersionRealNum(int version)
{
    Preferences::Set("LocalBundleVersionRealNum", ToText(version));
}
bool GameBundleManager::AgreeUpgrade()
{
    // Only a stored 1 agrees; SetAgreeUpgrade(false) stores 0, and text that is no number is read
    // as 0 too.
    return StoredNumber("Bundle_AgreeUpgrade") == 1;
}
void GameBundleManager::SetAgreeUpgrade(bool agrees)
{
    Preferences::Set("Bundle_AgreeUpgrade", agrees ? "1" : "0");
}

// --- Downloads

void GameBundleManager::RegisterPreDownloadRule(PreDownloadRule rule)
{
    Instance->m_hidden->rules.push_back(std::move(rule));
}

void GameBundleManager::StartPreDownload(std::string_view group)
{
    if (!Instance)
        return;
    for (size_t i = 0; i < Instance->m_hidden->rules.size(); ++i) {
        const std::vector<std::string> wanted = Instance->m_hidden->rules[i]();
        // Rules count from 1 in the log: when the first one (i is 0) asks for three bundles, the
        // text says "rule1 3 bundle".
        if (!wanted.empty())
            GameDebug::Log(
                Tag, Format("<color=red>PreDownload rule{0} {1} bundle to download</color>", i + 1, wanted.size()));
        for (const std::string& bundle : wanted)
            DownloadBundle(bundle).SetGroup(std::string(group)).Start();
    }
}

bool GameBundleManager::IsRemoteLoading()
{
    // A foreground request counts if it is downloading now or if its bundle is not here yet. A
    // load that only waits to open a bundle from the package does not count.
    const auto isRemote = [](const BundleRequest& request) {
        return !request.IsBackground() && (request.IsDownloading() || !ExistInLocal(request.GetBundleName()));
    };
    return !Instance->m_hidden->requests.Pending(isRemote).empty();
}

bool GameBundleManager::IsDownloading()
{
    // Pending requests need not be running, so a background download that still waits its turn
    // counts too.
    return !Instance->m_hidden->requests.Pending(&BundleRequest::IsBackground).empty();
}

bool GameBundleManager::IsDownloadingBundle(std::string_view bundle)
{
    const auto isIt = [&](const BundleRequest& request) {
        return request.IsBackground() && request.GetBundleName() == bundle;
    };
    return !Instance->m_hidden->requests.Pending(isIt).empty();
}

// --- For developers

void GameBundleManager::Ping(Callback<int, WebReply::Result, float> onComplete)
{
    Hidden& hidden = *Instance->m_hidden;
    hidden.tasks.Start(hidden.source.Servers().Ping(std::move(onComplete)), Tag);
}

void GameBundleManager::ClearCache()
{
    Instance->m_hidden->source.ClearCache();
}

std::string GameBundleManager::GetBundlePath(std::string_view bundle)
{
    return Files::ContentFolder() / bundle;
}

std::string GameBundleManager::GetBundleUrl(std::string_view bundleName)
{
    const BundleVersionItem* cached = Instance->m_hidden->source.Versions().Cached().Find(bundleName);
    return cached ? cached->url : std::string();
}

std::string GameBundleManager::DumpInfo(std::string_view extendInfo)
{
    const Hidden& hidden = *Instance->m_hidden;
    std::string text = Format("{0}\n", extendInfo);
    // A running background request for ui/ui_login gives the line "DownLoading ui/ui_login", any
    // other running one "Loading ui/ui_login".
    for (const BundleRequest* request : hidden.requests.Pending(&BundleRequest::IsDownloading))
        text += (request->IsBackground() ? "DownLoading " : "Loading ") + request->GetBundleName() + "\n";
    for (const std::string& line : hidden.source.InnerErrors())
        text += line + "\n";
    Log::Error(Tag, "Dump:" + text);
    return text;
}

} // namespace fernhill
