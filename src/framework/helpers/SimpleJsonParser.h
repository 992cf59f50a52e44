#pragma once

#include <string>
#include <string_view>

namespace fernhill {

// Picks one field out of a flat JSON text without reading the rest.
class SimpleJsonParser {
public:
    // The name's letter case doesn't matter; empty when there is no such field.
    static std::string ExtractFieldFromJson(std::string_view json, std::string_view fieldName);

    static int ExtractEventTypeFromJson(std::string_view json); // -1 when there is none
};

} // namespace fernhill
