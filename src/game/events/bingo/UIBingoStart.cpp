/*
 * Greets the player at the start of the event and says goodbye when all rounds are complete, with
 * one window and two sets of texts. The main button follows the same test: it goes on to the bingo
 * windows, or leaves.
 */
#include "game/events/bingo/UIBingoStart.h"

#include "framework/states/StateUI.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/text/Localization.h"
#include "game/events/bingo/BingoManager.h"
#include "game/events/bingo/UIBingoTaskItem.h"
#include "game/hud/map/HudManager.h"

namespace fernhill {

void UIBingoStart::Bind(Ref<Node> skin)
{
    m_view.emplace(skin);
    m_view->m_buttonStart->OnClick({this, &UIBingoStart::OnClickStart});
    m_view->m_buttonClose->OnClick({this, &UIBingoStart::Leave});
}

void UIBingoStart::OnPreShow()
{
    BingoWindow::OnPreShow();
    // Captures nothing, so the callback doesn't depend on this window being alive.
    MapPopManager::Instance->WhenSeen([] { BingoManager::Instance->SetPopStart(true); });
    const bool isOver = BingoManager::Instance->IsCompleteAllRound();
    m_view->m_textTip->SetText(Localization::Get(isOver ? "UI_Bingo_End_Tip" : "UI_Bingo_Start_Tip"));
    m_view->m_textStart->SetText(Localization::Get(isOver ? "UI_Btn_Finish" : "UI_Btn_Start"));
}

void UIBingoStart::OnClickStart()
{
    // Asked again at the click, not remembered from OnPreShow. OnClickBingo decides between the
    // card and the choice of a group.
    if (!BingoManager::Instance->IsCompleteAllRound())
        return UIBingoTaskItem::OnClickBingo();
    Leave();
}

void UIBingoStart::Leave()
{
    CloseThis();
    // Refreshes whichever screen lies beneath, the board first; with neither active there is
    // nothing to update.
    if (MergeLogic::Instance->IsPlaying())
        UIBingoTaskItem::RefreshBoard();
    else if (HudManager::Instance->IsActive())
        HudManager::Instance->RefreshData();
}

} // namespace fernhill
