#pragma once

#include "engine/canvas/Controls.h"
#include "engine/canvas/Graphic.h"
#include "game/city/buildings/BuildingManager.h"
#include "ui/windows/Child.h"

namespace fernhill {

// What both lists of the catalogue have on a cell: its button, its background and two marks.
class CatalogueCell : public NamesChildren {
public:
    explicit CatalogueCell(Node& node) : NamesChildren(node), m_button(node.Get<Button>()), m_imageBG(node.Get<Image>())
    {
    }

    int m_index = 0; // the row that it shows now
    Ref<Button> m_button;

protected:
    void ShowMarks(bool isNew, bool canTake); // "New" hides the red dot

    Ref<Image> m_imageBG;

private:
    Child<Node> m_tfRed{this, "ImageRed"}, m_tfNew{this, "ImageNew"};
};

// An area, with how many of its variants the player owns.
class UIMoreSkinAreaCell final : public CatalogueCell {
public:
    using CatalogueCell::CatalogueCell;
    void Refresh(int index, const BuildingManager::RoomWithBuildingData& data, bool isSelected);

private:
    Child<Label> m_textName{this, "TextAreaName"}, m_textProcess{this, "ProcessText"};
    Child<Image> m_imageProcess{this, "ProcessMask"};
};

// A built group, in its chosen variant.
class UIMoreSkinBuildingCell final : public CatalogueCell {
public:
    using CatalogueCell::CatalogueCell;
    void Refresh(int index, const MapBuildingSaveData& record, bool isSelected);

private:
    Child<Image> m_imageIcon{this, "ImageIcon"};
    Child<Node> m_imageGold{this, "ImageGold"};
    Child<Label> m_textSkinNum{this, "TextSkinNum"};
};

} // namespace fernhill
