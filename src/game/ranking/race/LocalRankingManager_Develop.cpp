/*
 * Lets developers push a race forward: points, a robot's arrival, the end times and the end
 * itself, through the same methods that play uses.
 */
#include "game/ranking/race/LocalRankingManager.h"

namespace fernhill {

void LocalRankingManager::DebugAddScore(int score)
{
    if (CanAddScore())
        AddScore(score);
}

void LocalRankingManager::DebugRobotWin()
{
    const auto robot = std::ranges::find_if(CurrentData.rankingUsers,
                                            [](const RankingUser& user) { return !user.isSelf && !user.hasFinished; });
    if (!CanAddScore() || robot == CurrentData.rankingUsers.end())
        return;
    // The score goes to the target first, as for a robot that arrives by its own steps.
    robot->score = GetCurrentLevelMaxScore();
    UpdateFinishUserRank(*robot);
}

void LocalRankingManager::SetFinishTime(float second)
{
    if (!m_isActive)
        return;
    CurrentData.finishTicks = Now().AddSeconds(second).ticks;
    // A running round would otherwise hold the race open beyond its new end.
    SetFinishOneRoundTime(second);
}

void LocalRankingManager::SetFinishOneRoundTime(float second)
{
    if (!m_isActive || CurrentData.finishRoundTicks == 0)
        return;
    CurrentData.finishRoundTicks = Now().AddSeconds(second).ticks;
    Save();
}

void LocalRankingManager::DebugDetectActive()
{
    if (m_isActive)
        AfterFinishPopUp();
}

} // namespace fernhill
