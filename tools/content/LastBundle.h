#pragma once

#include "engine/device/Archive.h"

#include <filesystem>
#include <map>
#include <string>
#include <string_view>

namespace fernhill::content {

// For each asset in a bundle, a fingerprint of its inputs.
using Origins = std::map<std::string, std::string>;

// The previous run's bundle, as a cache: assets with unchanged inputs are copied from it.
class LastBundle {
public:
    explicit LastBundle(std::filesystem::path file);

    bool IsMadeFrom(const Origins& origins) const { return m_archive && m_origins == origins; }

    bool Has(const std::string& thing, const Origins& origins) const; // with the same inputs
    const engine::Archive& Content() const { return *m_archive; }     // only after Has was true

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
std::string HashOfFiles(const std::filesystem::path& folder); // without the main.cpp files

} // namespace fernhill::content
