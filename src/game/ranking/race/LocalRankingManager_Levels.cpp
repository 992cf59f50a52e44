/*
 * Decides when points count, when a level is over and what follows. Without rounds, a level is won
 * as soon as the player reaches the target; with rounds, the clock ends it and the result waits to
 * be taken. DoUserWin moves on to the next level, DoRobotWin repeats the current one, and both
 * draw new participants through CreatRankingLevel. A round's end of 0 means that the player has
 * yet to start it.
 */
#include "framework/helpers/GameDebug.h"
#include "game/ranking/race/LocalRankingManager.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

constexpr double SecondsPerMinute = 60;

} // namespace

// ---- Points

bool LocalRankingManager::IsPlaying() const
{
    return m_isActive && !m_isFinish && !IsUserWinAll() && HasConfirmStart();
}

bool LocalRankingManager::CanAddScore() const
{
    // IsPlaying stays true after a round's time is up, so that the robots can still catch up; the
    // player's points need this extra look at the clock.
    return IsPlaying() && (!m_variant.HasRounds() || Now().ticks <= CurrentData.finishRoundTicks);
}

void LocalRankingManager::AddScore(int score)
{
    RankingUser* const self = GetSelf();
    if (!self)
        return;
    self->score += score;
    // With a target of 200, 190 points plus 30 become 200 and the place is fixed. With rounds, the
    // score runs on past the target.
    if (const int target = GetCurrentLevelMaxScore(); !m_variant.HasRounds() && self->score >= target) {
        self->score = target;
        UpdateFinishUserRank(*self);
        CurrentUI->DoAutoPopUI();
    }
    // Comes after the player's place is fixed, so robots that arrive in this pass stand behind. It
    // may also reorder the participants, after which self must not be used.
    UpdateRobot();
}

// ---- Rounds

bool LocalRankingManager::HasConfirmStart() const
{
    return !m_variant.HasRounds() || CurrentData.finishRoundTicks != 0;
}

void LocalRankingManager::DoConfirmStart()
{
    const LevelConfig* const level = FindLevel(GetCurrentLevel());
    if (!m_isActive || !level)
        return;
    CurrentData.finishRoundTicks = Now().AddSeconds(level->durationMin * SecondsPerMinute).ticks;
    m_isRoundTimeout = false;
    for (RankingUser& user : CurrentData.rankingUsers) {
        if (!user.isSelf)
            RefreshRobotNextUpdateTime(user, true);
    }
    Save();
}

// ---- Deciding a level

bool LocalRankingManager::IsUserWin() const
{
    const RankingUser* const self = GetSelf();
    // After the last level the participants stay and the target remains that of the last level.
    // Without the IsUserWinAll test, the level would count as won again.
    return self && !IsUserWinAll() && self->score >= GetCurrentLevelMaxScore();
}

bool LocalRankingManager::IsUserWinAll() const
{
    return GetCurrentLevel() >= GetMaxLevel();
}

bool LocalRankingManager::IsRobotWin() const
{
    if (!m_isActive || IsUserWinAll())
        return false;
    const int places = GetCurrentRewardUserCount();
    if (places == 0)
        GameDebug::LogError("IsRobotWin", "没有配置奖励" + Skin().id);
    // Without the first test, a level with no rewards would be lost at once, since 0 finished
    // users are enough for 0 places.
    return places > 0 && GetFinishUserCount() >= places;
}

bool LocalRankingManager::IsDecided() const
{
    return m_isActive && (m_variant.HasRounds() ? m_isRoundTimeout : IsUserWin());
}

void LocalRankingManager::DoUserWin()
{
    if (!IsDecided())
        return;
    // Read before CreatRankingLevel replaces the participants, whose new player has no place yet.
    const int ranking = GetSelf()->ranking;
    ++CurrentData.currentLevel;
    // Also releases a race whose end has passed, which CheckFinish held for this result.
    CurrentData.finishRoundTicks = 0;
    m_isRoundTimeout = false;
    if (!IsUserWinAll()) {
        CreatRankingLevel(GetCurrentLevel());
        CurrentData.hasPopUpStart = !m_variant.HasRounds(); // each round is confirmed; other winners know their race
    }
    Save();
    SendChange();
    ShuShuSDK::Track_hd_progress(Skin().id, GetCurrentLevel(), ranking);
    CheckPopUpStart();
}

void LocalRankingManager::DoRobotWin()
{
    if (!IsRobotWin())
        return;
    // The player starts again from 0 points, too, as the whole list is replaced.
    CreatRankingLevel(GetCurrentLevel());
    SendChange();
}

void LocalRankingManager::CreatRankingLevel(int level)
{
    // Needs a level that has a row in the table, since the result is dereferenced.
    CurrentData.rankingUsers = CreateAllUser(*FindLevel(level));
    CurrentData.hasShowHeadAnim = false;
    Save();
    GameDebug::Log("LocalRankingManager", Format("重新开启 -- 等级：{0}", level));
}

// ---- The table of the levels

const LocalRankingManager::LevelConfig* LocalRankingManager::FindLevel(int level) const
{
    const std::vector<LevelConfig>& levels = Skin().rankingType.levelConfigs;
    return level >= 0 && level < int(levels.size()) ? &levels[size_t(level)] : nullptr;
}

int LocalRankingManager::GetCurrentLevelMaxScore() const
{
    constexpr int Unknown = 200;
    const int last = GetMaxLevel() - 1; // stays on show when all levels are won
    // With 5 levels all won, the current level is 5 and the row of level 4 is used.
    if (const LevelConfig* const level = FindLevel(std::min(GetCurrentLevel(), last)))
        return level->score;
    GameDebug::LogError("LocalRankingManager", Format("等级配置错误：{0} currentLevel:{1} count:{2}", Skin().name,
                                                      GetCurrentLevel(), Skin().rankingType.levelConfigs.size()));
    return Unknown;
}

int LocalRankingManager::GetCurrentRewardUserCount() const
{
    const LevelConfig* const level = FindLevel(GetCurrentLevel());
    return level ? int(level->rewardList.size()) : 0;
}

float LocalRankingManager::GetScoreProgress(int score) const
{
    return float(score) / float(GetCurrentLevelMaxScore());
}

const MergeRewards* LocalRankingManager::GetRewards(int level, int place) const
{
    const LevelConfig* const config = FindLevel(level);
    return config && place >= 0 && place < int(config->rewardList.size()) ? &config->rewardList[size_t(place)]
                                                                          : nullptr;
}

const MergeRewards* LocalRankingManager::GetRewards() const
{
    const RankingUser* const self = GetSelf();
    // Before the first ranking the place is 0, which becomes -1 here and yields null.
    return self ? GetRewards(self->ranking - 1) : nullptr;
}

} // namespace fernhill
