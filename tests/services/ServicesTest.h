#pragma once

#include "engine/base/errors/Log.h"
#include "support/TestGame.h"

namespace fernhill::tests {

// A running application without a game, whose log the test reads.
class ServicesTest : public StoreTest {
protected:
    ServicesTest()
    {
        Log::SetSink([this](LogLevel, std::string_view, std::string_view text) {
            if (const size_t start = text.find("]---"); start != std::string_view::npos)
                log.emplace_back(text.substr(start + 4));
        });
    }
    ~ServicesTest() override
    {
        run.reset();
        Log::SetSink(nullptr);
    }

    // Closes the application that runs, if any, and starts a new one.
    void Launch(TimeSpan later = {})
    {
        if (run)
            (*run)->Close();
        run.reset();
        run.emplace(game, DateTime::Of(2026, 3, 1, 12) + later);
        run->RunUntilComplete();
        GameDebug::CloseLog = false;
        log.clear();
    }

    // The log's messages that start with one of the words.
    std::vector<std::string> Logged(std::initializer_list<std::string_view> starts) const
    {
        std::vector<std::string> lines;
        std::ranges::copy_if(log, std::back_inserter(lines), [&](const std::string& line) {
            return std::ranges::any_of(starts, [&](std::string_view start) { return line.starts_with(start); });
        });
        return lines;
    }

    using Texts = std::vector<std::string>;

    TestGame game;
    std::optional<TestRun> run;
    Texts log;
};

inline Task<> NoSettings()
{
    co_return;
}

} // namespace fernhill::tests
