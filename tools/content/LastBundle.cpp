/*
 * Keeps a bundle file together with its notes, a text file with a line for each thing and its
 * fingerprint. The constructor loads both, IsMadeFrom and Has compare the notes with new origins,
 * and Replace and Remove change the files on disk but not this object.
 */
#include "content/LastBundle.h"

#include "engine/base/errors/GameError.h"
#include "engine/base/values/Text.h"
#include "engine/device/Files.h"

#include <cstdio>
#include <set>

namespace fernhill::content {

LastBundle::LastBundle(std::filesystem::path file) : m_file(std::move(file))
{
    try {
        m_archive = engine::Archive::Open(m_file);
    } catch (const engine::GameError&) {
        // The notes stay unread, so Has is false for everything and Content is never due.
        return; // missing, or written by an older program
    }
    for (const std::string& line : engine::Split(engine::Files::Read(Notes()).value_or(""), '\n', false)) {
        // The last space divides the line: "atlas Folk 1a2b" gives "atlas Folk" and "1a2b". A
        // thing may contain spaces, a fingerprint may not.
        const size_t gap = line.rfind(' ');
        m_origins[line.substr(0, gap)] = line.substr(gap + 1);
    }
}

bool LastBundle::Has(const std::string& thing, const Origins& origins) const
{
    const auto then = m_origins.find(thing), now = origins.find(thing);
    return then != m_origins.end() && now != origins.end() && then->second == now->second;
}

void LastBundle::Replace(const engine::ArchiveWriter& archive, const Origins& origins) const
{
    std::string notes;
    for (const auto& [thing, fingerprint] : origins)
        notes += thing + " " + fingerprint + "\n";
    std::filesystem::create_directories(m_file.parent_path());
    std::filesystem::remove(Notes()); // a run that is cut short leaves no notes about another bundle
    archive.Write(m_file);
    // Notes come last: a bundle without them matches no origins and is made again.
    engine::Files::WriteSafely(Notes(), notes);
}

void LastBundle::Remove() const
{
    // Notes go first. If the run stops in between, the .bundle file remains for RemoveUnlisted to
    // find next time.
    std::filesystem::remove(Notes());
    std::filesystem::remove(m_file);
}

std::string HashOf(std::string_view bytes)
{
    uint64_t hash = 0xcbf29ce484222325;
    for (const char byte : bytes)
        hash = (hash ^ uint8_t(byte)) * 0x100000001b3;
    char text[17];
    std::snprintf(text, sizeof text, "%016llx", static_cast<unsigned long long>(hash));
    return text;
}

std::string HashOfFiles(const std::filesystem::path& folder)
{
    // The set sorts the paths, as the order of a directory walk is unspecified.
    std::set<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (entry.is_regular_file() && entry.path().filename() != "main.cpp")
            files.insert(entry.path());
    }
    std::string all;
    for (const auto& file : files)
        all += file.filename().string() + "\n" + engine::Files::Read(file).value_or("");
    return HashOf(all);
}

} // namespace fernhill::content
