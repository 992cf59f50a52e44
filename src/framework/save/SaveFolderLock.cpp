/*
 * Opens the save folder and holds an exclusive flock on it from construction to destruction. While
 * another process has the lock, the constructor tries again for three seconds, so a quick restart
 * gets through, and then throws a PlayerError.
 */
#include "framework/save/SaveFolderLock.h"

#include "engine/base/errors/PlayerError.h"
#include "engine/device/Files.h"

#include <chrono>
#include <fcntl.h>
#include <sys/file.h>
#include <thread>
#include <unistd.h>

namespace fernhill {

namespace {

using SteadyClock = std::chrono::steady_clock;
constexpr std::chrono::seconds LongestEnd{3}; // of a game that was just closed or killed

PlayerError NoFolder(const std::filesystem::path& folder, std::error_code reason)
{
    return {"The save folder can't be opened",
            "Please check that you may read and write it, then start Fernhill again.",
            folder.string() + ": " + reason.message()};
}

// Turns the file system's exception into the same PlayerError that a failed open gives.
std::filesystem::path SaveFolder()
{
    try {
        return Files::UserFolder();
    } catch (const std::filesystem::filesystem_error& error) {
        throw NoFolder(error.path1(), error.code());
    }
}

} // namespace

// Locks the folder itself, which also works when it is full or read-only.
SaveFolderLock::SaveFolderLock()
{
    const std::filesystem::path folder = SaveFolder();
    // O_CLOEXEC matters: a started program that inherited the descriptor would keep the lock after
    // the game has ended.
    m_folder = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (m_folder < 0)
        throw NoFolder(folder, {errno, std::generic_category()});
    const auto giveUpAt = SteadyClock::now() + LongestEnd;
    // LOCK_NB returns at once when the lock is taken, so the deadline is checked between tries.
    while (::flock(m_folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) { // a file system may have no locks
        if (SteadyClock::now() < giveUpAt) {
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
            continue;
        }
        ::close(m_folder);
        // Closed by hand before this, as a throwing constructor gets no destructor call.
        throw PlayerError("Fernhill is already running",
                          "Two copies would overwrite each other's progress. Please play on in the other window.",
                          folder.string());
    }
}

SaveFolderLock::~SaveFolderLock()
{
    ::close(m_folder);
}

} // namespace fernhill
