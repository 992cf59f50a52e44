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

    // Replaces the whole store with this save and locks it until the game has reloaded, so the old session can't write
    // into it. Throws GameError, and changes nothing, when the save is missing or invalid.
    void Adopt() const;
};
RECORD(UserBigSave, SavedData)

// Decides whether an upload may overwrite the backend's save.
struct CloudSaveGuard {
    std::optional<int> appVer;  // the build that wrote last there, when it is known
    bool serverSaveWon = false; // but arrived too late to be adopted; the next start decides again

    bool AllowsUpload(int buildVersionNum) const; // logs why not
};

} // namespace fernhill
