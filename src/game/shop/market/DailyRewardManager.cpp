/*
 * Keeps one claimed flag for each daily gift in an archive, together with the day that the flags
 * belong to. CheckRewardState starts a new day's flags, and SendReward credits a gift, sets its
 * flag through SetState and then shows the reward. Listeners hear of both changes through
 * ON_DAILY_REWARD_CHANGE.
 */
#include "game/shop/market/DailyRewardManager.h"

#include "framework/app/GameApp.h"
#include "framework/time/Period.h"
#include "framework/wiring/MessageCenter.h"
#include "game/board/play/TutorialGate.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/RewardLoader.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/ModuleSwitch.h"

namespace fernhill {

namespace {
constexpr char ArchiveKey[] = "DailyRewardArchive";
} // namespace

DailyRewardManager::DailyRewardManager()
    : Single("重复的单例：DailyRewardManager"), m_archive(ArchiveLoader::Load<UserArchive>(ArchiveKey))
{
    CheckRewardState();
}

bool DailyRewardManager::IsActive()
{
    return LocalUser::Current()->MergeLevel() >= ShopSettingData::Instance->dailyReward.openLevel &&
           ModuleSwitch::Instance->DailyReward.IsActive();
}

void DailyRewardManager::CheckRewardState()
{
    const DateTime now = GameApp::ProtectLocalTime();
    if (!DayMark{{m_archive.lastDate}}.IsOver(now))
        return;
    // Midnight is stored, not the moment of the check, so the mark stands for the whole day.
    m_archive.lastDate = now.Midnight().ticks;
    // The flags take the table's size here, once a day. If the table grows from 2 to 3 gifts
    // during the day, index 2 has no flag and counts as claimed until the next renewal. The new
    // flags are not saved at this point; SetState writes them with the first claim.
    m_archive.claimedState.assign(RewardLoader::GetDailyRewards().size(), false);
    MessageCenter::SendMessage(MessageName::ON_DAILY_REWARD_CHANGE);
}

const MergeReward* DailyRewardManager::GetReward(int index)
{
    const std::vector<MergeReward>& rewards = RewardLoader::GetDailyRewards();
    if (index >= 0 && index < std::ssize(rewards))
        return &rewards[index];
    Log::Error("DailyRewardManager", "未找到奖励配置，Index:" + ToText(index));
    return nullptr;
}

bool DailyRewardManager::IsClaimed(int index) const
{
    // An index without a flag counts as claimed, so it is not offered; HasState also guards the
    // access to the vector.
    return !HasState(index) || m_archive.claimedState[index];
}

int DailyRewardManager::GetDailyRewardCount() const
{
    return IsActive() ? int(std::ranges::count(m_archive.claimedState, false)) : 0;
}

void DailyRewardManager::SendReward(int index, const std::string& source)
{
    // Checks the index but not the flag: callers ask IsClaimed first, as DailyDealBoard does.
    const MergeReward* const reward = GetReward(index);
    if (!reward)
        return;
    // The source is a prefix, so "Free:" is recorded as "Free:DailyReward".
    reward->Accept(source + "DailyReward");
    SetState(index, true);
    TutorialGate::Current().OnDone(Skill::TakeDailyGift);
    // Other rewards open the reward display and end here. An item goes on without it, and the gift
    // button is refreshed instead.
    if (reward->type != MergeReward::RewardType::MergeItem)
        return GameRewardManager::Instance->Show(UIWindowManager::WindowMode::Normal);
    GameRewardManager::Instance->Finished();
    HudHub::Instance->RefreshGiftBtn(false);
}

void DailyRewardManager::SetState(int index, bool state)
{
    if (!HasState(index))
        return;
    m_archive.claimedState[index] = state;
    ArchiveLoader::Save(ArchiveKey, m_archive);
    MessageCenter::SendMessage(MessageName::ON_DAILY_REWARD_CHANGE);
}

} // namespace fernhill
