#pragma once

#include "engine/device/Web.h"
#include "framework/app/BundleService.h"

namespace fernhill {

// The bundle server and its standbys: where their files lie, and how often each is asked.
class BundleServers {
public:
    BundleServers() = default; // none
    BundleServers(RemoteServerType type, std::string bestUrl, std::vector<std::string> backupUrls);

    bool HasAny() const { return !m_bases.empty(); }
    bool IsReachable() const; // a server on this machine needs no network

    std::string UpgradeUrl(std::string_view file) const;
    std::string ReleaseUrl(std::string_view file) const; // of this build

    // The address for each try at a bundle: four times its own, then three times the same path on each standby.
    std::vector<std::string> TriesFor(const std::string& url) const;

    // A small file of the upgrade area, from the first server that has it.
    Task<WebReply> GetUpgradeFile(std::string file) const;

    // Probes each server in turn, and reports its index, the result and the seconds it took.
    Task<> Ping(Callback<int, WebReply::Result, float> onComplete) const;

private:
    std::string UpgradePath(std::string_view file) const;

    std::vector<std::string> m_bases; // the best one first
    bool m_isTest = false;
};

} // namespace fernhill
