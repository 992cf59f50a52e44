#pragma once

#include "framework/data/DataSetting.h"

#include <map>

namespace fernhill {

enum class GameLanguage : int32_t {
    English,
    ChineseSimplified,
    Japanese,
    Russian,
    French,
    German,
    ChineseTraditional,
    Portuguese,
    Spanish,
    Korean,
    Indonesian,
    Arabic,
    Italian,
    Thai,
    MaxCount
};
ENUM_NAMES(GameLanguage, English, ChineseSimplified, Japanese, Russian, French, German, ChineseTraditional, Portuguese,
           Spanish, Korean, Indonesian, Arabic, Italian, Thai, MaxCount)

// The texts of one language, as stored.
struct LocalizationItem {
    std::string Key, Value;
};
RECORD(LocalizationItem, Key, Value)

struct LocalizationData {
    std::vector<LocalizationItem> LocalizationItems;
};
RECORD(LocalizationData, LocalizationItems)

// Which languages the game offers.
struct LocalizationSettingData : Table<LocalizationSettingData> {
    std::vector<std::string> sourceExcelPath; // for tools
    std::vector<GameLanguage> activeLanguages;
};
RECORD(LocalizationSettingData, sourceExcelPath, activeLanguages)

// Every text that players see, by key. The language is the chosen one, else the device's, else English.
//
// To change the language: set CurLanguage, load the bundle of GetLanguageBundle, await Load, send ON_LANGUAGE_CHANGE,
// and unload the bundle of LastLanguage. English is always loaded, and stays.
class LocalizationManager {
public:
    // Chooses the language and loads the texts that are built in. Needed before anything else.
    static Task<> Init(GameLanguage defaultLanguage);

    // Both replace all texts: one with the built-in few for the first screens, the other with the loaded language
    // bundle.
    static Task<> LoadLocal();
    static Task<> Load();

    // Returns the key itself when it has no text.
    static std::string GetLocalizationStr(std::string_view key);

    static GameLanguage CurLanguage() { return curLanguage; }
    static void SetCurLanguage(GameLanguage value); // ignores a language that the game doesn't offer
    static inline GameLanguage LastLanguage = GameLanguage::English;

    static std::string GetLanguageBundle(GameLanguage language);

    // Converts a system language code: "pt", "zh-TW".
    static GameLanguage ConvertLanguage(std::string_view systemLanguage);

    // --- Nobody uses these yet: for texts with a font for each language, and ranked lists by language.
    static std::string GetLanguageFont(); // of the current language
    static std::string GetRankLanguage(); // the device's language; empty when the game has none for it

private:
    static Task<> LoadFrom(std::string folder, std::string missing, std::string damaged);

    static inline GameLanguage curLanguage = GameLanguage::English;
    static inline std::map<std::string, std::string, std::less<>> m_LocalizationData;
};

} // namespace fernhill
