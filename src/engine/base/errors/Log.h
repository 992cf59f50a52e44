#pragma once

#include <functional>
#include <string_view>

namespace fernhill::engine {

enum class LogLevel { Trace, Info, Warning, Error };

// Writes one line a message to standard error, or to the sink; traces are dropped. Thread-safe.
class Log {
public:
    static void Trace(std::string_view tag, std::string_view text) { Write(LogLevel::Trace, tag, text); }
    static void Info(std::string_view tag, std::string_view text) { Write(LogLevel::Info, tag, text); }
    static void Warning(std::string_view tag, std::string_view text) { Write(LogLevel::Warning, tag, text); }
    static void Error(std::string_view tag, std::string_view text) { Write(LogLevel::Error, tag, text); }

    // Logs each text once a run: for missing content that is requested every frame.
    static void Once(LogLevel level, std::string_view tag, std::string_view text);

    static void Write(LogLevel level, std::string_view tag, std::string_view text);

    // Redirects the lines; nullptr restores standard error. Tests read the log with it.
    using Sink = std::function<void(LogLevel, std::string_view tag, std::string_view text)>;
    static void SetSink(Sink sink);
};

} // namespace fernhill::engine
