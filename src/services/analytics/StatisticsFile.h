#pragma once

#include "engine/base/time/DateTime.h"
#include "services/analytics/AnalyticsSink.h"

#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <thread>

namespace fernhill {

// Keeps what the analytics services would be told on this computer: one JSON line a record in "statistics.jsonl".
// A full file replaces "statistics.old.jsonl". A thread of its own formats and writes the lines.
class StatisticsFile final : public AnalyticsSink {
public:
    static constexpr size_t DefaultLimit = 1'000'000; // bytes a file

    static std::filesystem::path Folder(); // in the user folder

    explicit StatisticsFile(size_t limit = DefaultLimit);
    ~StatisticsFile() override; // writes what is left

    Task<AnalyticsData> InstallData() override;
    void Flush() override;

private:
    struct Entry {
        DateTime utc;
        AnalyticsEvent event;
    };

    void Write(AnalyticsEvent event) override;
    void WriteUntilStopped();
    void Append(const std::vector<Entry>& entries) const;

    const std::filesystem::path m_folder;
    const size_t m_limit;

    std::mutex m_fileMutex; // held while entries are taken and written, so that they stay in order
    std::mutex m_mutex;     // guards the two members below
    std::vector<Entry> m_waiting;
    bool m_isStopping = false;
    std::condition_variable m_wake;
    std::thread m_writer;
};

} // namespace fernhill
