#pragma once

#include "content/Source.h"

#include <map>
#include <set>

namespace fernhill::content {

// What the content has, and what it names. A name that nothing has would be an empty picture in the game, or a wait
// without end: it is refused with its file and line. content/names.yaml tells which members name what.
class Names {
public:
    Names() = default; // without rules
    explicit Names(const std::filesystem::path& rules);

    // The content has a picture, a text, a motion ... of this name. False when there was one already.
    bool Add(const std::string& kind, const std::string& name);

    // There has to be one; also takes a list of names.
    void Expect(const std::string& kind, const Source& names);

    // Expects what the members name, at any depth. The holder is a table, a plan or a component.
    void Read(const std::string& holder, const Source& members);
    void ReadComponent(const std::string& type, const Source& members);

    // Once everything is read: throws with all names that are missing.
    void Check() const;

private:
    struct Expected {
        std::string kind;
        Source name;
    };
    void Read(const std::string& holder, const std::string& shared, const Source& members);

    std::map<std::string, std::string> m_rules; // "SkinConfig.head" -> "picture"
    std::set<std::string> m_columns;            // members of tables that others name
    std::map<std::string, std::set<std::string>> m_things;
    std::vector<Expected> m_expected;
};

} // namespace fernhill::content
