#pragma once

#include "framework/data/DataSetting.h"
#include "game/core/items/MergeReward.h"

namespace fernhill {

// Races against simulated players.
struct LocalRankingSettingData : Table<LocalRankingSettingData> {
    struct WeightData {
        int level = 0;   // id of a kind of robot
        int percent = 0; // a weight

        DESCRIBED(WeightData, void, level, percent)
    };
    struct WeightListData {
        std::vector<WeightData> weightDatas;

        DESCRIBED(WeightListData, void, weightDatas)
    };
    struct LevelConfig {
        int score = 0;       // to reach
        int durationMin = 0; // minutes, where rounds are timed
        WeightListData robotWeightList;
        std::vector<MergeRewards> rewardList; // by place

        DESCRIBED(LevelConfig, void, score, durationMin, robotWeightList, rewardList)
    };
    struct RankingTypeConfig {
        int levelCount = 0;
        std::vector<LevelConfig> levelConfigs;

        DESCRIBED(RankingTypeConfig, void, levelCount, levelConfigs)
    };
    struct RankingSkinConfig {
        std::string name;     // for developers
        int scoreType = 0;    // 0: by energy spent, 1: by orders finished
        int activityType = 0; // the variant: 11, 12, 21, 22 or 23
        std::string id;       // also names its pictures and texts
        int openLevel = 0;
        int openDayOfWeek = 0; // Sunday is 0
        int duration = 0;      // hours
        int openThreshold = 0; // hours that must be left for a new race
        RankingTypeConfig rankingType;

        DESCRIBED(RankingSkinConfig, void, name, scoreType, activityType, id, openLevel, openDayOfWeek, duration,
                  openThreshold, rankingType)
    };

    struct RobotConfig {
        int id = 0;
        std::string name;
        int intervalFirstMin = 30, intervalFirstMax = 30; // seconds
        int scoreFirstMin = 0, scoreFirstMax = 0;         // percent of the level's score
        int intervalMin = 0, intervalMax = 0;             // minutes
        int scoreMin = 0, scoreMax = 0;

        DESCRIBED(RobotConfig, void, id, name, intervalFirstMin, intervalFirstMax, scoreFirstMin, scoreFirstMax,
                  intervalMin, intervalMax, scoreMin, scoreMax)
    };

    std::vector<RankingSkinConfig> rankingSkins;
    bool closeRobotRush = false;
    int robotRushIntervalSec = 300;
    std::vector<RobotConfig> robots; // the first is the fallback for an unknown id
    int useEnergy = 0;               // each time so much is spent, points between the next two are won
    int minEnergyScore = 0, maxEnergyScore = 0;
    int taskScore = 100;
};
RECORD(LocalRankingSettingData, rankingSkins, closeRobotRush, robotRushIntervalSec, robots, useEnergy, minEnergyScore,
       maxEnergyScore, taskScore)

} // namespace fernhill
