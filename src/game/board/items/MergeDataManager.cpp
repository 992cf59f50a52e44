/*
 * Holds the merge table and the bag lock table and answers what an item does, what it is called,
 * what it is worth and where it comes from. The constructor sorts the groups into kinds and
 * inverts the producer table once; later queries read those lists or look up a row by the merge
 * id, which joins group and level. Values come from ItemValueManager while its new model is on,
 * else from the table. The last functions turn weights, counts or a container's output into lists
 * of item ids.
 */
#include "game/board/items/MergeDataManager.h"

#include "engine/base/values/Lists.h"
#include "game/board/items/ItemValueManager.h"
#include "game/board/items/ProduceManager.h"
#include "game/board/items/RequiredTable.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/tables/ABTestSettingData.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "game/core/util/GameRandom.h"
#include "game/core/util/NameFamily.h"

namespace fernhill {

namespace {

constexpr char MissingTable[] = "没有找到Merge配置数据，请在编辑器配置Merge数据！";

void AddOnce(std::vector<int>& list, int id)
{
    // Skipping known ids keeps the list in the order in which the ids first turned up.
    if (!Contains(list, id))
        list.push_back(id);
}

// Rows are listed by item, so a group can turn up once for each level. Rows for levels 0 to 3 of
// one group leave a single entry.
template <class Config>
void AddGroups(std::vector<int>& groups, const OrderedMap<int, Config>& byMergeId)
{
    for (const auto& [mergeId, config] : byMergeId)
        AddOnce(groups, MergeDataManager::GetMergeGroupId(mergeId));
}

// Swaps every element with one of the first `partners`.
void Shuffle(std::vector<int>& ids, int partners)
{
    // The upper end of Range must be exclusive, because callers pass up to the size of the list.
    // An empty list draws nothing.
    for (int& id : ids)
        std::swap(id, ids[size_t(GameRandom::Range(0, partners))]);
}

NameFamily::Members GroupNames()
{
    const MergeDataManager& data = *MergeDataManager::Instance;
    return NameFamily::Of(data.GetMergeGroupList(), [&](int id) { return data.GetMergeGroup(id)->name; });
}

// This field of every group, followed by each of its levels.
template <std::string MergeData::MergeGroup::* stem>
NameFamily::Members AllItems()
{
    const MergeDataManager& data = *MergeDataManager::Instance;
    NameFamily::Members items;
    // A group with the stem "cup" and a highest level of 2 adds cup0, cup1 and cup2. GetItemIcon
    // and GetItemName build their keys in the same way, so the form must change in all of them
    // together.
    for (const int id : data.GetMergeGroupList()) {
        for (int level = 0; level <= data.GetGroupMaxLevel(id); ++level)
            items.push_back(data.GetMergeGroup(id)->*stem + ToText(level));
    }
    return items;
}

// These constants are built at program start, before there is a MergeDataManager. The first three
// therefore take functions instead of finished lists; the functions read Instance and may run only
// after it is built.
const NameFamily Icons{NameFamily::Picture, "{0}", AllItems<&MergeData::MergeGroup::resName>};
const NameFamily Names{NameFamily::Text, "{0}", AllItems<&MergeData::MergeGroup::name>};
const NameFamily Titles{NameFamily::Text, "{0}", GroupNames};
const NameFamily LockIcons{NameFamily::Picture, "grid_lock_{0}", NameFamily::Numbers(1, 3)};

} // namespace

MergeDataManager::MergeDataManager()
    : MergeDataManager(RequiredTable<MergeData>("MergeData", MissingTable),
                       RequiredTable<MergeBagConfig>("MergeBagConfig", MissingTable))
{
}

MergeDataManager::MergeDataManager(MergeData items, MergeBagConfig locks)
    : Single("重复的单例：MergeDataManager"), m_mergeData(std::move(items)), m_bagConfig(std::move(locks))
{
    // Without groups no item would be known, so the construction fails here and not at some later
    // query.
    if (m_mergeData.groupConfig.Empty())
        throw GameError(Format("MergeData: {0}", MissingTable));
    ClassifyGroups();
}

void MergeDataManager::ClassifyGroups()
{
    // To be run once only: the normal groups are appended without a test for duplicates, so a
    // second run would list them twice.
    AddGroups(m_containerGroups, m_mergeData.containerConfig);
    AddGroups(m_collectGroups, m_mergeData.collectConfig);
    AddGroups(m_giftGroups, m_mergeData.giftConfig);
    AddGroups(m_specialGroups, m_mergeData.specialConfig);
    // Bingo boxes share the list of the special groups, which also keeps them out of the normal
    // ones.
    AddGroups(m_specialGroups, m_mergeData.bingoBoxConfig);
    AddGroups(m_factoryGroups, m_mergeData.factoryConfig);
    AddGroups(m_translatorGroups, m_mergeData.translatorConfig);
    // Normal groups are what is left over, so this loop must come after the lists are filled.
    // Factory and translator groups are not tested: such a group still counts as normal unless one
    // of the four lists has it.
    for (const auto& [groupId, group] : m_mergeData.groupConfig) {
        if (!Contains(m_containerGroups, groupId) && !Contains(m_collectGroups, groupId) &&
            !Contains(m_giftGroups, groupId) && !Contains(m_specialGroups, groupId))
            m_normalGroups.push_back(groupId);
    }

    // Turns the producer table round: for each product group, the groups that make it. A producer
    // that makes the same group at several levels, or several items of it, is entered once.
    for (const auto& [producerId, producer] : m_mergeData.containerConfig) {
        for (const MergeData::ProductItem& product : producer.Makes())
            AddOnce(m_producerGroups[GetMergeGroupId(product.mergeId)], GetMergeGroupId(producerId));
    }
}

// ---- Groups

bool MergeDataManager::IsAvailableItem(int groupId, int mergeLevel) const
{
    const MergeData::MergeGroup* group = GetMergeGroup(groupId);
    return group && mergeLevel >= 0 && mergeLevel <= group->maxLevel;
}

std::vector<int> MergeDataManager::GetMergeGroupList() const
{
    std::vector<int> groups;
    for (const auto& [groupId, group] : m_mergeData.groupConfig)
        groups.push_back(groupId);
    return groups;
}

int MergeDataManager::GetCreateGroupId() const
{
    // Finds the lowest free id: with groups 0, 1 and 3 in the table the answer is 2. Nothing is
    // reserved, so the answer stays the same until a group with that id is added.
    int groupId = 0;
    while (GetMergeGroup(groupId))
        ++groupId;
    return groupId;
}

int MergeDataManager::GetGroupMaxLevel(int groupId) const
{
    const MergeData::MergeGroup* group = GetMergeGroup(groupId);
    // 0 is also the answer for a group with a single level, so it does not show whether the group
    // exists. IsAvailableItem does.
    return group ? group->maxLevel : 0;
}

bool MergeDataManager::IsContainerItem(int groupId) const
{
    return Contains(m_containerGroups, groupId);
}

std::vector<int> MergeDataManager::GetGiftGroups(bool skipNoPoke) const
{
    std::vector<int> groups = m_giftGroups;
    if (!skipNoPoke) {
        std::erase_if(groups, [this](int groupId) {
            const MergeData::GiftItem* gift = GetGiftConfig(groupId, 0);
            return !gift || gift->noPoke;
        });
    }
    return groups;
}

// ---- What an item does

const MergeData::ContainerItem* MergeDataManager::GetContainerConfig(int groupId, int mergeLevel) const
{
    // The lookups of this section return pointers into the table that the manager holds, so
    // callers must not keep them longer than the manager. Null means that the item has no row of
    // this kind.
    return m_mergeData.containerConfig.Find(GetMergeId(groupId, mergeLevel));
}

const MergeData::CollectItem* MergeDataManager::GetCollectConfig(int groupId, int mergeLevel) const
{
    return m_mergeData.collectConfig.Find(GetMergeId(groupId, mergeLevel));
}

const MergeData::GiftItem* MergeDataManager::GetGiftConfig(int groupId, int mergeLevel) const
{
    const int mergeId = GetMergeId(groupId, mergeLevel);
    // While an energy test is present, it can replace the gift row of its one item; if it has no
    // gift to offer, the table's row is used. GetFromList walks the table itself and does not see
    // this replacement.
    if (const auto& test = EnergyABTestConfig::Instance; test && test->energyItemId == mergeId) {
        if (const MergeData::GiftItem* gift = test->GetEnergyItem())
            return gift;
    }
    return m_mergeData.giftConfig.Find(mergeId);
}

const MergeData::SpecialItem* MergeDataManager::GetSpecialConfig(int groupId, int mergeLevel) const
{
    return m_mergeData.specialConfig.Find(GetMergeId(groupId, mergeLevel));
}

const MergeData::FactoryItem* MergeDataManager::GetFactoryConfig(int groupId, int mergeLevel) const
{
    return m_mergeData.factoryConfig.Find(GetMergeId(groupId, mergeLevel));
}

const MergeData::TranslatorItem* MergeDataManager::GetTranslatorConfig(int groupId, int mergeLevel) const
{
    return m_mergeData.translatorConfig.Find(GetMergeId(groupId, mergeLevel));
}

const MergeData::GrowItem* MergeDataManager::GetGrowConfig(int groupId, int mergeLevel) const
{
    return m_mergeData.growConfig.Find(GetMergeId(groupId, mergeLevel));
}

const MergeData::BingoBoxItem* MergeDataManager::GetBingoBoxConfig(int groupId, int mergeLevel) const
{
    return m_mergeData.bingoBoxConfig.Find(GetMergeId(groupId, mergeLevel));
}

// ---- Names

std::string MergeDataManager::GetItemIcon(int groupId, int mergeLevel) const
{
    const MergeData::MergeGroup* group = GetMergeGroup(groupId);
    // An unknown group gives an empty string. The level is not checked here, and a level above the
    // group's highest makes a key that AllItems does not list.
    return group ? Icons(group->resName + ToText(mergeLevel)) : std::string();
}

std::string MergeDataManager::GetItemName(int groupId, int mergeLevel) const
{
    const MergeData::MergeGroup* group = GetMergeGroup(groupId);
    return group ? Names(group->name + ToText(mergeLevel)) : std::string();
}

std::string MergeDataManager::GetItemNickName(int groupId) const
{
    const MergeData::MergeGroup* group = GetMergeGroup(groupId);
    return group ? Titles(group->name) : std::string();
}

std::string MergeDataManager::GetLockIcon(int lockLevel) const
{
    // A little game can bring its own lock picture. An empty answer means that it has none, and
    // the common picture for that lock level is used.
    const std::string themed = BoardHub::Instance->LittleGameLockIcon(lockLevel);
    return themed.empty() ? LockIcons(lockLevel) : themed;
}

std::string_view MergeDataManager::GetCollectTag(MergeData::CollectType type)
{
    return type == MergeData::CollectType::BallExp ? "ball_star" : "";
}

std::string MergeDataManager::GetBagLockIcon(const MergeBagConfig::LockItem& lockItem) const
{
    // None, like a value outside the enum, leaves the switch and ends at the empty string.
    switch (lockItem.unlockType) {
    case MergeBagConfig::UnlockType::ByItem: return GetItemIcon(lockItem.mergeId);
    case MergeBagConfig::UnlockType::ByMoney: return "c_diamond_1";
    case MergeBagConfig::UnlockType::ByCoin: return "c_coin_1";
    case MergeBagConfig::UnlockType::ByAds: return "c_ads";
    case MergeBagConfig::UnlockType::None: break;
    }
    return {};
}

// ---- Values

int MergeDataManager::GetItemNewValue(int mergeId) const
{
    const int* value = m_mergeData.valueConfig.Find(mergeId);
    // -1 marks an item without a row. GetItemSellValue relies on it being below 1.
    return value ? *value : -1;
}

int MergeDataManager::GetItemTaskValue(int mergeId) const
{
    if (ItemValueManager::UseNewConfig())
        return ItemValueManager::Instance->GetBaseDifficultyValue(mergeId);
    const MergeData::MergeGroup* group = GetMergeGroup(GetMergeGroupId(mergeId));
    // The time doubles with each level, and add is put on once afterwards: a time of 1.5 and an
    // add of 2 give 12 + 2 = 14 at level 3. An unknown group is worth 0.
    return group ? int(std::ceil(std::ldexp(group->time, GetMergeLevel(mergeId)) + group->add)) : 0;
}

int MergeDataManager::GetItemSellValue(int mergeId) const
{
    if (ItemValueManager::UseNewConfig())
        return ItemValueManager::Instance->GetTransactionValue(mergeId);
    // A configured value of 0 counts as not set, just like a missing row, and the task value takes
    // its place.
    const int configured = GetItemNewValue(mergeId);
    return configured >= 1 ? configured : GetItemTaskValue(mergeId);
}

int MergeDataManager::GetBuyBubblePrice(int groupId, int mergeLevel) const
{
    const float value = float(GetItemSellValue(GetMergeId(groupId, mergeLevel)));
    // Rounded up after the multiplication: a value of 15 at a factor of 1.5 is 22.5 and costs 23.
    return int(std::ceil(MergeAppSettingData::Instance->bubbleTime * value));
}

int MergeDataManager::GetNearTaskValueItem(int groupId, int targetValue, bool beyond) const
{
    // The walk stops at the first level worth more than the target, so it relies on values that
    // rise with the level. With values 1, 2, 4 and 8 and a target of 5, beyond picks the item
    // worth 8, otherwise the one worth 4. If even level 0 is worth more, the answer without beyond
    // is -1. If no level is worth more, both ways give the highest level.
    int found = -1;
    for (int level = 0; level <= GetGroupMaxLevel(groupId); ++level) {
        const int mergeId = GetMergeId(groupId, level);
        if (GetItemTaskValue(mergeId) > targetValue)
            return beyond ? mergeId : found;
        found = mergeId;
    }
    return found;
}

// ---- Sources

std::vector<int> MergeDataManager::GetFromList(int groupId, int mergeLevel, bool skipGift) const
{
    const int wanted = GetMergeId(groupId, mergeLevel);
    std::vector<int> sources;
    for (const auto& [mergeId, producer] : m_mergeData.containerConfig) {
        if (producer.Gives(wanted))
            sources.push_back(mergeId);
    }
    for (const auto& [mergeId, gift] : m_mergeData.giftConfig) {
        // Gifts can be left out as a whole by the caller or one by one through noComeFrom;
        // producers have no such filter.
        if (!skipGift && !gift.noComeFrom && Yields(gift.products, wanted))
            sources.push_back(mergeId);
    }
    // For a material group all material boxes are added as sources, without a look at what each
    // box holds.
    if (MaterialItemManager::IsMaterialGroup(groupId)) {
        for (const MaterialItemConfig::MaterialBox& box : MaterialItemConfig::Instance->materialBoxes)
            sources.push_back(box.itemId);
    }
    return sources;
}

const std::vector<int>& MergeDataManager::GetFromGroupList(int groupId) const
{
    // The function returns a reference, so the empty answer needs a list that outlives the call.
    static const std::vector<int> none;
    const auto found = m_producerGroups.find(groupId);
    return found != m_producerGroups.end() ? found->second : none;
}

// ---- Content lists

std::vector<int> MergeDataManager::GetMergeRewardProducts(const ProductItems& produceItems, bool fixedOrder)
{
    std::vector<int> ids;
    // A count of 2 adds the id twice. A negative count is raised to 0, because as a size_t it
    // would become a huge number.
    for (const auto& [mergeId, count] : produceItems)
        ids.insert(ids.end(), size_t(std::max(count, 0)), mergeId);
    if (!fixedOrder)
        Shuffle(ids, int(ids.size()));
    return ids;
}

std::vector<int> MergeDataManager::GetProducts(const ProductItems& productItems, int addCount)
{
    std::vector<int> ids;
    if (productItems.empty())
        return ids;

    // The sum of all weights is needed before any share can be worked out.
    int total = 0;
    for (const MergeData::ProductItem& product : productItems)
        total += product.value;
    for (const auto& [mergeId, weight] : productItems) {
        // Each product first gets its share, rounded down: weights 1 and 2 with an addCount of 10
        // give 3 and 6, which leaves one place open. The test of total prevents a division by
        // zero.
        if (total > 0)
            ids.insert(ids.end(), size_t(std::max(addCount * weight / total, 0)), mergeId);
    }
    // Places lost to rounding are filled with products drawn without regard to their weights. If
    // the weights add up to 0, all places are filled in this way.
    while (int(ids.size()) < addCount)
        ids.push_back(productItems[size_t(GameRandom::Range(0, int(productItems.size())))].mergeId);
    Shuffle(ids, int(ids.size()) - 1); // the last element is never a partner
    return ids;
}

std::vector<int> MergeDataManager::GetContainerProducts(int groupId, int level, int addCount)
{
    std::vector<int> ids;
    while (int(ids.size()) < addCount) {
        const int mergeId = ProduceManager::Instance->Produce(groupId, level);
        // -1 means that the container has nothing to give. It has to end the loop, which might
        // otherwise never reach addCount, so the list can be shorter than asked for.
        if (mergeId == -1)
            break;
        ids.push_back(mergeId);
    }
    return ids;
}

} // namespace fernhill
