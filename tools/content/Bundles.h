#pragma once

#include "content/Atlases.h"
#include "content/Layouts.h"
#include "content/Motions.h"
#include "content/Sounds.h"

#include <filesystem>

namespace fernhill::content {

// Writes one archive a bundle, as content/bundles.yaml names them. Those whose sources are as before stay untouched.
class Bundles {
public:
    Bundles(std::filesystem::path contentFolder, std::filesystem::path outFolder, const Cache& cache);

    // Gives the number of bundles that were written.
    int Compile();

private:
    struct Entry {
        std::string name;
        std::string bytes;
    };

    std::vector<std::string> AtlasesOf(const Source& listed) const;
    std::vector<Entry> Entries(const std::string& bundle, const Source& listed) const;
    void AddFolder(const std::string& kind, const std::string& bundle, std::vector<Entry>& entries) const;
    void AddTexts(const std::string& bundle, std::vector<Entry>& entries) const;
    void CheckLeftovers(const Source& bundles) const;

    std::filesystem::path m_content, m_out;
    const Cache& m_cache;
    Atlases m_atlases;
    Layouts m_layouts;
    Motions m_motions;
    std::vector<Sound> m_sounds;
};

} // namespace fernhill::content
