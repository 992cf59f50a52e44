#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace fernhill::engine {

// While it lives, a fatal signal or an uncaught error leaves a text file: heading, cause, stack and the last log
// lines. Then the process dies as it would have. Only one may exist. In a build with sanitizers it handles nothing, so
// that their reports come through.
class CrashHandler {
public:
    struct Place {
        std::filesystem::path folder;   // made at a crash
        std::string prefix;             // the file is prefix + "2026-03-01-120000-PID.txt", in UTC
        std::filesystem::path replaces; // deleted when a report is written; may be empty
    };

    static bool IsAvailable();

    explicit CrashHandler(const Place& place);
    ~CrashHandler();
    CrashHandler(const CrashHandler&) = delete;

    void SetHeading(std::string_view heading);
    void RememberLine(std::string_view tag, std::string_view text); // one thread at a time
};

} // namespace fernhill::engine
