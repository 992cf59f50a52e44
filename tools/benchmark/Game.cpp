#include "benchmark/Benchmark.h"

#include "engine/base/errors/Log.h"
#include "engine/base/values/Text.h"
#include "engine/device/Files.h"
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
        Row("start.new.picture", (Now() - start) * 1000, "ms");
    }
}

// A timed save of a store as large as a long game's: how long the frame takes in which it happens, all else included,
// and when it is on disk. The worst of 20.
void Save()
{
    const Silence silence;
    HeadlessGame game;
    game.RunToMap();
    for (int i = 0; i < 2000; ++i)
        DB::SetString("Feature_" + ToText(i), std::string(512, char('a' + i % 26)));

    double frame = 0, disk = 0;
    for (int save = 0; save < 20; ++save) {
        DB::SetInt("Saves", save);
        GameApp::Instance->SaveGame();
        const double start = Now();
        game.GetProgram().Step();
        frame = std::max(frame, Now() - start);
        DB::FinishSaves();
        disk = std::max(disk, Now() - start);
        if (DB::ReadFromRaw(Files::Read(Files::UserFolder() / "fernhill.save").value(), "Saves", -1) != save)
            throw GameError("A measured save wrote nothing");
        game.Run(0.5);
    }
    Row("save.frame", frame * 1000, "ms");
    Row("save.disk", disk * 1000, "ms");
}

} // namespace fernhill::benchmark
