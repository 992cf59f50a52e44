/*
 * Plays the ball game's menu: the ball's clips, its flight into the goal and the level bar. The
 * levels are ahead of the screen, so PlayAddExp() stores the bar's text and progress in m_gains;
 * stars fly, PlayNextGain() moves the bar to the front entry, and OnGainShown() drops it and goes
 * on to the next. m_isPlayingGain lets one entry at a time move the bar. A gain with a reward box
 * also waits for its turn among the menu's shows, which it enters by AddShow() and leaves by
 * EndShow().
 */
#include "game/little_games/windows/UIBallMenu.h"

#include "framework/states/StateUI.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/kinds/LittleGameCtrl_Ball.h"
#include "game/little_games/windows/UIBallRewardTip.h"
#include "ui/animation/AgileManager.h"
#include "ui/animation/AnimationExtensions.h"

namespace fernhill {

// Throws std::bad_cast if the live game is of another kind.
LittleGameCtrl_Ball& UIBallMenu::Ball()
{
    return dynamic_cast<LittleGameCtrl_Ball&>(Game());
}

void UIBallMenu::OnTemplate(Ref<Node> content)
{
    UICommonMenu::OnTemplate(content);
    m_parts.emplace(content);
    Bind({m_parts->level}, [] { Windows().Pop<UIBallRewardTip>(); });
}

void UIBallMenu::OnPreShow()
{
    UICommonMenu::OnPreShow();
    m_parts->ball->SetActive(false);
    if (Ball().GetGoalStep() != 0)
        PlayBall();
}

// Shows gains that are still flying at once.
void UIBallMenu::OnPreHide()
{
    UICommonMenu::OnPreHide();
    if (m_gains.empty())
        return;
    // With the queue empty, callbacks that arrive later find no gain left to show.
    m_gains.clear();
    m_isPlayingGain = false;
    if (!GameRewardManager::Instance) // the session ends on this board
        return;
    ShowRewards(0, {});
    EndShow();
}

void UIBallMenu::Refresh()
{
    UICommonMenu::Refresh();
    // While gains are waiting the strip keeps its old state, as filling it now would run ahead of
    // the stars.
    if (!m_isPlayingGain && m_gains.empty())
        m_parts->strip.Fill(Ball().Levels());
}

UICommonMenu::Prize UIBallMenu::GetPrize() const
{
    return PrizeOf(Ball().Levels());
}

// ---- The ball

void UIBallMenu::PlayBall()
{
    const std::vector<std::string> clips = Game().Theme().GetBallAnim();
    m_parts->ball->SetActive(false);
    // Takes the clips in turn: with three of them the index gives 0, 1, 2 and 0 again. The theme
    // must name at least one, because the remainder is taken by their number. PlayGoal() starts
    // over at 0.
    AnimationExtensions::CustomPlay(m_parts->target, clips[m_animIndex++ % clips.size()]).Start();
    UICommonMenu::Refresh();
}

void UIBallMenu::PlayGoal(Position cell)
{
    const bool isBasket = bool(m_parts->basket);
    const Ref<Node> ball = m_parts->ball;
    const Vec3 from =
        GlobalVars::cameraGame->ToOther(LittleMergeLogic::Instance->GetGridPos(cell), *GlobalVars::cameraUI);
    if (m_parts->goalEffect) {
        m_parts->goalEffect->SetWorldPosition(from);
        // Switched off and on, so the effect starts anew even if it is still active from the last
        // goal.
        m_parts->goalEffect->SetActive(false);
        m_parts->goalEffect->SetActive(true);
    }
    m_animIndex = 0;
    // Cleared before Stop(), so the callback of an earlier goal clip can't hide the ball that is
    // about to fly.
    AnimationExtensions::ClearPlayCallback(m_parts->target);
    m_parts->target->Stop();
    ball->SetActive(true);
    static constexpr Vec2 InGoal{0, -66}, InBasket{0, -100};
    constexpr Vec3 OverBasket{0, 300, 0}; // from there its motion drops it through the ring
    // The ball goes to its resting place first because the target is worked out from there: a
    // basketball flies to 300 above y -100, which is y 200, and a football straight to y -66. The
    // end callback puts it back to rest before the goal clip starts.
    ball->Rect()->SetAnchoredPosition(isBasket ? InBasket : InGoal);
    const Vec3 to = ball->Parent()->ToWorld(ball->Position() + (isBasket ? OverBasket : Vec3()));
    AgileManager::Mode2(isBasket ? "BasketBall_Goal" : "FootBall_Goal", ball)
        ->MoveFromTo(from, to)
        .OnAllComplete({*this,
                        [this, ball, isBasket] {
                            ball->Rect()->SetAnchoredPosition(isBasket ? InBasket : InGoal);
                            AnimationExtensions::CustomPlay(m_parts->target, Game().Theme().GetGoalAnim())
                                .OnComplete({ball, [ball] { ball->SetActive(false); }})
                                .Start();
                        }})
        .Play();
    UICommonMenu::Refresh(); // the bubble is open again
}

// ---- The bar

void UIBallMenu::PlayAddExp(Position cell, int count)
{
    const LevelTrack& levels = Ball().Levels();
    Gain& gain = m_gains.emplace_back(Gain{levels.GetLevelProgressStr(), levels.GetLevelProgress()});
    if (!GameRewardManager::Instance->HasUnshown())
        return FlyStars(cell, count);
    // Level 3 asks for the box at index 2, and max() keeps level 0 from asking for -1.
    gain.boxId = levels.GetRewardBoxId(std::max(levels.GetLevel() - 1, 0));
    gain.touch = LittleMergeLogic::Instance->HoldTouch();
    AddShow({*this, [this, cell, count] {
                 if (m_gains.empty()) // the player has left the board
                     return EndShow();
                 FlyStars(cell, count);
             }});
}

void UIBallMenu::FlyStars(Position cell, int count)
{
    constexpr int MostStars = 10;
    const Vec2 from = GlobalVars::cameraGame->WorldToScreen(LittleMergeLogic::Instance->GetGridPos(cell));
    // A count of 25 sends 10 stars and a count of 4 sends 4. The bar's movement comes from the
    // stored gain, so the limit doesn't change it.
    Windows().Get<UIResPanel>()->PlayCollect("ball_star", from, m_parts->strip.star, std::min(count, MostStars),
                                             {*this, [this] { PlayNextGain(); }});
}

void UIBallMenu::PlayNextGain()
{
    if (m_isPlayingGain)
        return;
    if (m_gains.empty())
        return Refresh();
    // A gain with a box stops here until its show has begun. That show flies the stars, and their
    // arrival calls this method again.
    if (m_gains.front().boxId > 0 && !IsShowing()) // another show comes first
        return;
    m_isPlayingGain = true;
    m_parts->strip.progressText->SetText(m_gains.front().text);
    m_parts->strip.MoveTo(m_gains.front().progress, {*this, [this] {
                                                         if (!m_gains.empty())
                                                             ShowRewards(m_gains.front().boxId,
                                                                         {*this, [this] { OnGainShown(); }});
                                                     }});
}

void UIBallMenu::OnGainShown()
{
    if (!m_gains.empty()) {
        // Must be read before pop_front(), as the box id belongs to the front entry.
        if (m_gains.front().boxId > 0)
            EndShow();
        m_gains.pop_front();
    }
    // Cleared before the next call, which would otherwise return at once.
    m_isPlayingGain = false;
    PlayNextGain();
}

} // namespace fernhill
