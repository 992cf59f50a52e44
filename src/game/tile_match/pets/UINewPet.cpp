/*
 * Shows one newly unlocked pet. The caller sets the id before popping the window; showing it marks
 * the pet as announced, and closing it selects the pet and refreshes the card.
 */
#include "game/tile_match/pets/UINewPet.h"

#include "framework/platform/GameAudioManager.h"
#include "game/tile_match/pets/PetManager.h"
#include "game/tile_match/pets/UIPetTaskItem.h"
#include "ui/animation/AgileManager.h"

namespace fernhill {

void UINewPet::OnCreate()
{
    for (Button* const button : {m_buttonMask.Get(), m_buttonClose.Get(), m_buttonClaim.Get()})
        button->OnClick([this] { OnBackKey(); });
}

void UINewPet::SetPetId(int id)
{
    m_petId = id;
    // Level 1 picks the youngest picture, as a new pet has not grown yet.
    m_imagePet->SetSprite(PetManager::Instance->GetSittingPet(1, id));
    m_petName->SetText(PetManager::Instance->GetPetName(id));
}

void UINewPet::OnPreShow()
{
    PetManager::Instance->SetNewPetClaimed(m_petId);
    GameAudioManager::PlaySound("sound_newpet");
    AgileManager::Mode2("PetArrives", m_imagePet->GetNode())->EnableRepeat().Play();
}

void UINewPet::OnBackKey()
{
    CloseThis();
    PetManager::Instance->SetPetSelected(m_petId);
    UIPetTaskItem::RefreshPet();
}

void UINewPet::OnHideOver()
{
    // Several pets may be waiting, so each closed announcement asks for the next.
    PetManager::Instance->TryPopNewPet();
}

} // namespace fernhill
