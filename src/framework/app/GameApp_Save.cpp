#include "framework/app/GameApp.h"

#include "framework/app/AppLoader.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"
#include "framework/time/ThreadManager.h"

namespace fernhill {

namespace {
constexpr char Tag[] = "GameApp";
constexpr double SaveInterval = 300, RetryInterval = 5; // seconds
constexpr double LongestFarewell = 2;
constexpr int SavesPerUpload = 3;
} // namespace

// Not while the first state loads: features that are still empty would be saved over full ones.
bool GameApp::MaySave() const
{
    return m_hasLoaded && !ForeceClearData && !m_loader->HasFailed();
}

bool GameApp::SaveGame(bool syncToCloud)
{
    ++m_saveRequest.count;
    m_saveRequest.upload |= syncToCloud;
    m_nextSaveTry = 0;
    return MaySave() && CanSaveGame() && (!syncToCloud || SaveNow());
}

void GameApp::UploadSave()
{
    m_saveRequest.upload = true;
    SaveGame();
}

void GameApp::ForceSave()
{
    if (!MaySave())
        return;
    Guarded(Tag, [this] { OnSaveGame(); });
    m_tasks.Start(SaveInBackground({}), Tag);
    GameDebug::Log(Tag, "<color=orange>force call local Saved Game!</color>");
}

// All features are asked after they have done their work of this frame, so that what was paid for and what it
// gave are saved together.
void GameApp::SaveAtFrameEnd()
{
    const double now = Frame::Current().Time().Time();
    if (m_saveRequest.count == 0 && now - m_saveTime > SaveInterval)
        m_saveRequest.count = 1;
    if (m_saveRequest.count > 0 && !m_isSaving && now >= m_nextSaveTry && MaySave() && CanSaveGame())
        m_tasks.Start(SaveInBackground(BeginSave()), Tag);
}

bool GameApp::SaveNow()
{
    const SaveRequest request = BeginSave();
    const bool isWritten = DB::Save();
    EndSave(request, isWritten);
    return isWritten;
}

Task<> GameApp::SaveInBackground(SaveRequest request)
{
    m_isSaving = true;
    const bool isWritten = co_await DB::SaveInBackground();
    m_isSaving = false;
    EndSave(request, isWritten);
}

GameApp::SaveRequest GameApp::BeginSave()
{
    m_saveTime = Frame::Current().Time().Time();
    Guarded(Tag, [this] { OnSaveGame(); });
    return std::exchange(m_saveRequest, {});
}

// A save that nobody counts on, a forced one, neither uploads nor brings the next upload nearer.
void GameApp::EndSave(SaveRequest request, bool isWritten)
{
    if (!isWritten) {
        m_saveRequest.count += std::max(request.count, 1);
        m_saveRequest.upload |= request.upload;
        m_nextSaveTry = Frame::Current().Time().Time() + RetryInterval;
    } else if (request.count > 0) {
        const bool isTurn = m_runtimeSaveCount > 0 && m_runtimeSaveCount % SavesPerUpload == 0;
        if (request.upload || isTurn)
            m_tasks.Start(m_backend->UploadSaves(), Tag);
        ++m_runtimeSaveCount;
        GameDebug::Log(Tag, "<color=orange>call local Saved Game!</color>");
    }
}

// ---- Pause and end: what is to be saved is on disk before the system may end the program

Task<> GameApp::PauseAsync(bool pause)
{
    if (!m_state || !m_state->IsComplete())
        co_return;
    if (pause) {
        ++m_pauseCount;
        m_dateUtcTimePause = ProtectUTCTime();
        Guarded(Tag, [this] { OnPause(m_pauseCount); });
        FinishSaves();
    } else {
        co_await GetServerTime();
        OnResume(m_pauseCount);
    }
}

void GameApp::FinishSaves()
{
    if (m_saveRequest.count > 0 && MaySave() && CanSaveGame())
        SaveNow();
    else
        DB::FinishSaves();
}

void GameApp::Quit()
{
    Guarded(Tag, [this] { OnQuit(); });
    ++m_saveRequest.count;
    FinishSaves();
    ThreadManager::Instance->WaitForJobs(LongestFarewell);
}

} // namespace fernhill
