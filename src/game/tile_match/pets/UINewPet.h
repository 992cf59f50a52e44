#pragma once

#include "engine/canvas/Controls.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// Announces a pet that has just unlocked. Closing it selects that pet.
class UINewPet final : public UIWindow {
public:
    void SetPetId(int id);

private:
    std::string GetUIName() const override { return "UINewPet"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnHideOver() override;
    void OnBackKey() override;

    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonClose{this, "m_buttonClose"};
    Child<Button> m_buttonClaim{this, "m_buttonClaim"};
    Child<Image> m_imagePet{this, "m_imagePet"};
    Child<Label> m_petName{this, "Name"};
    int m_petId = 1;
};

} // namespace fernhill
