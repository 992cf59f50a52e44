#include "game/board_ui/windows/UIMergeItemInfo.h"

#include "engine/base/values/Lists.h"
#include "framework/platform/GameAudioManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/board_ui/bar/ItemTexts.h"
#include "game/board_ui/windows/ItemWidgets.h"
#include "game/board_ui/windows/ProductShares.h"
#include "game/core/app/hubs/BoardScreenHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/text/Localization.h"
#include "services/analytics/AnalyticsManager.h"

namespace fernhill {

namespace {

constexpr float MaxHeight = 2050;  // of the panel; a higher one is drawn smaller
constexpr size_t ShortestPath = 3; // an item and its one source say no more than the list of sources

const MergeDataManager& Items()
{
    return *MergeDataManager::Instance;
}

std::vector<int> SourcesOf(int mergeId)
{
    const auto [group, level] = MergeDataManager::ParseMergeId(mergeId);
    return Items().GetFromList(group, level, false);
}

// The highest one that the player has seen, else the first.
int LikeliestSource(const std::vector<int>& sources)
{
    int best = sources.front(), bestLevel = 0;
    for (const int source : sources) {
        const int level = MergeDataManager::GetMergeLevel(source);
        if (level > bestLevel && DiscoveryOf(source) != UserMergeData::Unknown) {
            best = source;
            bestLevel = level;
        }
    }
    return best;
}

// Of each kind of item once.
std::string GroupNames(const std::vector<int>& mergeIds)
{
    std::vector<std::string> names;
    for (const int mergeId : mergeIds) {
        if (std::string name = GroupName(MergeDataManager::GetMergeGroupId(mergeId)); !Contains(names, name))
            names.push_back(std::move(name));
    }
    return Join(names, ", ");
}

// The sentence above a chain's items.
std::string WhatToDo(int groupId)
{
    if (Items().GetGroupMaxLevel(groupId) > 0)
        return Localization::Get(Items().GetGrowConfig(groupId, 0) ? "UIMergeItemInfo_Grow" : "UIMergeItemInfo_Merge");
    const MergeData::SpecialItem* special = Items().GetSpecialConfig(groupId, 0);
    return special ? ItemTexts::Special(special->item, 0, true) : Localization::Get("UIMergeItemInfo_Single");
}

std::string CooldownText(int seconds)
{
    if (seconds <= 0)
        return {};
    return seconds < 60 ? Format(Localization::Get("UI_container_detail_tip4"), seconds)
                        : Format(Localization::Get("UI_container_detail_tip3"), seconds / 60);
}

} // namespace

void UIMergeItemInfo::OnCreate()
{
    const Callback<int> open(this, [this](int mergeId) {
        const auto [group, level] = MergeDataManager::ParseMergeId(mergeId);
        PopItemInfo(group, level);
    });
    for (const Child<Node>& node : m_itemNodes)
        mergeItems.emplace_back(node).onBought = {this, &UIMergeItemInfo::ShowButtons};
    for (const Child<Node>& node : m_containNodes)
        containItems.emplace_back(node, open).onBought = {this, &UIMergeItemInfo::ShowButtons};
    for (const Child<Node>& node : m_fromNodes)
        fromItems.emplace_back(node, open).onBought = {this, &UIMergeItemInfo::ShowButtons};

    buttonClose->OnClick([this] { Close(); });
    buttonBack->OnClick([this] { OnClickBack(); });
    btnTips->OnClick([this] { OnClickTips(); });
    btnFlashSale->OnClick([this] {
        Close();
        HudHub::Instance->open["UIShop"]();
    });
}

void UIMergeItemInfo::SetItem(int groupId, int mergeLevel, bool forceShow, bool fromGame)
{
    if (!Activite())
        stackItems.clear(); // another window may have replaced this one
    currentGroup = groupId;
    currentLevel = mergeLevel;
    popFromGame = fromGame;

    m_title->SetText(GroupName(groupId));
    SetActive(buttonBack, !stackItems.empty());
    emptyImg->SetActive(stackItems.empty());
    buttonInfo->SetActive(MaterialItemManager::IsMaterialGroup(groupId) ||
                          MaterialItemManager::GetMaterialBox(groupId, mergeLevel));
    ShowChain(forceShow);
    ShowContent();
    ShowSources();
    ShowButtons();
    PlaceFrame();

    ForceRebuildLayout(transform);
    m_board->SetScale(std::min(1.0f, MaxHeight / m_board->Rect()->Size().y));
}

int UIMergeItemInfo::CurrentId() const
{
    return MergeDataManager::GetMergeId(currentGroup, currentLevel);
}

void UIMergeItemInfo::ShowChain(bool forceShow)
{
    const int maxLevel = Items().GetGroupMaxLevel(currentGroup);
    int level = 0, found = 0;
    for (UIMergeItem& cell : mergeItems) {
        const int mergeId = MergeDataManager::GetMergeId(currentGroup, level);
        if (level <= maxLevel)
            cell.Show(mergeId, level == currentLevel, forceShow, popFromGame);
        else
            cell.Hide();
        found += DiscoveryOf(mergeId) >= UserMergeData::Obtained;
        ++level;
    }
    m_textMerge->SetText(WhatToDo(currentGroup));
    m_textFound->SetText(Format(Localization::Get("UIMergeItemInfo_Found"), found, maxLevel + 1));
}

// The halo goes behind the current step's plate.
void UIMergeItemInfo::PlaceFrame()
{
    const bool isShown = currentLevel >= 0 && currentLevel < int(mergeItems.size());
    imageFrame->SetActive(isShown);
    if (!isShown)
        return;
    imageFrame->SetParent(m_itemNodes[size_t(currentLevel)], Keep::Local);
    imageFrame->SetAsFirstSibling();
    imageFrame->Rect()->Stretch();
}

void UIMergeItemInfo::ShowContent()
{
    m_textInfo1->SetText("");
    m_textInfo2->SetText("");
    if (const MergeData::GiftItem* gift = Items().GetGiftConfig(currentGroup, currentLevel)) {
        ShowProducts(gift->products);
    } else if (const MergeData::ContainerItem* producer = Items().GetContainerConfig(currentGroup, currentLevel)) {
        m_textInfo1->SetText(producer->isAuto ? Localization::Get("UI_container_detail_tip2")
                                              : Localization::Get("UI_container_detail_tip1"));
        m_textInfo2->SetText(CooldownText(producer->isAuto ? producer->autoCd : producer->cd));
        ShowProducts(producer->Makes());
    } else if (const MergeData::TranslatorItem* translator = Items().GetTranslatorConfig(currentGroup, currentLevel)) {
        ShowProducts(translator->products);
    } else {
        ShowProducts({});
    }
    SetActive(m_textInfo1, !m_textInfo1->Text().empty());
}

void UIMergeItemInfo::ShowProducts(const std::vector<MergeData::ProductItem>& products)
{
    containsListView->SetActive(!products.empty());
    const std::vector<int> shares = ProductShares::Rounded(products);
    for (size_t i = 0; i < containItems.size(); ++i) {
        if (i < products.size())
            containItems[i].Show(products[i].mergeId, shares[i], popFromGame);
        else
            containItems[i].Hide();
    }
}

void UIMergeItemInfo::ShowSources()
{
    const bool isGift = Items().GetGiftConfig(currentGroup, currentLevel);
    std::vector<int> sources = isGift ? std::vector<int>() : SourcesOf(CurrentId());
    std::ranges::sort(sources);
    fromListView->SetActive(!sources.empty());
    chainListView->SetActive(false);
    for (size_t i = 0; i < fromItems.size(); ++i) {
        if (i < sources.size())
            fromItems[i].Show(sources[i], i == 0, popFromGame);
        else
            fromItems[i].Hide();
    }
    if (sources.size() == 1)
        ShowPath(sources.front());
    const auto isSecret = [](int source) { return DiscoveryOf(source) == UserMergeData::Unknown; };
    if (!sources.empty())
        sources.erase(std::remove_if(sources.begin() + 1, sources.end(), isSecret), sources.end());
    m_textSource->SetText(GroupNames(sources));
}

void UIMergeItemInfo::ShowPath(int source)
{
    std::vector<int> path{CurrentId(), source};
    while (path.size() < chainItems.size()) {
        const std::vector<int> sources = SourcesOf(path.back());
        if (sources.empty())
            break;
        path.push_back(LikeliestSource(sources));
    }
    chainListView->SetActive(path.size() >= ShortestPath);
    for (size_t i = 0; i < chainItems.size(); ++i) {
        chainItems[i]->SetActive(i < path.size());
        m_chainArrows[i]->SetActive(i > 0);
        if (i < path.size())
            ShowItem(m_chainIcons[i], path[i], DiscoveryOf(path[i]) >= UserMergeData::Obtained);
    }
}

void UIMergeItemInfo::ShowButtons()
{
    const BoardScreenHub& hub = *BoardScreenHub::Instance;
    const bool isOnSale = popFromGame && (hub.FlashSalePrice(CurrentId()) || hub.FlashSaleHasGroupItem(CurrentId()));
    const MergeLogic& board = *MergeLogic::Instance;
    const bool hasTips = popFromGame && board.IsPlaying() && !board.GetTipPosition(CurrentId()).empty();
    SetActive(btnFlashSale, isOnSale);
    SetActive(btnTips, hasTips);
    btnView->SetActive(isOnSale || hasTips);
}

// ---- Buttons

void UIMergeItemInfo::PopItemInfo(int groupId, int mergeLevel)
{
    if (Items().IsAvailableItem(currentGroup, currentLevel))
        stackItems.push_back(CurrentId());
    SetItem(groupId, mergeLevel, false, popFromGame);
}

void UIMergeItemInfo::OnClickBack()
{
    if (stackItems.empty())
        return;
    const auto [group, level] = MergeDataManager::ParseMergeId(stackItems.back());
    stackItems.pop_back();
    SetItem(group, level, false, popFromGame);
}

void UIMergeItemInfo::OnClickTips()
{
    Windows().ClearWindowStack(); // the bag below would cover the hints
    Close();
    const std::vector<Position> cells = MergeLogic::Instance->GetTipPosition(CurrentId());
    if (cells.empty())
        return;
    for (const Position cell : cells)
        MergeLogic::Instance->PlayContainerHelp(cell, false);
    GameAudioManager::PlaySound("sound_tasktip");
    if (GameApp::StartPerDayLogic("LogedClickCollectItem")) {
        AnalyticsManager::LogEvent<AnalyticsGA>("ClickTip");
        AnalyticsManager::LogEvent<AnalyticsFirebase>("ClickTip");
    }
}

void UIMergeItemInfo::Close()
{
    stackItems.clear();
    CloseThis();
}

} // namespace fernhill
