/*
 * Draws a single card from its table entry and the player's archive, and fills the rows of rewards
 * and group pictures that the card windows share. A card the archive lacks gets the locked look.
 * CardView keeps no copy of that state: IsLocked and IsNewItem read it back from the nodes Refresh
 * and SetNew switched, so those nodes carry meaning beyond their looks.
 */
#include "game/events/cards/windows/CardView.h"

#include "framework/helpers/AppExtensions.h"
#include "game/core/util/NameFamily.h"

namespace fernhill {

namespace {

constexpr int Themes = 5, MostStars = 5;
const NameFamily NamePlates{NameFamily::Picture, "card_bg{0}", NameFamily::Numbers(1, Themes)};

} // namespace

void CardView::Refresh(const CardGroup& cardGroup, const CardItem& cardItem,
                       const CardSeasonArchive::CardGroup* groupArchive)
{
    // Only the addresses are kept, so the table entries must outlive this view or its next
    // Refresh. GetGroupConfig and GetCardConfig may not be called before the first one.
    m_groupConfig = &cardGroup;
    m_cardConfig = &cardItem;
    m_star = cardItem.star;
    // Null when the player has nothing of the group, or has the group but not this card. Both
    // count as locked.
    const CardSeasonArchive::CardItem* const held = groupArchive ? groupArchive->GetCard(cardItem.cardId) : nullptr;
    const std::string name = CardSeasonManager::GetCardName(cardGroup.groupName, cardItem.cardId);
    m_imageLock->SetActive(!held);
    SetSprite(m_imageShape, held ? "" : CardSeasonManager::GetCardShape(cardGroup.groupName, cardItem.cardId));
    m_textNameLock->SetText(name);
    m_textName->SetText(name);
    SetSprite(m_imageIcon, held ? CardSeasonManager::GetCardIcon(cardGroup.groupName, cardItem.cardId) : "");
    SetSprite(m_imageFrame, cardItem.star >= MostStars ? "SeasonCard_Gold" : "SeasonCard");
    SetSprite(m_imageName, NamePlates(cardGroup.themeId));
    SetNew(held && held->state == CardSeasonArchive::New);
    // The badge counts the spare copies: 3 held shows "+2", while a single copy hides it.
    m_imageCount->SetActive(held && held->count > 1);
    m_textCount->SetText("+" + ToText(held ? held->count - 1 : 0));
    for (size_t i = 0; i < m_imageStars.size(); ++i) {
        // A card of 3 stars shows the first three nodes and hides the others; locked cards show as
        // many, with another picture.
        m_imageStars[i]->GetNode().SetActive(int(i) < cardItem.star);
        SetSprite(m_imageStars[i], held ? "card_star" : "lock_star_1");
    }
    Show();
}

void CardView::SetNew(bool isNew)
{
    m_imageNew->SetActive(isNew);
    m_halo->SetActive(isNew);
}

void ShowRewards(const Children<UIRewardItemModule>& slots, const MergeRewards& rewards)
{
    for (size_t i = 0; i < slots.size(); ++i) {
        if (i < rewards.mergeRewards.size())
            slots[i]->Refresh(rewards.mergeRewards[i]);
        else
            slots[i]->SetActive(false);
    }
}

void ShowGroups(const Children<Image>& pictures)
{
    const auto groups = CardSeasonManager::Instance->GetCardGroups();
    // Bounded by the shorter of the two: with 3 pictures and 2 groups the third picture is left as
    // it was.
    for (size_t i = 0; i < std::min(pictures.size(), groups.size()); ++i)
        SetSprite(pictures[i], CardSeasonManager::GetCardGroupIcon(groups[i].groupName));
}

} // namespace fernhill
