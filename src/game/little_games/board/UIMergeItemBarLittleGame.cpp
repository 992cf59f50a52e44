/*
 * Gives the shared ItemBar the clock, prices and advert names of a little game. The prices come
 * from LittleMergeLogic, so the bar and the board reckon alike. SetBoard has to be called before
 * Logic() is used, as LittleMergeView::Bar does.
 */
#include "game/little_games/board/UIMergeItemBarLittleGame.h"

#include "game/board/items/MergeDataManager.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/game/LittleGameCtrl.h"

namespace fernhill {

void UIMergeItemBarLittleGame::SetBoard(LittleMergeLogic& board)
{
    m_board = board;
}

// Each item's advert counts as an offer, also when the buttons stay the same.
void UIMergeItemBarLittleGame::Select(Position cell, bool hideBoard)
{
    if (cell != m_selectPos)
        m_curType = BtnType::Empty;
    SetSelectPos(cell, hideBoard);
}

LittleMergeLogic& UIMergeItemBarLittleGame::Logic() const
{
    // The cast relies on SetBoard, which accepts nothing but a LittleMergeLogic.
    return static_cast<LittleMergeLogic&>(*m_board);
}

void UIMergeItemBarLittleGame::OnPreShow()
{
    // HideMenu may have switched the panel off, and that lasts only until the bar is shown again.
    m_panel->SetActive(true);
    ItemBar::OnPreShow();
}

DateTime UIMergeItemBarLittleGame::Now() const
{
    return GameApp::ProtectLocalTime();
}

int UIMergeItemBarLittleGame::GetGiftPrice(int64_t endTicks) const
{
    return LittleMergeLogic::GetTimePrice(endTicks);
}

int UIMergeItemBarLittleGame::GetContainerPrice(int64_t endTicks) const
{
    const Item& producer = *SelectedProducer();
    // A resting producer has no charge left, so it is priced by its missing charges and endTicks
    // plays no part. Needs a selected producer.
    return IsResting(producer) ? LittleMergeLogic::GetAutoSkipPrice(producer)
                               : LittleMergeLogic::GetTimePrice(endTicks);
}

int UIMergeItemBarLittleGame::GetBubblePrice(int mergeId) const
{
    const auto [group, level] = MergeDataManager::ParseMergeId(mergeId);
    return LittleMergeLogic::GetBuyBubblePrice(group, level);
}

std::string UIMergeItemBarLittleGame::GetAdsPoint(Advert advert) const
{
    return advert == Advert::Gift     ? "LittleGameOpenGift"
           : advert == Advert::Bubble ? "LittleGameOpenBubble"
                                      : Logic().GameCtrl.Name + "SkipCD";
}

} // namespace fernhill
