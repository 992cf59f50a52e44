/*
 * Shows one group of buttons over the selected cell and keeps it there. The owner calls SetCell
 * first, then one of the Show methods, which write the price, choose a button and end in the
 * private Show. That one switches the groups and has SetPosition choose the side and the size of
 * the board; Follow then turns the cell's place in the game camera into one in the interface
 * camera.
 */
#include "game/board_ui/bar/BlockTipBoard.h"

#include "game/board/play/MergeBoard.h"
#include "game/core/player/GlobalVars.h"

namespace fernhill {

namespace {

struct Shape {
    Vec2 size;
    float nearer; // to the cell: its pivot lies outside, so a longer board would stand off
    float arrowY;
};
constexpr Shape Short{{247, 211}, 0, -102}, Long{{247, 314.6f}, 31, -153.8f};
constexpr float EdgeShift = 20; // inwards, in the outer columns
constexpr int FirstRowWithRoomAbove = 2;

void WriteCost(Ref<Node> group, int price)
{
    // A group can hold several labels of this name, so all get the price, whichever button is
    // shown.
    std::vector<Ref<Label>> costs;
    FindComponents(group, "DiamondCost", costs);
    for (const Ref<Label>& cost : costs)
        cost->SetText(ToText(price));
}

} // namespace

void BlockTipBoard::SetCell(Position cell, MergeBoard& board)
{
    m_board = board;
    // Hiding makes the next Show count as new and play the pop animation. On the same cell the
    // board stays, and only its content changes.
    if (std::exchange(m_curTipPosition, cell) != cell)
        Hide(); // it pops up anew
}

void BlockTipBoard::ShowContainer(int price, bool canRefill, std::string_view advert)
{
    WriteCost(m_container, price);
    if (m_containerAdvert)
        m_containerAdvert->SetText(advert);
    // The first that fits wins: free, advert, refill item, diamonds. With price 5, an empty advert
    // and canRefill, the item button is shown. If the chosen button is an optional one that this
    // layout lacks, the whole board hides.
    ShowOneOf(m_container, {containerFreeBtn, containerAdsBtn, containerItemBtn, containerDiamondBtn},
              price == 0                           ? containerFreeBtn
              : containerAdsBtn && !advert.empty() ? containerAdsBtn
              : canRefill                          ? containerItemBtn
                                                   : containerDiamondBtn);
}

void BlockTipBoard::ShowBubble(int price, bool withAdvert)
{
    SetActive(bubbleFreeBtn, price == 0);
    SetActive(bubbleDiamondBtn, price != 0 && !withAdvert);
    SetActive(m_bubbleAdsAndDiamond, price != 0 && withAdvert);
    WriteCost(m_bubble, price);
    Show(m_bubble, withAdvert);
}

void BlockTipBoard::ShowTreasure(int price, std::string_view advert)
{
    WriteCost(m_treasure, price);
    if (m_treasureAdvert)
        m_treasureAdvert->SetText(advert);
    ShowOneOf(m_treasure, {treasureFreeBtn, treasureAdsBtn, treasureDiamondBtn},
              price < 1                           ? treasureFreeBtn
              : treasureAdsBtn && !advert.empty() ? treasureAdsBtn
                                                  : treasureDiamondBtn);
}

void BlockTipBoard::ShowOneOf(Ref<Node> group, Choice all, Ref<Button> shown)
{
    for (const Ref<Button>& button : all)
        SetActive(button, button == shown);
    Show(shown ? group : nullptr);
}

void BlockTipBoard::Show(Ref<Node> group, bool longBoard)
{
    if (!group)
        return Hide();
    for (const auto* one : {&m_container, &m_bubble, &m_resource, &m_infiniteHeart, &m_lockedTreasure, &m_treasure})
        SetActive(*one, one->Get() == group.Get());

    // Has to be read before the root is switched on; afterwards the board would never count as
    // new.
    const bool isNew = !m_root->IsActive();
    m_root->SetActive(true);
    SetPosition(longBoard);
    if (isNew && m_root->IsActiveInTree())
        AgileManager::Mode2("ItemBar_Pop", m_root)->Play();
}

void BlockTipBoard::SetPosition(bool longBoard)
{
    const Shape& shape = longBoard ? Long : Short;
    const int column = m_curTipPosition.x;
    // In rows 0 and 1 the board hangs below the cell, turned by 180 degrees.
    const float up = m_curTipPosition.y >= FirstRowWithRoomAbove ? 1 : -1;
    const float shift = column == 0 ? EdgeShift : column == Position::BlockCountX - 1 ? -EdgeShift : 0;

    const Vec3 turn{0, 0, up > 0 ? 0.f : 180.f};
    m_root->SetAngles(turn);
    m_rotationItem->SetAngles(turn); // its content stays upright
    m_root->Rect()->SetSize(shape.size);
    // The arrow moves against the shift, so it still points at the cell. The turned board mirrors
    // its own x axis, hence the factor: in column 0 of row 0 the arrow gets +20, which is 20 to
    // the left on the screen.
    m_arrow->Rect()->SetAnchoredPosition({-shift * up, shape.arrowY});
    m_offset = {shift, -shape.nearer * up};
    Follow();
}

void BlockTipBoard::Follow()
{
    if (!m_root->IsActive() || !m_board)
        return;
    const Vec3 cell = GlobalVars::cameraGame->ToOther(m_board->GetGridPos(m_curTipPosition), *GlobalVars::cameraUI);
    // The smaller the game camera's half height, the larger a cell appears, so the offset grows in
    // the same ratio.
    const float enlarged = GlobalVars::cameraUI->HalfHeight() / GlobalVars::cameraGame->HalfHeight();
    m_root->SetPosition(Vec2(m_root->Parent()->ToLocal(cell) + m_offset * enlarged));
}

} // namespace fernhill
