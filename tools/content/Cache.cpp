/*
 * Stores byte strings on disk, each in a file named by the hash of its key, and forgets those that
 * a run didn't use. The constructor notes the time at which the run began; Find and Keep leave
 * newer times on the files they touch, and Sweep deletes what is older. Sweep therefore belongs
 * after the last Find and Keep.
 */
#include "content/Cache.h"

#include "engine/device/Files.h"

#include <algorithm>
#include <cstdio>
#include <vector>

namespace fernhill::content {

Cache::Cache(std::filesystem::path folder) : m_folder(std::move(folder))
{
    std::filesystem::create_directories(m_folder);
    // The file system's own clock, so that Sweep compares like with like.
    const std::filesystem::path probe = m_folder / "started";
    engine::Files::WriteSafely(probe, "");
    m_started = std::filesystem::last_write_time(probe);
}

std::filesystem::path Cache::Place(std::string_view key) const
{
    return m_folder / HashOf(key);
}

std::optional<std::string> Cache::Find(std::string_view key) const
{
    const std::filesystem::path place = Place(key);
    std::optional<std::string> bytes = engine::Files::Read(place);
    // A hit is marked as used. max keeps the mark from falling before m_started if the clock lags
    // behind the file system's times.
    if (bytes)
        std::filesystem::last_write_time(place, std::max(m_started, std::filesystem::file_time_type::clock::now()));
    return bytes;
}

void Cache::Keep(std::string_view key, std::string_view bytes) const
{
    engine::Files::WriteSafely(Place(key), bytes);
}

void Cache::Sweep() const
{
    for (const auto& entry : std::filesystem::directory_iterator(m_folder)) {
        // Strictly older: the probe file bears m_started itself and stays.
        if (entry.last_write_time() < m_started)
            std::filesystem::remove(entry.path());
    }
}

std::string HashOf(std::string_view bytes)
{
    uint64_t a = 0xcbf29ce484222325, b = 0x9e3779b97f4a7c15;
    for (const char byte : bytes) {
        a = (a ^ uint8_t(byte)) * 0x100000001b3;
        // b takes in a after each byte, so the halves differ. Zero padding below keeps the text at
        // 32 digits.
        b = (b + a) * 0xff51afd7ed558ccd;
        b ^= b >> 32;
    }
    char text[33];
    std::snprintf(text, sizeof text, "%016llx%016llx", static_cast<unsigned long long>(a), static_cast<unsigned long long>(b));
    return text;
}

std::string HashOfFolder(const std::filesystem::path& folder)
{
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (entry.is_regular_file())
            files.push_back(entry.path());
    }
    // Directory order is unspecified; unsorted, equal folders could give different hashes.
    std::sort(files.begin(), files.end());
    std::string all;
    for (const auto& file : files)
        all += file.filename().string() + HashOf(engine::Files::Read(file).value_or(""));
    return HashOf(all);
}

} // namespace fernhill::content
