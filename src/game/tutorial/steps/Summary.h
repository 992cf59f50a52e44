#pragma once

#include "engine/base/values/Text.h"
#include "game/core/items/Position.h"

// For the DumpLogic texts of steps and triggers.
namespace fernhill::ftue {

// A cell has no text form: summaries write its type's name.
inline std::string Summary(Position)
{
    return "Position";
}
inline std::string Summary(int number)
{
    return engine::ToText(number);
}
inline std::string Summary(const std::string& text)
{
    return text;
}

template <class T>
std::string Summary(const std::vector<T>& list)
{
    std::string joined;
    for (const T& item : list)
        joined += (&item == list.data() ? "" : "|") + Summary(item);
    return joined;
}

} // namespace fernhill::ftue
