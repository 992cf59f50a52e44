/*
 * Puts the car into the orders panel as two entries that take turns: the cell with the lorry while
 * an order waits, the tile otherwise. The car's state message refreshes both. The cell drives in
 * and out by animation, and its node stays active until it has left; only then does the tile get
 * the place, so the cell refreshes the tile at the end of leaving. Clicks open the window that
 * fits the order's state and the trips left.
 */
#include "game/car/windows/CarEntries.h"

#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateObjectPool.h"
#include "framework/states/StateUI.h"
#include "game/board/play/MergeLogic.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/car/windows/TripWindows.h"
#include "game/car/windows/UIMaterialCarMap.h"
#include "game/car/windows/UIMaterialCarOrder.h"
#include "game/core/app/MessageName.h"
#include "game/core/text/Localization.h"
#include "ui/animation/AgileManager.h"

namespace fernhill {

namespace {

bool IsCarOpen()
{
    // The instance is tested first, so CarData isn't asked while there is no manager.
    return MapMaterialManager::Instance && CarData().m_bOpen;
}

bool IsOrderWaiting()
{
    return IsCarOpen() && CarData().IsOrder(CarState::Wait);
}

template <class Entry>
Entry* FindEntry(std::string_view place)
{
    const Ref<UIMergeTop> panel = UIMergeTop::Existing();
    return panel ? panel->GetEntry<Entry>(place) : nullptr;
}

// Creates an entry's node, hidden, in the panel's row. The entry is refreshed when the car's state changes while the
// panel is open.
Ref<Node> CreateNode(const std::string& layout, UIMergeTop& panel, OrdersPanelEntry& entry)
{
    const Ref<Node> node = State::StateObjectPool::Current().CreatePrefab(layout, panel.Content());
    node->SetName(layout);
    node->SetActive(false);
    // Added while the entry is still under construction, before its m_cell or m_tile is set.
    // Refresh uses those, so the message must not be sent before the constructor is through.
    MessageCenter::AddListener(MessageName::ON_MaterialCarState_CHANGE, Callback<>(entry, [&panel, &entry] {
                                   if (panel.Activite())
                                       entry.Refresh();
                               }));
    return node;
}

void OnClickSign()
{
    // The destination can be chosen only while the order waits; later the sign leads to the order
    // itself. Without an order the click does nothing.
    if (IsOrderWaiting())
        Windows().Pop<UIMaterialCarMap>();
    else if (CarData().m_orderData)
        Windows().Pop<UIMaterialCarOrder>();
}

void OnClickBody()
{
    if (CarData().m_nSendCarNum < 1)
        Windows().Pop<UIMaterialCarBuyCount>();
    else
        Windows().Pop<UIMaterialCarOrder>();
}

void OnClickTile()
{
    // A lack of trips matters only at home, with no order or one that still waits. While the car
    // is on the road or back with its load, the order window opens even at 0 trips.
    const bool isAtHome = !CarData().m_orderData || IsOrderWaiting();
    if (isAtHome && CarData().m_nSendCarNum < 1)
        Windows().Pop<UIMaterialCarBuyCount>();
    else if (IsOrderWaiting())
        Windows().Pop<UIMaterialCarMap>();
    else
        Windows().Pop<UIMaterialCarOrder>();
}

} // namespace

// ---- The cell

struct UISubTaskCar::Cell : UIBase {
    using UIBase::UIBase;
    Child<Button> body{this, "Body"}, sign{this, "ImageBoardBG"}, send{this, "ButtonCollect"};
    Child<ClipPlayer> clips{this, "Body"};
    Child<Node> lorry{this, "Lorry"}, cover{this, "Cover"};
    Child<Image> map{this, "ImageMap"}, material{this, "ImageMaterial"};
    Children<Node> items{this, "Item_", 0, 2};
    Children<Image> plates{items, "ImageBg"}, icons{items, "ImageIcon"};
    Children<Node> ticks{items, "CheckMark"};
};

UISubTaskCar::UISubTaskCar(UIMergeTop& panel)
    : m_panel(panel), m_cell(std::make_unique<Cell>(CreateNode("SubTaskCarPrefab", panel, *this)))
{
    panel.AddClickEvent(m_cell->sign, &OnClickSign);
    panel.AddClickEvent(m_cell->body, &OnClickBody);
    panel.AddClickEvent(m_cell->send, [] { Windows().Pop<UIMaterialCarOrder>(); });
}

UISubTaskCar::~UISubTaskCar() = default;

UISubTaskCar* UISubTaskCar::Find()
{
    return FindEntry<UISubTaskCar>("MaterialCar");
}

Ref<Node> UISubTaskCar::GetTransform() const
{
    return m_cell->GetObject();
}

void UISubTaskCar::Refresh()
{
    // Runs at every state change, so a cell that already shows must not drive in again; it only
    // checks its needs. The data is set in both cases, because choosing another destination sends
    // the same message.
    if (IsOrderWaiting()) {
        SetData();
        m_isShowing ? CheckFinished() : PlayShow();
    } else if (m_isShowing) {
        PlayHide();
    }
}

void UISubTaskCar::SetData()
{
    // Needs an order, which Refresh has made sure of. The list of shown rewards must not be empty,
    // as front() takes its first entry.
    const MapMaterialManager::MapMaterialOrderData& order = *CarData().m_orderData;
    SetSprite(m_cell->material, order.m_listRewardShowItems.front().GetRewardIcon());
    SetSprite(m_cell->map, DestinationArt::Sign(order.Destination().m_image));
    for (size_t i = 0; i < m_cell->items.size(); ++i) {
        // Slots beyond the order's needs are hidden, and their old icons stay untouched.
        m_cell->items[i]->SetActive(i < order.m_listNeedItems.size());
        if (i < order.m_listNeedItems.size())
            SetSprite(m_cell->icons[i], order.m_listNeedItems[i].GetRewardIcon());
    }
}

void UISubTaskCar::CheckFinished()
{
    if (!m_isShowing || !IsOrderWaiting())
        return;
    const std::vector<MergeReward>& needs = CarData().m_orderData->m_listNeedItems;
    // Counts the needs that are met. With two needs and one of them owned it is 1, and the button
    // stays hidden. The loop ends at the last slot, so an order with more needs than slots could
    // never reach needs.size().
    size_t owned = 0;
    for (size_t i = 0; i < std::min(needs.size(), m_cell->items.size()); ++i) {
        const bool isOwned = MergeLogic::Instance->HasItem(needs[i].mergeId); // the lorry isn't loaded from the bag
        SetSprite(m_cell->plates[i], isOwned ? "c_subtask_insidefinish" : "c_subtask_inside");
        m_cell->ticks[i]->SetActive(isOwned);
        owned += isOwned;
    }

    // The cover lies over the cell while it drives in or out, and nothing can be sent until it is
    // gone.
    const bool canSend = owned == needs.size() && !m_cell->cover->IsActive();
    // Plates and ticks are up to date by now. Returning when the button needn't change keeps the
    // sound and the clip to the moment when the last need is met, instead of playing them at each
    // check.
    if (canSend == IsButtonSendShow())
        return;
    SetActive(m_cell->send, canSend);
    if (canSend) {
        GameAudioManager::PlaySound("sound_truckfinish");
        m_cell->clips->Play("Ani_TaskBtnShow");
    }
}

void UISubTaskCar::PlayShow()
{
    // Set before the animation starts, so a Refresh during the entrance takes the CheckFinished
    // branch and doesn't start a second one.
    m_isShowing = true;
    m_cell->GetObject()->SetActive(true);
    m_cell->cover->SetActive(true);
    SetActive(m_cell->send, false);
    m_panel.OnEntryReplaced();
    AgileManager::Mode2("SubTaskCar_Enter", m_cell->lorry)
        ->EnableRepeat()
        .Sound("sound_truckcoming")
        .OnAllComplete({this,
                        [this] {
                            // The order may have gone during the entrance. PlayHide has then put
                            // the cell into its leaving state, and lifting the cover or starting
                            // the idle animation would disturb that.
                            if (!m_isShowing)
                                return;
                            // Must come before CheckFinished, which refuses to show the button
                            // under a cover.
                            m_cell->cover->SetActive(false);
                            CheckFinished();
                            PlayIdle();
                            MergeLogic::Instance->OnItemCountChange();
                        }})
        .Play();
}

void UISubTaskCar::PlayIdle()
{
    AgileManager::Mode2("SubTaskCar_Idle", m_cell->lorry)->EnableRepeat().Play();
}

void UISubTaskCar::PlayHide()
{
    // Cleared first, so that the end of an entrance still under way finds it false and does
    // nothing.
    m_isShowing = false;
    m_cell->cover->SetActive(true);
    SetActive(m_cell->send, false);
    AgileManager::Mode2("SubTaskCar_Leave", m_cell->lorry)
        ->EnableRepeat()
        .Sound("sound_truckleaving")
        .OnAllComplete({this,
                        [this] {
                            // A new order may have called PlayShow while the lorry was leaving.
                            // The flag is true again then, and the node stays active instead of
                            // vanishing under the new entrance.
                            m_cell->GetObject()->SetActive(m_isShowing);
                            // Comes after the node is switched off, because the tile's Refresh
                            // looks at that node to see whether the place is free.
                            m_panel.RefreshEntry("MaterialCarBoard");
                            m_panel.OnEntryReplaced();
                        }})
        .Play();
}

bool UISubTaskCar::IsButtonSendShow() const
{
    // Doubles as CheckFinished's memory of its last result: no separate flag is kept, so PlayShow
    // and PlayHide only have to hide the button.
    return m_cell->send->GetNode().IsActive();
}

Vec3 UISubTaskCar::GetFlyPos() const
{
    return m_cell->body->GetNode().WorldPosition();
}

Vec3 UISubTaskCar::GetCollectPos(int collectIndex) const
{
    // An index past the last slot gives the last slot. So does a negative one, which the cast
    // turns into a huge number.
    return m_cell->items[std::min(size_t(collectIndex), m_cell->items.size() - 1)]->WorldPosition();
}

// ---- The tile

struct UISubTaskBoard::Tile : UIBase {
    using UIBase::UIBase;
    Child<Button> button{this, "Board"};
    Child<Image> icon{this, "ImageIcon"};
    Child<Node> buyTrip{this, "BuyCarCount"}, collect{this, "ButtonCollect"}, timeRoot{this, "TimeRoot"};
    Child<Label> time{this, "TextTime"};
};

UISubTaskBoard::UISubTaskBoard(UIMergeTop& panel)
    : m_panel(panel), m_tile(std::make_unique<Tile>(CreateNode("SubTaskBoard", panel, *this)))
{
    m_tile->button->SetListener(&OnClickTile);
}

UISubTaskBoard::~UISubTaskBoard() = default;

UISubTaskBoard* UISubTaskBoard::Find()
{
    return FindEntry<UISubTaskBoard>("MaterialCarBoard");
}

Ref<Node> UISubTaskBoard::GetTransform() const
{
    return m_tile->GetObject();
}

void UISubTaskBoard::Refresh()
{
    constexpr Color RefillYellow{253 / 255.f, 216 / 255.f, 40 / 255.f, 1};
    const UISubTaskCar* const lorry = UISubTaskCar::Find(); // whose place it takes
    // The cell's node counts, not its m_isShowing, which is already false while the lorry is still
    // driving away.
    const bool hasPlace = !lorry || !lorry->GetTransform()->IsActive();
    m_panel.ShowEntry(*m_tile->GetObject(), IsCarOpen() && !IsOrderWaiting() && hasPlace);
    if (!m_tile->IsVisible())
        return;

    const auto& order = CarData().m_orderData;
    const bool isBack = CarData().IsOrder(CarState::GetReward);
    // Three looks: without an order, the trip sign and the refill time in yellow; on the road, the
    // reward's icon and the time left; back home, the icon and the collect button without a time.
    m_tile->buyTrip->SetActive(!order);
    m_tile->collect->SetActive(isBack);
    m_tile->timeRoot->SetActive(!isBack);
    m_tile->time->SetColor(order ? Color() : RefillYellow);
    SetActive(m_tile->icon, order.has_value());
    if (order)
        SetSprite(m_tile->icon, order->m_listRewardShowItems.front().GetRewardIcon());
    // Fills in the time now, so the tile doesn't appear with an old text.
    Update();
}

void UISubTaskBoard::Update()
{
    if (m_tile->IsVisible() && m_tile->timeRoot->IsActive())
        m_tile->time->SetText(CarData().m_orderData ? CarData().GetLeftTimeStr() : CarData().GetRefillTimeStr());
}

Vec3 UISubTaskBoard::GetFlyPos() const
{
    return m_tile->button->GetNode().WorldPosition();
}

} // namespace fernhill
