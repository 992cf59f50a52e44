#pragma once

#include "game/events/cards/windows/CardView.h"
#include "game/hud/widgets/EnlargedCard.h"
#include "ui/widgets/layout/Pager.h"
#include "ui/windows/UI.h"

namespace fernhill {

// The album: one group a page, with its cards and the reward for all of them. A card can be enlarged.
class UICardGroup final : public UI {
public:
    using CardGroup = CardSeasonConfig::CardGroup;

    void UpdateData(std::span<const CardGroup> groups); // those of the season
    void JumpTo(int index, float duration) { m_pager->JumpTo(index, duration); }
    int Selected() const { return m_index; }

private:
    struct GroupPage : UIBase {
        explicit GroupPage(Ref<Node> node);

        Child<Image> m_imageIcon{this, "m_imageGroupIcon"}, m_imageProgress{this, "m_imageProgress"};
        Child<Label> m_textName{this, "m_textGroupName"}, m_textTitle{this, "m_textPageTitle"}; // on cloth, or on paper
        Child<Label> m_textProcess{this, "m_textProcess"};
        Child<Node> m_panelReward{this, "m_panelReward"}, m_panelFinish{this, "m_panelFinish"};
        Children<UIRewardItemModule> m_rewardItems{this, "RewardItem_", 1, 3};
        Children<Node> cardNodes{this, "CardItem_", 1, 9};
        std::deque<CardView> cardItems;
    };

    std::string GetUIName() const override { return "UICardGroup"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnPreHide() override;
    void OnBackKey() override;

    void OnSelectionChanged(int index);
    void MarkViewed(); // the cards of the page that was on screen
    void RefreshView(int index);
    void OnClickList(int index);

    void OnClickCard(const CardView& card);

    Child<Carousel> m_scrollView{this, "GroupListView"};
    Child<Node> m_groupCell{this, "GroupCell"};
    Child<Button> m_buttonBox{this, "m_buttonBox"}, m_buttonCloseGroup{this, "m_buttonCloseGroup"};
    Child<Button> m_buttonHelp{this, "m_buttonHelp"};
    Child<Button> m_buttonLeft{this, "m_buttonLeft"}, m_buttonRight{this, "m_buttonRight"};
    Child<Label> m_textPage{this, "m_textPage"};
    EnlargedCard m_enlarged{this, "m_buttonMask"};
    std::optional<CardView> m_showCard; // what it shows

    std::span<const CardGroup> m_groups;
    std::optional<Pager> m_pager;
    std::deque<GroupPage> m_pages;
    Subscription m_selection, m_drag;
    int m_index = -1;      // on screen
    bool m_isDrag = false; // a swipe since the last tap, which that tap only ends
};

} // namespace fernhill
