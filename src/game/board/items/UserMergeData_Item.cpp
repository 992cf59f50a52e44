/*
 * Works out the kind of a board item, copies items and loads containers with products. The fill
 * methods differ in how they count and in the list they fill, but share the queue prepareProducts.
 * Fill takes from its front and renews it from the producer's config when it runs dry, so
 * leftovers of one fill serve the next.
 */
#include "game/board/items/UserMergeData.h"

#include "framework/data/CloudFlag.h"
#include "framework/helpers/GameDebug.h"
#include "game/board/items/MergeDataManager.h"

namespace fernhill {

namespace {

constexpr char LoadTag[] = "TestContainer";

} // namespace

uint64_t UserMergeData::MergeItem::NextSerial()
{
    // Counting starts at 1 in each run, so 0 is never handed out.
    static uint64_t last = 0;
    return ++last;
}

// The order of the tests decides, since an item can pass several: the item's own state comes
// before the tables. An item that passes none of the state tests and has no products becomes
// Booster or Normal, even if its group has a producer config.
UserMergeData::MergeItemType UserMergeData::MergeItem::GetMergeItemType() const
{
    if (groupId == ItemGroups::Basket)
        return MergeItemType::ContainerBag;
    if (IsBubble())
        return MergeItemType::Bubble;
    if (giftLock || giftCd > 0)
        return MergeItemType::Gift;
    if (autoContainerTimes >= 1 || autoContainerCd >= 1 || !containerCdPart.empty() || !refillProducts.empty() ||
        !autoProducts.empty() || !prepareProducts.empty())
        return MergeItemType::Container;

    const MergeDataManager& items = *MergeDataManager::Instance;
    if (products.empty())
        return items.GetSpecialConfig(groupId, mergeLevel) ? MergeItemType::Booster : MergeItemType::Normal;
    return items.GetGiftConfig(groupId, mergeLevel) ? MergeItemType::Gift : MergeItemType::Container;
}

UserMergeData::MergeItem UserMergeData::MergeItem::Copy() const
{
    MergeItem copy = *this;
    // The copy counts as a separate item, so it gets its own serial. Level and stocked products
    // stay; the cell, containerCd and the usage counters start afresh.
    copy.serial = NextSerial();
    copy.m_bCanWork = true;
    copy.openLevel = copy.materialTimes = copy.translateTimes = copy.containerGenTimes = 0;
    copy.factoryDelay = copy.containerGenCd = copy.containerCd = 0;
    copy.m_nCellX = copy.m_nCellY = 0;
    return copy;
}

float UserMergeData::MergeItem::GetProduceCountTime()
{
    // The flag is a percentage: 150 gives 1.5, and the default of 100 gives 1.
    return float(CloudFlag::GetInt("ProduceCountTime", 100)) / 100;
}

void UserMergeData::MergeItem::RefillPrepareList(int producerGroup, int level, int addCount)
{
    // This replaces the queue, so whatever was still prepared is lost. Fill calls it just when the
    // queue is empty.
    prepareProducts = MergeDataManager::GetContainerProducts(producerGroup, level, addCount);
}

void UserMergeData::MergeItem::FillContainerByCount(int count)
{
    Fill(products, count);
    GameDebug::Log(LoadTag, Format("按个填充容器，填充{0}个", count));
}

void UserMergeData::MergeItem::FillContainerByItem(int count)
{
    Fill(refillProducts, count);
    GameDebug::Log(LoadTag, Format("道具填充容器，填充{0}个", count));
}

void UserMergeData::MergeItem::FillContainerByPart(int part)
{
    const auto* producer = MergeDataManager::Instance->GetContainerConfig(groupId, mergeLevel);
    if (!producer)
        return;
    // Part 0 stands for the whole load. With times 10, parts of 3 and a factor of 1.5, part 2 asks
    // for 9; 4 products in stock leave room for 6, so 6 are added.
    const int load = part != 0 ? part * producer->OnePartCount() : producer->times;
    const int scaled = int(std::ceil(GetProduceCountTime() * float(load)));
    // A stock above times makes this negative, and Fill then moves nothing.
    const int count = std::min(scaled, producer->times - int(products.size()));
    FillContainerByCount(count);
    GameDebug::Log(LoadTag, Format("按段填充容器，填充{0}个", count));
}

void UserMergeData::MergeItem::Fill(std::vector<int>& list, int count)
{
    const auto* producer = MergeDataManager::Instance->GetContainerConfig(groupId, mergeLevel);
    while (producer && count > 0) {
        if (prepareProducts.empty())
            RefillPrepareList(groupId, mergeLevel, int(GetProduceCountTime() * float(producer->times)));
        // With nothing prepared, moved would be 0 and the loop would never end.
        if (prepareProducts.empty())
            return;
        // A count of 5 with 3 prepared moves 3, renews the queue and then moves 2 more.
        const int moved = std::min(count, int(prepareProducts.size()));
        list.insert(list.end(), prepareProducts.begin(), prepareProducts.begin() + moved);
        prepareProducts.erase(prepareProducts.begin(), prepareProducts.begin() + moved);
        count -= moved;
    }
}

} // namespace fernhill
