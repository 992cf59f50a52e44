/*
 * Reads line-based texts below "Config/" in two ways. CapsConfig hands each line's fields to a
 * callback and converts between texts and lists of numbers. ConfigOperator keeps a map from key to
 * value and comment, which Read must fill before the getters find anything. The typed getters all
 * start from the stored string and convert it on each call.
 */
#include "game/core/text/CapsConfig.h"

#include "bundles/GameBundleManagerExtensions.h"
#include "engine/base/values/Text.h"
#include "framework/helpers/AppExtensions.h"
#include "game/core/debug/DeveloperAids.h"
#include "game/core/util/Util.h"

namespace fernhill {

namespace {

// Dropping "\r" lets both kinds of line ends work; empty lines are left out.
std::vector<std::string> LinesOf(std::string_view text)
{
    return Split(Replace(text, "\r", ""), '\n', false);
}

// Tabs count as blanks, and a run of blanks separates just once because empty parts are dropped.
CapsConfig::Fields FieldsOf(std::string_view line)
{
    return Split(Replace(line, "\t", " "), ' ', false);
}

} // namespace

std::string CapsConfig::LoadTextFile(std::string_view filePath)
{
    const Asset<TextAsset> asset = GameBundleManagerExtensions::GetTxt("Config/" + std::string(filePath));
    return asset ? std::string(asset->text) : std::string();
}

void CapsConfig::LoadConfigFile(std::string_view file, const std::function<void(const Fields&)>& readLineCb,
                                const std::function<void(std::string_view)>& commentLineCb)
{
    for (const std::string& line : LinesOf(LoadTextFile(file))) {
        // Only a "//" at the very start makes a comment here. Later in a line it is passed on
        // among the fields.
        if (line.starts_with("//")) {
            if (commentLineCb)
                commentLineCb(line);
        } else if (const Fields fields = FieldsOf(line); !fields.empty()) {
            // A line of nothing but blanks has no fields and never gets here, so the callback may
            // rely on at least one.
            readLineCb(fields);
        }
    }
}

std::vector<int> CapsConfig::ParseStringToIntArray(std::string_view str)
{
    std::vector<int> numbers;
    for (const std::string& part : Split(str, ',', false))
        numbers.push_back(ToInt(part));
    return numbers;
}

// Stricter than ParseStringToIntArray: an empty part fails too, so "1,,2" gives none. An empty
// text also gives none, but without an error in the log.
std::optional<std::vector<int>> CapsConfig::StringToIntArray(std::string_view rewards)
{
    std::vector<int> numbers;
    for (const std::string& part : Split(rewards, ',')) {
        const auto number = ParseInt(part);
        if (!number) {
            if (!rewards.empty())
                Game_Debug::LogError(Format("String To int Array failed:{0}:{1} is no number", rewards, part));
            return std::nullopt;
        }
        numbers.push_back(*number);
    }
    return numbers;
}

std::vector<int> CapsConfig::LoadConfigArray(const ConfigOperator& config, std::string_view key)
{
    return config.GetIntArrayValue(key);
}

std::string CapsConfig::IntArrayToString(const std::vector<int>& rewards)
{
    return Util::IntArrayToString(rewards);
}

// Integer division rounds down and the comparison adds 1 for a remainder: 8 gives 2, 9 gives 3.
int CapsConfig::OfflineModePetpointToGold(int v)
{
    return v / 4 + (v % 4 != 0);
}

bool ConfigOperator::Read()
{
    const std::string content = CapsConfig::LoadTextFile(_path);
    // An empty text counts as missing. Returning before the map is cleared keeps the values of an
    // earlier read.
    if (content.empty())
        return false;
    Read(content, true);
    return true;
}

// Without clearExist the new text only adds keys: try_emplace never overwrites, so values that are
// already there win.
void ConfigOperator::Read(std::string_view content, bool clearExist)
{
    if (clearExist)
        _dictValues.clear();
    // Empty lines are kept here, unlike in LinesOf, because the line's number becomes the key of a
    // comment.
    const std::vector<std::string> lines = Split(Replace(content, "\r", ""), '\n');
    for (size_t number = 0; number < lines.size(); ++number) {
        const std::string& line = lines[number];
        // Without a comment this is the line's length, so the description below becomes empty.
        // "speed 5 // fast" gives the key "speed", the value "5" and the description "// fast". A
        // value therefore can't contain "//".
        const size_t comment = std::min(line.find("//"), line.size());
        const CapsConfig::Fields fields = FieldsOf(line.substr(0, comment));
        // Lines with other than two fields are skipped without a word, so a value can't contain
        // blanks either.
        if (line.starts_with("//"))
            _dictValues.try_emplace("//" + std::to_string(number), "", line);
        else if (fields.size() == 2)
            _dictValues.try_emplace(fields[0], fields[1], line.substr(comment));
    }
}

const ConfigOperator::ConfigItem* ConfigOperator::GetItem(std::string_view key) const
{
    const auto found = _dictValues.find(key);
    return found == _dictValues.end() ? nullptr : &found->second;
}

std::string ConfigOperator::GetStringValue(std::string_view key) const
{
    const ConfigItem* const item = GetItem(key);
    return item ? item->Value : std::string();
}

int ConfigOperator::GetIntValue(std::string_view key) const
{
    return ToInt(GetStringValue(key));
}

float ConfigOperator::GetFloatValue(std::string_view key) const
{
    return ToSingle(GetStringValue(key));
}

bool ConfigOperator::GetBoolValue(std::string_view key) const
{
    // Lower case first, so "True" and "TRUE" work as well. A missing key gives an empty text,
    // which passes the check and means false.
    const std::string value = ToLower(GetStringValue(key));
    if (!value.empty() && value != "true" && value != "false")
        throw GameError(Format("{0} is neither True nor False but {1}", key, value));
    return value == "true";
}

std::vector<int> ConfigOperator::GetIntArrayValue(std::string_view key) const
{
    return CapsConfig::ParseStringToIntArray(GetStringValue(key));
}

} // namespace fernhill
