#pragma once

#include "engine/base/Record.h"
#include "framework/Engine.h"

namespace fernhill {

// The player's whole save as the backend keeps it, one record a player.
struct UserBigSave {
    std::string SavedData; // the store's raw bytes in Base64; blank: no save yet

    static UserBigSave OfThisDevice();

    // For DB::ReadFromRaw, so that the game can compare before it decides. None when there is no save; throws a
    // GameError when the text is damaged.
    std::optional<std::string> RawBytes() const;

    // Puts this save in the place of the whole store, which stays locked until the game has loaded it: what still runs
    // on the old one must not write into it. Throws a GameError, and changes nothing, when there is no sound save.
    void Adopt() const;
};
RECORD(UserBigSave, SavedData)

// What must not be replaced on the backend.
struct CloudSaveGuard {
    std::optional<int> appVer;  // the build that wrote last there, when it is known
    bool serverSaveWon = false; // but came too late to be taken over: the next start decides again

    bool AllowsUpload(int buildVersionNum) const; // logs why not
};

} // namespace fernhill
