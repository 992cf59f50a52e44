#pragma once

#include "engine/base/errors/Log.h"
#include "engine/device/CrashHandler.h"
#include "services/crash/BuglySDK.h"

#include <filesystem>

namespace fernhill {

// The crash reporter of a desktop: it leaves text files and sends nothing. A crash leaves "crash-TIME.txt", of which
// the newest ten stay; logged errors go to "errors.txt". Both work from construction on, so that a failing start is
// reported too.
class CrashFiles final : public CrashService {
public:
    static std::filesystem::path Folder(); // in the user folder

    explicit CrashFiles(const std::string& version);
    ~CrashFiles() override;

    void Start(const Options& options) override;

private:
    void OnLog(LogLevel level, std::string_view tag, std::string_view text);
    void RecordError(const std::string& line) const;

    const std::filesystem::path m_folder;
    const std::string m_heading;
    CrashHandler m_handler;
    std::string m_lastError; // an error that repeats every frame is written once
};

} // namespace fernhill
