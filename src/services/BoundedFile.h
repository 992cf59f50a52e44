#pragma once

#include <filesystem>
#include <fstream>
#include <string_view>

namespace fernhill {

// Appends lines to a file that never grows beyond its limit. Throws when the file can't be written.
class BoundedFile {
public:
    // A full file is renamed to `older`; with an empty `older` it keeps its newer half instead.
    BoundedFile(std::filesystem::path file, std::filesystem::path older, size_t limit);

    void Append(std::string_view line); // with its line break; one longer than half the limit is dropped

private:
    void Open();
    void MakeRoom();

    std::filesystem::path m_file, m_older;
    size_t m_limit, m_size = 0;
    std::ofstream m_out;
};

} // namespace fernhill
