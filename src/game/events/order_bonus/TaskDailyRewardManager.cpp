/*
 * Derives from one stored start time whether the daily period is idle, waiting or running, and
 * hands out the extras of automatic orders. DetectActive alone sets that state; construction, a
 * level-up, the end of the countdown, the developer reset and StartCountDown all lead to it.
 * Extras are stored as indices into the settings table, so bands and pools must keep their order
 * for a stored index to go on meaning the same reward.
 */
#include "game/events/order_bonus/TaskDailyRewardManager.h"

#include "bundles/GameBundleManager.h"
#include "framework/app/GameApp.h"
#include "framework/states/StateUI.h"
#include "framework/time/CountDownManager.h"
#include "framework/time/Period.h"
#include "framework/wiring/MessageCenter.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/ModuleSwitch.h"
#include "game/core/util/GameRandom.h"
#include "game/core/util/NameFamily.h"
#include "game/events/order_bonus/TaskDailyRewardSettingData.h"
#include "game/events/order_bonus/UITaskDailyReward.h"
#include "game/hud/Places.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

constexpr char KEY_ARCHIVE[] = "TaskDailyRewardArchive";
const std::string KEY_COUNTDOWN = "TaskDailyRewardCountDown"; // a string, so that asking for it allocates nothing
constexpr char Bundle[] = "ui/ui_taskdailyreward";
constexpr auto Local = CountDownManager::CountDownType::Local;
constexpr int BandsPerParcel = 2, PopOrder = -101;

const TaskDailyRewardSettingData& Setting()
{
    return *TaskDailyRewardSettingData::Instance;
}

int ParcelOf(int band)
{
    // Integer division lets two neighbouring bands share a picture: bands 0 and 1 give 1, bands 2
    // and 3 give 2.
    return band / BandsPerParcel + 1;
}

const NameFamily Parcels{NameFamily::Picture, "task_gift_{0}",
                         [] { return NameFamily::Numbers(1, ParcelOf(int(Setting().taskRewards.size()) - 1))(); }};

TimeSpan Length()
{
    return TimeSpan::Seconds(Setting().duration * 60.0);
}

// It must end on the day on which it starts.
bool FitsIntoToday()
{
    return Length() < TimeLeftToday();
}

// The first band that fits, else band 0.
int BandOf(int value)
{
    const auto& bands = Setting().taskRewards;
    const auto found = std::ranges::find_if(bands, [value](const TaskDailyRewardSettingData::TaskReward& band) {
        // An upper bound of 0 or less means no limit. With bands 1 to 50 and 51 to 0, a value of
        // 70 fails the first and fits the second, which gives 1; a value of 0 fits neither and
        // falls back to band 0.
        return band.minValue <= value && (band.maxValue <= 0 || value <= band.maxValue);
    });
    return found == bands.end() ? 0 : int(found - bands.begin());
}

} // namespace

TaskDailyRewardManager::TaskDailyRewardManager()
    : Single("重复的单例：TaskDailyRewardManager"), m_archive(ArchiveLoader::Load<UserArchive>(KEY_ARCHIVE))
{
    DetectActive();
}

void TaskDailyRewardManager::SaveUserData()
{
    ArchiveLoader::Save(KEY_ARCHIVE, m_archive);
}

void TaskDailyRewardManager::ResetDataByDev()
{
    // A start time of 0 puts the last period far into the past, so DetectActive sees a new day.
    m_archive = {};
    DetectActive();
}

// ---- The period

void TaskDailyRewardManager::DetectActive()
{
    m_isActive = m_countdownStart = false;
    if (!ModuleSwitch::Instance->TaskDailyReward.IsActive() || LocalUser::Current()->MergeLevel() < Setting().openLevel)
        return;

    const DateTime now = GameApp::ProtectLocalTime(), start{m_archive.startTicks};
    const Period period{start, start + Length()};
    // The end of the last period decides: one that ended today at 11:00 blocks another until
    // midnight, while an empty archive counts as a new day.
    const bool isNewDay = DayMark{period.end}.IsOver(now);
    if (period.Runs(now)) {
        m_isActive = m_countdownStart = true;
        DetectAgainIn(period.Left(now));
    } else if (isNewDay && FitsIntoToday()) {
        // No countdown is started here, since it is StartCountDown, and not the passing of time,
        // that turns waiting into running.
        m_isActive = true;
        Announce();
    } else {
        DetectAgainIn(TimeLeftToday());
    }
    MessageCenter::SendMessage(MessageName::ON_TASK_DAILY_REWARD_STATE_CHANGE);
}

void TaskDailyRewardManager::DetectAgainIn(TimeSpan time)
{
    CountDownManager& countDowns = *CountDownManager::Instance;
    // One key serves two purposes, the end of a running period and the next look at midnight. Its
    // text is therefore the time left of the period only while IsActive holds.
    countDowns.StartCountDown(KEY_COUNTDOWN, time.TotalSeconds(), Local);
    countDowns.OnComplete(KEY_COUNTDOWN, Local, {this, &TaskDailyRewardManager::DetectActive});
}

// The player may come to the board much later; too late in the evening, the announcement waits for the morning.
void TaskDailyRewardManager::Announce()
{
    MapPopManager::Instance->Add("UITaskDailyReward")
        .SetPriority(MapPopManager::PopPriority::Normal)
        .SetOrder(PopOrder)
        .SetPlace(MapPopManager::PopPlace::OnlyMerge)
        .SetCondition([this] {
            // The fit was checked when the announcement was queued, but time has passed since.
            // With a duration of 60 minutes it fails from 23:00 on, because Length must be
            // strictly less than what is left of the day.
            return IsWaiting() && FitsIntoToday() && IsMainBoardPlaying() && GameBundleManager::HasLoaded(Bundle);
        })
        .SetPop({this, [] { Windows().Pop<UITaskDailyReward>(); }});
}

void TaskDailyRewardManager::StartCountDown()
{
    // Replacing the whole archive also drops the orders' stored extras, so each order draws a new
    // one in this period.
    m_archive = {.startTicks = GameApp::ProtectLocalTime().ticks};
    GameRewardManager::Instance->SaveAtFrameEnd();
    DetectActive();
}

std::string TaskDailyRewardManager::GetCountdownStr() const
{
    return CountDownManager::Instance->GetCountDownStandardStr(KEY_COUNTDOWN, Local);
}

// ---- Extras

int TaskDailyRewardManager::GetRewardIndex(const MergeTask::TaskItem& taskItem)
{
    if (const int* const assigned = m_archive.rewards.Find(taskItem.id))
        return *assigned;
    return m_archive.rewards[taskItem.id] = GenRewardIndex(BandOf(MergeTaskManager::GetTaskValue(taskItem)));
}

// A pool's last reward is drawn only during a card season.
int TaskDailyRewardManager::GenRewardIndex(int band)
{
    // In band 2 with five rewards, first is 200; the draw gives 200 to 204 during a card season
    // and 200 to 203 otherwise.
    const int first = band * IndicesPerBand, size = int(GetPoolRewards(first).size());
    return first + GameRandom::Range(0, BoardHub::Instance->IsCardSeasonActive() ? size : size - 1);
}

std::string TaskDailyRewardManager::GetRewardIcon(int index)
{
    return Parcels(ParcelOf(index / IndicesPerBand));
}

std::span<const MergeReward> TaskDailyRewardManager::GetPoolRewards(int index)
{
    const auto& bands = Setting().taskRewards;
    const size_t band = size_t(index / IndicesPerBand);
    // The sign is tested on the index itself, because -1 / 100 is 0 and would pass as band 0.
    return index >= 0 && band < bands.size() ? std::span(bands[band].rewards) : std::span<const MergeReward>();
}

const MergeReward* TaskDailyRewardManager::GetRewardByIndex(int index) const
{
    const std::span<const MergeReward> pool = GetPoolRewards(index);
    const size_t position = size_t(index % IndicesPerBand);
    return m_isActive && position < pool.size() ? &pool[position] : nullptr;
}

const MergeReward* TaskDailyRewardManager::GetTaskReward(int taskId) const
{
    const int* const index = m_archive.rewards.Find(taskId);
    return index ? GetRewardByIndex(*index) : nullptr;
}

// Crediting saves the game at the end of the frame, so the reward and its removal reach the disk together.
void TaskDailyRewardManager::TrySendReward(int taskId)
{
    const MergeReward* const reward = GetTaskReward(taskId);
    if (!reward)
        return;
    // The band must be read before the entry is removed. The reward pointer survives the removal,
    // as it points into the settings table and not into the archive.
    const int band = m_archive.rewards.At(taskId) / IndicesPerBand;
    m_archive.rewards.Remove(taskId);
    reward->Accept("TaskDailyReward");
    ShuShuSDK::Track_TaskDailyReward(band);
}

} // namespace fernhill
