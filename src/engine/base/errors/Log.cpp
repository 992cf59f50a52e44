/*
 * Passes each message from Info upwards to the observer, then to the file or standard error, then
 * to the sink. One recursive mutex guards these targets and stays held while they run, so a slow
 * sink holds up other threads that log.
 */
#include "engine/base/errors/Log.h"

#include "engine/base/errors/LogObserver.h"

#include <cstdio>
#include <mutex>
#include <set>
#include <string>

namespace fernhill::engine {

namespace {
// Indexed by LogLevel, so the order must match the enum.
constexpr std::string_view Names[] = {"trace", "info", "warning", "error"};

constexpr LogLevel LeastLevel = LogLevel::Info;

struct Shared {
    std::recursive_mutex mutex; // a sink may log
    Log::Sink sink, observer;
    std::FILE* file = nullptr;
    std::set<std::string, std::less<>> once;
};

Shared& TheLog()
{
    static auto* log = new Shared; // others log until the very end
    return *log;
}
} // namespace

void Log::Write(LogLevel level, std::string_view tag, std::string_view text)
{
    if (level < LeastLevel)
        return;
    Shared& log = TheLog();
    const std::lock_guard guard(log.mutex);
    if (log.observer)
        log.observer(level, tag, text);
    // With a sink and no file, no line is built; with both, each gets the message.
    if (log.file || !log.sink) {
        std::string line;
        line.append(Names[size_t(level)]).append(" [").append(tag).append("] ").append(text).append("\n");
        std::fwrite(line.data(), 1, line.size(), log.file ? log.file : stderr);
    }
    if (log.sink)
        log.sink(level, tag, text);
}

void Log::Once(LogLevel level, std::string_view tag, std::string_view text)
{
    Shared& log = TheLog();
    const std::lock_guard guard(log.mutex);
    // The text alone is the key: the same text under another tag or level counts as a repeat.
    if (log.once.contains(text))
        return;
    // Remembered before writing, so a sink that logs the same text through Once does not recurse.
    log.once.emplace(text);
    Write(level, tag, text);
}

void Log::SetSink(Sink sink)
{
    Shared& log = TheLog();
    const std::lock_guard guard(log.mutex);
    log.sink = std::move(sink);
}

void SetLogObserver(Log::Sink observer)
{
    Shared& log = TheLog();
    const std::lock_guard guard(log.mutex);
    log.observer = std::move(observer);
}

// The file is neither opened nor closed here; it must stay open until another file or nullptr
// replaces it.
void SetLogFile(std::FILE* file)
{
    Shared& log = TheLog();
    const std::lock_guard guard(log.mutex);
    log.file = file;
}

} // namespace fernhill::engine
