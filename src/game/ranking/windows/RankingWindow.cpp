/*
 * Runs a main window from its opening to the settled level. OnShowOver lets the scores move, and
 * the completion refreshes the rows and calls CheckStateChange, which pays a won level or moves a
 * lost one on. Meanwhile m_isPlaying keeps the back key from closing the window and makes CanAct
 * false. The tip panel is separate: isShowTips and m_autoHide belong to the tip shown last, and
 * HideTips resets both.
 */
#include "game/ranking/windows/RankingWindow.h"

#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "ui/animation/AgileManager.h"
#include "ui/animation/AnimationExtensions.h"

namespace fernhill {

namespace {
constexpr float TipStays = 2, HeadPause = 0.1f; // seconds
constexpr char HeadClip[] = "UILocalRanking_Head_Show";
}

void RankingWindow::OnCreate()
{
    TipsMask->SetListener({this, &RankingWindow::HideTips});
    m_btnTips->OnClick([this] { OnHelp(); });
    m_buttonClose->OnClick([this] { OnBackKey(); });
    if (m_buttonMask)
        m_buttonMask->OnClick([this] { OnBackKey(); });
}

void RankingWindow::OnPreShow()
{
    m_isPlaying = false; // what another window has interrupted is over
    if (HoldsForTips())
        HideTips();
    RaceWindow::OnPreShow();
}

// Also called when the window is closed while it opens.
void RankingWindow::OnShowOver()
{
    if (!HasRace() || State() != UIWindowState::Show)
        return;
    AfterOpening();
    // Set before PlayScoreChange, whose completion may run at once and clear it; set afterwards,
    // it would stay true and the back key couldn't close the window.
    m_isPlaying = true;
    PlayScoreChange({this, [this] {
                         Log("播放分数变化完成");
                         m_isPlaying = false;
                         // The race may have ended while the scores moved, so this is asked again
                         // before its data is read.
                         if (!HasRace())
                             return;
                         RefreshScores();
                         if (Activite())
                             CheckStateChange();
                     }});
}

void RankingWindow::OnBackKey()
{
    if (HasRace())
        Binder().HideHelp();
    if (m_isPlaying)
        return;
    // HideTips clears isShowTips, so its value is taken first: with a tip open, the first press
    // hides it and the second closes the window, unless HoldsForTips is false, when one press does
    // both.
    const bool hadTips = std::exchange(isShowTips, false);
    HideTips();
    if (!hadTips || !HoldsForTips())
        CloseThis();
}

void RankingWindow::OnHelp()
{
    if (CanAct())
        Race().ShowHelp();
}

// ---- The end of a level

void RankingWindow::CheckStateChange()
{
    LocalRankingManager& race = Race();
    if (race.IsUserWin()) {
        Binder().DoGetRewatrd();
    } else if (race.IsRobotWin()) {
        race.DoRobotWin();
        race.ShowUIRobotWin();
    }
}

// ---- Rows

bool RankingWindow::PlayHeadAnimations(const std::vector<Ref<Node>>& rows, std::string_view head)
{
    const bool isNeeded = Race().IsNeedShowHeadAnim();
    float delay = 0;
    for (const Ref<Node>& row : rows) {
        // The delay grows for a row without a player too, so three rows start at 0.1, 0.2 and 0.3
        // seconds by their place.
        delay += HeadPause;
        const Ref<ClipPlayer> player = FindComponent<ClipPlayer>(row, head);
        if (player && isNeeded)
            AnimationExtensions::CustomPlay(player, HeadClip).SetDelay(delay).Start();
        else if (player)
            AnimationExtensions::ResetAnimation(player, HeadClip);
    }
    if (isNeeded)
        Race().SetShowHeadAnim();
    return isNeeded;
}

void RankingWindow::ShowLevel(Label& text) const
{
    text.GetNode().SetActive(GameApp::DevelopMode());
    // Levels count from 0: the first of three shows as 1/3.
    text.SetText(Format("Level: {0}/{1}", Race().GetCurrentLevel() + 1, Race().GetMaxLevel()));
}

// ---- Tips

void RankingWindow::SetReward(const std::vector<MergeReward>& rewards)
{
    DestroyChildren(TipsRewardGrid);
    for (const MergeReward& reward : rewards) {
        Node& cell = TipsRewardCell->Copy(TipsRewardGrid);
        SetSprite(FindComponent<Image>(cell, "ExpIcon"), reward.GetRewardIcon());
        FindComponent<Label>(cell, "ExpTxt")->SetText("x" + ToText(reward.count));
        cell.SetActive(true);
    }
}

bool RankingWindow::ShowTips(const MergeRewards* rewards, Ref<Node> anchor)
{
    if (!rewards)
        return false;
    m_autoHide.Drop();
    SetReward(rewards->mergeRewards);
    ProgressRewardRoot->SetActive(true);
    SetActive(TipsMask, true);
    isShowTips = true;
    if (anchor)
        RewardDetailRoot->SetWorldPosition(anchor->WorldPosition());
    AgileManager::Mode2("UIMergeMenu_ShowTips", RewardDetailRoot)->EnableRepeat().Play();
    return true;
}

// The timer ends when the player closes the tip or opens another one.
void RankingWindow::ShowTipsForAWhile(const std::function<void()>& show)
{
    if (Race().IsUserWin() || Race().IsUserWinAll() || Race().IsRobotWin())
        return;
    show();
    // Started after show, because ShowTips drops the running timer.
    m_autoHide = Tween::Wait(this, TipStays).OnComplete({this, [this] { HideTips(); }});
}

void RankingWindow::HideTips()
{
    m_autoHide.Drop();
    isShowTips = false;
    ProgressRewardRoot->SetActive(false);
    SetActive(TipsMask, false);
}

// Points into the race's own list, so a write changes the race, and it holds only until that list
// changes. Null for an unknown id.
RankingWindow::RankingUser* RankingWindow::Find(LocalRankingManager& race, int id)
{
    std::vector<RankingUser>& users = race.CurrentData.rankingUsers;
    const auto user = std::ranges::find(users, id, &RankingUser::id);
    return user == users.end() ? nullptr : &*user;
}

} // namespace fernhill
