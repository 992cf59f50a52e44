#pragma once

#include "framework/save/SaveContent.h"

#include <filesystem>
#include <mutex>

namespace fernhill {

// The save on disk: the current file, the one before it, and unreadable ones set aside under names of their own.
// States of the store are numbered as they come: what is asked to write an older one than it has does nothing, so
// saves may overtake each other. Any thread.
class SaveFile {
public:
    // The newest sound copy, as this state. Damaged ones are set aside before the next write. Throws PlayerError for a
    // copy that can't be opened or is of a newer version: it may be sound.
    std::optional<SaveContent> Load(uint64_t state);
    std::vector<std::filesystem::path> SetAsideNames() const; // one for each damaged copy, until the next write

    // Returns when the bytes are safe on disk, or at once when a newer state is. Throws filesystem_error.
    void Write(const std::string& raw, uint64_t state);

    // Removes every copy, also what was set aside. Throws filesystem_error when any of them stays.
    void DeleteAll(uint64_t state);

private:
    std::filesystem::path Path(std::string_view ending = {}) const;
    void SetAside();

    std::mutex m_mutex;
    std::filesystem::path m_folder;
    std::vector<std::filesystem::path> m_unreadable;
    bool m_hasCurrent = false; // a sound one
    uint64_t m_state = 0;      // the newest on disk
};

} // namespace fernhill
