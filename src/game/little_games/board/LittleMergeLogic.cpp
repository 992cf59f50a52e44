/*
 * Runs the life of the live little game's board: it attaches to the game's saved cells, creates
 * the view, and shows or hides it in turn with the map. Three flags steer this: m_isPlaying while
 * the board is shown, m_isHiding until the view reports that it has gone, and m_showsNext for a
 * show requested in between. Items tick only while the board is shown.
 */
#include "game/little_games/board/LittleMergeLogic.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/app/hubs/LittleGameHub.h"
#include "game/core/attention/EventStateManager.h"
#include "game/core/states/MapState.h"
#include "game/core/tables/BubbleSettingData.h"
#include "game/little_games/game/LittleGameCtrl.h"
#include "ui/windows/UIManager.h"

namespace fernhill {

// What the player discovers here counts in the main board's book.
LittleMergeLogic::LittleMergeLogic(LittleGameCtrl& ctrl) : Single("重复的单例：SubGameLogic"), GameCtrl(ctrl)
{
    // Has to come first: the loop and the refreshes below work on the attached cells.
    Attach(ctrl.AreaArchive.mergeItems, MergeLogic::Instance->userMergeData.mergedInfos);
    for (const Position cell : FindCells(&IsUsable))
        BeginWork(*GetMergeItem(cell));
    RefreshItemCount();
    RefreshUnlockGridIds();
    SetView(LittleGameHub::Instance->CreateView());
    ListenToTouches();
    mergeView->InitGame();
}

// An automatic producer that lies there from the start, or an item that the tables made a producer after it was saved.
void LittleMergeLogic::BeginWork(Item& item)
{
    const auto* config = ProducerConfig(item);
    // Any trace of earlier work rules the item out, so loading a saved game doesn't refill a
    // producer that is waiting or still has charges or products.
    const bool isWaiting = item.autoContainerCd > 0 || !item.containerCdPart.empty();
    if (!config || isWaiting || item.autoContainerTimes > 0 || HasProducts(item))
        return;
    StockProducer(item, *config);
    SetUserMergedInfo(item.groupId, item.mergeLevel, UserMergeData::Obtained);
}

// Restores the map only when this board is shown: otherwise the main board may be open.
LittleMergeLogic::~LittleMergeLogic()
{
    // The sweep and a touch in progress end before the view they work with is cleared.
    m_sweep.Stop();
    CancelTouch();
    if (m_isPlaying) {
        MapState::ShowMapView();
        mergeView->HideView(true, {});
    }
    mergeView->ClearView();
    DestroyView();
}

void LittleMergeLogic::RestartGame(bool showView)
{
    CancelTouch();
    mergeView->ClearView();
    RefreshItemCount();
    mergeView->InitGame();
    RefreshArea();
    OnItemCountChange();
    if (showView)
        ShowMergeArea();
}

Vec3 LittleMergeLogic::GameAreaOffset() const
{
    return m_areaOffset + GameCtrl.Theme().GetAreaOffset();
}

DateTime LittleMergeLogic::Now() const
{
    return GameApp::ProtectLocalTime();
}

void LittleMergeLogic::OnItemCountChange()
{
    RefreshUnlockGridIds();
    mergeView->RefreshBg();
}

// ---- Showing and hiding

void LittleMergeLogic::ShowMergeArea()
{
    // During a hide the request is only noted, and the hide's callback calls this again.
    m_showsNext = m_isHiding;
    if (m_isPlaying || m_isHiding)
        return;
    m_mergePlaying = EventStateManager::Instance->Hold(EventStateManager::EventType::MergePlaying);
    m_isPlaying = true;
    if (UIManager::Instance)
        UIManager::Instance->SetUICSInGame();
    ClearSelection(false);
    OnItemCountChange();
    MapState::HideMapView();
    mergeView->ShowView({this, [this] { OnItemCountChange(); }});
}

void LittleMergeLogic::HideMergeArea(bool showHud, Completion onComplete)
{
    // Also withdraws a show that waits for a running hide, so the latest call wins.
    m_showsNext = false;
    if (!m_isPlaying)
        return; // nothing to wait for: the completion runs at the end of the frame
    CancelTouch();
    m_mergePlaying.Open();
    m_isPlaying = false;
    m_isHiding = true;
    MapState::ShowMapView();
    mergeView->HideView(showHud, {this, [this, onComplete = std::move(onComplete)]() mutable {
                                      // Has to be reset before ShowMergeArea, which would
                                      // otherwise only note the request again and return. The
                                      // completion runs last and may find the board shown once
                                      // more.
                                      m_isHiding = false;
                                      if (m_showsNext)
                                          ShowMergeArea();
                                      onComplete();
                                  }});
}

// ---- Every frame

void LittleMergeLogic::Update()
{
    if (!m_isPlaying)
        return;
    for (const Position cell : BoardCells) {
        // A bubble is looked for only where there is no free item; other items that aren't free
        // don't tick.
        if (Item* item = GetFreeItem(cell))
            TickItem(cell, *item);
        else if (Item* bubble = GetMergeItem(cell); bubble && bubble->IsBubble())
            TickBubble(cell, *bubble, BubbleSettingData::Instance->config_b.bubbleExistTime);
    }
    UpdateIdleEffects();
    if (GameApp::DevelopMode())
        UpdateAuto();
}

} // namespace fernhill
