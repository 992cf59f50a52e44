/*
 * Fills the window of a duel and the notice that announces it. Both take the left side from user 0
 * and the right side from user 1, so the race needs at least two users; at() throws if there are
 * fewer. The duel gives each side a head card and a runner. The notice hides the opponent, and the
 * first back key starts the scroller, which calls Reveal when it is done.
 */
#include "game/ranking/windows/UILocalRankingB1.h"

#include "framework/app/GameApp.h"
#include "game/core/text/Localization.h"

namespace fernhill {

void UILocalRankingB1::OnCreate()
{
    TrackWindow::OnCreate();
    RankingBoxBtn->OnClick([this] { OnClickRankingReward(); });
    TopBox->OnClick([this] { OnClickRankingReward(); });
}

void UILocalRankingB1::ShowRace()
{
    const std::vector<RankingUser>& users = Race().CurrentData.rankingUsers;
    HeadCard(HeadRootLeft).Show(users.at(0));
    HeadCard(HeadRootRight).Show(users.at(1));
    Race().UpdateRobot();

    const std::string target = ToText(Race().GetCurrentLevelMaxScore());
    ScoreTotalLeft->SetText(target);
    ScoreTotalRight->SetText(target);
    ShowLevel(*LevelTxt);
    m_RankingUsers.clear();
    for (const Ref<Node>& root : {Ref<Node>(LeftRoot), Ref<Node>(RightRoot)}) {
        // The number of runners made so far picks the user: 0 for LeftRoot, 1 for RightRoot. This
        // works only because the list was cleared just before.
        const RankingUser& user = users.at(m_RankingUsers.size());
        m_RankingUsers.emplace_back(std::make_unique<Runner>(root, "Car"))->Refresh(Race(), user);
    }
    const std::string tip = Format("B1_Tips_{0}", ScoreType());
    TextTips->SetText(Localization::Get(tip));
}

void UILocalRankingB1::AfterOpening()
{
    ShowTipsForAWhile([this] { OnClickRankingReward(); });
}

void UILocalRankingB1::OnClickRankingReward()
{
    if (HasRace())
        ShowTips(Race().GetRewards(0), RewardTipsOffset);
}

// ---- Notice

void UILocalRankingB1_Notice::ShowRace()
{
    RankingNotice::ShowRace();
    const std::vector<LocalRankingManager::RankingUser>& users = Race().CurrentData.rankingUsers;
    const LocalRankingManager::RankingUser& opponent = users.at(1);
    HeadCard(HeadRootLeft).Show(users.at(0));
    HeadCard(HeadRootRight).Show(opponent);

    hasShowAnim = false;
    for (const Ref<Node>& part : {Ref<Node>(VSRoot), Ref<Node>(EnemyHeadRoot), Ref<Node>(ScrollRoot)})
        part->SetActive(false);
    PortraitUnknow->SetActive(true);
    m_scroller->InitializeAvatars(LocalRankingManager::GetUserHead(opponent),
                                  LocalRankingManager::GetUserHeadFrame(opponent));
}

void UILocalRankingB1_Notice::OnBackKey()
{
    // Only the first call starts the scroll. Later ones return at once, so the key can neither
    // restart it nor close the window early. ShowRace sets the flag back.
    if (std::exchange(hasShowAnim, true))
        return;
    VSRoot->SetActive(true);
    ScrollRoot->SetActive(true);
    EnemyHeadRoot->SetActive(false);
    PortraitUnknow->SetActive(false);
    m_scroller->StartScroll({}, {this, &UILocalRankingB1_Notice::Reveal});
}

void UILocalRankingB1_Notice::Reveal()
{
    VSRoot->SetActive(false);
    ScrollRoot->SetActive(false);
    EnemyHeadRoot->SetActive(true);
    // Closes directly, because OnBackKey here never closes the window.
    CloseThis();
}

} // namespace fernhill
