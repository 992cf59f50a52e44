/*
 * Writes tagged lines with the time to the engine's log. CloseLog silences only Log; DebugTrace
 * and LogError write regardless of it.
 */
#include "framework/helpers/GameDebug.h"

#include "engine/base/errors/Log.h"
#include "engine/base/time/Frame.h"

namespace fernhill {

namespace {
std::string Line(std::string_view tag, std::string_view message)
{
    // There may be no current frame; the line then shows 0 as its time.
    Frame* const frame = Frame::TryCurrent();
    const float seconds = frame ? float(frame->Time().Time()) : 0;
    return Format("<GameApp><{0}>---[{1}]---{2}", tag, seconds, message);
}
} // namespace

void GameDebug::Log(std::string_view tag, const TextArg& message)
{
    if (!CloseLog)
        DebugTrace(tag, message);
}

void GameDebug::DebugTrace(std::string_view tag, const TextArg& message)
{
    engine::Log::Info(tag, Line(tag, message.Text()));
}

void GameDebug::LogError(std::string_view tag, std::string_view message)
{
    engine::Log::Error(tag, Line(tag, message));
}

} // namespace fernhill
