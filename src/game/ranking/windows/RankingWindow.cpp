#include "game/ranking/windows/RankingWindow.h"

#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/ranking/windows/UILocalRankingReward.h"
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
    m_isPlaying = true;
    PlayScoreChange({this, [this] {
                         Log("播放分数变化完成");
                         m_isPlaying = false;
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
        DoGetRewatrd({Binder(), [&race] {
                          if (!race.IsUserWinAll())
                              race.ShowUILevelUp();
                      }});
    } else if (race.IsRobotWin()) {
        race.DoRobotWin();
        race.ShowUIRobotWin();
    }
}

// Crediting and moving on come first, in one step: whatever happens to the windows, the reward is paid once.
void RankingWindow::DoGetRewatrd(Completion onComplete)
{
    LocalRankingManager& race = Race();
    const MergeRewards* const reward = race.GetRewards();
    if (!reward || !race.IsDecided()) {
        race.DoUserWin();
        return onComplete();
    }
    const std::string_view chest = race.Variant().chest;
    const std::string icon = Binder().GetSkinImage(Format(chest, race.GetSelf()->ranking));
    reward->Accept(race.GetRewardSource());
    race.DoUserWin();

    GameRewardManager& rewards = *GameRewardManager::Instance;
    rewards.OnAllComplete(std::move(onComplete));
    if (chest.empty())
        return rewards.Show(GameRewardManager::WindowMode::Pop);
    const Ref<UILocalRankingReward> window = Windows().Get<UILocalRankingReward>();
    window->SetIcon(icon);
    Windows().Pop(window);
}

// ---- Rows

bool RankingWindow::PlayHeadAnimations(const std::vector<Ref<Node>>& rows, std::string_view head)
{
    const bool isNeeded = Race().IsNeedShowHeadAnim();
    float delay = 0;
    for (const Ref<Node>& row : rows) {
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

// Nobody has asked for this tip, so it takes no click: the player can close the window at once, or open another tip.
void RankingWindow::ShowTipsForAWhile(const std::function<void()>& show)
{
    if (Race().IsUserWin() || Race().IsUserWinAll() || Race().IsRobotWin())
        return;
    show();
    SetActive(TipsMask, false);
    isShowTips = false;
    m_autoHide = Tween::Wait(this, TipStays).OnComplete({this, [this] { HideTips(); }});
}

void RankingWindow::HideTips()
{
    m_autoHide.Drop();
    isShowTips = false;
    ProgressRewardRoot->SetActive(false);
}

RankingWindow::RankingUser* RankingWindow::Find(LocalRankingManager& race, int id)
{
    std::vector<RankingUser>& users = race.CurrentData.rankingUsers;
    const auto user = std::ranges::find(users, id, &RankingUser::id);
    return user == users.end() ? nullptr : &*user;
}

} // namespace fernhill
