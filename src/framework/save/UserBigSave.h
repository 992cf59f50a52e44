#pragma once

#include "engine/base/records/Record.h"
#include "engine/base/time/DateTime.h"
#include "framework/Engine.h"

namespace fernhill {

// The player's whole save as the backend keeps it, one record a player.
struct UserBigSave {
    std::string SavedData; // the store's raw bytes in Base64; blank: no save yet

    static UserBigSave Of(std::string_view raw); // runs on any thread

    // For DB::ReadFromRaw, so that the game can compare before it decides. None when there is no save; throws a
    // GameError when the text is damaged.
    std::optional<std::string> RawBytes() const;

    // Replaces the whole store with this save, writes it and locks it until the next session, so the running one can't
    // write into it. Throws GameError, and changes nothing, when the save is missing or invalid.
    void Adopt() const;

    // When a copy is made. Only a server's time tells how old the others are: the device's may be set to any day.
    struct Moment {
        DateTime time;
        bool isServers = false;
    };

    // Keeps a raw save that lost against another beside the save file, and returns the copy's name. Each copy stays for
    // 60 days; the newest ten stay for ever, and of each town the newest one and the one that was played most. Runs on
    // any thread. Throws std::filesystem::filesystem_error.
    static std::string SetAside(std::string_view raw, Moment now);
};
RECORD(UserBigSave, SavedData)

// Decides whether an upload may overwrite the backend's save.
struct CloudSaveGuard {
    std::optional<int> appVer; // the build that wrote last there, when it is known

    bool AllowsUpload(int buildVersionNum) const; // logs why not
};

} // namespace fernhill
