#pragma once

#include "content/Source.h"

#include <map>
#include <set>

namespace fernhill::content {

// Checks the content's references. A dangling one would be an empty picture in the game, or an endless
// wait: it is refused with its file and line. content/names.yaml tells which members refer to what.
class Names {
public:
    Names() = default; // without rules
    explicit Names(const std::filesystem::path& rules);

    // Declares a picture, a text, a motion ... of this name. False for a duplicate.
    bool Add(const std::string& kind, const std::string& name);
    bool Has(const std::string& kind, const std::string& name) const; // so far

    // Records a reference that must resolve; also takes a list of names.
    void Expect(const std::string& kind, const Source& names);

    // Records the references in the members, at any depth. The holder is a table, a plan or a component.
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
    std::set<std::string> m_columns;            // table columns that others refer to
    std::map<std::string, std::set<std::string>> m_things;
    std::vector<Expected> m_expected;
};

} // namespace fernhill::content
