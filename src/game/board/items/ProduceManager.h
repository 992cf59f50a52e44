#pragma once

#include "framework/data/SerializableContainers.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

// Deals the products of every producer like cards: over a cycle of n refills, n being the number of its products,
// each comes exactly as often as its weight says. The pools are saved.
class ProduceManager final : public Single<ProduceManager> {
public:
    struct ProducePool {
        int itemId = 0;
        int index = 0;                             // refills made in this cycle
        std::vector<int> orders;                   // 0 to n - 1, shuffled: which share each refill gets
        SerializableDictionary<int, int> products; // left of this refill, by merge id

        DESCRIBED(ProducePool, void, itemId, index, orders, products)
    };
    struct ProduceArchive {
        SerializableDictionary<int, ProducePool> pools; // by the producer's merge id

        DESCRIBED(ProduceArchive, void, pools)
    };

    ProduceManager();
    void SaveUserData();

    int Produce(int groupId, int level); // the next product's merge id; -1 when the producer has none
    void TryRefreshPool(int groupId, int level);

private:
    ProduceArchive m_archive;
};

} // namespace fernhill
