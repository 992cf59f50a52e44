#pragma once

#include "engine/base/calls/Signal.h"
#include "framework/data/DataSetting.h"
#include "framework/data/LocalizationManager.h"
#include "services/registry/GameSDKManager.h"

namespace fernhill {

struct AIHelpSettingData : Table<AIHelpSettingData> {
    std::string Domain;
    std::string entranceId;    // where the support centre opens
    std::string AppID_Android; // without one the adapter never starts
    std::string AppID_IOS, AppID_WebGL;
};
RECORD(AIHelpSettingData, Domain, entranceId, AppID_Android, AppID_IOS, AppID_WebGL)

// What the game asks of a customer-support service.
class SupportService {
public:
    virtual ~SupportService() = default;

    virtual void EnableLogging(bool) {}
    virtual void Initialize(const std::string& /*domain*/, const std::string& /*appId*/,
                            const std::string& /*language*/)
    {
    }
    virtual void Login(const std::string& userId, const std::string& userName) = 0; // answered by OnLogin
    virtual void FetchUnreadMessageCount() = 0;                                     // answered by OnMessageArrival
    virtual void SetLanguage(const std::string&) {}
    virtual void Show(const std::string& entranceId) = 0;

    Signal<> OnLogin;
    Signal<const std::string&> OnMessageArrival; // JSON: {"msgCount": 2}
};

// Logs the player in to the support service, opens its centre and keeps the count of unread messages.
class AIHelperSDK final : public GameSDKManager::GameSDK {
public:
    explicit AIHelperSDK(std::unique_ptr<SupportService> service) : m_service(std::move(service)) {}

    Task<> Init() override;
    bool IsInitialized() const override { return m_isInitialized; }
    void Update() override;

    Task<bool> TryLogin(); // gives up after 15 s
    Task<> ShowGeneralCenter();
    Task<> ShowCenter(std::string entranceId);

    int GetUnReadMessageCount() const { return m_unReadMsgCount; }
    void ClearUnReadMessageCount() { m_unReadMsgCount = 0; }

    static std::string ConvertLanguage(GameLanguage gameLanguage);

private:
    bool CheckInitialized() const;
    void OnLogin();
    void OnGetUnReadMessage(const std::string& json);
    void FetchUnreadCount();

    std::unique_ptr<SupportService> m_service;
    bool m_isInitialized = false, m_login = false;
    int m_unReadMsgCount = 0;
    std::optional<double> m_lastFetchTime;
};

} // namespace fernhill
