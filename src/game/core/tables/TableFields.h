#pragma once

#include "engine/base/records/Record.h"
#include "framework/Engine.h"

namespace fernhill {

// For the content check: what a record would silently leave out of its text. A name may be misspelt, a value may be of
// another kind.
std::vector<std::string> UnreadFields(const Value& json, const Kind& record, const std::string& place);

// The same for a table of the game's content.
std::vector<std::string> UnreadFields(const std::string& table, const Kind& record);

} // namespace fernhill
