#pragma once

#include "engine/base/tasks/Task.h"
#include "framework/Engine.h"

#include <filesystem>
#include <functional>

namespace fernhill::engine {
class Node;
}

namespace fernhill {

// Decides when the save store goes to disk and to the backend: on request at the end of the frame, every five minutes,
// and again after a failure. While somebody plays, snapshots go to disk in between, so a power cut takes half a minute
// at most; the backend gets one soon after the last touch. Shows a banner while saves fail.
class SaveCycle {
public:
    struct Hooks {
        std::function<bool()> isAllowed;   // false: nothing at all is saved
        std::function<bool()> canSaveGame; // false: only ForceSave goes through
        std::function<void()> collect;     // features write their state into the store
        std::function<Task<bool>()> upload;
    };
    explicit SaveCycle(Hooks hooks) : m_hooks(std::move(hooks)) {}
    ~SaveCycle();

    // False while the managers are built: half-built ones must not be saved over whole ones.
    void SetLoaded(bool isLoaded) { m_isLoaded = isLoaded; }

    // Something was paid for or won, perhaps without a touch: its save is on its way to the cloud.
    Callback<> OnMilestone;

    bool SaveGame(bool syncToCloud); // these three: see GameApp
    void UploadSave();
    void ForceSave();
    void OnFrameEnd(bool isTouched);

    // --- For the application and its services
    void Collect();   // the features write their state into the store; nothing goes to disk
    void SaveStore(); // the store as it stands goes to disk; a failure is shown as that of any other save

    // Returns when the game is on disk; false when there is progress that can't be written.
    bool SaveAndWait();

    // Runs `change` while no snapshot is taken, then uploads the save and returns whether it is on disk.
    bool SaveTogether(const std::function<void()>& change);

    void OnDiskError(const std::filesystem::filesystem_error& error);
    const std::string& Problem() const { return m_problem; } // why the last save failed, for the player

private:
    // What a save has to do; a failed save gives it back.
    struct Request {
        int count = 0;
        bool upload = false;
    };

    bool MaySave() const { return m_isLoaded && !m_isHeld && m_hooks.isAllowed(); }
    bool MaySaveGame() const { return MaySave() && m_hooks.canSaveGame(); }
    bool IsDue() const { return m_request.count > 0 && MaySaveGame(); }
    Request BeginSave();
    void EndSave(Request request, bool isWritten);
    bool SaveNow();
    Task<> SaveInBackground(Request request);
    void ShowFailure(bool isFailing);

    Hooks m_hooks;
    Request m_request;
    bool m_isLoaded = false, m_isHeld = false;
    bool m_isPlayed = false; // touched since the last snapshot
    bool m_isLeft = true;    // nobody has touched it for a while
    int m_writing = 0;       // background saves under way
    int m_runtimeSaveCount = 0;
    double m_saveTime = 0, m_snapshotTime = 0, m_touchTime = 0, m_nextTry = 0;
    std::string m_problem;
    Ref<Node> m_banner;
    TaskScope m_tasks;
};

} // namespace fernhill
