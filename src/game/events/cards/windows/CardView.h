#pragma once

#include "game/events/cards/rules/CardSeasonManager.h"
#include "game/hud/rewards/UIRewardItemModule.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

// One card, in the album, enlarged or out of a package. Its node has the style `season card`.
class CardView : public UIBase {
public:
    using CardGroup = CardSeasonConfig::CardGroup;
    using CardItem = CardSeasonConfig::CardItem;

    using UIBase::UIBase;

    void Refresh(const CardGroup& cardGroup, const CardItem& cardItem,
                 const CardSeasonArchive::CardGroup* groupArchive);
    void Show() { m_uiObject->SetActive(true); }
    void Hide() { m_uiObject->SetActive(false); }

    bool IsLocked() const { return m_imageLock->IsActive(); } // the player lacks it
    void SetNew(bool isNew);
    bool IsNewItem() const { return m_imageNew->IsActive(); }
    int Star() const { return m_star; }
    const CardGroup& GetGroupConfig() const { return *m_groupConfig; }
    const CardItem& GetCardConfig() const { return *m_cardConfig; }
    const Ref<Button> Tap() const { return m_button; }

private:
    Child<Node> m_imageLock{this, "m_imageLock"};
    Child<Image> m_imageShape{this, "m_imageShape"};
    Child<Label> m_textNameLock{this, "m_textNameLock"};
    Child<Node> m_halo{this, "Halo"}, m_imageNew{this, "m_imageNew"}, m_imageCount{this, "m_imageCount"};
    Child<Image> m_imageFrame{this, "m_imageFrame"}, m_imageIcon{this, "m_imageIcon"}, m_imageName{this, "m_imageName"};
    Child<Label> m_textName{this, "m_textName"}, m_textCount{this, "m_textCount"};
    Children<Image> m_imageStars{this, "m_imageStar_", 1, 5};
    Child<Button> m_button{this, "m_button"};

    const CardGroup* m_groupConfig = nullptr;
    const CardItem* m_cardConfig = nullptr;
    int m_star = 0;
};

// Fills a row of reward slots; those without a reward are hidden, and rewards without a slot aren't shown.
void ShowRewards(const Children<UIRewardItemModule>& slots, const MergeRewards& rewards);

// The first groups of the season.
void ShowGroups(const Children<Image>& pictures);

} // namespace fernhill
