/*
 * Decides whether an advert may be shown at a point, and which ad unit id it uses. Validate asks
 * one rule after another and returns the reason of the first that fails, so the order of the
 * checks decides what the caller learns. The rules come from Condition, play counts and the last
 * advert from AdsPlaySetting, the point's own cooldown from CountDownManager, and the loaded state
 * from GameApp::Ads. The helpers log why a point is held back.
 */
#include "engine/base/time/FrameTime.h"
#include "framework/app/GameApp.h"
#include "framework/data/CloudFlag.h"
#include "framework/helpers/GameDebug.h"
#include "framework/platform/DeviceInfo.h"
#include "framework/time/CountDownManager.h"
#include "services/ads/AdsAdapter.h"
#include "services/ads/AdsPlaySetting.h"
#include "services/purchase/GamePurchase.h"
#include "services/registry/GamePluginSetting.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "AdsPlaySetting";
constexpr int LowMemory = 1024, LowMemoryCooldown = 600; // MB, seconds
constexpr int DefaultCommonCooldown = 300;               // seconds

// The rules are asked often: no text is built unless it is logged.
template <class... Args>
void Explain(std::string_view pattern, const Args&... args)
{
    if (!GameDebug::CloseLog)
        GameDebug::Log(Tag, Format(pattern, args...));
}

// A limit of 0 means no limit, and a negative one forbids playing, since a count from 0 upwards
// already reaches it. With a limit of 3, a count of 2 passes and a count of 3 stops the point.
bool HasCountsLeft(const AdCondition& condition, const AdPlayData& data)
{
    struct Limit {
        int allowed, played;
        const char* period;
    };
    for (const Limit& limit : {Limit{condition.perDayCount, data.perDayPlayCount, "每日"},
                               Limit{condition.perOpenCount, data.perOpenPlayCount, "每次打开"},
                               Limit{condition.perStageCount, data.perStagePlayCount, "每关"}}) {
        if (limit.allowed != 0 && limit.played >= limit.allowed) {
            Explain(limit.allowed < 0 ? "{0}没有{1}播放次数" : "{0} {1}只能播放:{2}", data.logicPoint, limit.period,
                    limit.allowed);
            return false;
        }
    }
    return true;
}

// The point's name is also the name of its countdown, the one that AdsAdapter::OnWatched starts. A
// watchCD of 0 or less switches the rule off.
bool IsCoolingDown(const AdCondition& condition, const std::string& point)
{
    constexpr auto Clock = CountDownManager::CountDownType::Local;
    if (condition.watchCD <= 0 || !CountDownManager::Instance->HasCountDown(point, Clock))
        return false;
    Explain("{0} 播放CD剩余:{1}", point, CountDownManager::Instance->GetCountDownStandardStr(point, Clock));
    return true;
}

bool IsLevelOpen(const AdCondition& condition, const std::string& point, int level)
{
    const int start = condition.stageStart, end = condition.stageEnd;
    if (start > 0 && end > 0)
        Explain("{0} 只在{1}~{2}关/级才生效!当前{3}关/级", point, start, end, level);
    else if (start > 0 || end > 0)
        Explain("{0} 通过第{1}关/级才生效!当前{2}关/级", point, start, level);
    // The start belongs to the range and the end doesn't: 5 and 10 open the point for levels 5 to
    // 9. A bound of 0 or less is no bound.
    return (start <= 0 || level >= start) && (end <= 0 || level < end);
}

// Interstitials wait after the start and after a rewarded video, but not after each other.
enum class CommonCooldown { None, AfterStart, AfterVideo };

CommonCooldown CommonCooldownOf(const std::string& point)
{
    const AdsPlaySetting& setting = *AdsPlaySetting::Instance;
    // Seconds still to wait: with the last advert at 100, a cooldown of 300 and the time now 250,
    // 150 are left. The type recorded last decides below which wait this is; Native marks the one
    // after the start, and after an interstitial there is none.
    const double left = setting.LastShowAdTime() + CloudFlag::GetInt("ADS_I_GCD", DefaultCommonCooldown) - RealTime();
    if (setting.GetLastShowAdType() == AdType::Native && left >= 0) {
        Explain("首次打开应用有插屏公共CD， {0}秒后{1}才生效", float(left), point);
        return CommonCooldown::AfterStart;
    }
    if (setting.GetLastShowAdType() == AdType::Video && left > 0) {
        Explain("因刚看过激励视频, {0}单元需要等待插屏广告公共CD {1}秒后才生效", point, float(left));
        return CommonCooldown::AfterVideo;
    }
    return CommonCooldown::None;
}

} // namespace

// Players with purchases have rules of their own. The result is a reference, so a change made
// through it stays in the unit.
AdCondition& AdLogicUnit::Condition()
{
    return GamePurchase::TotalPurchase() > 0 ? purchaseCondition : normalCondition;
}

std::string AdLogicUnit::GetAdUnitId() const
{
    const AdsPlaySetting& setting = *AdsPlaySetting::Instance;
    // An id from the ads table goes before the one from the plugin settings. Types other than
    // Insert and Video log an error and give an empty id.
    if (type == AdType::Insert)
        return setting.adInsertId.empty() ? GamePluginSetting::GetInsertId() : setting.adInsertId;
    if (type == AdType::Video)
        return setting.adVideoId.empty() ? GamePluginSetting::GetVideoId() : setting.adVideoId;
    GameDebug::LogError(Tag, Format("Error Ads type :{0}", EnumName(type)));
    return {};
}

ShowResult AdLogicUnit::Validate()
{
    // May be null while no adapter exists. The level then counts as 0, and a point that passes the
    // other rules ends as AdsNotFill.
    const AdsAdapter* const ads = GameApp::Ads;
    const bool isInsert = type == AdType::Insert;
    AdCondition& condition = Condition();
    const AdPlayData& data = AdsPlaySetting::Instance->GetAdPlayData(logicPoint);
    // Writes through the reference, so the 600 seconds replace the unit's own cooldown beyond this
    // call, and the same field later sets the length of the countdown.
    if (isInsert && DeviceInfo::Instance->systemMemorySize <= LowMemory)
        condition.watchCD = LowMemoryCooldown;

    if (!HasCountsLeft(condition, data))
        return ShowResult::CountErr;
    if (IsCoolingDown(condition, logicPoint))
        return ShowResult::CDErr;
    if (!IsLevelOpen(condition, logicPoint, ads ? ads->GetLevel() : 0))
        return ShowResult::LevelErr;
    // The remaining space is lowered by ShowAds, which calls SpaceReduce when it gets this answer.
    if (condition.showSpace > 0 && data.space > 0) {
        Explain("{0} 再调用{1}次才生效", logicPoint, data.space);
        return ShowResult::SpaceErr;
    }
    const CommonCooldown common = isInsert ? CommonCooldownOf(logicPoint) : CommonCooldown::None;
    // The wait after a video is answered before the loaded check, the wait after the start behind
    // it. During the start wait a missing advert therefore gives AdsNotFill, on which ShowAds
    // calls LoadAds.
    if (common == CommonCooldown::AfterVideo)
        return ShowResult::CDErr;
    if (!ads || !(isInsert ? ads->IsInsertLoaded(GetAdUnitId()) : ads->IsVedioLoaded(GetAdUnitId())))
        return ShowResult::AdsNotFill;
    return common == CommonCooldown::AfterStart ? ShowResult::CDErr : ShowResult::Success;
}

} // namespace fernhill
