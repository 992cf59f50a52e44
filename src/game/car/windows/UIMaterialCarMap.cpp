/*
 * Lists the destinations as cells and lets the player choose one. A destination's position in
 * m_listMapInfos identifies it throughout: OnCreate ties it to the cell's button, Choose hands it
 * to the manager, and RefreshMaps compares it with the current choice. Pictures and times are set
 * once; names and the selection are set at each opening and after a choice.
 */
#include "game/car/windows/UIMaterialCarMap.h"

#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/city/windows/UIMaterialDetail.h"
#include "game/core/app/MessageName.h"
#include "game/core/items/GameUtils.h"
#include "game/core/text/Localization.h"

namespace fernhill {

namespace {

// A short-lived view of one cell's children, made again whenever it is needed; the window keeps
// only the nodes.
struct MapCell : UIBase {
    using UIBase::UIBase;
    Child<Label> name{this, "TextMapName"}, time{this, "TextTime"};
    Child<Image> sky{this, "ImageSky"}, scene{this, "ImageBG"}, material{this, "ImageMaterialIcon"};
    Child<Button> select{this, "ButtonSelect"}, materialTip{this, "MaterialRoot"};
    Child<Node> selected{this, "ImageSelect"};
};

} // namespace

// Prepares the tip but doesn't show it; the caller has to pop it.
Ref<UIWindow> UIMaterialCarMap::MaterialTip(const MapMaterialSettingData::MapInfo& map)
{
    const auto [group, level] = MergeDataManager::ParseMergeId(map.m_item.mergeId);
    const Ref<UIMaterialDetail> tip = Windows().Get<UIMaterialDetail>();
    tip->OpenMaterialDetail(UIMaterialDetail::TipType::Type_Material, group, level, map.m_item.type);
    return tip;
}

void UIMaterialCarMap::OnCreate()
{
    CarWindow::OnCreate();
    for (const MapMaterialSettingData::MapInfo& map : MapMaterialSettingData::Instance->m_listMapInfos) {
        // Taken before the cell is added, so it equals the cell's position: 0 for the first.
        const int index = int(m_listMaps.size());
        const MapCell cell(m_listMaps.emplace_back(m_tfMapCell->Copy(m_tfContent)));
        cell.GetObject()->SetName("MapCell_" + ToText(map.m_id));
        cell.GetObject()->SetActive(true);
        cell.time->SetText(GameUtils::GetTimeSpanStr(TimeSpan::Seconds(map.m_time)));
        SetSprite(cell.sky, DestinationArt::Sky(map.m_image));
        SetSprite(cell.scene, DestinationArt::Arrival(map.m_image));
        SetSprite(cell.material, map.m_item.GetRewardIcon());
        AddClickEvent(cell.select, {this, [this, index] { Choose(index); }});
        // Captures its own copy of the map, and no listener captures the cell, which ends with
        // this pass of the loop.
        AddClickEvent(cell.materialTip, {this, [map] { Windows().PopSub(MaterialTip(map)); }});
    }
}

void UIMaterialCarMap::OnPreShow()
{
    UI::OnPreShow();
    RefreshMaps();
}

void UIMaterialCarMap::RefreshMaps()
{
    for (size_t i = 0; i < m_listMaps.size(); ++i) {
        const MapCell cell(m_listMaps[i]);
        // Despite its name, GetSelectMapID is compared with a position here, not with an m_id.
        const bool isChosen = int(i) == MapMaterialManager::Instance->GetSelectMapID();
        cell.name->SetText(Localization::Get(MapMaterialSettingData::Instance->m_listMapInfos.at(i).m_key));
        cell.selected->SetActive(isChosen);
        SetActive(cell.select, !isChosen);
    }
}

void UIMaterialCarMap::Choose(int index)
{
    MapMaterialManager::Instance->ChangeMap(index);
    RefreshMaps();
    OnBackKey();
    // Sent after ChangeMap, so that listeners such as the lorry's cell read the new destination.
    MessageCenter::SendMessage(MessageName::ON_MaterialCarState_CHANGE);
}

} // namespace fernhill
