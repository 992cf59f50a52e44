#include "game/events/cards/windows/UICardGroup.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateUI.h"
#include "game/core/text/Tip.h"
#include "game/events/cards/windows/UICardHelp.h"
#include "game/events/cards/windows/UICardStar.h"
#include "ui/animation/AgileManager.h"

namespace fernhill {

namespace {
constexpr float FadeTime = 0.3f, BackdropAlpha = 0.65f;
}

UICardGroup::GroupPage::GroupPage(Ref<Node> node) : UIBase(node)
{
    for (const Child<Node>& card : cardNodes)
        cardItems.emplace_back(card);
}

void UICardGroup::OnCreate()
{
    m_pager.emplace(m_scrollView);
    m_selection = m_scrollView->OnSelected.Subscribe({this, &UICardGroup::OnSelectionChanged});
    m_drag = m_scrollView->OnDragged.Subscribe({this, [this](const Finger&) { m_isDrag = true; }});
    m_buttonBox->OnClick([] { Windows().PopSub<UICardStar>(); });
    m_buttonHelp->OnClick([] { Windows().PopSub<UICardHelp>(); });
    m_buttonCloseGroup->OnClick([this] { OnBackKey(); });
    m_buttonLeft->OnClick([this] { m_pager->Turn(-1); });
    m_buttonRight->OnClick([this] { m_pager->Turn(1); });
    m_buttonMask->OnClick([this] { HideCardItem(); });
    m_showCard.emplace(m_panelCard->Find("Card"));
    m_showCard->Tap()->SetListener({this, [this] { HideCardItem(); }});
}

void UICardGroup::UpdateData(std::span<const CardGroup> groups)
{
    m_groups = groups;
    if (m_pages.size() == groups.size())
        return;
    PutCardBack(); // m_selectCard points into a page
    for (const GroupPage& page : m_pages)
        page.GetObject()->Destroy();
    m_pages.clear();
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
    PutCardBack();
    m_isDrag = false;
    m_index = -1;
    for (int i = 0; i < int(m_pages.size()); ++i)
        RefreshView(i);
    OnSelectionChanged(m_pager->Selected());
}

void UICardGroup::OnPreHide()
{
    UI::OnPreHide();
    MarkViewed();
    m_index = -1;
}

void UICardGroup::OnBackKey()
{
    if (m_isPlaying)
        return;
    if (m_selectCard)
        HideCardItem();
    else
        CloseThis();
}

// ---- Pages

void UICardGroup::OnSelectionChanged(int index)
{
    if (index < 0 || index >= int(m_groups.size()))
        return;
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
    page.m_imageProgress->SetFillAmount(cards.GetGroupProgress(group));
    page.m_textProcess->SetText(cards.GetGroupProgressStr(group));

    const CardSeasonArchive::CardGroup* const held = cards.GetGroupArchive(group.groupId);
    for (size_t i = 0; i < page.cardItems.size(); ++i) {
        if (i < group.cards.size())
            page.cardItems[i].Refresh(group, group.cards[i], held);
        else
            page.cardItems[i].Hide();
    }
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
    if (index == m_index)
        OnBackKey();
    else
        m_pager->Turn(index - m_index);
}

// ---- The enlarged card

void UICardGroup::OnClickCard(CardView& card)
{
    if (card.IsLocked())
        Tip::Show("UI_Card_Locked");
    else
        ShowCardItem(card);
}

void UICardGroup::ShowCardItem(CardView& selectCard)
{
    if (m_isPlaying || m_selectCard)
        return;
    m_isPlaying = true;
    m_selectCard = &selectCard;
    selectCard.Hide();
    const CardGroup& group = selectCard.GetGroupConfig();
    m_showCard->Refresh(group, selectCard.GetCardConfig(), CardSeasonManager::Instance->GetGroupArchive(group.groupId));
    SetActive(m_buttonMask, true);
    m_panelCard->SetActive(true);
    Tween::Fade(m_buttonMask->GetNode(), BackdropAlpha, FadeTime);
    GameAudioManager::PlaySound("sound_card_fly");
    AgileManager::Mode2("UI_Card_Show", m_panelCard)
        ->MoveFromTo(selectCard.GetObject()->WorldPosition(), m_transCenter->WorldPosition())
        .OnAllComplete({*this, [this] { m_isPlaying = false; }})
        .Play();
}

void UICardGroup::HideCardItem()
{
    if (m_isPlaying || !m_selectCard)
        return;
    m_isPlaying = true;
    Tween::Fade(m_buttonMask->GetNode(), 0, FadeTime);
    AgileManager::Mode2("UI_Card_Hide", m_panelCard)
        ->MoveFromTo(m_transCenter->WorldPosition(), m_selectCard->GetObject()->WorldPosition())
        .OnAllComplete({*this, [this] { PutCardBack(); }})
        .Play();
}

void UICardGroup::PutCardBack()
{
    if (CardView* const card = std::exchange(m_selectCard, nullptr))
        card->Show();
    SetActive(m_buttonMask, false);
    m_panelCard->SetActive(false);
    m_isPlaying = false;
}

} // namespace fernhill
