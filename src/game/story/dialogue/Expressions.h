#pragma once

#include "game/city/people/Role.h"

namespace fernhill {

// Portraits exist in six moods: Happy, Laugh, Surprised, Thinking, Sad and Wink. Scripts may also use the characters'
// older, finer expression names; each of those leads to the nearest mood.
struct Expressions {
    static std::string_view NameOf(Role role, int number); // empty when the character has no such expression
    static std::string_view MoodOf(std::string_view head);
    static std::string Portrait(Role role, std::string_view head); // the template, such as "BakerLaugh"
};

} // namespace fernhill
