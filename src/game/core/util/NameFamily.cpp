/*
 * Collects every name family in one shared list as it is constructed, so the content check finds
 * them all without a central table.
 */
#include "game/core/util/NameFamily.h"

namespace fernhill {

namespace {

// The list is created on first use, so families that are constants in other source files can
// register during static initialization in any order.
std::vector<const NameFamily*>& Families()
{
    static std::vector<const NameFamily*> families;
    return families;
}

} // namespace

NameFamily::NameFamily(Kind kind, std::string_view pattern, Lister members)
    : m_kind(kind), m_pattern(pattern), m_members(std::move(members))
{
    // The pointer is never taken out again, so a family has to live as long as anyone reads the
    // list.
    Families().push_back(this);
}

NameFamily::Lister NameFamily::Numbers(int first, int last)
{
    return [first, last] {
        Members members;
        for (int number = first; number <= last; ++number)
            members.push_back(ToText(number));
        return members;
    };
}

const std::vector<const NameFamily*>& NameFamily::All()
{
    return Families();
}

} // namespace fernhill
