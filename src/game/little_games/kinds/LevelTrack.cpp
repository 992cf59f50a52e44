/*
 * Keeps the points and the level of one game and pays each level's rewards as it is finished.
 * AddExp adds points and calls FinishLevel for as long as they fill the current level, and the
 * getters derive progress from the same two numbers. Both are references into the saved record, so
 * a change here changes that record directly. The theme and the levels are held by reference too
 * and must outlive the track.
 */
#include "game/little_games/kinds/LevelTrack.h"

#include "engine/base/values/Text.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/little_games/game/LittleGameTheme.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

LevelTrack::LevelTrack(std::string gameName, const LittleGameTheme& theme, const std::vector<LittleGameLevel>& levels,
                       int& exp, int& level)
    : m_gameName(std::move(gameName)), m_theme(theme), m_levels(levels), m_exp(exp), m_level(level)
{
}

bool LevelTrack::AddExp(int amount)
{
    if (IsFinished())
        return false;
    m_exp += amount;
    // One amount can finish several levels. With levels of 10 and 20 and 8 points saved, adding 25
    // gives 33, then 23, then 3 with both finished. IsFinished is asked first because Current
    // falls back to the last level, which would otherwise pay again.
    while (!IsFinished() && m_exp >= Current().exp)
        FinishLevel();
    return true;
}

void LevelTrack::FinishLevel()
{
    // Taken before m_level rises, since Current depends on it.
    const LittleGameLevel& level = Current();
    for (const MergeReward& reward : level.rewards) {
        if (reward.type == MergeReward::RewardType::CardPackage)
            RewardHub::Instance->SetCanPopUICardPackage(false); // until the level's rewards were shown
        reward.Accept("LittleGameLevel");
    }
    m_exp -= level.exp;
    ++m_level;
    // A tenth for each finished level, however many levels there are: 3 finished are sent as 0.3.
    ShuShuSDK::Track_LittleGame_Progress(m_gameName, float(m_level) * 0.1f);
}

const LittleGameLevel& LevelTrack::Current() const
{
    // Needs at least one level, as the size minus one would wrap around for an empty list.
    return m_levels[std::min(size_t(m_level), m_levels.size() - 1)];
}

float LevelTrack::GetLevelProgress() const
{
    return IsFinished() ? 1 : float(m_exp) / float(Current().exp);
}

std::string LevelTrack::GetLevelProgressStr() const
{
    return Format("{0} /{1}", IsFinished() ? Current().exp : m_exp, Current().exp);
}

std::string LevelTrack::GetLevelStr() const
{
    return ToText(IsFinished() ? m_level : m_level + 1);
}

float LevelTrack::GetRewardProgress() const
{
    // With 4 levels, one finished and the next half full, this is (0.5 + 1) / 4 = 0.375.
    return IsFinished() ? 1 : (GetLevelProgress() + float(m_level)) / float(m_levels.size());
}

int LevelTrack::GetRewardBoxId() const
{
    return m_theme.GetRewardBoxId() + Current().boxId;
}

int LevelTrack::GetRewardBoxId(int index) const
{
    return m_theme.GetRewardBoxId() + m_levels.at(size_t(index)).boxId;
}

const std::vector<MergeReward>* LevelTrack::GetLevelRewards() const
{
    return IsFinished() ? nullptr : &Current().rewards;
}

int LevelTrack::GetLastLevelExp() const
{
    // Needs a finished level: at level 0 the index is out of range and at() throws.
    return m_levels.at(size_t(m_level - 1)).exp;
}

} // namespace fernhill
