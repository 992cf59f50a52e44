#pragma once

#include "engine/base/records/Record.h"
#include "framework/data/SerializableContainers.h"
#include "game/core/items/Position.h"
#include "game/core/items/ProductItem.h"

#include <algorithm>
#include <cmath>

namespace fernhill {

// Whether this item or a lower one of its chain is among the products.
inline bool Yields(const std::vector<ProductItem>& products, int mergeId)
{
    return std::ranges::any_of(products, [mergeId](const ProductItem& product) {
        return product.mergeId / 100 == mergeId / 100 && product.mergeId <= mergeId;
    });
}

// A producer.
struct ContainerItem {
    enum class OverType { CD, BecomeNew, Destory, Explode };
    friend ENUM_NAMES(OverType, CD, BecomeNew, Destory, Explode)

    int energy = 0;                    // spent by each tap
    int times = 0;                     // products per full charge
    int cd = 0;                        // seconds until it is recharged
    std::vector<ProductItem> products; // by weight
    bool isAuto = false;               // puts products beside itself
    int autoTimes = 0;
    int autoCd = 0;
    int autoCdPrice = 0; // in diamonds
    std::vector<ProductItem> autoProducts;
    OverType overType = OverType::CD; // when its charge is used up
    ProductItem overItem;             // what it becomes then, if anything
    bool emptyInit = false;           // a merged one starts empty
    int cdPart = 1;
    bool m_bCanWork = true;

    // By itself, if it does that.
    const std::vector<ProductItem>& Makes() const { return isAuto ? autoProducts : products; }
    bool Gives(int mergeId) const { return Yields(Makes(), mergeId); }
    int OnePartCD() const { return int(std::ceil(double(cd) / cdPart)); }
    int OnePartCount() const { return int(std::ceil(double(times) / cdPart)); }
};
RECORD(ContainerItem, energy, times, cd, products, isAuto, autoTimes, autoCd, autoCdPrice, autoProducts, overType,
       overItem, emptyInit, cdPart, m_bCanWork)

// Something that is collected by a tap.
enum class CollectType {
    Coin,
    Diamond,
    Exp,
    Energy,
    BP,
    Star,
    MissionScore,
    Material,
    BallExp,
    Gold,
    Silver,
    Copper,
    Bingo,
};
ENUM_NAMES(CollectType, Coin, Diamond, Exp, Energy, BP, Star, MissionScore, Material, BallExp, Gold, Silver, Copper,
           Bingo)
struct CollectItem {
    CollectType type = CollectType::Coin;
    int count = 0;
};
RECORD(CollectItem, type, count)

enum class ProductType : uint8_t {
    ByWeight, // as many as `times`, by weight
    ByCount,  // each as often as its value says, shuffled
};
ENUM_NAMES(ProductType, ByWeight, ByCount)
struct GiftItem {
    ProductType type = ProductType::ByWeight;
    int times = 0;
    int lockTime = 0;    // seconds
    int unlockPrice = 0; // in diamonds
    std::vector<ProductItem> products;
    bool noPoke = false;     // left out of the list of gift groups
    bool noComeFrom = false; // never named as the source of an item
};
RECORD(GiftItem, type, times, lockTime, unlockPrice, products, noPoke, noComeFrom)

enum class SpecialGameItem { Refill, Scissor, CopyCam, InfiniteHeart, MagicHat, UniversalCard, CardPackage };
ENUM_NAMES(SpecialGameItem, Refill, Scissor, CopyCam, InfiniteHeart, MagicHat, UniversalCard, CardPackage)

struct FactoryItem {
    int delay = 0; // seconds
    int count = 0;
    std::vector<ProductItem> products; // by weight
    ProductItem becomeItem;
};
RECORD(FactoryItem, delay, count, products, becomeItem)

struct TranslatorItem {
    int times = 0;
    ProductItem material;
    int count = 0; // products each time
    std::vector<ProductItem> products;
    ProductItem becomeItem;
};
RECORD(TranslatorItem, times, material, count, products, becomeItem)

// What the item tables say about everything that can stand on a merge board. An item is named by its merge id: its
// group * 100 + its level.
struct MergeData {
    struct MergeGroup {
        int maxLevel = 0;        // levels count from 0
        std::string name;        // stem of the items' names in the texts
        std::string resName;     // stem of their pictures
        float time = 1, add = 0; // of the value that orders count for an item

        DESCRIBED(MergeGroup, void, maxLevel, name, resName, time, add)
    };

    // Headers that only mention these declare them, so that a new field of an item compiles less.
    using ProductItem = fernhill::ProductItem;
    using ContainerItem = fernhill::ContainerItem;
    using CollectType = fernhill::CollectType;
    using CollectItem = fernhill::CollectItem;
    using ProductType = fernhill::ProductType;
    using GiftItem = fernhill::GiftItem;
    using SpecialGameItem = fernhill::SpecialGameItem;
    using FactoryItem = fernhill::FactoryItem;
    using TranslatorItem = fernhill::TranslatorItem;

    struct SpecialItem {
        SpecialGameItem item = SpecialGameItem::Refill;
        int unlockLevel = 0;

        DESCRIBED(SpecialItem, void, item, unlockLevel)
    };

    struct GrowItem {
        int energy = 0; // spent by each step

        DESCRIBED(GrowItem, void, energy)
    };

    struct BingoProduct {
        int value = 0;
        std::vector<int> weights{0, 0, 0};

        DESCRIBED(BingoProduct, void, value, weights)
    };
    struct BingoBoxItem {
        int capacity = 0;
        int targetCount = 0;
        std::vector<BingoProduct> products;

        DESCRIBED(BingoBoxItem, void, capacity, targetCount, products)
    };

    SerializableDictionary<int, MergeGroup> groupConfig; // by group, all others by merge id
    SerializableDictionary<int, ContainerItem> containerConfig;
    SerializableDictionary<int, CollectItem> collectConfig;
    SerializableDictionary<int, GiftItem> giftConfig;
    SerializableDictionary<int, SpecialItem> specialConfig;
    SerializableDictionary<int, int> valueConfig;
    SerializableDictionary<int, FactoryItem> factoryConfig;
    SerializableDictionary<int, TranslatorItem> translatorConfig;
    SerializableDictionary<int, GrowItem> growConfig;
    SerializableDictionary<int, BingoBoxItem> bingoBoxConfig;
};
RECORD(MergeData, groupConfig, containerConfig, collectConfig, giftConfig, specialConfig, valueConfig, factoryConfig,
       translatorConfig, growConfig, bingoBoxConfig)

// How the cells of the main board are unlocked.
struct MergeBagConfig {
    enum class UnlockType : uint8_t { None, ByItem, ByMoney, ByCoin, ByAds };
    friend ENUM_NAMES(UnlockType, None, ByItem, ByMoney, ByCoin, ByAds)

    struct LockItem {
        int lockLevel = 0;
        UnlockType unlockType = UnlockType::None;
        int mergeId = 0; // for ByItem
        int price = 0;

        DESCRIBED(LockItem, void, lockLevel, unlockType, mergeId, price)
    };

    SerializableArray<LockItem> lockItems{Position::BlockCountX, Position::BlockCountY}; // by x and y
};
RECORD(MergeBagConfig, lockItems)

} // namespace fernhill
