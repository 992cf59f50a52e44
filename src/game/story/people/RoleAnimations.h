#pragma once

#include "game/city/people/Role.h"

#include <span>

namespace fernhill {

class RoleController3D;

enum class ERoleAnimCommon : int32_t { idle, walk, slip, run_away };                        // while walking
enum class ERoleAnimCommonIdle : int32_t { idle, sit, custom_loop3clip, custom_loop5clip }; // at rest
ENUM_NAMES(ERoleAnimCommon, idle, walk, slip, run_away)
ENUM_NAMES(ERoleAnimCommonIdle, idle, sit, custom_loop3clip, custom_loop5clip)

// The numbers by which the actions of one character, such as "RoleAnimationOnceBaker", name its animations and items.
struct RoleNumbers {
    using Names = const char*; // "talk 1, fear 101"; none when the character has no such action

    static std::span<const RoleNumbers> All();
    static std::string NameOf(Names names, int number); // its digits when it has no name

    Role role;
    Names loops, onces, items;
};

// A diagnostic for script authors: whether the change to `anim` would jump visibly.
struct RoleAnimationAssert {
    static bool isError(std::string_view roleName, const RoleController3D& role, std::string_view anim);
};

} // namespace fernhill
