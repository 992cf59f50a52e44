/*
 * Checks the reports of crashes and the file of logged errors. A crash happens in a child process
 * made by EXPECT_EXIT, and the test then reads what that process left on the disk.
 */
#include "services/crash/CrashFiles.h"
#include "engine/base/values/Text.h"
#include "support/StoreTest.h"

#include <csignal>
#include <sys/resource.h>
#include <thread>

namespace fernhill::tests {

namespace {

using CrashFilesTest = StoreTest;

// The addition after the call and optnone keep a stack frame for each call. Otherwise the compiler
// could turn the recursion into a loop that never fills the stack.
[[clang::optnone]] int OverflowTheStack(int depth)
{
    return depth < 0 ? 0 : OverflowTheStack(depth + 1) + 1;
}

void CrashBy(void (*fault)())
{
    const rlimit noCoreFile{};
    ::setrlimit(RLIMIT_CORE, &noCoreFile);
    const CrashFiles reporter("Fernhill 1.2.3");
    Log::Info("Board", "the last thing that happened");
    fault();
}

TEST_F(CrashFilesTest, EachKindOfCrashLeavesAReportAndTheNewestTenStay)
{
    if (!CrashHandler::IsAvailable())
        GTEST_SKIP() << "the sanitizers report crashes themselves";
    const struct {
        void (*fault)();
        int signal;
        const char* cause;
    } crashes[] = {
        {[] { OverflowTheStack(0); }, SIGSEGV, "Cause: SIGSEGV"},
        {[] { std::thread([] { throw GameError("out of cake"); }).join(); }, SIGABRT, "Uncaught error: out of cake"},
    };
    for (const auto& crash : crashes) {
        std::filesystem::remove_all(CrashFiles::Folder());
        // Days 10 to 21 make 12 old reports. With the new one there are 13, so the three oldest go
        // and day 13 comes first.
        for (int day = 10; day < 22; ++day)
            Files::WriteSafely(CrashFiles::Folder() / Format("crash-2001-01-{0}.txt", day), "old");

        // The process must still die by its signal, so the handler may not swallow it after
        // writing the report.
        EXPECT_EXIT(CrashBy(crash.fault), testing::KilledBySignal(crash.signal), "");

        const std::vector<std::filesystem::path> reports = Files::Disk().List(CrashFiles::Folder());
        ASSERT_EQ(reports.size(), 10u);
        EXPECT_EQ(reports.front().filename(), "crash-2001-01-13.txt");
        const std::string report = Files::Read(reports.back()).value();
        for (const char* part : {"Fernhill 1.2.3", crash.cause, "[Board] the last thing", "framework_tests("})
            EXPECT_NE(report.find(part), std::string::npos) << part << " is missing in\n" << report;
    }
}

TEST_F(CrashFilesTest, LoggedErrorsGoToOneBoundedFileWithoutRepeats)
{
    Log::SetSink([](LogLevel, std::string_view, std::string_view) {});
    {
        const CrashFiles reporter("Fernhill");
        // 400 lines of over 1000 bytes exceed the limit of 256,000, so old lines have to go. At
        // the end, "again" stands once, right behind x399: the repeat and the warning are left
        // out.
        for (int i = 0; i < 400; ++i)
            Log::Error("Test", std::string(1000, 'x') + ToText(i));
        Log::Error("Test", "again");
        Log::Error("Test", "again");
        Log::Warning("Test", "no error");
    }
    Log::SetSink(nullptr);

    const std::string errors = Files::Read(CrashFiles::Folder() / "errors.txt").value();
    EXPECT_LE(errors.size(), 256'000u);
    const std::vector<std::string> lines = Split(errors, '\n', false);
    EXPECT_TRUE(lines.back().ends_with("[Test] again"));
    EXPECT_TRUE(lines[lines.size() - 2].ends_with("x399"));
    EXPECT_NE(lines.front().find("[Test]"), std::string::npos) << "no line is cut";
}

} // namespace
} // namespace fernhill::tests
