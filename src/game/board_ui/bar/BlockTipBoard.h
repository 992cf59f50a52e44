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
    Child<Label> m_containerAdvert{m_root, "Text30m", Optional}, m_treasureAdvert{m_root, "30mItem", Optional};

public:
    explicit BlockTipBoard(NamesChildren* bar) : m_root(bar, "BlockTipBoard") {}

    void SetCell(Position cell, MergeBoard& board); // before one of the next
    // An advert's button, where there is one, takes the place of the price. Its text is empty when none is ready.
    void ShowContainer(int price, bool canRefill, std::string_view advert);
    void ShowBubble(int price, bool withAdvert);
    void ShowTreasure(int price, std::string_view advert);
    void ShowLockedTreasure() { Show(m_lockedTreasure); }
    void ShowResource() { Show(m_resource); }
    void ShowInfiniteHeart() { Show(m_infiniteHeart); }
    void SetLockTime(std::string_view text) { m_treasureText->SetText(text); }
    void Hide() { m_root->SetActive(false); }
    bool IsShown() const { return m_root->IsActive(); }
    void Follow(); // stays on its cell when the screen changes

    Child<Button> containerFreeBtn{m_root, "ContainerFreeBtn"}, containerItemBtn{m_root, "ContainerItemBtn", Optional};
    Child<Button> containerDiamondBtn{m_root, "ContainerDiamondBtn", Optional};
    Child<Button> containerAdsBtn{m_root, "ContainerAdsBtn", Optional};
    Child<Button> bubbleDiamondBtn{m_root, "BubbleDiamondBtn"}, bubbleAdsBtn{m_root, "BubbleAdsBtn", Optional};
    Child<Button> bubbleDiamondBtnSmall{m_root, "BubbleDiamondBtnSmall", Optional};
    Child<Button> bubbleFreeBtn{m_root, "BubbleFreeBtn", Optional};
    Child<Button> resourceAdsBtn{m_root, "ResourceAdsBtn"}, infiniteHeartBtn{m_root, "InfiniteHeartBtn", Optional};
    Child<Button> treasureUnlockBtn{m_root, "TreasureUnlockBtn"}, treasureFreeBtn{m_root, "TreasureFreeBtn"};
    Child<Button> treasureDiamondBtn{m_root, "TreasureDiamondBtn", Optional};
    Child<Button> treasureAdsBtn{m_root, "TreasureAdsBtn", Optional};

private:
    using Choice = std::initializer_list<Ref<Button>>;

    void Show(Ref<Node> group, bool longBoard = false);
    void ShowOneOf(Ref<Node> group, Choice all, Ref<Button> shown); // none hides the board
    void SetPosition(bool longBoard);

    Ref<MergeBoard> m_board;
    Position m_curTipPosition = Position::UnAvailablePos;
    Vec3 m_offset; // from the cell
};

} // namespace fernhill
