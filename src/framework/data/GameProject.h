#pragma once

#include "framework/data/DataSetting.h"
#include "framework/data/LocalizationManager.h"

namespace fernhill {

// The product's names, servers and store addresses. All servers are optional.
struct GameProject {
    enum class BuildPlatform : int32_t { Android, IOS, WebGL };
    enum class Continent : int32_t { None, NA, SA, EU, AS, AF };

    struct LogicServer {
        BuildPlatform platform = BuildPlatform::Android;
        std::string url, appid;
    };
    struct BundleUrl {
        Continent code = Continent::None;
        std::string url;
    };
    struct BundleUrlOption {
        BuildPlatform platform = BuildPlatform::Android;
        std::vector<BundleUrl> bundleUrls;
    };
    struct CDNResult {
        std::string bestCdnUrl;
        std::vector<std::string> backupCdnUrls;
    };

    GameLanguage defaultLanguage = GameLanguage::English;
    int64_t code = 0; // the project's identity
    std::string name;
    std::string resDir, bundleDir, excelDataDir, excelToCodeDir, excelToJsonDir; // for tools
    std::vector<LogicServer> LogicServers;
    std::vector<BundleUrlOption> bundleServers;
    std::string AccountPassword; // of all accounts on the backend: eight digits
    std::string rateUs_Url, rateUsIOS_Url;
    std::string geolocationHost; // for IpDetector; empty: the country is guessed from the language

    int64_t Code() const { return code; }
    const std::string& GetName() const { return name; }

    // The environment variable FERNHILL_SERVER replaces the project's backend and its CDNs.
    std::optional<LogicServer> GetServer() const; // none when the project has no backend

    // The best CDN for the player's country and continent. Empty when the project names none.
    CDNResult GetBestCDN(std::string_view countryCode) const;

    bool operator==(const GameProject& other) const { return code == other.code; }
};
ENUM_NAMES(GameProject::Continent, None, NA, SA, EU, AS, AF)
RECORD(GameProject::LogicServer, platform, url, appid)
RECORD(GameProject::BundleUrl, code, url)
RECORD(GameProject::BundleUrlOption, platform, bundleUrls)
RECORD(GameProject, defaultLanguage, code, name, resDir, bundleDir, excelDataDir, excelToCodeDir, excelToJsonDir,
       LogicServers, bundleServers, AccountPassword, rateUs_Url, rateUsIOS_Url, geolocationHost)

// The table that names the current project. It is loaded before all others.
struct GameProjectSetting : Table<GameProjectSetting> {
    std::vector<GameProject> projects;

    // Constant for the whole run; null when the content has none.
    static const GameProject* GetCurrent();

    Task<std::shared_ptr<const TextAsset>> GetTextAssetAsync(std::string assetName) override;
    void OnRuntimeLoadComplete() override { GetCurrent(); }

    static inline std::optional<GameProject> m_current;
};
RECORD(GameProjectSetting, projects)

} // namespace fernhill
