/*
 * Runs the play on one puzzle: drawing pieces, dragging them, hints and the animations for these.
 * A drag begins as a mere note in m_selectBlock, becomes a lifted piece once the finger has moved
 * far enough, and reaches the rules in JigsawPuzzleManager when it is dropped. Drops and hints
 * both return a list of moves, which ShowMoves turns into flights between tray and board. The
 * rules are thus ahead of the picture, so callbacks that end a wait or a flight check again what
 * lies where. ResetSelectBlock puts a held piece back before a draw or a hint.
 */
#include "engine/device/Desktop.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateUI.h"
#include "game/core/device/DeviceServices.h"
#include "game/core/device/TouchEventManager.h"
#include "game/core/text/Tip.h"
#include "game/core/util/GameMapUtils.h"
#include "game/events/jigsaw/windows/SideWindows.h"
#include "game/events/jigsaw/windows/UIJigsawPuzzle.h"
#include "ui/animation/AgileManager.h"
#include "ui/effects/EffectManager.h"

namespace fernhill {

// ---- Drawing pieces

void UIJigsawPuzzle::OnClickCreate(int count)
{
    // With a count of 3, the pieces appear after 0, 0.1 and 0.2 seconds.
    constexpr float Pause = 0.1f;
    ResetSelectBlock();
    JigsawPuzzleManager& rules = *JigsawPuzzleManager::Instance;
    const int puzzleId = m_board.PuzzleId();
    for (int i = 0; i < count; ++i) {
        // The first round alone tells the player why nothing was drawn. When pieces or room run
        // out later, the loop just ends, as something has already been drawn.
        const bool isFirst = i == 0;
        if (isFirst && rules.GetBlockCount() == 0)
            Windows().Pop<UIGetMorePuzzle>();
        if (rules.GetBlockCount() == 0)
            return;
        const bool isFull = rules.GetEmptyBlockIndex(puzzleId) == -1;
        const int piece = rules.CreateBlock(puzzleId);
        if (piece == -1) {
            if (isFirst)
                Tip::Show(isFull ? "UI_BlockGrid_Full" : "UI_BlockCount_Enough");
            return;
        }
        // The rules put all pieces into the tray at once; here they appear one after another.
        Tween::Wait(*this, float(i) * Pause).OnComplete({*this, [this, puzzleId, piece] {
                                                             // The board may show another puzzle by the time the
                                                             // wait is over, and its slots say nothing about this
                                                             // piece.
                                                             if (m_board.PuzzleId() == puzzleId)
                                                                 PlayGetPuzzle(piece);
                                                         }});
    }
}

void UIJigsawPuzzle::PlayGetPuzzle(int blockId)
{
    // The slot is looked up when the piece appears, not when it was drawn, as a piece can change
    // its place during the wait.
    const int slot = JigsawPuzzleManager::Instance->GetBlockIndex(m_board.PuzzleId(), blockId);
    if (slot == -1)
        return; // the player has moved it meanwhile
    RefreshSlot(slot);
    GameAudioManager::PlaySound("sound_puzzle_draw");
    AgileManager::Mode2("ExchangePuzzle", m_blockGrids[size_t(slot)]->piece->GetNode())->Play();
}

void UIJigsawPuzzle::RefreshSlot(int index)
{
    const UIBlockGrid& slot = *m_blockGrids[size_t(index)];
    const int piece = JigsawPuzzleManager::Instance->GetPuzzleBlockId(m_board.PuzzleId(), index);
    // The rules still count a dragged piece as lying in its slot, so the slot has to hide it here.
    // A piece that is touched but not yet lifted has no view and stays visible.
    const bool isHeld = m_selectBlock && m_selectBlock->view && m_selectBlock->from.slot == index;
    slot.piece->GetNode().SetActive(piece != -1 && !isHeld);
    if (piece != -1) {
        m_board.Dress(*slot.piece, piece);
        slot.piece->SetRim(JigsawPiece::Rim::Held);
    }
}

void UIJigsawPuzzle::RefreshBlockListView()
{
    for (int index = 0; index < int(m_blockGrids.size()); ++index)
        RefreshSlot(index);
}

// ---- Dragging

// Both distances are in units, or in a small window the finger would have to leave it to reach the tray.
static constexpr float DeadZone = 5;

// A piece is held above the finger that would cover it, and right under the mouse.
static Vec2 TouchOffset()
{
    return Desktop::isMouseDown ? Vec2() : Vec2{0, 200};
}

// Turns units into screen pixels: at a scale factor of 2, the dead zone of 5 units is 10 pixels
// and the touch offset of 200 is 400.
float UIJigsawPuzzle::PixelsPerUnit() const
{
    return Canvas::Of(*transform)->ScaleFactor();
}

// Finds the piece under a touch by comparing nodes, first in the tray and then on the board. On
// the board it searches the wrong grids alone, so a piece that isn't listed there can't be picked
// up. A Place with neither slot nor grid set means that nothing was hit.
UIJigsawPuzzle::Place UIJigsawPuzzle::PlaceOf(const Ref<Node>& touched) const
{
    for (int slot = 0; slot < int(m_blockGrids.size()); ++slot) {
        if (touched == m_blockGrids[size_t(slot)]->piece->GetNode())
            return {.slot = slot};
    }
    for (const auto& wrong : JigsawPuzzleManager::Instance->GetWrongGrids(m_board.PuzzleId())) {
        const Ref<JigsawPiece> view = m_board.GetGridView(wrong.id);
        if (view && touched == view->GetNode())
            return {.grid = wrong.id};
    }
    return {};
}

UIJigsawPuzzle::Place UIJigsawPuzzle::TargetAt(Vec2 screen) const
{
    // A slot is hit by its ground here, not by its piece as in PlaceOf, and counts when it is
    // empty. In all other cases the point is looked up on the board.
    const Ref<Node> touched = Canvas::At(transform->GetWorld(), screen);
    for (int slot = 0; slot < int(m_blockGrids.size()); ++slot) {
        if (touched == *m_blockGrids[size_t(slot)]->ground &&
            JigsawPuzzleManager::Instance->GetPuzzleBlockId(m_board.PuzzleId(), slot) == -1)
            return {.slot = slot};
    }
    return {.grid = m_board.GetGridIdByTouch(screen)};
}

void UIJigsawPuzzle::OnTouchBegin(const Finger& finger)
{
    HideRewardTip();
    // A touch that begins while a piece is selected, such as a second finger, puts the piece back
    // and selects nothing new.
    if (m_selectBlock)
        return ResetSelectBlock();
    if (finger.index != GameMapUtils::FIRST_FINGER_INDEX)
        return;
    const Place from = PlaceOf(Canvas::At(transform->GetWorld(), finger.position));
    if (const int piece = JigsawPuzzleManager::Instance->GetBlockAt(m_board.PuzzleId(), from); piece != -1) {
        // The view stays unset: nothing is lifted before the finger really moves, so a tap leaves
        // the picture unchanged.
        m_selectBlock = {from, piece};
        m_touchMovePos = finger.position;
        m_checkMove = false;
    }
}

void UIJigsawPuzzle::OnTouchMove(const Finger& finger)
{
    if (finger.index != GameMapUtils::FIRST_FINGER_INDEX || !m_selectBlock)
        return;
    // The way since the previous event, not since the start of the touch. At a scale factor of 1,
    // a step of 3 by 4 has length 5 and just reaches the dead zone. From then on m_checkMove stays
    // true, so small steps move the piece too.
    const Vec2 way = finger.position - std::exchange(m_touchMovePos, finger.position);
    m_checkMove |= std::hypot(way.x, way.y) >= DeadZone * PixelsPerUnit();
    if (!m_checkMove)
        return;
    if (!m_selectBlock->view)
        PickUp();
    // The piece and the grid tip use the same shifted point, and so does OnTouchEnd. The
    // highlighted grid is therefore the one below the piece, not the one below the finger.
    const Vec2 place = finger.position + TouchOffset() * PixelsPerUnit();
    m_selectBlock->view->GetNode().Rect()->SetAnchoredPosition(Canvas::ToLocal(*m_board.m_imageArea, place));
    RefreshGridTip(m_board.GetGridIdByTouch(place));
}

void UIJigsawPuzzle::PickUp()
{
    JigsawPiece& view = m_board.Take(m_selectBlock->blockId);
    view.SetLifted(true);
    // Must be set before RefreshSlot, which hides the piece in the tray only when the selection
    // has a view. Without it the piece would be seen twice.
    m_selectBlock->view = &view;
    const Place from = m_selectBlock->from;
    from.slot != -1 ? RefreshSlot(from.slot) : m_board.Remove(from.grid);
    GameVibrationManager::Haptic();
}

void UIJigsawPuzzle::OnTouchEnd(const Finger& finger)
{
    if (finger.index != GameMapUtils::FIRST_FINGER_INDEX || !m_selectBlock)
        return;
    if (!m_selectBlock->view)
        return ResetSelectBlock(); // a tap
    // The selection is emptied before the views are refreshed; otherwise RefreshSlot would go on
    // hiding the slot the piece came from.
    const SelectBlock held = *std::exchange(m_selectBlock, std::nullopt);
    m_board.Return(*held.view);
    // With -1 the test in RefreshGridTip stops early, so the selection, which is empty by now,
    // isn't read.
    RefreshGridTip(-1);
    const Place to = TargetAt(finger.position + TouchOffset() * PixelsPerUnit());
    ShowMoves(JigsawPuzzleManager::Instance->Drop(m_board.PuzzleId(), held.from, to), true);
    Refresh();
    GameVibrationManager::Haptic();
}

void UIJigsawPuzzle::ResetSelectBlock()
{
    // Nothing needs to be undone in the rules, as they learn of a drag in OnTouchEnd alone. A
    // piece that was never lifted needs no redraw either.
    if (const auto held = std::exchange(m_selectBlock, std::nullopt); held && held->view) {
        m_board.Return(*held->view);
        RefreshGridTip(-1);
        held->from.slot != -1 ? RefreshSlot(held->from.slot) : void(m_board.Put(held->from.grid, held->blockId));
    }
}

void UIJigsawPuzzle::RefreshGridTip(int gridId)
{
    // The grid the piece came from counts as free, though the rules still have the piece there
    // until it is dropped. Any grid other than -1 needs a selection to compare with.
    const bool isFree = gridId != -1 && (JigsawPuzzleManager::Instance->IsEmptyGrid(m_board.PuzzleId(), gridId) ||
                                         gridId == m_selectBlock->from.grid);
    m_imageGridTip->SetActive(isFree);
    if (isFree) {
        m_imageGridTip->SetAsFirstSibling();
        m_imageGridTip->Rect()->SetAnchoredPosition(m_board.GetGridPosition(gridId));
    }
}

// ---- Hints

void UIJigsawPuzzle::OnClickTip()
{
    // ShowMoves starts from the places that the rules know, so a held piece has to be back in its
    // own place first.
    ResetSelectBlock();
    JigsawPuzzleManager& rules = *JigsawPuzzleManager::Instance;
    // Asked before the stock of hints, so that the player isn't sent to get more when a hint
    // couldn't be used anyway.
    if (!rules.CanUseHelp(m_board.PuzzleId()))
        return Tip::Show("UI_JigsawPuzzle_EmptyBlock");
    if (rules.GetHelpCount() == 0) {
        Windows().Pop<UIGetPuzzleHelp>();
        return;
    }
    ShowMoves(rules.UseHelp(m_board.PuzzleId()), false);
    Refresh();
}

// ---- What the rules have moved

void UIJigsawPuzzle::ShowMoves(const Moves& moves, bool isByHand)
{
    // Works in two passes: all starts are noted and their grids cleared before a target is filled.
    // In a single pass a swap would go wrong: if A moves from grid 3 to 5 and B from 5 to 3,
    // clearing B's start would remove A, which has just been put there.
    std::vector<Vec3> starts;
    for (const auto& move : moves) {
        const Ref<Node> start = move.from.slot != -1 ? m_blockGrids[size_t(move.from.slot)]->GetObject() : nullptr;
        starts.push_back(start ? start->WorldPosition()
                               : m_board.m_imageArea->ToWorld(m_board.GetGridPosition(move.from.grid)));
        m_board.Remove(move.from.grid);
    }
    RefreshBlockListView();
    for (size_t i = 0; i < moves.size(); ++i) {
        const auto& [blockId, from, to] = moves[i];
        // In a drop by hand, the last move is taken as the piece under the finger. With two moves,
        // the first one slides from its old place and the second one is already where it was let
        // go.
        const bool isDropped = isByHand && i + 1 == moves.size();
        if (to.slot != -1) {
            // A dropped piece that goes to the tray flies from where it was last drawn, not from
            // its old place, so it doesn't jump.
            const Vec2 held = m_touchMovePos + TouchOffset() * PixelsPerUnit();
            const Node& area = *m_board.m_imageArea;
            PlayBlockReturn(to.slot, blockId, isDropped ? area.ToWorld(Canvas::ToLocal(area, held)) : starts[i]);
            continue;
        }
        m_board.Put(to.grid, blockId);
        isDropped ? PlayGridMoveEnd(to.grid) : PlayBlockMove(to.grid, starts[i]);
    }
}

void UIJigsawPuzzle::PlayBlockMove(int gridId, Vec3 from)
{
    constexpr float MoveTime = 0.3f;
    const Ref<JigsawPiece> piece = m_board.GetGridView(gridId);
    Node& node = piece->GetNode();
    // Put has left the node at its final place, so the target must be read before the node is set
    // to its start.
    const Vec3 to = node.Position();
    node.SetAsLastSibling();
    node.SetWorldPosition(from);
    piece->SetLifted(true);
    // If the grid holds another piece by the end of the slide, or none, the landing is skipped:
    // PlayGridMoveEnd would settle the wrong piece or find no view.
    Tween::MoveLocal(node, to, MoveTime).OnComplete({*piece, [this, gridId, piece] {
                                                         if (m_board.GetGridView(gridId) == piece)
                                                             PlayGridMoveEnd(gridId);
                                                     }});
}

void UIJigsawPuzzle::PlayGridMoveEnd(int gridId)
{
    constexpr float EffectScale = 70;
    // The piece has to be in the grid by now. The result picks the sound and decides whether the
    // particle effect plays.
    const bool fits = m_board.Settle(gridId);
    Node& node = m_board.GetGridView(gridId)->GetNode();
    AgileManager::Mode2("UI_PuzzleBlockMoveEnd", node)->Play();
    GameAudioManager::PlaySound(fits ? "sound_puzzle_fit" : "sound_puzzle_put");
    if (fits)
        EffectManager::CreateEffect<ParticleEffect>("Effect_PuzzleBlock_Show")
            ->SetTarget(node)
            .SetScale(EffectScale)
            .Play();
}

void UIJigsawPuzzle::Celebrate()
{
    constexpr float EffectScale = 100;
    GameAudioManager::PlaySound("sound_puzzle_done");
    EffectManager::CreateEffect<ParticleEffect>("UIEffect_caidai")
        ->SetTarget(*m_board.m_root)
        .SetScale(EffectScale)
        .Play();
}

// The tray is drawn below the board, so a piece of the board flies there for the one in the slot.
void UIJigsawPuzzle::PlayBlockReturn(int slot, int blockId, Vec3 from)
{
    constexpr float MoveTime = 0.18f;
    Node& inSlot = m_blockGrids[size_t(slot)]->piece->GetNode();
    const Ref<JigsawPiece> piece = m_board.Take(blockId);
    Node& node = piece->GetNode();
    node.SetWorldPosition(from);
    const Vec3 to = node.Parent()->ToLocal(inSlot.WorldPosition());
    // Hidden during the flight, or the piece would be seen in the slot and in the air; RefreshSlot
    // decides at the end whether it shows again.
    inSlot.SetActive(false);
    // If the piece is 60 wide in the tray and 120 wide on the board, the scale is 0.5, and the
    // piece lands in the size of the tray.
    const float scale = inSlot.Rect()->WorldBox().width / node.Rect()->WorldBox().width;
    Tween::Scale(node, {scale, scale, 1}, MoveTime);
    Tween::MoveLocal(node, to, MoveTime)
        .OnComplete(
            {*piece, [this, slot, blockId, piece] {
                 // The borrowed view goes back and the slot is redrawn even if the piece has moved
                 // on; just the landing animation and its sound depend on the check below.
                 m_board.Return(*piece);
                 RefreshSlot(slot);
                 if (JigsawPuzzleManager::Instance->GetPuzzleBlockId(m_board.PuzzleId(), slot) != blockId)
                     return; // it has moved on
                 AgileManager::Mode2("UI_PuzzleBlockMoveEnd", m_blockGrids[size_t(slot)]->piece->GetNode())->Play();
                 GameAudioManager::PlaySound("sound_puzzle_put");
             }});
}

} // namespace fernhill
