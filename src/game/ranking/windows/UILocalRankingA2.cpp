/*
 * Runs the window where each level won lets the player pick one of two clothes for a figure.
 * ShowRace resets the pick and rebuilds the ladder, the figure and the two choices from the race.
 * A click on a cloth changes only m_currentCloth and what is drawn; OnClaim stores the pick
 * through Clothes(), plays an effect and then asks the binder for the reward. The current level
 * doubles as the number of claimed levels, since every level below it is drawn as claimed.
 */
#include "game/ranking/windows/UILocalRankingA2.h"

#include "bundles/GameObjectPool.h"
#include "engine/scene/ClipPlayer.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateUI.h"
#include "game/core/text/Localization.h"
#include "game/core/text/Tip.h"
#include "game/ranking/windows/RankingBinders.h"
#include "ui/effects/EffectManager.h"

namespace fernhill {

namespace {

constexpr float DressingTime = 1.5f; // seconds

// With 8 levels, 0 takes the bottom piece of the bar, 7 the top one, and 1 to 6 the center.
const char* PositionOf(int level)
{
    return level == 0 ? "bottom" : level == UILocalRankingA2::Levels - 1 ? "top" : "center";
}

// Three levels share a chest picture: 0 to 2 give 1, 3 to 5 give 2, and 6 and 7 give 3.
int ChestOf(int level)
{
    return level / 3 + 1;
}

} // namespace

void UILocalRankingA2::OnCreate()
{
    SoloRankingWindow::OnCreate();
    BtnClaim->OnClick([this] { OnClaim(); });
    for (int level = 0; level < Levels; ++level) {
        // A cell passes its own address to its Child members, so it must stay where it was built.
        // A deque that grows at its end doesn't move the elements it has.
        m_Levels.emplace_back(m_levelCells[size_t(level)]);
        AddClickEvent(m_Levels.back().RankingBoxBtn, {this, [this, level] { OnClickRankingReward(level); }});
    }
    for (const Ref<Node>& cell : {Ref<Node>(m_leftCell), Ref<Node>(m_rightCell)}) {
        // Read before the cell is added, so left is 0 and right is 1. OnClickSelectCloth and the
        // icon names rely on these numbers.
        const int cloth = int(m_clothes.size());
        m_clothes.emplace_back(cell);
        AddClickEvent(m_clothes.back().ClothBtn, {this, [this, cloth] { OnClickSelectCloth(cloth); }});
    }
}

LocalRankingUI_A2& UILocalRankingA2::Clothes() const
{
    // The cast is unchecked: this window must be opened with a LocalRankingUI_A2 as its binder.
    return static_cast<LocalRankingUI_A2&>(Binder());
}

void UILocalRankingA2::ShowRace()
{
    m_currentCloth = ClothSelect::None;
    Race().UpdateRobot();
    RefreshLevels();
    CreateRole();
    RefreshRole();
    RefreshSelectClothes();
    RefreshScores();
    const bool canClaim = Race().IsUserWin() && !Race().IsUserWinAll();
    // Preselects the left cloth. It has to follow CreateRole and RefreshRole: the first makes the
    // layers to draw on, and the second would put the stored clothes back over the choice.
    if (canClaim)
        OnClickSelectCloth(0);
    // While a level waits for its claim there is no close button.
    m_close->SetActive(!canClaim);
    const std::string tip = Format("A2_Tips_{0}", ScoreType());
    TextTips->SetText(Localization::Get(tip));
}

void UILocalRankingA2::RefreshLevels()
{
    for (int level = 0; level < Levels; ++level) {
        const LevelUI& cell = m_Levels[size_t(level)];
        const bool isClaimed = level < Race().GetCurrentLevel();
        SetSkinImage(*cell.ProgressBg, std::string("rewards_prigressbar_bg_") + PositionOf(level));
        SetSkinImage(*cell.Progress, std::string("rewards_prigressbar_") + PositionOf(level));
        SetSkinImage(*cell.RankingBox, Format(isClaimed ? "chest_{0}_open" : "chest_{0}", ChestOf(level)));
        SetActive(cell.Progress, isClaimed);
        cell.Checked->SetActive(isClaimed);
    }
}

void UILocalRankingA2::RefreshSelectClothes()
{
    // Level 8 would be past the last pair, so it is held at 7. Picture names count from 1: level 2
    // with cloth 0 gives icon_dress_3_1.
    const int level = std::min(Race().GetCurrentLevel(), Levels - 1);
    const bool isReached = Race().IsUserWin() && !Race().IsUserWinAll();
    for (size_t cloth = 0; cloth < m_clothes.size(); ++cloth) {
        const ClothUI& cell = m_clothes[cloth];
        SetSkinImage(*cell.ClothImg, Format("icon_dress_{0}_{1}", level + 1, cloth + 1));
        // None is 0, Left 1 and Right 2, so cloth 0 is checked for Left and cloth 1 for Right.
        cell.Checked->SetActive(size_t(m_currentCloth) == cloth + 1);
        const Ref<ClipPlayer> idle = cell.GetObject()->Get<ClipPlayer>();
        if (!isReached)
            idle->Rewind();
        else if (!idle->IsPlaying())
            idle->Play();
    }
    const bool canClaim = isReached && m_currentCloth != ClothSelect::None;
    SetActive(BtnClaim, canClaim);
    BtnClaimGrey->SetActive(!canClaim);
}

// ---- The character

void UILocalRankingA2::CreateRole()
{
    DestroyChildren(RoleRoot);
    // If the prefab can't be made, the list stays empty and ShowLayer does nothing.
    m_images.clear();
    const std::string name = Binder().SkinId + "_Role";
    const Ref<Node> role = GameObjectPool::Instance->CreatePrefab(name, RoleRoot);
    if (!role)
        return;
    for (int level = 1; level <= Levels; ++level)
        m_images.push_back(FindComponent<Image>(role, "dress_" + ToText(level)));
}

void UILocalRankingA2::RefreshRole()
{
    for (int level = 0; level < Levels; ++level)
        ShowLayer(level, Clothes().GetCloth(level));
}

void UILocalRankingA2::ShowLayer(int level, int cloth)
{
    if (m_images.empty())
        return;
    Image& layer = *m_images[size_t(level)];
    // A cloth below zero means that the level has none, and its layer is hidden.
    layer.GetNode().SetActive(cloth >= 0);
    if (cloth >= 0)
        SetSkinImage(layer, Format("dress_{0}_{1}", level + 1, cloth + 1));
}

// ---- Choosing and claiming

void UILocalRankingA2::OnClickSelectCloth(int cloth)
{
    if (!CanAct() || Race().IsUserWinAll())
        return;
    if (!Race().IsUserWin())
        return Tip::Show("A2_Tips_Prohibit");
    m_currentCloth = cloth == 0 ? ClothSelect::Left : ClothSelect::Right;
    // Only tried on: nothing is stored before OnClaim.
    ShowLayer(std::min(Race().GetCurrentLevel(), Levels - 1), cloth);
    RefreshSelectClothes();
}

void UILocalRankingA2::OnClaim()
{
    if (!CanAct() || !Race().IsUserWin() || Race().IsUserWinAll() || m_currentCloth == ClothSelect::None)
        return;
    // Stored under the current level before the wait, while the reward is asked for 1.5 seconds
    // later. m_isPlaying is cleared just before that, so whatever the payout sets off finds the
    // window idle.
    Clothes().SetCloth(Race().GetCurrentLevel(), m_currentCloth == ClothSelect::Left ? 0 : 1);
    m_isPlaying = true;
    GameAudioManager::PlaySound("sound_race_dress");
    const auto effect = EffectManager::CreateEffect<ParticleEffect>("UIEffect_ChangeCloth");
    effect->SetTarget(RoleRoot, false).SetScale({100, 100, 1}).Play();
    Tween::Wait(this, DressingTime).OnComplete({this, [this, effect] {
                                                    effect->ForceRecovery();
                                                    m_isPlaying = false;
                                                    Binder().DoGetRewatrd();
                                                }});
}

// Claimed levels have no rewards to show.
void UILocalRankingA2::OnClickRankingReward(int level)
{
    if (HasRace() && level >= Race().GetCurrentLevel())
        ShowTips(Race().GetRewards(level, 0), m_Levels[size_t(level)].RankingBox->GetNode());
}

} // namespace fernhill
