/*
 * Builds the row of variants for the building on show and carries out what the player does with
 * it. RefreshItems makes a card for each variant and selects the chosen one. A tap then either
 * applies an owned variant through OnChange or just previews it on the map, and paying goes
 * through Acquire. RestorTemp ends the row and draws the saved choice again, so a preview that
 * wasn't bought leaves no trace.
 */
#include "framework/platform/GameAudioManager.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/catalogue/UIMoreSkinNew2.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/windows/VariantActions.h"
#include "game/city/windows/VariantCell.h"

namespace fernhill {

namespace {

int ChosenVariant(int group)
{
    return std::max(BuildingManager::Instance->SelectionOf(group), 0);
}

} // namespace

MapBuildingSaveData UIMoreSkinNew2::Record() const
{
    return BuildingManager::Instance->LooksOf(m_nSelectGroup);
}

bool UIMoreSkinNew2::IsNew(int index) const
{
    return BuildingManager::Instance->m_saveDataMapBuildingInfos.GetBuildingState(Record(), index) ==
           BuildingTaskState::FinishTask;
}

// ---- The row

void UIMoreSkinNew2::RefreshItems(int group)
{
    // Set first, because Record and LoadPreviews read it. The row must be empty here, as
    // CreateItem appends; Select has cleared it through RestorTemp.
    m_nSelectGroup = group;
    m_variantPanel->SetActive(true);
    LoadPreviews();
    for (int i = 0; i < Record().m_config->buildingCount; ++i)
        CreateItem(i);
    // Comes last, since it refreshes the finished cards. The variant is the chosen one already, so
    // this shows it without saving anything.
    _OnItemClick(ChosenVariant(group), true);
}

void UIMoreSkinNew2::CreateItem(int index)
{
    constexpr float BubbleFollows =
        0.5f; // the wide price bubble moves only this share with its card, to stay on screen
    VariantCell& cell = *m_items.emplace_back(VariantCell::Create(*m_item, Record(), index));
    const Ref<Node> bubble = Find("Bubble", cell.GetNode());
    // The bubble's position is relative to its card. A card at x = 200 gets its bubble at -100,
    // which is 100 in the row, half as far out.
    bubble->SetPosition({(BubbleFollows - 1) * cell.GetNode().Position().x, bubble->Position().y});
    AddClickEvent(cell.card, [this, index] { OnItemClick(index); });
    AddClickEvent(cell.buttonUnlock, [this, index] { OnBuy(index); });
    AddClickEvent(cell.buttonTake, [this, index] { OnBuy(index); });
    AddClickEvent(cell.buttonTip, [this, index] { OnGetMore(index); });
    AddClickEvent(cell.buttonSendTask, [this, index] { OnSendTask(index); });
}

void UIMoreSkinNew2::LoadPreviews() const
{
    BuildingObjectManager::Instance->CurrentBuildingForChange(m_nSelectGroup, ChosenVariant(m_nSelectGroup), false);
    BuildingObjectManager::Instance->LoadOtherBuildingForChange(m_nSelectGroup, false);
}

// Removes the row, and leaves the chosen variant on the map in place of the previews.
void UIMoreSkinNew2::RestorTemp()
{
    constexpr float RedrawTime = 5;
    OnRelease();
    // Forgetting the group makes a second call harmless: it finds no cards and returns below.
    const int group = std::exchange(m_nSelectGroup, NoGroup);
    if (group == NoGroup || !BuildingObjectManager::Instance)
        return;
    MapGlobal::RefreshGround(RedrawTime);
    // Takes the variant from the save, not from m_selIndex, which may be a mere preview.
    BuildingObjectManager::Instance->ChangeBuilding(group, ChosenVariant(group));
}

void UIMoreSkinNew2::OnRelease()
{
    for (const std::unique_ptr<VariantCell>& cell : std::exchange(m_items, {}))
        cell->Destroy();
}

// ---- Choosing

void UIMoreSkinNew2::OnItemClick(int index)
{
    GameAudioManager::PlaySound("Button");
    // Tested before the index is compared, so that a new variant can be taken even when its card
    // is already selected.
    if (IsNew(index))
        Acquire(index);
    else if (index != m_selIndex)
        _OnItemClick(index, true);
}

void UIMoreSkinNew2::_OnItemClick(int index, bool playAnim)
{
    m_selIndex = index;
    // With variant 0 chosen and 2 owned, selecting 2 saves it at once. Selecting 3, which isn't
    // owned, shows it and leaves the save alone, as does selecting 0 again.
    if (index != ChosenVariant(m_nSelectGroup) && Record().IsOwned(index))
        OnChange();
    else
        BuildingObjectManager::Instance->ShowBuildingForChange(m_nSelectGroup, index, playAnim);
    RefreshSelectItem();
}

void UIMoreSkinNew2::RefreshSelectItem()
{
    for (int i = 0; i < int(m_items.size()); ++i) {
        // The record is fetched anew for each card, so the row shows what a purchase or a sent
        // task has just changed.
        m_items[size_t(i)]->Refresh(Record(), i == m_selIndex);
        m_items[size_t(i)]->SetNew(IsNew(i));
    }
    m_btEdit->SetInteractable(Record().IsOwned(m_selIndex));
    MapGlobal::RefreshGround();
}

// Applies the selected variant, in the save and on the map.
void UIMoreSkinNew2::OnChange()
{
    BuildingObjectManager& objects = *BuildingObjectManager::Instance;
    // The save changes first: LoadPreviews and the lists below read the chosen variant from it.
    // Callers must have set m_selIndex.
    BuildingManager::Instance->ChangeBuilding(m_nSelectGroup, m_selIndex);
    objects.ShowBuildingForChange(m_nSelectGroup, m_selIndex, false);
    objects.ChangeBuilding(m_nSelectGroup, m_selIndex);
    LoadPreviews();
    VariantActions::PlayUnlockAnim(m_nSelectGroup, m_selIndex);
    VariantActions::CountChange();
    RefreshLists();
}

// ---- Paying

void UIMoreSkinNew2::Acquire(int index)
{
    m_selIndex = index;
    // Called directly, since _OnItemClick would merely preview a variant that isn't owned yet.
    OnChange();
    RefreshSelectItem();
    m_items[size_t(index)]->Celebrate();
    GameAudioManager::PlaySound("sound_getreward");
}

void UIMoreSkinNew2::OnBuy(int index)
{
    // Asks the record again at the time of the tap; when the variant can't be taken, nothing
    // happens.
    if (Record().CanTake(index))
        Acquire(index);
}

void UIMoreSkinNew2::OnGetMore(int index)
{
    // Kept before closing, because hiding the window resets m_nSelectGroup.
    const int group = m_nSelectGroup;
    CloseWindow();
    VariantActions::ShowHowToPay(group, index);
}

void UIMoreSkinNew2::OnSendTask(int index)
{
    // When no task was sent, the card and the row stay as they are.
    if (!VariantActions::SendTask(m_nSelectGroup, index))
        return;
    m_items[size_t(index)]->PlayNewTask(Record().GetNeedItemIcon(index));
    RefreshSelectItem();
}

} // namespace fernhill
