/*
 * Runs the windows around a trip: one shortens it, one sells more trips, one explains the car. The
 * first two light up the diamond counter from OnPreShow to OnPreHide and close once their deal has
 * gone through. A speed-up also tells the order window, which then shows the faster drive. The
 * help sheet only turns its pages.
 */
#include "game/car/windows/TripWindows.h"

#include "framework/states/StateUI.h"
#include "game/car/photos/UIMaterialCarBook.h"
#include "game/car/windows/UIMaterialCarOrder.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/items/GameUtils.h"
#include "game/core/player/LocalUser.h"
#include "game/core/text/Localization.h"
#include "game/hud/counters/UIResPanel.h"

namespace fernhill {

namespace {

// Used both to track the offer and to show the advert, so the two speak of the same point.
constexpr char AdsPoint[] = "MapMaterialAddCar";

void HighlightDiamonds(bool on)
{
    Windows().Get<UIResPanel>()->HightAll(on, false, on, false);
}

bool HasAdsTrip()
{
    // Compares the adverts used with the day's limit: at a limit of 2, a count of 0 or 1 still
    // offers one.
    return CarData().m_nAdsSendCarNum < MapMaterialSettingData::Instance->m_nAdsSendCarNum;
}

} // namespace

// ---- Speeding up

void UIMaterialCarAccelerate::OnCreate()
{
    CarWindow::OnCreate();
    m_buttonTickets->OnClick([this] {
        if (Activite() && MapMaterialManager::Instance->CoolTimeByTicket(m_nNeedReduceTicket))
            OnSpedUp();
    });
    m_buttonDiamond->OnClick([this] {
        if (Activite() && MapMaterialManager::Instance->CoolTimeByDiamond(m_nNeedReduceDiamond))
            OnSpedUp();
    });
}

void UIMaterialCarAccelerate::OnPreShow()
{
    UI::OnPreShow();
    HighlightDiamonds(true);
    // Refresh reads the order without a test, so it is skipped when there is none; OnUpdate then
    // closes the window.
    if (CarData().m_orderData)
        Refresh();
}

void UIMaterialCarAccelerate::OnPreHide()
{
    CarWindow::OnPreHide();
    HighlightDiamonds(false);
}

void UIMaterialCarAccelerate::OnUpdate()
{
    // The car may arrive while the window is open, and there is nothing left to shorten then.
    if (CarData().IsOrder(CarState::Running))
        Refresh();
    else
        CloseThis();
}

void UIMaterialCarAccelerate::Refresh()
{
    const MapMaterialManager::MapMaterialOrderData& order = *CarData().m_orderData;
    const int held = CarData().m_nAccelerateTicketNum, needed = order.TicketsToFinish();
    // Never more than the trip needs. Holding 40 with 25 needed, the button spends 25 and shows
    // the finish picture; holding 10, it spends all 10 and shows the time they save.
    m_nNeedReduceTicket = std::min(held, needed);
    m_nNeedReduceDiamond = order.DiamondsToFinish();

    m_textTime->SetText(order.GetEndTime());
    m_textHaveNum->SetText("x" + ToText(held));
    m_textTickets->SetText(ToText(m_nNeedReduceTicket));
    m_textDiamonds->SetText(ToText(m_nNeedReduceDiamond));
    SetActive(m_buttonTickets, held > 0);
    SetActive(m_buttonDiamond, held <= 0);

    // A setting below 1 counts as one second, so the text never promises zero or negative time.
    const double saved =
        double(m_nNeedReduceTicket) * std::max(MapMaterialSettingData::Instance->m_nAccelerateAddTime, 1);
    m_textReduceTime->SetText("-" + GameUtils::GetTimeSpanStr(TimeSpan::Seconds(saved)));
    SetActive(m_textReduceTime, held < needed);
    m_imageFinish->SetActive(held >= needed);
}

void UIMaterialCarAccelerate::OnSpedUp()
{
    CloseThis();
    Windows().Get<UIMaterialCarOrder>()->SetAniStateAcceleate();
}

// ---- More trips

void UIMaterialCarBuyCount::OnCreate()
{
    CarWindow::OnCreate();
    m_buttonDiamond->OnClick([this] { OnClickDiamond(); });
    m_buttonAds->OnClick([this] { OnClickAds(); });
    m_book.button->OnClick(&UIMaterialCarBook::Open);
}

void UIMaterialCarBuyCount::OnPreShow()
{
    UI::OnPreShow();
    HighlightDiamonds(true);
    m_book.DoRotationAniWhenOpen();
    if (HasAdsTrip())
        ServicesHub::Instance->TrackLogicPoint(AdsPoint);
    Refresh();
    // Refresh leaves out the time, so this fills it in before the window appears.
    OnUpdate();
}

void UIMaterialCarBuyCount::OnPreHide()
{
    CarWindow::OnPreHide();
    HighlightDiamonds(false);
}

void UIMaterialCarBuyCount::OnUpdate()
{
    m_textTime->SetText(CarData().IsFull() ? Localization::Get("Key_TimeOver") : CarData().GetRefillTimeStr());
}

void UIMaterialCarBuyCount::Refresh()
{
    // Empty when no further trip is for sale; the button is hidden then, and the 0 in its text
    // isn't an offer.
    const std::optional<int> price = CarData().NextTripPrice();
    m_book.RefreshBookRed();
    SetActive(m_buttonAds, HasAdsTrip());
    SetActive(m_buttonDiamond, price.has_value());
    m_textPrice->SetText(ToText(price.value_or(0)));
    m_textNum->SetText(
        Format("{0}/{1}", CarData().m_nSendCarNum, MapMaterialSettingData::Instance->m_nFreeSendCarMaxNum));
    // Grey is only a look: the buttons stay clickable, and the click handlers test IsFull
    // themselves.
    for (GreyImageGroup* picture : {m_picDiamond.Get(), m_picAds.Get()})
        CarData().IsFull() ? picture->ChangeToGrey() : picture->ChangeToWhite();
}

void UIMaterialCarBuyCount::OnClickDiamond()
{
    if (CarData().IsFull() || !Activite())
        return;
    // The price is read afresh here. value() relies on Refresh having hidden the button when there
    // is none. If the payment fails, diamonds are offered and the window stays open.
    if (LocalUser::Current()->UseDiamond(CarData().NextTripPrice().value(), "BuyMapMatrialCarCount"))
        AddTrip(true);
    else
        MapMaterialManager::OfferDiamonds("MaterialCarBuyCount");
}

void UIMaterialCarBuyCount::OnClickAds()
{
    // The trip is added in the callback, not at the tap.
    if (!CarData().IsFull())
        ServicesHub::Instance->ShowAds(AdsPoint, {this, [this] { AddTrip(false); }});
}

void UIMaterialCarBuyCount::AddTrip(bool byDiamond)
{
    // The last free trip may have arrived during the advert, so it may exceed the maximum.
    MapMaterialManager::Instance->AddCarCount(byDiamond, !byDiamond, 1, true);
    CloseThis();
}

// ---- Help

void UIMaterialCarTip::OnCreate()
{
    m_pager.emplace(m_pageList, m_points);
    for (const Ref<Node>& page : m_pager->Pages()) {
        // Each page has its own button and cross: a tap on the page acts as the back key and turns
        // it, while the cross closes the sheet from any page.
        AddClickEvent(page->Get<Button>(), {this, [this] { OnBackKey(); }});
        AddClickEvent(FindComponent<Button>(page, "m_buttonClose"), {this, [this] { CloseThis(); }});
    }
}

void UIMaterialCarTip::OnPreShow()
{
    UI::OnPreShow();
    // The window may have been closed on a later page, so each opening starts again at the first.
    m_pager->JumpTo(0, 0);
}

void UIMaterialCarTip::OnBackKey()
{
    // With three pages, two taps turn and the third closes.
    m_pager->IsOnLastPage() ? CloseThis() : m_pager->Turn(1);
}

} // namespace fernhill
