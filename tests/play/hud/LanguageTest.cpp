/*
 * Looks for English left on the screen after a switch to Spanish. Both tables of texts are read,
 * and those that only English has are turned into plain texts and patterns. These are then
 * compared with the labels in the world. One test switches on the start screen, the other in the
 * settings after all the windows have been opened once.
 */
#include "framework/data/AssetSource.h"
#include "framework/data/LocalizationManager.h"
#include "game/core/app/hubs/HudHub.h"
#include "play/shop/ShopGame.h"

#include <regex>
#include <set>

namespace fernhill::tests {
namespace {

using Texts = std::map<std::string, std::string>;

Texts TextsIn(const char* language)
{
    const auto asset = AssetSource::Instance->GetTextAssetAsync(language).Result();
    const auto data = FromRecordJson<LocalizationData>(asset->text);
    Texts texts;
    // A key that occurs twice keeps its last value.
    for (const LocalizationItem& item : data->LocalizationItems)
        texts[item.Key] = item.Value;
    return texts;
}

// Finds what the player reads in English although the game speaks Spanish.
class EnglishFinder {
public:
    // Sorts the English texts into those compared as they are and those that need a pattern.
    EnglishFinder()
    {
        const Texts english = TextsIn("English"), spanish = TextsIn("Spanish");
        std::set<std::string> alsoSpanish;
        // Only the texts count here, not their keys: a word that Spanish uses anywhere can't be
        // told from English.
        for (const auto& [key, text] : spanish)
            alsoSpanish.insert(text);
        for (const auto& [key, text] : english) {
            // Without its placeholders a text needs three letters in a row to be worth looking
            // for. So "{0}/{1}" leaves "/" and is skipped.
            const std::string words = std::regex_replace(text, Placeholder, "");
            if (alsoSpanish.contains(text) || !std::regex_search(words, std::regex("[A-Za-z]{3}")))
                continue;
            // Nothing was replaced, so the text has no placeholders and can be looked up directly.
            if (words == text)
                m_texts.insert(text);
            else
                m_patterns.push_back(PatternOf(text));
        }
    }

    // Gives one line for each label, with its parent, name and text. An empty result means that
    // nothing was found.
    std::string In(Game& game) const
    {
        std::string found;
        for (const Ref<Label>& label : game.GetProgram().GetWorld().FindComponents<Label>()) {
            const std::string& text = label->Text();
            const auto matches = [&](const std::regex& pattern) { return std::regex_match(text, pattern); };
            if (m_texts.contains(text) || std::ranges::any_of(m_patterns, matches))
                found += label->GetNode().Parent()->Name() + "/" + label->GetNode().Name() + ": " + text + "\n";
        }
        return found;
    }

private:
    // A text with its placeholders filled matches it.
    std::regex PatternOf(const std::string& text) const
    {
        // Signs with a meaning in patterns are escaped first, but not braces, so the placeholders
        // can still be found in the next step. "Level {0}?" becomes "Level {0}\?" and then "Level
        // .*\?".
        const std::string escaped = std::regex_replace(text, std::regex(R"([.^$|()\[\]*+?\\])"), R"(\$&)");
        return std::regex(std::regex_replace(escaped, Placeholder, ".*"));
    }

    // Finds "{0}" as well as "%name%".
    const std::regex Placeholder{R"(\{[^}]*\}|%\w+%)"};
    std::set<std::string> m_texts;
    std::vector<std::regex> m_patterns;
};

class LanguageTest : public testing::Test {
protected:
    // After each button the visit waits for a window to pop up, so these are left out.
    const std::set<std::string> HaveOwnScreens{"m_buttonMerge", "m_buttonLittleGame", "m_buttonPuzzle"};

    // Opens the windows of the map's buttons, one after the other.
    void VisitAll(const std::function<void(const std::string& place)>& look = [](const std::string&) {})
    {
        game.CloseOthers();
        game.RunUntil([] { return HudManager::Instance->IsShowOver(); });
        look("map");
        for (const auto& [name, button] : HudHub::Instance->buttons) {
            // A button can be registered and yet be absent or hidden, as its feature is not open.
            const Ref<Node> node = HudManager::Instance->GetButton(name);
            if (!node || !node->IsActiveInTree() || HaveOwnScreens.contains(name))
                continue;
            game.Click("UIHud/" + name);
            game.RunUntil([] { return bool(Windows().CurrentPop()); });
            game.Run(1);
            look(name + " " + game.Pop());
            game.CloseOthers();
        }
        game.OpenBoard();
        game.Run(1);
        look("board");
        game.CloseBoard();
        game.Run(1);
        game.CloseOthers();
        // Ends where it began, on the map with its buttons in place, so that it can be called
        // again.
        game.RunUntil([] { return HudManager::Instance->IsShowOver(); });
    }

    ShopGame game{25};
};

TEST(LoginLanguage, IsChosenOnTheStartScreen)
{
    Game game;
    game.RunToLogin();
    game.Click("UILogin/BtnLanguage");
    game.Run(0.7);
    game.Click("UIChangeLanguage/ButtonSpanish");
    game.Run(3);
    // The finder reads both tables by name, so it doesn't matter which language is set when it is
    // made.
    EXPECT_EQ(EnglishFinder().In(game), "");
    game.Restart();
    game.RunToMap();
    EXPECT_EQ(EnglishFinder().In(game), "");
}

TEST_F(LanguageTest, ASwitchReachesEveryScreen)
{
    // Checks nothing, but opens the windows in the old language, so that the second visit also
    // finds texts that were set once and not renewed.
    VisitAll();
    game.Click("UIHud/m_buttonSetting");
    game.Run(0.7);
    game.Click("UISetting/LanguageBtn");
    game.Run(0.7);
    game.Click("UIChangeLanguage/ButtonSpanish");
    game.Run(3);
    const EnglishFinder english;
    VisitAll([&](const std::string& place) {
        EXPECT_EQ(english.In(game), "") << place;
        EXPECT_EQ(OverflowingTexts(game.GetProgram().GetWorld().FindComponents<Label>()), "") << place;
    });
}

} // namespace
} // namespace fernhill::tests
