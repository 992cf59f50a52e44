#pragma once

#include "engine/device/Archive.h"

#include <filesystem>
#include <map>
#include <string>
#include <string_view>

namespace fernhill::content {

// For each thing in a bundle, a fingerprint of all that it is made from.
using Origins = std::map<std::string, std::string>;

// A bundle as an earlier run has left it: what is still made from the same is taken from there and not made again.
class LastBundle {
public:
    explicit LastBundle(std::filesystem::path file);

    bool IsMadeFrom(const Origins& origins) const { return m_archive && m_origins == origins; }

    bool Has(const std::string& thing, const Origins& origins) const; // made from the same
    const engine::Archive& Content() const { return *m_archive; }     // when it has anything

    void Replace(const engine::ArchiveWriter& archive, const Origins& origins) const;
    void Remove() const;

private:
    std::filesystem::path Notes() const { return m_file.string() + ".origins"; }

    std::filesystem::path m_file;
    std::shared_ptr<const engine::Archive> m_archive; // none when it can't be read
    Origins m_origins;
};

// 16 hexadecimal digits; not for secrets.
std::string HashOf(std::string_view bytes);
std::string HashOfFiles(const std::filesystem::path& folder); // all but what begins a program

} // namespace fernhill::content
