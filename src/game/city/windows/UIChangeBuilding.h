#pragma once

#include "ui/windows/UI.h"

namespace fernhill {

class VariantCell;
struct MapBuildingSaveData;

// Lets the player preview the variants of a building on the map, buy one and choose one. In a story it can only be
// left by choosing.
class UIChangeBuilding final : public UI {
public:
    UIChangeBuilding();
    ~UIChangeBuilding() override;

    // Opens it from the map; the restaurant gets the naming window instead.
    static void Pop(int groupId, Callback<int> cb = {}, int nSelectItemOverShow = -1);

    // Before it is popped. `cb` gets the confirmed variant, and then puts it on the map itself.
    void Set(int groupId, Callback<int> cb, bool showInStory, int nSelectItemOverShow = -1);

    void OnItemClick(int index);
    void OnConfirm();
    void Cancel(); // puts the stored variant back and closes

    std::string GetUIName() const override { return "UIChangeBuilding"; }

    static inline int changeBuildingCount = 0; // changes since the last upload; the catalogue counts, too

    // --- Nobody uses this yet: for a title that names the building.
    std::string GetGroupName() const;

private:
    void OnCreate() override;
    void OnPreShow() override;
    void OnShowOver() override { OnShowEffectEnd(); }
    void OnShowEffectEnd() override;
    void OnPreHide() override;
    void OnHideOver() override { OnRelease(); } // until then the cards fade with their panel
    void OnRelease() override;
    void OnBackKey() override;

    MapBuildingSaveData Record() const;
    void CreateCells();
    void LookAtBuilding();
    void Select(int index, bool playAnim);
    void RefreshSelectItem();
    void OnBuy(int index);
    void OnGetMore(int index);
    void OnSendTask(int index);

    Child<Button> m_closeBtn{this, "CloseBtn"};
    Child<Button> m_buttonMask{this, "m_buttonMask"};
    Child<Button> m_confirmBtn{this, "ConfirmBtn"};
    Child<Node> m_item{this, "Item"};
    Child<Label> m_buildingName{this, "BuildingName"};
    Child<Node> m_chooseTitle{this, "ChooseTitle"}, m_textTip{this, "TextTip"};
    Child<Node> m_ribbonEffect{this, "UIEffect_caidai"};

    int m_groupId = 0;
    Callback<int> m_callback;
    bool m_isShowInStory = false;
    int m_nSelectItemOverShow = -1;
    int m_selIndex = -1;          // the previewed variant; none in a story until the first tap
    bool m_showEffectEnd = false; // taps count from then on
    bool m_bPlayAni = false;      // a variant was bought in this opening
    bool m_isSettled = false;     // the story's callback takes over the previews
    bool m_isBuilding = false;    // closes to put another variant on the map
    float m_sizeBefore = 0;       // of the camera
    Completion m_showRoles;       // those that were hidden for this window
    std::vector<std::unique_ptr<VariantCell>> m_items;
};

} // namespace fernhill
