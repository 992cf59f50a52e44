#pragma once

#include "engine/base/Json.h"

#include <simdjson.h>

#include <memory>

namespace fernhill::engine {

// A text as the parser sees it; its parts live as long as this. Kept out of other headers, being slow to compile.
class ParsedJson {
public:
    // The text isn't blank. Malformed text throws a JsonError.
    explicit ParsedJson(std::string_view text);
    ~ParsedJson();

    simdjson::dom::element Root() const { return m_root; }

private:
    std::unique_ptr<simdjson::dom::parser> m_parser;
    simdjson::dom::element m_root;
};

Value ToValue(simdjson::dom::element json);

} // namespace fernhill::engine
