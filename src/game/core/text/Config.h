#pragma once

#include "framework/data/GameSerialization.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace fernhill {

// Plain texts of the content that are no tables.
struct Config {
    static std::vector<std::string> LoadLines(std::string_view file); // without empty ones and "//" comments

    static std::optional<std::string> ReadContentBundle(std::string_view path); // anywhere

    // --- Nobody uses these yet: for a feature's settings in JSON, when they need no table.
    static std::optional<std::string> ReadContent(std::string_view path); // below "Config/"
    // None for a missing text; a damaged one throws.
    template <class T>
    static std::optional<T> ReadAs(std::string_view path)
    {
        return Parse<T>(ReadContent(path));
    }
    template <class T>
    static std::optional<T> ReadAsBundle(std::string_view path)
    {
        return Parse<T>(ReadContentBundle(path));
    }

private:
    template <class T>
    static std::optional<T> Parse(const std::optional<std::string>& content)
    {
        return content ? GameSerialization::FromObjectJson<T>(*content) : std::nullopt;
    }
};

// Records of the content that are loaded when they are needed: the table of a card season.
class ConfigLoader {
public:
    // None, and an error in the log, when it is missing or blank; a damaged one throws.
    template <class T>
    static std::optional<T> Load(std::string_view name)
    {
        return GameSerialization::FromRecordJson<T>(TextOf(name));
    }

private:
    static std::string TextOf(std::string_view name);
};

} // namespace fernhill
