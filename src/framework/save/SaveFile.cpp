/*
 * Keeps the save on disk as a current and a previous file, under one mutex for loading, writing
 * and deleting. State numbers put the writes in order: Write drops a state that isn't above
 * m_state. Load has to run first, as it sets the folder that Path needs. Copies it can't parse are
 * noted in m_unreadable, and the next write renames them instead of replacing them.
 */
#include "framework/save/SaveFile.h"

#include "engine/base/errors/Log.h"
#include "engine/base/errors/PlayerError.h"
#include "engine/base/values/Text.h"
#include "engine/device/Files.h"

#include <ranges>

namespace fernhill {

namespace {

constexpr std::string_view Name = "fernhill.save";
constexpr std::string_view Previous = ".previous";

std::optional<std::string> ReadCopy(const std::filesystem::path& file)
{
    try {
        std::optional<std::string> raw = Files::Read(file);
        if (raw && SaveContent::IsOfNewerGame(*raw))
            throw PlayerError("Your saved game is from a newer Fernhill",
                              "Please update the game to play on. The save was left as it is.", file.string());
        return raw;
    } catch (const std::filesystem::filesystem_error& error) {
        throw PlayerError("Your saved game can't be opened",
                          "Please check that you may read this file, then start Fernhill again. It was left as it is.",
                          file.string() + ": " + error.code().message());
    }
}

} // namespace

std::filesystem::path SaveFile::Path(std::string_view ending) const
{
    if (m_folder.empty())
        throw GameError("The save store needs DB::Init before it can reach the disk");
    return m_folder / (std::string(Name) + std::string(ending));
}

std::optional<SaveContent> SaveFile::Load(uint64_t state)
{
    const std::lock_guard lock(m_mutex);
    m_folder = Files::UserFolder();
    // After Load(5) from the previous file, m_state is 4 and Write accepts state 5; with a sound
    // current file it is 5, and Write waits for 6.
    m_state = state - 1; // unless the current file is sound, this state has yet to be written
    m_unreadable.clear();
    m_hasCurrent = false;
    for (const std::filesystem::path& file : {Path(), Path(Previous)}) {
        // Stands outside the try, so a PlayerError ends the load instead of falling back to the
        // older copy.
        const std::optional<std::string> raw = ReadCopy(file);
        if (!raw)
            continue;
        try {
            SaveContent content = SaveContent::FromRaw(*raw);
            if (file == Path()) {
                // Stays false for a damaged current file, so Write doesn't move that one over a
                // good previous file.
                m_hasCurrent = true;
                m_state = state;
            }
            return content;
        } catch (const GameError& error) {
            Log::Error("DB", file.string() + " can't be read: " + error.what());
            m_unreadable.push_back(file);
        }
    }
    return std::nullopt;
}

void SaveFile::Write(const std::string& raw, uint64_t state)
{
    const std::lock_guard lock(m_mutex);
    if (state <= m_state)
        return;
    const std::filesystem::path next = Path(".new");
    // The new file is complete before anything is renamed. If the work stops between the renames,
    // Load finds no current file and takes the previous one.
    Files::WriteSafely(next, raw);
    SetAside();
    FileSystem& disk = Files::Disk();
    if (m_hasCurrent) {
        disk.Rename(Path(), Path(Previous));
        // If the next rename throws, a retry must not try to move the current file again.
        m_hasCurrent = false;
    }
    disk.Rename(next, Path());
    m_hasCurrent = true;
    disk.Flush(m_folder);
    m_state = state;
}

// With ".unreadable-1" on disk and two damaged copies, this gives the numbers 2 and 3.
std::vector<std::filesystem::path> SaveFile::SetAsideNames() const
{
    std::vector<std::filesystem::path> names;
    for (int number = 1; names.size() < m_unreadable.size(); ++number) {
        const std::filesystem::path name = Path(".unreadable-" + ToText(number));
        if (std::ranges::count(Files::Disk().List(m_folder), name) == 0)
            names.push_back(name);
    }
    return names;
}

void SaveFile::SetAside()
{
    for (const std::filesystem::path& name : SetAsideNames()) {
        Files::Disk().Rename(m_unreadable.back(), name);
        // Dropped from the list after its rename, so a failure leaves the remaining copies for the
        // next write.
        m_unreadable.pop_back();
    }
}

void SaveFile::DeleteAll(uint64_t state)
{
    const std::lock_guard lock(m_mutex);
    // Refuses older snapshots still waiting for the lock, even if a removal below fails.
    m_state = state - 1;
    m_unreadable.clear();
    m_hasCurrent = false;
    FileSystem& disk = Files::Disk();
    std::vector<std::filesystem::path> copies = disk.List(Path().parent_path());
    std::erase_if(copies, [](const auto& file) { return !file.filename().string().starts_with(Name); });
    // The current file goes last: a wipe cut short brings back the last save, not one before it.
    std::exception_ptr firstError;
    // Relies on List giving names in ascending order: the bare name, a prefix of the others, then
    // comes last in reverse.
    for (const std::filesystem::path& copy : copies | std::views::reverse) {
        try {
            disk.Remove(copy);
        } catch (const std::filesystem::filesystem_error&) {
            if (!firstError)
                firstError = std::current_exception();
        }
    }
    disk.Flush(m_folder);
    if (firstError)
        std::rethrow_exception(firstError);
    m_state = state;
}

} // namespace fernhill
