#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace fernhill::engine {

// A read-only bundle file: named entries in one file, which stays open. Written by the content compiler.
class Archive {
public:
    // Throws GameError when the file is missing, is no archive or fails its checksum.
    static std::shared_ptr<const Archive> Open(const std::filesystem::path& file);

    virtual ~Archive() = default;
    virtual std::vector<std::string> Names() const = 0; // sorted
    virtual bool Has(std::string_view name) const = 0;
    virtual std::string Read(std::string_view name) const = 0; // empty when missing; from any thread
};

class ArchiveWriter {
public:
    void Add(std::string name, std::string bytes);
    void Write(const std::filesystem::path& file) const; // temporary file, then rename

private:
    std::vector<std::pair<std::string, std::string>> m_entries;
};

} // namespace fernhill::engine
