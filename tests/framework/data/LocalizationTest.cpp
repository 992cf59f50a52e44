/*
 * Checks which language a start settles on and which text a key gives, also when the language file
 * is damaged or absent. StartOn sets the device's locale and runs Init, while the test of texts
 * swaps the English file and calls Load again. The current language, the offered list and the
 * saved UserLanguage are shared between tests, so the fixture brings them to a known state first.
 */
#include "engine/base/errors/Log.h"
#include "engine/base/time/Frame.h"
#include "framework/data/LocalizationManager.h"
#include "support/StoreTest.h"
#include "support/TestAssets.h"

namespace fernhill::tests {

namespace {

class LocalizationTest : public StoreTest {
protected:
    LocalizationTest()
    {
        // The offered list has to be in place before SetCurLanguage, which ignores a language that
        // isn't on it.
        auto offered = std::make_unique<LocalizationSettingData>();
        offered->activeLanguages = {GameLanguage::English, GameLanguage::German, GameLanguage::Portuguese};
        LocalizationSettingData::SetInstance(std::move(offered));
        LocalizationManager::SetCurLanguage(GameLanguage::English);
        // SetCurLanguage saves its choice. Left in place, the saved English would win over the
        // device's language in StartOn.
        DB::DeleteKey("UserLanguage");
        ::unsetenv("LC_ALL");
        ::unsetenv("LC_MESSAGES");
    }
    ~LocalizationTest() override { LocalizationSettingData::SetInstance(nullptr); }

    // LC_ALL and LC_MESSAGES outrank LANG, so this works only because the constructor has unset
    // them.
    GameLanguage StartOn(const char* locale)
    {
        ::setenv("LANG", locale, 1);
        LocalizationManager::Init(GameLanguage::English).Result();
        return LocalizationManager::CurLanguage();
    }

    static std::string Text(std::string_view key) { return LocalizationManager::GetLocalizationStr(key); }

    Frame m_frame;
    TestAssets m_assets;
};

} // namespace

TEST_F(LocalizationTest, SpeaksThePlayersChoiceElseTheDevicesLanguageElseEnglish)
{
    m_assets.texts["Language/Local_Portuguese"] = R"({"LocalizationItems": [{"Key": "UI_OK", "Value": "Tudo bem"}]})";
    EXPECT_EQ(StartOn("pt_BR.UTF-8"), GameLanguage::Portuguese);
    EXPECT_EQ(Text("UI_OK"), "Tudo bem");
    EXPECT_EQ(StartOn("de_DE.UTF-8"), GameLanguage::Portuguese) << "it was saved";

    LocalizationManager::SetCurLanguage(GameLanguage::Thai);
    EXPECT_EQ(LocalizationManager::CurLanguage(), GameLanguage::Portuguese) << "the game doesn't offer it";
    LocalizationManager::SetCurLanguage(GameLanguage::German);
    // The refused Thai left no trace: the language before German is still Portuguese.
    EXPECT_EQ(LocalizationManager::LastLanguage, GameLanguage::Portuguese);
    EXPECT_EQ(DB::GetInt("UserLanguage"), int(GameLanguage::German));

    DB::DeleteKey("UserLanguage");
    LocalizationManager::SetCurLanguage(GameLanguage::English);
    // Setting English has just saved it again. Without this second delete the check below would
    // pass on the saved value and say nothing about Thai.
    DB::DeleteKey("UserLanguage");
    EXPECT_EQ(StartOn("th_TH.UTF-8"), GameLanguage::English);

    // The conversion isn't limited to the offered languages: ko gives Korean here. A bare zh
    // counts as simplified, and an unknown language becomes English.
    const std::pair<const char*, GameLanguage> devices[] = {{"zh-CN", GameLanguage::ChineseSimplified},
                                                            {"zh", GameLanguage::ChineseSimplified},
                                                            {"zh-TW", GameLanguage::ChineseTraditional},
                                                            {"zh-HK", GameLanguage::ChineseTraditional},
                                                            {"ko", GameLanguage::Korean},
                                                            {"sv", GameLanguage::English}};
    for (const auto& [device, language] : devices)
        EXPECT_EQ(LocalizationManager::ConvertLanguage(device), language) << device;
    EXPECT_EQ(LocalizationManager::GetLanguageBundle(GameLanguage::Italian), "language/lang_ita");
    EXPECT_EQ(LocalizationManager::GetLanguageBundle(GameLanguage::MaxCount), "language/lang_en");
}

TEST_F(LocalizationTest, EveryKeyGivesATextWhateverTheFileIsLike)
{
    m_assets.texts["English"] = R"({"LocalizationItems": [
        {"Key": "UI_OK", "Value": "OK"}, {"Key": "UI_Play", "Value": "Play"}, {"Key": "UI_OK", "Value": "Okay"}]})";
    LocalizationManager::Load().Result();
    EXPECT_EQ(Text(" UI_OK\n"), "OK") << "the first of two";
    EXPECT_EQ(Text("UI_Play"), "Play");
    // Blanks around a key are cut off before the lookup, and a key that isn't found comes back in
    // its trimmed form.
    EXPECT_EQ(Text(" UI_Missing "), "UI_Missing");
    EXPECT_EQ(Text(""), "");

    // Each load replaces the texts before it, even when the new file is unreadable; otherwise
    // UI_OK would still give OK.
    for (const char* broken : {"", "{\"LocalizationItems\": [{"}) {
        m_assets.texts["English"] = broken;
        LocalizationManager::Load().Result();
        EXPECT_EQ(Text("UI_OK"), "UI_OK") << broken;
    }
    m_assets.texts.clear();
    LocalizationManager::Load().Result();
    EXPECT_EQ(Text("UI_OK"), "UI_OK");
}

} // namespace fernhill::tests
