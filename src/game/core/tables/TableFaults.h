#pragma once

#include "engine/base/values/Text.h"

#include <string>
#include <vector>

namespace fernhill {

// Collects what is wrong in a feature's tables, for the content check.
struct TableFaults {
    void Expect(bool holds, std::string_view fault) { Expect(holds, place, fault); }
    void Expect(bool holds, std::string_view where, std::string_view fault)
    {
        if (!holds)
            found.push_back(Format("{0}: {1}", where, fault));
    }

    std::string place; // named before each fault
    std::vector<std::string> found;
};

} // namespace fernhill
