/*
 * Matches references between content sources with the names those sources declare. Declared names
 * gather by kind in m_things and references in m_expected, so a reference may be read before its
 * target exists. Check compares the two and therefore has to come after the last Add, Expect and
 * Read.
 */
#include "content/Names.h"

#include "engine/base/errors/GameError.h"

namespace fernhill::content {

namespace {
constexpr const char* AnyComponent = "Component";
}

Names::Names(const std::filesystem::path& rules)
{
    for (const auto& [holder, members] : Source::Read(rules).members) {
        for (const auto& [member, kind] : members.members) {
            m_rules[holder + "." + member] = kind.text;
            // A kind with a dot is itself a table column: the values read in that column declare
            // names of that kind, as well as obeying a rule of their own.
            if (kind.text.find('.') != std::string::npos)
                m_columns.insert(kind.text);
        }
    }
}

bool Names::Add(const std::string& kind, const std::string& name)
{
    return m_things[kind].insert(name).second;
}

bool Names::Has(const std::string& kind, const std::string& name) const
{
    const auto things = m_things.find(kind);
    return things != m_things.end() && things->second.contains(name);
}

void Names::Expect(const std::string& kind, const Source& names)
{
    for (const Source& name : names.Items()) {
        if (!name.text.empty())
            m_expected.push_back({kind, name});
    }
}

void Names::Read(const std::string& holder, const Source& members)
{
    Read(holder, holder, members);
}

void Names::ReadComponent(const std::string& type, const Source& members)
{
    Read(type, AnyComponent, members);
}

void Names::Read(const std::string& holder, const std::string& shared, const Source& members)
{
    for (const Source& item : members.items)
        Read(holder, shared, item);
    for (const auto& [name, value] : members.members) {
        const std::string column = holder + "." + name;
        if (m_columns.contains(column))
            Add(column, value.text);
        auto rule = m_rules.find(column);
        if (rule == m_rules.end())
            rule = m_rules.find(shared + "." + name);
        // The holder's own rule wins over the shared one. Without either, the search goes deeper
        // under the same holder; a rule with an empty kind ends it there.
        if (rule == m_rules.end())
            Read(holder, shared, value);
        else if (!rule->second.empty())
            Expect(rule->second, value);
    }
}

void Names::Check() const
{
    std::string missing;
    for (const auto& [kind, name] : m_expected) {
        // Only the part after the last slash counts, so "a/b" looks for "b". Without a slash, npos
        // + 1 wraps to 0 and the whole name is taken.
        if (!Has(kind, name.text.substr(name.text.rfind('/') + 1)))
            missing += (missing.empty() ? "" : "\n") + name.Place() + "there is no " + kind + " '" + name.text + "'";
    }
    if (!missing.empty())
        throw engine::GameError(missing);
}

} // namespace fernhill::content
