#include "game/events/balloon/BalloonObject.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateObjectPool.h"
#include "framework/states/StateUI.h"
#include "game/board_ui/bar/UIMergeBottom.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/core/util/NameFamily.h"
#include "game/events/balloon/UIHotAirBalloon.h"
#include "ui/effects/EffectManager.h"

namespace fernhill {

namespace {

constexpr int TopOrder = 50; // above the orders panel, below the counters and pop-ups
constexpr float EffectScale = 100;
constexpr float ApproachTime = 0.6f; // it comes from afar, and leaves as it came

const NameFamily PopEffects{NameFamily::Template, "Effect_BalloonExplode{0}", NameFamily::Numbers(1, 3)};

UIMergeBottom& Bar()
{
    return *Windows().Get<UIMergeBottom>();
}

// The balloon's order has a mark and stands near the front.
void SortOrders()
{
    if (const Ref<UIMergeTop> panel = UIMergeTop::Existing())
        panel->TrySortItem();
}

} // namespace

HotAirBalloonManager::BalloonObject::BalloonObject()
    : UIBase(State::StateObjectPool::Current().CreatePrefab("BalloonPrefab", Bar().transform,
                                                            GameObjectPool::CacheLevel::NoRelease))
{
    m_uiObject->SetActive(false);
    SetCanvasOverrideSorting(true);
    UIWindowManager::GuardClicks(*button);
    button->SetListener({this, &BalloonObject::BringDown});
}

void HotAirBalloonManager::BalloonObject::Start(std::vector<int> mergeIds)
{
    id = std::move(mergeIds);
    m_cargo.Show(id);
    for (const Child<Image>& image : balloonImgs)
        SetActive(image, true);
    aniTrans->SetActive(true);
    aniTrans->SetScale(0);
    Tween::Scale(*aniTrans, {1, 1, 1}, ApproachTime).SetEase(Ease::OutBack);
    playing = true;
    m_isDown = false;
    Bar().Balloon().StartDownBalloon();
    GameAudioManager::PlaySound("sound_balloonappear");
    SortOrders();
}

void HotAirBalloonManager::BalloonObject::Vanish()
{
    playing = false;
    Bar().Balloon().StopBalloon();
    SortOrders();
    if (m_isDown || !aniTrans->IsActiveInTree())
        return m_uiObject->SetActive(false);
    Tween::Scale(*aniTrans, {}, ApproachTime).OnComplete({this, [this] { m_uiObject->SetActive(playing); }});
}

void HotAirBalloonManager::BalloonObject::Hide()
{
    Bar().Balloon().PauseBalloon();
    aniTrans->SetActive(false);
}

void HotAirBalloonManager::BalloonObject::Show()
{
    Bar().Balloon().ContinueBalloon();
    aniTrans->SetActive(true);
}

void HotAirBalloonManager::BalloonObject::SetPos(Vec3 pos)
{
    if (!playing)
        return;
    m_uiObject->SetActive(true);
    m_uiObject->SetWorldPosition(pos);
}

void HotAirBalloonManager::BalloonObject::SetCanvasOverrideSorting(bool isOnTop)
{
    m_uiObject->Get<Canvas>()->SetOrder(isOnTop ? TopOrder : 0);
}

void HotAirBalloonManager::BalloonObject::OpenOffer()
{
    const Ref<UIHotAirBalloon> window = Windows().Get<UIHotAirBalloon>();
    window->SetItem(id);
    Windows().Pop(window);
}

void HotAirBalloonManager::BalloonObject::BringDown()
{
    if (!playing || std::exchange(m_isDown, true)) // it may be flying off
        return;
    for (size_t i = 0; i < balloonImgs.size(); ++i) {
        SetActive(balloonImgs[i], false);
        const Vec3 place = effectTraget[i]->WorldPosition();
        EffectManager::CreateEffect<ParticleEffect>(PopEffects(int(i) + 1))
            ->SetTarget(m_uiObject->Parent()) // it stays behind when the basket falls
            .SetPosition({place.x, place.y})
            .SetScale(EffectScale)
            .Play();
    }
    GameAudioManager::PlaySound("sound_ballonbreak");
    Bar().Balloon().CrashBalloon();
}

} // namespace fernhill
