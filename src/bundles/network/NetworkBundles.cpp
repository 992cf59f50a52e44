#include "bundles/network/NetworkBundles.h"

#include "engine/device/Files.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

namespace {

using State = BundleTransfer::State;

constexpr const char* Tag = "GameBundleManager";
constexpr size_t MostInnerErrors = 30;
constexpr int NotFound = 404;
constexpr size_t LargestBundle = 256u << 20;
constexpr float SilenceSeconds = 20; // for each try; the player may be waiting

void LogArrival(State state, std::string_view bundle, std::string_view hash = {})
{
    static constexpr const char* Lines[] = {
        // by state
        "cache asset:<color=orange>{0}</color> loaded!",
        "<color=yellow>donwload upgrade asset:{0}</color> finished! {1}",
        "local asset:<color=green>{0}</color> loaded!",
        "<color=green>donwload and load release asset:{0}</color> finished!",
        "<color=blue>donwload force asset:{0}</color> finished!",
        "JustDownload Completed:{0}",
    };
    GameDebug::Log(Tag, Format(Lines[int(state)], bundle, hash));
}

} // namespace

float NetworkBundles::Patience::Left() const
{
    return LongestSilence - std::chrono::duration<float>(Clock::now() - m_lastByte).count();
}

NetworkBundles::NetworkBundles(std::unique_ptr<BundleSource> package)
    : m_package(std::move(package)), m_cache(std::make_unique<DefaultBundleCache>(Files::CacheFolder() / "bundles"))
{
}

void NetworkBundles::SetCache(std::unique_ptr<IBundleCache> cache)
{
    if (!cache)
        throw GameError("必须调用SetCacheApi设置缓存API.");
    m_cache = std::move(cache);
}

void NetworkBundles::Init(BundleServers servers)
{
    m_servers = std::move(servers);
    if (!m_servers.HasAny())
        return;
    m_versions.Load(Files::ContentFolder());
    m_cache->KeepOnly(m_versions.HashesInUse());
}

bool NetworkBundles::IsPackaged(std::string_view bundle) const
{
    const BundleStructure::Bundle* listed = m_versions.Structure().Find(bundle);
    return (!listed || listed->local) && m_package->IsHere(bundle);
}

bool NetworkBundles::IsHere(std::string_view bundle) const
{
    const BundleVersionItem* cached = m_versions.Cached().Find(bundle);
    return (cached && m_cache->IsCached(cached->hash128)) || IsPackaged(bundle);
}

uint64_t NetworkBundles::Size(std::string_view bundle) const
{
    const BundleStructure::Bundle* listed = m_versions.Structure().Find(bundle);
    return listed ? listed->fileSize : m_package->Size(bundle);
}

Task<std::shared_ptr<const Archive>> NetworkBundles::Open(std::string bundle, BundleTransfer& transfer)
{
    if (const BundleVersionItem* cached = m_versions.Cached().Find(bundle)) {
        try {
            transfer.state = State::CacheLoad;
            co_return co_await OpenVersion(*cached, transfer);
        } catch (const std::exception& error) {
            LogInnerError(Format("cache error:{0}  {1}", bundle, error.what()));
            if (!IsPackaged(bundle))
                throw;
            Log::Warning(Tag, Format("The packaged {0} is loaded: {1}", bundle, error.what()));
        }
    }
    if (IsPackaged(bundle) || !m_servers.HasAny()) {
        try {
            transfer.state = State::Local;
            std::shared_ptr<const Archive> archive = co_await m_package->Open(bundle, transfer);
            LogArrival(State::Local, bundle);
            co_return archive;
        } catch (const std::exception&) {
            LogInnerError("local load error " + bundle);
            if (!m_versions.Packaged().Find(bundle))
                throw;
        }
    }
    transfer.state = State::RemoteLoad;
    co_return co_await OpenVersion(RemoteVersion(bundle), transfer);
}

// The release file; a bundle that is newer than this build has only its upgrade.
BundleVersionItem NetworkBundles::RemoteVersion(std::string_view bundle) const
{
    if (const BundleVersionItem* packaged = m_versions.Packaged().Find(bundle)) {
        BundleVersionItem release = *packaged;
        release.url = m_servers.ReleaseUrl(m_versions.Structure().GetBundlePackageName(bundle));
        return release;
    }
    for (const BundleVersion* list : {&m_versions.Arrived(), &m_versions.Forced(), &m_versions.Hot()})
        if (const BundleVersionItem* upgrade = list->Find(bundle))
            return *upgrade;
    throw GameError(Format("BundleVersionItem is null:{0}", bundle));
}

Task<std::shared_ptr<const Archive>> NetworkBundles::OpenVersion(BundleVersionItem item, BundleTransfer& transfer)
{
    const bool exists = co_await Fetch(item, transfer);
    if (!exists)
        throw GameError("Remote load error! Server not found bundle:" + item.bundle);
    co_return Archive::Open(m_cache->FileOf(item.hash128));
}

Task<> NetworkBundles::Download(std::string bundle, BundleTransfer& transfer)
{
    if (transfer.state != State::Download) {
        const BundleVersion& pending = transfer.state == State::HotUpgrade ? m_versions.Hot() : m_versions.Forced();
        if (const BundleVersionItem* upgrade = pending.Find(bundle))
            co_await Fetch(*upgrade, transfer); // when the server lacks it, the version at hand stays
    } else if (!IsHere(bundle)) {
        const BundleVersionItem* cached = m_versions.Cached().Find(bundle);
        const BundleVersionItem wanted = cached ? *cached : RemoteVersion(bundle);
        GameDebug::Log(Tag, Format("Try PreloadBundle:{0} hash:{1}", bundle, wanted.hash128));
        const bool exists = co_await Fetch(wanted, transfer);
        if (!exists)
            throw GameError("Download error! Server not found bundle:" + bundle);
    }
}

Task<bool> NetworkBundles::Fetch(BundleVersionItem item, BundleTransfer& transfer)
{
    std::weak_ptr<void>& fetching = m_fetching[item.hash128];
    while (!fetching.expired()) // two fetches would write the same file
        co_await NextFrame();
    const auto turn = std::make_shared<int>();
    fetching = turn;
    using Use = BundleVersions::Use;
    const Use use = transfer.state == State::HotUpgrade     ? Use::LaterOn
                    : transfer.state == State::ForceUpgrade ? Use::WithAllForced
                                                            : Use::Now;

    bool exists = co_await m_cache->Verify(item.hash128);
    if (!exists)
        exists = co_await TryServers(item, transfer);
    if (exists) {
        m_versions.OnDownloaded(item, use);
        LogArrival(transfer.state, item.bundle, item.hash128);
    } else {
        m_versions.OnMissing(item);
    }
    co_return exists;
}

Task<bool> NetworkBundles::TryServers(BundleVersionItem item, BundleTransfer& transfer)
{
    if (transfer.state == State::CacheLoad)
        transfer.state = State::RemoteLoad;
    transfer.onBeforeDownload();
    const bool isAwaited = transfer.state == State::ForceUpgrade;
    const auto onProgress = [this, &transfer, isAwaited](float share) {
        if (std::exchange(transfer.progress, share) != share && isAwaited)
            m_patience.Renew();
    };
    for (const std::string& url : m_servers.TriesFor(item.url)) {
        if (isAwaited && m_patience.Left() <= 0)
            throw GameError("The servers are silent, so the game starts without the upgrade of " + item.bundle);
        if (url != std::exchange(transfer.url, url) && url != item.url)
            Log::Warning(Tag, Format("bundle {0} change cdn to:{1}", item.bundle, url));
        WebReply reply = co_await Web::Send({.url = url,
                                             .silence = isAwaited ? m_patience.Left() : SilenceSeconds,
                                             .bodyLimit = LargestBundle,
                                             .onProgress = onProgress});
        if (reply.status == NotFound)
            co_return false;
        if (reply.Ok()) {
            const bool isSound = co_await m_cache->Store(item.hash128, std::move(reply.body));
            if (isSound)
                co_return true;
        }
        LogInnerError(Format("download error:{0}  {1}", url, reply.Ok() ? "wrong hash" : reply.error));
    }
    throw GameError(Format("auto retry faile!{0} state:{1}", item.bundle, EnumName(transfer.state)));
}

void NetworkBundles::ClearCache()
{
    BundleVersions::DeleteStored();
    m_cache->ClearAll();
}

void NetworkBundles::LogInnerError(std::string line)
{
    if (m_errorStr.size() < MostInnerErrors)
        m_errorStr.push_back(std::move(line));
}

} // namespace fernhill
