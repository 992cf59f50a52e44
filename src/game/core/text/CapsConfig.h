#pragma once

#include "framework/Engine.h"

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace fernhill {

class ConfigOperator;

// Plain texts of the content that hold one thing a line. Lines that start with "//" are comments.
struct CapsConfig {
    using Fields = std::vector<std::string>;

    static std::string LoadTextFile(std::string_view filePath); // empty when there is none

    // Passes on each line's fields, split at blanks and tabs.
    static void LoadConfigFile(std::string_view file, const std::function<void(const Fields&)>& readLineCb,
                               const std::function<void(std::string_view)>& commentLineCb = nullptr);

    static std::vector<int> ParseStringToIntArray(std::string_view str); // "1,2"; skips empty parts, a bad one throws

    // --- Nobody uses these yet: for tuning lists in plain text, and play without a server.
    static std::vector<int> LoadConfigArray(const ConfigOperator& config, std::string_view key);
    static int OfflineModePetpointToGold(int v);                                       // a quarter, rounded up
    static std::optional<std::vector<int>> StringToIntArray(std::string_view rewards); // none when any part is bad
    static std::string IntArrayToString(const std::vector<int>& rewards);
};

// A text with a key and its value on each line. The first value of a key counts.
class ConfigOperator {
public:
    struct ConfigItem {
        std::string Value;
        std::string Description; // the line's comment, with its "//"
    };

    ConfigOperator() = default;
    explicit ConfigOperator(std::string path) : _path(std::move(path)) {}

    bool Read(); // false when there is no such text
    void Read(std::string_view content, bool clearExist);

    // What is missing is empty, 0 or false; a value of another kind throws.
    bool Has(std::string_view key) const { return _dictValues.contains(key); }
    std::string GetStringValue(std::string_view key) const;
    const ConfigItem* GetItem(std::string_view key) const; // a comment line has the key "//" + its number from 0

    // --- Nobody uses these yet: for settings in plain text, whose values are numbers or switches.
    int GetIntValue(std::string_view key) const;
    float GetFloatValue(std::string_view key) const;
    bool GetBoolValue(std::string_view key) const;
    std::vector<int> GetIntArrayValue(std::string_view key) const;
    // The same; the result tells whether the key exists.
    bool GetStringValue(std::string_view key, std::string& value) const
    {
        return value = GetStringValue(key), Has(key);
    }
    bool GetIntValue(std::string_view key, int& value) const { return value = GetIntValue(key), Has(key); }
    bool GetFloatValue(std::string_view key, float& value) const { return value = GetFloatValue(key), Has(key); }
    bool GetBoolValue(std::string_view key, bool& value) const { return value = GetBoolValue(key), Has(key); }

private:
    std::string _path;
    std::map<std::string, ConfigItem, std::less<>> _dictValues;
};

} // namespace fernhill
