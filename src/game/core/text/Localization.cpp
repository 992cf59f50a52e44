#include "game/core/text/Localization.h"

#include "engine/base/Text.h"
#include "framework/data/LocalizationManager.h"
#include "framework/save/DB.h"

namespace fernhill {

namespace {

// An invisible word joiner after each bracket keeps typed text from being read as markup.
std::string PlainText(std::string_view typed)
{
    return Replace(typed, "<", "<\u2060");
}

std::string RichName(std::string_view name)
{
    return LocalizationManager::GetLocalizationStr("NameRichPrefix") + PlainText(name) + "</color>";
}

std::string ReplaceKeys(std::string_view text, std::vector<std::string_view>& inside);

std::string TextOf(std::string_view key, std::vector<std::string_view>& inside)
{
    if (key == "user_name")
        return RichName(DB::GetString("DisplayName", "User0"));
    if (key == "parrot_name") {
        const std::string name = DB::GetString("ParrotName");
        return RichName(IsBlank(name) ? LocalizationManager::GetLocalizationStr("ParrotDefaultName") : name);
    }
    if (std::ranges::find(inside, key) != inside.end())
        return std::string(key); // a text that contains itself

    inside.push_back(key);
    std::string text = ReplaceKeys(LocalizationManager::GetLocalizationStr(key), inside);
    inside.pop_back();
    return text;
}

std::string ReplaceKeys(std::string_view text, std::vector<std::string_view>& inside)
{
    std::string replaced;
    for (;;) {
        const size_t start = text.find('%');
        const size_t end = start == text.npos ? text.npos : text.find('%', start + 1);
        if (end == text.npos)
            return replaced.append(text);
        replaced += text.substr(0, start);
        replaced += TextOf(text.substr(start + 1, end - start - 1), inside);
        text.remove_prefix(end + 1);
    }
}

} // namespace

std::string Localization::FillPlaceholders(std::string_view str)
{
    std::vector<std::string_view> inside;
    return ReplaceKeys(str, inside);
}

std::string Localization::Get(std::string_view key)
{
    std::vector<std::string_view> inside{key};
    return ReplaceKeys(LocalizationManager::GetLocalizationStr(key), inside);
}

} // namespace fernhill
