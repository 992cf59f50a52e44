#include "Benchmark.h"

#include "engine/base/Log.h"
#include "game/HeadlessGame.h"

#include <ctime>

namespace fernhill::benchmark {

// All that the processors do until the login window stands, without the time for which the loading screen is meant to be
// seen; and how long the player waits for that screen.
void Start()
{
    Log::SetSink([](LogLevel, std::string_view, std::string_view) {});
    {
        const std::clock_t start = std::clock();
        HeadlessGame game;
        game.RunToLogin();
        Row("start.login", double(std::clock() - start) * 1000 / CLOCKS_PER_SEC, "ms");
    }
    {
        const double start = Now();
        HeadlessGame game({.drawing = true});
        game.RunUntil([&] { return game.GetProgram().GetRenderer().LastFrame().sprites > 0; });
        Row("start.picture", (Now() - start) * 1000, "ms");
    }
    Log::SetSink(nullptr);
}

} // namespace fernhill::benchmark
