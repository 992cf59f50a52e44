#pragma once

#include "framework/save/SaveContent.h"

#include <filesystem>
#include <mutex>

namespace fernhill {

// The save on disk: the current file, the previous one, and damaged ones set aside under other names. `state` is the
// store's revision number: writing an older revision than the one on disk does nothing, so saves may finish in any
// order. Thread-safe.
class SaveFile {
public:
    // The newest valid copy, which gets this revision. Damaged ones are set aside before the next write. Throws
    // PlayerError for a copy that can't be opened or is of a newer version: it may be valid.
    std::optional<SaveContent> Load(uint64_t state);
    std::vector<std::filesystem::path> SetAsideNames() const; // one for each damaged copy, until the next write

    // Returns when the bytes are flushed, or at once when a newer revision is. Throws filesystem_error.
    void Write(const std::string& raw, uint64_t state);

    // Removes every copy, also what was set aside. Throws filesystem_error when any of them stays.
    void DeleteAll(uint64_t state);

private:
    std::filesystem::path Path(std::string_view ending = {}) const;
    void SetAside();

    std::mutex m_mutex;
    std::filesystem::path m_folder;
    std::vector<std::filesystem::path> m_unreadable;
    bool m_hasCurrent = false; // the current file exists and is valid
    uint64_t m_state = 0;      // the newest revision on disk
};

} // namespace fernhill
