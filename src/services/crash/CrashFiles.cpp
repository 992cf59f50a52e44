#include "services/crash/CrashFiles.h"

#include "engine/base/errors/LogObserver.h"
#include "engine/base/time/DateTime.h"
#include "engine/base/values/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "services/BoundedFile.h"

#include <ctime>

namespace fernhill {

namespace {

constexpr size_t KeptReports = 10;
constexpr size_t ErrorFileLimit = 256'000; // bytes
constexpr std::string_view ReportPrefix = "crash-";

// The names hold the time, so they sort by age.
std::vector<std::filesystem::path> ReportsIn(const std::filesystem::path& folder)
{
    std::vector<std::filesystem::path> reports;
    std::error_code noFolder;
    for (const auto& entry : std::filesystem::directory_iterator(folder, noFolder)) {
        if (entry.path().filename().string().starts_with(ReportPrefix))
            reports.push_back(entry.path());
    }
    std::ranges::sort(reports);
    return reports;
}

// Deletes all but the newest reports. Returns the one that must give way to a new report, if any.
std::filesystem::path Prune(const std::filesystem::path& folder)
{
    const std::vector<std::filesystem::path> reports = ReportsIn(folder);
    if (reports.size() < KeptReports)
        return {};
    const size_t surplus = reports.size() - KeptReports;
    std::error_code staysThen;
    for (size_t i = 0; i < surplus; ++i)
        std::filesystem::remove(reports[i], staysThen);
    return reports[surplus];
}

// GameDebug puts the seconds since the start before the message.
std::string_view WithoutTime(std::string_view text)
{
    const size_t end = text.find("]---");
    return end == std::string_view::npos ? text : text.substr(end);
}

} // namespace

std::filesystem::path CrashFiles::Folder()
{
    return Files::UserFolder() / "reports";
}

CrashFiles::CrashFiles(const std::string& version)
    : m_folder(Folder()),
      m_heading(Format("{0}\nSystem: {1}\n", version, Device::System())),
      m_handler({.folder = m_folder, .prefix = std::string(ReportPrefix), .replaces = Prune(m_folder)})
{
    m_handler.SetHeading(m_heading);
    SetLogObserver(std::bind_front(&CrashFiles::OnLog, this));
}

CrashFiles::~CrashFiles()
{
    SetLogObserver(nullptr);
}

void CrashFiles::Start(const Options& options)
{
    m_handler.SetHeading(m_heading + Format("Device: {0}\nDevelop mode: {1}\n", options.userId, options.debugMode));
}

// On any thread, under the log's lock.
void CrashFiles::OnLog(LogLevel level, std::string_view tag, std::string_view text)
{
    m_handler.RememberLine(tag, text);
    if (level != LogLevel::Error || WithoutTime(text) == m_lastError)
        return;
    m_lastError = WithoutTime(text);
    RecordError(Format("{0} [{1}] {2}\n", DateTime::FromUnixSeconds(double(std::time(nullptr))).ToString(), tag, text));
}

void CrashFiles::RecordError(const std::string& line) const
try {
    BoundedFile(m_folder / "errors.txt", {}, ErrorFileLimit).Append(line);
} catch (const std::exception&) { // logging this would come back here
}

} // namespace fernhill
