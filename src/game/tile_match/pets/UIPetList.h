#pragma once

#include "engine/canvas/Controls.h"
#include "engine/canvas/Scrolling.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

struct PetItemConfig;

// All pets. A tap marks an unlocked one, and every way of closing selects the marked pet.
class UIPetList final : public UIWindow {
    struct UIPetCell;

    std::string GetUIName() const override { return "UIPetList"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override;

    void OnScrollCell(int index, Node& cell);
    void OnClickSelect(const PetItemConfig& pet);

    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonClose{this, "m_buttonClose"};
    Child<Button> m_buttonSelect{this, "m_buttonSelect"};
    Child<RecyclingList> m_petListView{this, "PetListView"};
    int m_selectId = 0;
};

} // namespace fernhill
