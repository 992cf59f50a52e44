/*
 * Keeps one row of tile views that may run ahead of or behind the rules' tray. New tiles are
 * inserted at their index in this row and fly in, while CheckMove sends the others to their new
 * places. A completed triple is numbered at once, which takes it out of the slot count, but it
 * vanishes only when all its tiles have landed. Removing a view closes the gap through CheckMove
 * again, so index in the row and aimIndex come back together after each change.
 */
#include "game/tile_match/screen/CollectBoard.h"

#include "framework/platform/GameAudioManager.h"
#include "game/core/player/GlobalVars.h"

namespace fernhill {

namespace {

// Where the tile was taken, as the interface's camera sees it.
Vec3 OriginOf(const MireoLogic::Block& block)
{
    // These positions are already in the interface's space; the other sources give theirs in the
    // space of the match camera.
    if (block.source == MireoLogic::BlockSource::AddStep)
        return block.viewPos;
    return GlobalVars::cameraMatch->ToOther(block.viewPos, *GlobalVars::cameraUI);
}

} // namespace

UIGameTop::CollectBoard::MovingObject::MovingObject(Ref<Node> parent, int color) : view(parent, {}, color)
{
    view.SetScale(FLY_BLOCK_SCALE);
    view.IgnoreTouches();
}

UIGameTop::CollectBoard::CollectBoard(Ref<Node> tray, Ref<Node> flyLayer) : UIBase(tray), m_flyLayer(flyLayer) {}

// ---- Slots

Vec3 UIGameTop::CollectBoard::GetPosition(int index) const
{
    // An index past the last slot is held there, so a ninth tile waits on top of the eighth.
    return m_positionTrans[size_t(std::clamp(index, 0, TileTray::SlotsWithExtra - 1))]->WorldPosition();
}

void UIGameTop::CollectBoard::ShowExtraSlot(bool shown, bool animated)
{
    constexpr float WideningTime = 0.2f;
    const float slotWidth = m_positionTrans[1]->Position().x - m_positionTrans[0]->Position().x;
    const Vec2 size = shown ? m_fullSize : m_fullSize - Vec2(slotWidth, 0);
    m_positionTrans[TileTray::Slots]->SetActive(shown);
    m_resize.Kill();
    if (animated)
        m_resize = Tween::SizeDelta(*m_uiObject, size, WideningTime);
    else
        m_uiObject->Rect()->SetSize(size);
}

void UIGameTop::CollectBoard::OnUpdate()
{
    constexpr float Tolerance = 0.01f; // an idle frame must move nothing, or it would be drawn again
    for (const auto& tile : m_movingObjects) {
        const Vec3 slot = GetPosition(tile->aimIndex);
        if (tile->state != MovingObject::State::Moving && (tile->view.GetPosition() - slot).Length() > Tolerance)
            tile->view.GetObject()->SetWorldPosition(slot);
    }
}

size_t UIGameTop::CollectBoard::IndexOfSlot(int slot) const
{
    // The counter goes down only on tiles that the rules still hold. With a vanishing tile
    // followed by two resting ones, slot 1 gives index 2. It is captured by reference so that
    // copies of the predicate share one count.
    const auto found =
        std::ranges::find_if(m_movingObjects, [&slot](const auto& tile) { return tile->IsInRules() && slot-- == 0; });
    return size_t(found - m_movingObjects.begin());
}

// Right behind the last tile of its colour, even when vanishing tiles follow there.
size_t UIGameTop::CollectBoard::ProcessIndex(int slot, int color) const
{
    // Slot 0 has no tile before it, so the count stands for none and the colour test is skipped.
    const size_t before = slot > 0 ? IndexOfSlot(slot - 1) : m_movingObjects.size();
    const bool joins = before < m_movingObjects.size() && m_movingObjects[before]->view.GetColor() == color;
    return joins ? before + 1 : IndexOfSlot(slot);
}

// ---- Tiles come and go

void UIGameTop::CollectBoard::Refresh(const std::vector<int>& colors)
{
    m_movingObjects.clear();
    for (const int color : colors)
        CreateCollectObject(color);
    // Puts the new tiles on their slots now instead of in the next frame.
    OnUpdate();
}

void UIGameTop::CollectBoard::CreateCollectObject(int color)
{
    m_movingObjects.push_back(std::make_unique<MovingObject>(m_flyLayer, color));
    m_movingObjects.back()->aimIndex = GetCount() - 1;
}

void UIGameTop::CollectBoard::CreateMovingObject(const MireoLogic::Block& block, int slot, bool completesTriple)
{
    const size_t index = ProcessIndex(slot, block.color);
    MovingObject& tile = **m_movingObjects.insert(m_movingObjects.begin() + std::ptrdiff_t(index),
                                                  std::make_unique<MovingObject>(m_flyLayer, block.color));
    // The new tile is already in the row here, so it gets the number along with the two that
    // waited. Counting starts at 1, because 0 means that a tile belongs to no triple.
    if (completesTriple) {
        ++m_tripleCount;
        for (const auto& other : m_movingObjects) {
            if (other->IsInRules() && other->view.GetColor() == block.color)
                other->triple = m_tripleCount;
        }
    }
    tile.view.PlaySmaller();
    MoveTo(tile, int(index), OriginOf(block));
    // The new tile already aims at its own index and is passed over; those pushed to the right by
    // it start to move.
    CheckMove();
}

void UIGameTop::CollectBoard::UndoMovingObject(const MireoLogic::Block& block, int slot, Completion landed)
{
    const size_t index = IndexOfSlot(slot);
    // Without a view to fly back, the caller is still told, so that the undo can go on.
    if (index == m_movingObjects.size())
        return landed();
    GameAudioManager::PlaySound("sound_tileundo");
    MoveBack(*m_movingObjects[index], block, std::move(landed));
}

void UIGameTop::CollectBoard::MoveBack(MovingObject& tile, const MireoLogic::Block& block, Completion landed)
{
    // From here the tile no longer counts as a slot, and CheckMove leaves its flight alone, though
    // it holds its index in the row until it lands.
    tile.isUndone = true;
    tile.state = MovingObject::State::Moving;
    tile.view.Fly(tile.view.GetPosition(), OriginOf(block),
                  {tile.view, [this, &tile, landed = std::move(landed)]() mutable {
                       RemoveMovingObj(tile);
                       landed();
                   }});
}

Vec3 UIGameTop::CollectBoard::RemoveFirst()
{
    const MovingObject& tile = *m_movingObjects.at(IndexOfSlot(0));
    // Copied first, since removing the tile destroys its view.
    const Vec3 place = tile.view.GetPosition();
    RemoveMovingObj(tile);
    return place;
}

void UIGameTop::CollectBoard::RemoveMovingObj(const MovingObject& tile)
{
    std::erase_if(m_movingObjects, [&tile](const auto& other) { return other.get() == &tile; });
    CheckMove();
}

// ---- Moving and vanishing

void UIGameTop::CollectBoard::MoveTo(MovingObject& tile, int index, Vec3 from)
{
    tile.aimIndex = index;
    tile.state = MovingObject::State::Moving;
    tile.view.Fly(from, GetPosition(index), {tile.view, [this, &tile] {
                                                 // Set before the check, which counts only tiles at
                                                 // rest and would otherwise miss this one.
                                                 tile.state = MovingObject::State::Normal;
                                                 CheckVanish(tile.triple);
                                             }});
}

void UIGameTop::CollectBoard::CheckMove()
{
    for (int index = 0; const auto& tile : m_movingObjects) {
        // Vanishing and returning tiles are not sent anywhere, but they still count towards the
        // index, so the gap closes only when they are removed.
        if (tile->aimIndex != index && tile->state != MovingObject::State::Vanishing && !tile->isUndone)
            MoveTo(*tile, index, tile->view.GetPosition());
        ++index;
    }
}

void UIGameTop::CollectBoard::CheckVanish(int triple)
{
    std::vector<MovingObject*> landed;
    for (const auto& tile : m_movingObjects) {
        if (triple != 0 && tile->triple == triple && tile->CanVanish())
            landed.push_back(tile.get());
    }
    // Each landing of the triple comes here; the first two find too few tiles at rest and leave,
    // and the last one starts the vanishing for all three. A tile that was sent on to another
    // place meanwhile has to land again first.
    if (landed.size() < TileTray::Triple)
        return;
    GameAudioManager::PlaySound("sound_tilematch");
    for (MovingObject* const tile : landed) {
        tile->state = MovingObject::State::Vanishing;
        tile->view.PlayVanish({tile->view, [this, tile] { RemoveMovingObj(*tile); }});
    }
}

bool UIGameTop::CollectBoard::PlayingEffect() const
{
    return std::ranges::any_of(m_movingObjects,
                               [](const auto& tile) { return tile->state != MovingObject::State::Normal; });
}

} // namespace fernhill
