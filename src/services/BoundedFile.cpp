/*
 * Appends to a file and keeps it within a byte limit by counting what it holds. Before a line
 * would pass the limit, Append calls MakeRoom, which closes the file, moves or shortens it, and
 * opens it again.
 */
#include "services/BoundedFile.h"

#include "engine/base/errors/GameError.h"
#include "engine/device/Files.h"
#include "framework/Engine.h"

namespace fernhill {

BoundedFile::BoundedFile(std::filesystem::path file, std::filesystem::path older, size_t limit)
    : m_file(std::move(file)), m_older(std::move(older)), m_limit(limit)
{
    std::filesystem::create_directories(m_file.parent_path());
    Open();
}

void BoundedFile::Open()
{
    m_out.open(m_file, std::ios::app | std::ios::binary);
    if (!m_out)
        throw GameError("Can't write " + m_file.string());
    // The file may hold lines from an earlier run, so counting starts at its real size.
    m_size = std::filesystem::file_size(m_file);
}

void BoundedFile::Append(std::string_view line)
{
    // A shortened file keeps less than half the limit, so a line of up to half fits after
    // MakeRoom.
    if (line.size() > m_limit / 2)
        return;
    if (m_size + line.size() > m_limit)
        MakeRoom();
    m_out << line;
    m_size += line.size();
}

// Bypasses Files::Disk(), which is only for files that must not be lost.
void BoundedFile::MakeRoom()
{
    // Closing writes out buffered lines; otherwise the read or rename below could miss them.
    m_out.close();
    if (m_older.empty()) {
        FileSystem disk;
        const std::string text = disk.Read(m_file).value_or("");
        // With a limit of 1000 and 900 bytes of text the search starts at 400, and what follows
        // the first line break from there is kept, so the file begins with a whole line. Without a
        // break nothing is kept.
        const size_t lineEnd = text.find('\n', text.size() - std::min(text.size(), m_limit / 2));
        disk.Write(m_file, lineEnd == std::string::npos ? "" : std::string_view(text).substr(lineEnd + 1));
    } else {
        std::filesystem::rename(m_file, m_older);
    }
    Open();
}

} // namespace fernhill
