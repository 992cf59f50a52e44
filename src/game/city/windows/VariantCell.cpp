/*
 * Builds and updates the card of one building variant, together with the pop that offers it.
 * Create copies a template node and sets what stays the same, the place, picture and name. Refresh
 * sets what depends on the save record and the selection, and passes the pop on to OfferFree or
 * RefreshPop. It has to be called again after a purchase or a new selection, because the cell
 * keeps only its index and not the record.
 */
#include "game/city/windows/VariantCell.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateObjectPool.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/text/Localization.h"
#include "ui/animation/AgileManager.h"

namespace fernhill {

std::unique_ptr<VariantCell> VariantCell::Create(Node& item, const MapBuildingSaveData& record, int index)
{
    constexpr float Pitch = 260;
    Node& node = item.Copy(item.Parent());
    node.SetName("Item" + ToText(index));
    // The row is centred on x = 0. With three variants the factors are -2, 0 and 2, giving -260, 0
    // and 260; with two they are -1 and 1, giving -130 and 130. The height stays that of the
    // template.
    node.SetPosition({Pitch / 2 * float(2 * index + 1 - record.m_config->buildingCount), node.Position().y});
    node.SetActive(true);

    auto cell = std::make_unique<VariantCell>(node, index);
    const auto& looks = BuildingObjectManager::Instance->GetBuildingMark(record.m_nGroupID)->looks;
    cell->m_icon->SetSprite(record.GetIamge(index));
    // The mark may list fewer looks than there are variants; the rest get an empty name.
    cell->m_name->SetText(size_t(index) < looks.size() ? Localization::Get(looks[size_t(index)]) : "");
    return cell;
}

void VariantCell::Refresh(const MapBuildingSaveData& record, bool isSelected)
{
    // A free look is offered only where the cell has a take button and the record's m_bRandom is
    // not set. Cells without that button never show the offer.
    const bool isPriced = record.IsPriced(m_index), isOffered = buttonTake && !record.m_bRandom;
    m_select->SetActive(isSelected);
    m_tick->SetActive(isSelected && !isPriced && !isOffered);
    m_unSelect->SetActive(!isSelected);
    // Both effects are switched off on every refresh, so Celebrate has to come after Refresh or
    // its effects vanish at once.
    m_effectIdle->SetActive(false);
    m_effectOpen->SetActive(false);
    m_ownedRoot->SetActive(!isPriced);
    m_owned->SetText(record.m_bRandom ? Localization::Get("UIChangeBuilding_Owned")
                                      : Localization::Get("UIChangeBuilding_Free"));
    m_needRoot->SetActive(isPriced);
    m_needPopRoot->SetActive(isSelected && (isPriced || isOffered));
    // If the variant is also priced, RefreshPop runs later and replaces what is set here, hiding
    // the take button again. The price wins over the free offer.
    if (isOffered)
        OfferFree(record);
    if (!isPriced)
        return;
    const bool needsItems = record.StateOf(m_index) == MapBuildingState::BuyByItem;
    // For a price in items the tag shows a general item icon, while the pop shows the icon of the
    // needed item itself.
    m_tagIcon->SetSprite(needsItems ? "rm_item_icon" : record.GetNeedItemIcon(m_index));
    m_tagPrice->SetText(ToText(record.GetNeedItemNum(m_index)));
    RefreshPop(record);
}

void VariantCell::OfferFree(const MapBuildingSaveData& record)
{
    m_popIcon->SetSprite(record.GetIamge(m_index));
    m_itemNum->SetText(Localization::Get("UIChangeBuilding_Free"));
    SetActive(m_textNotEnough, true);
    m_textNotEnough->SetText(Localization::Get("UIChangeBuilding_OneIsFree"));
    SetActive(buttonTake, true);
    SetActive(buttonUnlock, false);
    SetActive(buttonTip, false);
    SetActive(buttonSendTask, false);
}

void VariantCell::RefreshPop(const MapBuildingSaveData& record)
{
    // With 3 of 5 the count is 3 in red before /5, the unlock button is hidden, and the tip and
    // the shortage text appear. With 5 of 5 the number turns green and only the unlock button
    // remains.
    const int have = record.GetHaveItemNum(m_index), need = record.GetNeedItemNum(m_index);
    const bool canPay = have >= need, needsItems = record.StateOf(m_index) == MapBuildingState::BuyByItem;
    const BuildingTaskState task =
        BuildingManager::Instance->m_saveDataMapBuildingInfos.GetBuildingState(record, m_index);

    m_popIcon->SetSprite(record.GetNeedItemIcon(m_index));
    m_itemNum->SetText(Format("<color={0}>{1}</color>/{2}", canPay ? "#50D90A" : "red", have, need));
    SetActive(buttonTake, false);
    SetActive(buttonUnlock, canPay);
    SetActive(buttonTip, !canPay);
    // A task can be sent only for a price in items that the player cannot pay yet and for which
    // there is no task. Once it is sent, the text below says so instead of reporting a shortage.
    SetActive(buttonSendTask, !canPay && needsItems && task == BuildingTaskState::NoTask);
    SetActive(m_textNotEnough, !canPay);
    m_textNotEnough->SetText(task == BuildingTaskState::HaveSendTask ? Localization::Get("Key_Tasking")
                                                                     : Localization::Get("Key_NotEnough"));
}

void VariantCell::Celebrate()
{
    m_effectIdle->SetActive(true);
    m_effectOpen->SetActive(true);
}

void VariantCell::PlayNewTask(const std::string& icon)
{
    constexpr float Slowdown = 1.5f;
    // The note is placed under the card's parent and moved in world coordinates between two marks
    // of this card. The completion holds a reference to it until it goes back to the pool.
    const Ref<Node> note = GameObjectPool::Instance->CreatePrefab("UIEffect_BuildingTaskFly", m_node->Parent());
    GetChildComponent<Image>("ImageIcon", note)->SetSprite(icon);
    const Vec3 from = m_flyFrom->WorldPosition(), to = m_flyTo->WorldPosition();
    note->SetWorldPosition(from);
    AgileManager::Mode2("BuildingTaskFly", note)
        ->MoveFromTo(from, to)
        .SetTimeScale(Slowdown)
        .AutoOriginal()
        .OnAllComplete({note, [note] { GameObjectPool::Instance->BackToPool(note); }})
        .Play();
}

} // namespace fernhill
