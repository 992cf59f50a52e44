#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace fernhill::engine {

// The primitive disk operations. Tests override them to inject failures and crashes.
// Every step throws std::filesystem::filesystem_error with the system's reason.
class FileSystem {
public:
    virtual ~FileSystem() = default;
    virtual std::optional<std::string> Read(const std::filesystem::path& file); // none when there is no such file
    virtual void Write(const std::filesystem::path& file,
                       std::string_view bytes);                    // creates or replaces it, without flushing
    virtual void Flush(const std::filesystem::path& fileOrFolder); // fsync
    virtual void Rename(const std::filesystem::path& from, const std::filesystem::path& to); // replaces `to`
    virtual void Remove(const std::filesystem::path& file);                                  // nothing when missing
    virtual std::vector<std::filesystem::path> List(const std::filesystem::path& folder); // sorted; empty when missing
};

// The game's folders, and reading and writing whole files.
class Files {
public:
    static std::filesystem::path ContentFolder(); // compiled bundles; FERNHILL_CONTENT overrides
    static std::filesystem::path UserFolder();    // saves, by XDG rules; FERNHILL_USER overrides; made when missing
    static std::filesystem::path CacheFolder();

    // None only when there is no such file: an unreadable one throws, so that it isn't mistaken for a missing one.
    static std::optional<std::string> Read(const std::filesystem::path& file);

    // Temporary file, flush to disk, rename: the old content or the new one, never half of it.
    // Makes the folder when missing. Throws std::filesystem::filesystem_error with the reason.
    enum class Readers { Everybody, Owner };
    static void WriteSafely(const std::filesystem::path& file, std::string_view bytes,
                            Readers readers = Readers::Everybody);

    // The disk behind these operations; null restores the real one.
    static FileSystem& Disk();
    static void SetDisk(FileSystem* disk);
};

// Small settings of this device, apart from the save: window size, last language before a save exists.
class Preferences {
public:
    static std::string Get(std::string_view key, std::string_view byDefault = {});
    static void Set(std::string_view key, std::string_view value);
    static bool Has(std::string_view key);
    static void Delete(std::string_view key);
    static void SetInBackground(std::string_view key, std::string_view value); // a worker thread writes the file
    static void Flush();     // returns when all that was set is on disk
    static void DeleteAll(); // throws std::filesystem::filesystem_error when the file stays
};

} // namespace fernhill::engine
