/*
 * Measures what cloud traffic adds to the game's frames and to its start, against a server on the
 * loopback address. One part uploads and downloads a large save and subtracts the longest frame of
 * an idle run. The other starts the game without the server address, then with a server that holds
 * its answers back, and reports the difference. UseServer passes the address through the
 * environment, so it has to run before the game is constructed.
 */
#include "benchmark/Benchmark.h"

#include "cloud/account/GameCloud.h"
#include "game/HeadlessGame.h"
#include "game/core/app/GameSession.h"
#include "server/Api.h"
#include "server/HttpServer.h"

#include <future>
#include <thread>
#include <unistd.h>

namespace fernhill::benchmark {

namespace {

void UseServer(const server::HttpServer& server)
{
    ::setenv("FERNHILL_SERVER", ("http://127.0.0.1:" + ToText(server.Port())).c_str(), 1);
    ::setenv("https_proxy", "http://127.0.0.1:1", 1); // the network probe stays on this machine
}

// Calls `begin` within the first frame, then runs frames until the account is idle. In seconds.
double LongestFrame(HeadlessGame& game, const std::function<void()>& begin)
{
    double longest = 0;
    // isFirst forces one pass even when the account is idle, since begin has not run yet.
    for (bool isFirst = true; isFirst || !GameCloud::Instance->IsIdle(); isFirst = false) {
        const double start = Now();
        if (isFirst)
            begin();
        game.GetProgram().Step(1e-3);
        longest = std::max(longest, Now() - start);
        // Outside the timed span, so the pause doesn't count.
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return longest;
}

void MeasureTransfers(const std::filesystem::path& folder)
{
    server::Api api(folder, server::HashCost::Lowest);
    const server::HttpServer http("127.0.0.1:0", api);
    UseServer(http);
    HeadlessGame game;
    game.RunToMap();
    GameCloud& cloud = *GameCloud::Instance;
    // 2000 values of 512 characters make 1,024,000 bytes.
    for (int i = 0; i < 2000; ++i)
        DB::SetString("Feature_" + ToText(i), std::string(512, char('a' + i % 26)));
    LongestFrame(game, [] {});

    double idle = 1, upload = 1, download = 1; // the best of the runs, as in Quickest
    for (int run = 0; run < 10; ++run) {
        // A new value each run, so the save differs from the last one.
        DB::SetInt("Run", run);
        KnownSave::CountTouch();
        idle = std::min(idle, LongestFrame(game, [] {}));
        Task<bool> uploaded;
        upload = std::min(upload, LongestFrame(game, [&] { uploaded = cloud.UploadSaves(); }));
        // An idle account need not mean a finished task, and Result() is read below.
        game.RunUntil([&] { return uploaded.IsDone(); });

        cloud.LoginToOwnAccount();
        // Untimed steps, until the state has left None.
        while (cloud.UserSavesSyncState() == GameCloud::SyncState::None)
            game.GetProgram().Step(1e-6);
        download = std::min(download, LongestFrame(game, [] {}));
        if (!uploaded.Result() || cloud.UserSavesSyncState() != GameCloud::SyncState::NotNeedSync)
            throw GameError("A measured transfer failed");
    }
    Row("cloud.upload.frame", (upload - idle) * 1000, "ms more");
    Row("cloud.download.frame", (download - idle) * 1000, "ms more");
}

double SecondsToSession()
{
    HeadlessGame game;
    game.RunUntil([] { return bool(GameSession::Instance); });
    return Frame::Current().Time().Time();
}

struct SilentHandler final : server::RequestHandler {
    server::Response Handle(const server::Request&) override
    {
        // One set_value on end releases all requests that wait here.
        ended.wait();
        return {};
    }
    bool MayUpload(const server::Request&) override { return true; }

    // Must stay above ended, which is initialised from it.
    std::promise<void> end;
    const std::shared_future<void> ended = end.get_future().share();
};

void MeasureSilence()
{
    ::unsetenv("FERNHILL_SERVER");
    const double alone = SecondsToSession();

    SilentHandler handler;
    const server::HttpServer silent("127.0.0.1:0", handler);
    UseServer(silent);
    Row("cloud.silent.start", SecondsToSession() - alone, "s more");
    // Releases the blocked Handle calls before the server, and after it the handler, is destroyed.
    handler.end.set_value();
}

} // namespace

// What a save of 1 MB on its way costs the longest frame, and a server that never answers the start.
void Cloud()
{
    const Silence silence;
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / Format("fernhill-server-{0}", ::getpid());
    MeasureTransfers(folder);
    std::filesystem::remove_all(folder);
    MeasureSilence();
    ::unsetenv("FERNHILL_SERVER");
}

} // namespace fernhill::benchmark
