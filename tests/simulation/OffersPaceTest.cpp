// How long the simulated player needs for the season pass and the pigs, in days of half an hour's play.

#include "game/board/play/MergeLogic.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/player/LocalUser.h"
#include "game/shop/pass/BattlePassData.h"
#include "game/shop/pass/PassDrops.h"
#include "game/shop/piggy/PiggyBankManager.h"
#include "simulation/Career.h"
#include "simulation/RulesGame.h"

#include <gtest/gtest.h>

namespace fernhill::simulation {

namespace {

// Follows one player through the board's hooks. Each pig is bought as soon as it is full.
class Pace : public Object {
public:
    // Has to exist before the career is played, as it learns of items, experience and stars only
    // through these hooks. The hook for experience passes the amount on and then answers false.
    Pace()
    {
        BoardHub& board = *BoardHub::Instance;
        board.DrawPassItem.Fill(this, [this](int itemValue) { return Drop(itemValue); });
        board.AddPassExp.Fill(this, [this](int exp) { return AddExp(exp), false; });
        board.OnOrderStars.Add({this, [this](int stars) { AddStars(stars); }});
    }

    // The energy that had been spent when each began, and then when it was finished.
    std::vector<int> pass, pigs;
    // Starts at the largest int so that the first counted order replaces it.
    int leastPerOrder = INT_MAX;

private:
    static int Level() { return LocalUser::Current()->MergeLevel(); }

    // The first item at a sufficient level starts the pass, even if nothing drops for it. Two
    // marks mean that the pass is finished, and then nothing drops any more. Zero stands for no
    // item.
    int Drop(int itemValue)
    {
        if (Level() < BattlePassSettingData::Instance->OpenLevelB || pass.size() > 1)
            return 0;
        if (pass.empty())
            pass.push_back(m_energy);
        // Built anew for each item, since the season and the player's level change in between.
        const PassDrops drops(m_season, Level());
        return drops.NeedGen(itemValue) ? drops.GetGenItem(itemValue) : 0;
    }

    // One gain may be enough for several levels, hence the loop. The finish is marked once, and
    // only for a pass that has begun.
    void AddExp(int exp)
    {
        for (m_season.exp += exp; m_season.CanLevelUp();)
            m_season.LevelUp();
        if (m_season.level == BattlePassData::MaxLevel && pass.size() == 1)
            pass.push_back(m_energy);
    }

    // The marks number one more than the pigs filled, so three pigs end with four marks, and more
    // marks than pigs means that all are full. The current pig is the last mark's index: with one
    // mark it is pig 0.
    void AddStars(int stars)
    {
        const PiggyBankSettingData& table = *PiggyBankSettingData::Instance;
        if (Level() < table.OpenLevel || pigs.size() > table.levelConfig.size())
            return;
        if (pigs.empty())
            pigs.push_back(m_energy);
        const size_t pig = pigs.size() - 1;
        const int added = PiggyBankManager::DiamondsFor(stars, int(pig));
        leastPerOrder = std::min(leastPerOrder, added);
        if ((m_diamonds += added) < table.levelConfig[pig].maxLimit)
            return;
        // One mark ends this pig and begins the next. What goes beyond the limit is lost: 95
        // diamonds and 10 more against a limit of 100 leave the next pig at 0.
        pigs.push_back(m_energy);
        m_diamonds = 0;
    }

    // The subscription is declared after the energy it adds to, so it is made later and destroyed
    // first.
    BattlePassData m_season;
    int m_diamonds = 0, m_energy = 0;
    Subscription m_energyUsed = MergeLogic::OnUseEnergy.Subscribe([this](Position, int energy) { m_energy += energy; });
};

// Minutes of play, interpolated between two level-ups.
double MinutesAt(const Career& career, int energy)
{
    // The energy must lie above that of the first level-up and not beyond the last, as the moment
    // before the one found is needed too. Between 100 energy at 20 minutes and 200 at 40, an
    // energy of 150 gives 30 minutes.
    const auto after = std::ranges::find_if(career.levels, [&](const auto& level) { return level.energy >= energy; });
    const Career::Moment& before = after[-1];
    return std::lerp(before.minutes, after->minutes, double(energy - before.energy) / (after->energy - before.energy));
}

// The short run stops at level 7 and checks only that no counted order pays less than one diamond.
// The long one plays 20 careers to level 35 and measures the days as well.
TEST(OffersPace, ThePassTakesThreeToFourWeeksAndThePigsOneTwoAndFourDays)
{
    const bool isLong = std::getenv("FERNHILL_LONG_TESTS") != nullptr;
    const int lastLevel = isLong ? 35 : 7;
    RulesGame game;
    for (uint64_t seed = 1; seed <= (isLong ? 20 : 1); ++seed) {
        Pace pace;
        const Career career = Career::Play(game, seed, lastLevel);
        EXPECT_GE(pace.leastPerOrder, 1);
        if (!isLong)
            continue;
        // A day is 30 minutes of play. Dividing by 3, rounding and dividing by 10 gives days to
        // one decimal: 100 minutes become 33 and then 3.3. If the pass or a pig was not finished,
        // at() throws for the missing mark.
        const auto days = [&](const std::vector<int>& marks, size_t i) {
            return std::round((MinutesAt(career, marks.at(i + 1)) - MinutesAt(career, marks[i])) / 3) / 10;
        };
        std::cout << Format("Days: pass {0}, pigs {1}, {2}, {3}\n", days(pace.pass, 0), days(pace.pigs, 0),
                            days(pace.pigs, 1), days(pace.pigs, 2));
        EXPECT_NEAR(days(pace.pass, 0), 23.5, 4);
        EXPECT_NEAR(days(pace.pigs, 0), 1, 0.5);
        EXPECT_NEAR(days(pace.pigs, 1), 2, 0.5);
        EXPECT_NEAR(days(pace.pigs, 2), 4, 1);
    }
}

} // namespace

} // namespace fernhill::simulation
