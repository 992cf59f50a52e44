#include "game/core/text/Localization.h"

#include "engine/base/values/Text.h"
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

// The texts around the one that is filled. A chain on the stack, since countdowns ask for their texts every frame.
struct Inside {
    std::string_view key;
    const Inside* outer = nullptr;

    bool Has(std::string_view other) const { return key == other || (outer && outer->Has(other)); }
};

std::string ReplaceKeys(std::string_view text, const Inside* inside);

std::string TextOf(std::string_view key, const Inside* inside)
{
    if (key == "user_name")
        return RichName(DB::GetString("DisplayName", "User0"));
    if (key == "parrot_name") {
        const std::string name = DB::GetString("ParrotName");
        return RichName(IsBlank(name) ? LocalizationManager::GetLocalizationStr("ParrotDefaultName") : name);
    }
    if (inside && inside->Has(key))
        return std::string(key); // a text that contains itself

    const Inside here{key, inside};
    return ReplaceKeys(LocalizationManager::GetLocalizationStr(key), &here);
}

std::string ReplaceKeys(std::string_view text, const Inside* inside)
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
    return ReplaceKeys(str, nullptr);
}

std::string Localization::Get(std::string_view key)
{
    const Inside here{key};
    return ReplaceKeys(LocalizationManager::GetLocalizationStr(key), &here);
}

} // namespace fernhill
