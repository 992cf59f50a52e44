/*
 * Plays races without real windows: a Binder for each race turns what the windows would show into
 * a queued flag or a kept callback, and Look works these off. Habits::Live walks through the days
 * and calls Sit, which spends energy, serves orders, lets time pass, lands flying points and looks
 * at the windows. On the way results, skins, prizes and idleDays collect what the tests check.
 * Tests by hand skip Live and call Spend, Land, Pass and Kill themselves. A Kill replaces the
 * managers, so references to a race or its UI have to be fetched again after it.
 */
#pragma once

#include "bundles/GameBundleManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/app/hubs/OrderHub.h"
#include "game/core/player/SkinManager.h"
#include "game/core/util/GameRandom.h"
#include "game/ranking/race/AllLocalRankingManager.h"
#include "simulation/RulesGame.h"

#include <gtest/gtest.h>

#include <set>

namespace fernhill::simulation {

using Manager = LocalRankingManager;
constexpr double Hour = 3600;

// Does what the windows of a race do.
struct Binder final : LocalRankingUI {
    using LocalRankingUI::LocalRankingUI;

    // Without rivals there is no notice: the start and a new level both lead straight to the main
    // window.
    bool IsAlone() const { return Manager.Variant().userCount == 1; }

    void Clear() override { isMainQueued = false, notice = nullptr; }
    // Until the start is confirmed, the button asks for the start notice again instead of the main
    // window.
    void ClickHUD() override { Manager.HasConfirmStart() ? ShowUI() : Manager.CheckPopUpStart(); }
    void ShowUI() override { isMainQueued = true; }
    void DoAutoPopUI() override { isMainQueued = true; }
    void DoStartPopUp(Callback<> onFinish) override
    {
        // With rivals the callback waits for Look or ConfirmStart to call it. Alone, the start
        // counts as shown at once and onFinish is not called.
        if (!IsAlone()) {
            notice = onFinish;
            return;
        }
        isMainQueued = Manager.CurrentData.hasPopUpStart = true;
        Manager.Save();
    }
    // The cast to void gives both branches of the conditional the same type.
    void ShowUILevelUp(Callback<> onFinish) override { IsAlone() ? DoAutoPopUI() : void(notice = onFinish); }
    void ShowUIRobotWin(Callback<> onFinish) override { notice = onFinish; }
    void ShowUIHelp() override {}

    bool isMainQueued = false;
    // Holds one callback at most; a later notice replaces one that was not answered.
    Callback<> notice;
};

// Drives any player class that lets it call Sit and PassUntil. The hours must ascend, as PassUntil
// does not turn the clock back.
struct Habits {
    std::string name;
    std::vector<int> hours{8, 13, 19}; // when the sittings begin
    int energy = 230;                  // in each
    int energyPerOrder = 45;
    int daysOff = 0; // of a hundred

    template <class Player>
    void Live(int days, Player& player) const
    {
        for (int day = 0; day < days; ++day) {
            const DateTime midnight = GameApp::ProtectLocalTime().Midnight();
            // The roll is 0 to 99: with 35 days off, 0 to 34 skip the day, and with 0 none is
            // skipped.
            if (GameRandom::Range(0, 100) >= daysOff) {
                for (const int hour : hours)
                    player.Sit(midnight.AddSeconds(hour * Hour));
            }
            // Also runs on a day off. The extra second puts the clock past midnight, so the next
            // round computes the midnight of the new day.
            player.PassUntil(midnight.AddDays(1).AddSeconds(1));
        }
    }
};

// Levels; a won one has paid.
struct Result {
    // The first places are a part of the won levels, not of all that were played.
    int played = 0, won = 0, first = 0;

    Result& operator+=(const Result& other)
    {
        played += other.played;
        won += other.won;
        first += other.first;
        return *this;
    }
};

// Six orders that want nothing.
struct PlainOrders {
    static void Place()
    {
        // Clears the board first, so that it ends with the ids 1 to 6 however often this is
        // called. Equal ids also let a saved mark match again after a restart.
        while (!MergeTaskManager::Instance->GetCurrentTasks().empty())
            MergeTaskManager::Instance->RemoveCurrentTasks(MergeTaskManager::Instance->GetCurrentTasks().front());
        for (int slot = 1; slot <= 6; ++slot)
            Add(slot);
    }
    // Every other time the marked one, if there is one.
    static void Serve()
    {
        const std::vector<TaskItemPtr> orders = MergeTaskManager::Instance->GetCurrentTasks();
        const RankingScoreFinishTask* const source = AllLocalRankingManager::Instance->GetRankingScoreFinishTask();
        // The random draw can hit the marked order too: with six orders it is served in 1/2 + 1/2
        // * 1/6 = 7/12 of the calls.
        const TaskItemPtr order = source && source->TaskItem() && GameRandom::Range(0, 2) == 0
                                      ? source->TaskItem()
                                      : orders[size_t(GameRandom::Range(0, int(orders.size())))];
        const int id = order->id;
        // The slot is filled again before the hub tells of the served order, so whoever picks a
        // new mark then finds six orders.
        MergeTaskManager::Instance->RemoveCurrentTasks(order);
        Add(id); // the next one in its slot
        OrderHub::Instance->OnTaskServed(order);
    }

private:
    static void Add(int id)
    {
        const auto order = std::make_shared<MergeTask::TaskItem>();
        order->id = id;
        order->type = MergeTask::TaskType::Auto;
        MergeTaskManager::Instance->AddCurrentTask(order);
    }
};

// Plays the races of a board that has six orders and no items. What the windows ask for is answered by Look.
class RacePlayer : public Object {
public:
    using Table = LocalRankingSettingData;

    explicit RacePlayer(Habits habits, DateTime start, uint64_t seed = 1, const std::function<void(Table&)>& tune = {})
        : m_habits(std::move(habits))
    {
        // Runs before Begin creates the races, so that they open by the changed table.
        if (tune)
            tune(*Table::Instance);
        for (const RankingVariant& variant : RankingVariant::All())
            GameBundleManager::LoadBundle(variant.bundle).Start();
        game.StartNewPlayer(seed);
        // Clock and level must be set before Begin, since both decide which race opens.
        Frame::Current().Time().SetVirtualUtc(start);
        DB::SetInt("MergeLevel", 20);
        Begin();
    }

    static AllLocalRankingManager& Races() { return *AllLocalRankingManager::Instance; }
    static Manager& Race(EActivityType type) { return Races().GetLocalRankingManager(type); }
    // The cast holds because Screen::CreateUI makes nothing but Binders.
    static Binder& UI(EActivityType type) { return static_cast<Binder&>(*Race(type).CurrentUI); }

    void Play(int days) { m_habits.Live(days, *this); }

    // Ends the process: what is in the air is lost.
    void Kill()
    {
        // Drops just the callbacks, so that none from the old session lands in the new one.
        // Crediting their points at the next start is up to the race.
        m_flights.clear();
        game.Restart();
        Begin();
    }

    // --- One race by hand
    void Spend(int energy)
    {
        MergeLogic::OnUseEnergy({0, 0}, energy);
        // With 45 the 45th Spend(1) serves an order. A surplus is dropped: Spend(50) serves one
        // and starts again at 0. Zero turns serving off.
        if (m_habits.energyPerOrder > 0 && (m_spent += energy) >= m_habits.energyPerOrder)
            m_spent = 0, ServeOrder();
    }
    void ServeOrder() { PlainOrders::Serve(); }
    // The player closes the notice of the start.
    static void ConfirmStart(EActivityType type) { std::exchange(UI(type).notice, nullptr)(); }
    size_t InTheAir() const { return m_flights.size(); }
    void Land()
    {
        // The list is emptied before the first call, so points that a landing sends off wait for
        // the next Land and do not disturb the loop.
        for (Completion& landed : std::exchange(m_flights, {}))
            landed();
    }
    void Pass(double seconds)
    {
        // The whole time passes before the races are updated here, so after a long Pass they have
        // to catch up in one go.
        game.Pass(seconds);
        for (const RankingVariant& variant : RankingVariant::All())
            Races().GetLocalRankingManager(variant.type).Update();
        while (!GameBundleManager::IsRequestClear()) // a race that opens loads its bundle
            game.Pass(0.01);
    }
    void Look()
    {
        for (const RankingVariant& variant : RankingVariant::All()) {
            Manager& race = Races().GetLocalRankingManager(variant.type);
            // An answer can queue the next window or end the race, so both are checked anew each
            // round. Ten rounds stop a chain that would not end.
            for (int windows = 0; race.IsActive() && windows < 10; ++windows) {
                Binder& binder = static_cast<Binder&>(*race.CurrentUI);
                // A notice goes before the main window. It is taken out before the call, so one
                // that the call sets is kept for the next round.
                if (binder.notice)
                    std::exchange(binder.notice, nullptr)();
                else if (std::exchange(binder.isMainQueued, false))
                    ShowMain(race);
                else
                    break;
            }
        }
    }

    RulesGame game;
    std::map<std::string, std::vector<Result>> results;      // by skin and level
    std::map<EActivityType, std::vector<std::string>> skins; // in the order they came
    std::set<std::string> prizes;                            // each is paid once
    std::set<DateTime> idleDays;                             // without a race at their noon

private:
    friend Habits;
    struct Screen final : RankingScreen {
        explicit Screen(std::vector<Completion>& flights) : flights(flights) {}
        std::unique_ptr<LocalRankingUI> CreateUI(Manager& manager, const std::string& skinId) override
        {
            return std::make_unique<Binder>(manager, skinId);
        }
        void FlyPoints(EActivityType, const std::string&, int, Position, Completion landed) override
        {
            flights.push_back(std::move(landed));
        }
        // Belongs to the player, so one list serves the screens of successive sessions.
        std::vector<Completion>& flights;
    };

    void Begin()
    {
        // The orders stand before the races are created, so a race finds one to mark or the one it
        // had marked.
        PlainOrders::Place();
        GameSession::Instance->Create<SkinManager>();
        GameSession::Instance->Create<AllLocalRankingManager>(std::make_unique<Screen>(m_flights));
        while (!GameBundleManager::IsRequestClear())
            game.Pass(0.01);
        Pass(0.1);
    }

    void PassUntil(DateTime moment)
    {
        // A moment that has passed is ignored, so a sitting that runs late just begins at once.
        if (const double seconds = (moment - GameApp::ProtectLocalTime()).TotalSeconds(); seconds > 0)
            Pass(seconds);
    }

    void Sit(DateTime begin)
    {
        constexpr double SecondsPerEnergy = 2.2;
        PassUntil(begin);
        // About half of the sittings begin with a fresh process, so saved races are resumed all
        // the time.
        if (GameRandom::Range(0, 2) == 0)
            Kill();
        Pass(0.1);
        NoteSkins();
        for (const RankingVariant& variant : RankingVariant::All())
            Race(variant.type).DoClickHUD();
        Look();
        // 230 energy makes 46 rounds of 11 seconds, about eight and a half minutes. A rest below 5
        // still costs a full round.
        for (int energy = 0; energy < m_habits.energy; energy += 5) {
            for (int i = 0; i < 5; ++i)
                Spend(1);
            Pass(5 * SecondsPerEnergy);
            // Stands before Land, so that the points of this round are still in the air when the
            // process ends.
            if (GameRandom::Range(0, 1000) == 0)
                Kill();
            Land();
            Look();
        }
    }

    void NoteSkins()
    {
        bool hasRace = false;
        for (const RankingVariant& variant : RankingVariant::All()) {
            const Manager& race = Races().GetLocalRankingManager(variant.type);
            hasRace |= race.IsActive();
            std::vector<std::string>& seen = skins[variant.type];
            // The count of races tells a new one from one already noted: at the second sitting of
            // race 2 two skins are known and nothing is added.
            if (race.IsActive() && int(seen.size()) < race.CurrentData.activeTimes)
                seen.push_back(race.CurrentData.Identifier);
        }
        if (!hasRace)
            idleDays.insert(GameApp::ProtectLocalTime().Midnight());
    }

    void ShowMain(Manager& race)
    {
        race.UpdateRobot();
        std::set<int> places;
        for (const auto& user : race.CurrentData.rankingUsers)
            places.insert(user.ranking);
        // Users must not share a place: five users need five different ones.
        if (race.HasConfirmStart())
            EXPECT_EQ(places.size(), size_t(race.Variant().userCount)) << race.CurrentData.Identifier;

        // A timed round is settled when its time is up, whatever the place; TakePrize then finds
        // out whether it pays.
        const bool isWon = race.Variant().HasRounds() ? race.IsRoundTimeout() : race.IsUserWin();
        if (isWon) {
            // Must come before DoUserWin, which moves on to the next level and resets the score.
            TakePrize(race);
            race.DoUserWin();
            if (!race.IsUserWinAll() && !race.Variant().HasRounds())
                race.ShowUILevelUp();
        } else if (race.IsRobotWin()) {
            ++ResultOf(race).played;
            race.DoRobotWin();
            race.ShowUIRobotWin();
        }
    }

    Result& ResultOf(const Manager& race)
    {
        std::vector<Result>& levels = results[race.CurrentData.Identifier];
        // Only grows: level 2 in an empty list makes three entries, and a later level 0 keeps
        // them.
        levels.resize(std::max(levels.size(), size_t(race.GetCurrentLevel()) + 1));
        return levels[size_t(race.GetCurrentLevel())];
    }

    void TakePrize(const Manager& race)
    {
        Result& result = ResultOf(race);
        // Counts a level without rewards too, such as a timed round that ended too far back.
        ++result.played;
        if (!race.GetRewards())
            return;
        ++result.won;
        result.first += race.GetSelf()->ranking == 1;
        // The same level of the same race gives the same text, so a second payment, say after a
        // Kill, fails to insert.
        const std::string prize = Format("{0}, race {1}, level {2}", race.Variant().code, race.CurrentData.activeTimes,
                                         race.GetCurrentLevel());
        EXPECT_TRUE(prizes.insert(prize).second) << prize << " was paid twice";
    }

    const Habits m_habits;
    std::vector<Completion> m_flights;
    // Energy since the last order; a Kill leaves it as it is.
    int m_spent = 0;
};

} // namespace fernhill::simulation
