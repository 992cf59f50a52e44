/*
 * Runs one balloon on the screen, from its arrival to its fall or departure. Start fills the
 * basket and begins the flight, which the item bar's balloon controller handles, while SetPos
 * places the object. The flag playing and the count of small balloons decide what a tap may do.
 * The object is kept after a flight and used again by the next Start.
 */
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
constexpr float HangTime = 0.4f;     // without balloons, before it falls
constexpr int AfterCrash = 3;        // seconds until the next one may come

const NameFamily PopEffects{NameFamily::Template, "Effect_BalloonExplode{0}", NameFamily::Numbers(1, 3)};

UIMergeBottom& Bar()
{
    return *Windows().Get<UIMergeBottom>();
}

// This also draws them anew: the balloon's order has a mark.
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
    // It stays hidden until SetPos has a place for it, so it never shows at the prefab's own
    // position.
    m_uiObject->SetActive(false);
    SetCanvasOverrideSorting(true);
    UIWindowManager::GuardClicks(*button);
    button->SetListener({this, &BalloonObject::OnClick});
    balloonBtn->SetListener({this, &BalloonObject::OnClickBalloon});
}

void HotAirBalloonManager::BalloonObject::Start(std::vector<int> mergeIds)
{
    id = std::move(mergeIds);
    m_cargo.Show(id);
    // The previous flight may have popped these, so all are switched on again.
    for (const Child<Image>& image : balloonImgs)
        SetActive(image, true);
    aniTrans->SetActive(true);
    aniTrans->SetScale(0);
    Tween::Scale(*aniTrans, {1, 1, 1}, ApproachTime).SetEase(Ease::OutBack);
    // Set before the flight starts, because SetPos ignores positions while it is off.
    playing = true;
    balloonCount = SmallBalloons;
    Bar().Balloon().StartDownBalloon();
    GameAudioManager::PlaySound("sound_balloonappear");
    SortOrders();
}

void HotAirBalloonManager::BalloonObject::Vanish()
{
    // Cleared before SortOrders, so that the orders are redrawn with the balloon already gone.
    playing = false;
    Bar().Balloon().StopBalloon();
    SortOrders();
    // A fallen or hidden balloon has nothing left to animate, so it goes at once. Otherwise it
    // shrinks first.
    if (balloonCount == 0 || !aniTrans->IsActiveInTree())
        return m_uiObject->SetActive(false);
    // The callback reads playing when the shrinking ends instead of simply hiding: if Start has
    // run meanwhile, the object stays visible for the new flight.
    Tween::Scale(*aniTrans, {}, ApproachTime).OnComplete({this, [this] { m_uiObject->SetActive(playing); }});
}

// Only the inner node is switched off. The flight still counts as playing, so Show can resume it.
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
    // A late position after Vanish would otherwise move the balloon or make it visible again.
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
    // The items are handed over before the window is popped. There is no check here; OnClick makes
    // its own.
    const Ref<UIHotAirBalloon> window = Windows().Get<UIHotAirBalloon>();
    window->SetItem(id);
    Windows().Pop(window);
}

void HotAirBalloonManager::BalloonObject::OnClick()
{
    if (playing && balloonCount > 0) // else it flies off, or its offer opens by itself
        OpenOffer();
}

void HotAirBalloonManager::BalloonObject::OnClickBalloon()
{
    if (!playing || balloonCount == 0)
        return;
    // The index comes from the count before it is lowered. The first tap gives 3 - 3 = 0 and
    // leaves two; the third gives 3 - 1 = 2 and leaves none. The balloons therefore go in list
    // order, and the effects are numbered 1 to 3.
    const int popped = SmallBalloons - balloonCount--;
    SetActive(balloonImgs[size_t(popped)], false);
    const Vec3 place = effectTraget[size_t(popped)]->WorldPosition();
    const auto effect = EffectManager::CreateEffect<ParticleEffect>(PopEffects(popped + 1));
    effect
        ->SetTarget(m_uiObject->Parent()) // it stays behind when the basket falls
        .SetPosition({place.x, place.y})
        .SetScale(EffectScale)
        .SetAudio("sound_ballonbreak")
        .Play();
    if (balloonCount > 0)
        return Bar().Balloon().SlowBalloon();
    Bar().Balloon().CrashBalloon(HangTime);
    // This uses the countdown that GenerateBalloon also starts, with a short wait in place of the
    // usual interval.
    StartCountDown(AfterCrash);
}

} // namespace fernhill
