#pragma once

#include <string>
#include <string_view>

namespace fernhill {

// A short line over everything, which goes by itself after two seconds. A newer one takes its place.
struct Tip {
    static void Show(std::string_view textKey);
    static void ShowText(const std::string& text);
};

} // namespace fernhill
