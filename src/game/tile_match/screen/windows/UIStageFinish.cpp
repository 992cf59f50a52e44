/*
 * Shows pet growth in two steps, with all pet values read from PetManager. OnPreShow draws the pet
 * at its last recorded level; once the window is open, PlayAnimation runs the bar to the current
 * progress and Refresh switches to the present level. Whichever button closes the window,
 * OnPreHide plays the collect effects of the visible rewards.
 */
#include "game/tile_match/screen/windows/UIStageFinish.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateUI.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/tile_match/rules/TileMatchManager.h"
#include "ui/animation/AgileManager.h"

namespace fernhill {

void UIStageFinish::OnCreate()
{
    m_buttonContinue->OnClick([this] { OnClickContinue(); });
    m_buttonBack->OnClick([this] { OnBackKey(); });
}

void UIStageFinish::OnPreShow()
{
    const PetManager& pets = *PetManager::Instance;
    m_frame.Show(pets.GetSittingPet(pets.GetLastPetLevel()), pets.GetLastPetInfo());
    SetActive(m_buttonContinue, pets.GetPetState() != PetManager::PetState::MaxLevel);
    m_levelUp->SetActive(false);
    ShowRewards(m_rewardItems, TileMatchConfig::Instance->rewards);
}

void UIStageFinish::OnPreHide()
{
    ServicesHub::Instance->TryShowInsert("FinishTile");
    for (const Child<UIRewardItemModule>& item : m_rewardItems) {
        const MergeReward& reward = item->GetReward();
        if (item->GetNode().IsActive())
            Windows().Get<UIResPanel>()->PlayCollectEffect(item->GetNode(), reward.type, reward.count);
    }
}

void UIStageFinish::OnClickContinue()
{
    CloseThis();
    TileMatchManager::Instance->EnterGame();
}

void UIStageFinish::OnBackKey()
{
    CloseThis();
    TileMatchManager::Instance->ExitGame();
}

// ---- The pet grows

void UIStageFinish::PlayAnimation()
{
    const float progress = PetManager::Instance->GetPetProgress();
    // A level-up that ends at exactly 0 needs its own test: if the bar also stood at 0, the
    // comparison of fill amounts below would see no change.
    const bool levelsUpToEmpty =
        progress == 0 && PetManager::Instance->GetPetLevel() > PetManager::Instance->GetLastPetLevel();
    LockEvent();
    Sequence growth(*this);
    // A target below the present fill means a level was passed: from 0.8 to 0.3 the bar runs to 1,
    // drops to 0 and rises to 0.3 instead of shrinking. There is one such run however many levels
    // were gained.
    if (progress < m_frame.Bar().FillAmount() || levelsUpToEmpty)
        growth.Append(FillBar(1)).AppendCallback([this] { m_frame.Bar().SetFillAmount(0); });
    growth.Append(FillBar(progress)).Play().OnComplete({*this, [this] {
                                                            Refresh();
                                                            UnLockEvent();
                                                        }});
}

// Each leg takes the same time whatever its distance, so a short step moves more slowly than a
// long one.
Tween UIStageFinish::FillBar(float to)
{
    constexpr float FillTime = 0.3f;
    Image& bar = m_frame.Bar();
    return Tween::Value(
        bar, [&bar] { return bar.FillAmount(); }, [&bar](float amount) { bar.SetFillAmount(amount); }, to, FillTime);
}

void UIStageFinish::Refresh()
{
    const PetManager& pets = *PetManager::Instance;
    m_frame.Show(pets.GetSittingPet(pets.GetPetLevel()), pets.GetPetInfo());
    // The new picture shows in any case; the sound and the level-up sign need a changed level.
    if (pets.GetPetLevel() == pets.GetLastPetLevel() || !Activite())
        return;
    GameAudioManager::PlaySound("sound_newpet");
    AgileManager::Mode2("UI_Btn_Show", m_levelUp)->Play();
}

} // namespace fernhill
