/*
 * Keeps the purchase state of each variant of a building group, charges for variants, and manages
 * the orders that ask the board for items. The first variant built in a group is free and deals
 * prices to the others; later ones must be paid unless they are owned. Until SetConfig has run,
 * Build refuses and the amounts needed and held read as 0. An order is stored, sent to the board
 * and saved; when it finishes, the variant is built without taking its items again.
 */
#include "game/city/buildings/MapBuildingSaveData.h"

#include "framework/states/StateUI.h"
#include "game/board/orders/AutoTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/core/app/GameSession.h"
#include "game/core/items/MergeReward.h"
#include "game/core/player/LocalUser.h"
#include "game/core/text/Localization.h"
#include "game/hud/messages/UIGameTips.h"

namespace fernhill {

namespace {

constexpr char PaymentSource[] = "ChangeBuilding";

void SendToBoard(const MapBuildingTaskNeedSaveData& task)
{
    AutoTaskManager::CreateBuildingNeedTask(task.m_nItemID, task.m_nGroupID, task.m_nIndex, task.m_nNeedNum,
                                            task.m_sIcon);
}

template <class Tasks>
auto FindTask(Tasks& tasks, int group, int index)
{
    return std::ranges::find_if(tasks, [=](const auto& task) { return task.HaveTask(group, index); });
}

} // namespace

MapBuildingSaveData::MapBuildingSaveData(int groupID, const BuildingGroupData& config) : m_nGroupID(groupID)
{
    SetConfig(config);
}

void MapBuildingSaveData::SetConfig(const BuildingGroupData& config)
{
    // Only the address is kept, so the config must outlive this record or be replaced by another
    // call.
    m_config = &config;
    // The list never shrinks: 5 stored variants stay 5 under a config of 3, while 3 stored under a
    // config of 5 gain two. Added ones cost stars if prices were dealt before, else they stay
    // Normal.
    m_nNum = std::max(int(m_listItemInfos.size()), config.buildingCount);
    m_listItemInfos.resize(size_t(m_nNum), m_bRandom ? MapBuildingState::BuyByStar : MapBuildingState::Normal);
    for (MapBuildingState& state : m_listItemInfos) {
        // The config may now name another special kind, so diamond and item prices are chosen
        // anew. Star prices and unlocked variants stay as they are.
        if (state == MapBuildingState::BuyByDiamond || state == MapBuildingState::BuyByItem)
            state = SpecialKind();
    }
}

bool MapBuildingSaveData::Build(int index, bool bDeletItem)
{
    if (!m_config || index < 0 || index >= int(m_listItemInfos.size()))
        return false;
    // Until prices are dealt, the chosen variant is free. Later an owned one can be built again
    // without paying, and a refused payment returns before the state changes.
    if (!m_bRandom)
        DealPrices(index);
    else if (!IsOwned(index) && !Charge(index, bDeletItem))
        return false;
    m_listItemInfos[size_t(index)] = MapBuildingState::Unlock;
    return true;
}

MapBuildingState MapBuildingSaveData::SpecialKind() const
{
    // Diamonds win when the config names both kinds. With neither, the special kind is stars as
    // well, so every dealt price is in stars.
    return m_config->m_needDiamond >= 1     ? MapBuildingState::BuyByDiamond
           : m_config->m_needItemBigID != 0 ? MapBuildingState::BuyByItem
                                            : MapBuildingState::BuyByStar;
}

// Stars and the group's special kind alternate; a coin decides which comes first.
void MapBuildingSaveData::DealPrices(int freeIndex)
{
    bool isSpecial = Random::Shared().Range(0, 2) == 1;
    for (size_t i = 0; i < m_listItemInfos.size(); ++i) {
        // The exchange yields the old value and flips it for the next variant. The free variant
        // doesn't flip it: with four variants, index 1 free and a special start, index 0 is
        // special, 2 costs stars and 3 is special.
        if (int(i) != freeIndex)
            m_listItemInfos[i] = std::exchange(isSpecial, !isSpecial) ? SpecialKind() : MapBuildingState::BuyByStar;
    }
    m_bRandom = true;
}

bool MapBuildingSaveData::Charge(int index, bool bDeletItem)
{
    LocalUser& user = *LocalUser::Current();
    const int price = GetNeedItemNum(index);
    switch (StateOf(index)) {
    case MapBuildingState::BuyByStar: return user.UseStar(price, PaymentSource);
    case MapBuildingState::BuyByDiamond: return user.UseDiamond(price, PaymentSource);
    case MapBuildingState::BuyByItem:
        // The flag spares items only; stars and diamonds are charged whatever it says.
        if (!bDeletItem)
            return true;
        if (!CanBuy(index)) // also picks the cells that are taken
            return false;
        MergeLogic::Instance->UseMergeItemByMapBuilding(price);
        return true;
    default: return false;
    }
}

MapBuildingState MapBuildingSaveData::StateOf(int index) const
{
    // An index out of range reads as Normal, which has no price, so callers needn't check it
    // first.
    return index >= 0 && index < int(m_listItemInfos.size()) ? m_listItemInfos[size_t(index)]
                                                             : MapBuildingState::Normal;
}

bool MapBuildingSaveData::IsPriced(int index) const
{
    const MapBuildingState state = StateOf(index);
    return state == MapBuildingState::BuyByStar || state == MapBuildingState::BuyByDiamond ||
           state == MapBuildingState::BuyByItem;
}

bool MapBuildingSaveData::CanBuy(int index) const
{
    return GetHaveItemNum(index) >= GetNeedItemNum(index);
}

bool MapBuildingSaveData::HasPayable() const
{
    // An unpriced variant needs 0 and has 0, so CanBuy alone would accept it. IsPriced must be
    // asked as well.
    return std::ranges::any_of(std::views::iota(0, m_nNum), [this](int i) { return IsPriced(i) && CanBuy(i); });
}

int MapBuildingSaveData::GetHaveItemNum(int index) const
{
    switch (m_config ? StateOf(index) : MapBuildingState::Normal) {
    case MapBuildingState::BuyByStar: return LocalUser::Current()->GetStar();
    case MapBuildingState::BuyByDiamond: return LocalUser::Current()->Diamond();
    case MapBuildingState::BuyByItem:
        // Although the method is const, it resets the list in MergeLogic before counting. Charge
        // depends on the picks of this count, so nothing may disturb them between its check and
        // its payment.
        MergeLogic::Instance->CleanNeedItemsList();
        return MergeLogic::Instance->GetItemNumOnGrid(GetNeedItemID(), m_config->m_needItemNum);
    default: return 0;
    }
}

int MapBuildingSaveData::GetNeedItemNum(int index) const
{
    switch (m_config ? StateOf(index) : MapBuildingState::Normal) {
    case MapBuildingState::BuyByStar: return m_config->m_needStar;
    case MapBuildingState::BuyByDiamond: return m_config->m_needDiamond;
    case MapBuildingState::BuyByItem: return m_config->m_needItemNum;
    default: return 0;
    }
}

std::string MapBuildingSaveData::GetNeedItemIcon(int index) const
{
    using Type = MergeReward::RewardType;
    switch (m_config ? StateOf(index) : MapBuildingState::Normal) {
    case MapBuildingState::BuyByStar: return MergeReward(Type::Star, 1).GetRewardIcon();
    case MapBuildingState::BuyByDiamond: return MergeReward(Type::Diamond, 1).GetRewardIcon();
    case MapBuildingState::BuyByItem: return MergeReward(Type::MergeItem, 1, GetNeedItemID()).GetRewardIcon();
    default: return {};
    }
}

std::string MapBuildingSaveData::GetIamge(int index) const
{
    return GetName() + ToText(index + 1);
}

// ---- Building orders

bool MapBuildingAllSaveData::SendTask(const MapBuildingSaveData& mbsd, int index)
{
    constexpr float TipTime = 4;
    // Only orders still out count towards the limit; finished ones don't take a place.
    if (std::ranges::count(m_listTaskNeeds, BuildingTaskState::HaveSendTask, &MapBuildingTaskNeedSaveData::m_nState) >=
        MAX_Send_Build_Task_Num) {
        Windows().Get<UIGameTips>()->ShowTextTips(Localization::Get("Key_MaxBuildTaskNum"), TipTime);
        return false;
    }
    // A variant has at most one order, so a repeated request is refused, without a tip.
    if (FindTask(m_listTaskNeeds, mbsd.m_nGroupID, index) != m_listTaskNeeds.end())
        return false;

    // The order keeps its own copy of the number, so a later config doesn't change it. That number
    // follows the variant's price kind while the item is the group's, so the variant passed in
    // must be priced in items.
    m_listTaskNeeds.push_back({.m_nItemID = mbsd.GetNeedItemID(),
                               .m_nNeedNum = mbsd.GetNeedItemNum(index),
                               .m_nGroupID = mbsd.m_nGroupID,
                               .m_nIndex = index,
                               .m_sIcon = mbsd.GetIamge(index)});
    SendToBoard(m_listTaskNeeds.back());
    BuildingManager::Instance->SaveMapBuildingInfos();
    return true;
}

BuildingTaskState MapBuildingAllSaveData::GetBuildingState(const MapBuildingSaveData& mbsd, int index) const
{
    const auto task = FindTask(m_listTaskNeeds, mbsd.m_nGroupID, index);
    return task == m_listTaskNeeds.end() ? BuildingTaskState::NoTask : task->m_nState;
}

void MapBuildingAllSaveData::DelTask(int groupID, int index)
{
    const auto task = FindTask(m_listTaskNeeds, groupID, index);
    if (task == m_listTaskNeeds.end())
        return;
    // Unlike sending and finishing, deleting makes no save call here, so that is left to the
    // caller.
    m_listTaskNeeds.erase(task);
    AutoTaskManager::RemoveBuildingNeedTask(groupID, index);
}

void MapBuildingAllSaveData::SendAllTask() const
{
    for (const MapBuildingTaskNeedSaveData& task : m_listTaskNeeds) {
        // Finished orders stay in the list but must not reach the board again.
        if (task.m_nState == BuildingTaskState::HaveSendTask)
            SendToBoard(task);
    }
}

void MapBuildingAllSaveData::FinishTask(int id)
{
    // The last digit is the index and the four before it are the group: 312345 gives 12345, hence
    // group 1234 and index 5. This holds only for indexes up to 9 and groups up to 9999.
    const int buildingId = id % 100000, group = buildingId / 10, index = buildingId % 10;
    if (const auto task = FindTask(m_listTaskNeeds, group, index); task != m_listTaskNeeds.end()) {
        task->m_nState = BuildingTaskState::FinishTask;
        // Without a record for the group, the order still becomes finished but nothing is built.
        if (MapBuildingSaveData* record = m_dicMapBuildingSaveData.Find(group))
            record->Build(index, false); // the order has taken the items
    }
    BuildingManager::Instance->SaveMapBuildingInfos();
    GameApp::Instance->SaveGame();
}

} // namespace fernhill
