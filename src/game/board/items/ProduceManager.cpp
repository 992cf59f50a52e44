/*
 * Hands out producers' items one at a time from saved pools, so that chance decides their order
 * rather than how many of each come in a cycle. Produce() draws from the producer's pool, and when
 * that can't be dealt from, TryRefreshPool() first puts the next share in it. Pools change only in
 * memory until SaveUserData() writes them.
 */
#include "game/board/items/ProduceManager.h"

#include "game/board/items/MergeDataManager.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/util/GameRandom.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "ProduceManager";
constexpr char KEY_ARCHIVE[] = "ProduceArchive";

// A refill holds weight / n of each product, and one more in (weight % n) of the cycle's n refills.
void Refill(ProduceManager::ProducePool& pool, const MergeDataManager::ProductItems& products)
{
    const int n = int(products.size());
    if (int(pool.orders.size()) != n) {
        pool.orders.resize(size_t(n));
        std::iota(pool.orders.begin(), pool.orders.end(), 0);
    }
    // A new pool, a finished cycle and an index that doesn't fit the table all start a newly
    // shuffled cycle.
    if (pool.index <= 0 || pool.index >= n) {
        pool.index = 0;
        Random::Shared().Shuffle(pool.orders);
    }

    const int order = pool.orders[size_t(pool.index++)];
    pool.products.Clear();
    for (const auto& [mergeId, weight] : products) {
        // With n = 3 and weight 7, orders 0 and 1 give 2 and order 2 gives 3, together 7.
        if (const int count = weight / n + (n - 1 - order < weight % n ? 1 : 0); count >= 1)
            pool.products[mergeId] += count;
    }
}

// The chance of a product follows what is left of it: with counts 2 and 3, a drawn 1 takes the
// first, while a drawn 2 becomes 0 and takes the second. An empty pool gives -1.
int Draw(ProduceManager::ProducePool& pool)
{
    int left = 0;
    for (const auto& [mergeId, count] : pool.products)
        left += count;

    int drawn = GameRandom::Range(0, left);
    for (auto& [key, count] : pool.products) {
        if (drawn < count) {
            const int mergeId = key;
            if (--count == 0)
                pool.products.Remove(mergeId);
            return mergeId;
        }
        drawn -= count;
    }
    return -1;
}

// A saved pool may hold a product that has left the game.
bool CanDeal(const ProduceManager::ProducePool& pool)
{
    // One unknown product is enough to give up the rest of the refill.
    return !pool.products.Empty() && std::ranges::all_of(pool.products, [](const auto& product) {
        return MergeDataManager::Instance->IsAvailableItem(product.first);
    });
}

} // namespace

ProduceManager::ProduceManager()
    : Single("重复的单例：ProduceManager"), m_archive(ArchiveLoader::Load<ProduceArchive>(KEY_ARCHIVE))
{
}

void ProduceManager::SaveUserData()
{
    ArchiveLoader::Save(KEY_ARCHIVE, m_archive);
}

int ProduceManager::Produce(int groupId, int level)
{
    const int key = MergeDataManager::GetMergeId(groupId, level);
    ProducePool* pool = m_archive.pools.Find(key);
    if (!pool || !CanDeal(*pool)) {
        TryRefreshPool(groupId, level);
        // Looked up again, since the refresh may have just created the pool.
        pool = m_archive.pools.Find(key);
    }
    return pool ? Draw(*pool) : -1;
}

void ProduceManager::TryRefreshPool(int groupId, int level)
{
    const MergeData::ContainerItem* producer = MergeDataManager::Instance->GetContainerConfig(groupId, level);
    if (!producer || producer->Makes().empty())
        return Log::Error(Tag, Format("没有找到对应的产出配置，元素分组:{0},元素等级:{1}", groupId, level));

    // With weights below n, some refills of a cycle are empty.
    ProducePool& pool = m_archive.pools[MergeDataManager::GetMergeId(groupId, level)];
    // Enough attempts to finish the running cycle and go through a whole new one. With three
    // weights of 1, order 2 gives all three products and the other two refills are empty.
    for (size_t attempt = 0; attempt < 2 * producer->Makes().size(); ++attempt) {
        Refill(pool, producer->Makes());
        if (!pool.products.Empty())
            return;
    }
    Log::Error(Tag, Format("产出池填充失败，元素分组:{0},元素等级:{1}", groupId, level));
}

} // namespace fernhill
