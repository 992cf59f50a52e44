#pragma once

#include "engine/scene/Tween.h"
#include "game/tile_match/rules/MireoLogic.h"
#include "game/tile_match/screen/TileBlockView.h"
#include "game/tile_match/screen/UIGameTop.h"

namespace fernhill {

// The tray. It shows the rules' tiles, and among them those that have left the rules' tray but still fly or vanish.
// A `slot` counts only the former.
class UIGameTop::CollectBoard final : public UIBase {
public:
    CollectBoard(Ref<Node> tray, Ref<Node> flyLayer);

    void Refresh(const std::vector<int>& colors); // drops all tiles and lays these at once
    void CreateMovingObject(const MireoLogic::Block& block, int slot, bool completesTriple);
    void UndoMovingObject(const MireoLogic::Block& block, int slot, Completion landed);
    Vec3 RemoveFirst(); // gives where the tile was

    void ShowExtraSlot(bool shown, bool animated); // the tray widens for it
    void OnUpdate() override;                      // keeps resting tiles on their slots while the tray moves

    bool PlayingEffect() const;
    int GetCount() const { return int(m_movingObjects.size()); }
    const TileBlockView& GetTile(int index) const { return m_movingObjects.at(size_t(index))->view; }
    Vec3 GetPosition(int index) const; // in the world; tiles beyond the last slot wait there

private:
    struct MovingObject {
        enum class State { Normal, Moving, Vanishing };

        MovingObject(Ref<Node> parent, int color);

        TileBlockView view;
        State state = State::Normal;
        int aimIndex = -1;
        int triple = 0; // the number of the triple that it will vanish with
        bool isUndone = false;

        bool CanVanish() const { return state == State::Normal; }
        bool IsInRules() const { return triple == 0 && !isUndone; }
    };

    size_t IndexOfSlot(int slot) const; // the count when there is no such tile
    size_t ProcessIndex(int slot, int color) const;
    void CreateCollectObject(int color); // at rest, behind the others
    void MoveBack(MovingObject& tile, const MireoLogic::Block& block, Completion landed);
    void MoveTo(MovingObject& tile, int index, Vec3 from);
    void CheckMove();
    void CheckVanish(int triple);
    void RemoveMovingObj(const MovingObject& tile);

    Children<Node> m_positionTrans{this, "BlockSpace_", 0, TileTray::SlotsWithExtra};
    Ref<Node> m_flyLayer;
    Vec2 m_fullSize = m_uiObject->Rect()->Size();
    Tween m_resize;
    std::vector<std::unique_ptr<MovingObject>> m_movingObjects; // from left to right
    int m_tripleCount = 0;
};

} // namespace fernhill
