#include "simulation/Career.h"

#include "game/board/items/ItemManualManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/items/RequiredTable.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/core/player/LocalUser.h"
#include "simulation/FreeGifts.h"
#include "simulation/Income.h"
#include "simulation/LorryPlayer.h"
#include "simulation/PetPlayer.h"
#include "simulation/Player.h"
#include "simulation/Purse.h"
#include "simulation/RulesGame.h"

namespace fernhill::simulation {

namespace {

using enum Action::Kind;

constexpr int SittingHours[Career::SittingsPerDay] = {8, 13, 19};
// Seconds.
constexpr double LongestSitting = 2 * 3600, Patience = 180, Glance = 10, LevelUpWindow = 8, LorryWindow = 10;
constexpr float FirstHour = 60;    // minutes
constexpr int AllGiftsOpen = 10;   // level
constexpr double TickInterval = 5; // coarser than the game's, for speed

// How long a person takes, with looking and animations. These are assumptions.
double SecondsFor(Action::Kind kind)
{
    switch (kind) {
    case Tap: return 1;
    case Drag: return 2;
    case Serve: return 4;
    case ClaimBook: return 15;
    case PayMission: return 30; // to town and back, with its story
    default: return 3;
    }
}

bool RestoresBuilding(const MissionManager::Mission& mission)
{
    return std::ranges::any_of(RequiredRows<GenData::MissionMinorTest>(), [&](const auto& row) {
        return row.chapter == mission.chapter && ParseInt(Split(row.building + ",", ',', false).at(0)) > 0 &&
               row.majorProgress * MissionManager::IdsPerStep + row.subProgress == mission.id;
    });
}

// The one mission that may follow another without an order between them, so that the bakery comes soon.
bool IsSweepingTheLeaves(const MissionManager::Mission& mission)
{
    return mission.chapter == 1 && mission.id == 2 * MissionManager::IdsPerStep + 1;
}

bool OwnsMaterial()
{
    for (int index = 0; index < MaterialItemManager::GetMaterialsCount(); ++index) {
        if (MaterialItemManager::Instance->GetMaterialCount(MaterialItemManager::GetMaterialIdByIndex(index)) > 0)
            return true;
    }
    return false;
}

bool IsMaterialNeeded()
{
    return std::ranges::any_of(MissionManager::Instance->CurrentMissions(),
                               [](const auto* mission) { return !mission->needs.empty(); });
}

class Life {
public:
    Life(RulesGame& game, uint64_t seed, int lastLevel, Career::Habits habits)
        : m_game(game), m_lastLevel(lastLevel), m_refillsDaily(habits.refillsDaily)
    {
        game.StartNewPlayer(seed);
        m_lorry.emplace();
        if (habits.gifts == Career::Gifts::Taken) {
            m_gifts.emplace();
            m_pets.emplace();
        }
        m_purse.emplace(habits.purse, m_gifts ? &*m_gifts : nullptr);
        m_career.seed = seed;
        m_career.levels[1] = m_now;
    }

    Career Play()
    {
        const DateTime firstDay = GameApp::ProtectLocalTime().Midnight();
        while (!IsOver()) {
            const int before = News();
            Sit();
            if (m_pets)
                m_pets->Play();
            if (const int items = ItemManualManager::Instance->CollectCount(); items > std::exchange(m_items, items))
                m_lastItem = m_now.sitting;
            m_career.itemWait = std::max(m_career.itemWait, m_now.sitting - m_lastItem);
            if (const size_t sitting = size_t(m_now.sitting) - 1; sitting < m_career.news.size())
                m_career.news[sitting] = News() - before;
            const int day = m_now.sitting / Career::SittingsPerDay;
            const int hour = 24 * day + SittingHours[m_now.sitting % Career::SittingsPerDay];
            m_game.Pass((firstDay.AddSeconds(3600.0 * hour) - GameApp::ProtectLocalTime()).TotalSeconds());
            m_career.isStuck |= ++m_now.sitting - m_lastOrder.sitting > Career::StuckSittings;
        }
        NoteEarnings();
        m_career.errors = int(m_game.Errors().size());
        return m_career;
    }

private:
    bool IsOver() const
    {
        return m_now.level >= m_lastLevel || MissionManager::Instance->CurrentMissions().empty() || m_career.isStuck;
    }

    int News() const
    {
        const int petLevels = m_pets ? m_pets->LevelsGained() : 0;
        return m_now.level + m_missions + petLevels + ItemManualManager::Instance->CollectCount();
    }

    void Sit()
    {
        const float end = m_now.minutes + float(LongestSitting / 60);
        if (m_now.sitting % Career::SittingsPerDay == 1 && m_gifts && WeekChallengeManager::IsOpenAble())
            m_ladderBegan = m_now.minutes;
        VisitGifts();
        for (double waited = 0; waited < Patience && m_now.minutes < end && !IsOver();) {
            if (m_lorry->Work(m_game)) {
                Spend(LorryWindow);
                m_lastOrder = m_now;
            } else if (const Player::Choice choice = m_player.Choose()) {
                Act(*choice);
                waited = 0;
            } else if (HeartManager::Instance->CanUseHeart(1)) {
                Spend(Glance);
                m_now.waitMinutes += float(Glance / 60);
                waited += Glance;
            } else {
                Note(m_career.firstEmptyBar, true);
                if (!WantsRefill())
                    return;
                m_lastRefill = Day();
                Act({.kind = BuyEnergy});
            }
        }
    }

    int Day() const { return (m_now.sitting - 1) / Career::SittingsPerDay + 1; }

    bool WantsRefill() const
    {
        return m_refillsDaily && m_lastRefill != Day() &&
               LocalUser::Current()->Diamond() >= Action{.kind = BuyEnergy}.Price();
    }

    void Act(const Action& action)
    {
        const int stars = action.kind == Serve || action.kind == Sell ? LocalUser::Current()->Star() : 0;
        action.Perform(m_game);
        m_game.Flights().RunAll();
        ++m_career.actions;
        Spend(SecondsFor(action.kind));

        const int paid = LocalUser::Current()->Star() - stars;
        if (action.kind == Sell)
            m_career.saleStars += paid;
        if (action.kind == Serve) {
            m_career.orderStars += paid;
            m_career.twoDayStars += Day() <= 2 ? paid : 0;
            if (const size_t week = size_t(Day() - 1) / 7; week < m_career.weekStars.size())
                m_career.weekStars[week] += paid;
            m_career.writtenOrders += action.order->type == MergeTask::TaskType::Main;
        }
        for (const int level = LocalUser::Current()->MergeLevel(); m_now.level < std::min(level, m_lastLevel);) {
            ++m_now.level;
            m_now.tileCoins = LocalUser::Current()->TileCoin() + (m_pets ? m_pets->CoinsPutIn() : 0);
            m_now.diamonds = LocalUser::Current()->Diamond();
            m_career.levels.at(size_t(m_now.level)) = m_now;
            if (m_now.level == AllGiftsOpen)
                m_earnedBefore = m_income.SoFar();
            Spend(LevelUpWindow);
            VisitGifts();
        }
        if (action.kind == Serve && action.order->type == MergeTask::TaskType::Auto)
            NoteFirstItems(*action.order);
        if (m_gifts)
            FollowGifts();
        if (action.kind == PayMission)
            OnMissionPaid(*action.mission);
        Note(m_career.firstEmptyBar, action.kind == BuyEnergy);
        if (m_now.minutes < FirstHour)
            m_career.mostEnergyHeld = std::max(m_career.mostEnergyHeld, HeartManager::Instance->HeartCount());
        if (m_career.firstMaterial.level == 0 && action.kind == Tap)
            Note(m_career.firstMaterial, OwnsMaterial());
    }

    void NoteFirstItems(const MergeTask::TaskItem& order)
    {
        constexpr int First = 10, ThirdStep = 2;
        for (const MergeTask::CollectItem& wanted : order.collects) {
            const auto [groupId, level] = MergeDataManager::ParseMergeId(wanted.mergeId);
            if (++m_ordered[groupId] > First)
                continue;
            ++m_career.firstItems;
            m_career.highFirstItems += level > ThirdStep;
        }
    }

    void VisitGifts()
    {
        m_career.purchases += m_purse->Shop();
        if (m_gifts)
            m_gifts->Visit();
    }

    void FollowGifts()
    {
        m_gifts->AfterAction();
        if (!m_ladderBegan || !m_gifts->IsFirstLadderDone())
            return;
        const float minutes = m_now.minutes - *std::exchange(m_ladderBegan, {});
        m_career.firstLadderMinutes += (minutes - m_career.firstLadderMinutes) / float(++m_laddersDone);
    }

    void OnMissionPaid(const MissionManager::Mission& mission)
    {
        const MissionManager& missions = *MissionManager::Instance;
        ++m_missions;
        m_career.missionWait =
            std::max(m_career.missionWait, m_now.sitting - std::exchange(m_lastMission, m_now.sitting));
        if (!IsSweepingTheLeaves(mission))
            m_row = m_now.orders == std::exchange(m_ordersAtMission, m_now.orders) ? m_row + 1 : 1;
        if (m_now.minutes < FirstHour)
            m_career.missionsInRow = std::max(m_career.missionsInRow, m_row);
        if (m_career.firstBuilding.level == 0)
            Note(m_career.firstBuilding, RestoresBuilding(mission));
        Note(m_career.firstNeed, IsMaterialNeeded());
        if (missions.CurrentChapter() != mission.chapter) {
            m_career.chapterIds.at(m_chapters) = mission.chapter;
            m_career.chapters.at(m_chapters++) = m_now;
        }
    }

    void NoteEarnings()
    {
        const int sittings = m_now.sitting - m_career.levels[AllGiftsOpen].sitting;
        const float days = std::max(float(sittings) / Career::SittingsPerDay, 1.f);
        for (size_t i = 0; i < Career::SourceCount; ++i) {
            const Career::Earned &before = m_earnedBefore[i], &now = m_income.SoFar()[i];
            m_career.earnings[i] = {(now.energy - before.energy) / days, (now.diamonds - before.diamonds) / days};
        }
    }

    void OnEnergyUsed(int energy)
    {
        m_now.energy += energy;
        const int drought = m_now.energy - m_lastOrder.energy;
        m_career.longestDrought = std::max(m_career.longestDrought, drought);
        m_career.isStuck |= drought >= Career::StuckEnergyBars * HeartManager::Instance->MaxCount();
    }

    void Spend(double seconds)
    {
        m_now.minutes += float(seconds / 60);
        if ((m_untickedSeconds += seconds) >= TickInterval)
            m_game.Pass(std::exchange(m_untickedSeconds, 0));
    }

    void Note(Career::Moment& first, bool holds) const
    {
        if (holds && first.level == 0)
            first = m_now;
    }

    RulesGame& m_game;
    const int m_lastLevel;
    const bool m_refillsDaily;
    int m_lastRefill = 0; // its day
    Income m_income;
    Career::Earnings m_earnedBefore{};
    Player m_player;
    std::optional<LorryPlayer> m_lorry;
    std::optional<FreeGifts> m_gifts;
    std::optional<PetPlayer> m_pets;
    std::optional<Purse> m_purse;
    std::optional<float> m_ladderBegan; // the minute of play, while the day's first ladder is open
    int m_laddersDone = 0;
    Career m_career;
    Career::Moment m_now{.level = 1, .sitting = 1}, m_lastOrder = m_now;
    size_t m_chapters = 0;
    int m_missions = 0, m_row = 0, m_ordersAtMission = -1;
    int m_lastMission = 1, m_lastItem = 1; // their sittings
    int m_items = 0;
    std::map<int, int> m_ordered; // items of a group that generated orders have taken
    double m_untickedSeconds = 0;
    Subscription m_energyUsed =
        MergeLogic::OnUseEnergy.Subscribe([this](Position, int energy) { OnEnergyUsed(energy); });
    Subscription m_orderServed = MergeTaskManager::OnTaskFinish.Subscribe([this] {
        ++m_now.orders;
        m_lastOrder = m_now;
    });
};

} // namespace

Career Career::Play(RulesGame& game, uint64_t seed, int lastLevel, Habits habits)
{
    return Life(game, seed, lastLevel, habits).Play();
}

} // namespace fernhill::simulation
