/*
 * Shows a timed round as a scrolling list of places and, once time is up, the player's result.
 * ShowRace reads the timeout once into m_isTimeOut, and the layout, the result panel and OnBackKey
 * all go by that value. List rows are made as the list asks for them and are reused for other
 * places. The player's row exists a second time as m_self, which RefreshSelf pins above or below
 * the list on update. Leaving the result goes from OnBackKey to TryGetReward, which asks the
 * binder for the reward.
 */
#include "game/ranking/windows/UILocalRankingB3.h"

#include "framework/helpers/AppExtensions.h"
#include "game/ranking/windows/Runner.h"

namespace fernhill {

namespace {
constexpr int Badges = 3;
}

// Serves both the list rows and the pinned row. Show has to set every part each time, because a
// reused row still carries the user it showed before.
class UILocalRankingB3::RankingCellUI final : public UIBase {
public:
    explicit RankingCellUI(Ref<Node> root)
        : UIBase(root), m_head(root, {.head = "HeadImg", .frame = "HeadFrameImg", .name = "UserNameTxt"})
    {
    }

    void Show(const UILocalRankingB3& window, int place, const RankingUser& user)
    {
        index = place;
        // Places 1 to 3 have a picture, later ones a number. The badge goes by the place in the
        // list but the chest by user.ranking, so they agree only if the users are sorted by
        // ranking.
        const bool hasBadge = place <= Badges;
        SetActive(RankBg, hasBadge);
        SetActive(RankTxt, !hasBadge);
        if (hasBadge)
            window.SetSkinImage(*RankBg, "ranking_" + ToText(place));
        RankTxt->SetText(ToText(place));
        m_head.Show(user);
        window.SetSkinImage(*Bg, user.isSelf ? "ranking_bg1" : "ranking_bg2");
        window.SetSkinImage(*ScoreBg, user.isSelf ? "ranking_bg1_2" : "ranking_bg2_2");
        window.SetSkinImage(*ScoreIcon, "pionts");
        ScoreTxt->SetText(ToText(user.score));
        SetActive(ButtonBox, window.IsPaid(user.ranking));
        if (window.IsPaid(user.ranking))
            window.SetSkinImage(*BoxImg, "chest" + ToText(user.ranking));
        ShowRobot(*GetObject(), user);
    }

    int index = 0; // the place that it shows
    Child<Button> ButtonBox{this, "ButtonBox"};
    Child<Image> BoxImg{this, "BoxImg"};

private:
    HeadCard m_head;
    Child<Image> Bg{this, "Bg"}, ScoreBg{this, "ScoreBg"}, RankBg{this, "RankBg"}, ScoreIcon{this, "ScoreIcon"};
    Child<Label> RankTxt{this, "RankTxt"}, ScoreTxt{this, "ScoreTxt"};
};

// Defined here because the unique_ptr members need the full RankingCellUI, which the header only
// declares.
UILocalRankingB3::UILocalRankingB3() = default;
UILocalRankingB3::~UILocalRankingB3() = default;

void UILocalRankingB3::OnCreate()
{
    RankingWindow::OnCreate();
    BtnFinish->OnClick([this] { OnBackKey(); });
    // Measured before ShowRace resizes anything. It subtracts from these heights, so repeated
    // calls don't shrink the list further.
    FinishRootHeight = FinishRoot->Rect()->Size().y;
    RankingRootHeight = RankingRoot->Rect()->Size().y;
    m_self = std::make_unique<RankingCellUI>(TaskCellSelf);
    AddClickEvent(m_self->ButtonBox, {this, [this] { OnClickRankingReward(*m_self); }});
}

void UILocalRankingB3::ShowRace()
{
    Race().UpdateRobot();
    m_isTimeOut = Race().IsRoundTimeout();
    RectTransform& area = *RankingRoot->Rect();
    // With heights of 900 and 200, the list gets 700 beside the result and 900 during the round.
    area.SetSizeDelta({area.SizeDelta().x, RankingRootHeight - (m_isTimeOut ? FinishRootHeight : 0)});
    ForceRebuildLayout(RankingRoot);
    RankingRootScroll->SetCount(int(Race().CurrentData.rankingUsers.size()),
                                [this](int index, Node& cell) { OnScrollRankingCell(index, cell); });
    RankingRootScroll->SetNormalizedPosition({0, 1});
    isNeedRefreshSelf = true;
    RefreshFinish();
}

void UILocalRankingB3::OnScrollRankingCell(int index, Node& cell)
{
    if (!HasRace())
        return;
    const std::vector<RankingUser>& users = Race().CurrentData.rankingUsers;
    if (index < 0 || index >= int(users.size()))
        return;
    // The list reuses its nodes, so a row belongs to a node and not to a place. The click is
    // hooked up once per row and reads the place from it when clicked. The pointer it holds stays
    // valid as the map grows, since the row itself is on the heap.
    std::unique_ptr<RankingCellUI>& row = m_RankingCellUIs[cell.Id()];
    if (!row) {
        row = std::make_unique<RankingCellUI>(cell);
        AddClickEvent(row->ButtonBox, {this, [this, shown = row.get()] { OnClickRankingReward(*shown); }});
    }
    row->Show(*this, index + 1, users[size_t(index)]);
}

void UILocalRankingB3::AfterOpening()
{
    std::vector<Ref<Node>> rows;
    for (int i = 0; i < RankingRootScroll->Count(); ++i) {
        // Places out of view have no cell and are skipped.
        if (const Ref<Node> row = RankingRootScroll->VisibleCell(i))
            rows.push_back(row);
    }
    PlayHeadAnimations(rows, "RankBgAnim");
}

void UILocalRankingB3::OnUpdate()
{
    if (HasRace())
        RefreshSelf();
    RankingWindow::OnUpdate();
}

// The player's own row stays in sight: above or below the list while it is scrolled out of view.
void UILocalRankingB3::RefreshSelf()
{
    const std::vector<RankingUser>& users = Race().CurrentData.rankingUsers;
    // If no user is the player, this equals the number of users; that counts as in view, so
    // nothing is pinned.
    const int own = int(std::ranges::find(users, true, &RankingUser::isSelf) - users.begin());
    int first = 0;
    while (first < RankingRootScroll->Count() && !RankingRootScroll->VisibleCell(first))
        ++first;
    const bool isInView = own >= int(users.size()) || RankingRootScroll->VisibleCell(own);
    // With places 3 to 7 in view, 1 is pinned at the top and 9 at the bottom.
    const Ref<Node> place = isInView      ? Ref<Node>()
                            : own < first ? Ref<Node>(TaskCellSelf_PosTop)
                                          : Ref<Node>(TaskCellSelf_PosBottom);
    // Redraws only when the pin moves or ShowRace asks for it, as the score may change while the
    // pin stays. The exchange comes first so that the flag is cleared on every pass.
    if (!std::exchange(isNeedRefreshSelf, false) && place == m_selfPlace)
        return;
    m_selfPlace = place;
    TaskCellSelf->SetActive(bool(place));
    if (!place)
        return;
    TaskCellSelf->SetWorldPosition(place->WorldPosition());
    m_self->Show(*this, own + 1, users[size_t(own)]);
}

// ---- After the round

void UILocalRankingB3::RefreshFinish()
{
    FinishRoot->SetActive(m_isTimeOut);
    SetActive(BtnFinish, m_isTimeOut);
    TimeRoot->SetActive(!m_isTimeOut);
    const RankingUser& self = *Race().GetSelf();
    const bool isPaid = IsPaid(self.ranking);
    ScoreTxt->SetText(ToText(self.score));
    FinishWithRewardRoot->SetActive(isPaid);
    FinishWithoutRewardRoot->SetActive(!isPaid);
    if (isPaid)
        SetSkinImage(*BoxImg, "chest" + ToText(self.ranking));
}

void UILocalRankingB3::OnBackKey()
{
    RankingWindow::OnBackKey();
    // Settles only if the call above has left the window inactive. Otherwise m_isTimeOut is kept
    // for the next try; the exchange stops a second payout.
    if (!Activite() && std::exchange(m_isTimeOut, false))
        TryGetReward();
}

// Closing the result settles the round, once. Every place moves on to the next one.
void UILocalRankingB3::TryGetReward()
{
    // The race is asked again, because m_isTimeOut dates from ShowRace.
    if (HasRace() && Race().IsRoundTimeout())
        Binder().DoGetRewatrd();
}

void UILocalRankingB3::OnClickRankingReward(const RankingCellUI& row)
{
    // The row counts places from 1 and GetRewards from 0, so place 1 asks for 0.
    if (HasRace())
        ShowTips(Race().GetRewards(row.index - 1), row.BoxImg->GetNode());
}

} // namespace fernhill
