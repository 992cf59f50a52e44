/*
 * Forwards the rules' calls to the tray board and the pile board of one window, which it looks up
 * once and keeps. A new part is drawn from the state of the rules as a whole, while single moves
 * arrive as separate calls that start an animation. The offer to continue and the result first
 * clear the window stack.
 */
#include "game/tile_match/screen/MireoTrayView.h"

#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateUI.h"
#include "game/tile_match/screen/CollectBoard.h"
#include "game/tile_match/screen/PassBlockBoard.h"
#include "game/tile_match/screen/windows/UIAddStep.h"
#include "game/tile_match/screen/windows/UIStageFinish.h"

namespace fernhill {

MireoTrayView::MireoTrayView() : m_window(Windows().Get<UIGameTop>()) {}

void MireoTrayView::ShowUI()
{
    Windows().Show(m_window);
}

void MireoTrayView::HideUI()
{
    if (!m_window) // the session ends after its windows
        return;
    // Emptied even when the window is not showing, so that no tile of this stage is left for the
    // next.
    m_window->Tray().Refresh({});
    m_window->Piles().ReleasePassBlocks();
    if (m_window->Activite())
        Windows().HideWithoutAnim<UIGameTop>();
}

void MireoTrayView::OnChangePart()
{
    // The visible order, not the order of entry, because the board lays the colours from left to
    // right as they come.
    m_window->Tray().Refresh(MireoLogic::Instance->Tray().VisibleOrder());
    for (int stack = 0; stack < PassStacks::StackCount; ++stack)
        RefreshPassBlocks(stack);
    m_window->RefreshPart();
}

bool MireoTrayView::PlayingEffect() const
{
    return m_window->Tray().PlayingEffect();
}

void MireoTrayView::CreateMovingObject(const MireoLogic::Block& block, int slot, bool completesTriple)
{
    m_window->Tray().CreateMovingObject(block, slot, completesTriple);
}

void MireoTrayView::UndoMovingObject(const MireoLogic::Block& block, int slot, Completion landed)
{
    m_window->Tray().UndoMovingObject(block, slot, std::move(landed));
}

void MireoTrayView::RemoveThreeColor(const std::vector<int>& colors)
{
    // The colours serve only as a count: each RemoveFirst takes the tile that is leftmost by then,
    // and tile i goes to pile i, as in PassStacks::AddPassBlockData.
    for (int stack = 0; stack < std::ssize(colors); ++stack)
        m_window->Piles().AddPassBlock(stack, m_window->Tray().RemoveFirst());
}

Vec3 MireoTrayView::GetPassPosition(PassStacks::Place place) const
{
    return m_window->Piles().GetPosition(place);
}

void MireoTrayView::RefreshPassBlocks(int stack)
{
    m_window->Piles().Refresh(stack);
}

void MireoTrayView::RefreshUndoBtn(bool usable)
{
    // The button may still be refreshed after the window has gone.
    if (m_window)
        m_window->RefreshUndoBtn(usable);
}

void MireoTrayView::UnlockAdsGrid()
{
    m_window->UnlockAdsGrid();
}

void MireoTrayView::OpenAdsGrid(bool wasOffered)
{
    m_window->OpenAdsGrid(wasOffered);
}

void MireoTrayView::ShowContinueOffer()
{
    GameAudioManager::PlaySound("sound_trayfull");
    Windows().ClearWindowStack();
    Windows().Pop<UIAddStep>();
}

void MireoTrayView::ShowResult()
{
    GameAudioManager::PlaySound("sound_stagewon");
    Windows().ClearWindowStack();
    Windows().Pop<UIStageFinish>();
}

} // namespace fernhill
