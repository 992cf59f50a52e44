/*
 * Shows the round, the progress and two groups of producers, and lets the player pick one to start
 * with. Bind builds the view and gives each group a callback that carries its index. OnPreShow
 * then fills everything from BingoManager and marks a group. Until the start button is clicked the
 * choice lives in m_groupIndex alone; closing the window leaves the manager's choice untouched.
 */
#include "game/events/bingo/UIBingoSelectGroup.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board_ui/windows/UIMergeItemInfo.h"
#include "game/core/player/LocalUser.h"
#include "game/core/text/Localization.h"
#include "game/events/bingo/BingoManager.h"
#include "game/events/bingo/UIBingo.h"

namespace fernhill {

class UIBingoSelectGroup::UIGroup : public UIBase {
public:
    UIGroup(Ref<Node> node, Callback<> onSelect) : UIBase(node)
    {
        // The group doesn't know its own index; the callback from Bind carries it.
        m_buttonSelect->OnClick(onSelect);
        for (int i = 1; i <= 4; ++i)
            m_items.emplace_back(node->FindDeep("ContainerItem_" + ToText(i)));
    }

    void Refresh(const BingoConfig::BingoGroup& group)
    {
        // Takes back an earlier Hide, because the window refreshes both groups on each show and
        // only then hides the locked one.
        GetObject()->SetActive(true);
        // Four items are filled, so a group with fewer containers makes at() throw.
        for (size_t i = 0; i < m_items.size(); ++i)
            m_items[i].Refresh(group.containers.at(i));
    }
    void Hide() const { GetObject()->SetActive(false); }
    void RefreshSelect(bool isSelected) const { SetActive(m_imageSelect, isSelected); }

private:
    // One of its producers, in the highest level that the player knows.
    class UIItem : public UIBase {
    public:
        // The handler holds this item's address, so items must stay where they were built. A deque
        // keeps its elements in place when it grows at the end, which a vector wouldn't.
        explicit UIItem(Ref<Node> node) : UIBase(node) { m_buttonInfo->OnClick({this, &UIItem::OnClickInfo}); }

        void Refresh(int groupId)
        {
            // Group and level are kept for the click, so that the info window opens on the same
            // level as the icon shows.
            m_groupId = groupId;
            m_level = MergeLogic::Instance->GetMaxInfoLevel(groupId);
            SetSprite(m_imageIcon, MergeDataManager::Instance->GetItemIcon(groupId, m_level));
        }

    private:
        void OnClickInfo()
        {
            const Ref<UIMergeItemInfo> info = Windows().Get<UIMergeItemInfo>();
            // The item is set before the window is pushed, so it has its content when it appears.
            info->SetItem(m_groupId, m_level, true, false);
            Windows().PopSub(info);
        }

        Child<Image> m_imageIcon{this, "m_imageIcon"};
        Child<Button> m_buttonInfo{this, "m_buttonInfo"};
        int m_groupId = 0, m_level = 0;
    };

    Child<Button> m_buttonSelect{this, "m_buttonSelect"};
    Child<Image> m_imageSelect{this, "m_imageSelect"};
    std::deque<UIItem> m_items; // never moved
};

struct UIBingoSelectGroup::Skin : UIBase {
    using UIBase::UIBase;
    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonClose{this, "m_buttonClose"};
    Child<Button> m_buttonStart{this, "m_buttonStart"};
    Child<Label> m_textRound{this, "m_textRound"}, m_textProgress{this, "m_textProgress"};
    Child<Label> m_textLater{this, "m_textLater"}; // in the second group's place until it opens
    Child<Image> m_imageProgress{this, "m_imageProgress"}, m_imageReward{this, "m_imageReward"};
    std::deque<UIGroup> m_groups;
};

UIBingoSelectGroup::UIBingoSelectGroup() = default;
UIBingoSelectGroup::~UIBingoSelectGroup() = default;

void UIBingoSelectGroup::Bind(Ref<Node> skin)
{
    m_view = std::make_unique<Skin>(skin);
    m_view->m_buttonMask->OnClick({this, &UIBingoSelectGroup::OnBackKey});
    m_view->m_buttonClose->OnClick({this, &UIBingoSelectGroup::OnBackKey});
    m_view->m_buttonStart->OnClick({this, &UIBingoSelectGroup::OnClickStart});
    // The nodes count from 1 and the indices from 0: "Group_2" calls SetGroupIndex(1). The index
    // is captured by value, as the loop variable is gone by the time of a click.
    for (int i = 0; i < 2; ++i)
        m_view->m_groups.emplace_back(skin->FindDeep("Group_" + ToText(i + 1)),
                                      Callback<>(this, [this, i] { SetGroupIndex(i); }));
}

void UIBingoSelectGroup::OnPreShow()
{
    BingoWindow::OnPreShow();
    // Needs the groups that Bind created.
    Refresh();
    SetGroupIndex(HideMode() == WindowMode::PopSub ? m_groupIndex : 0); // a covered window keeps the choice
}

void UIBingoSelectGroup::OnClickStart()
{
    // The manager gets the choice before the card's window opens, so the window can already read
    // it.
    BingoManager::Instance->SetGroupIndex(m_groupIndex);
    Windows().Pop<UIBingo>();
}

void UIBingoSelectGroup::SetGroupIndex(int groupIndex)
{
    m_groupIndex = groupIndex;
    // Compares first and counts on afterwards, so one pass marks the chosen group and clears the
    // other. With groupIndex 1 the groups get false, then true.
    for (int i = 0; const UIGroup& group : m_view->m_groups)
        group.RefreshSelect(i++ == groupIndex);
}

void UIBingoSelectGroup::Refresh()
{
    const BingoManager& bingo = *BingoManager::Instance;
    m_view->m_textRound->SetText(bingo.GetRoundStr());
    m_view->m_imageProgress->SetFillAmount(bingo.GetProgress());
    m_view->m_textProgress->SetText(bingo.GetProgressStr());
    SetSprite(m_view->m_imageReward, bingo.GetProgressRewardIcon());

    // The skin's config must have a group for each of the two nodes, or at() throws.
    for (size_t i = 0; i < m_view->m_groups.size(); ++i)
        m_view->m_groups[i].Refresh(bingo.GetSkinConfig()->groups.at(i));
    const int secondGroupLevel = BingoConfig::Instance->secondGroupLevel;
    m_view->m_textLater->SetText(Format(Localization::Get("UI_Bingo_Later"), secondGroupLevel));
    // Must follow the loop above, whose Refresh shows both groups again. The level itself is
    // enough: with secondGroupLevel 20, a player at 19 doesn't see the second group and one at 20
    // does.
    if (LocalUser::Current()->MergeLevel() < secondGroupLevel)
        m_view->m_groups[1].Hide();
}

} // namespace fernhill
