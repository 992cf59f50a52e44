#pragma once

#include "framework/data/DataSetting.h"
#include "framework/data/GameSerialization.h"
#include "services/ShowResult.h"
#include "services/ads/AdType.h"

#include <map>

namespace fernhill {

struct AdParameters {
    std::string appId, appKey;
};
RECORD(AdParameters, appId, appKey)

// When a logic point may show an advert. For the three counts, 0 is no limit and below 0 is none at all.
struct AdCondition {
    int stageStart = 0, stageEnd = 0; // levels, the end excluded; 0: no bound
    int watchCD = 0;                  // seconds after each advert
    int perDayCount = 0, perOpenCount = 0, perStageCount = 0;
    int showSpace = 0; // attempts that are refused after each advert
};
RECORD(AdCondition, stageStart, stageEnd, watchCD, perDayCount, perOpenCount, perStageCount, showSpace)

// The rule of one logic point.
struct AdLogicUnit {
    AdType type = AdType::Insert;
    std::string nickName;
    std::string logicPoint; // also names its cooldown, so it holds no "_"
    AdCondition normalCondition, purchaseCondition;

    AdCondition& Condition(); // the payer's or the normal one
    std::string GetAdUnitId() const;
    ShowResult Validate(); // the first check that fails decides
};
RECORD(AdLogicUnit, type, nickName, logicPoint, normalCondition, purchaseCondition)

struct AdPlayConfig {
    int perDayPlayTimes = 0; // over all points; 0: no limit
};
RECORD(AdPlayConfig, perDayPlayTimes)

struct AdPlayArchive {
    int todayPlayTimes = 0;
};
RECORD(AdPlayArchive, todayPlayTimes)

// What one logic point has shown so far.
struct AdPlayData {
    std::string logicPoint;
    int perDayPlayCount = 0, perOpenPlayCount = 0, perStagePlayCount = 0;
    int space = 0; // attempts still to refuse
};
RECORD(AdPlayData, logicPoint, perDayPlayCount, perOpenPlayCount, perStagePlayCount, space)

// The advert rules (content/tables/resources/AdsPlaySetting.yaml) and this device's play records, which are kept in the
// preferences. A remote flag named like a logic point replaces that point's rule.
struct AdsPlaySetting : Table<AdsPlaySetting> {
    AdParameters AdsPlatform;
    std::string adVideoId, adInsertId;
    AdPlayConfig normalConfig, purchaseConfig;
    std::vector<AdLogicUnit> logicUnits;

    ShowResult GetState(const std::string& logicPoint);
    bool IsActive(const std::string& logicPoint) { return GetState(logicPoint) == ShowResult::Success; }
    AdLogicUnit* GetUnit(const std::string& logicPoint); // null for a point without a rule
    const AdPlayConfig& Config() const;                  // the payer's or the normal one

    // --- Play records
    AdPlayData& GetAdPlayData(const std::string& logicPoint); // created when missing
    void Record(const std::string& logicPoint);               // books a completed advert
    void SpaceReduce(const std::string& logicPoint);          // books a refused attempt
    void RefreshPerStage();
    void RefreshPerDay(); // once a login day
    void SavePlayData() const;

    // --- The last advert, for the common cooldown of interstitials
    AdType GetLastShowAdType() const { return m_lastAype; } // Native: none in this run
    double LastShowAdTime() const { return m_lastAdTime; }
    void ExtendInsertAdPlayTime(); // sets that time to now

    void OnRuntimeLoadComplete() override { RefreshPlayDatas(); }

private:
    void RefreshPlayDatas();
    AdLogicUnit* GetRemoteUnit(const std::string& logicPoint);
    AdPlayData* FindAdPlayData(const std::string& logicPoint);
    bool ClearAll(int AdPlayData::* count); // true when any was above 0

    JsonTemplate<AdPlayData> playDatas;
    AdPlayArchive playArchive;
    std::map<std::string, AdLogicUnit> m_cacheUnits; // remote rules, parsed once a run
    AdType m_lastAype = AdType::Native;
    double m_lastAdTime = 0; // seconds since the start
};
RECORD(AdsPlaySetting, AdsPlatform, adVideoId, adInsertId, normalConfig, purchaseConfig, logicUnits)

} // namespace fernhill
