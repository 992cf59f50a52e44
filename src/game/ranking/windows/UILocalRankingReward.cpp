/*
 * Plays the opening of a reward chest: the closed chest with its idle effects first, then the clip
 * and its sound, then a burst that hands over to the reward window. OnPreShow sets up the closed
 * state, OnShowOver starts the clip, and Open follows from a delayed callback. These steps share
 * the effect handles and the playing flag; OnPreHide lets go of the effects that are left.
 */
#include "game/ranking/windows/UILocalRankingReward.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "game/board/rewards/GameRewardManager.h"

namespace fernhill {

namespace {

constexpr char OpenClip[] = "Ani_DigBox";
constexpr float BurstsAfter = 0.83f; // seconds

void Recover(std::shared_ptr<ParticleEffect>& effect)
{
    // The exchange clears the handle as the effect is recovered, so OnPreHide can call this again
    // for m_glow after Open did.
    if (effect)
        std::exchange(effect, nullptr)->ForceRecovery();
}

} // namespace

void UILocalRankingReward::SetIcon(const std::string& icon)
{
    SetSprite(DigBox01, icon);
}

void UILocalRankingReward::OnCreate()
{
    NextBtn->OnClick([this] { OnBackKey(); });
}

void UILocalRankingReward::OnPreShow()
{
    m_tapHint = EffectManager::CreateEffect<ParticleEffect>("UIEffect_NewMission_TapIdle");
    m_tapHint->SetTarget(TapToContinue).SetScale(100).Play();
    m_glow = EffectManager::CreateEffect<ParticleEffect>("UIEffect_FinishMission_Idle");
    m_glow->SetTarget(BigBox).SetScale(100).Play();
    // Open hides BigBox, so a window that is shown again needs it back, with the clip at its
    // start.
    DigBox_Open->Rewind(OpenClip);
    BigBox->SetActive(true);
}

// Also called when the window is closed while it opens.
void UILocalRankingReward::OnShowOver()
{
    // The exchange sets the flag and returns its old value: a second call within the 0.83 seconds
    // starts neither the clip nor another timer.
    if (std::exchange(m_isPlaying, true))
        return;
    DigBox_Open->Play(OpenClip);
    GameAudioManager::PlaySound("sound_race_chest");
    Tween::Wait(this, BurstsAfter).OnComplete({this, [this] { Open(); }});
}

void UILocalRankingReward::Open()
{
    m_fireworks = EffectManager::CreateEffect<ParticleEffect>("UIEffect_FinishMission_Fireworks");
    m_fireworks->SetTarget(transform).SetScale(100).Play();
    BigBox->SetActive(false);
    Recover(m_glow);
    m_isPlaying = false;
    GameRewardManager::Instance->Show(GameRewardManager::WindowMode::Pop); // without a reward, this window just closes
}

void UILocalRankingReward::OnPreHide()
{
    Recover(m_tapHint);
    Recover(m_glow);
    if (m_fireworks)
        std::exchange(m_fireworks, nullptr)->Stop(true);
}

} // namespace fernhill
