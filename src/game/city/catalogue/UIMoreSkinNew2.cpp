/*
 * Runs the catalogue window: its two lists, the camera and the trips between maps. Choosing an
 * area lists its built groups with several looks and goes on to choose one of them. Select records
 * the choice and clears the old row of variants, then the map moves to the building, and the new
 * row follows after a short delay. These steps finish later, so they are wrapped in WhileChosen,
 * which drops them when the choice counter has moved on. The counter must therefore be raised
 * before a new step is wrapped.
 */
#include "game/city/catalogue/UIMoreSkinNew2.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/map/camera/MapDrag.h"
#include "game/city/windows/VariantCell.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/core/device/DeviceServices.h"
#include "game/core/states/MapState.h"
#include "game/core/tables/MapTables.h"
#include "game/core/text/BuildingNames.h"
#include "game/core/text/Localization.h"
#include "game/hud/map/HudManager.h"
#include "game/hud/messages/UIMessageBox.h"
#include "ui/screen/WideWindow.h"

namespace fernhill {

namespace {

using Area = BuildingManager::RoomWithBuildingData;

constexpr float ZoomTime = 0.1f, RowDelay = 0.1f, RowDelayOnNewMap = 2, OpeningReplayDelay = 0.5f; // seconds

const std::map<int, Area>& Areas()
{
    return BuildingManager::Instance->m_dicRoomWithBuildingData;
}

bool IsBuilt(int group)
{
    return BuildingManager::Instance->IsBuildingGroupUnlock(group);
}

int LoadedMap()
{
    return MultiMapManager::Instance->GetCurrentMapIndex();
}

int MapOf(int group)
{
    return BuildingManager::Instance->BuildingGroups.At(group).m_mapID;
}

bool IsOnLoadedMap(int group)
{
    return MapOf(group) == LoadedMap();
}

// Up to the last one in which something was built.
int OpenAreaCount()
{
    // The first area is listed even when nothing is built. With buildings in areas 0, 1 and 3 the
    // count is 4, so area 2 is listed too. Rows are looked up by index in the map of areas, so its
    // keys must run from 0 without gaps.
    int count = 1;
    for (const auto& [key, area] : Areas()) {
        if (std::ranges::any_of(area.m_dicMapBuildingConfigData, [](const auto& e) { return IsBuilt(e.first); }))
            count = key + 1;
    }
    return count;
}

// An area may lie on two maps: a chapter can begin on one and go on on the next.
int LastAreaOnLoadedMap(int areaCount)
{
    int last = 0;
    for (const auto& [key, area] : Areas()) {
        // Groups not built yet count as well. The result is 0 when no listed area touches this
        // map.
        if (key < areaCount &&
            std::ranges::any_of(area.m_dicMapBuildingConfigData, [](const auto& e) { return IsOnLoadedMap(e.first); }))
            last = key;
    }
    return last;
}

// The buildings that have several looks.
std::vector<int> ListedGroups(const Area& area)
{
    std::vector<int> groups;
    for (const auto& [id, group] : area.m_dicMapBuildingConfigData) {
        if (IsBuilt(id) && group->buildingCount > 1)
            groups.push_back(id);
    }
    return groups;
}

// The index of the first group that needs no change of map; 0 when all do.
int FirstToShow(const std::vector<int>& groups)
{
    const auto here = std::ranges::find_if(groups, &IsOnLoadedMap);
    return here == groups.end() ? 0 : int(here - groups.begin());
}

} // namespace

UIMoreSkinNew2::UIMoreSkinNew2()
{
    SetBlurScene(false);
}

// Defined here because the header only declares VariantCell, and destroying the unique_ptrs in
// m_items needs the full type.
UIMoreSkinNew2::~UIMoreSkinNew2() = default;

// ---- Opening and closing

void UIMoreSkinNew2::OnCreate()
{
    m_closeBtn->OnClick([this] { CloseWindow(); });
    m_buttonMask->OnClick([this] { CloseWindow(); });
    m_srAreas->SetVertical(false);
    m_item->SetActive(false);
    WideWindow::OnChange(*this, {this, &UIMoreSkinNew2::FitBuildings});
}

void UIMoreSkinNew2::OnPreShow()
{
    UI::OnPreShow();
    const bool isEditing = DebugSwitch::Instance->SkinNewUIWithEdit;
    SetActive(m_buttonMask, !isEditing);
    SetActive(m_textBuildName2, isEditing);
    HudManager::Instance->Hide();
    // Must be read before ZoomIn changes it; OnPreHide zooms back to this size.
    m_sizeBefore = MapGlobal::MapDrag->GetMapCameraSize();

    Select(NoGroup);
    const int areaCount = OpenAreaCount();
    // Set before the list is filled, since each cell compares its index with it to show the
    // highlight.
    m_nSelectArea = LastAreaOnLoadedMap(areaCount);
    m_srAreas->SetCount(areaCount, [this](int index, Node& cell) { OnScrollAreaCell(cell, index); });
    m_srAreas->ScrollToIndex(m_nSelectArea);
    // Forced, because the area is already stored as the selected one and would otherwise be
    // skipped.
    RefreshBuildingGroup(m_nSelectArea, true);
    ZoomIn();
    // Plays the selected variant's animation once more if its row is there by then. Choosing
    // another building within this half second drops the replay.
    Timer::AddDelayFunc(OpeningReplayDelay, WhileChosen([this] {
                            if (m_nSelectGroup != NoGroup)
                                _OnItemClick(m_selIndex, true);
                        }));
}

void UIMoreSkinNew2::OnPreHide()
{
    constexpr float ZoomBackTime = 0.45f;
    UI::OnPreHide();
    // Drops the pending steps, so that no row of variants appears after the window has gone.
    ++m_choice;
    // The arrival callback of a trip would unlock the input, but the line above has just dropped
    // it.
    UnLockEvent();
    RestorTemp();
    MapGlobal::ZoomCameraTo(m_sizeBefore, ZoomBackTime);
    if (HudManager::Instance && !TownHub::Instance->IsStoryMode())
        HudManager::Instance->Show();
}

// ---- The lists

void UIMoreSkinNew2::OnScrollAreaCell(Node& node, int index)
{
    // The list hands the same node out again for other rows. Each node gets its cell and its click
    // handler once, so a tap isn't handled twice. The handler reads m_index at the time of the tap
    // to find the row shown then, and its reference holds because std::map doesn't move its
    // entries.
    const auto [entry, isFirstUse] = m_roomInfos.try_emplace(&node, node);
    UIMoreSkinAreaCell& cell = entry->second;
    if (isFirstUse)
        AddClickEvent(cell.m_button, [this, &cell] { RefreshBuildingGroup(cell.m_index, false); });
    cell.Refresh(index, Areas().at(index), index == m_nSelectArea);
}

void UIMoreSkinNew2::OnScrollBuildCell(Node& node, int index)
{
    const auto [entry, isFirstUse] = m_buildingInfos.try_emplace(&node, node);
    UIMoreSkinBuildingCell& cell = entry->second;
    if (isFirstUse)
        AddClickEvent(cell.m_button, [this, &cell] { ChooseBuilding(m_groups.at(size_t(cell.m_index))); });
    const int group = m_groups.at(size_t(index));
    cell.Refresh(index, BuildingManager::Instance->LooksOf(group), group == m_nSelectBuildingGroupID);
}

void UIMoreSkinNew2::RefreshBuildingGroup(int index, bool bForceRefresh)
{
    if (index == m_nSelectArea && !bForceRefresh)
        return;
    m_nSelectArea = index;
    m_srAreas->RefreshVisible();
    m_groups = ListedGroups(Areas().at(index));
    m_srBuilds->SetCount(int(m_groups.size()), [this](int row, Node& cell) { OnScrollBuildCell(cell, row); });
    m_textEmpty->SetActive(m_groups.empty());
    // Comes after SetCount because it measures the height of the filled list.
    FitBuildings();
    const int first = FirstToShow(m_groups);
    m_srBuilds->ScrollToIndex(first);
    ChooseBuilding(m_groups.empty() ? NoGroup : m_groups[size_t(first)]);
}

// On a landscape screen the list ends below its last building.
void UIMoreSkinNew2::FitBuildings()
{
    constexpr float Frame = 22, Empty = 300;
    m_buildings->Refresh();
    if (!ScreenAdaption::Instance->IsWide())
        return;
    RectTransform& rect = *m_buildings->GetNode().Rect();
    // Content 300 high makes the panel 322 high if it has that much room; longer content leaves
    // the panel at its own height and scrolls.
    const float rows = m_groups.empty() ? Empty : m_srBuilds->Content()->Rect()->Size().y + Frame;
    rect.SetSize({rect.Size().x, std::min(rect.Size().y, rows)});
}

void UIMoreSkinNew2::RefreshLists()
{
    m_srAreas->RefreshVisible();
    m_srBuilds->RefreshVisible();
}

void UIMoreSkinNew2::RefreshSkinInfo()
{
    // NoGroup isn't a group, so the title falls back to the general one.
    const BuildingGroupData* const group = BuildingManager::Instance->BuildingGroups.Find(m_nSelectBuildingGroupID);
    m_textBuildName->SetText(group ? Localization::Get(BuildingNames(group->id)) : Localization::Get("HUD_Looks"));
    m_textBuildName2->SetText(group ? group->name : "");
    if (group && DebugSwitch::Instance->SkinNewUIWithEdit)
        ClipboardHelper::Copy(group->name);
}

// ---- Going to a building

// One on another map is only chosen when the player agrees to the trip.
void UIMoreSkinNew2::ChooseBuilding(int group)
{
    // Nothing is selected yet on this path. Until the player agrees, the earlier building stays
    // highlighted and keeps its row.
    if (group != NoGroup && !IsOnLoadedMap(group))
        return AskToChangeMap(group);
    Select(group);
    if (group != NoGroup)
        MapState::ChangeMapAndFindBuilding(group, WhileChosen([this] { ShowVariantsAfter(RowDelay); }), LoadedMap());
}

void UIMoreSkinNew2::Select(int group)
{
    // Makes the steps wrapped for the earlier choice void, even when the same group is chosen
    // again.
    ++m_choice;
    m_nSelectBuildingGroupID = group;
    RefreshSkinInfo();
    m_srBuilds->RefreshVisible();
    // Clears the row of m_nSelectGroup, which is still the previous group here. The new group
    // takes that place in RefreshItems.
    RestorTemp();
    m_variantPanel->SetActive(group != NoGroup && IsOnLoadedMap(group));
}

void UIMoreSkinNew2::AskToChangeMap(int group)
{
    Windows()
        .Get<UIMessageBox>()
        ->SetTitle(Localization::Get("Key_UIMoreSkinChangeMapTitle"))
        .SetTips(Format(Localization::Get("Key_UIMoreSkinChangeMapTip"), Localization::Get(BuildingNames(group))))
        .SetLeftButton(nullptr)
        .SetRightButton(WhileChosen([this, group] { ChangeMap(group); }))
        .ShowMessage();
}

void UIMoreSkinNew2::ChangeMap(int group)
{
    // Must come before the callback is wrapped: Select raises the counter, and a callback made
    // earlier would be dropped on arrival.
    Select(group);
    // Input stays locked until arrival or until the window hides.
    LockEvent();
    const Callback<> arrive = WhileChosen([this] {
        UnLockEvent();
        ZoomIn(); // a new map starts at its default zoom
        ShowVariantsAfter(RowDelayOnNewMap);
    });
    MapState::ChangeMapAndFindBuilding(group, arrive, MapOf(group));
}

// Centres the building again: the wider view had to stop at the map's edge.
void UIMoreSkinNew2::ZoomIn()
{
    const auto centre = WhileChosen([this] {
        // Passes no callback, since the row is built by the choice itself and a second call of
        // RefreshItems would add its cards twice.
        if (m_nSelectBuildingGroupID != NoGroup && IsOnLoadedMap(m_nSelectBuildingGroupID))
            MapState::ChangeMapAndFindBuilding(m_nSelectBuildingGroupID, {}, LoadedMap());
    });
    MapGlobal::ZoomCameraTo(GameNewMapSettingData::Instance->m_nMapCameraZoomWhenMoreSkinUI, ZoomTime, centre);
}

void UIMoreSkinNew2::ShowVariantsAfter(float seconds)
{
    Timer::AddDelayFunc(seconds, WhileChosen([this] { RefreshItems(m_nSelectBuildingGroupID); }));
}

Callback<> UIMoreSkinNew2::WhileChosen(Callback<> step)
{
    // The counter is copied now and compared when the step runs. A step wrapped at 4 is dropped
    // once Select or OnPreHide has made it 5.
    return {*this, [this, step, choice = m_choice] {
                if (choice == m_choice)
                    step();
            }};
}

} // namespace fernhill
