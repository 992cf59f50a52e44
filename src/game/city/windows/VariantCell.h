#pragma once

#include "engine/canvas/Controls.h"
#include "engine/canvas/Graphic.h"
#include "ui/windows/Child.h"

namespace fernhill {

struct MapBuildingSaveData;

// One variant in UIChangeBuilding or the catalogue: its card with the price tag, and the pop in which it is bought.
class VariantCell final : public NamesChildren {
public:
    VariantCell(Node& node, int index) : NamesChildren(node), m_node(node), m_index(index) {}

    // A copy of `item` at the variant's place in a centred row, with its picture and name.
    static std::unique_ptr<VariantCell> Create(Node& item, const MapBuildingSaveData& record, int index);

    Node& GetNode() const { return *m_node; }
    void Refresh(const MapBuildingSaveData& record, bool isSelected);
    void SetNew(bool isNew) { m_new->SetActive(isNew); }
    void Celebrate(); // it was bought
    void PlayNewTask(const std::string& icon);
    void Destroy() { m_node->Destroy(); }

    Child<Button> card{this, "Card"};
    Child<Button> buttonUnlock{this, "ButtonUnlock"};
    Child<Button> buttonTip{this, "ButtonTip"};
    Child<Button> buttonSendTask{this, "ButtonSendTask"};
    Child<Button> buttonTake{this, "ButtonTake", Optional}; // a free look; only the catalogue has it

private:
    void OfferFree(const MapBuildingSaveData& record);
    void RefreshPop(const MapBuildingSaveData& record);

    Ref<Node> m_node;
    int m_index;

    Child<Image> m_icon{this, "Icon"};
    Child<Label> m_name{this, "LookName"};
    Child<Node> m_select{this, "Select"}, m_unSelect{this, "UnSelect"}, m_tick{this, "Tick"};
    Child<Node> m_new{this, "ImageNew", Optional}; // only the catalogue has it
    Child<Node> m_effectIdle{this, "UIEffect_container_Idle"}, m_effectOpen{this, "UIEffect_container_open"};
    Child<Node> m_ownedRoot{this, "OwnedRoot"};
    Child<Label> m_owned{m_ownedRoot, "Text"};
    Child<Node> m_needRoot{this, "NeedRoot"};
    Child<Image> m_tagIcon{m_needRoot, "ItemIcon"};
    Child<Label> m_tagPrice{m_needRoot, "Price"};
    Child<Node> m_needPopRoot{this, "NeedPopRoot"};
    Child<Image> m_popIcon{m_needPopRoot, "ItemIcon"};
    Child<Label> m_itemNum{m_needPopRoot, "ItemNum"}, m_textNotEnough{m_needPopRoot, "TextNotEnough"};
    Child<Node> m_flyFrom{this, "PosTaskFly0"}, m_flyTo{this, "PosTaskFly1"};
};

} // namespace fernhill
