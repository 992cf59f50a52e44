/*
 * Shows adverts at named points of the game and does the bookkeeping around them; the showing
 * itself is left to ShowInsert and ShowVideo. A point is first announced with TrackLogicPoint,
 * then ShowAds asks AdsPlaySetting for its state and Show starts the advert. The outcome comes
 * back later through a handler: OnWatched starts the cooldown, gives the reward, updates the
 * totals and saves, while a failure goes to OnFailedShowAds. AdsPause is set from the start of an
 * advert. Update runs delayed actions once their time and condition allow.
 */
#include "services/ads/AdsAdapter.h"

#include "engine/base/time/FrameTime.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"
#include "framework/time/CountDownManager.h"
#include "services/OldPreferences.h"
#include "services/ads/AdsPlaySetting.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "AdsAdapter";
constexpr char RemoveAdKey[] = "RemoveAD", RevenueKey[] = "TotalAdsRevenue";
constexpr char VideoCountKey[] = "ADS_V_COUNT", InsertCountKey[] = "ADS_I_COUNT";
constexpr int ReportedVideoCount = 10;
constexpr double ShortestTrackingGap = 0.2; // seconds

// "ADS_V_Show:" or "ADS_I_Show:"; other types have no such event.
std::optional<std::string> OfferEventOf(AdType type)
{
    if (type == AdType::Video || type == AdType::Insert)
        return type == AdType::Video ? "ADS_V_Show:" : "ADS_I_Show:";
    return std::nullopt;
}

int CountOneMore(const char* key)
{
    // Takes over the total of an older installation: 4 in the save and 7 in the preferences give
    // 12. TakeOldPreference deletes the 7, so the next call gives 13.
    const int count = DB::GetInt(key) + 1 + int(TakeOldPreference(key).value_or(0));
    DB::SetInt(key, count);
    return count;
}

} // namespace

AdsAdapter::~AdsAdapter()
{
    // Another adapter may have registered itself since; its pointer must stay.
    if (GameApp::Ads == this)
        GameApp::Ads = nullptr;
}

// ---- Asking

AdsPlaySetting& AdsAdapter::Setting()
{
    return *AdsPlaySetting::Instance;
}

bool AdsAdapter::IsActive(const std::string& logicPoint) const
{
    return IsInitialized() && Setting().IsActive(logicPoint);
}

bool AdsAdapter::IsActive(std::span<const std::string> logicPoints) const
{
    return std::ranges::any_of(logicPoints, [this](const std::string& point) { return IsActive(point); });
}

ShowResult AdsAdapter::GetResult(const std::string& logicPoint) const
{
    return Setting().GetState(logicPoint);
}

void AdsAdapter::ShowAdsLogic(const std::string& logicPoint, Callback<> hasChange, Callback<> noChage) const
{
    // Before initialization neither callback runs, so a caller can't count on getting one of them.
    if (IsInitialized())
        IsActive(logicPoint) ? hasChange() : noChage();
}

// ---- Showing

bool AdsAdapter::ShowAds(Callback<> onComplete, std::span<const std::string> logicPoints)
{
    // Stops at the first point that starts an advert. Points tried before it still have their
    // effects, such as a reduced space or a NoFill event.
    return std::ranges::any_of(logicPoints, [&](const std::string& point) { return ShowAds(point, onComplete); });
}

bool AdsAdapter::ShowAds(const std::string& logicPoint, Callback<> onComplete)
{
    const AdLogicUnit* const unit = IsInitialized() ? Setting().GetUnit(logicPoint) : nullptr;
    if (!unit)
        return false;
    switch (Setting().GetState(logicPoint)) {
    case ShowResult::Success: return Show(*unit, std::move(onComplete));
    case ShowResult::SpaceErr: Setting().SpaceReduce(logicPoint); return false;
    case ShowResult::AdsNotFill:
        // The failed offer is reported, and LoadAds is called so that a later try can find an
        // advert. This try still returns false.
        if (const auto event = OfferEventOf(unit->type))
            OnAnalyticsAds(*event + "NoFill:" + logicPoint, *unit);
        LoadAds();
        return false;
    default: return false;
    }
}

// True means that an advert was started, not that it was watched; onComplete waits for OnWatched.
bool AdsAdapter::Show(const AdLogicUnit& unit, Callback<> onComplete)
{
    const std::string& logicPoint = unit.logicPoint;
    const bool isInsert = unit.type == AdType::Insert;
    GameDebug::Log(ClassName(), "Try Show ADS:" + logicPoint);
    // The mark holds back interstitials, while rewarded videos go on for the same player.
    // Returning here, before the tracking tag is taken and AdsPause is set, leaves both untouched.
    if (isInsert && m_hasRemoveAd) {
        GameDebug::Log(ClassName(), "付费用户不弹出插屏!");
        return false;
    }
    TrackLogicPointComplete(logicPoint);
    if (!isInsert)
        OnAnalyticsAds("ADS_V:" + logicPoint, unit);
    AdsPause = true;
    const std::string adUnitId = unit.GetAdUnitId();
    OnBeforeShowAds(adUnitId, unit.type, logicPoint, GetLoadedMedia(isInsert ? AdType::Insert : AdType::Video));

    // The capture by value copies the whole unit, although unit is a reference here, so the
    // handler doesn't depend on the settings' object when the advert ends.
    const EndHandler onEnd(
        *this, [=, this](double revenue, const std::string& media) { OnWatched(unit, onComplete, revenue, media); });
    const FailureHandler onFailure(*this, [=, this](const std::string& reason, const std::string& media) {
        OnFailedShowAds(unit.type, unit.logicPoint, reason, media);
    });
    isInsert ? ShowInsert(adUnitId, onEnd, onFailure) : ShowVideo(adUnitId, onEnd, onFailure);
    return true;
}

// The unit comes by value because Condition() isn't const and the handler's captured copy is.
void AdsAdapter::OnWatched(AdLogicUnit unit, const Callback<>& onComplete, double revenue, const std::string& media)
{
    const std::string& point = unit.logicPoint;
    const bool isInsert = unit.type == AdType::Insert;
    if (isInsert)
        OnAnalyticsAds("ADS_I:" + point, unit);
    // Started under the point's name, which is where the cooldown rule in AdLogicUnit looks for
    // it.
    if (const int cooldown = unit.Condition().watchCD; cooldown > 0)
        CountDownManager::Instance->StartCountDown(point, cooldown, CountDownManager::CountDownType::Local);
    Setting().Record(point);
    if (!isInsert && DB::GetInt(VideoCountKey) == ReportedVideoCount)
        OnAnalyticsAds("ADS_V_COUNT_10", unit);

    Guarded(Tag, onComplete);

    (isInsert ? m_totalWatchInsertCount : m_totalWatchVideoCount) =
        CountOneMore(isInsert ? InsertCountKey : VideoCountKey);
    AdsPause = false;
    // Saved total, this advert and an older installation's total: 1.5, 0.02 and 3 give 4.52. The
    // old part is deleted as it is read, so it enters once.
    m_totalAdsRevenue = DB::GetDouble(RevenueKey) + revenue + TakeOldPreference(RevenueKey).value_or(0);
    DB::SetDouble(RevenueKey, m_totalAdsRevenue);
    OnCompleteShowAds(unit.type, point, revenue, media);
    GameDebug::Log(ClassName(), "End Show ADS:" + point);
    GameApp::Instance->SaveGame(); // the day's count is on disk already; reward and cooldown must follow
}

// ---- Tracking

bool AdsAdapter::TrackLogicPoint(std::span<const std::string> logicPoints)
{
    bool hasRepeat = false;
    for (const std::string& point : logicPoints)
        hasRepeat |= TrackLogicPoint(point);
    return hasRepeat;
}

// Returns true if the point was already announced and no advert has been started there since; Show
// takes the tag away through TrackLogicPointComplete. A repeat sends its offer event all the same.
bool AdsAdapter::TrackLogicPoint(const std::string& logicPoint)
{
    if (GameApp::DevelopMode() && m_checkLogic == logicPoint && RealTime() - m_frameCheck < ShortestTrackingGap)
        GameDebug::LogError(
            Tag, "疑似打点异常,会造成统计结果不精确! TrackLogicPoint 两次调用间隔小于0.2秒!检查上下文逻辑是否合理!");
    GameDebug::Log(Tag, "LogicPoint打点:" + logicPoint);
    m_checkLogic = logicPoint;
    m_frameCheck = RealTime();

    // An inactive point gets no tag and no event. The check also comes before GetUnit, whose
    // result is dereferenced without a test for null.
    if (!Setting().IsActive(logicPoint))
        return false;
    const bool isRepeat = !m_trackTags.insert(logicPoint).second;
    const AdLogicUnit& unit = *Setting().GetUnit(logicPoint);
    if (const auto event = OfferEventOf(unit.type))
        OnAnalyticsAds(*event + logicPoint, unit);
    return isRepeat;
}

void AdsAdapter::TrackLogicPointComplete(const std::string& logicPoint)
{
    // A missing tag is logged as an error, but the advert is shown anyway.
    if (m_trackTags.erase(logicPoint) == 0)
        GameDebug::LogError(Tag, "广告逻辑单元 " + logicPoint +
                                     "在播放前缺少打点跟踪!请在合理的位置调用 <color=green>TrackLogicPoint</color>");
}

// ---- Level, cooldown and the remove-ads mark

void AdsAdapter::SetLevel(int level)
{
    // The new level is stored even while the settings don't exist yet. Setting the same level
    // again leaves the counts per stage alone.
    if (std::exchange(m_level, level) != level && AdsPlaySetting::Instance)
        Setting().RefreshPerStage();
}

void AdsAdapter::ExtendInsertAdPlayTime()
{
    Setting().ExtendInsertAdPlayTime();
}

void AdsAdapter::TagPurchase()
{
    m_hasRemoveAd = true;
    // The saved mark makes OnTagPurchase fire at the first call and not at later ones, until
    // UnTagPurchase sets it back to 0. The banner is hidden at each call.
    if (DB::GetInt(RemoveAdKey) == 0) {
        DB::SetInt(RemoveAdKey, 1);
        OnTagPurchase();
    }
    HideBanner();
}

void AdsAdapter::UnTagPurchase()
{
    DB::SetInt(RemoveAdKey, 0);
    m_hasRemoveAd = false;
    OnUnTagPurchase();
}

// ---- Timed actions

void AdsAdapter::Update()
{
    // The index moves on just for entries that stay, since an erased one is replaced by its
    // successor. The size is read anew each turn, so an entry that an action appends is looked at
    // in the same pass.
    for (size_t i = 0; i < m_timeActions.size();) {
        const AdsTimeAction& timed = m_timeActions[i];
        // The condition is asked after the time has come; an entry without one depends on the time
        // alone.
        if (RealTime() < timed.execTime || (timed.condition && !timed.condition())) {
            ++i;
            continue;
        }
        // The copy is needed because erasing ends the life of the entry that timed refers to.
        const Callback<> action = timed.action; // it may add another
        m_timeActions.erase(m_timeActions.begin() + ptrdiff_t(i));
        action();
    }
}

EmptyAdsAdpater::EmptyAdsAdpater()
{
    // Constructing the object is enough to register it; the base destructor takes it out again.
    GameApp::Ads = this;
}

void EmptyAdsAdpater::OnAnalyticsAds(const std::string& logEvent, const AdLogicUnit&)
{
    GameDebug::Log("EventDump", logEvent);
}

} // namespace fernhill
