#pragma once

#include "engine/canvas/Graphic.h"
#include "game/tile_match/pets/PetManager.h"
#include "ui/windows/Child.h"

namespace fernhill {

class UIRewardItemModule;

// A pet's head in its ring, or the whole pet without one, its level and its bar. A member of the window or cell whose
// layout has these parts.
class PetFrame {
public:
    explicit PetFrame(NamesChildren* owner, const char* headName = "m_imageHead");

    void Show(const std::string& picture, const PetManager::LastPetInfo& pet, std::string_view levelPrefix = {}) const;

    Image& Head() const { return *m_imageHead; }
    Image& Bar() const { return *m_imageProgress; }
    Label& BarText() const { return *m_textExp; }

private:
    Child<Image> m_imageBG, m_imageHead, m_imageLevel, m_imageProgress;
    Child<Label> m_textLevel, m_textExp;
};

// Fills the slots in order and hides those that are left over.
void ShowRewards(const Children<UIRewardItemModule>& slots, std::span<const MergeReward> rewards);

} // namespace fernhill
