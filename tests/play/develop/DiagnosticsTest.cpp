/*
 * Collects the log lines that two diagnostics write and compares them with the expected ones. Both
 * are driven by plain calls in a loop, with LoggedBy catching their output.
 */
#include "game/city/map/MapStaticTimeTest.h"
#include "game/develop/MD5CheckErrors.h"
#include "support/Game.h"

namespace fernhill::tests {

namespace {

using Lines = std::vector<std::string>;

Lines LoggedBy(const std::function<void()>& work)
{
    Lines lines;
    // The sink writes into a local vector, so it must be taken off before the function returns.
    Log::SetSink([&lines](LogLevel, std::string_view, std::string_view text) { lines.emplace_back(text); });
    work();
    Log::SetSink(nullptr);
    return lines;
}

} // namespace

TEST(Diagnostics, StillTimeLeavesOutAnimationsAndIsReportedOnceAtEachPoint)
{
    Game game;
    game.RunToMap();
    DB::SetInt("GameDebugLog", 1);
    const Lines lines = LoggedBy([] {
        MapStaticTimeTest still;
        still.SetTimeToStatic(2);
        // Runs past 1199, the last figure expected, so that a surplus line would spoil the count
        // of four.
        for (int second = 0; second < 1300; ++second)
            still.Update(1);
    });
    ASSERT_EQ(lines.size(), 4u);
    for (size_t i = 0; const char* figure : {":5", ":299", ":20", ":1199"})
        EXPECT_TRUE(lines[i++].ends_with(figure)) << figure;
}

TEST(Diagnostics, ChecksumFailuresAreLoggedOnceForOneFileAndOnceForMany)
{
    const Lines lines = LoggedBy([] {
        MD5CheckErrors errors;
        for (int i = 0; i < 12; ++i)
            errors.CheckFailed("cache/map.bundle.part", 5, "ab");
        errors.CheckOK("map.bundle");
        for (int i = 1; i < 12; ++i)
            errors.CheckFailed(Format("file{0}", i), 6, "cd");
    });
    // Twelve failures of one file give one line. After CheckOK, eleven different files give one
    // more, written at the ninth.
    EXPECT_EQ(lines, (Lines{"md5 failed > 10,map,5,ab", "md5 failed retry,file9,6,cd"}));
}

} // namespace fernhill::tests
