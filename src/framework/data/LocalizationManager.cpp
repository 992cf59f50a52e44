/*
 * Keeps the texts of one language in a map and decides which language that is. Init makes sure
 * that the settings table is loaded, picks the stored or the device's language and then loads the
 * built-in texts. LoadLocal and Load both go through LoadFrom, which replaces the whole map, and
 * GetLocalizationStr reads from it. SetCurLanguage uses the settings table without a check, so
 * Init has to come first; it loads no texts itself.
 */
#include "framework/data/LocalizationManager.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/base/values/Text.h"
#include "engine/device/Device.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"

namespace fernhill {

namespace {

constexpr const char* Tag = "LocalizationManager";

struct LanguageFacts {
    GameLanguage language;
    std::string_view systemName, bundle, font;
};
// English must stay first, because FactsOf uses entry 0 as its fallback. The other rows are found
// by search, so their order is free.
constexpr LanguageFacts Languages[] = {
    {GameLanguage::English, "en", "language/lang_en", "Font_Normal"},
    {GameLanguage::ChineseSimplified, "zh", "language/lang_zh_cn", "Font_CH"},
    {GameLanguage::Japanese, "ja", "language/lang_jp", "Font_JP"},
    {GameLanguage::Russian, "ru", "language/lang_ru", "Font_RU"},
    {GameLanguage::French, "fr", "language/lang_fr", "Font_FR"},
    {GameLanguage::German, "de", "language/lang_ge", "Font_GE"},
    {GameLanguage::ChineseTraditional, "zh-TW", "language/lang_ct", "Font_CT"},
    {GameLanguage::Portuguese, "pt", "language/lang_pt", "Font_PT"},
    {GameLanguage::Spanish, "es", "language/lang_spn", "Font_SPN"},
    {GameLanguage::Korean, "ko", "language/lang_kor", "Font_KOR"},
    {GameLanguage::Indonesian, "id", "language/lang_ind", "Font_IND"},
    {GameLanguage::Arabic, "ar", "language/lang_ara", "Font_ARA"},
    {GameLanguage::Italian, "it", "language/lang_ita", "Font_ITA"},
    {GameLanguage::Thai, "th", "language/lang_thai", "Font_THAI"},
};

// Falls back to English for an unknown value.
const LanguageFacts& FactsOf(GameLanguage language)
{
    const auto found = std::ranges::find(Languages, language, &LanguageFacts::language);
    return found == std::end(Languages) ? Languages[0] : *found;
}

// Drops the region, except for the Chinese ones listed here: "pt-BR" becomes "pt", and "zh-HK"
// becomes "zh-TW". None for a language without a row.
const LanguageFacts* FactsOf(std::string_view systemLanguage)
{
    // Without a hyphen, find gives npos; the minimum turns that into the length, so that country
    // is empty and substr doesn't throw. Otherwise country keeps its hyphen.
    const std::string_view country = systemLanguage.substr(std::min(systemLanguage.find('-'), systemLanguage.size()));
    std::string_view name = systemLanguage.substr(0, systemLanguage.size() - country.size());
    if (name == "zh" && (country == "-TW" || country == "-HK" || country == "-MO" || country == "-Hant"))
        name = "zh-TW";
    const auto found = std::ranges::find(Languages, name, &LanguageFacts::systemName);
    return found == std::end(Languages) ? nullptr : found;
}

} // namespace

Task<> LocalizationManager::Init(GameLanguage defaultLanguage)
{
    GameDebug::Log(Tag, " try load " + std::string(EnumName(defaultLanguage)));
    if (!LocalizationSettingData::Instance)
        co_await DataSetting::RuntimeThreadLoad<LocalizationSettingData>(true);

    const GameLanguage deviceLanguage = ConvertLanguage(Device::SystemLanguage());
    // The device's language counts only while no choice is stored. A number that isn't among the
    // offered languages is refused by SetCurLanguage, and English stays from the start.
    SetCurLanguage(GameLanguage(DB::GetInt("UserLanguage", int(deviceLanguage))));
    co_await LoadLocal();
}

Task<> LocalizationManager::LoadLocal()
{
    return LoadFrom("Language/Local_", "加载本地多语言文件失败！", "转换本地多语言数据失败！");
}

Task<> LocalizationManager::Load()
{
    return LoadFrom("", "加载多语言文件失败！", "转换多语言数据失败！");
}

// The strings are taken by value, because the coroutine may still need them after the caller's
// temporaries are gone.
Task<> LocalizationManager::LoadFrom(std::string folder, std::string missing, std::string damaged)
{
    // Copied before the wait, so that the messages name the requested language even if curLanguage
    // changes meanwhile.
    const std::string language(EnumName(curLanguage));
    const auto asset = co_await AssetSource::Instance->GetTextAssetAsync(folder + language);
    // Cleared only after the wait, so the old texts can be read until then. If loading fails, the
    // map stays empty and lookups return their keys.
    m_LocalizationData.clear();
    if (!asset)
        co_return GameDebug::LogError(Tag, missing + language);

    std::optional<LocalizationData> data;
    // Blank text gives none, and a damaged one throws before the assignment, so data is empty in
    // both cases.
    Guarded(Tag, [&] { data = FromRecordJson<LocalizationData>(asset->text); });
    if (!data)
        co_return GameDebug::LogError(Tag, damaged + language);
    for (LocalizationItem& item : data->LocalizationItems) {
        // The first text of a key wins. item.Key is copied, not moved, so the message can still
        // use it.
        if (!m_LocalizationData.try_emplace(item.Key, std::move(item.Value)).second)
            GameDebug::LogError(Tag, language + " has the key " + item.Key + " twice");
    }
}

std::string LocalizationManager::GetLocalizationStr(std::string_view key)
{
    if (key.empty())
        return {};
    const std::string_view trimmed = Trim(key);
    const auto found = m_LocalizationData.find(trimmed);
    if (found != m_LocalizationData.end())
        return found->second;
    GameDebug::Log(Tag, Format("could not find key:{0} in {1}.txt", trimmed, EnumName(curLanguage)));
    return std::string(trimmed);
}

void LocalizationManager::SetCurLanguage(GameLanguage value)
{
    LastLanguage = curLanguage;
    const std::vector<GameLanguage>& offered = LocalizationSettingData::Instance->activeLanguages;
    if (std::ranges::find(offered, value) != offered.end())
        curLanguage = value;
    // Stores the language in effect, not the requested one, so a refused value is never kept.
    DB::SetInt("UserLanguage", int(curLanguage));
}

std::string LocalizationManager::GetLanguageBundle(GameLanguage language)
{
    return std::string(FactsOf(language).bundle);
}

std::string LocalizationManager::GetLanguageFont()
{
    return std::string(FactsOf(curLanguage).font);
}

GameLanguage LocalizationManager::ConvertLanguage(std::string_view systemLanguage)
{
    const LanguageFacts* const facts = FactsOf(systemLanguage);
    return facts ? facts->language : GameLanguage::English;
}

std::string LocalizationManager::GetRankLanguage()
{
    // Returns the device's code unchanged, such as "pt-BR", not the name in the table.
    const std::string language = Device::SystemLanguage();
    return FactsOf(language) ? language : "";
}

} // namespace fernhill
