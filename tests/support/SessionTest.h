/*
 * Brings up a test application with recorded analytics, fresh tables and a session, and takes them
 * down in reverse for the next test. The constructor runs the application to its first complete
 * state before it adds analytics and session. From then on logged errors are gathered in a list
 * for the test to inspect, and do not fail it by themselves.
 */
#pragma once

#include "framework/time/Timer.h"
#include "framework/wiring/MessageCenter.h"
#include "game/core/app/GameSession.h"
#include "game/core/tables/MapTables.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "game/core/tables/ModuleSwitch.h"
#include "game/core/tables/TileMatchTables.h"
#include "support/RecordedAnalytics.h"
#include "support/TestGame.h"

namespace fernhill::tests {

// A running application with a session whose managers each test builds itself.
class SessionTest : public StoreTest {
protected:
    struct CountingBackend final : Backend {
        explicit CountingBackend(int& uploads) : uploads(uploads) {}
        // Counts the upload and reports success, as the raised count is above zero.
        Task<bool> UploadSaves() override { co_return ++uploads > 0; }
        int& uploads;
    };

    SessionTest()
    {
        // The hooks must be set before the run is made: the application asks for its backend while
        // it is constructed.
        game.backend = [this] { return std::make_unique<CountingBackend>(uploads); };
        game.onUpdate = &Timer::Update;
        run.emplace(game);
        run->RunUntilComplete();
        analytics = &RecordedAnalytics::PrepareAndStart();
        // Set only now, so errors logged during the start are not in the list.
        Log::SetSink([this](LogLevel level, std::string_view, std::string_view text) {
            if (level == LogLevel::Error)
                errors.emplace_back(text);
        });

        SetTables<GameMapSettingData, MergeAppSettingData, ModuleSwitch, TileMatchConfig>();
        session.emplace(hubs);
    }
    ~SessionTest() override
    {
        // The session goes while the application still runs. The sink captures this fixture and
        // must not outlive it; messages and timers are static and would reach the next test in the
        // same process.
        session.reset();
        run.reset();
        Log::SetSink(nullptr);
        MessageCenter::ClearMessage();
        Timer::Clear();
    }

    // Gives each listed table class a new default instance, so nothing set by an earlier test
    // remains.
    template <class... T>
    static void SetTables()
    {
        (T::SetInstance(std::make_unique<T>()), ...);
    }

    void Step() { run->Run(0.1); }

    // How often this event reached a service, and the sum of its values.
    std::pair<int, double> Sent(std::string_view name)
    {
        // Sends what is still queued; without it recent events would be missing from the count.
        AnalyticsManager::Instance->Flush();
        std::pair<int, double> sent;
        for (const AnalyticsEvent& event : analytics->events) {
            if (event.name != name)
                continue;
            ++sent.first;
            // Only a float counts towards the sum: three events, two of them with 1.5 and one
            // without a value, give {3, 3.0}.
            if (const auto* const value = std::get_if<float>(event.data.Find("value")))
                sent.second += *value;
        }
        return sent;
    }

    // Declared before the run, which keeps a pointer to it and calls its hooks.
    TestGame game;
    int uploads = 0;
    RecordedAnalytics* analytics = nullptr;
    std::vector<std::string> errors;
    std::optional<TestRun> run;
    GameHubs hubs;
    std::optional<GameSession> session;
};

} // namespace fernhill::tests
