#pragma once

namespace fernhill {

// The developer panel's deletions: asks first, runs DataWipe, shows the result and ends the program.
struct WipePrompt {
    static void ClearUserData(); // also the account on the backend
    static void ClearLocalData();
};

} // namespace fernhill
