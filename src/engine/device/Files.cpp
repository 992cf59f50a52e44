/*
 * Finds the game's folders and reads and writes whole files through a disk object that can be
 * exchanged. A safe write goes through that object in a fixed order: write a temporary file, flush
 * it, rename it over the old one, flush the folder. Failed system calls become filesystem_error
 * with the reason from errno, but a missing file is an ordinary result when reading or removing.
 */
#include "engine/device/Files.h"

#include "engine/base/errors/GameError.h"

#include <array>
#include <atomic>
#include <fcntl.h>
#include <mutex>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

namespace fernhill::engine {

namespace fs = std::filesystem;

namespace {

// Must directly follow the failed call, as another one in between could overwrite errno.
[[noreturn]] void Fail(const char* what, const fs::path& file)
{
    throw fs::filesystem_error(what, file, std::error_code(errno, std::generic_category()));
}

// An open file that closes itself.
class Handle {
public:
    // O_CLOEXEC keeps programs that the game starts from inheriting the file. The mode matters
    // only when the file is created, and the umask narrows it.
    Handle(const fs::path& file, int flags, mode_t mode = 0644)
        : m_handle(::open(file.c_str(), flags | O_CLOEXEC, mode))
    {
    }
    ~Handle()
    {
        if (m_handle >= 0)
            ::close(m_handle);
    }
    // A copy would close the same number twice.
    Handle(const Handle&) = delete;
    Handle& operator=(const Handle&) = delete;
    // Negative when opening failed; errno then still holds the reason, as the destructor closes
    // nothing.
    operator int() const { return m_handle; }

private:
    int m_handle;
};

// An empty file that nobody else can have opened; writing into it keeps its mode.
void CreatePrivately(const fs::path& file)
{
    ::unlink(file.c_str());
    // O_EXCL fails if something, even a link, has taken the name since the unlink. The handle
    // closes again at the end of this condition.
    if (Handle(file, O_WRONLY | O_CREAT | O_EXCL, 0600) < 0)
        Fail("Can't create", file);
}

// An XDG folder. Relative values are ignored, as XDG demands.
fs::path SystemFolder(const char* variable, const char* belowHome)
{
    if (const char* given = std::getenv(variable); given && fs::path(given).is_absolute())
        return fs::path(given) / "fernhill";
    // With HOME=/home/player and ".local/share" this gives /home/player/.local/share/fernhill. The
    // user database and the temporary folder are the next choices.
    if (const char* home = std::getenv("HOME"); home && *home)
        return fs::path(home) / belowHome / "fernhill";
    if (const passwd* user = ::getpwuid(::getuid()))
        return fs::path(user->pw_dir) / belowHome / "fernhill";
    return fs::temp_directory_path() / "fernhill";
}

// An empty variable counts as unset.
const char* Setting(const char* variable)
{
    const char* const value = std::getenv(variable);
    return value && *value ? value : nullptr;
}

fs::path Made(fs::path folder)
{
    fs::create_directories(folder);
    return folder;
}

// Not owned; null stands for the real disk. Atomic, as threads may read it while it is set.
std::atomic<FileSystem*> s_disk = nullptr;

} // namespace

std::optional<std::string> FileSystem::Read(const fs::path& file)
{
    const Handle handle(file, O_RDONLY);
    if (handle < 0) {
        // ENOTDIR: a part of the path is a file, so there can't be one below it.
        if (errno == ENOENT || errno == ENOTDIR)
            return std::nullopt;
        Fail("Can't open", file);
    }
    std::string bytes;
    struct stat facts = {};
    // With 100 bytes there is room for 101: the first read fills 100, the second returns 0 without
    // growing the string. Files in /proc report size 0 and grow in the loop.
    if (::fstat(handle, &facts) == 0)
        bytes.resize(size_t(facts.st_size) + 1); // room to notice the end
    size_t filled = 0;
    for (;;) {
        // A read into no room would return 0 and look like the end of the file.
        if (filled == bytes.size())
            bytes.resize(filled * 2 + 4096);
        const ssize_t got = ::read(handle, bytes.data() + filled, bytes.size() - filled);
        if (got < 0 && errno == EINTR)
            continue;
        if (got < 0)
            Fail("Can't read", file);
        if (got == 0)
            break;
        filled += size_t(got);
    }
    bytes.resize(filled);
    return bytes;
}

void FileSystem::Write(const fs::path& file, std::string_view bytes)
{
    const Handle handle(file, O_WRONLY | O_CREAT | O_TRUNC);
    if (handle < 0)
        Fail("Can't create", file);
    // The system may take fewer bytes than given; the rest follows in the next round.
    while (!bytes.empty()) {
        const ssize_t written = ::write(handle, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR)
            continue;
        if (written < 0)
            Fail("Can't write", file);
        bytes.remove_prefix(size_t(written));
    }
}

void FileSystem::Flush(const fs::path& fileOrFolder)
{
    const Handle handle(fileOrFolder, O_RDONLY);
    // Some file systems can't flush folders and return EINVAL.
    if (handle < 0 || (::fsync(handle) != 0 && errno != EINVAL))
        Fail("Can't flush", fileOrFolder);
}

void FileSystem::Rename(const fs::path& from, const fs::path& to)
{
    if (::rename(from.c_str(), to.c_str()) != 0)
        Fail("Can't replace", to);
}

void FileSystem::Remove(const fs::path& file)
{
    // Missing counts as removed, which WriteSafely needs when it failed before creating its
    // temporary file.
    if (::unlink(file.c_str()) != 0 && errno != ENOENT)
        Fail("Can't remove", file);
}

std::vector<fs::path> FileSystem::List(const fs::path& folder)
{
    std::vector<fs::path> files;
    if (fs::exists(folder)) {
        for (const fs::directory_entry& entry : fs::directory_iterator(folder))
            files.push_back(entry.path());
    }
    // The system lists in no particular order; sorting makes the result repeatable.
    std::sort(files.begin(), files.end());
    return files;
}

fs::path Files::ContentFolder()
{
    if (const char* given = Setting("FERNHILL_CONTENT"))
        return given;
    // Searches upwards from the program: all builds of a checkout share one folder, and an installed game has it in
    // share/.
    for (fs::path folder = fs::read_symlink("/proc/self/exe").parent_path(); folder.has_relative_path();
         folder = folder.parent_path()) {
        // A program in /usr/bin looks below /usr/bin, then below /usr. The loop stops at the root,
        // whose parent is itself.
        for (const char* place : {"content", "share/games/fernhill/content"}) {
            // With an error code, a folder that can't be looked into counts as no match instead of
            // ending the search.
            if (std::error_code unreadable; fs::exists(folder / place / "resources.bundle", unreadable))
                return folder / place;
        }
    }
    throw GameError("resources.bundle is neither in share/games/fernhill/content nor in build/content");
}

fs::path Files::UserFolder()
{
    // Taken as it is, with no "fernhill" below it.
    if (const char* given = Setting("FERNHILL_USER"))
        return Made(given);
    return Made(SystemFolder("XDG_DATA_HOME", ".local/share"));
}

// Created by the first write into it, so the game also starts where that is impossible.
fs::path Files::CacheFolder()
{
    if (const char* given = Setting("FERNHILL_USER"))
        return fs::path(given) / "cache";
    return SystemFolder("XDG_CACHE_HOME", ".cache");
}

std::optional<std::string> Files::Read(const fs::path& file)
{
    return Disk().Read(file);
}

void Files::WriteSafely(const fs::path& file, std::string_view bytes, Readers readers)
{
    // Two threads that write the same file would share its temporary one.
    static std::array<std::mutex, 16> locks;
    // Files whose hashes fall on the same of the 16 locks merely wait for each other.
    const std::lock_guard lock(locks[fs::hash_value(file) % locks.size()]);

    const fs::path folder = file.has_parent_path() ? file.parent_path() : fs::path(".");
    FileSystem& disk = Disk();
    // True only when a folder was made; its entry then has to reach the disk through its parent. A
    // relative "saves" has an empty parent, hence the absolute path.
    if (fs::create_directories(folder))
        disk.Flush(fs::absolute(folder).parent_path());
    fs::path temporary = file;
    // Appends to the name: save.dat becomes save.dat.tmp in the same folder, since a rename can't
    // cross file systems.
    temporary += ".tmp";
    try {
        // Before the content is written, so others can't read it even briefly; the rename keeps
        // the mode.
        if (readers == Readers::Owner)
            CreatePrivately(temporary);
        disk.Write(temporary, bytes);
        // Before the rename, or a power cut could leave the new name with incomplete content.
        disk.Flush(temporary);
        disk.Rename(temporary, file);
    } catch (...) {
        try {
            disk.Remove(temporary);
        } catch (const fs::filesystem_error&) { // the first error tells more
        }
        throw;
    }
    // The rename is a change to the folder and is sure to last only after this. If it fails, the
    // caller gets an exception although the new content is already in place.
    disk.Flush(folder);
}

FileSystem& Files::Disk()
{
    static FileSystem real;
    // Read once, so the test and the use see the same pointer.
    FileSystem* const other = s_disk;
    return other ? *other : real;
}

void Files::SetDisk(FileSystem* disk)
{
    // The caller keeps the object alive until another is set.
    s_disk = disk;
}

} // namespace fernhill::engine
