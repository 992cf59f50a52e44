#pragma once

#include "framework/Engine.h"

#include <string>

namespace fernhill {

// Which build this is.
struct BuildVersion {
    static constexpr int Major = 1, Minor = 1, Patch = 15;
    static constexpr int clientVersionNumber = Major * 10000 + Minor * 100 + Patch;

    static std::string androidVersion(); // "1.1.15"

    // --- Nobody uses these yet: for packages for other devices, and analytics that compare versions.
    static std::string iosVersion() { return androidVersion(); }
    static std::string gaVersionPrefix(); // "1.115.", before the content's version in analytics
    static int GetLastBundleVersionNum() { return clientVersionNumber; } // program and content are built together
};

} // namespace fernhill
