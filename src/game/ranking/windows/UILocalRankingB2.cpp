/*
 * Shows each user of the race in a lane of their own. ShowRace has RefreshRankingUsers rebuild the
 * lanes from a template row, and RefreshScores then redraws them in place. Lanes and users are
 * matched by index alone, so both lists have to keep the same order. After opening, the heads are
 * animated and the help may follow, once.
 */
#include "game/ranking/windows/UILocalRankingB2.h"

#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "game/core/text/Localization.h"

namespace fernhill {

namespace {

constexpr float HelpComesAfter = 1.5f; // seconds
constexpr int Badges = 3;
constexpr Color NameColorSelf{0.7294118f, 0.47843137f, 0.19607843f, 1};
constexpr Color NameColorOthers{0.12156863f, 0.3529412f, 0.4862745f, 1};

} // namespace

// The runner and the head card share one row node. Show sets every part for either kind of user,
// so a lane can be redrawn for somebody else.
class UILocalRankingB2::Lane final : public Runner {
public:
    explicit Lane(Ref<Node> root) : Runner(root, "Horse"), m_head(root, {.frame = "PortraitFrame"}) {}

    void Show(const UILocalRankingB2& window, const RankingUser& user)
    {
        Refresh(window.Race(), user);
        m_head.Show(user);
        m_head.Name->SetColor(user.isSelf ? NameColorSelf : NameColorOthers);
        window.SetSkinImage(*NameBg, user.isSelf ? "ranking_name" : "ranking_name2");
        window.SetSkinImage(*HorseImage, user.isSelf ? "horse_1" : "horse_2");
        window.SetSkinImage(*Ground, user.isSelf ? "lane_1" : "lane_2");
        // Places from 3 on share the third picture: place 5 gets localranking_3, while the text
        // still says 5.
        window.SetSkinImage(*RankingBg, "localranking_" + ToText(std::min(user.ranking, Badges)));
        RankingText->SetText(ToText(user.ranking));
        // Only paid places show their badge, except in develop mode, where all do.
        RankingRoot->SetActive(user.ranking <= window.Race().GetCurrentRewardUserCount() || GameApp::DevelopMode());
    }

private:
    HeadCard m_head;
    Child<Image> NameBg{this, "NameBg"}, HorseImage{this, "HorseImage"}, Ground{this, "Ground"};
    Child<Image> RankingBg{this, "RankingBg"};
    Child<Node> RankingRoot{this, "RankingRoot"};
    Child<Label> RankingText{this, "RankingText"};
};

void UILocalRankingB2::OnCreate()
{
    TrackWindow::OnCreate();
    // Places count from zero, as GetRewards takes them: the first button asks for place 0.
    for (size_t place = 0; place < m_buttonRewards.size(); ++place)
        m_buttonRewards[place]->OnClick([this, place] { ShowReward(int(place)); });
}

void UILocalRankingB2::ShowRace()
{
    const std::string description = Format("B2_UI_Desc_{0}", ScoreType());
    DescTxt->SetText(Localization::Get(description));
    ScoreTotal->SetText(ToText(Race().GetCurrentLevelMaxScore()));
    ShowLevel(*LevelTxt);
    Race().UpdateRobot();
    RefreshRankingUsers();
}

void UILocalRankingB2::RefreshRankingUsers()
{
    // The lanes refer to the rows, so they go before the rows are destroyed.
    m_RankingUsers.clear();
    DestroyChildren(m_panelItem);
    for (size_t i = 0; i < Race().CurrentData.rankingUsers.size(); ++i) {
        Node& row = m_commonCell->Copy(m_panelItem);
        row.SetActive(true);
        m_RankingUsers.push_back(std::make_unique<Lane>(row));
    }
    ForceRebuildLayout(m_panelItem); // horses are placed in the world
    RefreshScores();
}

void UILocalRankingB2::RefreshScores()
{
    const std::vector<RankingUser>& users = Race().CurrentData.rankingUsers;
    // The shorter list sets the limit, in case the number of users has changed since the lanes
    // were built. The cast relies on RefreshRankingUsers, which puts only Lane objects in the
    // list.
    for (size_t i = 0; i < std::min(users.size(), m_RankingUsers.size()); ++i)
        static_cast<Lane&>(*m_RankingUsers[i]).Show(*this, users[i]);
}

void UILocalRankingB2::AfterOpening()
{
    std::vector<Ref<Node>> rows;
    for (const std::unique_ptr<Runner>& runner : m_RankingUsers)
        rows.push_back(runner->GetObject());
    // The animations stand first in the condition, so they play even when the help was shown
    // before. The help also needs them to report success.
    if (PlayHeadAnimations(rows, "PortraitBg") && !Race().CurrentData.hasPopHelp)
        Tween::Wait(this, HelpComesAfter).OnComplete({this, [this] { ShowFirstHelp(); }});
}

// Marked as shown for good, also when the horses are moving and the help can't open.
void UILocalRankingB2::ShowFirstHelp()
{
    // The wait has passed since this was planned, so the race may be gone; then nothing is marked
    // or saved.
    if (!HasRace())
        return;
    if (CanAct() && Activite())
        Race().ShowHelp();
    Race().CurrentData.hasPopHelp = true;
    Race().Save();
}

void UILocalRankingB2::ShowReward(int place)
{
    if (HasRace())
        ShowTips(Race().GetRewards(place), m_buttonRewards[size_t(place)]->GetNode());
}

} // namespace fernhill
