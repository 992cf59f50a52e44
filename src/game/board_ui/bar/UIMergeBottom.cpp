/*
 * Runs the item bar under the main board. Prices and the right to remove an item come from the
 * board's logic, and the base class asks for them through overrides. The buttons act on the cell
 * in m_selectPos: they sell its item, bring it back or refill its producer. SetBoard has to come
 * first, since all of this goes through m_board. Each frame also moves the translator's tip, and
 * with no pop-up open the bag tip and the balloon.
 */
#include "game/board_ui/bar/UIMergeBottom.h"

#include "framework/platform/GameAudioManager.h"
#include "framework/wiring/MessageCenter.h"
#include "game/board/items/ItemManualManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board_ui/ItemFlight.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/board_ui/view/BlockView.h"
#include "game/board_ui/windows/UIItemBag.h"
#include "game/board_ui/windows/UIItemBook.h"
#include "game/core/app/MessageName.h"
#include "game/core/player/GlobalVars.h"
#include "game/hud/widgets/RedDot.h"
#include "services/analytics/AnalyticsManager.h"

namespace fernhill {

namespace {
constexpr float TranslatorTipTime = 3; // seconds
}

void UIMergeBottom::SetBoard(MergeLogic& board)
{
    m_board = board;
}

// The unchecked cast relies on m_board having been set through SetBoard, which accepts nothing but
// a MergeLogic. Don't call this before that.
MergeLogic& UIMergeBottom::Logic() const
{
    return static_cast<MergeLogic&>(*m_board);
}

// ---- The window

void UIMergeBottom::OnCreate()
{
    ItemBar::OnCreate();
    m_buttonBack->OnClick([this] { Logic().HideMergeArea(true); });
    m_buttonBook->OnClick([] { Windows().Pop<UIItemBook>(); });
    // RefreshBook reads both whether the book is open and how much there is to claim, so a change
    // of claims and a change of level lead to the same method.
    m_claimDataChange = ItemManualManager::Instance->OnClaimDataChange.Subscribe({this, &UIMergeBottom::RefreshBook});
    MessageCenter::AddListener(MessageName::ON_LEVEL_CHANGE, Callback<>(this, &UIMergeBottom::RefreshBook));
    m_buttonBag->OnClick([this] { OnClickBag(); });
    m_buttonSell->OnClick([this] { RemoveSelectItem(); });
    m_buttonRemove->OnClick([this] { RemoveSelectItem(); });
    m_buttonUndo->OnClick([this] { GetRemovedItemBack(); });
    Bind(m_tipBoard.containerItemBtn, [this] { OnClickUseItem(); });
    Bind(m_tipBoard.infiniteHeartBtn, [this] { Logic().ProcessInfiniteHeart(m_selectPos); });
}

void UIMergeBottom::OnPreShow()
{
    ItemBar::OnPreShow();
    RefreshBook();
}

void UIMergeBottom::OnPreHide()
{
    ItemBar::OnPreHide();
    // Also lets go of the tile's view, so the next showing doesn't start with a tip for an old
    // tile.
    ShowTranslatorTip(nullptr, 0);
}

void UIMergeBottom::OnUpdate()
{
    ItemBar::OnUpdate();
    // Stands before the early return so that the tip's time runs on and the tip can end while a
    // pop-up covers the board.
    FollowTranslator();
    if (!m_board || Windows().CurrentPop())
        return;
    m_bagTip.Update(*m_board);
    m_balloon.Update();
}

// Without an open tip board the key acts as a press of the back button, which hides the merge
// area. With one, the base class decides.
void UIMergeBottom::OnBackKey()
{
    if (m_tipBoard.IsShown())
        ItemBar::OnBackKey();
    else
        m_buttonBack->Click();
}

// ---- What the main board allows, and at what price

DateTime UIMergeBottom::Now() const
{
    return GameApp::ProtectUTCTime();
}

int UIMergeBottom::GetGiftPrice(int64_t endTicks) const
{
    return Logic().GetGiftTimePrice(endTicks);
}

int UIMergeBottom::GetContainerPrice(int64_t endTicks) const
{
    return Logic().GetContainerTimePrice(endTicks);
}

int UIMergeBottom::GetBubblePrice(int mergeId) const
{
    const auto [group, level] = MergeDataManager::ParseMergeId(mergeId);
    return MergeLogic::GetBuyBubblePrice(group, level);
}

std::string UIMergeBottom::GetAdsPoint(Advert advert) const
{
    return advert == Advert::Gift ? "OpenGift" : advert == Advert::Bubble ? "OpenBubble" : "SkipCD";
}

// The level limit holds for every group; energy and refill items only skip the base class's check.
// An energy item of level 7 passes at whatever price, one of level 8 never does.
bool UIMergeBottom::CanWatchForBubble(int mergeId, int price) const
{
    constexpr int HighestLevel = 7;
    const auto [group, level] = MergeDataManager::ParseMergeId(mergeId);
    const bool isAlwaysAllowed = group == ItemGroups::Energy || group == ItemGroups::Refill;
    return level <= HighestLevel && (isAlwaysAllowed || ItemBar::CanWatchForBubble(mergeId, price));
}

bool UIMergeBottom::CanRemove(const Item& item) const
{
    return Logic().CanRemove(item);
}

// Two things are needed: a producer that takes a refill, and at least one BarRefill item on the
// board to spend on it. OnClickUseItem looks for the same item.
bool UIMergeBottom::CanRefill(const Item& producer) const
{
    return MergeBoard::CanRefill(&producer) && !m_board->FindAllItemPos(ItemIds::BarRefill).empty();
}

void UIMergeBottom::OnShownItemIdCleared()
{
    if (const Ref<UIMergeTop> orders = UIMergeTop::Existing())
        orders->RefreshAllUsingTaskItem();
}

// ---- Selling and refilling

void UIMergeBottom::RemoveSelectItem()
{
    // The cell and the id are noted before the removal, because afterwards neither the selection
    // nor the item can be relied on.
    const Position cell = m_selectPos;
    const Item* const item = SelectedItem();
    if (!item)
        return;
    const int mergeId = item->MergeId();
    Logic().RemoveSelectItem();
    // Undo is offered only once the cell is empty. An item that still stands there was not taken
    // away by this call.
    if (!m_board->GetMergeItem(cell))
        ShowUndo(mergeId);
}

void UIMergeBottom::GetRemovedItemBack()
{
    Logic().GetRemovedItemBack();
    Rebuild();
}

void UIMergeBottom::OnClickUseItem()
{
    AnalyticsManager::LogEvent<AnalyticsGA>("ClickUseItem");
    AnalyticsManager::LogEvent<AnalyticsFirebase>("ClickUseItem");
    MergeLogic& board = Logic();
    const std::vector<Position> refills = board.FindAllItemPos(ItemIds::BarRefill);
    const Position producerPos = m_selectPos;
    // The first refill found is the one spent. If the board turns the refill down, nothing flies
    // and no sound plays.
    if (refills.empty() ||
        !board.Refill(refills.front(), producerPos, MergeDataManager::GetMergeLevel(ItemIds::BarRefill)))
        return;
    // The refill is already done here, so the flight only shows it. The producer is marked and
    // looked up again on landing instead of being remembered by its cell, as the board can change
    // during the flight.
    FlyItem(ItemIds::BarRefill, board.GetGridPos(refills.front()), board.GetGridPos(producerPos),
            {board, [&board, producer = board.Mark(producerPos)] {
                 board.PlayRefilled(board.FindMarked(producer));
                 GameAudioManager::PlaySound("sound_useadd");
             }});
}

// ---- The book and the bag

void UIMergeBottom::RefreshBook()
{
    SetActive(m_buttonBook, ItemManualManager::IsOpen());
    ShowRedDot(m_bookDot, ItemManualManager::Instance->TotalCount());
}

void UIMergeBottom::OnClickBag()
{
    if (!ItemBagManager::Instance->IsItemBagOpen())
        return m_board->View().ShowTips("UI_BagNotUnlock");
    const Ref<UIItemBag> bag = Windows().Get<UIItemBag>();
    // The type is set before the pop, so that the bag opens on its item side.
    bag->SetOpenType(UIItemBag::BagType::Item, false);
    Windows().Pop(bag);
    m_bagTip.Hide();
}

void UIMergeBottom::OnAreaFull()
{
    // A loop that is already playing is left alone; otherwise repeated calls would start it again
    // from the beginning.
    if (ItemBagManager::Instance->IsItemBagOpen() && !m_bagIcon->IsPlaying())
        m_bagIcon->Play("Ani_BagLoop");
}

void UIMergeBottom::BumpBag()
{
    AgileManager::Mode2("ItemBar_Pop", GetBagTransform())->EnableRepeat().Play();
}

// The picture is taken from the item in the cell, so call this while the item is still on the
// board. On landing the bag moves first, then the caller's step runs.
void UIMergeBottom::OnCollectMaterial(Position position, Completion onComplete)
{
    const Item* const item = m_board->GetMergeItem(position);
    if (!item)
        return;
    FlyItem(item->MergeId(), m_board->GetGridPos(position), GetBagPosition(),
            {this, [this, done = std::move(onComplete)]() mutable {
                 BumpBag();
                 done();
             }});
}

void UIMergeBottom::Glow()
{
    AgileManager::Mode2("ItemBar_Glow", m_glow)->EnableRepeat().Play();
}

// ---- The translator's tip

void UIMergeBottom::ShowTranslatorTip(Ref<BlockView> blockView, int materialId)
{
    m_transBlockView = blockView;
    m_transTime = 0;
    // The panel goes off in either case: without a view that is all, and with one the tip starts
    // afresh with its full time.
    m_panelTranslatorTip->SetActive(false);
    if (!blockView)
        return;
    m_imageMaterialIcon->SetSprite(MergeDataManager::Instance->GetItemIcon(materialId));
    AgileManager::Mode2("ItemBar_Pop", m_panelTranslatorTip)->Play();
    FollowTranslator();
}

void UIMergeBottom::FollowTranslator()
{
    if (!m_panelTranslatorTip->IsActive())
        return;
    m_transTime += Frame::Current().Time().Delta();
    // Ends the tip on the first frame at which its time reaches 3 seconds, or earlier if the view
    // is gone or holds no item. The call with no view returns before it gets back to this method,
    // so the two don't call each other endlessly.
    if (m_transTime >= TranslatorTipTime || !m_transBlockView || !m_transBlockView->GetItem())
        return ShowTranslatorTip(nullptr, 0);
    // The tile is seen by the game camera and the tip by the interface's, so the position is
    // converted between them. Doing it each frame keeps the tip on a tile that moves.
    const Vec3 tile = m_transBlockView->GetTransform()->WorldPosition();
    m_panelTranslatorTip->SetWorldPosition(GlobalVars::cameraGame->ToOther(tile, *GlobalVars::cameraUI));
}

} // namespace fernhill
