#include "game/hud/account/TarnwickSyncAdapter.h"

#include "framework/platform/GameAudioManager.h"
#include "framework/save/DB.h"
#include "framework/save/SaveCycle.h"
#include "framework/save/UserBigSave.h"
#include "framework/states/StateUI.h"
#include "framework/time/CountDownManager.h"
#include "game/core/app/MergeApp.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/hud/account/TownNews.h"

namespace fernhill {

namespace {

using SyncCase = GameCloud::SyncCase;

TownFacts Local()
{
    GameApp::Instance->Saves().Collect();
    return TownFacts::Of(SaveContent::FromRaw(DB::LoadRawBytes()));
}

UserBigSave::Moment Now()
{
    return {GameApp::ProtectUTCTime(), GameApp::Instance->HasServersTime()};
}

} // namespace

bool TarnwickSyncAdapter::AutoSyncCondition()
{
    return !GameSession::Instance;
}

Task<> TarnwickSyncAdapter::ReceiveCloudSave(std::string dbContent)
{
    m_playedAt = KnownSave::Local().playedAt;
    auto [raw, facts] = co_await OnWorker([save = UserBigSave{std::move(dbContent)}] {
        auto raw = std::make_shared<const std::string>(save.RawBytes().value_or(""));
        return std::pair(raw, TownFacts::Of(SaveContent::FromRaw(*raw)));
    });
    m_dataContent = std::move(raw);
    m_cloud = std::move(facts);
}

bool TarnwickSyncAdapter::CompareSaveRule()
{
    if (DB::GetLockState()) // no copy of the save here could be read
        return m_cloud.isPlayed;
    return m_cloud.progress.level > 1 && m_cloud.progress > Local().progress;
}

bool TarnwickSyncAdapter::AreBothPlayed()
{
    return m_cloud.progress.level > 1 && Local().progress.level > 1;
}

Task<> TarnwickSyncAdapter::UseSave()
{
    const bool isRunning = !AutoSyncCondition();
    if (isRunning)
        MergeApp::RealInstance().RestartSession([this] { SwapStore(); });
    else
        SwapStore();
    if (!m_localCopy.empty())
        TownNews::KeepReplaced(m_localCopy);
    else if (isRunning && m_choice == SyncCase::None)
        TownNews::KeepNewer();
    co_return;
}

// No session exists now; what outlives sessions reads its values again.
void TarnwickSyncAdapter::SwapStore() const
{
    GameAudioManager::StopMusic(); // while it is on: the other save may have it off
    DB::AppendRaw(*m_dataContent);
    DB::UnlockWrite(); // no copy of the save here may have been readable
    KnownSave::EndRun();
    CountDownManager::Instance->Load();
    GameApp::Instance->LoadAppData();
    GlobalVars::RefreshCheckPlayTime(); // its mark is from when it was uploaded
}

// ---- The player

Task<> TarnwickSyncAdapter::WaitForPause()
{
    for (m_isPause = false; !m_isPause; co_await NextFrame())
        InPause({*this, [this] { m_isPause = true; }});
}

Task<SyncCase> TarnwickSyncAdapter::HandleUserChocie()
{
    while (m_choice == SyncCase::None) {
        if (!UIWindowManager::Instance->IsActive<UISyncProgress>()) // another pop-up may replace it
            InPause({this, &TarnwickSyncAdapter::Ask});
        co_await NextFrame();
    }
    co_return m_choice;
}

void TarnwickSyncAdapter::InPause(Callback<> action)
{
    if (!MapPopManager::Instance)
        return;
    MapPopManager::Instance->Add("UISyncProgress")
        .SetPlace(MapPopManager::PopPlace::AnyWhere)
        .SetPriority(MapPopManager::PopPriority::High)
        .SetOrder(std::numeric_limits<int>::max())
        .SetCondition([] { return MapPopManager::Instance->HasLetGo(); }) // or a tap would choose a town
        .SetPop(std::move(action));
}

void TarnwickSyncAdapter::Ask()
{
    if (m_choice != SyncCase::None) // another window had only covered the question, which was answered then
        return;
    TownFacts local = Local();
    local.playedAt = m_playedAt;
    const Ref<UISyncProgress> window = Windows().Get<UISyncProgress>();
    window->SetSaves(local, m_cloud, {*this, [this](SyncCase choice) { m_choice = choice; }});
    Windows().Pop(window);
}

// ---- Copies

void TarnwickSyncAdapter::SetLocalAside()
{
    GameApp::Instance->Saves().Collect();
    SaveContent save = SaveContent::FromRaw(DB::LoadRawBytes());
    if (!TownFacts::Of(save).isPlayed)
        return;
    save.Set(TownMark::IdKey, KnownSave::NewBranch()); // when it is put back, nobody must take it for its successor
    m_localCopy = UserBigSave::SetAside(save.ToRaw(), Now());
}

Task<> TarnwickSyncAdapter::SetSaveAside()
{
    if (!m_cloud.isPlayed)
        co_return;
    const std::string copy =
        co_await OnWorker([raw = m_dataContent, now = Now()] { return UserBigSave::SetAside(*raw, now); });
    if (m_choice == SyncCase::UseLocal) {
        TownNews::KeepReplaced(copy);
        TownNews::Tell();
    }
}

void TarnwickSyncAdapter::OnFailure()
{
    if (m_choice != SyncCase::None) // else the player waits for nothing
        TownNews::TellFailure();
}

} // namespace fernhill
