/*
 * Lists the destinations as cells, each leading to its album. OnCreate copies one template cell
 * per map in table order, and that position then serves as the map id. RefreshPage0 refills the
 * names, marks and progress bars at each showing and whenever the car's state changes.
 */
#include "game/car/photos/UIMaterialCarBook.h"

#include "framework/states/StateUI.h"
#include "game/car/photos/AlbumBar.h"
#include "game/car/photos/UIMaterialCarBook2.h"
#include "game/core/text/Localization.h"

namespace fernhill {

namespace {

struct MapCell : UIBase {
    using UIBase::UIBase;
    Child<Image> picture{this, "ImageBG"};
    Child<Label> name{this, "TextMapName"};
    Child<Button> open{this, "Button"};
    Child<Node> newPhotos{this, "NewPhotoRed"};
};

} // namespace

void UIMaterialCarBook::Open()
{
    Windows().ClearWindowStack();
    Windows().Pop<UIMaterialCarBook>();
}

void UIMaterialCarBook::OnCreate()
{
    CarWindow::OnCreate();
    for (const MapMaterialSettingData::MapInfo& map : MapMaterialSettingData::Instance->m_listMapInfos) {
        // Taken before the new cell is added, so it is that cell's own position, 0 for the first
        // map. The table check wants m_id to be one higher, so the two cannot be swapped.
        const int index = int(m_listMapCells.size());
        const MapCell cell(m_listMapCells.emplace_back(m_tfPage0_MapCell->Copy(m_tfPage0)));
        cell.GetObject()->SetName("MapCell_" + ToText(map.m_id));
        cell.GetObject()->SetActive(true);
        SetSprite(cell.picture, DestinationArt::Thumbnail(map.m_image));
        // The index is captured by value because the loop variable is gone by the time of a tap.
        AddClickEvent(cell.open, {this, [this, index] { OpenAlbum(index); }});
    }
}

void UIMaterialCarBook::OnPreShow()
{
    UI::OnPreShow();
    RefreshPage0();
}

void UIMaterialCarBook::RefreshPage0()
{
    for (size_t i = 0; i < m_listMapCells.size(); ++i) {
        const MapCell cell(m_listMapCells[i]);
        cell.name->SetText(Localization::Get(MapMaterialSettingData::Instance->m_listMapInfos.at(i).m_key));
        cell.newPhotos->SetActive(MapMaterialManager::Instance->GetAlbum(int(i)).hasNewCopies);
        AlbumBar(cell.GetObject(), "MapBookRed").Show(int(i));
    }
    AlbumBar(m_allProcessRoot, "AllMapBookRed").Show(MapMaterialManager::AllMaps);
}

void UIMaterialCarBook::OpenAlbum(int index)
{
    Windows().PopSub(Windows().Get<UIMaterialCarBook2>())->JumpTo(index, 0);
}

} // namespace fernhill
