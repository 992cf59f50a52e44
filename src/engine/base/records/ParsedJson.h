#pragma once

#include "engine/base/records/Json.h"

#include <simdjson.h>

#include <memory>

namespace fernhill::engine {

// A parsed simdjson document; its elements live as long as this. Slow to compile, so kept out of other headers.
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
