/*
 * Fills the cells of the catalogue's two lists from the building data and the save. Both kinds sum
 * up their variants in a Tally, one over the built groups of an area and the other over a single
 * group, and turn it into a count and marks. Cells are refilled for other rows, so each Refresh
 * sets everything that depends on the row.
 */
#include "game/city/catalogue/CatalogueCells.h"

#include "game/core/text/Localization.h"
#include "game/core/util/NameFamily.h"

namespace fernhill {

namespace {

// An area is what one chapter mends.
NameFamily::Members Chapters()
{
    return NameFamily::Of(std::views::values(BuildingManager::Instance->m_dicRoomWithBuildingData),
                          &BuildingManager::RoomWithBuildingData::m_nChapterID);
}

const NameFamily Areas{NameFamily::Text, "Area_{0}", Chapters};

// The variants of one or more groups, summed up.
struct Tally {
    void Add(const MapBuildingSaveData& record)
    {
        const MapBuildingAllSaveData& all = BuildingManager::Instance->m_saveDataMapBuildingInfos;
        for (int i = 0; i < record.m_nNum; ++i) {
            owned += record.IsOwned(i);
            canTake |= record.CanTake(i);
            isNew |= all.GetBuildingState(record, i) == BuildingTaskState::FinishTask;
        }
    }

    int owned = 0;
    bool canTake = false, isNew = false;
};

} // namespace

void CatalogueCell::ShowMarks(bool isNew, bool canTake)
{
    m_tfNew->SetActive(isNew);
    // A cell shows one mark at most, and "New" wins.
    m_tfRed->SetActive(canTake && !isNew);
}

void UIMoreSkinAreaCell::Refresh(int index, const BuildingManager::RoomWithBuildingData& data, bool isSelected)
{
    Tally tally;
    int total = 0;
    for (const auto& [id, group] : data.m_dicMapBuildingConfigData) {
        // Groups not built yet count in the total but can't add owned variants. With groups of 3
        // and 4 variants, where just the first is built and 2 of its variants are owned, the cell
        // shows 2/7.
        total += group->buildingCount;
        if (BuildingManager::Instance->IsBuildingGroupUnlock(id))
            tally.Add(BuildingManager::Instance->LooksOf(id));
    }
    m_index = index;
    m_textName->SetText(Localization::Get(Areas(data.m_nChapterID)));
    m_imageBG->SetSprite(isSelected ? "moreskins_area_bg2" : "moreskins_area_bg1");
    m_imageProcess->SetFillAmount(float(tally.owned) / float(total));
    m_textProcess->SetText(Format("{0}/{1}", tally.owned, total));
    ShowMarks(tally.isNew, tally.canTake);
}

void UIMoreSkinBuildingCell::Refresh(int index, const MapBuildingSaveData& record, bool isSelected)
{
    Tally tally;
    tally.Add(record);
    m_index = index;
    // A group without a choice has a negative selection and shows its first variant.
    m_imageIcon->SetSprite(record.GetIamge(std::max(BuildingManager::Instance->SelectionOf(record.m_nGroupID), 0)));
    m_textSkinNum->SetText(Format("{0}/{1}", tally.owned, record.m_nNum));
    m_imageGold->SetActive(tally.owned == record.m_nNum);
    m_imageBG->SetSprite(isSelected ? "rm_c_bg4" : "rm_c_bg3");
    // The dot follows HasPayable here, not the tally's canTake as in the area cell.
    ShowMarks(tally.isNew, record.HasPayable());
}

} // namespace fernhill
