/*
 * Reads whole texts of the content, as lines, as an optional string or as the source of a JSON
 * record. ReadContentBundle does the loading for the JSON readers, while LoadLines goes through
 * CapsConfig and its "Config/" folder.
 */
#include "game/core/text/Config.h"

#include "bundles/GameBundleManagerExtensions.h"
#include "engine/base/errors/Log.h"
#include "engine/base/values/Text.h"
#include "game/core/text/CapsConfig.h"

namespace fernhill {

std::vector<std::string> Config::LoadLines(std::string_view file)
{
    // Comments are recognised only at the start of a line, so an indented "//" stays in the
    // result.
    std::vector<std::string> lines = Split(Replace(CapsConfig::LoadTextFile(file), "\r", ""), '\n', false);
    std::erase_if(lines, [](const std::string& line) { return line.starts_with("//"); });
    return lines;
}

std::optional<std::string> Config::ReadContent(std::string_view path)
{
    return ReadContentBundle("Config/" + std::string(path));
}

std::optional<std::string> Config::ReadContentBundle(std::string_view path)
{
    const Asset<TextAsset> asset = GameBundleManagerExtensions::GetTxt(path);
    // None means that there is no such text; one that exists but is empty comes back as an empty
    // string.
    return asset ? std::optional(std::string(asset->text)) : std::nullopt;
}

std::string ConfigLoader::TextOf(std::string_view name)
{
    const std::string text = Config::ReadContentBundle(name).value_or("");
    // The error is only logged. The blank text is still returned, and Load passes it on to the
    // JSON reader.
    if (IsBlank(text))
        Log::Error("ConfigDataLoader", "没有找到配置数据，请检查配置数据文件：" + std::string(name));
    return text;
}

} // namespace fernhill
