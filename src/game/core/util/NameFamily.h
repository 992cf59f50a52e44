#pragma once

#include "engine/base/records/Record.h"
#include "engine/base/values/Text.h"
#include "framework/Engine.h"

#include <functional>
#include <string>
#include <vector>

namespace fernhill {

// Names of content that the code puts together at run time. A family is a constant beside the code that uses it; it
// builds the names, and `fernhill --check-content` looks up every one of its members.
//
//     const NameFamily Tips{NameFamily::Text, "Tip_{0}", NameFamily::Numbers(1, 4)};
//     label->SetText(Localization::Get(Tips(3)));
class NameFamily {
public:
    enum Kind { Picture, Text, Sound, Template };
    using Members = std::vector<std::string>; // what may stand for {0}
    using Lister = std::function<Members()>;  // called by the check only, in a game on the map

    NameFamily(Kind kind, std::string_view pattern, Lister members);
    NameFamily(const NameFamily&) = delete;

    std::string operator()(const auto& member) const { return Format(m_pattern, member); }

    static Lister Numbers(int first, int last); // both included
    template <class Range, class Projection = std::identity>
    static Members Of(const Range& range, Projection member = {})
    {
        Members members;
        for (const auto& element : range)
            members.push_back(Format("{0}", std::invoke(member, element)));
        return members;
    }
    template <NamedEnum Enum>
    static Members OfEnum()
    {
        return Of(DescribeEnum(TagOf<Enum>), &EnumEntry::name);
    }

    // --- For the check
    static const std::vector<const NameFamily*>& All();
    Kind GetKind() const { return m_kind; }
    std::string_view Pattern() const { return m_pattern; }
    std::vector<std::string> Names() const { return Of(m_members(), std::cref(*this)); }

private:
    Kind m_kind;
    std::string_view m_pattern;
    Lister m_members;
};

} // namespace fernhill
