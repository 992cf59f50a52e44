#pragma once

#include <set>
#include <string>
#include <string_view>

namespace fernhill {

// Collects the atlases that failed to load, to log them in one line.
class AssetBundleLoadErrors {
public:
    static void AddLoadFailed(std::string_view name);
    static void Log(std::string_view position); // and clears the list

private:
    static inline std::set<std::string, std::less<>> errorAtlas;
};

} // namespace fernhill
