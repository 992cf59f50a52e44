#include "cloud/account/SaveSync.h"

#include "cloud/account/GameCloud.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"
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

// After such a failure the cloud may hold another save, or another version of it, than this device knows.
bool LeavesCloudUnknown(const CloudRequestState& failure)
{
    constexpr int Unauthorized = 401, TooLarge = 413;
    return failure.ResponseCode != Unauthorized && failure.ResponseCode != TooLarge;
}

} // namespace

SaveSync::SaveSync(GameCloud& cloud, bool mayBeOtherTown) : m_cloud(cloud), m_mayBeOtherTown(mayBeOtherTown)
{
    SetRule(cloud.m_game.GetCloudSyncAdpater());
}

void SaveSync::SetRule(std::unique_ptr<Rule> rule)
{
    m_decision = {};
    if (IsSyncing())
        m_state = State::None;
    m_rule = std::move(rule);
}

void SaveSync::Update()
{
    if (m_state == State::SaveDownloaded)
        m_decision = TryDecide();
}

bool SaveSync::IsSyncing() const
{
    using enum State;
    return m_state != None && m_state != SyncSuccess && m_state != NotNeedSync && m_state != Error;
}

bool SaveSync::IsIdle() const
{
    return m_tasks.IsIdle() && !m_isSending && m_state != State::SaveDownloaded;
}

// ---- Down

Task<CloudRequestState> SaveSync::QuerySaveOf(const std::string& userId)
{
    return SaveBucket().Query(CloudQuery(CloudClause::Eq("_owner", userId)));
}

Task<> SaveSync::Download()
{
    if (!m_cloud.IsLoggedIn())
        co_return;
    if (!m_rule) {
        GameDebug::Log(Tag, "<color=red>SyncRule is null</color> please call SetSyncRule");
        co_return;
    }
    m_state = State::DownloadingSave;
    const CloudRequestState found = co_await QuerySaveOf(m_cloud.GetUserId());
    if (!found.Ok()) {
        m_state = State::Error;
        GameCloud::LogError(found);
    } else if (found.list.empty()) {
        m_saved = SaveBucket().CreateNewObj();
        m_mayBeOtherTown = false;
        m_state = State::NotNeedSync;
        GameDebug::Log(Tag, Orange("no saves found in server"));
        StartUpload();
    } else {
        m_saved = found.list.front();
        m_decision = Offer(m_saved->Get<std::string>(SavedData));
        co_await m_decision;
    }
}

Task<> SaveSync::Offer(std::string savedData)
{
    if (IsBlank(savedData))
        co_return End(State::NotNeedSync, "server saves is empty not need sync");
    try {
        co_await m_rule->ReceiveCloudSave(std::move(savedData));
        m_state = State::SaveDownloaded;
        GameDebug::Log(Tag, Orange("SaveDownloaded"));
    } catch (const std::exception& error) {
        End(State::Error, error.what());
    }
}

Task<> SaveSync::TryDecide()
{
    try {
        co_await Decide();
    } catch (const std::exception& error) {
        m_saved.reset(); // the save that won must not be overwritten
        End(State::Error, error.what());
    }
}

Task<> SaveSync::Decide()
{
    if (!m_rule)
        throw GameError("sync rule is null! use local saves!");
    GameDebug::Log(Tag, Orange("Syncing"));
    m_state = State::AutoSyncing;
    if (!m_rule->ExecCondition() && !m_cloud.m_isAutoSyncTimeOut)
        co_return;
    if (!m_rule->CompareSaveRule()) {
        if (m_mayBeOtherTown)
            co_await m_rule->SetSaveAside();
        co_return End(State::NotNeedSync, "not need sync! use local saves!");
    }

    Case choice = Case::UseServer;
    if (!m_rule->AutoSyncCondition()) {
        m_state = State::WaitUserChocie;
        choice = co_await m_rule->HandleUserChocie();
    }
    if (choice == Case::UseServer)
        co_await m_rule->UseSave();
    else
        co_await m_rule->SetSaveAside();
    m_uploadAfterSync = true;
    End(State::SyncSuccess, choice == Case::UseServer ? "use server Saves" : "user choice local Saves");
}

void SaveSync::End(State state, std::string_view logLine)
{
    m_rule.reset();
    m_state = state;
    if (state == State::Error)
        return GameDebug::LogError(Tag, Orange("Error") + std::string(logLine));
    GameDebug::Log(Tag, Orange(logLine));
    m_mayBeOtherTown = false;
    if (m_uploadAfterSync)
        StartUpload();
}

// ---- Up

// Waits for a running request of the user record, where Upload would give up: this one must not be lost.
void SaveSync::StartUpload()
{
    m_uploadAfterSync = false;
    const auto upload = [](SaveSync& sync) -> Task<> {
        co_await Until([&sync] { return !sync.m_cloud.m_editingingUser; });
        co_await sync.Upload();
    };
    m_tasks.Start(upload(*this), Tag);
}

Task<bool> SaveSync::Upload()
{
    const bool isStoreGivenUp = GameApp::ForeceClearData || DB::GetLockState();
    if (!m_cloud.IsLoggedIn() || m_cloud.m_editingingUser || m_isSending || IsSyncing() || isStoreGivenUp)
        co_return false;
    if (!CloudSaveGuard{m_cloud.ServerAppVer()}.AllowsUpload(GameApp::BuildVersionNum()))
        co_return false;
    if (!m_saved) {
        SetRule(m_cloud.m_game.GetCloudSyncAdpater());
        m_uploadAfterSync = true;
        m_tasks.Start(Download(), Tag);
        co_return false;
    }
    m_upload = Send();
    co_return co_await m_upload;
}

Task<bool> SaveSync::Send()
{
    m_isSending = true;
    GameApp::Instance->ForceSave(); // so that the features' newest state goes up
    UserBigSave save = co_await OnWorker([raw = DB::LoadRawBytes()] { return UserBigSave::Of(raw); });
    m_saved->Set(SavedData, std::move(save.SavedData));
    const CloudRequestState result = co_await m_saved->SafeSave(true);
    m_isSending = false;
    if (result.Ok()) {
        GameDebug::Log(Tag, Orange("Saves upload to cloud!"));
    } else {
        GameCloud::LogError(result);
        if (LeavesCloudUnknown(result))
            m_saved.reset();
    }
    co_await m_cloud.UploadUser();
    co_return result.Ok();
}

} // namespace fernhill
