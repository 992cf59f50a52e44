#include "game/board_ui/windows/UIContainerBag.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/storage/ContainerStoreManager.h"
#include "game/board_ui/BlockTip.h"
#include "game/board_ui/windows/ItemWidgets.h"
#include "game/board_ui/windows/UIContainerStore.h"
#include "game/core/text/Localization.h"

namespace fernhill {

namespace {

const MergeData::ContainerItem* ConfigOf(const UserMergeData::MergeItem& item)
{
    return MergeDataManager::Instance->GetContainerConfig(item.groupId, item.mergeLevel);
}

bool IsResting(const UserMergeData::MergeItem& item)
{
    return ConfigOf(item) && item.refillProducts.empty() && item.products.empty();
}

const UserMergeData::ContainerBag* FindBasket(int bagGroupId)
{
    return MergeLogic::Instance->userMergeData.GetContainerBag(bagGroupId);
}

} // namespace

void UIContainerBag::PopWindow(int bagGroupId)
{
    m_bagGroupId = bagGroupId;
    Windows().Pop(Ref(this));
}

void UIContainerBag::OnCreate()
{
    m_underBtn->OnClick([this] { CloseThis(); });
    m_closeBtn->OnClick([this] { CloseThis(); });
    m_infoBtn->OnClick([] { Windows().PopSub(Windows().Get<UIContainerBagInfo>()); });
    m_storeBtn->OnClick([] { Windows().PopSub(Windows().Get<UIContainerStore>()); });
}

void UIContainerBag::OnPreShow()
{
    m_title->SetText(GroupName(m_bagGroupId));
    SetActive(m_storeBtn, ContainerStoreManager::Instance->IsActive());
    RefreshMidBoard();
}

std::span<const UserMergeData::MergeItem> UIContainerBag::Producers() const
{
    const UserMergeData::ContainerBag* const basket = FindBasket(m_bagGroupId);
    return basket ? std::span(basket->mergeItemList) : std::span<const UserMergeData::MergeItem>();
}

void UIContainerBag::RefreshMidBoard()
{
    const auto producers = Producers();
    m_shownCount = producers.size();
    m_description->SetText(producers.empty() ? Localization::Get("UIContainerBag_Empty")
                                             : Localization::Get("UIContainerBag_Description"));
    containerObjects.Show(*m_producers, int(producers.size()), [&](ContainerObject& entry, int i) {
        entry.Bind(*this, i, i == FindBasket(m_bagGroupId)->curSelectIndex);
        entry.Refresh(producers[size_t(i)]);
    });
}

void UIContainerBag::OnUpdate()
{
    const auto producers = Producers();
    if (producers.size() != m_shownCount) // two of them have merged by themselves
        return RefreshMidBoard();
    auto entry = containerObjects.begin();
    for (const UserMergeData::MergeItem& producer : producers)
        (entry++)->Update(producer);
}

void UIContainerBag::SelectBasketItem(int index)
{
    MergeLogic::Instance->SelectBasketItem(m_bagGroupId, index);
    RefreshMidBoard();
}

void UIContainerBag::PopOutBasketItem(int index)
{
    if (!MergeLogic::Instance->PopOutBasketItem(m_bagGroupId, index))
        ShowBoardIsFull(m_producers);
    RefreshMidBoard();
}

void UIContainerBag::ContainerObject::Bind(UIContainerBag& window, int index, bool isSelected)
{
    SetSprite(m_uiObject->Get<Image>(), isSelected ? "c_board_green" : "c_starexchange_inside");
    m_chosen->SetActive(isSelected);
    BindClick(m_select, {&window, [&window, index] { window.SelectBasketItem(index); }});
    BindClick(m_out, {&window, [&window, index] { window.PopOutBasketItem(index); }});
}

void UIContainerBag::ContainerObject::Refresh(const UserMergeData::MergeItem& item)
{
    ShowItem(m_icon, item.MergeId());
    m_icon->SetMaterial(IsResting(item) ? Material::Create("Grey") : nullptr);
    m_clock->SetActive(IsResting(item));
    m_addItemBg->SetActive(ConfigOf(item) && !item.refillProducts.empty());
    m_addItemText->SetText(ToText(item.refillProducts.size()));
}

void UIContainerBag::ContainerObject::Update(const UserMergeData::MergeItem& item)
{
    if (m_clock->IsActive() != IsResting(item))
        Refresh(item);
    if (!m_clock->IsActive() || item.containerCdPart.empty())
        return;
    const TimeSpan left = DateTime{item.containerCdPart.front()} - GameApp::ProtectUTCTime();
    const float share =
        std::clamp(float(left.TotalSeconds()) / float(std::max(1, ConfigOf(item)->OnePartCD())), 0.f, 1.f);
    m_cdIcon->SetFillAmount(share);
    m_cdArrow->SetAngles({0, 0, share * 360});
}

void UIContainerBagInfo::OnCreate()
{
    m_mask->OnClick([this] { CloseThis(); });
}

} // namespace fernhill
