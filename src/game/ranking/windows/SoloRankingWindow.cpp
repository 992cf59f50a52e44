/*
 * Draws one player's score as text and as a bar, and counts it up when it changes. RefreshScores
 * draws oldScore, not score, so a gain stays hidden until PlayScoreChange runs; that tweens from
 * oldScore to score and then stores the end value in oldScore. UILocalRankingA1 builds on this
 * with a stage label and the reward for the level.
 */
#include "game/ranking/windows/SoloRankingWindow.h"

#include "engine/base/errors/Log.h"
#include "framework/helpers/AppExtensions.h"
#include "game/core/text/Localization.h"

namespace fernhill {

namespace {
constexpr float CountTime = 1; // seconds
}

void SoloRankingWindow::ShowScore(int score)
{
    ScoreText->SetText(Format("{0}/{1}", score, Race().GetCurrentLevelMaxScore()));
    Progerss->SetValue(Race().GetScoreProgress(score));
}

void SoloRankingWindow::RefreshScores()
{
    ShowScore(Self().oldScore);
}

void SoloRankingWindow::PlayScoreChange(Completion onComplete)
{
    const int from = Self().oldScore, to = Self().score;
    // onComplete has to run on this path too, and here it runs before the method returns.
    if (from == to) {
        engine::Log::Info("LocalRankingManager", "不需播放");
        return onComplete();
    }
    // From 10 to 30 a step of 19.6 is shown as 20. Both ends are read once, so a score that
    // changes meanwhile is left for the next call. The race is checked at each step and at the
    // end, but onComplete runs even without one.
    Tween::Value(
        this, [from] { return float(from); },
        [this](float score) {
            if (HasRace())
                ShowScore(int(std::lround(score)));
        },
        float(to), CountTime)
        .SetEase(Ease::InOutQuad)
        .OnComplete({this, [this, to, onComplete = std::move(onComplete)]() mutable {
                         if (HasRace())
                             Race().GetSelf()->oldScore = to;
                         onComplete();
                     }});
}

// ---- A1

void UILocalRankingA1::OnCreate()
{
    SoloRankingWindow::OnCreate();
    RankingBoxBtn->OnClick([this] { OnClickRankingReward(); });
}

void UILocalRankingA1::ShowRace()
{
    // The current level counts from zero: with 5 levels, 2 is shown as 3/5, and 5 stays at 5/5.
    const int level = std::min(Race().GetCurrentLevel() + 1, Race().GetMaxLevel());
    LevelTxt->SetText(Format("{0} {1}/{2}", Localization::Get("UI_Stage"), level, Race().GetMaxLevel()));
    TextTips->SetText(Binder().GetSkinStr("UI_help1")); // names what counts, as the help does
    Race().UpdateRobot();
    RefreshScores();
}

void UILocalRankingA1::RefreshScores()
{
    SoloRankingWindow::RefreshScores();
    const bool hasWonAll = Race().IsUserWinAll();
    RewardCell->SetActive(!hasWonAll);
    RewardFinal->SetActive(hasWonAll);
    // Without a reward, RewardIcon keeps the picture it had.
    const MergeRewards* const reward = Race().GetRewards();
    if (reward && !reward->mergeRewards.empty())
        SetSprite(RewardIcon, reward->mergeRewards.front().GetRewardIcon());
}

void UILocalRankingA1::AfterOpening()
{
    ShowTipsForAWhile([this] { OnClickRankingReward(); });
}

void UILocalRankingA1::OnClickRankingReward()
{
    // Levels count from zero here, so with 5 of them this asks for level 4, whatever level the
    // player is on.
    if (HasRace())
        ShowTips(Race().GetRewards(Race().GetMaxLevel() - 1, 0), nullptr);
}

} // namespace fernhill
