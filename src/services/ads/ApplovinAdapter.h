#pragma once

#include "services/ads/AdNetwork.h"
#include "services/ads/AdsAdapter.h"

namespace fernhill {

// The game's advert adapter. It keeps one interstitial and one rewarded video of its network loaded, retries failed
// loads after a growing delay and books the revenue. A video pays when it closes; an interstitial counts when it shows.
class ApplovinAdapter final : public AdsAdapter {
public:
    explicit ApplovinAdapter(std::unique_ptr<AdNetwork> network) : m_network(std::move(network)) {}

    Task<> Init() override;
    bool IsInitialized() const override { return m_init; }

    void ShowVideo(const std::string& id, EndHandler callBack, FailureHandler failedCallback) override;
    void ShowInsert(const std::string& adUnitId, EndHandler callback, FailureHandler failedCallback) override;
    void LoadAds() override;
    void ShowBanner(const std::string&) override {}
    void HideBanner() override {}
    bool IsVedioLoaded(const std::string& adunitId) const override;
    bool IsInsertLoaded(const std::string& adunitId) const override;
    void OnAnalyticsAds(const std::string& logEvent, const AdLogicUnit& unit) override;
    std::string GetLoadedMedia(AdType type) const override;

    // --- Nobody uses this yet: for real adverts, which need the player's consent.
    static void PopGdprWindow(); // only logs: nothing is sent, so no consent is asked

private:
    using Event = AdNetwork::Event;

    // The state of one type of advert.
    struct Channel {
        std::string eventPrefix;
        EndHandler onEnd; // of the advert that was asked for last
        FailureHandler onFailed;
        int retryAttempt = 0;
        std::string mediaName = "none";
        double loadTime = 0, playTime = 0; // seconds since the start
    };

    void OnNetworkInitialized(const std::string& countryCode);
    void Load(AdType type, const std::string& adUnitId);

    void OnEvent(const Event& event);
    void OnLoaded(Channel& channel, const Event& event);
    void OnLoadFailed(Channel& channel, const Event& event);
    void OnDisplayed(Channel& channel, const Event& event);
    void OnDisplayFailed(Channel& channel, const Event& event);
    void OnVideoEvent(const Event& event); // those that only a video has
    void OnVideoHidden(const Event& event);

    static void ReportDailyRevenue();
    void BookRevenue(const Event& event) const;

    std::unique_ptr<AdNetwork> m_network;
    Channel m_insert{"Applovin:Insert:"}, m_video{"Applovin:Video:"};
    std::string rewardId;          // the unit of the video that is shown
    bool shouldSendReward = false; // the network has granted its reward
    std::string m_countryCode;
    bool m_init = false;
};

} // namespace fernhill
