/*
 * Builds one page per map and fills it with art, a progress bar and rows of photo cards.
 * Refreshing runs downwards: RefreshCells visits the pages, RefreshView fills one page, and
 * RefreshPhoto sets a card from the saved number of copies. A tap on a card leads to Enlarge or
 * Exchange, and a successful exchange comes back to RefreshCells. Map ids and slots are positions
 * counted from 0, and photo ids are computed from both.
 */
#include "game/car/photos/UIMaterialCarBook2.h"

#include "framework/states/StateUI.h"
#include "game/car/photos/AlbumBar.h"
#include "game/core/text/Localization.h"
#include "game/core/text/Tip.h"
#include "game/core/util/NameFamily.h"
#include "game/hud/counters/UIResPanel.h"
#include "ui/screen/WideWindow.h"

namespace fernhill {

namespace {

// Each row node needs at least this many children, since RefreshView asks for children 0 to 2.
constexpr int PhotosPerRow = 3;

struct AlbumPage : UIBase {
    using UIBase::UIBase;
    Child<Image> cover{this, "Cover"}, banner{this, "ImageBG"};
    Child<Image> sky{this, "Sky"}, scene{this, "Scene"}, road{this, "Road"};
    Child<Label> name{this, "TextMapName"};
    Child<RecyclingList> rows{this, "GroupListView1"};
};

struct UIMapPhotoCell : UIBase {
    using UIBase::UIBase;
    Child<Button> m_buttonBG{this, "BG"}, m_buttonGet{this, "ButtonGet"};
    Child<Node> m_print{this, "Print"}, m_tfRed{this, "Red"};
    Child<Node> m_missing{this, "Missing"};
    Child<Image> m_imageIcon{this, "ImageIcon"}, m_imageShape{m_missing, "Shape"};
    Child<Label> m_textNum{this, "TextNum"};
};

const MapMaterialSettingData::MapInfo& MapAt(int mapID)
{
    // A map id outside the table makes at() throw instead of reading past the end.
    return MapMaterialSettingData::Instance->m_listMapInfos.at(size_t(mapID));
}

int PhotoId(int mapID, int slot)
{
    // Each map owns a block of EventsPerMap ids, and the slots start at 1 inside it. With a block
    // of 100, map 2 and slot 4 give 205.
    return mapID * MapMaterialManager::EventsPerMap + slot + 1;
}

std::string PhotoImage(int mapID, int slot)
{
    return MapMaterialManager::Instance->GetPhotoImage(PhotoId(mapID, slot));
}

// Collects the image names of all slots, whether or not the photo has been found. It reads the
// settings table and the manager, so both must exist when it is called.
NameFamily::Members AllPhotos()
{
    NameFamily::Members photos;
    for (size_t mapID = 0; mapID < MapMaterialSettingData::Instance->m_listMapInfos.size(); ++mapID) {
        for (int slot = 0; slot < MapAt(int(mapID)).m_nPhotoNum; ++slot)
            photos.push_back(PhotoImage(int(mapID), slot));
    }
    return photos;
}

// An image named "lake" gets the shape "lake_Shape", which RefreshPhoto shows while the photo is
// missing.
const NameFamily Shapes{NameFamily::Picture, "{0}_Shape", &AllPhotos};

} // namespace

void UIMaterialCarBook2::OnCreate()
{
    CarWindow::OnCreate();
    m_pager.emplace(m_scrollView);
    // Pages are added in table order, because RefreshCells takes a page's position as its map id.
    for (const MapMaterialSettingData::MapInfo& map : MapMaterialSettingData::Instance->m_listMapInfos)
        m_pager->AddPage(*m_groupCell)->SetName("GroupCell_" + ToText(map.m_id));
    m_buttonLeft->OnClick([this] { m_pager->Turn(-1); });
    m_buttonRight->OnClick([this] { m_pager->Turn(1); });
    m_enlarged.backdrop->OnClick([this] { m_enlarged.Shrink(); });
    // The choice between banner and layered view depends on the layout, so a change of layout
    // refills the pages.
    WideWindow::OnChange(*this, {this, &UIMaterialCarBook2::RefreshCells});
}

void UIMaterialCarBook2::OnPreShow()
{
    UI::OnPreShow();
    Windows().Get<UIResPanel>()->HightAll(true, true, false, false);
    // Ends an enlargement left from an earlier showing; Enlarge ignores taps on photos for as long
    // as one is shown.
    m_enlarged.PutBack();
    RefreshCells();
}

void UIMaterialCarBook2::OnPreHide()
{
    CarWindow::OnPreHide();
    Windows().Get<UIResPanel>()->HightAll(false, false, false, false);
}

// ---- The pages

void UIMaterialCarBook2::RefreshCells()
{
    for (int mapID = 0; const Ref<Node>& page : m_pager->Pages())
        RefreshView(mapID++, page);
}

void UIMaterialCarBook2::RefreshView(int mapID, Ref<Node> page)
{
    const MapMaterialSettingData::MapInfo& map = MapAt(mapID);
    const AlbumPage album(page);
    SetSprite(album.cover, DestinationArt::Cover(map.m_image));
    // Decides between the layered view of sky, scene and road and the single banner, so that only
    // one of the two gets picture names.
    const bool hasView = WideWindow::PlacesParts(*page);
    SetSprite(album.banner, hasView ? "" : map.m_image);
    SetSprite(album.sky, hasView ? DestinationArt::Sky(map.m_image) : "");
    SetSprite(album.scene, hasView ? DestinationArt::Arrival(map.m_image) : "");
    SetSprite(album.road, hasView ? DestinationArt::Road(map.m_image) : "");
    album.name->SetText(Localization::Get(map.m_key));
    AlbumBar(page, "BoxRed").Show(mapID);
    // The division rounds up: 7 photos give (7 + 2) / 3 = 3 rows, the last with one photo. The map
    // id is captured by value, since the callback can run after this method has returned.
    album.rows->SetCount((map.m_nPhotoNum + PhotosPerRow - 1) / PhotosPerRow, [this, mapID](int row, Node& cells) {
        for (int column = 0; column < PhotosPerRow; ++column)
            RefreshPhoto(mapID, row * PhotosPerRow + column, cells.Child(size_t(column)));
    });
}

void UIMaterialCarBook2::RefreshPhoto(int mapID, int slot, Ref<Node> node)
{
    constexpr float Tilts[] = {2, -1.5f, 1, -2, 0.5f};
    // The last row may have spare columns. With 7 photos, slots 7 and 8 are hidden, and the return
    // below keeps them from reading a copy count.
    node->SetActive(slot < MapAt(mapID).m_nPhotoNum);
    if (!node->IsActive())
        return;
    // A negative number means the photo is missing, 0 that it is owned with no copy to exchange,
    // and a positive number how many copies can be exchanged.
    const int copies = CarData().m_listMapPhoto[size_t(mapID)].datas[size_t(slot)];
    const UIMapPhotoCell cell(node);
    node->SetName("Photo_" + ToText(PhotoId(mapID, slot)));
    const bool isMissing = copies < 0;
    const std::string image = PhotoImage(mapID, slot);
    cell.m_missing->SetActive(isMissing);
    SetSprite(cell.m_imageShape, isMissing ? Shapes(image) : "");
    cell.m_print->SetActive(!isMissing);
    // The tilt depends on the slot alone, so a photo keeps its angle when it is refreshed: slot 7
    // takes entry 7 % 5 = 2, an angle of 1.
    cell.m_print->SetAngles({0, 0, Tilts[size_t(slot) % std::size(Tilts)]});
    SetSprite(cell.m_imageIcon, isMissing ? "" : image);
    SetActive(cell.m_buttonGet, copies > 0);
    cell.m_tfRed->SetActive(copies > 0);
    // The label gives the energy for all copies together: 3 copies at a rate of 5 read "x15".
    cell.m_textNum->SetText("x" + ToText(copies * MapMaterialSettingData::Instance->m_nPhotoTurnToEnergy));

    const Ref<Node> button = cell.m_buttonGet->GetNode(), card = cell.m_buttonBG->GetNode();
    // The listeners are set again at each refresh because a recycled node may now stand for
    // another slot.
    cell.m_buttonGet->SetListener({this, [=, this] { Exchange(mapID, slot, button); }});
    cell.m_buttonBG->SetListener({this, [=, this] { Enlarge(mapID, slot, card); }});
}

// Refreshes all cells after the flight, because the list may have been scrolled meanwhile.
void UIMaterialCarBook2::Exchange(int mapID, int slot, Ref<Node> button)
{
    // The exchange itself happens before the flight starts. When it yields no energy, there is
    // neither a flight nor a refresh.
    if (const int energy = MapMaterialManager::Instance->ExchangePhoto(mapID, slot); energy > 0) {
        Windows().Get<UIResPanel>()->PlayCollectEffect(button, MergeReward::RewardType::Heart, energy,
                                                       {this, [this] { RefreshCells(); }});
    }
}

void UIMaterialCarBook2::Enlarge(int mapID, int slot, Ref<Node> photo)
{
    if (!CarData().IsMapPhotoHave(mapID, slot))
        return Tip::Show("Key_NeedSendCar");
    // There is just one enlarged card, so filling it again would change the picture and text under
    // the photo being viewed.
    if (m_enlarged.IsShown())
        return;
    SetSprite(m_showImage, PhotoImage(mapID, slot));
    m_showText->SetText(MapMaterialManager::Instance->GetEventText(PhotoId(mapID, slot)));
    m_enlarged.Grow(photo, "sound_photo");
}

} // namespace fernhill
