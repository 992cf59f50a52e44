/*
 * Simulates a week of one little game and sums up its progress, energy and clogs. LittleWeek::Play
 * moves the clock to each sitting and hands it to a Visit, which first serves orders on the main
 * board, then swaps boards and lets a LittlePlayer act until nothing has happened for a while.
 * Both boards share the main energy unless the little game has its own. After the last day the
 * game is settled and its energy rewards are added.
 */
#include "simulation/LittleWeek.h"

#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/game/LittleGameManager.h"
#include "simulation/LittlePlayer.h"
#include "simulation/Player.h"
#include "simulation/RulesGame.h"

namespace fernhill::simulation {

namespace {

constexpr double ActionTime = 1.5, Glance = 10, Patience = 60; // seconds
constexpr double LongestSitting = 600; // also when a timer makes the taps free: that would decide the whole week

LittleGameCtrl& Live()
{
    return *LittleGameManager::Instance->GameCtrl;
}

int Energy()
{
    return HeartManager::Instance->HeartCount();
}

bool HasOwnEnergy()
{
    return Live().Config.heartType == HeartType::Local;
}

class Visit {
public:
    Visit(RulesGame& game, LittleWeek& week) : m_game(game), m_week(week) {}

    // False when the little board was full and offered nothing to do.
    bool Play()
    {
        // The share is fixed before the orders start: of 41 energy, 20 are kept for the little
        // game.
        ServeOrders(HasOwnEnergy() ? 0 : Energy() / 2);
        // The main area is hidden and its flights are finished before the little game opens, and
        // it comes back only after the exit.
        MergeLogic::Instance->HideMergeArea(true);
        m_game.Flights().RunAll();
        Live().EnterGame();
        const bool isFree = PlayLittleGame();
        Live().ExitGame();
        m_game.Pass(1);
        MergeLogic::Instance->ShowMergeArea();
        m_game.Flights().RunAll();
        return isFree;
    }

private:
    void ServeOrders(int energyKept)
    {
        double time = 0;
        // Six glances in a row without a choice, 6 x 10 seconds, use up the patience; an action
        // starts the count anew.
        for (double waited = 0; waited < Patience && time < LongestSitting && Energy() > energyKept;) {
            const Player::Choice choice = m_player.Choose();
            if (choice)
                choice->Perform(m_game);
            m_game.Flights().RunAll();
            const double step = choice ? ActionTime : Glance;
            m_game.Pass(step);
            time += step;
            waited = choice ? 0 : waited + Glance;
        }
    }

    bool PlayLittleGame()
    {
        bool hasActed = false;
        LittlePlayer player(m_game);
        for (double waited = 0; waited < Patience;) {
            const int energy = Energy(), spent = player.EnergySpent();
            const bool acts = player.Act();
            if (GameRewardManager::Instance->HasReward())
                GameRewardManager::Instance->Finished();
            // Measured before time passes, so refills by the clock don't count. Spending from the
            // main energy is added back: from 30 to 34 after a tap for 1 means 4 + 1 = 5 earned.
            m_week.energyEarned += Energy() - energy + (HasOwnEnergy() ? 0 : player.EnergySpent() - spent);
            m_game.Pass(acts ? ActionTime : Glance);
            // While touch is locked the player can't act, so that time doesn't wear down the
            // patience.
            waited = acts || LittleMergeLogic::Instance->IsTouchLocked() ? 0 : waited + Glance;
            hasActed |= acts;
        }
        m_week.energySpent += player.EnergySpent();
        return hasActed || LittleMergeLogic::Instance->HasEmptyPos();
    }

    RulesGame& m_game;
    LittleWeek& m_week;
    Player m_player;
};

} // namespace

int LittleWeek::FinishedOnDay() const
{
    const auto finished = std::ranges::find_if(progress, [](float share) { return share >= 1; });
    return finished != progress.end() ? int(finished - progress.begin()) + 1 : 0;
}

LittleWeek LittleWeek::Play(RulesGame& game, int sittingsPerDay)
{
    constexpr double FirstHour = 8, HoursAwake = 14;
    LittleWeek week;
    week.game = Live().Name;
    int clog = 0;
    const DateTime monday = GameApp::ProtectLocalTime().Midnight();
    for (int day = 0; day < Days; ++day) {
        for (int sitting = 0; sitting < sittingsPerDay; ++sitting) {
            // Three sittings fall at 8, 15 and 22 o'clock. The max keeps a single sitting from
            // dividing by zero and puts it at 8.
            const double hour = FirstHour + HoursAwake * sitting / std::max(sittingsPerDay - 1, 1);
            const double wait =
                (monday.AddDays(day).AddSeconds(hour * 3600) - GameApp::ProtectLocalTime()).TotalSeconds();
            // An earlier sitting may have run past this hour; then the next one starts at once.
            game.Pass(std::max(wait, 0.0));
            clog = Visit(game, week).Play() ? 0 : clog + 1;
            week.longestClog = std::max(week.longestClog, clog);
        }
        week.progress[size_t(day)] = Live().GetProgress();
    }

    // One second past the seventh midnight, so that the week is over when the rewards are read.
    game.Pass((monday.AddDays(Days) - GameApp::ProtectLocalTime()).TotalSeconds() + 1);
    const std::vector<MergeReward> left = Live().GetSettlementRewards();
    for (const MergeReward& reward : left)
        week.energyEarned += reward.type == MergeReward::RewardType::Heart ? reward.count : 0;
    LittleGameManager::Instance->Settlement(left);
    if (GameRewardManager::Instance->HasReward())
        GameRewardManager::Instance->Finished();
    return week;
}

} // namespace fernhill::simulation
