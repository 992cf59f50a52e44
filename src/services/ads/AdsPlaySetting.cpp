/*
 * Decides whether a logic point may show an advert now and keeps the counts behind that decision.
 * OnRuntimeLoadComplete reads the play records from the preferences and clears those that belong
 * to an earlier run or day. GetState then tries the day's cap over all points before the point's
 * own rule, which comes from a remote flag or else from the table. Record and SpaceReduce change
 * the records and save them at once.
 */
#include "services/ads/AdsPlaySetting.h"

#include "engine/base/time/FrameTime.h"
#include "engine/device/Files.h"
#include "framework/app/LaunchInfo.h"
#include "framework/data/CloudFlag.h"
#include "framework/helpers/GameDebug.h"
#include "services/purchase/GamePurchase.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "AdsPlaySetting";
constexpr char ArchiveKey[] = "AdPlayArchive", RecordsKey[] = "LocalAdsPlayDatas";

// None for a text that is blank or damaged.
template <class T>
std::optional<T> TryParse(const std::string& json)
{
    // Only a JsonError becomes an empty result; other exceptions still reach the caller.
    try {
        return GameSerialization::FromRecordJson<T>(json);
    } catch (const JsonError& error) {
        GameDebug::Log(Tag, error.what());
        return std::nullopt;
    }
}

} // namespace

void AdsPlaySetting::RefreshPlayDatas()
{
    // The two texts are parsed apart, so damage to one leaves the other intact. A damaged one
    // starts again from zeros, and the next SavePlayData overwrites it.
    playArchive = TryParse<AdPlayArchive>(Preferences::Get(ArchiveKey)).value_or(AdPlayArchive{});
    playDatas = TryParse<JsonTemplate<AdPlayData>>(Preferences::Get(RecordsKey)).value_or(JsonTemplate<AdPlayData>{});

    bool hasChanged = ClearAll(&AdPlayData::perOpenPlayCount);
    // With || in place of |= the second ClearAll would be skipped whenever the first had found
    // something.
    hasChanged |= ClearAll(&AdPlayData::space);
    if (hasChanged)
        SavePlayData();
    // Must follow the reads above, since it clears the loaded records.
    RefreshPerDay();
    ExtendInsertAdPlayTime();
}

void AdsPlaySetting::RefreshPerDay()
{
    if (!LaunchInfo::StartPerDayLogic("RefreshPerDayAdsTimes"))
        return;
    bool hasChanged = ClearAll(&AdPlayData::perDayPlayCount);
    hasChanged |= std::exchange(playArchive.todayPlayTimes, 0) > 0;
    if (hasChanged)
        SavePlayData();
}

// ---- Rules

ShowResult AdsPlaySetting::GetState(const std::string& logicPoint)
{
    // Comes before the lookup, so a spent cap answers CountErr even for a point without a rule.
    // With a cap of 20, a count of 19 passes and 20 is refused; a cap of 0 or below is no limit.
    if (const int cap = Config().perDayPlayTimes; cap > 0 && playArchive.todayPlayTimes >= cap)
        return ShowResult::CountErr;
    AdLogicUnit* const unit = GetUnit(logicPoint);
    return unit ? unit->Validate() : ShowResult::LogicPointNotFound;
}

AdLogicUnit* AdsPlaySetting::GetUnit(const std::string& logicPoint)
{
    if (AdLogicUnit* const remote = GetRemoteUnit(logicPoint))
        return remote;
    const auto found = std::ranges::find(logicUnits, logicPoint, &AdLogicUnit::logicPoint);
    return found == logicUnits.end() ? nullptr : &*found;
}

AdLogicUnit* AdsPlaySetting::GetRemoteUnit(const std::string& logicPoint)
{
    const std::string flag = CloudFlag::GetString(logicPoint);
    // Checked before the cache, so a flag that turns blank during the run brings the table's rule
    // back.
    if (IsBlank(flag))
        return nullptr;
    // A changed flag text isn't parsed again in this run. A text that fails to parse is never
    // cached, so it is tried and logged at each call, and the table's rule applies.
    if (const auto cached = m_cacheUnits.find(logicPoint); cached != m_cacheUnits.end())
        return &cached->second;
    std::optional<AdLogicUnit> unit = TryParse<AdLogicUnit>(flag);
    if (!unit)
        return nullptr;
    unit->logicPoint = logicPoint; // or it would check other counts than Record books
    return &(m_cacheUnits[logicPoint] = std::move(*unit));
}

const AdPlayConfig& AdsPlaySetting::Config() const
{
    return GamePurchase::TotalPurchase() > 0 ? purchaseConfig : normalConfig;
}

// ---- Play records

AdPlayData* AdsPlaySetting::FindAdPlayData(const std::string& logicPoint)
{
    const auto found = std::ranges::find(playDatas.values, logicPoint, &AdPlayData::logicPoint);
    return found == playDatas.values.end() ? nullptr : &*found;
}

AdPlayData& AdsPlaySetting::GetAdPlayData(const std::string& logicPoint)
{
    AdPlayData* const data = FindAdPlayData(logicPoint);
    return data ? *data : playDatas.values.emplace_back(AdPlayData{logicPoint});
}

void AdsPlaySetting::Record(const std::string& logicPoint)
{
    AdLogicUnit* const unit = IsBlank(logicPoint) ? nullptr : GetUnit(logicPoint);
    if (!unit)
        return;
    m_lastAype = unit->type;
    ExtendInsertAdPlayTime();
    GameDebug::Log(Tag, Format("record time = {0}", m_lastAdTime));

    const AdCondition& condition = unit->Condition();
    AdPlayData& data = GetAdPlayData(logicPoint);
    // Each comparison adds 0 or 1, so a count grows only while its limit is above 0: a perDayCount
    // of 3 adds 1, while 0 or -1 adds nothing.
    data.perDayPlayCount += condition.perDayCount > 0;
    data.perOpenPlayCount += condition.perOpenCount > 0;
    data.perStagePlayCount += condition.perStageCount > 0;
    // With a showSpace of 2, the next two SpaceReduce calls take this from 2 to 1 to 0; further
    // calls change and save nothing.
    if (condition.showSpace > 0)
        data.space = condition.showSpace;
    playArchive.todayPlayTimes += Config().perDayPlayTimes > 0;
    SavePlayData();
}

void AdsPlaySetting::SpaceReduce(const std::string& logicPoint)
{
    if (AdPlayData* const data = FindAdPlayData(logicPoint); data && data->space > 0) {
        --data->space;
        SavePlayData();
    }
}

void AdsPlaySetting::RefreshPerStage()
{
    // Works in memory only; the zeros reach the preferences with the next SavePlayData.
    ClearAll(&AdPlayData::perStagePlayCount);
}

// The member pointer picks the count to clear. A value below 0 is set to 0 too, but isn't reported
// as a change.
bool AdsPlaySetting::ClearAll(int AdPlayData::* count)
{
    bool hadAny = false;
    for (AdPlayData& data : playDatas.values)
        hadAny |= std::exchange(data.*count, 0) > 0;
    return hadAny;
}

void AdsPlaySetting::SavePlayData() const
{
    Preferences::Set(ArchiveKey, GameSerialization::ToRecordJson(playArchive));
    Preferences::Set(RecordsKey, GameSerialization::ToRecordJson(playDatas));
}

void AdsPlaySetting::ExtendInsertAdPlayTime()
{
    m_lastAdTime = RealTime();
}

} // namespace fernhill
