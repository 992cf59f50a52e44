#pragma once

#include "framework/data/DataSetting.h"
#include "game/core/items/MergeReward.h"
#include "game/core/tables/DialogConfigData.h"

// Tables of the events: bingo, card season, jigsaw puzzles and ranking races.

namespace fernhill {

// A card of 25 cells, row by row, that ask for items.
struct BingoConfig : Table<BingoConfig> {
    static constexpr int Cells = 25;

    struct BingoGridValueLevel {
        int minValue = 0, maxValue = 0; // how difficult an item is

        DESCRIBED(BingoGridValueLevel, void, minValue, maxValue)
    };
    struct BingoRound {
        std::vector<int> containers;                           // producers whose items are asked for; at least two
        std::vector<int> gridLevels = std::vector<int>(Cells); // value level of each cell, from 1

        DESCRIBED(BingoRound, void, containers, gridLevels)
    };
    struct BingoGroup {
        std::vector<int> containers; // shown when the player chooses; at least four
        std::vector<BingoRound> rounds;

        DESCRIBED(BingoGroup, void, containers, rounds)
    };
    struct BingoSkin {
        int skinId = 0;
        bool active = false;
        std::vector<BingoGroup> groups; // the first two

        DESCRIBED(BingoSkin, void, skinId, active, groups)
    };

    int openLevel = 0;
    int startYear = 0, startMonth = 0, startDay = 0; // of the very first event
    int openWeek = 0;                                // day of the week: 1 is Monday, 0 and 7 are Sunday
    int duration = 0;                                // hours
    int secondGroupLevel = 0;
    std::vector<BingoGridValueLevel> gridValueLevels;
    float gridRewardRatio = 1;
    std::vector<MergeReward> lineRewards, diagonalRewards, completeRewards, progressRewards;
    std::vector<BingoSkin> skins; // in turn, week by week

    const BingoSkin* GetSkin(int skinId) const;
};
RECORD(BingoConfig, openLevel, startYear, startMonth, startDay, openWeek, duration, secondGroupLevel, gridValueLevels,
       gridRewardRatio, lineRewards, diagonalRewards, completeRewards, progressRewards, skins)

// When which season of cards runs. Each season has a table of its own, "CardSeasonConfig_" + its id.
struct CardSettingData : Table<CardSettingData> {
    struct CardSeason {
        int seasonId = 0;
        std::string seasonName; // key of the text

        DESCRIBED(CardSeason, void, seasonId, seasonName)
    };

    int openLevel = 0;
    int startYear = 2025, startMonth = 2, startDay = 20; // of the first season
    int duration = 0;                                    // days
    int oldSeasonId = 1;                                 // the season whose old save is migrated
    std::vector<CardSeason> cardSeasons;                 // in turn
};
RECORD(CardSettingData, openLevel, startYear, startMonth, startDay, duration, oldSeasonId, cardSeasons)

// Pictures that the player puts together piece by piece.
struct JigsawPuzzleSettingData : Table<JigsawPuzzleSettingData> {
    struct HelpCost {
        int price = 0; // in diamonds
        int count = 0; // hints

        DESCRIBED(HelpCost, void, price, count)
    };
    struct PuzzleConfig {
        int id = 0;
        std::string name;   // key of the text
        std::string source; // the picture
        int row = 0, col = 0;
        std::vector<MergeReward> rewards;
        std::vector<DialogConfigData::DialogItem> dialogs; // told when it is finished

        DESCRIBED(PuzzleConfig, void, id, name, source, row, col, rewards, dialogs)
    };

    int openLevel = 0;
    int defaultBlockCount = 20, defaultHelpCount = 3; // pieces and hints at the start
    int freeHelpTimes = 0, freeHelpCount = 0;         // adverts a day, and the hints of each
    std::vector<HelpCost> helpCost;                   // by purchase of a day
    std::vector<PuzzleConfig> puzzleConfigs;          // in playing order
    std::vector<PuzzleConfig> petPuzzleConfigs;       // one by one as rewards

    const PuzzleConfig* GetPuzzleConfig(int puzzleId) const; // of both kinds
};
RECORD(JigsawPuzzleSettingData, openLevel, defaultBlockCount, defaultHelpCount, freeHelpTimes, freeHelpCount, helpCost,
       puzzleConfigs, petPuzzleConfigs)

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
