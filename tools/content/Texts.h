#pragma once

#include "content/Names.h"

#include <initializer_list>

namespace fernhill::content {

// The texts of all languages: "Key: text" in texts/LANGUAGE/, one file a feature. Those below "start:" are also built
// into the program, for the first screens. English is the original. Every other language has the same keys, and its
// texts have the same placeholders and tags; anything else is refused.
class Texts {
public:
    // `derived`: English texts that stand in other folders of the content.
    Texts(const std::filesystem::path& folder, std::initializer_list<const Source*> derived, Names& names);

    std::vector<std::string> Languages() const;

    // As the game's localisation tables, in JSON.
    std::string Table(const std::string& language) const { return Table(language, false); }
    std::string StartTable(const std::string& language) const { return Table(language, true); }

private:
    struct Text {
        Source source;
        bool isStart;
    };
    using Language = std::vector<std::pair<std::string, Text>>; // by key, as written

    static Language Read(const std::filesystem::path& folder, std::initializer_list<const Source*> derived);
    static std::string Differences(const std::string& name, const Language& language, const Language& original);
    std::string Table(const std::string& language, bool onlyStart) const;

    std::map<std::string, Language> m_languages;
};

} // namespace fernhill::content
