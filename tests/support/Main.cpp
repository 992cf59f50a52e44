#include "engine/base/errors/LogObserver.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

namespace fernhill::tests {

namespace {

// Keeps the game's log out of the test's output: it goes to build/logs/SUITE.TEST.log, which stays when the test fails.
class LogFiles final : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo& test) override
    {
        std::string name = std::string(test.test_suite_name()) + "." + test.name() + ".log";
        std::ranges::replace(name, '/', '_'); // of a parameter
        std::filesystem::create_directories(FERNHILL_LOGS);
        m_path = std::filesystem::path(FERNHILL_LOGS) / name;
        m_file = std::fopen(m_path.c_str(), "w");
        if (m_file)
            std::setvbuf(m_file, nullptr, _IOLBF, BUFSIZ); // complete also when the test crashes
        engine::SetLogFile(m_file);
    }
    void OnTestEnd(const testing::TestInfo& test) override
    {
        engine::SetLogFile(nullptr);
        if (m_file)
            std::fclose(m_file);
        if (test.result()->Failed())
            std::printf("[   LOG    ] %s\n", m_path.c_str());
        else
            std::filesystem::remove(m_path);
    }

    std::filesystem::path m_path;
    std::FILE* m_file = nullptr;
};

} // namespace

} // namespace fernhill::tests

int main(int count, char** arguments)
{
    constexpr int AllSkipped = 77; // for ctest
    testing::InitGoogleTest(&count, arguments);
    testing::UnitTest& tests = *testing::UnitTest::GetInstance();
    tests.listeners().Append(new fernhill::tests::LogFiles); // which owns it
    const int result = RUN_ALL_TESTS();
    const bool hasSkipped = tests.skipped_test_count() > 0 && tests.successful_test_count() == 0;
    return result == 0 && hasSkipped ? AllSkipped : result;
}
