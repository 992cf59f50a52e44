/*
 * Draws the car window from the current order and turns the player's taps into steps of that
 * order. Refresh is the centre: it runs on opening, on car state changes, after a start and on
 * some events of the drive, and it rebuilds slots, texts and buttons from CarData. The order's
 * state, Wait, Running or GetReward, picks what can be tapped, while m_drive holds the animation
 * and may lag behind the order. The order must exist before anything is drawn, so OnPreShow
 * creates it first. Closing the window while the order is in GetReward also claims the reward.
 */
#include "game/car/windows/UIMaterialCarOrder.h"

#include "engine/base/values/Lists.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board_ui/windows/UIMergeItemInfo.h"
#include "game/car/photos/UIMaterialCarBook.h"
#include "game/car/windows/TripWindows.h"
#include "game/car/windows/UIMaterialCarMap.h"
#include "game/city/windows/UIMaterialDetail.h"
#include "game/core/app/MessageName.h"
#include "game/core/states/MapState.h"
#include "game/core/text/Localization.h"
#include "game/hud/counters/UIResPanel.h"

namespace fernhill {

namespace {

// There must be an order. Refresh returns early without one, so the methods that it calls may use
// this freely.
const MapMaterialManager::MapMaterialOrderData& Order()
{
    return CarData().m_orderData.value();
}

// Destroys the slots and makes `count` copies of the template.
void MakeSlots(std::vector<Ref<Node>>& slots, size_t count, const Node& pattern)
{
    // The exchange empties the list before the loop runs, so the old slots are destroyed and
    // counting starts again from zero. With 5 old slots and a count of 3, 5 are destroyed and 3
    // are made.
    for (const Ref<Node>& slot : std::exchange(slots, {}))
        slot->Destroy();
    // Copies go under the template's own parent and are switched on one by one, so the template
    // itself may stay hidden.
    while (slots.size() < count)
        slots.emplace_back(pattern.Copy(pattern.Parent()))->SetActive(true);
}

// Runs once the reward display that DoGetReward opened has completed. The flag is cleared before
// the message goes out, so listeners already see the rewards as finished.
void OnRewardsShown()
{
    GameRewardManager::Instance->m_bMaterialCarReward = false;
    MessageCenter::SendMessage(MessageName::ON_MaterialCarState_CHANGE);
    MergeLogic::Instance->OnItemCountChange();
}

} // namespace

// The handlers look up windows and the order at the time of the tap, so the material tip shows the
// destination chosen last, not the one at creation.
void UIMaterialCarOrder::OnCreate()
{
    CarWindow::OnCreate();
    m_buttonChangeMap->OnClick([this] { Cover(Windows().Get<UIMaterialCarMap>()); });
    m_buttonHelp->OnClick([this] { Cover(Windows().Get<UIMaterialCarTip>()); });
    m_buttonAccelerate->OnClick([this] { Cover(Windows().Get<UIMaterialCarAccelerate>()); });
    m_buttonDiamond->OnClick([this] { Cover(Windows().Get<UIMaterialCarBuyCount>()); });
    m_buttonTrips->OnClick([this] { Cover(Windows().Get<UIMaterialCarBuyCount>()); });
    m_buttonMaterial->OnClick([this] { Cover(UIMaterialCarMap::MaterialTip(Order().Destination())); });
    m_buttonStart->OnClick([this] { OnClickStart(); });
    m_buttonMerge->OnClick([this] { OnClickMerge(); });
    m_book.button->OnClick([this] { OnClickBook(); });
    // The window's lock does not hold this button, which lets the player collect while
    // PreCarFinish has locked the others. The handler therefore checks Activite itself.
    m_buttonGetReward->Get<Button>()->SetListener({this, [this] {
                                                       if (Activite())
                                                           OnBackKey();
                                                   }});
}

// The order of calls matters: the drive is reset before Refresh sets it to the order's state, and
// CreateOrder comes before Refresh, which would otherwise find no order to draw.
void UIMaterialCarOrder::OnPreShow()
{
    UI::OnPreShow();
    InitBgLogic();
    Windows().Get<UIResPanel>()->RefreshInMaterialCarMain(true);
    MapMaterialManager::Instance->CreateOrder();
    Refresh();
    // Reads and clears the flag in one step. After a return from a sub-pop-up the book stays still
    // once; the next ordinary opening turns it again.
    if (!std::exchange(m_bOpenByClosePop, false))
        m_book.DoRotationAniWhenOpen();
}

// The end of the show animation unlocks the window, also when a speed-up or the arrival has begun meanwhile.
void UIMaterialCarOrder::OnShowOver()
{
    // When the order is already in GetReward on opening, Refresh has locked the window through
    // PreCarFinish during OnPreShow, and this puts that lock back.
    if (m_drive.IsChangingSpeed() || m_drive.DestinationPanel() >= 0)
        LockEvent();
}

// Gives back a lock that a departure, a speed-up or an arrival may still hold. UpdateBg cannot do
// it later, because OnUpdate stops stepping the drive once the window is inactive.
void UIMaterialCarOrder::OnPreHide()
{
    CarWindow::OnPreHide();
    UnLockEvent();
    Windows().Get<UIResPanel>()->RefreshInMaterialCarMain(false);
}

void UIMaterialCarOrder::OnUpdate()
{
    if (!Activite() || !CarData().m_orderData)
        return;
    // The countdown is written only while the order is Running, but the landscape below is stepped
    // in every state, so speed changes and the arrival play on.
    if (CarData().IsOrder(CarState::Running))
        m_textLeftTime->SetText(CarData().GetLeftTimeStr());
    UpdateBg();
}

// ---- What it shows

void UIMaterialCarOrder::Refresh()
{
    // The book's mark does not depend on the order, so it is updated even when there is none.
    m_book.RefreshBookRed();
    if (!CarData().m_orderData)
        return;
    // Trips stand before the arrival check, so the count stays current while the car is arriving.
    RefreshTrips();
    if (m_drive.DestinationPanel() >= 0) // nothing else changes during the arrival
        return;
    RefreshDestination();
    RefreshRewardItems();
    const bool isLoaded = RefreshNeedItems();
    // FollowOrder would park, drive or start the arrival at once and cut a speed change short. The
    // order's state is taken up by a later Refresh, which UpdateBg calls when the drive reports
    // its events.
    if (!m_drive.IsChangingSpeed())
        FollowOrder();
    // Comes last because it reads the drive's state, which FollowOrder may just have changed.
    RefreshButtons(isLoaded);
}

// The name shown under the icon belongs to the merge group, so the group is first worked out from
// the item's merge id. The place name comes from the map's own key.
void UIMaterialCarOrder::RefreshDestination()
{
    const MapMaterialSettingData::MapInfo& map = Order().Destination();
    const int group = MergeDataManager::GetMergeGroupId(map.m_item.mergeId);
    m_textMapName->SetText(Localization::Get(map.m_key));
    SetSprite(m_imageMaterial, map.m_item.GetRewardIcon());
    m_textMaterialNum->SetText("x" + ToText(map.m_item.count));
    m_textMaterialName->SetText(Localization::Get(MergeDataManager::Instance->GetMergeGroup(group)->name));

    // Every panel of a layer gets the same picture, whose name the art family builds from the
    // map's image.
    const auto paint = [&](const Node& layer, const NameFamily& art) {
        for (Node* panel : layer.Children())
            SetSprite(panel->Get<Image>(), art(map.m_image));
    };
    paint(*m_skyRoot, DestinationArt::Sky);
    paint(*m_sceneRoot, DestinationArt::Scene);
    paint(*m_roadRoot, DestinationArt::Road);
}

// With a maximum of 3, no trips left gives a red 0/3, and two left give a green 2 followed by a
// white /3. At the maximum the button that leads to buying trips is switched off.
void UIMaterialCarOrder::RefreshTrips()
{
    const int trips = CarData().m_nSendCarNum, most = MapMaterialSettingData::Instance->m_nFreeSendCarMaxNum;
    m_textCarNum->SetText(trips == 0 ? Format("<color=red>0/{0}</color>", most)
                                     : Format("<color=#5EBA2F>{0}</color><color=#FFFFFF>/{1}</color>", trips, most));
    m_buttonTrips->SetInteractable(!CarData().IsFull());
    m_imageAddCount->SetActive(!CarData().IsFull());
}

// Only a waiting order is compared with the board. Once the car is sent, every need counts as
// found, whatever the board holds by then. PickNeeds must give one entry for each need, in the
// same order, because both lists share the index.
bool UIMaterialCarOrder::RefreshNeedItems()
{
    const std::vector<MergeReward>& needs = Order().m_listNeedItems;
    const std::vector<bool> found =
        CarData().IsOrder(CarState::Wait) ? MapMaterialManager::Instance->PickNeeds() : std::vector(needs.size(), true);
    MakeSlots(m_listNeeds, needs.size(), *m_needTemplate);
    for (size_t i = 0; i < needs.size(); ++i) {
        const NeedSlot slot(m_listNeeds[i]);
        SetSprite(slot.icon, needs[i].GetRewardIcon());
        SetSprite(slot.plate, found[i] ? "c_props_bg1" : "c_props_bg");
        slot.tick->SetActive(found[i]);
        // The id is copied into the handler, since the list of needs belongs to an order that can
        // be replaced while the slot still exists.
        AddClickEvent(slot.tip, {this, [this, mergeId = needs[i].mergeId] { OnClickNeed(mergeId); }});
    }
    // True for an empty list of needs as well, because nothing in it is missing.
    return !Contains(found, false);
}

void UIMaterialCarOrder::RefreshRewardItems()
{
    // The first entry gets no slot here, so the list must hold at least one. Four entries make
    // three slots, and a single one makes none.
    const auto extras = std::span(Order().m_listRewardShowItems).subspan(1);
    MakeSlots(m_listRewards, extras.size(), *m_rewardTemplate);
    for (size_t i = 0; i < extras.size(); ++i) {
        const Ref<Node> slot = m_listRewards[i];
        const bool isTicket = extras[i].type == MergeReward::RewardType::AccelerateCar;
        SetSprite(FindComponent<Image>(slot, "BG"), isTicket ? "rm_c_bg3_yellow" : "rm_c_bg3_red");
        SetSprite(FindComponent<Image>(slot, "ImageItemIcon"), extras[i].GetRewardIcon());
        AddClickEvent(FindComponent<Button>(slot, "BG"),
                      {this, [this, reward = extras[i]] {
                           // The tip is filled before Cover opens it, and it works on the
                           // handler's own copy of the reward.
                           const Ref<UIMaterialDetail> tip = Windows().Get<UIMaterialDetail>();
                           tip->OpenMaterialDetail(UIMaterialDetail::TipType::Type_Reward, reward);
                           Cover(tip);
                       }});
    }
}

// A waiting order shows exactly one of three buttons: Merge when goods are missing, Start when
// loaded with a trip left, Diamond when loaded without one. A car that is back leaves only the
// reward button, and one on the road can be hurried unless its speed is changing.
void UIMaterialCarOrder::RefreshButtons(bool isLoaded)
{
    const bool waits = CarData().IsOrder(CarState::Wait), isBack = CarData().IsOrder(CarState::GetReward);
    const bool hasTrip = CarData().m_nSendCarNum > 0;
    SetActive(m_buttonChangeMap, waits);
    SetActive(m_buttonStart, waits && isLoaded && hasTrip);
    SetActive(m_buttonDiamond, waits && isLoaded && !hasTrip);
    SetActive(m_buttonMerge, waits && !isLoaded);
    SetActive(m_buttonAccelerate, !waits && !isBack && !m_drive.IsChangingSpeed());
    m_buttonGetReward->SetActive(isBack);
    m_timeRoot->SetActive(!waits && !isBack && m_drive.State() != CarDrive::AniState::ScaleTo);
    m_textStatus->SetText(isBack      ? Localization::Get("Car_Status_Back")
                          : !waits    ? Localization::Get("Car_Status_Road")
                          : !isLoaded ? Localization::Get("Car_Status_Short")
                          : hasTrip   ? Localization::Get("Car_Status_Loaded")
                                      : Localization::Get("Car_Status_NoTrip"));
}

Vec3 UIMaterialCarOrder::GetCollectPos(int slot) const
{
    // A negative slot becomes a huge number in the cast, so -1 falls back to the root's position
    // just like an index past the end.
    return size_t(slot) < m_listNeeds.size() ? m_listNeeds[size_t(slot)]->WorldPosition() : m_needRoot->WorldPosition();
}

// ---- What the player does

void UIMaterialCarOrder::Cover(Ref<UIWindow> window)
{
    // Marks the return before the sub-window opens, so the next OnPreShow knows that it is not a
    // fresh opening.
    SetClosePos();
    Windows().PopSub(window);
}

void UIMaterialCarOrder::OnClickNeed(int mergeId)
{
    const auto [group, level] = MergeDataManager::ParseMergeId(mergeId);
    const Ref<UIMergeItemInfo> info = Windows().Get<UIMergeItemInfo>();
    info->SetItem(group, level, false, true);
    // During play the item window is popped without Cover, so m_bOpenByClosePop stays as it is.
    if (MergeLogic::Instance->IsPlaying())
        Windows().Pop(info);
    else
        Cover(info);
}

void UIMaterialCarOrder::OnClickStart()
{
    // The lock lasts until UpdateBg receives Cruising. RefreshCar is called directly because
    // Refresh leaves the car alone while the speed changes. Refresh itself runs even when Send
    // fails, so the window shows the order as it stands.
    if (MapMaterialManager::Instance->Send()) {
        LockEvent();
        m_drive.Depart();
        RefreshCar();
        m_carClips->Play("Ani_car_leaveInUI");
        GameAudioManager::PlaySound("sound_truckstart");
    }
    Refresh();
}

void UIMaterialCarOrder::OnClickMerge()
{
    // Closes first; then the merge area is opened if the map is running, and otherwise only the
    // state message is sent.
    OnBackKey();
    if (MapState::IsMapRunning())
        MergeLogic::Instance->ShowMergeArea(false);
    else
        MessageCenter::SendMessage(MessageName::ON_MaterialCarState_CHANGE);
}

void UIMaterialCarOrder::OnClickBook()
{
    if (CarData().IsOrder(CarState::GetReward))
        OnBackKey(); // the rewards of the trip come first
    else
        UIMaterialCarBook::Open();
}

// The single way out for the back key, the reward button, the merge button and the end of the
// unloading clip, so a finished trip is paid whichever of them closes the window.
void UIMaterialCarOrder::OnBackKey()
{
    CloseThis();
    if (CarData().IsOrder(CarState::GetReward))
        DoGetReward();
}

void UIMaterialCarOrder::DoGetReward()
{
    MapMaterialManager& car = *MapMaterialManager::Instance;
    GameRewardManager& rewards = *GameRewardManager::Instance;
    // Events are numbered through all maps: if EventsPerMap were 5, event 3 of map 2 would be
    // number 13. The text is fetched before Claim, while the order is still the one being paid.
    const std::string tale = car.GetEventText(Order().m_nMapID * MapMaterialManager::EventsPerMap + Order().m_nEventID);
    car.Claim();
    // Leaves before the flag is set, because without a display OnRewardsShown would never run to
    // clear it.
    if (!rewards.HasReward())
        return;
    rewards.m_bMaterialCarReward = true;
    // The callback is tied to the manager and not to this window, which is already closed when the
    // rewards are shown.
    rewards.SetTitle(RewardTitle::MapMaterialCar)
        .SetExString(tale)
        .OnAllComplete({car, &OnRewardsShown})
        .Show(WindowMode::Pop);
}

} // namespace fernhill
