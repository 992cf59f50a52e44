// Items on their way to the HUD's buttons.

#include "game/hud/map/HudManager.h"

#include "framework/platform/GameAudioManager.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/hud/Places.h"
#include "game/hud/counters/HudHighlightPanel.h"
#include "game/hud/rewards/RewardFlights.h"
#include "ui/animation/AgileManager.h"
#include "ui/effects/EffectManager.h"

namespace fernhill {

void HudManager::SetMergeButtonCanvasSorting(bool b)
{
    // False always sets the order to 0; an order the canvas had before is not remembered.
    m_buttonMerge->Get<Canvas>()->SetOrder(b ? HudHighlightPanel::RaisedOrder : 0);
}

void HudManager::PlayMergeItemReward(Ref<Node> from, Completion onComplete)
{
    // Read once and captured below, so the target and the ending agree even if the board opens or
    // closes during the flight.
    const bool onBoard = IsMainBoardPlaying();
    if (onBoard)
        HudHub::Instance->RefreshGiftBtn(true);
    // On the board, RefreshGiftBtn(true) has already run before the position is asked for, and the
    // arrival pairs it with RefreshGiftBtn(false).
    RewardFlights::FlyCopy(*from, onBoard ? HudHub::Instance->GetGiftBtnPos() : GetMergeItemPos(),
                           {*this, [this, onBoard, onComplete = std::move(onComplete)]() mutable {
                                onBoard ? HudHub::Instance->RefreshGiftBtn(false) : PlayButtonHit(m_buttonMerge);
                                onComplete();
                            }});
}

void HudManager::PlayButtonHit(Ref<Node> button)
{
    // A hidden button gets no effect. The caller's onComplete doesn't depend on this, since
    // PlayMergeItemReward runs it separately.
    if (!button->IsActiveInTree())
        return;
    const Ref<Node> middle = button->FindDeep("m_poscenter");
    AgileManager::Mode2("ItemFly_Icon", button)->Play();
    EffectManager::CreateEffect<ParticleEffect>("UIEffect_HUDButton_Hit")
        ->SetTarget(middle ? middle : button)
        .SetScale(100)
        .Play();
}

void HudManager::flyMulty(const std::string& imgName, Vec3 from, Vec3 to, Vec2 scale, int flyCount, Callback<> hitCb,
                          Completion cb, float delayTime, bool randomFrom)
{
    const float scatter = randomFrom ? 10 : 0; // design pixels
    Random& chance = Tweens::Current().Chance();
    for (int i = 0; i < flyCount; ++i) {
        // Pictures leave one after another: with a delayTime of 0.1 and three pictures, they start
        // at 0, 0.1 and 0.2.
        AgileManager::Mode1("ItemFly_Diamond1")
            ->Image(imgName, scale)
            .MoveFromTo(from + Vec3{chance.Range(-scatter, scatter), chance.Range(-scatter, scatter)}, to)
            .Delay(delayTime * float(i))
            .OnAllComplete([hitCb, last = i == flyCount - 1 ? std::move(cb) : Completion()]() mutable {
                // Every picture holds its own copy of hitCb, but only the one with the highest
                // index was given cb.
                hitCb();
                last();
            })
            .Play();
    }
    // With a flyCount of 0 the loop never moves cb away, so it runs here at once.
    cb(); // still here when nothing flies
}

} // namespace fernhill
