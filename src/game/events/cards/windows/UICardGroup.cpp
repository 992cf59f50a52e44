/*
 * Shows the album as a carousel with one page for each group and lets a held card be enlarged.
 * UpdateData builds the pages, RefreshView fills them from the tables and the archive, and
 * OnSelectionChanged follows the carousel. m_groups and m_pages run in parallel, so one index
 * serves both, and m_index is the page on screen or -1 for none. Leaving a page, by turning or by
 * closing, marks its cards as viewed.
 */
#include "game/events/cards/windows/UICardGroup.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/core/text/Tip.h"
#include "game/events/cards/windows/UICardHelp.h"
#include "game/events/cards/windows/UICardStar.h"

namespace fernhill {

UICardGroup::GroupPage::GroupPage(Ref<Node> node) : UIBase(node)
{
    // The views live in a deque, which doesn't move its elements as it grows; the tap listeners
    // set in UpdateData hold references to them.
    for (const Child<Node>& card : cardNodes)
        cardItems.emplace_back(card);
}

void UICardGroup::OnCreate()
{
    m_pager.emplace(m_scrollView);
    m_selection = m_scrollView->OnSelected.Subscribe({this, &UICardGroup::OnSelectionChanged});
    // Any drag sets the flag, and OnClickList clears it, so the tap that ends a swipe does nothing
    // else.
    m_drag = m_scrollView->OnDragged.Subscribe({this, [this](const Finger&) { m_isDrag = true; }});
    m_buttonBox->OnClick([] { Windows().PopSub<UICardStar>(); });
    m_buttonHelp->OnClick([] { Windows().PopSub<UICardHelp>(); });
    m_buttonCloseGroup->OnClick([this] { OnBackKey(); });
    m_buttonLeft->OnClick([this] { m_pager->Turn(-1); });
    m_buttonRight->OnClick([this] { m_pager->Turn(1); });
    m_enlarged.backdrop->OnClick([this] { m_enlarged.Shrink(); });
    m_showCard.emplace(m_enlarged.card->Find("Card"));
    m_showCard->Tap()->SetListener({this, [this] { m_enlarged.Shrink(); }});
}

// Keeps a view of the groups, not a copy, so their storage must outlive its use here. Pages are
// rebuilt only if their number changes; otherwise the old ones stay, and their content is renewed
// by RefreshView.
void UICardGroup::UpdateData(std::span<const CardGroup> groups)
{
    m_groups = groups;
    if (m_pages.size() == groups.size())
        return;
    m_enlarged.PutBack(); // its small card goes with the page
    for (const GroupPage& page : m_pages)
        page.GetObject()->Destroy();
    m_pages.clear();
    // A new pager starts without the destroyed pages, so the page numbers begin at 0 again and
    // match the index each listener captures below.
    m_pager.emplace(m_scrollView);
    for (int i = 0; i < int(groups.size()); ++i) {
        GroupPage& page = m_pages.emplace_back(m_pager->AddPage(*m_groupCell));
        page.GetObject()->Get<Button>()->SetListener({this, [this, i] { OnClickList(i); }});
        for (CardView& card : page.cardItems)
            card.Tap()->SetListener({this, [this, &card] { OnClickCard(card); }});
    }
}

// Reads the selected page anew, because the list may have been turned while this window was closed.
void UICardGroup::OnPreShow()
{
    UI::OnPreShow();
    UpdateData(CardSeasonManager::Instance->GetCardGroups());
    m_enlarged.PutBack();
    m_isDrag = false;
    // With -1 the OnSelectionChanged at the end has no earlier page to mark as viewed.
    m_index = -1;
    for (int i = 0; i < int(m_pages.size()); ++i)
        RefreshView(i);
    OnSelectionChanged(m_pager->Selected());
}

void UICardGroup::OnPreHide()
{
    UI::OnPreHide();
    // Must come before the reset, since MarkViewed takes the group from m_index. The page on
    // screen at closing would otherwise never be marked.
    MarkViewed();
    m_index = -1;
}

void UICardGroup::OnBackKey()
{
    if (m_enlarged.IsShown())
        m_enlarged.Shrink();
    else
        CloseThis();
}

// ---- Pages

void UICardGroup::OnSelectionChanged(int index)
{
    if (index < 0 || index >= int(m_groups.size()))
        return;
    // The page being left is marked while m_index still points to it. Then the new one is drawn:
    // index 2 of 12 groups reads "3/12".
    MarkViewed();
    m_index = index;
    RefreshView(index);
    m_textPage->SetText(Format("{0}/{1}", index + 1, m_groups.size()));
}

void UICardGroup::MarkViewed()
{
    if (m_index >= 0)
        CardSeasonManager::Instance->RefreshCardState(m_groups[size_t(m_index)].groupId);
}

void UICardGroup::RefreshView(int index)
{
    const CardSeasonManager& cards = *CardSeasonManager::Instance;
    const CardGroup& group = m_groups[size_t(index)];
    GroupPage& page = m_pages[size_t(index)];
    page.GetObject()->SetName("GroupCell_" + ToText(group.groupId));
    SetSprite(page.m_imageIcon, CardSeasonManager::GetCardGroupIcon(group.groupName));
    page.m_textName->SetText(CardSeasonManager::GetGroupName(group.groupName));
    page.m_textTitle->SetText(page.m_textName->Text());
    page.m_imageProgress->SetFillAmount(cards.GetGroupProgress(group));
    page.m_textProcess->SetText(cards.GetGroupProgressStr(group));

    const CardSeasonArchive::CardGroup* const held = cards.GetGroupArchive(group.groupId);
    // A page has nine places. A group of 7 cards hides the last two, and cards beyond the ninth
    // have no place.
    for (size_t i = 0; i < page.cardItems.size(); ++i) {
        if (i < group.cards.size())
            page.cardItems[i].Refresh(group, group.cards[i], held);
        else
            page.cardItems[i].Hide();
    }
    // Progress is a fraction, also used to fill the bar, so 1 means the group is complete and the
    // finished panel replaces the reward.
    const bool isComplete = cards.GetGroupProgress(group) >= 1;
    page.m_panelReward->SetActive(!isComplete);
    page.m_panelFinish->SetActive(isComplete);
    ShowRewards(page.m_rewardItems, group.rewards);
}

// A tap beside the cards closes the album; a tap on a neighbouring page turns to it.
void UICardGroup::OnClickList(int index)
{
    if (std::exchange(m_isDrag, false))
        return;
    // Going through OnBackKey means an enlarged card shrinks first and the album stays open.
    // Otherwise the distance is turned: from page 2, a tap on page 4 turns by 2.
    if (index == m_index)
        OnBackKey();
    else
        m_pager->Turn(index - m_index);
}

void UICardGroup::OnClickCard(const CardView& card)
{
    if (card.IsLocked())
        return Tip::Show("UI_Card_Locked");
    if (m_enlarged.IsShown())
        return;
    const CardGroup& group = card.GetGroupConfig();
    // The large card is a view of its own, filled before it grows so that it doesn't appear with
    // the card shown last.
    m_showCard->Refresh(group, card.GetCardConfig(), CardSeasonManager::Instance->GetGroupArchive(group.groupId));
    m_enlarged.Grow(card.GetObject(), "sound_card_fly");
}

} // namespace fernhill
