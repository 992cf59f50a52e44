#include "life/Life.h"

#include "engine/base/WorkerPool.h"
#include "framework/states/StateUI.h"
#include "game/board/rewards/HeartManager.h"
#include "game/core/player/LocalUser.h"

#include <cstdlib>
#include <iostream>
#include <thread>

namespace fernhill::tests {

namespace {

const bool s_traces = std::getenv("FERNHILL_LIFE_TRACE");

DateTime DeviceTime()
{
    return Frame::Current().Time().DeviceUtc();
}

} // namespace

Life::Life(uint64_t seed, Game::Lessons lessons) : game(lessons), random(seed), m_seed(seed), m_start(DeviceTime())
{
    Random::Shared().Seed(seed);
    Log::SetSink([this](LogLevel level, std::string_view tag, std::string_view text) {
        // In virtual time, 15 s may pass before a real backend has sent the remote flags.
        if (level == LogLevel::Error && text.find("InitTimeOut:FireBaseFlag") == std::string_view::npos)
            Report(Format("{0}: {1}", tag, text));
    });
}

int Life::Day() const
{
    return int((DeviceTime() - m_start).TotalDays()) + 1;
}

// ---- Touches

void Life::Pass(double seconds)
{
    constexpr double LongFrame = 0.1;
    for (; seconds > 0.001; seconds -= LongFrame) {
        game.GetProgram().Step(std::min(seconds, LongFrame));
        while (WorkerPool::Current().IsBusy()) // the frames would outrun it
            std::this_thread::yield();
    }
    Look();
}

void Life::Look()
{
    if (!game.GetProgram().Failure().empty())
        throw GameError(game.GetProgram().Failure());
    if (!UIWindowManager::Instance)
        return;
    for (const auto& window : UIWindowManager::Instance->GetUIWindows()) {
        if (window->Activite())
            seenWindows.insert(window->Name());
    }
}

void Life::Did(std::string what)
{
    constexpr size_t TrailLength = 14;
    ++touches;
    if (s_traces)
        std::cerr << Where() << " " << what << "\n";
    m_trail.push_back(std::move(what));
    if (m_trail.size() > TrailLength)
        m_trail.pop_front();
}

void Life::Tap(Vec2 point)
{
    game->Touch(Finger::Phase::Began, point);
    game->Touch(Finger::Phase::Ended, point);
}

void Life::Press(const screen::Thing& thing)
{
    Did(thing.Path());
    Tap(thing.point);
    Pass(0.4);
}

void Life::PressBack()
{
    Did("back");
    for (const bool isDown : {true, false}) {
        game.GetProgram().GetInput().PushKey(Key::Back, isDown);
        Pass(0.1);
    }
    Pass(0.3);
}

void Life::Swipe(Vec2 from, Vec2 to)
{
    Did("swipe");
    game->Touch(Finger::Phase::Began, from);
    for (const float way : {0.3f, 0.7f, 1.f})
        game->Touch(Finger::Phase::Moved, Lerp(from, to, way));
    game->Touch(Finger::Phase::Ended, to);
    Pass(0.4);
}

// ---- Between two sittings

void Life::Leave(TimeSpan away)
{
    Did("closes the game");
    game.Restart(away);
}

void Life::Kill(TimeSpan away)
{
    Did("the game is killed");
    game.Kill(away);
}

void Life::Forget(TimeSpan away)
{
    Did("leaves the game open");
    MoveClock(away);
    Pass(1);
}

void Life::MoveClock(TimeSpan by)
{
    Clocks& clocks = Frame::Current().Time();
    clocks.SetVirtualUtc(clocks.DeviceUtc() + by);
}

// ---- Checks

std::string Life::Where() const
{
    const Ref<UIWindow> pop = UIWindowManager::Instance ? UIWindowManager::Instance->CurrentPop() : nullptr;
    return Format("seed {0}, day {1}, touch {2}, {3}", m_seed, Day(), touches, pop ? pop->Name() : "no pop-up");
}

void Life::Report(const std::string& fault)
{
    std::string kind = fault;
    std::erase_if(kind, [](char letter) { return letter >= '0' && letter <= '9'; });
    if (!m_faults.insert(kind).second)
        return;
    std::string trail;
    for (const std::string& touch : m_trail)
        trail += "\n    " + touch;
    ADD_FAILURE() << fault << "\n  " << Where() << "; the last touches:" << trail;
}

void Life::CheckBalances()
{
    struct Balance {
        const char* name;
        int64_t got, spent, owned;
    };
    const LocalUser& user = *LocalUser::Current();
    const HeartManager& energy = *HeartManager::Instance;
    const Balance balances[] = {
        {"diamonds", DB::GetInt("TotalGetDiamond"), DB::GetInt("TotalCostDiamond"), user.Diamond()},
        {"stars", DB::GetLong("TotalGetStars"), DB::GetInt("TotalCostStars"), user.Star()},
        {"energy", energy.TotalGetEnergy(), energy.TotalSpendEnergy(), energy.HeartCount()},
    };
    for (const auto& [name, got, spent, owned] : balances) {
        if (got - spent != owned)
            Report(Format("Of {1} {0} got and {2} spent, {3} are left", name, got, spent, owned));
        if (owned < 0)
            Report(Format("{0} {1}", owned, name));
    }
}

} // namespace fernhill::tests
