#pragma once

#include <string>
#include <string_view>

namespace fernhill::engine {

// The secrets of this device: one encrypted file in the user folder that only its owner can read. The key comes from
// the machine's id, so a copied folder or a backup reveals nothing. A file that can't be opened counts as empty.
class ProtectedStorage {
public:
    // Empty when missing. A value that lies in the plain preferences under this key is moved here first.
    static std::string Get(std::string_view key);
    static bool Set(std::string_view key, std::string_view value); // false: it can't be written, and holds for this run
    static void Delete(std::string_view key);                      // also from the plain preferences
    static void DeleteAll(); // throws std::filesystem::filesystem_error when the file stays
};

} // namespace fernhill::engine
