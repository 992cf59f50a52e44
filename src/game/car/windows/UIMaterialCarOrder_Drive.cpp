/*
 * Moves the car and the landscape. Each frame UpdateBg steps the drive, PlaceLandscape copies its
 * offsets, zoom and distance to the nodes, and the event that the step returns decides what
 * follows. FollowOrder goes the other way and sets the drive from the order's state. An arrival
 * runs from PreCarFinish through the Arrived event to Unload, whose clip ends in OnBackKey and so
 * in the claim.
 */
#include "game/car/windows/UIMaterialCarOrder.h"

#include "framework/platform/GameAudioManager.h"
#include "game/core/app/MessageName.h"
#include "ui/animation/AgileManager.h"

namespace fernhill {

using AniState = CarDrive::AniState;

void UIMaterialCarOrder::InitBgLogic()
{
    // A fresh drive also forgets the destination panel, which would otherwise keep Refresh from
    // drawing the next order.
    m_drive = {};
    m_carClips->Play("Ani_car_idleInUI");
}

// Sets the drive to the order's state: parked, driving or arriving.
void UIMaterialCarOrder::FollowOrder()
{
    // Refresh calls this only outside a speed change and before an arrival has begun, so
    // PreCarFinish is not started a second time here.
    if (CarData().IsOrder(CarState::Wait))
        m_drive.Park();
    else if (CarData().IsOrder(CarState::GetReward))
        PreCarFinish();
    else
        m_drive.Drive();
    RefreshCar();
    PlaceLandscape();
}

// A parked car has no cover, a departing or unloading one has the loose cover, and in the other
// states the tied one hides the goods. The last line reads the tied cover back, so it must follow
// the line that sets it.
void UIMaterialCarOrder::RefreshCar()
{
    const AniState state = m_drive.State();
    const bool isCoverMoving = state == AniState::ScaleTo || state == AniState::Finish;
    m_cover->SetActive(isCoverMoving);
    m_cover1->SetActive(!isCoverMoving && state != AniState::Wait);
    m_needRoot->SetActive(!m_cover1->IsActive());
}

void UIMaterialCarOrder::SetAniStateAcceleate()
{
    // Once the arrival has begun there is nothing left to hurry. The lock taken below is released
    // by the Cruising event.
    if (!Activite() || m_drive.DestinationPanel() >= 0)
        return;
    LockEvent();
    m_drive.SpeedUp();
    GameAudioManager::PlaySound("sound_truckhurry");
    Refresh();
}

void UIMaterialCarOrder::UpdateBg()
{
    // The step also learns whether the order is back. The nodes are placed before the event is
    // handled, so a handler starts from the current picture.
    const CarDrive::Event event = m_drive.Step(Frame::Current().Time().Delta(), CarData().IsOrder(CarState::GetReward));
    PlaceLandscape();
    switch (event) {
    case CarDrive::Event::None: break;
    case CarDrive::Event::ZoomedOut:
        m_carClips->Play("Ani_car_idleInUI");
        RefreshCar();
        return Refresh();
    case CarDrive::Event::Cruising:
        UnLockEvent();
        return MessageCenter::SendMessage(MessageName::ON_MaterialCarState_CHANGE);
    case CarDrive::Event::SlowedDownAtGoal: return Refresh();
    case CarDrive::Event::Arrived: return Unload();
    }
}

// At 1.5 degrees a pixel a wheel turns once in 240 pixels; after 300 pixels the 450 degrees wrap
// to 90, applied as -90. Each layer needs at least as many child nodes as it has offsets.
void UIMaterialCarOrder::PlaceLandscape()
{
    constexpr float DegreesPerPixel = 1.5f; // of a wheel that rolls on the road
    const auto place = [](const Node& root, const CarDrive::Layer& layer) {
        for (size_t i = 0; i < layer.x.size(); ++i)
            root.Child(i)->Rect()->SetAnchoredPosition({layer.x[i], 0});
    };
    place(*m_skyRoot, m_drive.sky);
    place(*m_sceneRoot, m_drive.scene);
    place(*m_roadRoot, m_drive.road);
    m_bgRoot->SetScale(m_drive.Zoom());
    m_carRoot->SetScale(m_drive.Zoom());
    m_speedRoot->SetActive(m_drive.IsSpeeding());
    for (const Child<Node>& wheel : m_wheels)
        wheel->SetAngles({0, 0, -std::fmod(m_drive.Distance() * DegreesPerPixel, 360.f)});
}

void UIMaterialCarOrder::PreCarFinish()
{
    LockEvent();
    // Approach has to come first, since the arrival picture goes on the panel that it picks. The
    // picture stays, because Refresh no longer repaints the scene once that panel is set.
    m_drive.Approach();
    SetSprite(m_sceneRoot->Child(size_t(m_drive.DestinationPanel()))->Get<Image>(),
              DestinationArt::Arrival(CarData().m_orderData->Destination().m_image));
}

// The cover opens, the goods fly off, and a gift stays.
void UIMaterialCarOrder::Unload()
{
    RefreshCar();
    GameAudioManager::PlaySound("sound_truckfinish");
    for (const Ref<Node>& node : m_listNeeds) {
        const NeedSlot slot(node);
        slot.tick->SetActive(false);
        // A copy flies away while the slot's own icon stays behind to become the gift, so the copy
        // is made before the sprite is changed.
        const Ref<Node> goods = slot.icon->GetNode().Copy(node);
        AgileManager::Mode2("MapItemFly1", goods)->OnAllComplete({goods, [goods] { goods->SetActive(false); }}).Play();
        SetSprite(slot.icon, "a_challenge_gift1");
    }
    // The window may have been closed or reopened while the clip played. Reopening resets the
    // drive, so the check for Finish keeps an old clip from closing the new view.
    m_carClips->Play("Ani_car_OpenCoverInUI", {this, [this] {
                                                   if (Activite() && m_drive.State() == AniState::Finish)
                                                       OnBackKey();
                                               }});
}

} // namespace fernhill
