#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace fernhill::content {

// What takes long to make is kept on disk under a key that names everything it was made from.
class Cache {
public:
    explicit Cache(std::filesystem::path folder);

    std::optional<std::string> Find(std::string_view key) const;
    void Keep(std::string_view key, std::string_view bytes) const;

    // Removes what this run neither found nor kept.
    void Sweep() const;

private:
    std::filesystem::path Place(std::string_view key) const;

    std::filesystem::path m_folder;
    std::filesystem::file_time_type m_started;
};

// 32 hexadecimal digits; not for secrets.
std::string HashOf(std::string_view bytes);
std::string HashOfFolder(const std::filesystem::path& folder);

} // namespace fernhill::content
