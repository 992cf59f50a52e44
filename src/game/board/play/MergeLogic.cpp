/*
 * Runs the life cycle of the main merge board: loading and saving its data, showing and hiding it,
 * and updating it. The board lives in userMergeData, whose cells the MergeBoard base is attached
 * to, so new data is moved into that member, and counts and view are refreshed afterwards.
 * m_isPlaying says that the board is open and m_playingAnim that it is being shown or hidden; both
 * are checked before either starts. While open, the board either runs its timers and idle effects
 * or, with reserved items, only their take-away.
 */
#include "game/board/play/MergeLogic.h"

#include "engine/base/time/FrameTime.h"
#include "game/board/items/ItemManualManager.h"
#include "game/board/play/NullScreens.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/attention/EventStateManager.h"
#include "game/core/states/MapState.h"
#include "services/analytics/ShuShuSDK.h"
#include "ui/windows/UIManager.h"

namespace fernhill {

namespace {

constexpr double SecondUpdateInterval = 0.9; // below a second, so that countdowns skip no number

} // namespace

MergeLogic::MergeLogic() : Single("重复的单例：MergeLogic")
{
    // Attached before Adopt, which counts the items and so needs the base to know where the cells
    // are.
    Attach(userMergeData.mergeItems, userMergeData.mergedInfos);
    Adopt(UserMergeData::LoadUserData());
    LoadReservation();

    m_nullPanels = std::make_unique<NullMergePanels>(
        Waiting(), Callback<TaskItemPtr>(this, [this](TaskItemPtr order) { FinishTask(std::move(order)); }));
    SetView(BoardHub::Instance->CreateView(), {this, &MergeLogic::TryUnlockGrid});
}

MergeLogic::~MergeLogic()
{
    DestroyView();
}

void MergeLogic::Adopt(UserMergeData data)
{
    userMergeData = std::move(data);
    SortRewardItems();
    RefreshItemCount();
    if (ItemManualManager::Instance)
        ItemManualManager::Instance->LoadData();
}

// Falls back to the null panels, so callers can use the result without a test while the hub has
// none.
MergePanels& MergeLogic::Panels() const
{
    MergePanels* panels = BoardHub::Instance->Panels();
    return panels ? *panels : *m_nullPanels;
}

DateTime MergeLogic::Now() const
{
    return GameApp::ProtectUTCTime();
}

// The board takes no touches while reserved items are being taken away, so the player cannot move
// them meanwhile.
bool MergeLogic::AcceptsTouches() const
{
    return m_mlState != MergeLogicState::MapBuildingUseMergeItem && MergeBoard::AcceptsTouches();
}

// ---- Starting and ending

void MergeLogic::InitGame()
{
    ListenToTouches();
    mergeView->InitGame();
    ClearSelection(false);
    OnItemCountChange();
    ShuShuSDK::SetUser_cur_space(GetGameSpace());
}

void MergeLogic::ClearGame()
{
    // The touch is cancelled first, because sending a dragged item back still needs its tile in
    // the view.
    CancelTouch();
    StopListening();
    InitAutoData();
    mergeView->ClearView();
}

void MergeLogic::RestartGame(bool showView)
{
    ClearGame();
    RefreshItemCount();
    InitGame();
    mergeView->RefreshArea();
    if (showView)
        mergeView->ShowView({});
}

void MergeLogic::SaveUserData()
{
    // Board changes made during a tutorial reach the save only with the first call after it has
    // ended.
    if (!TutorialGate::Current().IsRunning())
        UserMergeData::SaveUserData(&userMergeData);
}

void MergeLogic::LoadAreaData()
{
    ReplaceBoard(UserMergeData::LoadUserData());
}

void MergeLogic::ClearAreaData()
{
    ReplaceBoard({});
}

void MergeLogic::ReplaceBoard(UserMergeData data)
{
    // The gesture and the selection refer to cells of the old board, so both end before its data
    // is replaced.
    CancelTouch();
    ClearSelection(false);
    Adopt(std::move(data));
    mergeView->RefreshArea();
    mergeView->RefreshRewardItems();
    OnItemCountChange();
}

// ---- Showing and hiding

void MergeLogic::ShowMergeArea(bool bFroceEnter)
{
    // bFroceEnter overrides only the HUD test; a board that is open or in transition is still
    // refused.
    if ((HudHub::Instance->IsPlaying() && !bFroceEnter) || m_playingAnim || m_isPlaying)
        return;
    BoardHub::Instance->beforeShow.Run();
    m_mergePlaying = EventStateManager::Instance->Hold(EventStateManager::EventType::MergePlaying);
    // Set now and not in the queued call, so a second request in the same frame is refused.
    m_playingAnim = m_isPlaying = true;
    if (UIManager::Instance)
        UIManager::Instance->SetUICSInGame();
    ClearSelection(false);
    Panels().TrySortItem();
    OnItemCountChange();
    MapState::HideMapView();

    // At the end of the frame, when the button or window that opened the board has done its work.
    Frame::Current().Queue({this, [this] { mergeView->ShowView({this, [this] { OnShown(); }}); }});
    SetState(m_listMapBuildingUseItems.empty() ? MergeLogicState::Running : MergeLogicState::MapBuildingUseMergeItem);
}

void MergeLogic::OnShown()
{
    m_playingAnim = false;
    OnItemCountChange();
    BoardHub::Instance->afterShow.Run();
}

void MergeLogic::HideMergeArea(bool showHud, Completion onComplete)
{
    // A refused call drops the completion, so callers cannot rely on it to continue.
    if (HudHub::Instance->IsPlaying() || m_playingAnim || !m_isPlaying)
        return onComplete.Drop();
    CancelTouch();
    m_mergePlaying.Open();
    m_playingAnim = true;
    // Falls before the animation, which stops Update at once, while m_playingAnim blocks a new
    // showing until the view is done.
    m_isPlaying = false;
    MapState::ShowMapView();
    mergeView->HideView(showHud, {this, [this, onComplete = std::move(onComplete)]() mutable {
                                      // Cleared before onComplete runs, so that the completion may
                                      // show the board again.
                                      m_playingAnim = false;
                                      onComplete();
                                  }});
}

// ---- Every frame

void MergeLogic::Update()
{
    if (!m_isPlaying)
        return;
    if (m_mlState == MergeLogicState::MapBuildingUseMergeItem)
        return UpdateTakeAway();

    // After an update at 10.0, the next comes with the first frame at or after 10.9.
    if (const double now = FrameTime(); now - m_secondUpdateTime >= SecondUpdateInterval) {
        m_secondUpdateTime = now;
        SecondUpdate();
    }
    UpdateIdleEffects();
    if (GameApp::DevelopMode())
        UpdateAuto();
}

} // namespace fernhill
