#pragma once

#include "framework/wiring/Instance.h"
#include "game/core/items/MergeData.h"

namespace fernhill {

// Looks items up in the item table, which never changes after loading. A merge id is group * 100 + level.
// Unknown ids are no errors: lookups give null, names an empty text.
class MergeDataManager final : public Single<MergeDataManager> {
public:
    using ProductItems = std::vector<MergeData::ProductItem>;

    MergeDataManager(); // with the game's tables; throws when the item table is missing
    explicit MergeDataManager(MergeData items, MergeBagConfig locks = {});

    // --- Ids
    static constexpr int GetMergeId(int groupId, int mergeLevel) { return groupId * 100 + mergeLevel; }
    static constexpr int GetMergeGroupId(int itemId) { return itemId / 100; }
    static constexpr int GetMergeLevel(int itemId) { return itemId % 100; }
    static constexpr std::pair<int, int> ParseMergeId(int id) { return {id / 100, id % 100}; } // group, level
    bool IsAvailableItem(int groupId, int mergeLevel) const;
    bool IsAvailableItem(int mergeId) const { return IsAvailableItem(mergeId / 100, mergeId % 100); }

    // --- Groups, in table order
    const MergeData::MergeGroup* GetMergeGroup(int groupId) const { return m_mergeData.groupConfig.Find(groupId); }
    std::vector<int> GetMergeGroupList() const;
    int GetGroupMaxLevel(int groupId) const; // 0 for an unknown group
    bool IsContainerItem(int groupId) const; // some level of it is a producer
    const std::vector<int>& GetNormalGroups() const { return m_normalGroups; }
    const std::vector<int>& GetContainerGroups() const { return m_containerGroups; }
    const std::vector<int>& GetSpecialGroups() const { return m_specialGroups; }
    std::vector<int> GetGiftGroups(bool skipNoPoke) const; // true skips the `noPoke` test and gives all

    // --- What an item does
    const MergeData::ContainerItem* GetContainerConfig(int groupId, int mergeLevel) const;
    const MergeData::CollectItem* GetCollectConfig(int groupId, int mergeLevel) const;
    const MergeData::GiftItem* GetGiftConfig(int groupId, int mergeLevel) const;
    const MergeData::SpecialItem* GetSpecialConfig(int groupId, int mergeLevel) const;
    const MergeData::FactoryItem* GetFactoryConfig(int groupId, int mergeLevel) const;
    const MergeData::TranslatorItem* GetTranslatorConfig(int groupId, int mergeLevel) const;
    const MergeData::GrowItem* GetGrowConfig(int groupId, int mergeLevel) const;
    const MergeData::BingoBoxItem* GetBingoBoxConfig(int groupId, int mergeLevel) const;

    // --- Sprite names and text keys
    std::string GetItemIcon(int groupId, int mergeLevel) const;
    std::string GetItemIcon(int mergeId) const { return GetItemIcon(mergeId / 100, mergeId % 100); }
    std::string GetItemName(int groupId, int mergeLevel) const; // text key
    std::string GetItemNickName(int groupId) const;             // text key of the whole chain
    std::string GetLockIcon(int lockLevel) const;
    static std::string_view GetCollectTag(MergeData::CollectType type);

    // --- Values
    int GetSellPrice(int /*groupId*/, int mergeLevel) const { return mergeLevel; } // in stars
    int GetItemNewValue(int mergeId) const;                                        // the configured one, or -1
    int GetItemTaskValue(int mergeId) const;
    int GetItemSellValue(int mergeId) const;
    int GetBuyBubblePrice(int groupId, int mergeLevel) const;

    // --- Sources
    // Items that yield it or a lower one: producers, then gifts, then material boxes.
    std::vector<int> GetFromList(int groupId, int mergeLevel, bool skipGift) const;
    const std::vector<int>& GetFromGroupList(int groupId) const; // groups of its producers

    // --- Content lists, as merge ids
    static std::vector<int> GetMergeRewardProducts(const ProductItems& produceItems, bool fixedOrder); // by count
    static std::vector<int> GetProducts(const ProductItems& productItems, int addCount);               // by weight
    static std::vector<int> GetContainerProducts(int groupId, int level, int addCount); // dealt from its pool

    // --- Nobody uses these yet: for editors of the item tables, and a board with locks that are paid for.
    int GetMergeGroupCount() const { return int(m_mergeData.groupConfig.Size()); }
    int GetCreateGroupId() const; // the lowest unused id
    const std::vector<int>& GetCollectGroups() const { return m_collectGroups; }
    const std::vector<int>& GetFactoryGroups() const { return m_factoryGroups; }
    const std::vector<int>& GetTranslatorGroups() const { return m_translatorGroups; }
    const MergeBagConfig::LockItem& GetBagLockItem(int x, int y) const { return m_bagConfig.lockItems(x, y); }
    std::string GetBagLockIcon(const MergeBagConfig::LockItem& lockItem) const;
    bool HasItemNewValue(int mergeId) const { return m_mergeData.valueConfig.Contains(mergeId); }
    // The dearest item of the group that is worth at most the target, or -1; with `beyond`, the one above it.
    int GetNearTaskValueItem(int groupId, int targetValue, bool beyond) const;

private:
    void ClassifyGroups();

    MergeData m_mergeData;
    MergeBagConfig m_bagConfig;
    std::vector<int> m_normalGroups, m_containerGroups, m_collectGroups, m_giftGroups, m_specialGroups, m_factoryGroups,
        m_translatorGroups;
    std::unordered_map<int, std::vector<int>> m_producerGroups; // by the group of their products
};

} // namespace fernhill
