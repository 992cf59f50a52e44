/*
 * Checks the races' table as a whole and returns what is wrong with it as texts. Run takes the
 * shared values first, then each robot, then each race, and a race goes on to its orders and
 * levels. Before each robot or race, `place` is set to its name, so the checks below needn't pass
 * it on. A race of an unknown kind gets no further checks, since they depend on its
 * RankingVariant.
 */
#include "game/ranking/race/RaceCheck.h"

#include "game/core/tables/TableFaults.h"
#include "game/core/tables/Tiers.h"
#include "game/ranking/race/LocalRankingSettingData.h"
#include "game/ranking/race/RankingScore.h"
#include "game/ranking/race/RankingVariant.h"

namespace fernhill {

namespace {

using Table = LocalRankingSettingData;
using Skin = Table::RankingSkinConfig;

constexpr int WeekHours = 168, DayHours = 24;

// One object serves one run, as `place` and the faults build up in it.
class Check : TableFaults {
public:
    explicit Check(const Table& table) : TableFaults{.place = "Races"}, m_table(table) {}

    std::vector<std::string> Run()
    {
        // RankingScoreUseEnergy draws the award's point from 0 up to useEnergy. With 0 there is
        // nothing to draw from, and each spend would begin a new block.
        Expect(m_table.useEnergy > 0, "useEnergy must be above 0");
        Expect(m_table.minEnergyScore <= m_table.maxEnergyScore, "minEnergyScore is above maxEnergyScore");
        for (const Table::RobotConfig& robot : m_table.robots) {
            place = "Robot " + robot.name;
            CheckRobot(robot);
        }
        for (const Skin& skin : m_table.rankingSkins) {
            place = "Race " + skin.id;
            if (const RankingVariant* const variant = RankingVariant::Find(skin.activityType))
                CheckSkin(skin, *variant);
            else
                Expect(false, "its activityType is unknown");
        }
        return found;
    }

private:
    void CheckRobot(const Table::RobotConfig& robot)
    {
        // Equal ends are allowed and give a fixed value, like the default 30 and 30.
        Expect(robot.intervalFirstMin <= robot.intervalFirstMax && robot.scoreFirstMin <= robot.scoreFirstMax &&
                   robot.intervalMin <= robot.intervalMax && robot.scoreMin <= robot.scoreMax,
               "a minimum is above its maximum");
        // The first step has no such bound.
        Expect(robot.intervalMin > 0, "its later steps need a minute at least");
        // The robot counts itself, so 1 means unique. Two robots with one id are both reported.
        Expect(std::ranges::count(m_table.robots, robot.id, &Table::RobotConfig::id) == 1, "its id is there twice");
    }

    void CheckSkin(const Skin& skin, const RankingVariant& variant)
    {
        const std::vector<Skin>& skins = m_table.rankingSkins;
        Expect(std::ranges::count(skins, skin.id, &Skin::id) == 1, "its id is there twice");
        // Its own code must be found and the others not. For B1, "B1_Post" passes, "B1_A2" fails
        // at A2, and "b1_Post" fails at B1, because case counts.
        for (const RankingVariant& other : RankingVariant::All())
            Expect((skin.id.find(other.code) != std::string::npos) == (&other == &variant),
                   "its id must hold the code of its variant only");
        Expect(RankingScore::IsKnown(skin.scoreType), "its scoreType is unknown");
        // There is a front(), as `skin` comes from this same list.
        Expect(skin.openLevel >= skins.front().openLevel, "the first race must have the lowest openLevel");
        Expect(skin.openDayOfWeek >= 0 && skin.openDayOfWeek < WeekHours / DayHours, "its openDayOfWeek is unknown");
        Expect(skin.openThreshold < skin.duration && skin.duration <= WeekHours,
               "openThreshold must be below duration, and that at most a week");
        if (skin.scoreType == int(RankingScore::ESorceType::FinishTask))
            CheckOrders(skin);

        const auto& [levelCount, levels] = skin.rankingType;
        constexpr int Outfits = 8;
        // More levels than levelCount are allowed, and the loop below checks those too.
        Expect(levelCount > 0 && int(levels.size()) >= levelCount, "it has fewer levels than its levelCount");
        Expect(variant.type != EActivityType::A2 || levelCount <= Outfits, "there are outfits for eight levels only");
        for (const Table::LevelConfig& level : levels)
            CheckLevel(level, variant);
    }

    // The orders panel asks the first race only.
    void CheckOrders(const Skin& skin)
    {
        for (const Skin& other : m_table.rankingSkins) {
            // Hours from this race's start to the other's next start. From Friday (5) to Monday
            // (1) it is (-4 * 24 + 168) % 168 = 72. This race reaches the other if it lasts more
            // than 72 hours, and the other reaches this one if it lasts more than 168 - 72 = 96.
            // Adding the week keeps the left side of % from going below 0.
            const int after = ((other.openDayOfWeek - skin.openDayOfWeek) * DayHours + WeekHours) % WeekHours;
            const bool overlaps = after < skin.duration || WeekHours - after < other.duration;
            // Only a race with a lower activityType can take the orders away, so the race itself
            // and others of its kind pass.
            Expect(other.activityType >= skin.activityType || !overlaps,
                   "it counts orders, but would get none while " + other.id + " runs");
        }
    }

    void CheckLevel(const Table::LevelConfig& level, const RankingVariant& variant)
    {
        Expect(level.score > 0, "a level has no target");
        Expect(level.durationMin > 0 || !variant.HasRounds(), "a round has no duration");
        // The empty list needs its own test, because none_of is true for it.
        Expect(!level.rewardList.empty() &&
                   std::ranges::none_of(level.rewardList,
                                        [](const auto& rewards) { return rewards.mergeRewards.empty(); }),
               "a level or a place pays nothing");
        // B1 has two participants but pays the first place only; B2 may list up to 5 places.
        Expect(int(level.rewardList.size()) <= (variant.type == EActivityType::B1 ? 1 : variant.userCount),
               "more places pay than can be won");
        // Without robots, their weights don't matter.
        if (variant.userCount == 1)
            return;
        int sum = 0;
        for (const Table::WeightData& weight : level.robotWeightList.weightDatas) {
            Expect(FindEntry(m_table.robots, &Table::RobotConfig::id, weight.level), "it names an unknown robot");
            sum += weight.percent;
        }
        // The sum needn't be 100: weights of 30 and 30 pass. An empty list leaves it at 0 and is
        // reported.
        Expect(sum > 0, "a level's robots have no weight");
    }

    const Table& m_table;
};

} // namespace

std::vector<std::string> CheckRaces(const LocalRankingSettingData& table)
{
    return Check(table).Run();
}

} // namespace fernhill
