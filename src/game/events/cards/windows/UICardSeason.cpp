/*
 * Fills the season window each time it shows and keeps its countdown running. OnPreShow hands the
 * groups to UICardGroup and gives the list a callback that fills a cell on demand. A tap on a cell
 * opens the album by index, so both windows depend on the same order of groups. The mask, the
 * close button and the back key meet in OnBackKey, which may ask a question before closing.
 */
#include "game/events/cards/windows/UICardSeason.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/core/text/Localization.h"
#include "game/events/cards/windows/UICardGroup.h"
#include "game/events/cards/windows/UICardHelp.h"
#include "game/events/cards/windows/UICardStar.h"
#include "game/hud/messages/UIMessageBox.h"

namespace fernhill {

namespace {

// Wraps one cell of the list. OnScrollGroupCell builds it anew on each call, so nothing can be
// remembered in it.
struct UIGroupItem : UIBase {
    using UIBase::UIBase;
    Child<Button> m_button{this, "m_button"};
    Child<Image> picture{this, "Picture"}, m_imageProgress{this, "m_imageProgress"};
    Child<Label> m_textName{this, "m_textName"}, m_textProcess{this, "m_textProcess"};
    Child<Node> m_imageGroupDot{this, "m_imageGroupDot"}, tick{this, "Tick"};
    Child<Label> m_textGroupDot{this, "m_textGroupDot"};
};

} // namespace

void UICardSeason::OnCreate()
{
    m_buttonMask->OnClick([this] { OnBackKey(); });
    m_buttonClose->OnClick([this] { OnBackKey(); });
    m_buttonHelp->OnClick([] { Windows().PopSub<UICardHelp>(); });
    m_buttonBox->OnClick([] { Windows().PopSub<UICardStar>(); });
}

void UICardSeason::OnPreShow()
{
    UI::OnPreShow();
    CardSeasonManager& cards = *CardSeasonManager::Instance;
    const auto groups = cards.GetCardGroups();
    cards.SetPopOpen(true);
    // Has to come before a cell can be tapped, because OpenGroup passes the album an index and no
    // groups.
    Windows().Get<UICardGroup>()->UpdateData(groups);
    m_textTitle->SetText(cards.GetSeasonName());
    ShowGroups(m_pictures);
    m_groupListView->SetCount(int(groups.size()), [this](int index, Node& cell) { OnScrollGroupCell(index, cell); });

    const float progress = cards.GetSeasonProgress();
    m_imageProgress->SetFillAmount(progress);
    m_textProcess->SetText(cards.GetSeasonProgressStr());
    // The two conditions exclude each other: at a progress of 0.99 the reward shows, from 1 on the
    // finish panel.
    m_panelReward->SetActive(progress < 1);
    m_panelFinish->SetActive(progress >= 1);
    if (const MergeRewards* const rewards = cards.GetSeasonRewards())
        ShowRewards(m_rewardItems, *rewards);
}

void UICardSeason::OnUpdate()
{
    m_textTime->SetText(CardSeasonManager::Instance->GetSeasonCountdownStr());
}

void UICardSeason::OnScrollGroupCell(int index, Node& cell)
{
    const CardSeasonManager& cards = *CardSeasonManager::Instance;
    const CardSeasonConfig::CardGroup& group = cards.GetCardGroups()[size_t(index)];
    // The cell may have shown another group before, so everything is set on each call, including a
    // tick or dot that has to go off.
    const UIGroupItem item(cell);
    const int newCards = cards.GetRemindCount(group.groupId);
    cell.SetName("GroupItem_" + ToText(group.groupId));
    SetSprite(item.picture, CardSeasonManager::GetCardGroupIcon(group.groupName));
    item.m_textName->SetText(CardSeasonManager::GetGroupName(group.groupName));
    item.m_imageProgress->SetFillAmount(cards.GetGroupProgress(group));
    item.m_textProcess->SetText(cards.GetGroupProgressStr(group));
    item.tick->SetActive(cards.GetGroupProgress(group) >= 1);
    item.m_imageGroupDot->SetActive(newCards >= 1);
    item.m_textGroupDot->SetText(ToText(newCards));
    // The index is captured by value, since the callback runs long after this call has returned.
    item.m_button->SetListener({this, [this, index] { OpenGroup(index); }});
}

void UICardSeason::OpenGroup(int index)
{
    const Ref<UICardGroup> album = Windows().Get<UICardGroup>();
    // Turned to the right page before it is shown, so that the album opens on the tapped group.
    album->JumpTo(index, 0);
    Windows().PopSub(album);
}

// A full album may be kept: whoever doesn't want to start again leaves, too. Until then this window stays below the
// question, so that nothing else opens over it.
void UICardSeason::OnBackKey()
{
    CardSeasonManager& cards = *CardSeasonManager::Instance;
    // With no restart due there is nothing to ask, and the window closes at once.
    if (!cards.NeedRestartSeason())
        return CloseThis();
    const Ref<UIMessageBox> question = Windows().Get<UIMessageBox>();
    question->SetTitle({})
        .SetTips(Localization::Get("UI_CardSeason_Restart_Tip"))
        .SetCloseButton(true)
        .SetCenterButton({cards, [&cards] { cards.RestartSeason(); }})
        .ShowMessage();
    // Tied to the hiding of the question and not to a button, so one callback covers both answers;
    // the restart itself hangs on the centre button alone.
    question->SetStateCallBack(UIWindowState::Hiding, {this, &UICardSeason::CloseThis});
}

} // namespace fernhill
