#pragma once

#include "cloud/client/CloudObject.h"
#include "framework/save/DB.h"
#include "framework/save/TownMark.h"

namespace fernhill {

// What the save on this computer and the one in the cloud last had in common. It lies in the preferences: it is about
// this computer, and must not travel with the town.
struct KnownSave {
    std::string id;   // of the cloud's save
    int version = 0;  // its `_version` when it was last sent or taken here
    std::string hash; // of what that version holds; empty in older preferences
    std::string town;
    int touches = 0;   // how far the town had been played then
    std::string asked; // id of the cloud's save about which the player has yet to decide

    static KnownSave Load();

    // Which of the two was played on from the other. Time alone changes a save, so what counts is whether the player
    // has touched anything.
    enum class Change { Unknown, None, Local, Cloud, Both };
    Change Compare(const CloudObject& cloud, const std::string& cloudHash, const TownMark& cloudTown);
    bool HasLocalChanged() const;
    bool IsInCloud(const CloudObject& cloud) const; // it holds the local save
    bool Knows(const CloudObject& cloud) const { return id == cloud.Id() && version == cloud.version(); }

    // Uploads: the local save as it is now, and once the cloud has it.
    static KnownSave Snapshot();
    void OnSent(const CloudObject& cloud, KnownSave snapshot, bool isOnDisk);
    void OnAsked(const CloudObject& cloud);

    // These two write the save, too.
    void OnTaken(const CloudObject& cloud, std::string hash);
    void OnRefused(const CloudObject& cloud, std::string hash); // the player goes on with the local save

    static TownMark Local() { return TownMark::Of(DB::Content()); }
    static std::string NewBranch(); // an id for the local town, of which another copy goes its own way
    static void CountTouch();       // the player did something in the town, or got what they had paid for
    static void EndRun();           // the next touch is in another save, or in one that the game has read from disk
};
RECORD(KnownSave, id, version, hash, town, touches, asked)

} // namespace fernhill
