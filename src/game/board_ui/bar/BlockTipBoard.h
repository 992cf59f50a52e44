#pragma once

#include "engine/canvas/Controls.h"
#include "game/core/items/Position.h"
#include "ui/windows/Child.h"

namespace fernhill {

class MergeBoard;

// The small board over the selected cell, with the item's main action. A part of the item bar, which binds its buttons.
class BlockTipBoard {
    static constexpr auto Optional = NamesChildren::Optional;

    Child<Node> m_root;
    Child<Node> m_rotationItem{m_root, "RotationItem"}, m_arrow{m_root, "BlockTipArrow"};
    Child<Node> m_container{m_root, "ContainerItem"}, m_bubble{m_root, "BubbleItem"};
    Child<Node> m_resource{m_root, "ResourceItem"}, m_infiniteHeart{m_root, "InfiniteHeartItem", Optional};
    Child<Node> m_lockedTreasure{m_root, "LockedTreasureItem"}, m_treasure{m_root, "TreasureItem"};
    Child<Node> m_bubbleAdsAndDiamond{m_root, "BubbleAdsAndDiamond", Optional};
    Child<Label> m_treasureText{m_root, "TreasureText"};

public:
    explicit BlockTipBoard(NamesChildren* bar) : m_root(bar, "BlockTipBoard") {}

    void SetCell(Position cell, MergeBoard& board); // before one of the next
    void ShowContainer(int price, bool canRefill);
    void ShowBubble(int price, bool withAdvert);
    void ShowTreasure(int price);
    void ShowLockedTreasure() { Show(m_lockedTreasure); }
    void ShowResource() { Show(m_resource); }
    void ShowInfiniteHeart() { Show(m_infiniteHeart); }
    void SetLockTime(std::string_view text) { m_treasureText->SetText(text); }
    void Hide() { m_root->SetActive(false); }
    void Follow(); // stays on its cell when the screen changes

    Child<Button> containerFreeBtn{m_root, "ContainerFreeBtn"}, containerItemBtn{m_root, "ContainerItemBtn", Optional};
    Child<Button> containerDiamondBtn{m_root, "ContainerDiamondBtn", Optional};
    Child<Button> bubbleDiamondBtn{m_root, "BubbleDiamondBtn"}, bubbleAdsBtn{m_root, "BubbleAdsBtn", Optional};
    Child<Button> bubbleDiamondBtnSmall{m_root, "BubbleDiamondBtnSmall", Optional};
    Child<Button> bubbleFreeBtn{m_root, "BubbleFreeBtn", Optional};
    Child<Button> resourceAdsBtn{m_root, "ResourceAdsBtn"}, infiniteHeartBtn{m_root, "InfiniteHeartBtn", Optional};
    Child<Button> treasureUnlockBtn{m_root, "TreasureUnlockBtn"}, treasureFreeBtn{m_root, "TreasureFreeBtn"};
    Child<Button> treasureDiamondBtn{m_root, "TreasureDiamondBtn", Optional};

private:
    void Show(Ref<Node> group, bool longBoard = false);
    void SetPosition(bool longBoard);

    Ref<MergeBoard> m_board;
    Position m_curTipPosition = Position::UnAvailablePos;
    Vec3 m_offset; // from the cell
};

} // namespace fernhill
