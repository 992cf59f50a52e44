/*
 * Reads the texts of each language folder, makes sure that the languages agree, and writes them
 * out as JSON. The constructor fills m_languages through Read, registers the English keys and
 * compares each language with English through Differences. Differences are gathered and thrown as
 * one GameError, so a translator sees them together, while a repeated key stops the reading at
 * once. Table later works from the stored lists and keeps their order.
 */
#include "content/Texts.h"

#include "engine/base/errors/GameError.h"

#include <algorithm>
#include <regex>

namespace fernhill::content {

namespace {

constexpr char Original[] = "English";

// {0}, %user_name% and <b>, sorted: another language may need them in another order. {0:day|days} follows {0}, in as
// many places as a language needs.
std::vector<std::string> Placeholders(const std::string& text)
{
    static const std::regex placeholder(R"(\{[^}]*\}|%\w+%|<[^>]+>)");
    std::vector<std::string> found;
    for (std::sregex_iterator match(text.begin(), text.end(), placeholder), end; match != end; ++match) {
        const std::string place = match->str();
        const bool isForm = place.front() == '{' && place.find('|') != std::string::npos;
        // A form is left out when its plain placeholder is in the same text: for {0:day|days} the
        // part before the colon is "{0", and with "}" added it is looked up as "{0}". So "{0}
        // {0:day|days}" yields just {0}. A form standing without it is kept and must be the same
        // in both languages.
        if (!isForm || text.find(place.substr(0, place.find(':')) + "}") == std::string::npos)
            found.push_back(place);
    }
    std::ranges::sort(found);
    return found;
}

} // namespace

Texts::Texts(const std::filesystem::path& folder, std::initializer_list<const Source*> derived, Names& names)
{
    if (!std::filesystem::exists(folder))
        return;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        const std::string language = entry.path().filename();
        if (entry.is_directory())
            m_languages[language] =
                Read(entry, language == Original ? derived : std::initializer_list<const Source*>{});
    }
    // Without an English folder this creates an empty language, and each text of the others is
    // then told as having no original. English is also compared with itself below, which finds
    // nothing.
    const Language& original = m_languages[Original];
    for (const auto& [key, text] : original)
        names.Add("text", key);

    std::string differences;
    for (const auto& [name, language] : m_languages)
        differences += Differences(name, language, original);
    if (!differences.empty())
        throw engine::GameError(differences);
}

Texts::Language Texts::Read(const std::filesystem::path& folder, std::initializer_list<const Source*> derived)
{
    Language language;
    // Shared by all files of the language and the derived texts, so a key must be unique across
    // them, also between "start" and the rest.
    std::set<std::string> keys;
    const auto add = [&](const Source& texts, bool isStart) {
        for (const auto& [key, text] : texts.members) {
            // Skips "start" itself when the whole file is added; its texts came in by the call
            // before, with isStart set.
            if (text.kind == Source::Kind::Map)
                continue;
            if (!keys.insert(key).second)
                text.Fail("the text '" + key + "' is there already");
            language.emplace_back(key, Text{text, isStart});
        }
    };
    for (const std::filesystem::path& file : FilesIn(folder)) {
        const Source texts = Source::Read(file);
        add(texts["start"], true);
        add(texts, false);
    }
    for (const Source* texts : derived)
        add(*texts, false);
    return language;
}

// One line for each text that is missing, has no original, or doesn't match it.
std::string Texts::Differences(const std::string& name, const Language& language, const Language& original)
{
    // The maps serve for looking up keys. The loops below go through the lists instead, so the
    // messages come in the order of the files.
    const std::map<std::string, Text> texts(language.begin(), language.end());
    const std::map<std::string, Text> originals(original.begin(), original.end());
    std::string differences;
    const auto tell = [&](const Source& at, const std::string& what) { differences += at.Place() + what + "\n"; };

    for (const auto& [key, text] : original) {
        const auto found = texts.find(key);
        // A missing text has no line of its own, so the message points to the English one. The
        // chain of else tells at most one difference for a key.
        if (found == texts.end())
            tell(text.source, "texts/" + name + " lacks '" + key + "'");
        else if (found->second.isStart != text.isStart)
            tell(found->second.source, "'" + key + "' stands below 'start' in one language only");
        else if (Placeholders(found->second.source.text) != Placeholders(text.source.text))
            tell(found->second.source, "'" + key + "' has other placeholders than \"" + text.source.text + "\"");
    }
    for (const auto& [key, text] : language) {
        if (!originals.contains(key))
            tell(text.source, std::string(Original) + " has no text '" + key + "'");
    }
    return differences;
}

std::vector<std::string> Texts::Languages() const
{
    std::vector<std::string> names;
    for (const auto& [name, language] : m_languages)
        names.push_back(name);
    return names;
}

std::string Texts::Table(const std::string& language, bool onlyStart) const
{
    engine::Value table = engine::Value::Object();
    // The list is set before the language is looked up, so an unknown language gives a table with
    // an empty list, not an error.
    engine::Value& items = table.Set("LocalizationItems", engine::Value::List());
    const auto found = m_languages.find(language);
    if (found == m_languages.end())
        return table.ToJson();
    for (const auto& [key, text] : found->second) {
        if (onlyStart && !text.isStart)
            continue;
        engine::Value& item = items.Add(engine::Value::Object());
        item.Set("Key", key);
        item.Set("Value", text.source.text);
    }
    return table.ToJson();
}

} // namespace fernhill::content
