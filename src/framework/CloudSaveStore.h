#pragma once

#include "engine/base/Task.h"
#include "framework/Engine.h"

namespace fernhill {

enum class SyncCase : int32_t { None, UseServer, UseLocal };

// How the game decides between the save from the cloud and the one on this device.
class ICloudSyncAdapter {
public:
    virtual ~ICloudSyncAdapter() = default;
    virtual bool ExecCondition() = 0;     // ready to decide
    virtual bool AutoSyncCondition() = 0; // the cloud's save may be taken over now, without asking the player
    virtual void ReceiveCloudSave(const std::string& dbContent) = 0; // DB::LoadStringData of some device
    virtual bool CompareSaveRule() = 0;   // the cloud's save is ahead
    virtual Task<> UseSave() = 0;         // takes it over; an error leaves the local one
    virtual Task<SyncCase> HandleUserChocie() = 0;
};

// Where the player's whole save also lives, away from this device. The cloud room puts the real one here. Without it
// nothing is kept and nobody has to wait.
class CloudSaveStore {
public:
    virtual ~CloudSaveStore() = default;
    virtual void SetSyncRule(std::shared_ptr<ICloudSyncAdapter>) {}
    virtual Task<bool> UploadSaves() { co_return false; }          // true when the store's copy has arrived
    virtual bool WaitSyncResult(float /*timeOut*/) { return true; } // asked every frame until it is decided which save holds

    static CloudSaveStore& Current();
    static void SetCurrent(CloudSaveStore* store); // null gives the neutral one back
};

// What must not be replaced in the cloud.
struct CloudSaveGuard {
    std::optional<int> appVer;  // the build that wrote last there, when it is known
    bool serverSaveWon = false; // but came too late to be taken over: the next start decides again

    bool AllowsUpload(int buildVersionNum) const; // logs why not
};

} // namespace fernhill
