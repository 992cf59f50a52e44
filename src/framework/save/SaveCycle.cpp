/*
 * Gathers requests to save and turns them into writes of the store. Requests add up in m_request
 * until OnFrameEnd finds one due and no background write running, or until a caller asks to wait.
 * BeginSave then collects the features' state and takes the request, and EndSave starts the upload
 * or, after a failure, puts the request back.
 */
#include "framework/save/SaveCycle.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/base/time/FrameTime.h"
#include "framework/app/Notice.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "GameApp";
constexpr double SaveInterval = 300, SnapshotInterval = 30, RetryInterval = 5; // seconds
constexpr double HandsOff = 2; // seconds: what was done until then is kept at once
constexpr double Left = 30;    // seconds: the player may have gone to another computer, and finds it there
constexpr int SavesPerUpload = 3;

} // namespace

SaveCycle::~SaveCycle()
{
    ShowFailure(false);
}

// Without syncToCloud, true means that a save is due at the end of the frame, not that it is
// written. With it, the write happens here, and if saving isn't allowed now, the request stays for
// later.
bool SaveCycle::SaveGame(bool syncToCloud)
{
    if (syncToCloud)
        OnMilestone();
    ++m_request.count;
    m_request.upload |= syncToCloud;
    m_nextTry = 0;
    return IsDue() && (!syncToCloud || SaveNow());
}

void SaveCycle::UploadSave()
{
    OnMilestone();
    m_request.upload = true;
    SaveGame(false);
}

void SaveCycle::Collect()
{
    if (MaySave())
        Guarded(Tag, m_hooks.collect);
}

void SaveCycle::ForceSave()
{
    if (!MaySave())
        return;
    Collect();
    SaveStore();
    GameDebug::Log(Tag, "<color=orange>force call local Saved Game!</color>");
}

void SaveCycle::SaveStore()
{
    m_tasks.Start(SaveInBackground({}), Tag);
}

bool SaveCycle::SaveTogether(const std::function<void()>& change)
{
    // While held, MaySave is false, so a save asked for inside `change` just waits. Restoring the
    // old value keeps an outer call's hold in force.
    const bool wasHeld = std::exchange(m_isHeld, true);
    Guarded(Tag, change);
    m_isHeld = wasHeld;
    return SaveGame(true);
}

// Runs after all features have done this frame's work, so a price and what it bought are in the same snapshot.
void SaveCycle::OnFrameEnd(bool isTouched)
{
    if (m_request.count == 0 && FrameTime() - m_saveTime > SaveInterval)
        m_request.count = 1;
    m_isPlayed |= isTouched;
    if (isTouched) {
        m_touchTime = FrameTime();
        m_isLeft = false;
    } else if (!m_isLeft && FrameTime() - m_touchTime > Left && MaySaveGame()) {
        // One absence brings one upload; the next touch arms it again.
        m_isLeft = true;
        m_tasks.Start(m_hooks.upload(), Tag);
    }
    if (m_writing > 0)
        return;
    if (FrameTime() >= m_nextTry && IsDue()) {
        m_tasks.Start(SaveInBackground(BeginSave()), Tag);
    } else if (m_isPlayed && MaySaveGame() &&
               (FrameTime() - m_snapshotTime > SnapshotInterval || FrameTime() - m_touchTime > HandsOff)) {
        Collect();
        SaveStore();
    }
}

bool SaveCycle::SaveAndWait()
{
    ++m_request.count;
    if (IsDue())
        return SaveNow() || DB::GetLockState();
    DB::FinishSaves();
    return true;
}

bool SaveCycle::SaveNow()
{
    const Request request = BeginSave();
    const bool isWritten = DB::Save();
    EndSave(request, isWritten);
    return isWritten;
}

Task<> SaveCycle::SaveInBackground(Request request)
{
    m_snapshotTime = FrameTime();
    // Cleared before the wait, so that a touch during the write still gets a snapshot of its own.
    m_isPlayed = false;
    ++m_writing;
    const bool isWritten = co_await DB::SaveInBackground();
    --m_writing;
    EndSave(request, isWritten);
}

SaveCycle::Request SaveCycle::BeginSave()
{
    m_saveTime = FrameTime();
    Guarded(Tag, m_hooks.collect);
    // Taken after collecting, so a plain request that a feature raises meanwhile is served by this
    // write.
    return std::exchange(m_request, {});
}

// A forced save has no request: it neither uploads nor counts towards the next upload.
void SaveCycle::EndSave(Request request, bool isWritten)
{
    if (isWritten)
        m_problem.clear();
    else if (m_problem.empty() && !DB::GetLockState()) // it didn't even get to the disk
        m_problem = "The computer is short of memory. Please close some other programs.";
    ShowFailure(!m_problem.empty());

    if (!isWritten) {
        // Added, not assigned, because new requests may have come in during the write. A
        // snapshot's count of 0 becomes 1, so its failure is retried too.
        m_request.count += std::max(request.count, 1);
        m_request.upload |= request.upload;
        m_nextTry = FrameTime() + RetryInterval;
    } else if (request.count > 0) {
        // The count is read before it goes up, so the turns fall on the 4th, 7th and 10th
        // requested save.
        const bool isTurn = m_runtimeSaveCount > 0 && m_runtimeSaveCount % SavesPerUpload == 0;
        if (request.upload || isTurn)
            m_tasks.Start(m_hooks.upload(), Tag);
        ++m_runtimeSaveCount;
        GameDebug::Log(Tag, "<color=orange>call local Saved Game!</color>");
    }
}

void SaveCycle::OnDiskError(const std::filesystem::filesystem_error& error)
{
    // A used-up quota is compared by its raw number, since std::errc has no name for it.
    const bool isFull = error.code() == std::errc::no_space_on_device || error.code().value() == EDQUOT;
    m_problem = isFull ? "The disk is full. Please free some space." : "Please check that the save folder is writable.";
}

// A banner already showing keeps its text, even if m_problem has changed since.
void SaveCycle::ShowFailure(bool isFailing)
{
    if (isFailing && !m_banner)
        m_banner = Notice::ShowBanner(World::Current(), "Your progress isn't being saved", m_problem);
    else if (!isFailing && m_banner)
        m_banner->Destroy();
}

} // namespace fernhill
