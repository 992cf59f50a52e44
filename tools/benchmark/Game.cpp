#include "Benchmark.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "framework/app/GameApp.h"
#include "framework/save/DB.h"
#include "game/HeadlessGame.h"

#include <ctime>

namespace fernhill::benchmark {

// All that the processors do until the login window stands, without the time for which the loading screen is meant to
// be seen; and how long the player waits for that screen.
void Start()
{
    const Silence silence;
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
}

// A timed save of a store as large as a long game's: how long the frame takes in which it happens, all else included,
// and when it is on disk.
void Save()
{
    const Silence silence;
    HeadlessGame game;
    game.RunToMap();
    for (int i = 0; i < 2000; ++i)
        DB::SetString("Feature_" + ToText(i), std::string(512, char('a' + i % 26)));

    double frame = 1e9, disk = 1e9;
    for (int save = 0; save < 20; ++save) {
        DB::SetInt("Saves", save);
        GameApp::Instance->SaveGame();
        const double start = Now();
        game.GetProgram().Step();
        frame = std::min(frame, Now() - start);
        DB::FinishSaves();
        disk = std::min(disk, Now() - start);
        game.Run(0.5);
    }
    Row("save.frame", frame * 1000, "ms");
    Row("save.disk", disk * 1000, "ms");
}

} // namespace fernhill::benchmark
