/*
 * Brings the local save and the one in a cloud account together, then keeps the cloud's copy up to
 * date. Download fetches the account's save, Offer reads it, and Decide picks the winner by what
 * KnownSave remembers; End then drops the rule and, unless the decision failed, starts an upload.
 * Upload and Look raise flags that a single SendWhileWanted loop works off, so one instance never
 * has two sends under way. An empty m_saved means that the cloud's content is unknown, which makes
 * the next send download and decide first.
 */
#include "cloud/account/SaveSync.h"

#include "cloud/account/GameCloud.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"
#include "framework/save/SaveCycle.h"
#include "framework/save/UserBigSave.h"

namespace fernhill {

namespace {

using Change = KnownSave::Change;

constexpr char Tag[] = "GameCloud";
constexpr char SavedData[] = "SavedData";
constexpr double FirstRetry = 5, PauseAfterFailure = 600; // seconds

std::string Orange(std::string_view text)
{
    return "<color=orange>" + std::string(text) + "</color>";
}

CloudBucket SaveBucket()
{
    return {"UserBigSave", CloudBucket::DataRange::User};
}

} // namespace

SaveSync::SaveSync(GameCloud& cloud)
    : m_cloud(cloud), m_rule(cloud.m_game.GetCloudSyncAdpater()), m_known(KnownSave::Load())
{
}

void SaveSync::SetRule(std::unique_ptr<Rule> rule)
{
    // The decision goes before the rule, because it calls m_rule again after each wait.
    m_decision = {};
    // A dropped decision can't move the state on itself. If the state stayed, IsDeciding would
    // hold back each later upload.
    if (IsDeciding() || m_state == State::WaitUserChocie)
        m_state = State::None;
    m_rule = std::move(rule);
}

bool SaveSync::IsDeciding() const
{
    return m_state == State::DownloadingSave || m_state == State::SaveDownloaded || m_state == State::AutoSyncing;
}

bool SaveSync::IsIdle() const
{
    return m_tasks.IsIdle() && !IsDeciding() && (!m_upload || m_upload.IsDone());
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
    m_lookedAt = Frame::Current().Time().DeviceUtc();
    m_cloudHash.clear();
    const CloudRequestState found = co_await QuerySaveOf(m_cloud.GetUserId());
    OnAnswer(found);
    if (!found.Ok()) {
        m_state = State::Error;
    } else if (found.list.empty()) {
        // An account without a save gets a fresh object: with m_saved set, the upload can send the
        // local save without another download.
        m_saved = SaveBucket().CreateNewObj();
        m_state = State::NotNeedSync;
        GameDebug::Log(Tag, Orange("no saves found in server"));
        m_tasks.Start(Upload(), Tag);
    } else {
        m_saved = found.list.front();
        // Kept in m_decision and not awaited, so that SetRule can drop it. Download therefore
        // returns while the decision still runs, and callers wait for IsDeciding to end.
        m_decision = Offer(m_saved->Get<std::string>(SavedData));
    }
}

// After a sleep, the network takes a moment.
void SaveSync::OnAnswer(const CloudRequestState& found)
{
    m_isSilent = !found.Ok();
    if (m_isSilent)
        m_cloud.OnFailure(found);
    // From 60, failures in a row give 5, 10, 20, 40 and 80 seconds; 80 is no longer below 60, so
    // the next one starts at 5 again. An answer restores 60.
    m_lookPause = found.Ok() ? LookPause : m_lookPause < LookPause ? 2 * m_lookPause : FirstRetry;
}

Task<> SaveSync::Offer(std::string savedData)
{
    if (IsBlank(savedData))
        co_return End(State::NotNeedSync, "server saves is empty not need sync");
    try {
        // The hash is of the encoded text as the cloud stores it, the same form that Send hashes,
        // so that Compare can hold one against the other.
        auto [hash, town] = co_await OnWorker([savedData] {
            const std::string raw = UserBigSave{savedData}.RawBytes().value_or("");
            return std::pair(Device::Md5(savedData), TownMark::Of(SaveContent::FromRaw(raw)));
        });
        m_cloudHash = std::move(hash);
        m_cloudTown = std::move(town);
        co_await m_rule->ReceiveCloudSave(std::move(savedData));
    } catch (const std::exception& error) {
        // While m_saved stays, the next upload writes over the damaged save. Without it, the next
        // send downloads again.
        if (!MayReplaceUnreadable(savedData))
            m_saved.reset();
        co_return End(State::Error, error.what());
    }
    m_state = State::SaveDownloaded;
    GameDebug::Log(Tag, Orange("SaveDownloaded"));
    co_await NextFrame();
    try {
        co_await Decide();
    } catch (const std::exception& error) {
        m_saved.reset(); // the save that won must not be overwritten
        // With m_saved gone, each look downloads the whole save again, so the next timed look
        // waits ten minutes instead of one.
        m_lookPause = PauseAfterFailure;
        // Guarded, so that End is still reached: it alone leaves the deciding state here, for
        // which uploads wait.
        Guarded(Tag, [this] { m_rule->OnFailure(); });
        End(State::Error, error.what());
    }
}

// One of a newer game stays. Another may have been damaged on its way, so it is fetched again; when it is the same
// then, the next upload mends the cloud's.
bool SaveSync::MayReplaceUnreadable(const std::string& savedData)
{
    const std::string hash = Device::Md5(savedData), raw = Device::FromBase64(savedData).value_or(savedData);
    // The first damaged download differs from m_damagedHash, is remembered and gives false; a
    // second with the same hash gets past. A newer game's save returns before its hash is noted.
    if (SaveContent::IsOfNewerGame(raw) || std::exchange(m_damagedHash, hash) != hash)
        return false;
    return Guarded(
        Tag, [&] { UserBigSave::SetAside(raw, {GameApp::ProtectUTCTime(), GameApp::Instance->HasServersTime()}); });
}

Task<> SaveSync::Decide()
{
    GameDebug::Log(Tag, Orange("Syncing"));
    m_state = State::AutoSyncing;
    co_await Until([this] { return m_rule->ExecCondition() || m_cloud.m_isAutoSyncTimeOut; });

    // Compare can also update m_known, when the runs show that the local save already holds the
    // cloud's.
    const Change change = m_known.Compare(*m_saved, m_cloudHash, m_cloudTown);
    const bool isFirstMeeting = change == Change::Unknown;
    const bool areTwoTowns = isFirstMeeting && m_cloudTown.id != KnownSave::Local().id && m_rule->AreBothPlayed();
    const bool wasAsked = m_known.asked == m_saved->Id(); // and the game ended before the answer
    // The rule is asked last, and only when nothing else settles it. For an unplayed local town
    // AreBothPlayed is false; if CompareSaveRule then says that the cloud wins, this is false too
    // and the cloud's save goes on to be adopted.
    const bool isCloudBehind = isFirstMeeting && !areTwoTowns && !wasAsked && !m_rule->CompareSaveRule();
    if (change == Change::None || change == Change::Local || isCloudBehind) {
        // The upload that End starts will replace a cloud save that this computer has never known,
        // so a copy is kept first.
        if (isFirstMeeting)
            co_await m_rule->SetSaveAside();
        co_return End(State::NotNeedSync, "not need sync! use local saves!");
    }

    const bool isRunning = !m_rule->AutoSyncCondition();
    bool isAsked = change == Change::Both || areTwoTowns || (isFirstMeeting && (isRunning || wasAsked));
    if (isRunning && !isAsked) {
        m_state = State::WaitUserChocie;
        co_await m_rule->WaitForPause();
        // Only Change::Cloud gets this far without a question. A touch during the wait can turn it
        // into Both, and then the player is asked after all.
        isAsked = m_known.Compare(*m_saved, m_cloudHash, m_cloudTown) != Change::Cloud; // the player went on until then
    }
    if (isAsked) {
        m_state = State::WaitUserChocie;
        m_known.OnAsked(*m_saved);
        const Case choice = co_await m_rule->HandleUserChocie();
        if (choice == Case::UseLocal) {
            m_state = State::AutoSyncing;
            // Before OnRefused: when this throws, neither the town's id nor m_known has changed.
            co_await m_rule->SetSaveAside();
            // This gives the town a new id and notes one touch fewer than it has, say 39 of 40, so
            // HasLocalChanged is true and the upload in End really sends.
            m_known.OnRefused(*m_saved, m_cloudHash);
            co_return End(State::SyncSuccess, "user choice local Saves");
        }
    }
    m_state = State::AutoSyncing;
    const bool isSameTown = change == Change::Cloud && m_cloudTown.Continues(KnownSave::Local());
    if (!isSameTown) // also when the player has chosen at the other computer
        m_rule->SetLocalAside();
    co_await m_rule->UseSave();
    // Only after UseSave, because it notes the town and touches of the save that is then in the
    // store.
    m_known.OnTaken(*m_saved, m_cloudHash);
    m_isLookWanted |= isAsked; // the other computer may have played on while the question stood
    End(State::SyncSuccess, "use server Saves");
}

void SaveSync::End(State state, std::string_view logLine)
{
    m_rule.reset();
    m_state = state;
    if (state == State::Error)
        return GameDebug::LogError(Tag, Orange("Error") + std::string(logLine));
    GameDebug::Log(Tag, Orange(logLine));
    // Not awaited: the upload loop may itself be waiting for this decision. After the cloud's save
    // was taken, IsInCloud ends the upload without sending.
    m_tasks.Start(Upload(), Tag);
}

// ---- Up

Task<bool> SaveSync::Upload()
{
    // Raised before the check, so that a loop already running makes another round for this call.
    m_isUploadWanted = true;
    if (!m_upload || m_upload.IsDone())
        m_upload = SendWhileWanted();
    co_return co_await m_upload;
}

void SaveSync::Look()
{
    m_lookedAt = Frame::Current().Time().DeviceUtc();
    m_isLookWanted = true;
    m_isUploadWanted |= m_hasUploadFailed; // a full server may have room again
    if (!m_upload || m_upload.IsDone())
        m_upload = SendWhileWanted();
}

void SaveSync::LookNowAndThen()
{
    const TimeSpan passed = Frame::Current().Time().DeviceUtc() - m_lookedAt;
    // The absolute value also lets a look through when the device's clock was set back by more
    // than the pause.
    if (std::abs(passed.TotalSeconds()) >= m_lookPause)
        Look();
}

Task<bool> SaveSync::SendWhileWanted()
{
    while (m_isLookWanted || m_isUploadWanted) { // also what has changed while the last one was under way
        // Cleared before the wait, so that a Look during the query raises it again and gets its
        // own round.
        m_isLooking = std::exchange(m_isLookWanted, false);
        if (m_isLooking && co_await HasNewer()) {
            m_saved.reset();
            m_isUploadWanted = true; // it downloads the other one first, and decides
        }
        m_isLooking = false;
        if (std::exchange(m_isUploadWanted, false))
            m_hasUploadFailed = !co_await SendIfNeeded() && m_state != State::WaitUserChocie;
    }
    co_return !m_hasUploadFailed && m_state != State::WaitUserChocie;
}

// Asks for the last change's marks alone: the save is large.
Task<bool> SaveSync::HasNewer()
{
    co_await Until([this] { return !IsDeciding(); });
    // Without m_saved the answer is yes, to force a download. While the player is asked it is no,
    // so the save in question stays.
    if (!m_saved || m_state == State::WaitUserChocie)
        co_return !m_saved;
    const CloudQuery query =
        CloudQuery(CloudClause::Eq("_owner", m_cloud.GetUserId())).Include({"_version", "_changeId"});
    const CloudRequestState found = co_await SaveBucket().Query(query);
    OnAnswer(found);
    co_return !found.list.empty() && !found.list.front().IsSameChange(*m_saved);
}

Task<bool> SaveSync::SendIfNeeded()
{
    const auto isFree = [this] { return !IsDeciding() && !m_cloud.m_editingingUser; };
    const auto isStoreGivenUp = [] { return GameApp::ForeceClearData || DB::GetLockState(); };
    co_await Until(isFree);
    if (!m_saved && m_cloud.IsLoggedIn() && !isStoreGivenUp()) {
        // End has destroyed the last rule, and Download does nothing without one.
        SetRule(m_cloud.m_game.GetCloudSyncAdpater());
        co_await Download();
        co_await Until(isFree);
    }
    // Checked again, since login, state and lock may have changed during the waits.
    if (!m_saved || !m_cloud.IsLoggedIn() || m_state == State::WaitUserChocie || isStoreGivenUp())
        co_return false;
    if (!CloudSaveGuard{m_cloud.ServerAppVer()}.AllowsUpload(GameApp::BuildVersionNum()))
        co_return false;
    if (IsInCloud())
        co_return true;
    co_return co_await Send();
}

Task<bool> SaveSync::Send()
{
    GameApp::Instance->Saves().Collect();
    // Collect comes first, and no wait lies between it, the snapshot and the bytes, so all three
    // show the same moment. Snapshot may also write a new town id, which the bytes must contain. A
    // touch during the upload, from 12 to 13, leaves 12 in m_known, so the save still counts as
    // changed.
    KnownSave snapshot = KnownSave::Snapshot();
    std::string raw = DB::LoadRawBytes();
    const bool isOnDisk = co_await DB::SaveInBackground(); // first, or a power cut would leave the cloud ahead
    std::string savedData;
    std::tie(savedData, snapshot.hash) = co_await OnWorker([raw = std::move(raw)] {
        UserBigSave save = UserBigSave::Of(raw);
        std::string hash = Device::Md5(save.SavedData);
        return std::pair(std::move(save.SavedData), std::move(hash));
    });
    m_saved->Set(SavedData, std::move(savedData));
    const CloudRequestState result = co_await m_saved->SafeSave(true);
    constexpr int NotFound = 404, Conflict = 409, TooLarge = 413;
    if (result.Ok()) {
        m_isSilent = false;
        m_known.OnSent(*m_saved, std::move(snapshot), isOnDisk);
        GameDebug::Log(Tag, Orange("Saves upload to cloud!"));
    } else {
        m_cloud.OnFailure(result);
        if (result.ResponseCode != TooLarge)
            m_saved.reset(); // the cloud may hold another one, or another version of it, than this computer knows
    }
    // Another computer was faster, or the server has lost the save.
    const bool hasConflict = result.ResponseCode == Conflict || result.ResponseCode == NotFound;
    // A first 409 or 404 starts another round at once; a second in a row doesn't, or two computers
    // could keep the loop going. Any other result clears the mark.
    m_isUploadWanted |= hasConflict && !m_hadConflict; // so the next one decides, and the player is asked at once
    m_hadConflict = hasConflict;
    co_await m_cloud.UploadUser();
    co_return result.Ok();
}

} // namespace fernhill
