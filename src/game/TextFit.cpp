/*
 * Finds labels whose words don't fit their box or whose letters are too small. Each label is laid
 * out again off the screen, with its shown style and size, and the result is compared with the box
 * or with the least print size. Translations are found by the text a label shows, through a table
 * that is built from all active languages at first use. The findings are lines of text, and an
 * empty string means there are none.
 */
#include "game/TextFit.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/values/Text.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Layout.h"
#include "engine/device/Archive.h"
#include "engine/device/Files.h"
#include "framework/data/LocalizationManager.h"
#include "game/HeadlessGame.h"
#include "game/core/player/GlobalVars.h"
#include "ui/screen/WideWindow.h"
#include "ui/windows/UIWindowTypes.h"

#include <set>

namespace fernhill {

namespace {

// Switches on the whole branch, since parts that are hidden at first can overflow too.
void ShowAllParts(Node& node)
{
    node.SetActive(true);
    for (Node* child : node.Children())
        ShowAllParts(*child);
}

TextLayout LaidOut(const Label& label, const std::string& words)
{
    TextLayout text;
    text.Set(words, label.ShownStyle(), label.Size());
    return text;
}

// The outer leading may stick out of the box. At font size 40 it is 0.3 * 40 = 12: a text 58 high
// counts as 46 and fits a box of 45, as 2 more are allowed for rounding. Empty words and boxes
// without an area give no finding.
std::string Overflow(const Label& label, const std::string& words)
{
    constexpr float Rounding = 2;
    constexpr float Leading = 0.3f; // the part of a line above and below its letters, in font sizes
    const Vec2 box = label.Size();
    if (words.empty() || box.x <= 0 || box.y <= 0)
        return {};
    const TextLayout text = LaidOut(label, words);
    const Vec2 size = text.Size();
    if (size.x <= box.x + Rounding && size.y - Leading * text.FontSize() <= box.y + Rounding)
        return {};
    const Node& node = label.GetNode();
    // Line breaks in the words are written as \n, because each finding must stay one line:
    // OverflowingWindows splits them at line ends.
    return Format("{0}/{1}: \"{2}\" needs {3} x {4} and has {5} x {6}\n", node.Parent()->Name(), node.Name(),
                  Replace(words, "\n", "\\n"), int(size.x), int(size.y), int(box.x), int(box.y));
}

// How high its letters are on the screen; 0 when they are faded out.
float PixelsOfPrint(const Label& label)
{
    const Node& node = label.GetNode();
    if (label.Text().empty() || BranchAlpha(node) == 0)
        return 0;
    Vec2 box = label.Size();
    if (!node.IsActiveInTree() && node.Get<SizeFitter>())
        box.x = 0; // it gets its width when it is shown
    TextLayout text;
    text.Set(label.Text(), label.ShownStyle(), box);
    // The font size after fitting the text into the box, times the pixels that one unit has on the
    // screen at this node.
    return text.FontSize() * WideWindow::PixelsOfUnit(node);
}

// ---- The same words in other languages

std::map<std::string, std::string> ReadTexts(GameLanguage language)
{
    const std::filesystem::path bundle = LocalizationManager::GetLanguageBundle(language) + ".bundle";
    const std::string table = std::string(EnumName(language)) + ".json";
    std::map<std::string, std::string> texts;
    // A table that can't be parsed counts as an empty one, so its language adds no translations.
    // If a key occurs twice, the later text stays.
    const auto data = FromRecordJson<LocalizationData>(Archive::Open(Files::ContentFolder() / bundle)->Read(table));
    for (const LocalizationItem& item : data.value_or(LocalizationData()).LocalizationItems)
        texts[item.Key] = item.Value;
    return texts;
}

// Maps each text, in any language, to the translations of all its keys.
std::map<std::string, std::set<std::string>, std::less<>> ReadTranslations()
{
    // Goes through every ordered pair of languages. If two keys both read "Play" in one language,
    // and another has "Jouer" for the first and "Partie" for the second, "Play" leads to both.
    std::map<std::string, std::set<std::string>, std::less<>> translations;
    for (const GameLanguage from : LocalizationSettingData::Instance->activeLanguages) {
        for (const GameLanguage to : LocalizationSettingData::Instance->activeLanguages) {
            const auto originals = ReadTexts(from), texts = ReadTexts(to);
            for (const auto& [key, text] : originals) {
                if (from != to && texts.contains(key))
                    translations[text].insert(texts.at(key));
            }
        }
    }
    return translations;
}

std::set<std::string> TranslationsOf(const std::string& text)
{
    // Reading every pair is slow, so it happens once per process, at the first call. A text that
    // stands in no table, such as one whose placeholders have been filled, gets an empty set and
    // isn't measured further.
    static const auto translations = ReadTranslations();
    const auto found = translations.find(text);
    return found == translations.end() ? std::set<std::string>() : found->second;
}

// Keys with the same text may have different translations. One that fits is enough.
std::string OverflowOfTranslations(const Label& label)
{
    constexpr float Slack = 12; // a box as wide as its text was made for it, and will be for another
    const std::set<std::string> translations = TranslationsOf(label.Text());
    // In a box 200 wide, a text of 190 leaves 10 and is skipped, while one of 180 leaves 20 and
    // has its translations measured.
    if (translations.empty() || label.Size().x - LaidOut(label, label.Text()).Size().x < Slack)
        return {};
    std::string faults;
    // The first translation that fits drops the findings gathered so far; they are returned only
    // if none fits.
    for (const std::string& translation : translations) {
        const std::string fault = Overflow(label, translation);
        if (fault.empty())
            return {};
        faults += fault;
    }
    return faults;
}

} // namespace

std::string OverflowingTexts(const std::vector<Ref<Label>>& labels)
{
    std::string faults;
    for (const Ref<Label>& label : labels) {
        faults += Overflow(*label, label->Text());
        faults += OverflowOfTranslations(*label);
    }
    return faults;
}

std::string SmallPrint(const std::vector<Ref<Label>>& labels)
{
    constexpr float Rounding = 0.1f;
    std::string faults;
    for (const Ref<Label>& label : labels) {
        const Node& node = label->GetNode();
        const float least = WideWindow::LeastPrint(node), pixels = PixelsOfPrint(*label);
        // Zero pixels mean an empty or faded label, which isn't reported. With a least size of 12,
        // letters of 11.95 pixels pass and those of 11.8 are listed.
        if (pixels > 0 && pixels < least - Rounding)
            faults += Format("{0}/{1}: \"{2}\" has {3} pixels\n", node.Parent()->Name(), node.Name(),
                             Replace(label->Text(), "\n", "\\n"), pixels);
    }
    return faults;
}

std::string OverflowingWindows(HeadlessGame& game)
{
    std::string faults;
    for (const UIWindowTypes::Type& type : UIWindowTypes::All()) {
        // Only the layout is copied, without its window class, so the labels hold the texts that
        // the layout brings along. A type without a loaded layout would break this line, hence the
        // need for all bundles.
        const Ref<Node> window = GameBundleManager::GetPrefab(type.name)->Copy(GlobalVars::uiPopUpRenderNode);
        ShowAllParts(*window);
        // Two frames in which the newly shown parts can be laid out before their labels are
        // measured.
        game.Run(0.1);
        // The split leaves an empty piece after the last line end; it must not become a line with
        // only the window's name.
        for (const std::string& fault : Split(OverflowingTexts(window->GetAllInChildren<Label>()), '\n'))
            faults += fault.empty() ? "" : type.name + ": " + fault + "\n";
        window->Destroy();
    }
    return faults;
}

} // namespace fernhill
