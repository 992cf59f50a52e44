/*
 * Turns the game's signals into counters for the day and pays for tasks as the counters reach
 * their needs. A signal goes through Count to CheckTask, which calls FinishTask for each reached
 * task; that marks it, credits its rewards and adds week coins, which may bring week rewards.
 * While other rewards are in progress, the check is only noted in m_listCheckTypes, and OnUpdate
 * retries it later. CheckEnd replaces the data of a past day or week and has to run before the
 * counters are used. Views follow OnChange, and ShowFinishedTask answers through a completion that
 * checks all types again.
 */
#include "game/events/challenge/WeekChallengeManager.h"

#include "engine/base/time/FrameTime.h"
#include "engine/base/values/Lists.h"
#include "framework/app/GameApp.h"
#include "framework/save/DB.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/RewardLoader.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"
#include "game/core/schedule/ActivityManager.h"
#include "game/core/schedule/WeekPeriod.h"
#include "game/core/tables/ABTestSettingData.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/tables/ModuleSwitch.h"
#include "game/core/text/StringHelper.h"
#include "game/hud/rewards/UINewItem.h"
#include "services/analytics/AnalyticsManager.h"

namespace fernhill {

namespace {

constexpr char DayKey[] = "WeekChallengeDayData", WeekKey[] = "WeekChallengeWeekData";
constexpr char PopTipKey[] = "WeekChallenge_PopTip";
constexpr char DB_HasAnalyticsOpen_DayChallenge[] = "HasAnalyticsOpen_DayChallenge";

// Finishing a task ends the reward flow, which would empty another caller's reward window.
bool MustPostpone()
{
    UIWindowManager* const windows = UIWindowManager::Instance.Get(); // null without a screen
    const RewardFlow flow = GameRewardManager::Instance->Flow();
    return flow == RewardFlow::HasSavedToLocal || flow == RewardFlow::PlayAnimation ||
           (windows && windows->IsActive<UINewItem>()) || BoardHub::Instance->IsCarWindowOpen();
}

// The result stops at zero, so a view that asks between the end and the next CheckEnd doesn't get
// a negative time.
std::string TimeUntil(int64_t endTick)
{
    const TimeSpan left = DateTime{endTick} - GameApp::ProtectLocalTime();
    return StringHelper::GetTimeCountDownHideSescondString(std::max(left, TimeSpan()));
}

WeekPeriod ThisWeek()
{
    return {WeekPeriod::Monday, TimeSpan::Days(7)};
}

void LogStep(std::string_view step, size_t index)
{
    AnalyticsManager::LogEvent<AnalyticsGA>(Format("WeekChallenge:{0}:{1}", step, index));
}

} // namespace

// The saved data is loaded before the subscriptions, so a signal can't count into data that a load
// would then replace.
WeekChallengeManager::WeekChallengeManager()
    : Single("重复的单例：WeekChallengeManager"),
      dayData(ArchiveLoader::Load<DayData>(DayKey)),
      weekData(ArchiveLoader::Load<WeekData>(WeekKey))
{
    using Self = WeekChallengeManager;
    m_signals.push_back(LocalUser::Current()->OnUseDiamond.Subscribe({this, &Self::OnUseDiamond}));
    m_signals.push_back(LocalUser::Current()->OnAddStar.Subscribe({this, &Self::OnGetStar}));
    m_signals.push_back(BoardHub::Instance->OnMerge.Subscribe({this, &Self::OnMergeItem}));
    m_signals.push_back(MergeTaskManager::OnTaskFinish.Subscribe({this, &Self::OnFinishTask}));
    m_signals.push_back(BoardHub::Instance->OnCarSent.Subscribe({this, &Self::OnSendMaterialCarNum}));
    // The save may come from an earlier day or week.
    CheckEnd();
}

void WeekChallengeManager::SaveUserData()
{
    ArchiveLoader::Save(DayKey, dayData);
    ArchiveLoader::Save(WeekKey, weekData);
}

bool WeekChallengeManager::IsOpenAble()
{
    return LocalUser::Current()->MergeLevel() >= WeekChallengeSettingData::Instance->OpenLevel &&
           ModuleSwitch::Instance->WeekChallenge.IsActive() &&
           ActivityManager::Instance->IsActive(ActivityIdentifier::WeekChallenge);
}

bool WeekChallengeManager::PopedTipWindow()
{
    return DB::GetInt(PopTipKey) == 1;
}

void WeekChallengeManager::OnPopTipWindow()
{
    DB::SetInt(PopTipKey, 1);
}

// Works at most once a second, although it may be called each frame: after a tick at 10.4 the next
// one comes at 11.4 or later.
void WeekChallengeManager::OnUpdate()
{
    const double now = FrameTime();
    if (now < m_time)
        return;
    m_time = now + 1;
    // Stands before the test for being open, so days and weeks also change while the challenge is
    // closed.
    CheckEnd();
    if (!IsOpenAble())
        return;
    // The flag is never lowered again, so closing and reopening within a session doesn't repeat
    // this step.
    if (!std::exchange(m_hasOpened, true)) {
        CheckAllTask(); // postponed checks aren't saved
        OnChange();
    }
    CheckPostponed();
    TryAnalyticsStart();
}

// Keeps a mark in the DB that the challenge was open today. CheckEnd deletes it on a new day, so
// it is written once per day at most.
void WeekChallengeManager::TryAnalyticsStart()
{
    if (!DB::HasKey(DB_HasAnalyticsOpen_DayChallenge) && IsOpenAble())
        DB::SetInt(DB_HasAnalyticsOpen_DayChallenge, 1);
}

// ---- Days and weeks

// Runs before every count and claim too: from midnight on, the old counters would meet the new day's tasks.
void WeekChallengeManager::CheckEnd()
{
    const DateTime now = GameApp::ProtectLocalTime();
    ThisWeek().CorrectEnd(weekData.endTick, now);
    // Both answers are taken before either reset, and a week ends exactly on its end tick: with
    // `<=`, that tick already belongs to the new week.
    const bool isNewDay = DayMark{{dayData.startTick}}.IsOver(now), isNewWeek = weekData.endTick <= now.ticks;
    if (isNewDay) {
        ResetDayData();
        DB::DeleteKey(DB_HasAnalyticsOpen_DayChallenge);
        // Sets the mark again at once if the challenge is open, without waiting for the next tick.
        TryAnalyticsStart();
    }
    if (isNewWeek)
        ResetWeekData();
    if (isNewDay || isNewWeek)
        OnChange();
}

// The whole struct is replaced, so fields not named here return to their defaults: counters at 0,
// no finished tasks and the first ladder. A gift that wasn't claimed goes with the old day.
void WeekChallengeManager::ResetDayData()
{
    const DateTime today = GameApp::ProtectLocalTime().Midnight();
    dayData = {.startTick = today.ticks, .endTick = today.AddDays(1).ticks, .difficultyTime = GetDifficultRatio()};
}

void WeekChallengeManager::ResetWeekData()
{
    weekData = {.endTick = ThisWeek().end.ticks};
}

// A level below the opening one counts as the opening one: with OpenLevel 10, a player of level 7
// gets the ratio of level 10.
float WeekChallengeManager::GetDifficultRatio()
{
    const WeekChallengeSettingData& table = *WeekChallengeSettingData::Instance;
    const int level = std::max(table.OpenLevel, LocalUser::Current()->MergeLevel());
    return AutoTaskSettingData::Instance->defaultRatio * float(level) * table.GetStarRatio;
}

std::string WeekChallengeManager::GetDayTimeStr() const
{
    return TimeUntil(dayData.endTick);
}

std::string WeekChallengeManager::GetWeekTimeStr() const
{
    return TimeUntil(weekData.endTick);
}

// ---- Today's tasks

const WeekChallengeSettingData::DayChallenge& WeekChallengeManager::Today()
{
    // Goes by the day of the data instead of the clock, so tasks and counters stay together in the
    // moment between midnight and CheckEnd.
    return EnergyABTestConfig::Instance->GetWeekChallengeDayConfig(DateTime{Instance->dayData.startTick});
}

std::vector<WeekChallengeManager::ChallengeItem> WeekChallengeManager::GetPlayingTask() const
{
    const std::vector<ChallengeItem>& ladder = dayData.isFirstLadder ? Today().ladder1 : Today().ladder2;
    std::vector<ChallengeItem> open;
    // The first ladder gives all its unfinished tasks, the second stops at the first one found.
    // With finishIndex {1} and three tasks, the first ladder gives 0 and 2, the second only 0.
    for (size_t i = 0; i < ladder.size() && (dayData.isFirstLadder || open.empty()); ++i) {
        if (!Contains(dayData.finishIndex, int(i)))
            open.push_back(ladder[i]);
    }
    return open;
}

std::vector<WeekChallengeManager::ChallengeItem> WeekChallengeManager::GetFinishedTask() const
{
    const std::vector<ChallengeItem>& ladder = dayData.isFirstLadder ? Today().ladder1 : Today().ladder2;
    // finishIndex speaks of the current ladder only, so once the second one runs, the whole first
    // ladder is put in front.
    std::vector<ChallengeItem> finished = dayData.isFirstLadder ? std::vector<ChallengeItem>() : Today().ladder1;
    for (const int index : dayData.finishIndex) {
        // The cast turns a negative index into a huge one, so this single test skips saved indexes
        // on either side of the ladder.
        if (size_t(index) < ladder.size())
            finished.push_back(ladder[size_t(index)]);
    }
    return finished;
}

// A pointer to the member lets reading, counting and the developer commands share one mapping. A
// new type needs its own case here, or it counts as a merge.
int WeekChallengeManager::DayData::* WeekChallengeManager::CounterOf(ChallengeType type)
{
    switch (type) {
    case ChallengeType::UseDiamond: return &DayData::diamondCount;
    case ChallengeType::GetStar: return &DayData::starCount;
    case ChallengeType::FinishTask: return &DayData::taskCount;
    case ChallengeType::SendMaterialCarNum: return &DayData::m_nSendMaterialCarCount;
    default: return &DayData::mergeCount;
    }
}

int WeekChallengeManager::GetTodayTypeProgress(ChallengeType type) const
{
    return dayData.*CounterOf(type);
}

WeekChallengeManager::Steps WeekChallengeManager::GetSteps(const ChallengeItem& task) const
{
    return {std::min(GetTodayTypeProgress(task.type), task.needCount), task.needCount};
}

// Moving to the second ladder empties finishIndex, so from then on the first one is reported as
// full.
WeekChallengeManager::Steps WeekChallengeManager::GetFirstLadderSteps() const
{
    const int size = int(Today().ladder1.size());
    return {dayData.isFirstLadder ? int(dayData.finishIndex.size()) : size, size};
}

void WeekChallengeManager::Count(ChallengeType type, int count)
{
    if (!IsOpenAble())
        return;
    CheckEnd();
    dayData.*CounterOf(type) += count;
    CheckTask(type);
    // Sent even if no task was finished, because the progress has changed.
    OnChange();
}

void WeekChallengeManager::CheckTask(ChallengeType type)
{
    if (MustPostpone()) {
        // One entry per type is enough: the later check compares the whole counter, however many
        // counts came in meanwhile.
        if (!Contains(m_listCheckTypes, type))
            m_listCheckTypes.push_back(type);
        return;
    }
    CheckEnd();
    const auto isReached = [&](const ChallengeItem& task) {
        // The counters run through both ladders. With 40 merges done, a second ladder that starts
        // with 30 merges has its first task reached as soon as it opens.
        return task.type == type && GetTodayTypeProgress(type) >= task.needCount;
    };
    for (;;) { // a finish may finish others, so the open tasks are looked up anew
        const std::vector<ChallengeItem> open = GetPlayingTask();
        const auto reached = std::ranges::find_if(open, isReached);
        if (reached == open.end())
            return;
        // `open` holds copies, so the task stays valid while FinishTask changes the day's data.
        FinishTask(*reached);
    }
}

// Needed after a finish as well: the next task of the second ladder may be of another type whose
// counter is already high enough, and CheckTask looks at one type only.
void WeekChallengeManager::CheckAllTask()
{
    for (const EnumEntry& type : DescribeEnum(TagOf<ChallengeType>))
        CheckTask(ChallengeType(type.value));
}

void WeekChallengeManager::CheckPostponed()
{
    const bool isWindowOpen = UIWindowManager::Instance && !UIWindowManager::Instance->IsNoUIWindows();
    if (isWindowOpen || GameRewardManager::Instance->m_bMaterialCarReward)
        return;
    // The list is emptied before the loop, so a check that is postponed again goes into the new
    // list and not into the one being walked.
    for (const ChallengeType type : std::exchange(m_listCheckTypes, {}))
        CheckTask(type);
}

void WeekChallengeManager::FinishTask(const ChallengeItem& item)
{
    // Comes before the rewards, so a check that starts while they are credited no longer finds
    // this task open.
    MarkFinished(item);
    item.rewards.Accept("ChallengeDayTask");
    // Comes before Finished, so week rewards reached by these coins are accepted before the reward
    // flow ends.
    AddWeekCoins(item.weekCoinCount);
    GameRewardManager::Instance->Finished();
    GameRewardManager::Instance->SaveAtFrameEnd();
    // The other types are checked when the view reports that it is done, so a following task is
    // celebrated after this one.
    ShowFinishedTask(item, {this, [this] { CheckAllTask(); }});
    OnChange();
}

// Notes the task's index in finishIndex, and moves on to the second ladder when the first is full.
void WeekChallengeManager::MarkFinished(const ChallengeItem& item)
{
    std::vector<int>& finished = dayData.finishIndex;
    if (!dayData.isFirstLadder) {
        int next = 0;
        // The lowest free index is the task that GetPlayingTask offers: after {0, 1} it is 2.
        while (Contains(finished, next))
            ++next;
        LogStep("DaySecondFinish", size_t(next));
        return finished.push_back(next);
    }
    const std::vector<ChallengeItem>& ladder = Today().ladder1;
    for (size_t i = 0; i < ladder.size(); ++i) {
        // A task doesn't bring its index, so it is found by type and need. Skipping finished ones
        // lets two equal tasks be marked one after the other.
        if (ladder[i].type == item.type && ladder[i].needCount == item.needCount && !Contains(finished, int(i))) {
            LogStep("DayFirstFinish", i);
            finished.push_back(int(i));
            break;
        }
    }
    if (finished.size() >= ladder.size()) {
        // IsGiftReady becomes true through these two flags. The indexes are cleared because they
        // would now point into the second ladder.
        dayData.isFirstLadder = dayData.collecedReward = false;
        finished.clear();
    }
}

void WeekChallengeManager::GetDailyChallengeRewrad()
{
    constexpr int GiftBoxId = 4;
    CheckEnd();
    // A claim after midnight ends here, because CheckEnd has just gone back to the first ladder.
    if (!IsGiftReady())
        return;
    // Set before the gift is credited, so a repeated claim finds nothing ready.
    dayData.collecedReward = true;
    Today().dailyReward.Accept("ChallengeDayGift");
    GameRewardManager::Instance->BoxId(GiftBoxId).BoxType(0).Show(GameRewardManager::WindowMode::Pop);
    OnChange();
}

// ---- The week's rewards

const std::vector<WeekChallengeManager::WeekItem>& WeekChallengeManager::WeekRewards()
{
    return RewardLoader::GetWeekChallengeWeekConfig().weekRewards;
}

bool WeekChallengeManager::IsCollected(const WeekItem& reward) const
{
    return Contains(weekData.collectedReward, reward.id);
}

const WeekChallengeManager::WeekItem* WeekChallengeManager::GetNextWeekChallenge() const
{
    const auto next = std::ranges::find_if(WeekRewards(), [this](const WeekItem& each) { return !IsCollected(each); });
    return next == WeekRewards().end() ? nullptr : &*next;
}

const WeekChallengeManager::WeekItem* WeekChallengeManager::GetLastWeekChallenge(int last) const
{
    const WeekItem* const next = GetNextWeekChallenge();
    // The pointers lie in one vector, so their difference is the index. With the next reward at
    // index 3, `last` 2 gives index 1 and `last` 4 gives null; null also comes when all are
    // collected.
    return next && next - WeekRewards().data() >= last ? next - last : nullptr;
}

// Coins are compared as a sum and not spent, so one task can reach several rewards: 8 coins and 5
// more bring those at 10 and at 12. After the last reward, coins are no longer added.
void WeekChallengeManager::AddWeekCoins(int coins)
{
    if (CollectedAllWeekGift())
        return;
    weekData.weekCoin += coins;
    for (size_t i = 0; i < WeekRewards().size(); ++i) {
        const WeekItem& reward = WeekRewards()[i];
        if (reward.needCount > weekData.weekCoin || IsCollected(reward))
            continue;
        weekData.collectedReward.push_back(reward.id);
        LogStep("WeekFinish", i);
        reward.rewards.Accept("ChallengeWeekTask");
        waittingPlayWeekGiftEffect = true;
    }
}

} // namespace fernhill
