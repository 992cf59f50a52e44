#pragma once

#include "engine/base/calls/Signal.h"
#include "services/ShowResult.h"
#include "services/ads/AdType.h"
#include "services/registry/GameSDKManager.h"

#include <set>
#include <span>

namespace fernhill {

struct AdLogicUnit;
struct AdsPlaySetting;

// Shows adverts at named logic points, under the rules of AdsPlaySetting. A subclass talks to an advert network. The
// current adapter is `GameApp::Ads`, which is null until one starts; features use ServicesHub, which checks that.
//
// Call TrackLogicPoint when the offer becomes visible and ShowAds at the tap; grant the reward in `onComplete`. It is
// never called for an advert that was skipped or has failed, so no lock may wait for it.
class AdsAdapter : public GameSDKManager::GameSDK {
public:
    using EndHandler = Callback<double, const std::string&>;                 // revenue, media
    using FailureHandler = Callback<const std::string&, const std::string&>; // reason, media

    struct AdsTimeAction {
        double execTime = 0; // seconds since the start
        Callback<> action;
        std::function<bool()> condition; // optional: the action also waits for this
    };

    ~AdsAdapter() override;

    // --- Logic points
    bool IsActive(const std::string& logicPoint) const;
    bool IsActive(std::span<const std::string> logicPoints) const; // any of them
    ShowResult GetResult(const std::string& logicPoint) const;
    bool ShowAds(const std::string& logicPoint, Callback<> onComplete);            // true when an advert starts
    bool ShowAds(Callback<> onComplete, std::span<const std::string> logicPoints); // the first that can
    bool TrackLogicPoint(const std::string& logicPoint);                           // true when it was tracked already
    bool TrackLogicPoint(std::span<const std::string> logicPoints);
    bool HasLogicalPointBits(const std::string& logicPoint) const { return m_trackTags.contains(logicPoint); }

    // --- What the rules depend on
    static AdsPlaySetting& Setting();
    int GetLevel() const { return m_level; }
    void SetLevel(int level);                      // a new level clears the per-level counts
    void LoadLevel(int level) { m_level = level; } // of a loaded save: clears nothing
    void ExtendInsertAdPlayTime();                 // restarts the common cooldown of interstitials

    // --- The remove-ads mark: no interstitials while it is set. Every run starts without it.
    bool RemovedPopAds() const { return m_hasRemoveAd; }
    void TagPurchase();
    void UnTagPurchase();

    // --- Lifetime totals; 0 until the first advert of this run has ended
    double GetTotalAdsRevenue() const { return m_totalAdsRevenue; }

    Signal<> OnTagPurchase, OnUnTagPurchase;
    Signal<const std::string&, AdType, const std::string&, const std::string&> OnBeforeShowAds; // unit, point, media
    Signal<AdType, const std::string&, double, const std::string&> OnCompleteShowAds;           // point, revenue, media
    Signal<AdType, const std::string&, const std::string&, const std::string&> OnFailedShowAds; // point, reason, media
    bool AdsPause = false; // from the start of an advert until one completes

    void AddTimerAction(AdsTimeAction timerAction) { m_timeActions.push_back(std::move(timerAction)); }
    void Update() override; // runs the timed actions that are due

    // --- The network's side
    virtual void ShowVideo(const std::string& /*adUnitId*/, EndHandler, FailureHandler) {}
    virtual void ShowInsert(const std::string& /*adUnitId*/, EndHandler, FailureHandler) {}
    virtual void LoadAds() = 0;
    virtual void ShowBanner(const std::string& bannerId) = 0;
    virtual void HideBanner() = 0;
    virtual bool IsVedioLoaded(const std::string& adunitId) const = 0;
    virtual bool IsInsertLoaded(const std::string& adunitId) const = 0;
    virtual void SendAcceptGdpr() {}
    virtual void OnAnalyticsAds(const std::string& logEvent, const AdLogicUnit& unit) = 0;
    virtual std::string GetLoadedMedia(AdType) const { return "none"; }

    // --- Nobody uses these yet: for features with adverts of their own, their counts, and networks that are pinged.
    virtual void PingAD() {}
    void ShowAdsLogic(const std::string& logicPoint, Callback<> hasChange, Callback<> noChage) const;
    int GetTotalInsertWatchCount() const { return m_totalWatchInsertCount; }
    int GetTotalVideoWatchCount() const { return m_totalWatchVideoCount; }

private:
    bool Show(const AdLogicUnit& unit, Callback<> onComplete);
    void OnWatched(AdLogicUnit unit, const Callback<>& onComplete, double revenue, const std::string& media);
    void TrackLogicPointComplete(const std::string& logicPoint);

    int m_level = 0;
    bool m_hasRemoveAd = false;
    double m_totalAdsRevenue = 0; // USD
    int m_totalWatchVideoCount = 0, m_totalWatchInsertCount = 0;
    std::set<std::string> m_trackTags; // tracked and not shown yet
    std::string m_checkLogic;          // the point that was tracked last, and when
    double m_frameCheck = 0;
    std::vector<AdsTimeAction> m_timeActions;
};

// An adapter that shows nothing and never calls back.
class EmptyAdsAdpater : public AdsAdapter {
public:
    EmptyAdsAdpater();

    Task<> Init() override { co_return; }
    bool IsInitialized() const override { return true; }
    void LoadAds() override {}
    void ShowBanner(const std::string&) override {}
    void HideBanner() override {}
    bool IsVedioLoaded(const std::string&) const override { return true; }
    bool IsInsertLoaded(const std::string&) const override { return true; }
    void OnAnalyticsAds(const std::string& logEvent, const AdLogicUnit&) override;
};

} // namespace fernhill
