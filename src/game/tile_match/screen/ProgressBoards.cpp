/*
 * Shows how many adverts the stage has left and animates one of them being spent. Both animations
 * display one less than the logic's count but never change that count, so whoever receives the
 * completion has to do so. AdsIconFly lowers the number when the icon lands, AdsIconBig before its
 * clip starts.
 */
#include "game/tile_match/screen/ProgressBoards.h"

#include "engine/scene/Particles.h"
#include "framework/helpers/AppExtensions.h"
#include "game/tile_match/rules/MireoLogic.h"
#include "ui/animation/AgileManager.h"

namespace fernhill {

void AdsBorad::AdsFillShow()
{
    const bool hasAds = MireoLogic::Instance->IsHasAds();
    m_uiObject->SetActive(true);
    m_imgAds->SetSprite(hasAds ? "c_ad_icon" : "c_ad_icon_grey");
    SetActive(m_textAdsCount, hasAds);
    SetActive(m_textAdsTip, !hasAds);
}

void AdsBorad::RefreshAdsBorad(int front)
{
    constexpr Color All{0.32f, 0.84f, 0.1f, 1}, Some{0.47f, 0.45f, 0.44f, 1}, NoneLeft{1, 0, 0, 1};
    AdsFillShow();
    m_textAdsCount->SetText(Format("{0}/{1}", front, MireoLogic::PLAYADS_COUNT));
    // Green at the full count or above, grey from 1 up to there, red at 0.
    m_textAdsCount->SetColor(front >= MireoLogic::PLAYADS_COUNT ? All : front >= 1 ? Some : NoneLeft);
}

void AdsBorad::AdsIconFly(Vec3 fromPos, Completion onComplete)
{
    constexpr float TimeScale = 1.5f, Pause = 0.5f;
    MireoLogic& logic = *MireoLogic::Instance;
    if (logic.PlayAdsCount() < 1)
        return onComplete.Drop();
    AgileManager::Mode1("ItemFly_Diamond1")
        ->Image("c_ad_icon")
        .MoveFromTo(fromPos, m_imgAds->GetNode().WorldPosition())
        .SetTimeScale(TimeScale)
        .OnAllComplete({logic,
                        [this, &logic, onComplete = std::move(onComplete)]() mutable {
                            // The count is read on landing, so a change during the flight is
                            // included. The completion runs only after the pause, which leaves the
                            // new number readable.
                            RefreshAdsBorad(logic.PlayAdsCount() - 1);
                            Tween::Wait(*this, Pause).OnComplete(std::move(onComplete));
                        }})
        .Play();
}

void AdsBorad::AdsIconBig(Completion onComplete)
{
    const int left = MireoLogic::Instance->PlayAdsCount();
    if (left < 1)
        return onComplete.Drop();
    RefreshAdsBorad(left - 1);
    m_uiObject->Get<ClipPlayer>()->Play("Ani_AdsBoard", std::move(onComplete));
}

void CollectProcessBorad::CollectIconShake()
{
    // The particles are optional, and a board without them does nothing.
    if (const Ref<Particles> effect = FindComponent<Particles>(m_uiObject))
        effect->Play();
}

} // namespace fernhill
