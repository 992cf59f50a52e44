#pragma once

#include "framework/data/DataSetting.h"

namespace fernhill {

// The ids and keys of the outside services, one table a platform. Real keys come with a release build: they never
// stand in the repository or in a log.
class GamePluginSetting {
public:
    struct PlatformSetting {
        std::string AppsFlyerKey, AdjustToken;
        std::string GA_AppId, GA_AppSecret;
        std::string BuglyId;
        std::string gameVersion = "1.0.0";
        std::string PackageName = "org.fernhill.test";
        std::string FacebookId, FacebookToken;
        std::string AdmobId, AppLovinKey, adUnitInsertId, adUnitVideoId;
        std::string PrivacyPolicyUrl, UserServiceUrl;
    };

    // The table that every getter reads, also on a desktop.
    struct AndroidSetting : Table<AndroidSetting>, PlatformSetting {
        std::string GooglePlayGamesId;

        DESCRIBED(AndroidSetting, void, AppsFlyerKey, AdjustToken, GA_AppId, GA_AppSecret, BuglyId, gameVersion,
                  PackageName, FacebookId, FacebookToken, AdmobId, GooglePlayGamesId, AppLovinKey, adUnitInsertId,
                  adUnitVideoId, PrivacyPolicyUrl, UserServiceUrl)
    };

    struct IOSSetting : Table<IOSSetting>, PlatformSetting {
        std::string AppStoreId;

        DESCRIBED(IOSSetting, void, AppStoreId, AppsFlyerKey, AdjustToken, GA_AppId, GA_AppSecret, BuglyId, gameVersion,
                  PackageName, FacebookId, FacebookToken, AdmobId, AppLovinKey, adUnitInsertId, adUnitVideoId,
                  PrivacyPolicyUrl, UserServiceUrl)
    };

    // For signing a package. Only build tools read it: in the game its text is empty, so loading it fails.
    struct AndroidKeyStore : Table<AndroidKeyStore> {
        std::string KeyStore, KeyStorePwd, KeyAlias, KeyAliasPwd;

        Task<std::shared_ptr<const TextAsset>> GetTextAssetAsync(std::string) override
        {
            co_return std::make_shared<const TextAsset>();
        }

        DESCRIBED(AndroidKeyStore, void, KeyStore, KeyStorePwd, KeyAlias, KeyAliasPwd)
    };

    // The table is loaded before any adapter starts.
    static std::string GetBuglyId() { return Current().BuglyId; }
    static std::string GetGA_AppId() { return Current().GA_AppId; }
    static std::string GetGA_Secret() { return Current().GA_AppSecret; }
    static std::string GetGameVersion() { return Current().gameVersion; }
    static std::string GetAFKey() { return Current().AppsFlyerKey; }
    static std::string GetAFAppId() { return {}; } // only the other platform's store has one
    static std::string GetPackageName() { return Current().PackageName; }
    static std::string GetVideoId() { return Current().adUnitVideoId; }
    static std::string GetInsertId() { return Current().adUnitInsertId; }

    // --- Nobody uses these yet: for the services behind these keys, once the game has them.
    static std::string GetAdjustToken() { return Current().AdjustToken; }
    static std::string GetFacebookId() { return Current().FacebookId; }
    static std::string GetFacebookToken() { return Current().FacebookToken; }
    static std::string GetAdmobId() { return Current().AdmobId; }
    static std::string GetApplovinMaxKey() { return Current().AppLovinKey; }
    static std::string GetGooglePlayGamesId() { return Current().GooglePlayGamesId; }
    static std::string GetPrivacyPolicyUrl() { return Current().PrivacyPolicyUrl; }
    static std::string GetUserServiceUrl() { return Current().UserServiceUrl; }

private:
    static const AndroidSetting& Current() { return *AndroidSetting::Instance; }
};

} // namespace fernhill
