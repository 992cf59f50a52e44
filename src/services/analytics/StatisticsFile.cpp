/*
 * Collects events in memory and appends them to a file as JSON lines, in batches. Write stamps an
 * event and queues it, the writer thread wakes for the first one, gathers for a moment and calls
 * Flush, which takes the whole queue and writes it. Two locks keep this apart: one for the queue,
 * held briefly, and one for the file, so the game doesn't wait for the disk.
 */
#include "services/analytics/StatisticsFile.h"

#include "engine/base/errors/Log.h"
#include "engine/base/records/JsonWriter.h"
#include "engine/device/Files.h"
#include "framework/app/GameApp.h"
#include "services/BoundedFile.h"

namespace fernhill {

namespace {

constexpr std::chrono::seconds GatherTime{1}; // records of this long are written together

// One overload for each type a property can have, so that std::visit picks the JSON form.
struct ValueWriter {
    JsonWriter& out;

    void operator()(int64_t value) const { out.Int(value); }
    void operator()(float value) const { out.Float(value); }
    void operator()(double value) const { out.Double(value); }
    void operator()(bool value) const { out.Bool(value); }
    void operator()(const std::string& value) const { out.Text(value); }
    void operator()(const std::vector<std::string>& values) const
    {
        out.BeginList();
        for (const std::string& value : values)
            out.Text(value);
        out.EndList();
    }
};

std::string Line(DateTime utc, const AnalyticsEvent& event)
{
    JsonWriter out;
    out.BeginObject();
    out.Name("utc"), out.Text(utc.ToString());
    out.Name("service"), out.Text(event.service);
    out.Name("event"), out.Text(event.name);
    out.Name("properties"), out.BeginObject();
    for (const auto& [name, value] : event.data) {
        out.Name(name);
        std::visit(ValueWriter{out}, value);
    }
    out.EndObject();
    out.EndObject();
    return out.Take() + "\n";
}

} // namespace

std::filesystem::path StatisticsFile::Folder()
{
    return Files::UserFolder() / "statistics";
}

// The thread starts here and uses the other members at once, which works because m_writer is
// declared last.
StatisticsFile::StatisticsFile(size_t limit)
    : m_folder(Folder()), m_limit(limit), m_writer(&StatisticsFile::WriteUntilStopped, this)
{
}

StatisticsFile::~StatisticsFile()
{
    {
        const std::lock_guard lock(m_mutex);
        m_isStopping = true;
    }
    m_wake.notify_one();
    m_writer.join();
    // The thread leaves without writing when it is stopped, so what it had gathered is written
    // here, after the join.
    Flush();
}

Task<AnalyticsData> StatisticsFile::InstallData()
{
    co_return Properties({{"af_status", "Organic"}});
}

void StatisticsFile::Write(AnalyticsEvent event)
{
    if (GameApp::ForeceClearData)
        return;
    const std::lock_guard lock(m_mutex);
    m_waiting.push_back({GameApp::ProtectUTCTime(), std::move(event)});
    // Later records join the batch the thread is already gathering, so they needn't wake it.
    if (m_waiting.size() == 1)
        m_wake.notify_one();
}

void StatisticsFile::WriteUntilStopped()
{
    for (;;) {
        std::unique_lock lock(m_mutex);
        m_wake.wait(lock, [this] { return m_isStopping || !m_waiting.empty(); });
        // Sleeps through the gathering time unless stopped, and lets go of the lock meanwhile so
        // that Write can add.
        if (m_wake.wait_for(lock, GatherTime, [this] { return m_isStopping; }))
            return;
        // Flush locks the same mutex, which isn't recursive.
        lock.unlock();
        Flush();
    }
}

void StatisticsFile::Flush()
{
    // Taken before the queue's lock; otherwise a second Flush could write newer entries first.
    const std::lock_guard inOrder(m_fileMutex);
    std::unique_lock lock(m_mutex);
    const std::vector<Entry> entries = std::exchange(m_waiting, {});
    lock.unlock();
    if (!entries.empty())
        Append(entries);
}

// Statistics that can't be written are lost; the game goes on.
void StatisticsFile::Append(const std::vector<Entry>& entries) const
{
    try {
        BoundedFile file(m_folder / "statistics.jsonl", m_folder / "statistics.old.jsonl", m_limit);
        for (const Entry& entry : entries)
            file.Append(Line(entry.utc, entry.event));
    } catch (const std::exception& error) {
        Log::Once(LogLevel::Warning, "Statistics", error.what());
    }
}

} // namespace fernhill
