/*
 * Lists all pets and lets the player choose one. A tap only moves the mark held in m_selectId;
 * closing the window, by button or back key, writes it to PetManager and refreshes the card.
 * Locked pets can't be marked and answer with a tip on what is missing.
 */
#include "game/tile_match/pets/UIPetList.h"

#include "framework/states/StateUI.h"
#include "game/core/player/LocalUser.h"
#include "game/core/text/Localization.h"
#include "game/core/text/Tip.h"
#include "game/tile_match/pets/PetFrame.h"
#include "game/tile_match/pets/UIPetTaskItem.h"
#include "ui/widgets/pictures/GreyGroups.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

using PetState = PetManager::PetState;

struct UIPetList::UIPetCell : UIBase {
    using UIBase::UIBase;

    void Refresh(int petId, bool isMarked) const
    {
        const PetManager& pets = *PetManager::Instance;
        const PetState state = pets.GetPetState(petId);
        const bool isLocked = state == PetState::Locked;
        frame.Show(pets.GetPetHead(petId), pets.GetPetInfo(petId));
        m_petName->SetText(pets.GetPetName(petId));
        // Cells are reused, so both cases must be set: a cell that showed a locked pet would
        // otherwise stay grey.
        GreyImageGroup& grey = *m_uiObject->Get<GreyImageGroup>();
        isLocked ? grey.ChangeToGrey() : grey.ChangeToWhite();
        m_imageLocked->SetActive(isLocked);
        m_imageMax->SetActive(state == PetState::MaxLevel);
        m_bar->SetActive(!isLocked && state != PetState::MaxLevel);
        m_imageSelect->SetActive(!isLocked && isMarked);
        // Counts everything below this pet's id, both its new mark and its unclaimed rewards.
        m_imageRedDot->SetActive(pets.GetRedDotCount({"Pet", ToText(petId)}) > 0);
    }

    PetFrame frame{this};
    Child<Label> m_petName{this, "Name"};
    Child<Node> m_bar{this, "Bar"}, m_imageSelect{this, "m_imageSelect"}, m_imageLocked{this, "m_imageLocked"};
    Child<Node> m_imageMax{this, "m_imageMax"}, m_imageRedDot{this, "m_imageRedDot"};
    Child<Button> m_buttonSelect{this, "m_buttonSelect"};
};

void UIPetList::OnCreate()
{
    for (Button* const button : {m_buttonMask.Get(), m_buttonClose.Get(), m_buttonSelect.Get()})
        button->OnClick([this] { OnBackKey(); });
}

void UIPetList::OnPreShow()
{
    // Starts from the current choice, so closing without a tap selects the same pet again.
    m_selectId = PetManager::Instance->GetPetSelected();
    m_petListView->SetCount(PetManager::Instance->GetPetCount(),
                            [this](int index, Node& cell) { OnScrollCell(index, cell); });
    m_petListView->ScrollToIndex(0);
}

void UIPetList::OnBackKey()
{
    PetManager::Instance->SetPetSelected(m_selectId);
    CloseThis();
    UIPetTaskItem::RefreshPet();
}

void UIPetList::OnScrollCell(int index, Node& cell)
{
    // The list of pointers is temporary, but the entries belong to the config table, so the
    // listener below may keep a reference to one.
    const PetItemConfig& pet = *PetManager::Instance->GetPetConfigs().at(size_t(index));
    const UIPetCell row(cell);
    row.Refresh(pet.id, pet.id == m_selectId);
    row.m_buttonSelect->SetListener({*this, [this, &pet] { OnClickSelect(pet); }});
}

void UIPetList::OnClickSelect(const PetItemConfig& pet)
{
    if (PetManager::Instance->GetPetState(pet.id) != PetState::Locked) {
        m_selectId = pet.id;
        return m_petListView->RefreshVisible();
    }
    // Two things can hold a pet back. At player level 12, one that unlocks at 20 names that level;
    // at 20 or above, the tip about the earlier pets is shown instead.
    const bool needsLevel = LocalUser::Current()->MergeLevel() < pet.unlockLevel;
    Tip::ShowText(needsLevel ? Format(Localization::Get("UI_PetUnlockLevelTips"), pet.unlockLevel)
                             : Localization::Get("UI_PetUnlockLastTips"));
}

} // namespace fernhill
