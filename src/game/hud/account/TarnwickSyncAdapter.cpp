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

namespace fernhill {

namespace {

using SyncCase = GameCloud::SyncCase;

constexpr char LevelKey[] = "MergeLevel", ExpKey[] = "MergeExp";

SaveProgress LocalProgress()
{
    return {DB::GetInt(LevelKey, 1), DB::GetInt(ExpKey)};
}

} // namespace

bool TarnwickSyncAdapter::AutoSyncCondition()
{
    return !GameSession::Instance;
}

Task<> TarnwickSyncAdapter::ReceiveCloudSave(std::string dbContent)
{
    auto [raw, progress] = co_await OnWorker([save = UserBigSave{std::move(dbContent)}] {
        auto raw = std::make_shared<const std::string>(save.RawBytes().value_or(""));
        const SaveContent content = SaveContent::FromRaw(*raw);
        return std::pair(raw,
                         SaveProgress{content.Get<int>(LevelKey).value_or(1), content.Get<int>(ExpKey).value_or(0)});
    });
    m_dataContent = std::move(raw);
    m_cloudProgress = progress;
}

bool TarnwickSyncAdapter::CompareSaveRule()
{
    return m_cloudProgress.level > 1 && m_cloudProgress > LocalProgress();
}

Task<> TarnwickSyncAdapter::UseSave()
{
    if (AutoSyncCondition())
        SwapStore();
    else
        MergeApp::RealInstance().RestartSession([this] { SwapStore(); });
    co_return;
}

// No session exists now; what outlives sessions reads its values again.
void TarnwickSyncAdapter::SwapStore() const
{
    GameAudioManager::StopMusic(); // while it is on: the other save may have it off
    DB::AppendRaw(*m_dataContent);
    CountDownManager::Instance->Load();
    GameApp::Instance->LoadAppData();
    GlobalVars::RefreshCheckPlayTime(); // its mark is from when it was uploaded
}

Task<SyncCase> TarnwickSyncAdapter::HandleUserChocie()
{
    while (m_choice == SyncCase::None) {
        const bool isAsked = UIWindowManager::Instance->IsActive<UISyncProgress>(); // another pop-up may replace it
        if (!isAsked && MapPopManager::Instance)
            QueueQuestion();
        co_await NextFrame();
    }
    co_return m_choice;
}

void TarnwickSyncAdapter::SetLocalAside()
{
    if (LocalProgress() == SaveProgress())
        return;
    GameApp::Instance->Saves().Collect();
    UserBigSave::SetAside(DB::LoadRawBytes(), GameApp::ProtectUTCTime());
}

Task<> TarnwickSyncAdapter::SetSaveAside()
{
    if (m_cloudProgress > SaveProgress())
        co_await OnWorker([raw = m_dataContent, now = GameApp::ProtectUTCTime()] { UserBigSave::SetAside(*raw, now); });
}

void TarnwickSyncAdapter::QueueQuestion()
{
    const auto ask = [this] {
        const Ref<UISyncProgress> window = Windows().Get<UISyncProgress>();
        window->SetSaves(LocalProgress(), m_cloudProgress, {*this, [this](SyncCase choice) { m_choice = choice; }});
        Windows().Pop(window);
    };
    MapPopManager::Instance->Add("UISyncProgress")
        .SetPlace(MapPopManager::PopPlace::AnyWhere)
        .SetPriority(MapPopManager::PopPriority::High)
        .SetOrder(std::numeric_limits<int>::max())
        .SetCondition([] { return true; })
        .SetPop({*this, ask});
}

} // namespace fernhill
