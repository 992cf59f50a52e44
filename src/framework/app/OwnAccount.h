#pragma once

#include "framework/Engine.h"

#include <string>

namespace fernhill {

// The name of this computer's own account on the backend. All accounts have the same password, so the name is the
// secret; it lies in protected storage.
class OwnAccount {
public:
    static std::string Name(); // made when it is first asked for

    // Earlier versions derived the name from the machine's id, which every user of the computer can read. Such a name
    // stays in use until BeginSecret, and is remembered until its account is deleted.
    static std::string Derived(); // empty when there is none
    static bool BeginSecret();    // false when it can't be stored
    static void ForgetDerived();
};

} // namespace fernhill
