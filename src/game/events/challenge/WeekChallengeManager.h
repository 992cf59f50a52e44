#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/base/calls/Signal.h"
#include "engine/base/values/Text.h"
#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"
#include "game/core/tables/RewardTables.h"

namespace fernhill {

// Good Deeds. Each day has two ladders of tasks on the counters of the whole day: the first one's run side by side and
// end in the day's gift, the second one's follow each other. Tasks earn week coins, which bring the week's rewards.
class WeekChallengeManager final : public Single<WeekChallengeManager>, public Object {
public:
    using ChallengeType = WeekChallengeSettingData::ChallengeType;
    using ChallengeItem = WeekChallengeSettingData::ChallengeItem;
    using WeekItem = WeekChallengeSettingData::WeekItem;

    // Ticks are of the trusted local clock.
    struct DayData {
        int64_t startTick = 0, endTick = 0;
        std::vector<int> finishIndex; // in the current ladder
        int diamondCount = 0, mergeCount = 0, starCount = 0, taskCount = 0, m_nSendMaterialCarCount = 0;
        bool isFirstLadder = true;
        bool collecedReward = false; // the day's gift
        float difficultyTime = 0;    // only stored

        DESCRIBED(DayData, void, startTick, endTick, finishIndex, diamondCount, mergeCount, starCount, taskCount,
                  m_nSendMaterialCarCount, isFirstLadder, collecedReward, difficultyTime)
    };
    struct WeekData {
        int64_t endTick = 0;
        int weekCoin = 0;
        std::vector<int> collectedReward; // ids

        DESCRIBED(WeekData, void, endTick, weekCoin, collectedReward)
    };
    struct Steps {
        int done = 0, all = 0;

        float Share() const { return all > 0 ? std::min(float(done) / float(all), 1.0f) : 0; }
        std::string Text() const { return Format("{0}/{1}", done, all); }
    };

    WeekChallengeManager();
    void SaveUserData();
    void OnUpdate();

    static bool IsOpenAble();
    static bool IsActive() { return Instance && IsOpenAble(); }
    static void OnPopTipWindow();

    // --- What counts
    void OnUseDiamond(int count) { Count(ChallengeType::UseDiamond, count); }
    void OnGetStar(int count) { Count(ChallengeType::GetStar, count); }
    void OnMergeItem() { Count(ChallengeType::DoMerge, 1); }
    void OnFinishTask() { Count(ChallengeType::FinishTask, 1); }
    void OnSendMaterialCarNum() { Count(ChallengeType::SendMaterialCarNum, 1); }

    // --- The day
    static const WeekChallengeSettingData::DayChallenge& Today(); // of the data's day and the player's A/B level
    std::vector<ChallengeItem> GetPlayingTask() const;
    std::vector<ChallengeItem> GetFinishedTask() const;
    int GetTodayTypeProgress(ChallengeType type) const;
    Steps GetSteps(const ChallengeItem& task) const; // at most its need
    Steps GetFirstLadderSteps() const;
    bool IsGiftReady() const { return !dayData.isFirstLadder && !dayData.collecedReward; }
    void GetDailyChallengeRewrad(); // credits the gift if it is ready, and opens the reward window
    std::string GetDayTimeStr() const;

    // --- The week
    static const std::vector<WeekItem>& WeekRewards();
    bool IsCollected(const WeekItem& reward) const;
    bool CollectedAllWeekGift() const { return !GetNextWeekChallenge(); }
    const WeekItem* GetNextWeekChallenge() const;         // the first that isn't collected
    const WeekItem* GetLastWeekChallenge(int last) const; // so many places before that one, or null
    std::string GetWeekTimeStr() const;

    // --- For developers: WeekChallengeManager_Develop.cpp
    void OnDev(); // brings the open tasks within one step of their end
    void DevReset();
    void OnClickTest(); // the next step of the day: the gift, a task or a new day

    // --- For the views
    static inline Signal<> OnChange; // progress, a claim, a new day or week, or the challenge has opened
    Hook<void(const ChallengeItem&, Completion)> ShowFinishedTask{"WeekChallengeManager.ShowFinishedTask"};
    bool waittingPlayWeekGiftEffect = false; // the last task reached a week reward; the view clears it

    DayData dayData;
    WeekData weekData;

    // --- Nobody uses these yet: for a window that introduces the good deeds once.
    static bool PopedTipWindow(); // the window has been shown once
    static bool NeedPopWindow() { return IsOpenAble() && !PopedTipWindow(); }

private:
    static int DayData::* CounterOf(ChallengeType type);
    static float GetDifficultRatio();
    static void TryAnalyticsStart();

    void CheckEnd();
    void ResetDayData();
    void ResetWeekData();

    void Count(ChallengeType type, int count);
    void CheckTask(ChallengeType type); // postponed while other rewards are credited or shown
    void CheckAllTask();
    void CheckPostponed();
    void FinishTask(const ChallengeItem& item);
    void MarkFinished(const ChallengeItem& item);
    void AddWeekCoins(int coins);

    double m_time = 0;                           // of the next tick, on the game's clock
    bool m_hasOpened = false;                    // in this session
    std::vector<ChallengeType> m_listCheckTypes; // postponed checks
    std::vector<Subscription> m_signals;
};

} // namespace fernhill
