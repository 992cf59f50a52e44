#include "game/city/windows/UIChangeBuilding.h"

#include "bundles/AssetBundleLoadErrors.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateObjectPool.h"
#include "framework/states/StateUI.h"
#include "game/city/buildings/Building.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/camera/MapDrag.h"
#include "game/city/windows/VariantActions.h"
#include "game/city/windows/VariantCell.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/tables/MapTables.h"
#include "game/core/text/BuildingNames.h"
#include "game/core/text/Localization.h"
#include "game/core/text/Tip.h"
#include "game/hud/map/HudManager.h"
#include "game/story/StoryManager.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

namespace {

constexpr float CameraTime = 0.45f;
constexpr float CameraTimeBuilding = 1.6f; // the player sees from near how the building grows

BuildingManager& Buildings()
{
    return *BuildingManager::Instance;
}

BuildingObjectManager& Objects()
{
    return *BuildingObjectManager::Instance;
}

} // namespace

UIChangeBuilding::UIChangeBuilding()
{
    SetBlurScene(false);
}

UIChangeBuilding::~UIChangeBuilding()
{
    m_showRoles.Drop();
}

void UIChangeBuilding::Pop(int groupId, Callback<int> cb, int nSelectItemOverShow)
{
    constexpr int RestaurantName = 2;
    if (groupId == BuildingManager::RestaurantGroup)
        return TownHub::Instance->ChangeName(RestaurantName, {});
    const Ref<UIChangeBuilding> window = Windows().Get<UIChangeBuilding>();
    window->Set(groupId, std::move(cb), false, nSelectItemOverShow);
    Windows().Pop(window);
}

void UIChangeBuilding::Set(int groupId, Callback<int> cb, bool showInStory, int nSelectItemOverShow)
{
    m_groupId = groupId;
    m_callback = std::move(cb);
    m_isShowInStory = showInStory;
    m_nSelectItemOverShow = nSelectItemOverShow;
}

std::string UIChangeBuilding::GetGroupName() const
{
    return Buildings().BuildingGroups.At(m_groupId).name;
}

MapBuildingSaveData UIChangeBuilding::Record() const
{
    return Buildings().LooksOf(m_groupId);
}

// ---- Opening and closing

void UIChangeBuilding::OnCreate()
{
    m_closeBtn->OnClick([this] { OnBackKey(); });
    m_buttonMask->OnClick([this] { OnBackKey(); });
    m_confirmBtn->OnClick([this] { OnConfirm(); });
    m_item->SetActive(false);
}

void UIChangeBuilding::OnPreShow()
{
    UI::OnPreShow();
    m_bPlayAni = m_showEffectEnd = m_isSettled = m_isBuilding = false;
    if (!m_isShowInStory)
        m_showRoles = TownHub::Instance->HideRoles();
    HudManager::Instance->Hide();
    m_ribbonEffect->SetActive(false);
    SetActive(m_closeBtn, !m_isShowInStory);
    SetActive(m_buttonMask, !m_isShowInStory);
    m_buildingName->SetText(Localization::Get(BuildingNames(m_groupId)));
    CreateCells();
    LookAtBuilding();

    const int stored = Buildings().SelectionOf(m_groupId);
    Objects().CurrentBuildingForChange(m_groupId, stored, m_isShowInStory);
    if (m_isShowInStory) {
        m_selIndex = BuildingManager::NoSelection;
        Objects().ShowBuildingForChange(m_groupId, 0, true);
        RefreshSelectItem();
    } else {
        Select(std::max(stored, 0), false);
    }
}

void UIChangeBuilding::CreateCells()
{
    const int count = Buildings().BuildingGroups.At(m_groupId).buildingCount;
    for (int i = 0; i < count; ++i) {
        VariantCell& cell = *m_items.emplace_back(VariantCell::Create(*m_item, Record(), i));
        AddClickEvent(cell.card, [this, i] { OnItemClick(i); });
        AddClickEvent(cell.buttonUnlock, [this, i] { OnBuy(i); });
        AddClickEvent(cell.buttonTip, [this, i] { OnGetMore(i); });
        AddClickEvent(cell.buttonSendTask, [this, i] { OnSendTask(i); });
    }
}

// The building and those who stand before it are in the middle of what the panel leaves free.
void UIChangeBuilding::LookAtBuilding()
{
    constexpr Vec2 BesideIt{0.64f, -0.2f}, AboveIt{0, -0.16f}; // what the camera looks at, in shares of its size
    const BuildingMark& mark = *Objects().GetBuildingMark(m_groupId);
    const Vec2 aside = ScreenAdaption::Instance->IsWide() ? BesideIt : AboveIt;
    const float size = GameNewMapSettingData::Instance->m_nMapCameraZoomWhenMoreSkinUI * MapDrag::UsualZoom();
    MapDrag& camera = *MapGlobal::MapDrag;
    m_sizeBefore = camera.GetMapCameraSize();
    camera.SetIgnoresEdge(true);
    camera.ZoomTo(size, CameraTime, {});
    camera.MoveTo(Vec2(mark.GetNode().WorldPosition()) + mark.focus + aside * size, CameraTime);
}

void UIChangeBuilding::OnShowEffectEnd()
{
    UI::OnShowEffectEnd();
    m_showEffectEnd = true;
    Objects().LoadOtherBuildingForChange(m_groupId, m_isShowInStory);
    if (const int index = std::exchange(m_nSelectItemOverShow, -1); index >= 0 && index < int(m_items.size()))
        Select(index, true);
}

void UIChangeBuilding::OnBackKey()
{
    if (!m_isShowInStory) // the story waits for a choice
        Cancel();
}

void UIChangeBuilding::Cancel()
{
    CloseThis();
    AssetBundleLoadErrors::Log("change");
}

// However the window goes, no preview stays on the map in place of the stored variant.
void UIChangeBuilding::OnPreHide()
{
    UI::OnPreHide();
    if (!BuildingObjectManager::Instance)
        return;
    if (!m_isSettled && Buildings().IsBuildingGroupUnlock(m_groupId))
        Objects().ChangeBuilding(m_groupId);
    const float time = m_isBuilding ? CameraTimeBuilding : CameraTime;
    MapGlobal::ZoomCameraTo(m_sizeBefore, time);
    if (MapGlobal::MapDrag)
        MapGlobal::MapDrag->SetIgnoresEdge(false, time);
    if (StoryManager::Instance->IsStoryMode())
        return m_showRoles.Drop();
    m_showRoles();
    HudManager::Instance->Show();
}

void UIChangeBuilding::OnRelease()
{
    for (const std::unique_ptr<VariantCell>& cell : std::exchange(m_items, {}))
        cell->Destroy();
}

// ---- Choosing

void UIChangeBuilding::OnItemClick(int index)
{
    if (!m_showEffectEnd)
        return;
    GameAudioManager::PlaySound("Button");
    if (index != m_selIndex)
        Select(index, true);
}

void UIChangeBuilding::Select(int index, bool playAnim)
{
    m_selIndex = index;
    RefreshSelectItem();
    Objects().ShowBuildingForChange(m_groupId, index, playAnim);
}

void UIChangeBuilding::RefreshSelectItem()
{
    const MapBuildingSaveData record = Record();
    for (size_t i = 0; i < m_items.size(); ++i)
        m_items[i]->Refresh(record, int(i) == m_selIndex);
    m_chooseTitle->SetActive(!record.IsPriced(m_selIndex)); // the price bubble takes its place
    m_textTip->SetActive(m_selIndex < 0);
    SetActive(m_confirmBtn, m_selIndex >= 0);
    m_confirmBtn->SetInteractable(!record.IsPriced(m_selIndex));
    MapGlobal::RefreshGround();
}

void UIChangeBuilding::OnConfirm()
{
    if (m_selIndex < 0 || m_isSettled)
        return;
    if (!Record().CanBuy(m_selIndex))
        return Tip::Show("UIChangeBuilding_CantPay");

    const bool isChange = m_selIndex != Buildings().SelectionOf(m_groupId) || m_bPlayAni;
    Buildings().ChangeBuilding(m_groupId, m_selIndex);
    const Callback<int> callback = m_callback;
    const int index = m_selIndex;
    m_isSettled = m_isShowInStory && callback; // then the story puts it on the map
    m_isBuilding = isChange;
    const bool playsUnlock = isChange && !m_isSettled;
    CloseThis();
    if (playsUnlock)
        VariantActions::PlayUnlockAnim(m_groupId, index);
    if (callback)
        callback(index);
    else if (isChange)
        VariantActions::CountChange();
}

// ---- Paying

void UIChangeBuilding::OnBuy(int index)
{
    if (index != m_selIndex || !Record().IsPriced(index) || !Record().CanBuy(index))
        return;
    Buildings().ChangeBuilding(m_groupId, m_selIndex);
    m_bPlayAni = true;
    RefreshSelectItem();
    m_items[size_t(index)]->Celebrate();
    m_ribbonEffect->SetActive(false); // starts it again
    m_ribbonEffect->SetActive(true);
    GameAudioManager::PlaySound("sound_getreward");
}

void UIChangeBuilding::OnGetMore(int index)
{
    Cancel();
    VariantActions::ShowHowToPay(m_groupId, index);
}

void UIChangeBuilding::OnSendTask(int index)
{
    if (!VariantActions::SendTask(m_groupId, index))
        return;
    m_items[size_t(index)]->PlayNewTask(Record().GetNeedItemIcon(index));
    RefreshSelectItem();
}

} // namespace fernhill
