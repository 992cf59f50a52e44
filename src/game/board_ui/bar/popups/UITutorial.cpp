/*
 * Picks the one panel that fits the type and item set beforehand, and fills its pictures and
 * texts. OnPreShow tries the treasure type first, then the special items, then the collectable
 * ones; ShowSpecial splits the special items further by kind.
 */
#include "game/board_ui/bar/popups/UITutorial.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board_ui/bar/ItemTexts.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "game/core/util/NameFamily.h"

namespace fernhill {

namespace {

// Handed to the families below as a function instead of a finished list, because they are built at
// program start while the highest level comes from the item tables.
NameFamily::Members RefillLevels()
{
    return NameFamily::Numbers(0, MergeDataManager::Instance->GetGroupMaxLevel(ItemGroups::Refill))();
}

// The level takes the place of {0}: level 2 gives "t_add_2" for the picture and "t_add_num_2" for
// the count.
const NameFamily RefillPictures{NameFamily::Picture, "t_add_{0}", RefillLevels};
const NameFamily RefillCounts{NameFamily::Picture, "t_add_num_{0}", RefillLevels};

} // namespace

void UITutorial::OnPreShow()
{
    // Clears what an earlier showing left on. An item with neither config leaves all six panels
    // off.
    for (const Child<Node>* board :
         {&addBoard, &scissorBoard, &resBoard, &treasureBoard, &infiniteBoard, &copyCamBoard})
        (*board)->SetActive(false);

    const MergeDataManager& data = *MergeDataManager::Instance;
    if (m_type == TreasureInformation) {
        treasureBoard->SetActive(true);
    } else if (const auto* special = data.GetSpecialConfig(m_item.groupId, m_item.mergeLevel)) {
        ShowSpecial(special->item);
    } else if (const auto* resource = data.GetCollectConfig(m_item.groupId, m_item.mergeLevel)) {
        const bool isMax = m_item.mergeLevel == data.GetGroupMaxLevel(m_item.groupId);
        resBoard->SetActive(true);
        m_resImage->SetSprite(data.GetItemIcon(m_item.groupId, m_item.mergeLevel));
        m_resText->SetText(ItemTexts::Collect(*resource, m_item.groupId, isMax));
    }
}

// A kind without a branch here shows no panel. The texts are requested with isMax set, whatever
// the item's level is.
void UITutorial::ShowSpecial(MergeData::SpecialGameItem kind)
{
    using enum MergeData::SpecialGameItem;
    const int level = m_item.mergeLevel;
    if (kind == Refill) {
        addBoard->SetActive(true);
        addItemImg->SetSprite(RefillPictures(level));
        addCountImg->SetSprite(RefillCounts(level));
        addText->SetText(ItemTexts::Special(kind, level, true));
    } else if (kind == Scissor) {
        scissorBoard->SetActive(true);
    } else if (kind == CopyCam) {
        copyCamBoard->SetActive(true);
        m_copyCamText->SetText(ItemTexts::Special(kind, level, true));
    } else if (kind == InfiniteHeart) {
        infiniteBoard->SetActive(true);
        m_infiniteText->SetText(ItemTexts::Special(kind, level, true));
        // The duration is in seconds, and minutes aren't turned into hours: 5400 would read "90m".
        m_infiniteTime->SetText(ItemTexts::MinutesAndSeconds(MergeAppSettingData::Instance->infiniteEnergyDuration));
    }
}

} // namespace fernhill
