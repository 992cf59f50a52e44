/*
 * Creates the participants, moves the robots along with the clock and gives out the places. Each
 * robot stores when its next step is due, so UpdateRobot can make up for any time the game was
 * closed: it replays the due steps, perhaps lets one robot rush, ranks everybody, saves and tells
 * the listeners. Without rounds, reaching the target fixes a place for good; with rounds, scores
 * run on and places follow them until the round is over.
 */
#include "framework/helpers/AppExtensions.h"
#include "framework/helpers/GameDebug.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/SkinManager.h"
#include "game/core/tables/Tiers.h"
#include "game/core/text/Localization.h"
#include "game/core/util/GameRandom.h"
#include "game/ranking/race/FakeNameManager.h"
#include "game/ranking/race/LocalRankingManager.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "LocalRankingManager";
constexpr double SecondsPerMinute = 60;

int Draw(int min, int max) // both are possible
{
    // The upper bound of Range is excluded, so Draw(3, 5) asks for Range(3, 6).
    return GameRandom::Range(min, max + 1);
}

} // namespace

// ---- Who takes part

std::vector<LocalRankingManager::RankingUser> LocalRankingManager::CreateAllUser(const LevelConfig& levelConfig) const
{
    // The player keeps the default id 0 and robots count from 1, which HasValidUsers relies on
    // when the race is resumed.
    std::vector<RankingUser> users{CreateSelf()};
    for (int id = 1; id < m_variant.userCount; ++id)
        users.push_back(RandomRobot(id, levelConfig));
    return users;
}

LocalRankingManager::RankingUser LocalRankingManager::CreateSelf()
{
    // A snapshot for the save; GetUserName and the head getters ask for the player's current
    // values instead.
    return {.isSelf = true,
            .name = LocalUser::Current()->NickName(),
            .head = SkinManager::Instance->GetHeadId(),
            .headFrame = SkinManager::Instance->GetFrameId()};
}

// With rounds, its first step is planned when the player starts the round.
LocalRankingManager::RankingUser LocalRankingManager::RandomRobot(int id, const LevelConfig& levelConfig) const
{
    RankingUser robot{.id = id,
                      .robotLevelId = GetValueByWeight(levelConfig.robotWeightList.weightDatas),
                      .name = FakeNameManager::Instance->GetFakeName(),
                      .head = SkinManager::Instance->GetRandomHeadId(),
                      .headFrame = SkinManager::Instance->GetRandomFrameId()};
    if (!m_variant.HasRounds())
        RefreshRobotNextUpdateTime(robot, true);
    return robot;
}

int LocalRankingManager::GetValueByWeight(const std::vector<LocalRankingSettingData::WeightData>& config)
{
    int total = 0;
    for (const auto& entry : config)
        total += entry.percent;
    // The weights needn't add up to 100. With 20, 50 and 30, a draw of 65 passes the first entry,
    // leaves 45 and falls into the second.
    int drawn = GameRandom::Range(0, total);
    for (const auto& entry : config) {
        if (drawn < entry.percent)
            return entry.level;
        drawn -= entry.percent;
    }
    GameDebug::LogError("GetValueByWeight", "获取权重值错误");
    return config.empty() ? 0 : config.front().level;
}

const LocalRankingManager::RobotConfig& LocalRankingManager::GetRobotConfig(int id)
{
    // Static, because a reference to it may be returned.
    static const RobotConfig none;
    const std::vector<RobotConfig>& robots = LocalRankingSettingData::Instance->robots;
    if (const RobotConfig* const found = FindEntry(robots, &RobotConfig::id, id))
        return *found;
    GameDebug::LogError(Tag, Format("没有获取到机器人：{0}，使用第一个机器人", id));
    return robots.empty() ? none : robots.front();
}

LocalRankingManager::RankingUser* LocalRankingManager::GetSelf()
{
    const auto self = std::ranges::find(CurrentData.rankingUsers, true, &RankingUser::isSelf);
    // Points into the list, so it must not be kept across UpdateRobot, which sorts, or
    // CreatRankingLevel, which replaces the list.
    return m_isActive && self != CurrentData.rankingUsers.end() ? &*self : nullptr;
}

std::string LocalRankingManager::GetUserName(const RankingUser& user)
{
    return user.isSelf ? LocalUser::Current()->NickName() : Localization::Get(user.name);
}

int LocalRankingManager::GetUserHead(const RankingUser& user)
{
    return user.isSelf ? SkinManager::Instance->GetHeadId() : user.head;
}

int LocalRankingManager::GetUserHeadFrame(const RankingUser& user)
{
    return user.isSelf ? SkinManager::Instance->GetFrameId() : user.headFrame;
}

std::string LocalRankingManager::GetRankingUserNextUpdateTime(const RankingUser& user)
{
    if (user.isSelf)
        return "自己";
    return user.hasFinished ? "已完成" : GetCountdownStr(DateTime{user.nextUpdateTicks} - Now());
}

// ---- The robots' steps

// Later steps count from the last due time, not from now, so a pass after a long absence replays each one.
void LocalRankingManager::RefreshRobotNextUpdateTime(RankingUser& robot, bool isFirst)
{
    constexpr int ShortestInterval = 1; // minutes
    const RobotConfig& kind = GetRobotConfig(robot.robotLevelId);
    if (isFirst) {
        // The first interval is in seconds, the later ones are in minutes.
        robot.nextUpdateTicks = Now().AddSeconds(Draw(kind.intervalFirstMin, kind.intervalFirstMax)).ticks;
    } else {
        // A step of 0 minutes would leave the due time where it is, and the loop in StepRobots
        // would not end.
        const int minutes = std::max(Draw(kind.intervalMin, kind.intervalMax), ShortestInterval);
        robot.nextUpdateTicks += TimeSpan::Seconds(minutes * SecondsPerMinute).ticks;
    }
}

void LocalRankingManager::UpdateRobotScore(RankingUser& robot)
{
    const RobotConfig& kind = GetRobotConfig(robot.robotLevelId);
    const int target = GetCurrentLevelMaxScore(), before = robot.score;
    // The first step is a percentage of the target, so 5 with a target of 200 gives 10 points;
    // later steps are plain points.
    robot.score += robot.updateTimes == 0 ? Draw(kind.scoreFirstMin * target / 100, kind.scoreFirstMax * target / 100)
                                          : Draw(kind.scoreMin, kind.scoreMax);
    ++robot.updateTimes;
    // A robot that reaches the target without rounds plans no further step; its score ends the
    // loop in StepRobots.
    if (m_variant.HasRounds() || robot.score < target) {
        RefreshRobotNextUpdateTime(robot, false);
    } else {
        robot.score = target;
        UpdateFinishUserRank(robot);
    }
    GameDebug::Log(Tag, Format("机器人加分：ID：{0}, 名字：{1}, 等级：{2}, 之前分分数：{3}, 现在分数：{4}", robot.id,
                               robot.name, robot.robotLevelId, before, robot.score));
}

void LocalRankingManager::UpdateRobot()
{
    if (!IsPlaying())
        return;
    StepRobots();
    // Ranks only after all steps are done, so the save and the listeners get places that fit the
    // scores.
    UpdateAllUserRank();
    Save();
    SendChange();
}

void LocalRankingManager::StepRobots()
{
    const bool hasRounds = m_variant.HasRounds();
    // Steps due after the round's end don't count, however late the player comes back.
    const int64_t now = Now().ticks, limit = hasRounds ? std::min(now, CurrentData.finishRoundTicks) : now;
    bool haveAllStepped = true;
    for (RankingUser& user : CurrentData.rankingUsers) {
        if (user.isSelf)
            continue;
        // Looks at the state before this pass, so the rush has to wait for the pass after the last
        // robot's first step.
        haveAllStepped &= user.updateTimes > 0;
        while (user.nextUpdateTicks < limit && (hasRounds || user.score < GetCurrentLevelMaxScore()))
            UpdateRobotScore(user);
    }
    if (haveAllStepped)
        UpdateRobot_2();
}

// When the player is far ahead, some robot catches up to just behind. Its own steps go on as planned.
void LocalRankingManager::UpdateRobot_2()
{
    constexpr float Behind = 0.85f, Close = 0.95f;
    const LocalRankingSettingData& table = *LocalRankingSettingData::Instance;
    std::vector<RankingUser*> robots;
    int best = 0;
    for (RankingUser& user : CurrentData.rankingUsers) {
        if (user.isSelf)
            continue;
        robots.push_back(&user);
        best = std::max(best, user.score);
    }
    const float score = float(GetSelf()->score);
    // With 1000 points for the player and 800 for the best robot, 850 exceeds 800 and the rush may
    // come; with 900 for the best robot it does not.
    if (table.closeRobotRush || robots.empty() || Now().ticks <= CurrentData.nextUpdate2Times ||
        score * Behind <= float(best))
        return;

    RankingUser& robot = *robots[size_t(GameRandom::Range(0, int(robots.size())))];
    // In the example the robot lands between 850 and 950. As the lower bound exceeds the best
    // robot's score, no robot loses points by this.
    robot.score = int(GameRandom::Next(score * Behind, score * Close));
    if (!m_variant.HasRounds() && robot.score >= GetCurrentLevelMaxScore()) {
        robot.score = GetCurrentLevelMaxScore();
        UpdateFinishUserRank(robot);
    }
    // The wait begins only after a rush, so passes that change nothing don't postpone the next
    // one.
    CurrentData.nextUpdate2Times = Now().AddSeconds(table.robotRushIntervalSec).ticks;
}

// ---- Places

void LocalRankingManager::UpdateAllUserRank()
{
    std::vector<RankingUser>& users = CurrentData.rankingUsers;
    // Higher scores come first, and equal ones go by the lower id, so the player wins a tie as
    // long as no place is fixed.
    std::ranges::sort(users, {}, [](const RankingUser& user) { return std::pair(-user.score, user.id); });
    for (size_t i = 0; i < users.size(); ++i) {
        // Fixed places stay. Finished users stand at the target and so at the front: after two of
        // them, the next one gets place 3.
        if (!users[i].hasFinished)
            users[i].ranking = int(i) + 1;
    }
    // Must follow the ranking, which takes the places from the order by score.
    if (GetSortType() == SortType::ID)
        std::ranges::sort(users, {}, &RankingUser::id);

    std::string places;
    for (const RankingUser& user : users)
        places += Format("（id: {0}, 排名: {1}, 分数: {2}）", user.id, user.ranking, user.score);
    GameDebug::Log(Tag, "更新排名: " + places);
}

// In the order of arrival, whatever others score later.
void LocalRankingManager::UpdateFinishUserRank(RankingUser& user)
{
    // Points that come in after the arrival lead here again and must not change the place.
    if (user.hasFinished)
        return;
    // Counted before the user is marked, or it would count itself: with two finished, this one is
    // third.
    user.ranking = GetFinishUserCount() + 1;
    user.hasFinished = true;
    Save();
}

int LocalRankingManager::GetFinishUserCount() const
{
    return int(std::ranges::count(CurrentData.rankingUsers, true, &RankingUser::hasFinished));
}

} // namespace fernhill
