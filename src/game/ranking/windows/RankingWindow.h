#pragma once

#include "game/ranking/windows/RaceWindow.h"

namespace fernhill {

// Base of the main windows. Each opens with the scores that the player saw last, lets them move on to the present ones
// and then settles a level that is won or lost. It doesn't follow the scores while it is open.
class RankingWindow : public RaceWindow {
protected:
    using RankingUser = LocalRankingManager::RankingUser;

    void OnCreate() override;
    void OnPreShow() override;
    void OnShowOver() override;
    void OnBackKey() override;

    // --- The steps after opening
    virtual void AfterOpening() {}                           // head animations and tips
    virtual void PlayScoreChange(Completion onComplete) = 0; // runs the completion at once when no score has changed
    virtual void RefreshScores() = 0;                        // from the race's data
    virtual void CheckStateChange();                         // settles the level

    // The heads greet one after the other, once a level. False when they have done so before.
    bool PlayHeadAnimations(const std::vector<Ref<Node>>& rows, std::string_view head);
    void ShowLevel(Label& text) const; // for developers

    // --- The tip panel with a place's rewards
    bool ShowTips(const MergeRewards* rewards, Ref<Node> anchor); // false when nothing is paid
    void ShowTipsForAWhile(const std::function<void()>& show);
    void HideTips();

    virtual bool HoldsForTips() const { return true; } // the back key first closes an open tip
    bool CanAct() const { return !m_isPlaying && HasRace(); }
    static RankingUser* Find(LocalRankingManager& race, int id);

    bool m_isPlaying = false; // while scores move or a claim runs, the window stays
    bool isShowTips = false;

private:
    void SetReward(const std::vector<MergeReward>& rewards);
    void OnHelp();

    Child<Node> ProgressRewardRoot{this, "ProgressRewardRoot"}, RewardDetailRoot{this, "RewardDetailRoot"};
    Child<Node> TipsRewardGrid{this, "TipsRewardGrid"}, TipsRewardCell{this, "TipsRewardCell"};
    Child<Button> TipsMask{this, "TipsMask"}, m_btnTips{this, "BtnTips"}, m_buttonClose{this, "ButtonClose"};
    Child<Button> m_buttonMask{this, "ButtonMask", Optional};
    Tween m_autoHide;
};

} // namespace fernhill
