#pragma once

#include "framework/states/StateUI.h"
#include "game/HeadlessGame.h"
#include "game/core/states/MapState.h"
#include "simulation/RacePlayer.h"

namespace fernhill::simulation {

// Races in the real game, whose own windows announce and settle every level. The player stands in the town: energy and
// orders are only told to the races.
class RaceVisitor {
public:
    RaceVisitor(Habits habits, DateTime start, uint64_t seed) : m_habits(std::move(habits)), m_game({.start = start})
    {
        Random::Shared().Seed(seed);
        m_game.RunToMap();
        DB::SetInt("MergeLevel", 20);
        MapState::TryLoadBundle();
        m_game.RunUntil(&GameBundleManager::IsRequestClear);
        PlainOrders::Place();
    }

    void Play(int days) { m_habits.Live(days, *this); }

    std::map<std::string, std::vector<Result>> results; // by skin and level

private:
    friend Habits;

    // A level as it was in the last frame.
    struct Level {
        int race = 0, number = 0;
        bool isDecided = false, isLost = false, isPaid = false, isFirst = false;
    };

    static Manager& Race(const RankingVariant& variant)
    {
        return AllLocalRankingManager::Instance->GetLocalRankingManager(variant.type);
    }

    void PassUntil(DateTime moment)
    {
        Clocks& clocks = m_game.GetProgram().GetFrame().Time();
        if (const TimeSpan left = moment - GameApp::ProtectLocalTime(); left > TimeSpan())
            clocks.SetVirtualUtc(clocks.DeviceUtc() + left);
        Step(1);
        m_game.RunUntil(&GameBundleManager::IsRequestClear); // a race that opens loads its bundle
    }

    void Sit(DateTime begin)
    {
        constexpr int Portion = 5;
        constexpr double SecondsPerEnergy = 2.2;
        PassUntil(begin);
        Look();
        for (const RankingVariant& variant : RankingVariant::All()) {
            Race(variant).DoClickHUD();
            Look();
        }
        for (int energy = 0; energy < m_habits.energy; energy += Portion) {
            for (int i = 0; i < Portion; ++i)
                MergeLogic::OnUseEnergy({0, 0}, 1);
            if ((m_spent += Portion) >= m_habits.energyPerOrder)
                m_spent = 0, PlainOrders::Serve();
            for (double left = Portion * SecondsPerEnergy; left > 0; --left)
                Step(1);
            if (Windows().CurrentPop())
                Look();
        }
    }

    void Step(double seconds)
    {
        m_game.GetProgram().Step(seconds);
        for (const RankingVariant& variant : RankingVariant::All())
            Note(Race(variant));
    }

    // Answers the windows that come up, until none follows.
    void Look()
    {
        constexpr int Patience = 200;
        for (int quiet = 0, frames = 0; quiet < 4; ++quiet) {
            Step(0.5);
            if (!Windows().CurrentPop())
                continue;
            quiet = 0;
            Answer(*Windows().CurrentPop());
            ASSERT_LT(++frames, Patience) << Windows().CurrentPop()->Name();
        }
    }

    void Answer(UIWindow& window)
    {
        for (const RankingVariant& variant : RankingVariant::All()) {
            if (window.Name() == variant.notice)
                return Click(window, "BtnOK");
            if (window.Name() == variant.window)
                return AnswerRace(window, Race(variant));
        }
        constexpr int Patience = 8; // some windows leave only by their own buttons
        m_tries = m_answered == window.Name() ? m_tries + 1 : 0;
        m_answered = window.Name();
        m_tries > Patience ? Windows().ClosePop() : window.TriggerBackKey();
    }

    static void AnswerRace(UIWindow& window, const Manager& race)
    {
        if (race.ActivityType() == EActivityType::A2 && race.IsUserWin()) {
            Click(window, IsShown(window, "BtnClaim") ? "BtnClaim" : "ClothBg"); // one click after the other
        } else if (race.Variant().HasRounds() ||
                   !(race.IsDecided() || race.IsRobotWin())) { // else it goes on by itself
            window.TriggerBackKey();
        }
    }

    static bool IsShown(const UIWindow& window, std::string_view button)
    {
        return NamesChildren::Find(button, window.transform)->IsActiveInTree();
    }
    static void Click(const UIWindow& window, std::string_view button)
    {
        NamesChildren::Find(button, window.transform)->Get<Button>()->Click();
    }

    // What the windows have settled since the last frame.
    void Note(const Manager& race)
    {
        Level now;
        if (race.IsActive() && race.GetSelf()) {
            now = {race.CurrentData.activeTimes, race.GetCurrentLevel()};
            now.isDecided = race.IsDecided();
            now.isLost = !race.Variant().HasRounds() && !now.isDecided && race.IsRobotWin();
            now.isPaid = now.isDecided && race.GetRewards();
            now.isFirst = now.isPaid && race.GetSelf()->ranking == 1;
        }
        const Level before = std::exchange(m_levels[race.ActivityType()], now);
        const bool isSettled = before.isDecided && now.number > before.number;
        if (now.race != before.race || !(isSettled || (before.isLost && !now.isLost)))
            return;
        std::vector<Result>& levels = results[race.CurrentData.Identifier];
        levels.resize(std::max(levels.size(), size_t(before.number) + 1));
        levels[size_t(before.number)] += {1, before.isPaid, before.isFirst};
    }

    const Habits m_habits;
    HeadlessGame m_game;
    std::map<EActivityType, Level> m_levels;
    std::string m_answered; // the window that got the last back key
    int m_tries = 0;        // how often it got one
    int m_spent = 0;
};

} // namespace fernhill::simulation
