/*
 * Finds a field by searching the text for its quoted name and cuts out the value behind it.
 */
#include "framework/helpers/SimpleJsonParser.h"

#include "engine/base/values/Text.h"
#include "framework/Engine.h"

namespace fernhill {

std::string SimpleJsonParser::ExtractFieldFromJson(std::string_view json, std::string_view fieldName)
{
    // The colon belongs to the search, so a text value equal to the name isn't taken for the
    // field.
    const std::string name = "\"" + ToLower(fieldName) + "\":";
    const size_t found = ToLower(json).find(name);
    if (found == json.npos)
        return {};
    std::string_view value = json.substr(found + name.size());
    value.remove_prefix(std::min(value.find_first_not_of(" \t\r\n"), value.size()));

    const bool isText = value.starts_with("\"");
    if (isText)
        value.remove_prefix(1);
    // A bare value ends at a comma, brace or blank: {"eventType":12} gives 12.
    const size_t end = value.find_first_of(isText ? "\"" : ",} ");
    return end == value.npos ? "" : std::string(isText ? value.substr(0, end) : Trim(value.substr(0, end)));
}

int SimpleJsonParser::ExtractEventTypeFromJson(std::string_view json)
{
    return ParseInt(ExtractFieldFromJson(json, "eventType")).value_or(-1);
}

} // namespace fernhill
