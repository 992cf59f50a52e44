/*
 * Brings the account's save down, has a rule choose between it and the local one, and sends the
 * local save up. DownloadSave keeps the cloud's record in m_userSaved and offers its text to
 * m_syncRule; TrySync then carries out the decision, and EndSync drops the rule and starts an
 * upload that is due. m_syncState holds uploads back while this goes on. Without m_userSaved,
 * UploadSaves starts a download instead of sending.
 */
#include "cloud/account/GameCloud.h"

#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"
#include "framework/save/SaveCycle.h"
#include "framework/save/UserBigSave.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "GameCloud";
constexpr char SavedData[] = "SavedData";

std::string Orange(std::string_view text)
{
    return "<color=orange>" + std::string(text) + "</color>";
}

CloudBucket SaveBucket()
{
    return {"UserBigSave", CloudBucket::DataRange::User};
}

Task<CloudRequestState> QuerySaveOf(const std::string& userId)
{
    return SaveBucket().Query(CloudQuery(CloudClause::Eq("_owner", userId)));
}

// After such a failure the cloud may hold another save, or another version of it, than this device knows.
bool LeavesCloudUnknown(const CloudRequestState& failure)
{
    constexpr int Unauthorized = 401, TooLarge = 413;
    // With 401 or 413 the server has turned the request down, so its save is still the known one.
    // A 500 gives true, and SendSaves then forgets its record.
    return failure.ResponseCode != Unauthorized && failure.ResponseCode != TooLarge;
}

} // namespace

void GameCloud::SetSyncRule(std::unique_ptr<ICloudSyncAdapter> syncRule)
{
    // The running offer uses the old rule, so it has to go before that rule is destroyed.
    m_sync = {};
    if (IsSyncing())
        m_syncState = SyncState::None;
    m_syncRule = std::move(syncRule);
}

bool GameCloud::IsSyncing() const
{
    using enum SyncState;
    // SaveDownloaded and WaitUserChocie count as syncing too, so no upload overtakes a decision
    // that is still open.
    return m_syncState != None && m_syncState != SyncSuccess && m_syncState != NotNeedSync && m_syncState != Error;
}

Task<> GameCloud::WaitSyncResult(float timeOut)
{
    using enum AccountRuntimeLoginState;
    const Clocks& clocks = Frame::Current().Time();
    const double startSyncTime = clocks.Time();
    co_await Until([&] {
        const bool hasLoginFailed = m_accountRuntimeState == SignInFailed || m_accountRuntimeState == LoginFailed;
        if (hasLoginFailed || (m_syncState != SyncState::None && !IsSyncing()))
            return true;
        // The flag also changes Decide, which from then on no longer waits for ExecCondition.
        if (clocks.Time() - startSyncTime > timeOut && !std::exchange(m_isAutoSyncTimeOut, true))
            GameDebug::Log(Tag, Orange("switch to user choice saves!"));
        return m_isAutoSyncTimeOut;
    });
}

// ---- Down

Task<> GameCloud::DownloadSave()
{
    if (!IsLoggedIn())
        co_return;
    if (!m_syncRule) {
        GameDebug::Log(Tag, "<color=red>SyncRule is null</color> please call SetSyncRule");
        co_return;
    }
    m_syncState = SyncState::DownloadingSave;
    const CloudRequestState found = co_await QuerySaveOf(GetUserId());
    if (!found.Ok()) {
        m_syncState = SyncState::Error;
        LogError(found);
    } else if (found.list.empty()) {
        // A new record lets the upload below create the cloud's first save. There is nothing to
        // choose between, so the rule is not asked.
        m_userSaved = SaveBucket().CreateNewObj();
        m_hasChangedAccount = false;
        m_syncState = SyncState::NotNeedSync;
        GameDebug::Log(Tag, Orange("no saves found in server"));
        StartUpload();
    } else {
        m_userSaved = found.list.front();
        m_sync = OfferSave(m_userSaved->Get<std::string>(SavedData));
        co_await m_sync;
    }
}

Task<> GameCloud::OfferSave(std::string savedData)
{
    if (IsBlank(savedData))
        co_return EndSync(SyncState::NotNeedSync, "server saves is empty not need sync");
    try {
        co_await m_syncRule->ReceiveCloudSave(std::move(savedData));
        // The offer ends here with the text in the rule's hands; choosing is left to TrySync.
        m_syncState = SyncState::SaveDownloaded;
        GameDebug::Log(Tag, Orange("SaveDownloaded"));
    } catch (const std::exception& error) {
        EndSync(SyncState::Error, error.what());
    }
}

Task<> GameCloud::TrySync()
{
    // A rule may throw halfway through adopting a save. With m_userSaved gone, the next
    // UploadSaves downloads again before it sends anything.
    try {
        co_await Decide();
    } catch (const std::exception& error) {
        m_userSaved.reset(); // the save that won must not be overwritten
        EndSync(SyncState::Error, error.what());
    }
}

Task<> GameCloud::Decide()
{
    if (!m_syncRule)
        throw GameError("sync rule is null! use local saves!");
    GameDebug::Log(Tag, Orange("Syncing"));
    m_syncState = SyncState::AutoSyncing;
    // The state stays AutoSyncing, which keeps uploads blocked, and a later call can decide.
    if (!m_syncRule->ExecCondition() && !m_isAutoSyncTimeOut)
        co_return;
    // The local save wins without a question. This branch requests no upload itself, but EndSync
    // still starts one that UploadSaves has asked for.
    if (!m_syncRule->CompareSaveRule()) {
        if (m_hasChangedAccount)
            co_await m_syncRule->SetSaveAside();
        co_return EndSync(SyncState::NotNeedSync, "not need sync! use local saves!");
    }

    SyncCase choice = SyncCase::UseServer;
    // The player is asked only if the rule does not allow an automatic choice; otherwise the
    // server's save is used.
    if (!m_syncRule->AutoSyncCondition()) {
        m_syncState = SyncState::WaitUserChocie;
        choice = co_await m_syncRule->HandleUserChocie();
    }
    if (choice == SyncCase::UseServer)
        co_await m_syncRule->UseSave();
    else
        co_await m_syncRule->SetSaveAside();
    // Set for either choice, so the cloud receives the outcome.
    m_uploadAfterSync = true;
    EndSync(SyncState::SyncSuccess, choice == SyncCase::UseServer ? "use server Saves" : "user choice local Saves");
}

void GameCloud::EndSync(SyncState state, std::string_view logLine)
{
    // A rule serves one sync, which is why UploadSaves renews it before another download.
    m_syncRule.reset();
    m_syncState = state;
    // An error leaves m_hasChangedAccount and m_uploadAfterSync as they are, so a later sync that
    // ends well still acts on them.
    if (state == SyncState::Error)
        return GameDebug::LogError(Tag, Orange("Error") + std::string(logLine));
    GameDebug::Log(Tag, Orange(logLine));
    m_hasChangedAccount = false;
    if (m_uploadAfterSync)
        StartUpload();
}

// ---- Up

// Waits for a running request of the user record, where UploadSaves would give up: this upload must not be lost.
void GameCloud::StartUpload()
{
    m_uploadAfterSync = false;
    // The object comes as a parameter because the coroutine's frame keeps parameters, whereas a
    // capture would be gone with the lambda.
    const auto upload = [](GameCloud& cloud) -> Task<> {
        co_await Until([&cloud] { return !cloud.m_editingingUser; });
        co_await cloud.UploadSaves();
    };
    m_tasks.Start(upload(*this), Tag);
}

Task<bool> GameCloud::UploadSaves()
{
    const bool isStoreGivenUp = GameApp::ForeceClearData || DB::GetLockState();
    if (!IsLoggedIn() || m_editingingUser || m_editingSaves || IsSyncing() || isStoreGivenUp)
        co_return false;
    if (!CloudSaveGuard{ServerAppVer()}.AllowsUpload(GameApp::BuildVersionNum()))
        co_return false;
    // Until the cloud's record is known, sending could overwrite a save that was not compared. The
    // result is false, though the upload follows when the sync ends well.
    if (!m_userSaved) {
        RenewSyncRule();
        m_uploadAfterSync = true;
        m_tasks.Start(DownloadSave(), Tag);
        co_return false;
    }
    m_saveUpload = SendSaves();
    co_return co_await m_saveUpload;
}

Task<bool> GameCloud::SendSaves()
{
    m_editingSaves = true;
    // Collect must come before the bytes are read, or the upload would lack the latest state.
    // LoadRawBytes runs in the capture, still on the calling thread; only the conversion goes to
    // the worker.
    GameApp::Instance->Saves().Collect();
    UserBigSave save = co_await OnWorker([raw = DB::LoadRawBytes()] { return UserBigSave::Of(raw); });
    m_userSaved->Set(SavedData, std::move(save.SavedData));
    const CloudRequestState result = co_await m_userSaved->SafeSave(true);
    m_editingSaves = false;
    if (result.Ok()) {
        GameDebug::Log(Tag, Orange("Saves upload to cloud!"));
    } else {
        LogError(result);
        if (LeavesCloudUnknown(result))
            m_userSaved.reset();
    }
    // The user record follows even after a failed save, and the result speaks of the save alone.
    co_await UploadUser();
    co_return result.Ok();
}

// ---- Another player's save

void GameCloud::UseOtherUserSaves(std::string otherUserId)
{
    m_tasks.Start(TakeSaveOfUser(std::move(otherUserId)), Tag);
}

void GameCloud::UseOtherUserSavesByAccount(std::string account)
{
    m_tasks.Start(TakeSaveOfAccount(std::move(account)), Tag);
}

Task<> GameCloud::TakeSaveOfUser(std::string userId)
{
    if (!IsLoggedIn())
        co_return;
    const CloudRequestState found = co_await QuerySaveOf(userId);
    if (!found.Ok())
        co_return LogError(found);
    if (found.list.empty())
        co_return GameDebug::Log(Tag, Orange("no saves found in server"));
    const UserBigSave save{found.list.front().Get<std::string>(SavedData)};
    if (IsBlank(save.SavedData))
        co_return GameDebug::Log(Tag, Orange("server saves is empty can't use saves:" + userId));
    // Reached only with a save that is not blank; the game quits right after the swap.
    save.Adopt();
    GameDebug::Log(Tag, Orange("Use user:" + userId + " saves"));
    m_game.Quit();
}

Task<> GameCloud::TakeSaveOfAccount(std::string account)
{
    if (!IsLoggedIn())
        co_return;
    CloudUser other;
    other.SetAccount(std::move(account));
    // Finds the id for the name without touching m_user.
    CloudRequestState found = co_await other.Refresh();
    if (!found.Ok()) {
        found.Url.erase(found.Url.rfind('/') + 1); // it ends in the account's name
        LogError(found);
    } else if (!other.UserId().empty()) {
        co_await TakeSaveOfUser(other.UserId());
    }
}

} // namespace fernhill
