#pragma once

#include "bundles/BundleSource.h"
#include "bundles/network/BundleCache.h"
#include "bundles/network/BundleServers.h"
#include "bundles/network/BundleVersions.h"

#include <chrono>

namespace fernhill {

// Bundles from servers, on top of the packaged ones: a downloaded version comes first, then the package, then the
// release area of this build. Without a server it passes everything on to the package.
class NetworkBundles final : public BundleSource {
public:
    explicit NetworkBundles(std::unique_ptr<BundleSource> package);

    void SetCache(std::unique_ptr<IBundleCache> cache); // before Init
    void Init(BundleServers servers);

    bool IsHere(std::string_view bundle) const override;
    uint64_t Size(std::string_view bundle) const override;
    Task<std::shared_ptr<const Archive>> Open(std::string bundle, BundleTransfer& transfer) override;

    // The game opens after the forced upgrades, so all their tries together wait for a silent server only this long.
    static inline float LongestSilence = 10; // seconds; tests are in a hurry
    void BeginWaiting() { m_patience.Renew(); }

    // Brings a bundle into the cache: its pending upgrade, or for the state `Download` its release file.
    Task<> Download(std::string bundle, BundleTransfer& transfer);

    const BundleServers& Servers() const { return m_servers; }
    BundleVersions& Versions() { return m_versions; }
    void ClearCache();

    // The first few errors of this run, for the diagnostic dump.
    void LogInnerError(std::string line);
    const std::vector<std::string>& InnerErrors() const { return m_errorStr; }

private:
    class Patience {
    public:
        float Left() const; // seconds
        void Renew() { m_lastByte = Clock::now(); }

    private:
        using Clock = std::chrono::steady_clock;
        Clock::time_point m_lastByte;
    };

    bool IsPackaged(std::string_view bundle) const;
    BundleVersionItem RemoteVersion(std::string_view bundle) const;
    Task<std::shared_ptr<const Archive>> OpenVersion(BundleVersionItem item, BundleTransfer& transfer);
    // False when the server doesn't have it; throws when all tries have failed.
    Task<bool> Fetch(BundleVersionItem item, BundleTransfer& transfer);
    Task<bool> TryServers(BundleVersionItem item, BundleTransfer& transfer);

    std::unique_ptr<BundleSource> m_package;
    BundleServers m_servers;
    BundleVersions m_versions;
    Patience m_patience;
    std::unique_ptr<IBundleCache> m_cache;
    std::map<std::string, std::weak_ptr<void>> m_fetching; // by hash; expired once that fetch has ended
    std::vector<std::string> m_errorStr;
};

} // namespace fernhill
