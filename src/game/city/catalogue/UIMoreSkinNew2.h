#pragma once

#include "engine/canvas/Scrolling.h"
#include "game/city/catalogue/CatalogueCells.h"
#include "ui/screen/WidePlace.h"
#include "ui/windows/UI.h"

namespace fernhill {

class VariantCell;

// The catalogue of looks: the player goes through the built groups area by area while the map follows. An owned variant
// is applied at once; a priced one is only previewed until it is bought. All state belongs to BuildingManager.
class UIMoreSkinNew2 final : public UI {
public:
    UIMoreSkinNew2();
    ~UIMoreSkinNew2() override;

    std::string GetUIName() const override { return "UIMoreSkinNew2"; }

private:
    static constexpr int NoGroup = -1;

    void OnCreate() override;
    void OnPreShow() override;
    void OnPreHide() override;
    void OnRelease() override;
    void OnBackKey() override { CloseWindow(); }
    void CloseWindow() { CloseThis(); }

    // --- Areas and buildings
    void OnScrollAreaCell(Node& cell, int index);
    void OnScrollBuildCell(Node& cell, int index);
    void RefreshBuildingGroup(int index, bool bForceRefresh);
    void RefreshLists();
    void FitBuildings();
    void RefreshSkinInfo();
    void ChooseBuilding(int group);
    void Select(int group);
    void AskToChangeMap(int group);
    void ChangeMap(int group);
    void ZoomIn();
    void ShowVariantsAfter(float seconds);
    Callback<> WhileChosen(Callback<> step); // dropped once the window hides or another building is chosen

    // --- The row of variants: UIMoreSkinNew2_Variants.cpp
    MapBuildingSaveData Record() const;
    bool IsNew(int index) const; // its board order was served, and it hasn't been tapped since
    void RefreshItems(int group);
    void CreateItem(int index);
    void LoadPreviews() const;
    void OnItemClick(int index);
    void _OnItemClick(int index, bool playAnim);
    void RefreshSelectItem();
    void OnChange();
    void Acquire(int index);
    void OnBuy(int index);
    void OnGetMore(int index);
    void OnSendTask(int index);
    void RestorTemp();

    Child<Button> m_closeBtn{this, "CloseBtn"}, m_buttonMask{this, "m_buttonMask"};
    Child<Label> m_textBuildName{this, "TextTitle"}, m_textBuildName2{this, "TextBuildName"};
    Child<RecyclingList> m_srAreas{this, "GroupListView0"}, m_srBuilds{this, "GroupListView1"};
    Child<WidePlace> m_buildings{this, "Buildings"};
    Child<Node> m_textEmpty{this, "TextEmpty"}, m_variantPanel{this, "Looks"}, m_item{this, "Item"};
    Child<Button> m_btEdit{this, "ButtonEdit"}; // does nothing: it shows whether the selected variant is owned

    int m_nSelectArea = 0;
    std::vector<int> m_groups;              // listed for that area
    int m_nSelectBuildingGroupID = NoGroup; // highlighted in the list
    int m_nSelectGroup = NoGroup;           // whose variants are shown
    int m_selIndex = 0;
    int m_choice = 0;       // counts chosen buildings and hides, for WhileChosen
    float m_sizeBefore = 0; // of the camera
    std::map<const Node*, UIMoreSkinAreaCell> m_roomInfos;
    std::map<const Node*, UIMoreSkinBuildingCell> m_buildingInfos;
    std::vector<std::unique_ptr<VariantCell>> m_items;
};

} // namespace fernhill
