/*
 * Draws a pet's picture, level and progress into parts found by name in the owner's layout, and
 * fills a row of reward slots. The values arrive ready-made from PetManager, so nothing is looked
 * up here.
 */
#include "game/tile_match/pets/PetFrame.h"

#include "framework/helpers/AppExtensions.h"
#include "game/hud/rewards/UIRewardItemModule.h"

namespace fernhill {

PetFrame::PetFrame(NamesChildren* owner, const char* headName)
    : m_imageBG(owner, "m_imageBG", NamesChildren::Optional),
      m_imageHead(owner, headName),
      m_imageLevel(owner, "m_imageLevel", NamesChildren::Optional),
      m_imageProgress(owner, "m_imageProgress"),
      m_textLevel(owner, "m_textLevel"),
      m_textExp(owner, "m_textExp")
{
}

void PetFrame::Show(const std::string& picture, const PetManager::LastPetInfo& pet, std::string_view levelPrefix) const
{
    const bool isGrown = pet.state == PetManager::PetState::MaxLevel;
    // The ring and the level's plate are optional in a layout, hence the tests; the other parts
    // are used unchecked.
    if (m_imageBG)
        SetSprite(m_imageBG, isGrown ? "frame_max" : "frame");
    SetSprite(m_imageHead, picture);
    if (m_imageLevel) {
        SetSprite(m_imageLevel, isGrown ? "framelevel_max" : "framelevel");
        SetActive(m_imageLevel, pet.state != PetManager::PetState::Locked);
    }
    m_textLevel->SetText(Format("{0}{1}", levelPrefix, pet.level));
    m_imageProgress->SetFillAmount(pet.progress);
    m_textExp->SetText(pet.progressStr);
}

void ShowRewards(const Children<UIRewardItemModule>& slots, std::span<const MergeReward> rewards)
{
    for (size_t i = 0; i < slots.size(); ++i) {
        // Rewards beyond the last slot are not shown: two rewards in four slots hide the last two,
        // while five would lose one.
        if (i < rewards.size())
            slots[i]->Refresh(rewards[i]);
        else
            slots[i]->SetActive(false);
    }
}

} // namespace fernhill
