#pragma once

#include "engine/base/time/DateTime.h"
#include "game/ranking/race/LocalRankingSettingData.h"
#include "game/ranking/race/LocalRankingUI.h"
#include "game/ranking/race/RankingScore.h"
#include "game/ranking/race/RankingVariant.h"

#include <optional>

namespace fernhill {

class RankingScreen;

// The race of one variant: its week, its levels and rounds, and the player's points. The others are robots that exist
// on this device only. Windows and buttons ask for its state; without a race, questions have neutral answers and
// commands do nothing. One .cpp a theme, named in the section titles.
class LocalRankingManager final : public Object {
public:
    using SortType = RankingVariant::SortType;
    using WinCond = RankingVariant::WinCond;
    using RankingSkinConfig = LocalRankingSettingData::RankingSkinConfig;
    using LevelConfig = LocalRankingSettingData::LevelConfig;
    using RobotConfig = LocalRankingSettingData::RobotConfig;

    // A copy, since an update may replace the table.
    struct LocalRankingCurrentSettingData {
        RankingSkinConfig rankingSkinConfig;
    };

    // The saved state. Ticks are of the trusted local clock.
    struct LocalRankingUserData {
        struct RankingUser {
            int id = 0; // 0 is the player, robots follow
            bool isSelf = false;
            int robotLevelId = 0; // the kind of robot
            std::string name;
            int head = 0, headFrame = 0;
            int oldScore = 0; // the score that the windows showed last
            int score = 0;
            int ranking = 0;     // from 1; 0 before the first ranking
            int updateTimes = 0; // steps that the robot has taken
            int64_t nextUpdateTicks = 0;
            bool hasFinished = false; // has reached the target, and its place is fixed

            DESCRIBED(RankingUser, void, id, isSelf, robotLevelId, name, head, headFrame, oldScore, score, ranking,
                      updateTimes, nextUpdateTicks, hasFinished)
        };

        int activityType = 0;
        int activeTimes = 0; // races so far
        bool hasActive = false;
        int64_t finishTicks = 0;
        std::string Identifier; // the race's skin
        int currentLevel = 0;   // from 0; the level count when all are won
        std::vector<RankingUser> rankingUsers;
        bool hasPopUpStart = false;   // the start was announced and, where needed, confirmed
        bool hasShowHeadAnim = false; // in this level
        bool hasPopHelp = false;      // the help has opened by itself, once for ever
        int64_t finishRoundTicks = 0; // 0: no round runs
        int64_t nextUpdate2Times = 0; // of the robots' rush
        int flyingScore = 0;          // the player's points that are in the air; they land after a restart, too

        void Clear(); // keeps activeTimes, finishTicks, Identifier and hasPopHelp

        DESCRIBED(LocalRankingUserData, void, activityType, activeTimes, hasActive, finishTicks, Identifier,
                  currentLevel, rankingUsers, hasPopUpStart, hasShowHeadAnim, hasPopHelp, finishRoundTicks,
                  nextUpdate2Times, flyingScore)
    };
    using RankingUser = LocalRankingUserData::RankingUser;

    LocalRankingManager(EActivityType activityType, RankingScreen& screen);

    const RankingVariant& Variant() const { return m_variant; }
    EActivityType ActivityType() const { return m_variant.type; }
    SortType GetSortType() const { return m_variant.sortType; }
    WinCond GetWinCond() const { return m_variant.winCond; }

    // --- The week (LocalRankingManager.cpp)
    struct OpenRace {
        DateTime start, finish;
        const RankingSkinConfig* skin;
    };
    static std::optional<OpenRace> GetOpenLocalRanking(EActivityType activityType, DateTime checkTime);

    void Update(); // once a second
    void Clear();  // takes no points any more, for developers
    bool IsActive() const { return m_isActive; }
    bool IsRoundTimeout() const { return m_isRoundTimeout; } // the round is over and its result waits
    void CheckPopUpStart();                                  // offers the start, unless that was answered
    void Save() const;

    // --- Levels and points (LocalRankingManager_Levels.cpp)
    bool CanAddScore() const;
    void AddScore(int score);
    bool HasConfirmStart() const; // false only while a timed round waits for the player
    void DoConfirmStart();        // starts the round, and the robots' first steps
    bool IsUserWin() const;       // the target is reached
    bool IsUserWinAll() const;
    bool IsDecided() const;  // the player's result of the level, or of its round, waits to be taken
    bool IsRobotWin() const; // the paying places are taken
    // The next level; nothing while this one isn't decided. Read and credit its reward before, in the same step.
    void DoUserWin();
    void DoRobotWin(); // the level begins anew, with other robots

    int GetCurrentLevel() const { return CurrentData.currentLevel; }
    int GetMaxLevel() const { return Skin().rankingType.levelCount; }
    int GetCurrentLevelMaxScore() const;     // the target
    int GetCurrentRewardUserCount() const;   // the paying places
    float GetScoreProgress(int score) const; // of the target; may exceed 1
    // Null where nothing is paid. Places count from 0 here.
    const MergeRewards* GetRewards(int level, int place) const;
    const MergeRewards* GetRewards(int place) const { return GetRewards(GetCurrentLevel(), place); }
    const MergeRewards* GetRewards() const; // for the player's place
    std::string GetRewardSource() const { return "LocalRanking" + CurrentData.Identifier; }
    TimeSpan GetLeftTime() const { return TimeUntil(CurrentData.finishTicks); }
    TimeSpan GetRoundLeftTime() const { return TimeUntil(CurrentData.finishRoundTicks); }

    // --- Participants (LocalRankingManager_Robots.cpp)
    void UpdateRobot();     // catches up with the clock and ranks; every main window calls it before it reads scores
    RankingUser* GetSelf(); // null without a race
    const RankingUser* GetSelf() const { return const_cast<LocalRankingManager*>(this)->GetSelf(); }
    static std::string GetUserName(const RankingUser& user);
    static int GetUserHead(const RankingUser& user);
    static int GetUserHeadFrame(const RankingUser& user);
    static const RobotConfig& GetRobotConfig(int id);
    static std::string GetRankingUserNextUpdateTime(const RankingUser& user); // for developers

    // --- Windows: these go to the binder (LocalRankingManager.cpp)
    void ShowUI();
    void ShowHelp();
    void DoClickHUD();
    void ShowUILevelUp();
    void ShowUIRobotWin();
    bool IsNeedShowHeadAnim() const { return !CurrentData.hasShowHeadAnim; }
    void SetShowHeadAnim();

    // --- For developers (LocalRankingManager_Develop.cpp)
    void DebugAddScore(int score);
    void DebugRobotWin();
    void SetFinishTime(float second);         // of the race, and of a running round
    void SetFinishOneRoundTime(float second); // of a running round
    void DebugDetectActive();                 // ends the race and looks for another

    LocalRankingUserData CurrentData;
    LocalRankingCurrentSettingData CurrentSettingData;
    std::unique_ptr<RankingScore> CurrentRankingScore; // only during a race; what depends on it ends with it
    std::unique_ptr<LocalRankingUI> CurrentUI;         // of the last race

    // --- Nobody uses these yet: for a race that opens by itself when its round is over.
    bool IsNeedShowResult() const { return m_isRoundTimeout; }
    void AutoPopUI();

private:
    static DateTime Now();
    const RankingSkinConfig& Skin() const { return CurrentSettingData.rankingSkinConfig; }
    TimeSpan TimeUntil(int64_t ticks) const;

    // The week
    void DetectActive();
    bool CheckOpen();
    bool CheckSaved();
    void AfterActive(bool isNew);
    void CheckFinish();
    void BeginStepsAgain();
    void CheckRoundTimeout();
    void AfterFinishPopUp();
    bool HasValidUsers() const;
    Callback<> DuringRace(std::function<void()> work) const;
    void SendChange();

    // Levels
    bool IsPlaying() const; // a level runs: with rounds, also from a round's end until its result is taken
    const LevelConfig* FindLevel(int level) const;
    void CreatRankingLevel(int level);

    // Participants
    std::vector<RankingUser> CreateAllUser(const LevelConfig& levelConfig) const;
    static RankingUser CreateSelf();
    RankingUser RandomRobot(int id, const LevelConfig& levelConfig) const;
    static int GetValueByWeight(const std::vector<LocalRankingSettingData::WeightData>& config);
    static void RefreshRobotNextUpdateTime(RankingUser& robot, bool isFirst);
    void StepRobots();
    void UpdateRobotScore(RankingUser& robot);
    void UpdateRobot_2(); // the rush
    void UpdateAllUserRank();
    void UpdateFinishUserRank(RankingUser& user);
    int GetFinishUserCount() const;

    const RankingVariant& m_variant;
    RankingScreen& m_screen;
    bool m_isActivating = false; // the bundle is on its way
    bool m_isActive = false;
    bool m_isFinish = false; // the race is being ended
    bool m_isRoundTimeout = false;
    bool m_settingError = false; // no further race opens before a restart
};

} // namespace fernhill
