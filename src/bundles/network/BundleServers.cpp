#include "bundles/network/BundleServers.h"

#include "engine/device/Device.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

namespace {

constexpr const char* Tag = "GameBundleManager";
constexpr size_t OwnTries = 4, StandbyTries = 3;

bool IsOnThisMachine(std::string_view url)
{
    std::string_view host = url.substr(std::min(url.find("//"), url.size()));
    host.remove_prefix(std::min<size_t>(2, host.size()));
    return host.starts_with("127.") || host.starts_with("[::1]") ||
           host.substr(0, host.find_first_of(":/")) == "localhost";
}

// "/upgrade/android/ui/ui_shop" of a whole address, whichever server that names.
std::string PathOf(const std::string& url)
{
    const size_t platform = url.rfind("/android/");
    const size_t area = url.rfind('/', platform - 1);
    return area == std::string::npos ? url : url.substr(area);
}

} // namespace

// The type `Local` has no server.
BundleServers::BundleServers(RemoteServerType type, std::string bestUrl, std::vector<std::string> backupUrls)
    : m_isTest(type == RemoteServerType::Test)
{
    if (bestUrl.empty() || type == RemoteServerType::Local)
        return;
    GameDebug::Log(Tag, "best url:" + bestUrl);
    for (const std::string& url : backupUrls)
        GameDebug::Log(Tag, "backup url:" + url);
    m_bases = std::move(backupUrls);
    m_bases.insert(m_bases.begin(), std::move(bestUrl));
}

bool BundleServers::IsReachable() const
{
    return HasAny() &&
           (std::ranges::any_of(m_bases, IsOnThisMachine) || Device::Reachability() != Device::Network::None);
}

std::string BundleServers::UpgradePath(std::string_view file) const
{
    return Format("/{0}/android/{1}", m_isTest ? "upgradetest" : "upgrade", file);
}

std::string BundleServers::UpgradeUrl(std::string_view file) const
{
    return m_bases.at(0) + UpgradePath(file);
}

std::string BundleServers::ReleaseUrl(std::string_view file) const
{
    return Format("{0}/{1}/android/{2}/{3}", m_bases.at(0), m_isTest ? "test" : "release", GameApp::BuildVersionNum(),
                  file);
}

std::vector<std::string> BundleServers::TriesFor(const std::string& url) const
{
    std::vector<std::string> tries(OwnTries, url);
    for (const std::string& base : m_bases)
        if (const std::string other = base + PathOf(url); other != url)
            tries.insert(tries.end(), StandbyTries, other);
    return tries;
}

Task<WebReply> BundleServers::GetUpgradeFile(std::string file) const
{
    WebReply reply;
    for (size_t i = 0; i < m_bases.size() && !reply.Ok(); ++i)
        reply = co_await Web::Get(m_bases[i] + UpgradePath(file));
    co_return reply;
}

Task<> BundleServers::Ping(Callback<int, WebReply::Result, float> onComplete) const
{
    const Clocks& clocks = Frame::Current().Time();
    for (int index = 0; const std::string& base : std::vector(m_bases)) {
        const double started = clocks.RealTime();
        const WebReply reply = co_await Web::Get(base + "/ping");
        onComplete(index++, reply.result, float(clocks.RealTime() - started));
    }
}

} // namespace fernhill
