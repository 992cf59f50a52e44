/*
 * Checks the text that GameDebug hands to the log sink, with its tags, time and message, and which
 * calls CloseLog silences.
 */
#include "framework/helpers/GameDebug.h"
#include "engine/base/errors/Log.h"
#include "engine/base/time/Frame.h"

#include <gtest/gtest.h>

namespace fernhill::tests {

TEST(GameDebug, TellsWhoAndWhenAndIsQuietForPlayers)
{
    Frame frame;
    // 50 steps of 0.25 make the 12.5 that the expected lines show.
    for (int i = 0; i < 50; ++i)
        frame.Step(0.25);
    std::vector<std::string> lines;
    Log::SetSink([&](LogLevel, std::string_view, std::string_view text) { lines.emplace_back(text); });
    GameDebug::Log("Net", "ok");
    // This drops "more", while the trace and the error still come through.
    GameDebug::CloseLog = true;
    GameDebug::Log("Net", "more");
    GameDebug::DebugTrace("Net", 7);
    GameDebug::LogError("Net", "lost");
    GameDebug::CloseLog = false;
    Log::SetSink(nullptr);
    EXPECT_EQ(lines, (std::vector<std::string>{"<GameApp><Net>---[12.5]---ok", "<GameApp><Net>---[12.5]---7",
                                               "<GameApp><Net>---[12.5]---lost"}));
}

} // namespace fernhill::tests
